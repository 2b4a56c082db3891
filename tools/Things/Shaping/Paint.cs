using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Things;

/// <summary>The few colours that all things share, so that they look like one world. Light ones shine by themselves.</summary>
internal enum Paint
{
    Dark, Steel, Light, Grip, Wood, Orange, Teal, Yellow, Red, Green, Brass, White, Glass,
    Lamp, Screen, Alarm,
}

internal static class Paints
{
    private const int Block = 4;

    private static readonly int[] Colours =
    [
        0x2c343d, 0x6f7c88, 0xb9c2c9, 0x3d3733, 0x8d5c38, 0xee6c35, 0x1f9c9a, 0xf4bd3a, 0xc8452f, 0x5f9a4f, 0xc99b45, 0xf1ede4, 0x3f6f80,
        0xffe2a8, 0x1fd6e8, 0xff5a3c,
    ];

    public static bool IsGlowing(this Paint paint) => paint >= Paint.Lamp;

    public static Vector3 Colour(this Paint paint) =>
        new Vector3((Colours[(int)paint] >> 16) & 255, (Colours[(int)paint] >> 8) & 255, Colours[(int)paint] & 255) / 255f;

    /// <summary>Where the colour lies in the picture of all.</summary>
    public static Vector2 Place(this Paint paint) => new(((int)paint + 0.5f) / Colours.Length, 0.5f);

    public static byte[] Picture()
    {
        byte[] pixels = new byte[Colours.Length * Block * Block * 3];
        for (int i = 0; i < Colours.Length * Block * Block; i++)
        {
            int rgb = Colours[i % (Colours.Length * Block) / Block];
            (pixels[i * 3], pixels[(i * 3) + 1], pixels[(i * 3) + 2]) = ((byte)(rgb >> 16), (byte)(rgb >> 8), (byte)rgb);
        }

        return new Picture(Colours.Length * Block, Block, pixels).ToPng();
    }
}
