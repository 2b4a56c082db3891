namespace Tarnwick.Engine;

/// <summary>
/// 8-bit RGB or RGBA pixels, row by row from the top left. It needs no graphics library, so that saved games carry pictures without a
/// window too.
/// </summary>
public sealed class Picture
{
    /// <param name="pixels">3 bytes a pixel, or 4 with alpha.</param>
    public Picture(int width, int height, byte[] pixels)
    {
        if (width <= 0 || height <= 0 || (pixels.Length != width * height * 3L && pixels.Length != width * height * 4L))
        {
            throw new ArgumentException($"{pixels.Length} bytes do not make a picture of {width} x {height}", nameof(pixels));
        }

        Width = width;
        Height = height;
        Pixels = pixels;
    }

    public int Width { get; }

    public int Height { get; }

    public byte[] Pixels { get; }

    public bool HasAlpha => PixelSize == 4;

    /// <summary>In bytes.</summary>
    internal int PixelSize => Pixels.Length / Width / Height;
}
