using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>
/// The colours of a figure as one small picture: a column a colour, from its shadow at the top to its light at the
/// bottom. A model looks up creases further up, so it has soft shading with any renderer.
/// </summary>
internal sealed class Palette
{
    private const int Column = 16;
    private const int Height = 64;

    private readonly List<Vector3> colours = [];

    /// <summary>Adds a colour given as 0xRRGGBB and returns its column.</summary>
    public int Add(int rgb)
    {
        colours.Add(new Vector3((rgb >> 16) & 255, (rgb >> 8) & 255, rgb & 255) / 255);
        return colours.Count - 1;
    }

    /// <summary>Place in the picture of a colour under an amount of light from 0 to 1.</summary>
    public Vector2 At(int column, float light) =>
        new((column + 0.5f) / Columns, (0.5f + (Math.Clamp(light, 0, 1) * (Height - 1))) / Height);

    public Vector3 Colour(Vector2 place) => Shade(Math.Min((int)(place.X * Columns), colours.Count - 1), place.Y);

    public byte[] ToPng()
    {
        byte[] pixels = new byte[Columns * Column * Height * 3];
        for (int y = 0; y < Height; y++)
        {
            for (int x = 0; x < Columns * Column; x++)
            {
                Vector3 c = Shade(Math.Min(x / Column, colours.Count - 1), (float)y / (Height - 1)) * 255;
                int i = ((y * Columns * Column) + x) * 3;
                (pixels[i], pixels[i + 1], pixels[i + 2]) = ((byte)(c.X + 0.5f), (byte)(c.Y + 0.5f), (byte)(c.Z + 0.5f));
            }
        }

        return new Engine.PngPicture(Columns * Column, Height, pixels).Encode();
    }

    // A power of two, which every graphics card takes.
    private int Columns => (int)BitOperations.RoundUpToPowerOf2((uint)colours.Count);

    private Vector3 Shade(int column, float light)
    {
        // Shadows turn cool and deep, light stays close to the colour itself.
        Vector3 colour = colours[column];
        Vector3 shadow = colour * new Vector3(0.42f, 0.40f, 0.52f);
        var bright = Vector3.Min(Vector3.One, (colour * 1.06f) + new Vector3(0.012f, 0.010f, 0.004f));
        return Vector3.Lerp(shadow, bright, light * (1.4f - (0.4f * light)));
    }
}
