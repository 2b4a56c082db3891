using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>
/// The colours of a figure, each from its shadow to its light: creases are darker, so it has soft shading with any renderer.
/// </summary>
internal sealed class Palette
{
    private readonly List<Vector3> colours = [];

    /// <summary>Adds a colour given as 0xRRGGBB and returns its number.</summary>
    public int Add(int rgb)
    {
        colours.Add(new Vector3((rgb >> 16) & 255, (rgb >> 8) & 255, rgb & 255) / 255);
        return colours.Count - 1;
    }

    /// <param name="light">0..1</param>
    public Vector3 Shade(int number, float light)
    {
        // Shadows turn cool and deep, light stays close to the colour itself.
        Vector3 colour = colours[number];
        Vector3 shadow = colour * new Vector3(0.42f, 0.40f, 0.52f);
        var bright = Vector3.Min(Vector3.One, (colour * 1.06f) + new Vector3(0.012f, 0.010f, 0.004f));
        return Vector3.Lerp(shadow, bright, light * (1.4f - (0.4f * light)));
    }
}
