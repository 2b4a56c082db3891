/*
 * Builds a PNG in memory: the signature, then header, compressed rows and end mark in the order
 * the format demands. Encode makes the contents; Chunk frames each with its length, name and the
 * checksum from Sum.
 */
using System.Buffers.Binary;
using System.IO.Compression;
using System.Text;

namespace Tarnwick.Figures;

internal static class Png
{
    /// <summary>A picture of 8-bit red, green and blue, row by row from the top.</summary>
    public static byte[] Encode(int width, int height, byte[] pixels)
    {
        using var file = new MemoryStream();
        file.Write([0x89, (byte)'P', (byte)'N', (byte)'G', 13, 10, 26, 10]);
        Span<byte> header = stackalloc byte[13];
        BinaryPrimitives.WriteInt32BigEndian(header, width);
        BinaryPrimitives.WriteInt32BigEndian(header[4..], height);
        // Eight bits a channel, and colour type 2: red, green and blue without alpha, hence three
        // bytes a pixel below.
        header[8] = 8;
        header[9] = 2;
        Chunk(file, "IHDR", header);
        using var packed = new MemoryStream();
        // The stream must be closed before packed is read, since closing writes the last
        // compressed bytes; true keeps packed open.
        using (var zip = new ZLibStream(packed, CompressionLevel.SmallestSize, true))
        {
            for (int y = 0; y < height; y++)
            {
                // Every row begins with its filter type; 0 leaves the bytes as they are.
                zip.WriteByte(0);
                zip.Write(pixels, y * width * 3, width * 3);
            }
        }

        Chunk(file, "IDAT", packed.ToArray());
        Chunk(file, "IEND", []);
        return file.ToArray();
    }

    private static void Chunk(MemoryStream file, string kind, ReadOnlySpan<byte> data)
    {
        Span<byte> number = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(number, data.Length);
        file.Write(number);
        // The checksum covers name and data but not the length, so these two are joined first.
        byte[] body = [.. Encoding.ASCII.GetBytes(kind), .. data];
        file.Write(body);
        BinaryPrimitives.WriteUInt32BigEndian(number, Sum(body));
        file.Write(number);
    }

    private static uint Sum(ReadOnlySpan<byte> data)
    {
        uint sum = uint.MaxValue;
        foreach (byte b in data)
        {
            sum ^= b;
            for (int bit = 0; bit < 8; bit++)
            {
                // CRC-32, lowest bit first: the polynomial goes in when the bit shifted out is 1.
                sum = (sum >> 1) ^ ((sum & 1) * 0xEDB88320);
            }
        }

        return ~sum;
    }
}
