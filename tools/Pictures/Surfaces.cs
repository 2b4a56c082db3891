using Tarnwick.Engine;

namespace Tarnwick.Pictures;

/// <summary>Patterns near white: the material's colour does the rest.</summary>
internal static class Surfaces
{
    /// <summary>Four by four metres of floor: a fine joint each metre, a stronger one around all.</summary>
    public static Colour Floor(float x, float y)
    {
        float joint = MathF.Min(FromLine(x * 4f), FromLine(y * 4f)) / 4f, frame = MathF.Min(FromLine(x), FromLine(y));
        int tile = ((int)(x * 4f) * 7) + (int)(y * 4f);
        float light = 0.95f + (0.035f * (Noise.At(tile, 3, 1) - 0.5f)) + (0.07f * (Noise.Hills(x, y, 6, 4) - 0.5f));
        light *= frame < 0.004f ? 0.72f : joint < 0.002f ? 0.84f : 1f;
        return Grey(light);
    }

    public static Colour Concrete(float x, float y)
    {
        float joint = MathF.Min(FromLine(x), FromLine(y * 2f) / 2f);
        float light = 0.94f + (0.12f * (Noise.Hills(x, y, 4, 5, 5) - 0.5f));
        return Grey(light * (joint < 0.003f ? 0.82f : 1f));
    }

    public static Colour Planks(float x, float y)
    {
        int plank = (int)(y * 4f);
        float grain = Noise.Hills(x, y, 2, 2, plank) * 4f;
        float lines = 0.5f + (0.5f * MathF.Sin(((y * 4f) + (grain * 0.3f)) * 40f));
        float light = 0.88f + (0.08f * (Noise.At(plank, 1, 9) - 0.5f)) + (0.08f * lines);
        return Grey(light * (FromLine(y * 4f) < 0.03f ? 0.6f : 1f));
    }

    public static Colour Stripes(float x, float y) => (x + y) % 0.5f < 0.25f ? Colour.White : new Colour(0.16f, 0.17f, 0.19f);

    /// <summary>White that grows from nothing in the middle to full at the rim: for tinting the edge of the screen.</summary>
    public static Colour Edge(float x, float y)
    {
        float out1 = MathF.Abs(x - 0.5f) * 2f, out2 = MathF.Abs(y - 0.5f) * 2f;
        float distance = MathF.Pow(MathF.Pow(out1, 3f) + MathF.Pow(out2, 3f), 1f / 3f);
        return Colour.White.WithAlpha(Maths.Ease(Maths.InverseLerp(0.84f, 1.24f, distance)));
    }

    /// <summary>For sparks and lights.</summary>
    public static Colour SoftDot(float x, float y)
    {
        float edge = MathF.Max(0f, 1f - (2f * FromCentre(x, y)));
        return new Colour(1f, 1f, 1f, edge * edge);
    }

    /// <summary>A plate of light with six sides: faint glass within a bright rim.</summary>
    public static Colour Hexagon(float x, float y)
    {
        float across = MathF.Abs(x - 0.5f) * 2f, up = MathF.Abs(y - 0.5f) * 2f;
        float inside = 1f - MathF.Max(up * 1.1547f, across + (up * 0.57735f));
        float rim = Maths.Clamp01(1f - (MathF.Abs(inside - 0.07f) / 0.06f));
        return new Colour(1f, 1f, 1f, inside < 0.01f ? 0f : MathF.Max(rim, 0.16f + (0.14f * (1f - inside))));
    }

    public static Colour Smoke(float x, float y)
    {
        float edge = MathF.Max(0f, 1f - (2f * FromCentre(x, y)));
        return new Colour(1f, 1f, 1f, MathF.Min(1f, edge * 2f) * (0.35f + (0.65f * Noise.Hills(x, y, 4, 3, 21))));
    }

    /// <summary>For beams: bright along the middle, with knots that run when the texture moves.</summary>
    public static Colour Ray(float x, float y)
    {
        float across = 1f - MathF.Abs((2f * y) - 1f);
        float knots = Maths.Ease(Maths.InverseLerp(0.35f, 0.65f, Noise.Hills(x, 0.5f, 16, 2, 47)));
        return Colour.White.WithAlpha(across * across * (0.35f + (0.65f * knots)));
    }

    /// <summary>For light that falls through the air: streaks that lead all the way.</summary>
    public static Colour Shaft(float x, float y)
    {
        float across = 1f - MathF.Abs((2f * y) - 1f);
        return Colour.White.WithAlpha(across * across * (0.5f + (0.5f * Noise.Hills(0.5f, y, 12, 2, 47))));
    }

    /// <summary>Light on its way: full in the middle, without an edge however close one is.</summary>
    public static Colour Streak(float x, float y)
    {
        float across = MathF.Min((1f - MathF.Abs((2f * y) - 1f)) / 0.7f, 1f);
        return Colour.White.WithAlpha(across * across * (3f - (2f * across)));
    }

    public static Colour Clouds(float x, float y) => Grey((Noise.Hills(x, y, 3, 5, 31) - 0.25f) * 2f);

    /// <summary>The window's icon: a peak over a lake, in a round frame.</summary>
    public static Colour Icon(float x, float y)
    {
        float edge = FromCentre(x, y);
        if (edge > 0.48f)
        {
            return new Colour(1f, 1f, 1f, 0f);
        }

        // Below the shore the lake mirrors what stands above it.
        const float shore = 0.36f;
        bool isLake = y < shore;
        float height = isLake ? (shore - y) * 1.6f : y - shore;
        bool isPeak = height < 0.4f - (MathF.Abs(x - 0.46f) * 1.15f) || height < 0.22f - (MathF.Abs(x - 0.74f) * 0.9f);
        bool isSnow = isPeak && height > 0.27f + (0.03f * MathF.Sin(x * 60f));
        Colour colour = isSnow ? new Colour(1f, 0.98f, 0.94f) : isPeak ? new Colour(0.93f, 0.42f, 0.2f) : new Colour(0.98f, 0.83f, 0.55f);
        return edge > 0.44f ? new Colour(0.13f, 0.2f, 0.25f)
            : isLake ? new Colour((colour.R * 0.35f) + 0.02f, (colour.G * 0.35f) + 0.36f, (colour.B * 0.35f) + 0.38f) : colour;
    }

    private static Colour Grey(float light) => new(light, light, light);

    /// <summary>How far a place is from the nearest whole number.</summary>
    private static float FromLine(float place) => MathF.Abs(place - MathF.Round(place));

    private static float FromCentre(float x, float y) => MathF.Sqrt(((x - 0.5f) * (x - 0.5f)) + ((y - 0.5f) * (y - 0.5f)));
}
