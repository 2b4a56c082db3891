using Tarnwick.Engine;

namespace Tarnwick.Pictures;

/// <summary>What shots, blasts and feet leave behind: the darker and the less see-through, the deeper.</summary>
internal static class Traces
{
    /// <summary>A small deep hole with a rim of chips.</summary>
    public static Colour Hole(float x, float y)
    {
        float edge = Ragged(x, y, 0.05f, 41);
        float rim = Fade(edge, 0.42f, 0.2f), depth = Fade(edge, 0.17f, 0.12f);
        float light = 0.62f - (0.6f * depth);
        return new Colour(light, light, light, MathF.Max(depth, rim * 0.55f));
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

    private static float Oval(float x, float y, float halfWidth, float halfHeight) =>
        MathF.Sqrt(((x - 0.5f) * (x - 0.5f) / (halfWidth * halfWidth)) + (y * y / (halfHeight * halfHeight)));

    private static float Ragged(float x, float y, float raggedness, int seed) =>
        MathF.Sqrt(((x - 0.5f) * (x - 0.5f)) + ((y - 0.5f) * (y - 0.5f))) + (raggedness * (Noise.Hills(x, y, 8, 3, seed) - 0.4f));

    /// <summary>0 from one distance on, 1 up to the other.</summary>
    private static float Fade(float distance, float outer, float inner) => Maths.Ease((outer - distance) / (outer - inner));
}
