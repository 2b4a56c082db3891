using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Pictures;

/// <summary>What shots, blasts and feet leave behind: the darker and the less see-through, the deeper.</summary>
internal static class Traces
{
    /// <summary>In stone: a small deep hole with a rim of chips.</summary>
    public static Colour Hole(float x, float y)
    {
        float edge = Ragged(x, y, 0.05f, 41);
        float rim = Fade(edge, 0.42f, 0.2f), depth = Fade(edge, 0.17f, 0.12f);
        float light = 0.62f - (0.6f * depth);
        return new Colour(light, light, light, MathF.Max(depth, rim * 0.55f));
    }

    /// <summary>In wood: torn along the grain, and pale where splinters have gone.</summary>
    public static Colour WoodHole(float x, float y)
    {
        float side = MathF.Abs(x - 0.5f), along = MathF.Abs(y - 0.5f);
        float splinter = (0.12f + (0.34f * Noise.At((int)(x * 22f), y > 0.5f ? 1 : 0, 71))) * Fade(side, 0.3f, 0.08f);
        float torn = Fade(along, splinter + 0.03f, splinter) * Fade(side, 0.26f, 0.2f),
            depth = Fade(Oval(x, y - 0.5f, 0.13f, 0.2f), 1f, 0.65f);
        return new Colour(Maths.Lerp(0.88f, 0.07f, depth), Maths.Lerp(0.72f, 0.04f, depth),
            Maths.Lerp(0.5f, 0.02f, depth), MathF.Max(depth, torn * 0.8f));
    }

    /// <summary>In metal: round, with a bright lip, in a dent whose paint has gone.</summary>
    public static Colour MetalHole(float x, float y)
    {
        float distance = Ragged(x, y, 0.02f, 72);
        float dent = Fade(distance, 0.4f, 0.26f),
            lip = Fade(MathF.Abs(distance - 0.19f), 0.05f, 0.01f), depth = Fade(distance, 0.17f, 0.14f);

        // Light comes from above.
        float light = (0.3f + (0.6f * lip * (0.75f + (0.9f * (0.5f - y))))) * (1f - depth);
        return new Colour(light, light, light * 1.05f, MathF.Max(depth, MathF.Max(lip * 0.95f, dent * 0.55f)));
    }

    /// <summary>In earth: dark crumbs around a soft pit.</summary>
    public static Colour EarthHole(float x, float y) =>
        Pit(x, y, new Colour(0.5f, 0.37f, 0.25f), new Colour(0.13f, 0.08f, 0.05f), 0.85f, 73);

    /// <summary>In sand: a pit that runs full again.</summary>
    public static Colour SandHole(float x, float y) => Pit(x, y, new Colour(0.8f, 0.68f, 0.48f), new Colour(0.42f, 0.32f, 0.2f), 0.75f, 74);

    /// <summary>In grass: earth shows between blades that lean over it.</summary>
    public static Colour TurfHole(float x, float y)
    {
        float turn = MathF.Atan2(y - 0.5f, x - 0.5f) / MathF.Tau;
        float blade = 0.2f * Noise.At((int)MathF.Floor(turn * 34f), 0, 75);
        float edge = Ragged(x, y, 0.08f, 75) + blade;
        float open = Fade(edge, 0.42f, 0.36f), depth = Fade(edge, 0.36f, 0.1f);
        return new Colour(Maths.Lerp(0.42f, 0.14f, depth), Maths.Lerp(0.31f, 0.09f, depth), Maths.Lerp(0.19f, 0.05f, depth), open * 0.92f);
    }

    /// <summary>In cloth: a tear with loose threads.</summary>
    public static Colour ClothHole(float x, float y)
    {
        float depth = Fade(Oval(x, y - 0.5f, 0.1f, 0.24f) + (0.3f * Noise.Hills(x, y, 8, 2, 76)), 1.1f, 0.85f);
        float thread = Noise.At(0, (int)(y * 26f), 76), reach = (0.08f + (0.26f * thread)) * Fade(MathF.Abs(y - 0.5f), 0.34f, 0.1f);
        float loose = Fade(MathF.Abs(x - 0.5f), reach + 0.02f, reach) * Fade(MathF.Abs(y - 0.5f), 0.32f, 0.26f);
        float light = Maths.Lerp(0.8f + (0.15f * thread), 0.05f, depth);
        return new Colour(light, light, light * 0.96f, MathF.Max(depth, loose * 0.7f));
    }

    /// <summary>What a bullet leaves in a pane: white cracks that run out from a small dark hole, and two that go round it.</summary>
    public static Colour Cracks(float x, float y)
    {
        const int Rays = 11;
        float right = x - 0.5f, up = y - 0.5f, distance = MathF.Sqrt((right * right) + (up * up));
        float turn = (MathF.Atan2(up, right) / MathF.Tau) + 0.5f + (0.05f * (Noise.Hills(x, y, 6, 2, 61) - 0.4f));
        float nearest = 1f;
        for (int i = 0; i < Rays; i++)
        {
            float reach = 0.26f + (0.22f * Noise.Hills(i * 0.37f, 0.5f, 8, 1, 62));
            float aside = MathF.Abs(MathF.IEEERemainder(turn - ((i + (0.35f * MathF.Sin(i * 2.4f))) / Rays), 1f)) * MathF.Tau * distance;
            nearest = distance < reach ? MathF.Min(nearest, aside) : nearest;
        }

        foreach (float ring in (ReadOnlySpan<float>)[0.13f, 0.25f])
        {
            nearest = MathF.Min(nearest, MathF.Abs(distance - ring + (0.05f * (Noise.Hills(x, y, 5, 2, 63) - 0.4f))) + 0.004f);
        }

        // Light in the middle of each crack, dark beside it: so they show before the sky and before a dark room.
        float near = Fade(distance, 0.48f, 0.2f), crack = Fade(nearest, 0.024f, 0.012f) * near,
            core = Fade(nearest, 0.012f, 0.004f), depth = Fade(distance, 0.05f, 0.03f);
        float light = (0.35f + (0.65f * core)) * (1f - (0.85f * depth));
        return new Colour(light, light, light, MathF.Max(depth, crack * 0.8f));
    }

    public static Colour Scorch(float x, float y)
    {
        float edge = Ragged(x, y, 0.16f, 51);
        return new Colour(0.1f, 0.09f, 0.08f, Fade(edge, 0.46f, 0.05f) * 0.85f);
    }

    /// <summary>The sole of a boot, its tip up.</summary>
    public static Colour Sole(float x, float y)
    {
        // Two ovals, the front one wider, with ribs across.
        float front = Oval(x, y - 0.66f, 0.2f, 0.3f), heel = Oval(x, y - 0.17f, 0.155f, 0.15f), arch = Oval(x, y - 0.36f, 0.12f, 0.2f);
        float pressed = Fade(MathF.Min(front, MathF.Min(heel, arch)), 1f, 0.85f);
        float ribs = 0.65f + (0.35f * MathF.Sin(y * 75f));
        return new Colour(0.16f, 0.13f, 0.1f, pressed * ribs * 0.6f);
    }

    /// <summary>A ring of foam, here and there broken, and a fainter one within.</summary>
    public static Colour Ripple(float x, float y)
    {
        float edge = Ragged(x, y, 0.05f, 61);
        float outer = MathF.Exp(-MathF.Pow((edge - 0.39f) / 0.035f, 2f)), inner = MathF.Exp(-MathF.Pow((edge - 0.24f) / 0.03f, 2f));
        float foam = 0.35f + (0.65f * Maths.Clamp01((Noise.Hills(x, y, 8, 3, 62) - 0.3f) * 3f));
        return new Colour(0.93f, 0.98f, 1f, Maths.Clamp01(outer + (0.45f * inner)) * foam * 0.8f);
    }

    /// <summary>
    /// A stroke on each side of somebody on his way, up in the picture, which runs into the one before: as they spread, all together are
    /// one wake.
    /// </summary>
    public static Colour Wake(float x, float y)
    {
        var stroke = new Vector2(-0.2f, 0.98f);
        Vector2 place = new(MathF.Abs(x - 0.5f) - 0.36f, 0.5f - y);
        float along = Vector2.Dot(place, stroke), aside = (place.X * stroke.Y) - (place.Y * stroke.X);
        return new Colour(0.93f, 0.98f, 1f, 0.35f * MathF.Exp(-MathF.Pow(aside / 0.028f, 2f) - MathF.Pow(along / 0.22f, 2f)));
    }

    /// <summary>A crater of something loose, with crumbs thrown around it.</summary>
    private static Colour Pit(float x, float y, Colour heap, Colour bottom, float strength, int seed)
    {
        float edge = Ragged(x, y, 0.12f, seed), depth = Fade(edge, 0.24f, 0.06f);
        float crumbs = Fade(edge, 0.5f, 0.4f) * Maths.Clamp01((Noise.Hills(x, y, 14, 1, seed) - 0.55f) * 6f);
        return new Colour(
            Vector4.Lerp(heap.Channels, bottom.Channels, depth)) with
        { A = strength * MathF.Max(Fade(edge, 0.36f, 0.2f), crumbs) };
    }

    private static float Oval(float x, float y, float halfWidth, float halfHeight) =>
        MathF.Sqrt(((x - 0.5f) * (x - 0.5f) / (halfWidth * halfWidth)) + (y * y / (halfHeight * halfHeight)));

    private static float Ragged(float x, float y, float raggedness, int seed) =>
        MathF.Sqrt(((x - 0.5f) * (x - 0.5f)) + ((y - 0.5f) * (y - 0.5f))) + (raggedness * (Noise.Hills(x, y, 8, 3, seed) - 0.4f));

    /// <summary>0 from one distance on, 1 up to the other.</summary>
    private static float Fade(float distance, float outer, float inner) => Maths.Ease((outer - distance) / (outer - inner));
}
