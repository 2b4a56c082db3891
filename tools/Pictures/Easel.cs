/*
 * Paints a square picture by averaging nine samples of a colour function in each pixel. Pixels are
 * gathered with alpha, which is dropped at the end if the whole picture proves opaque.
 */
using Tarnwick.Engine;

namespace Tarnwick.Pictures;

/// <summary>Turns a function of the place into pixels, smoothly where it has edges.</summary>
internal static class Easel
{
    private const int Samples = 3;

    /// <param name="paint">The colour at a place, each axis 0..1 from the lower left.</param>
    public static Picture Paint(int size, Func<float, float, Colour> paint)
    {
        byte[] pixels = new byte[size * size * 4];
        bool isOpaque = true;
        for (int y = 0; y < size; y++)
        {
            for (int x = 0; x < size; x++)
            {
                System.Numerics.Vector4 sum = default;
                for (int i = 0; i < Samples * Samples; i++)
                {
                    // Samples sit in the middle of a 3 by 3 grid: for size 1 at 1/6, 1/2 and 5/6,
                    // so paint is not asked for the very border.
                    float u = (x + (((i % Samples) + 0.5f) / Samples)) / size, v = (y + (((i / Samples) + 0.5f) / Samples)) / size;
                    sum += paint(u, v).Channels;
                }

                sum = System.Numerics.Vector4.Clamp(sum / (Samples * Samples), default, System.Numerics.Vector4.One);
                // y counts from the bottom but rows are stored from the top: with size 4, y = 0
                // fills row 3.
                int place = (((size - 1 - y) * size) + x) * 4;
                for (int i = 0; i < 4; i++)
                {
                    pixels[place + i] = (byte)MathF.Round(sum[i] * 255f);
                }

                // Judged after rounding; a single pixel below 255 keeps alpha for all.
                isOpaque &= pixels[place + 3] == 255;
            }
        }

        return new Picture(size, size, isOpaque ? WithoutAlpha(pixels) : pixels);
    }

    private static byte[] WithoutAlpha(byte[] pixels)
    {
        byte[] plain = new byte[pixels.Length / 4 * 3];
        for (int i = 0; i < plain.Length / 3; i++)
        {
            pixels.AsSpan(i * 4, 3).CopyTo(plain.AsSpan(i * 3));
        }

        return plain;
    }
}
