using System.Buffers.Binary;
using System.IO.Compression;

namespace Tarnwick.Engine;

/// <summary>Pictures to and from PNG files.</summary>
public static class PngFile
{
    /// <summary>A file that claims more is damaged, or would fill the memory.</summary>
    internal const long MostPixels = 1 << 26;

    private const byte Rgb = 2;
    private const byte Rgba = 6;

    // The format cannot press more than this into one byte, so a file that claims more is damaged.
    private const int MostBytesFromOne = 1032;

    /// <summary>Reads a whole file. Damage, or a kind of PNG other than 8-bit RGB and RGBA in plain rows, gives an error.</summary>
    public static Result<Picture> Decode(Stream file)
    {
        try
        {
            return Decode(PngChunks.Read(file));
        }
        catch (Exception e) when (e is InvalidDataException or EndOfStreamException)
        {
            return Result<Picture>.Failed(e.Message);
        }
    }

    /// <summary>Whether the file is one that <see cref="Decode(Stream)"/> reads, damaged or not.</summary>
    internal static bool IsUsualKind(ReadOnlySpan<byte> file) =>
        file.Length > 28 && file[1..4].SequenceEqual("PNG"u8) && file[24..29] is [8, Rgb or Rgba, 0, 0, 0];

    /// <summary>What a PNG file of any kind says about itself; null for other files.</summary>
    internal static (long Width, long Height)? ReadSize(ReadOnlySpan<byte> file) => file.Length > 24 && file[1..4].SequenceEqual("PNG"u8)
        ? (BinaryPrimitives.ReadUInt32BigEndian(file[16..]), BinaryPrimitives.ReadUInt32BigEndian(file[20..])) : null;

    /// <summary>The content of such a file.</summary>
    public static byte[] ToPng(this Picture picture)
    {
        byte[] header = new byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, picture.Width);
        BinaryPrimitives.WriteInt32BigEndian(header.AsSpan(4), picture.Height);
        header[8] = 8;
        header[9] = picture.HasAlpha ? Rgba : Rgb;

        var data = new MemoryStream();
        using (var compressor = new ZLibStream(data, CompressionLevel.Fastest, leaveOpen: true))
        {
            PngRows.Write(compressor, picture.Pixels, picture.Width * picture.PixelSize);
        }

        return PngChunks.Write(header, data.ToArray());
    }

    private static Picture Decode(PngChunks chunks)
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
        return new Picture(width, height, pixels);
    }
}
