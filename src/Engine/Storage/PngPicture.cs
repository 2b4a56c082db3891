using System.Buffers.Binary;
using System.IO.Compression;

namespace Tarnwick.Engine;

/// <summary>
/// A picture of 8-bit RGB or RGBA pixels, row by row from the top left, to and from a PNG file. It needs no graphics
/// library, so that saved games carry pictures without a window too.
/// </summary>
public sealed class PngPicture
{
    /// <summary>A file that claims more is damaged, or would fill the memory.</summary>
    internal const long MostPixels = 1 << 26;

    private const byte Rgb = 2;
    private const byte Rgba = 6;

    // The format cannot press more than this into one byte, so a file that claims more is damaged.
    private const int MostBytesFromOne = 1032;

    /// <param name="pixels">3 bytes a pixel, or 4 with alpha.</param>
    public PngPicture(int width, int height, byte[] pixels)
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

    private int PixelSize => Pixels.Length / Width / Height;

    /// <summary>Reads a whole file. Damage, or a kind of PNG other than 8-bit RGB and RGBA in plain rows, gives an error.</summary>
    public static Result<PngPicture> Decode(Stream file)
    {
        try
        {
            return Decode(PngChunks.Read(file));
        }
        catch (Exception e) when (e is InvalidDataException or EndOfStreamException)
        {
            return Result<PngPicture>.Failed(e.Message);
        }
    }

    /// <summary>Whether the file is one that <see cref="Decode(Stream)"/> reads, damaged or not.</summary>
    internal static bool IsUsualKind(ReadOnlySpan<byte> file) =>
        file.Length > 28 && file[1..4].SequenceEqual("PNG"u8) && file[24..29] is [8, Rgb or Rgba, 0, 0, 0];

    /// <summary>What a PNG file of any kind says about itself; null for other files.</summary>
    internal static (long Width, long Height)? ReadSize(ReadOnlySpan<byte> file) => file.Length > 24 && file[1..4].SequenceEqual("PNG"u8)
        ? (BinaryPrimitives.ReadUInt32BigEndian(file[16..]), BinaryPrimitives.ReadUInt32BigEndian(file[20..])) : null;

    public byte[] Encode()
    {
        byte[] header = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, Width);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(4), Height);
        header[8] = 8;
        header[9] = HasAlpha ? Rgba : Rgb;

        var data = new MemoryStream();
        using (var compressor = new ZLibStream(data, CompressionLevel.Fastest, leaveOpen: true))
        {
            PngRows.Write(compressor, Pixels, Width * PixelSize);
        }

        return PngChunks.Write(header, data.ToArray());
    }

    private static PngPicture Decode(PngChunks chunks)
    {
        ReadOnlySpan<byte> header = chunks.Header;
        int width = BinaryPrimitives.ReadInt32BigEndian(header);
        int height = BinaryPrimitives.ReadInt32BigEndian(header[4..]);
        int pixelSize = header[8..] switch
        {
            [8, Rgb, 0, 0, 0] => 3,
            [8, Rgba, 0, 0, 0] => 4,
            _ => throw new InvalidDataException("only 8-bit RGB and RGBA without interlacing can be read"),
        };
        if (width <= 0 || height <= 0 || (long)width * height > MostPixels)
        {
            throw new InvalidDataException($"a picture of {width} x {height} is out of bounds");
        }

        long size = (long)width * height * pixelSize;
        if (size > chunks.Data.Length * MostBytesFromOne)
        {
            throw new InvalidDataException("pixels are missing");
        }

        byte[] pixels = new byte[size];
        using var data = new ZLibStream(chunks.Data, CompressionMode.Decompress);
        PngRows.Read(data, pixels, width * pixelSize, pixelSize);
        return new PngPicture(width, height, pixels);
    }
}
