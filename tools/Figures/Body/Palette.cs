using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>
/// Each colour from its shadow to its light: creases are darker, so a figure has soft shading with any renderer.
/// </summary>
internal static class Palette
{
    /// <param name="colour">0xRRGGBB</param>
    /// <param name="light">0..1</param>
    public static Vector3 Shade(int colour, float light)
    {
        // Shadows turn cool and deep, light stays close to the colour itself.
        Vector3 full = new Vector3((colour >> 16) & 255, (colour >> 8) & 255, colour & 255) / 255;
        Vector3 shadow = full * new Vector3(0.42f, 0.40f, 0.52f);
        var bright = Vector3.Min(Vector3.One, (full * 1.06f) + new Vector3(0.012f, 0.010f, 0.004f));
        return Vector3.Lerp(shadow, bright, light * (1.4f - (0.4f * light)));
    }
}
