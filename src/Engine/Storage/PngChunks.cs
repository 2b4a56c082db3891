/*
 * Takes a PNG apart into its header and its joined compressed data, and puts one together from the
 * two. Read checks the signature and then calls Take for part after part until IEND; Write builds
 * its parts with Append. Both use the same checksum over a part's name and content. Damage that is
 * found ends in an InvalidDataException.
 */
using System.Buffers.Binary;

namespace Tarnwick.Engine;

/// <summary>The parts of a PNG file that matter here. Each part of a file carries its length, name and checksum.</summary>
internal sealed class PngChunks
{
    private static readonly byte[] Signature = [137, 80, 78, 71, 13, 10, 26, 10];
    /// <summary>
    /// The CRC-32 remainder of each byte value, worked out once. Byte 128 moves down to 1 in seven
    /// steps, and the eighth makes it 0xEDB88320.
    /// </summary>
    private static readonly uint[] ChecksumOfByte = [.. Enumerable.Range(0, 256).Select(number =>
    {
        uint rest = (uint)number;
        for (int bit = 0; bit < 8; bit++)
        {
            rest = (rest & 1) == 0 ? rest >> 1 : 0xEDB88320 ^ rest >> 1;
        }

        return rest;
    })];

    private PngChunks(byte[] header, MemoryStream data)
    {
        Header = header;
        Data = data;
    }

    public byte[] Header { get; }

    /// <summary>The compressed rows.</summary>
    public MemoryStream Data { get; }

    /// <summary>
    /// Reads from the stream's current position to its end, so a caller must rewind first.
    /// </summary>
    public static PngChunks Read(Stream file)
    {
        var copy = new MemoryStream();
        file.CopyTo(copy);
        ReadOnlySpan<byte> rest = copy.GetBuffer().AsSpan(0, (int)copy.Length);
        if (!rest.StartsWith(Signature))
        {
            throw new InvalidDataException("this is not a PNG file");
        }

        rest = rest[Signature.Length..];
        byte[]? header = null;
        var data = new MemoryStream();
        // Ends at IEND, or by the exception from Take when the bytes run out.
        while (true)
        {
            ReadOnlySpan<byte> name = Take(ref rest, out ReadOnlySpan<byte> content);
            // An IHDR of another length is passed over like an unknown part.
            if (name.SequenceEqual("IHDR"u8) && content.Length == 13)
            {
                header = content.ToArray();
            }
            else if (name.SequenceEqual("IDAT"u8))
            {
                // The compressed data may be split over several parts, which join in file order.
                data.Write(content);
            }
            else if (name.SequenceEqual("IEND"u8))
            {
                data.Position = 0;
                return new PngChunks(header ?? throw new InvalidDataException("the header is missing"), data);
            }
        }
    }

    /// <summary>
    /// The data must be compressed already. Read accepts the header again only if it has 13 bytes.
    /// </summary>
    public static byte[] Write(ReadOnlySpan<byte> header, ReadOnlySpan<byte> data)
    {
        var file = new MemoryStream();
        file.Write(Signature);
        Append(file, "IHDR"u8, header);
        Append(file, "IDAT"u8, data);
        Append(file, "IEND"u8, []);
        return file.ToArray();
    }

    private static ReadOnlySpan<byte> Take(ref ReadOnlySpan<byte> rest, out ReadOnlySpan<byte> content)
    {
        // Length, name and checksum alone take 12 bytes. With 11 left, length counts as 0 and the
        // test 0 > -1 still refuses them. Passing it also means that length fits an int.
        uint length = rest.Length < 12 ? 0 : BinaryPrimitives.ReadUInt32BigEndian(rest);
        if (length > rest.Length - 12)
        {
            throw new InvalidDataException("the file ends too early");
        }

        ReadOnlySpan<byte> named = rest.Slice(4, 4 + (int)length);
        rest = rest[(8 + (int)length)..];
        if (BinaryPrimitives.ReadUInt32BigEndian(rest) != Checksum(named))
        {
            throw new InvalidDataException("a checksum is wrong");
        }

        rest = rest[4..];
        content = named[4..];
        return named[..4];
    }

    private static void Append(MemoryStream file, ReadOnlySpan<byte> name, ReadOnlySpan<byte> content)
    {
        Span<byte> number = stackalloc byte[4];
        BinaryPrimitives.WriteInt32BigEndian(number, content.Length);
        file.Write(number);
        // The checksum leaves out the length, so its range starts behind it.
        int start = (int)file.Length;
        file.Write(name);
        file.Write(content);
        BinaryPrimitives.WriteUInt32BigEndian(number, Checksum(file.GetBuffer().AsSpan(start, (int)file.Length - start)));
        file.Write(number);
    }

    /// <summary>
    /// The sum starts with all bits set and is inverted at the end; no bytes at all give 0.
    /// </summary>
    private static uint Checksum(ReadOnlySpan<byte> bytes)
    {
        uint sum = uint.MaxValue;
        foreach (byte next in bytes)
        {
            sum = ChecksumOfByte[(byte)(sum ^ next)] ^ sum >> 8;
        }

        return ~sum;
    }
}
