using System.Numerics;
using Raylib_cs;

namespace Tarnwick.Desktop;

/// <summary>
/// One texture for all letters and round corners, so that a whole menu is drawn in one go. It fills up shelf by shelf
/// and starts afresh when it is full.
/// </summary>
internal sealed class MaskAtlas : IDisposable
{
    private const int Side = 2048;

    /// <summary>Empty pixels between neighbours, which would else shine in at the edges.</summary>
    private const int Gap = 1;

    private uint texture;
    private int shelfX;
    private int shelfY;
    private int shelfHeight;

    public MaskAtlas() => Start();

    /// <summary>Counts up when everything in it was thrown away.</summary>
    public int Generation { get; private set; }

    /// <summary>A spot that is fully covered: for plain areas.</summary>
    public Vector2 Solid { get; private set; }

    public uint Texture => texture;

    /// <summary>
    /// Before it starts afresh: whoever is in the midst of drawing with it has to begin anew, though the next texture may have the same
    /// number.
    /// </summary>
    public Action? EndQuads { get; set; }

    /// <summary>Adds a mask of 0..255 a pixel, row by row from the top, and returns where it lies: texture coordinates, y down.</summary>
    public unsafe MaskPlace Add(ReadOnlySpan<byte> coverage, int width, int height)
    {
        if (shelfX + width + Gap > Side)
        {
            shelfX = 0;
            shelfY += shelfHeight + Gap;
            shelfHeight = 0;
        }

        if (shelfY + height + Gap > Side)
        {
            EndQuads?.Invoke();
            Rlgl.DrawRenderBatchActive();
            Dispose();
            Start();
        }

        byte[] pixels = new byte[width * height * 2];
        for (int i = 0; i < coverage.Length; i++)
        {
            pixels[i * 2] = byte.MaxValue;
            pixels[(i * 2) + 1] = coverage[i];
        }

        fixed (byte* data = pixels)
        {
            Rlgl.UpdateTexture(texture, shelfX, shelfY, width, height, PixelFormat.UncompressedGrayAlpha, data);
        }

        MaskPlace place = new(new Vector2(shelfX, shelfY) / Side, new Vector2(shelfX + width, shelfY + height) / Side);
        shelfX += width + Gap;
        shelfHeight = Math.Max(shelfHeight, height);
        return place;
    }

    public void Dispose() => Rlgl.UnloadTexture(texture);

    private unsafe void Start()
    {
        (shelfX, shelfY, shelfHeight) = (0, 0, 0);
        fixed (byte* empty = new byte[Side * Side * 2])
        {
            texture = Rlgl.LoadTexture(empty, Side, Side, PixelFormat.UncompressedGrayAlpha, 1);
        }

        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_MIN_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Rlgl.TextureParameters(texture, Rlgl.TEXTURE_MAG_FILTER, Rlgl.TEXTURE_FILTER_LINEAR);
        Generation++;
        Span<byte> solid = stackalloc byte[16];
        solid.Fill(byte.MaxValue);
        MaskPlace place = Add(solid, 4, 4);
        Solid = (place.From + place.To) * 0.5f;
    }
}

/// <summary>Two corners in texture coordinates: top left and bottom right.</summary>
internal readonly record struct MaskPlace(Vector2 From, Vector2 To);
