using System.Buffers.Binary;

namespace Tarnwick.Engine;

/// <summary>Reads how long a sound file is, without decoding it.</summary>
internal static class SoundFile
{
    /// <summary>The last page of an Ogg file lies within so many bytes of its end.</summary>
    private const int LongestPage = 65307;

    /// <summary>Seconds, or null for a file that is neither WAV nor Ogg Vorbis.</summary>
    public static float? ReadLength(string path)
    {
        using FileStream file = File.OpenRead(path);
        Span<byte> start = stackalloc byte[64];
        start = start[..file.ReadAtLeast(start, start.Length, throwOnEndOfStream: false)];
        return start.StartsWith("RIFF"u8) ? ReadWave(file) : start.StartsWith("OggS"u8) ? ReadOgg(file, start) : null;
    }

    /// <summary>A list of chunks, each with a name and a size: "fmt " tells bytes a second, "data" holds the samples.</summary>
    private static float? ReadWave(FileStream file)
    {
        int bytesPerSecond = 0;
        Span<byte> chunk = stackalloc byte[8], format = stackalloc byte[12];
        for (file.Position = 12; file.ReadAtLeast(chunk, 8, throwOnEndOfStream: false) == 8;)
        {
            uint size = BinaryPrimitives.ReadUInt32LittleEndian(chunk[4..]);
            long next = file.Position + size + (size % 2);
            if (chunk.StartsWith("data"u8))
            {
                return bytesPerSecond > 0 ? Math.Min(size, file.Length - file.Position) / (float)bytesPerSecond : null;
            }

            if (chunk.StartsWith("fmt "u8) && file.ReadAtLeast(format, 12, throwOnEndOfStream: false) == 12)
            {
                bytesPerSecond = BinaryPrimitives.ReadInt32LittleEndian(format[8..]);
            }

            file.Position = next;
        }

        return null;
    }

    /// <summary>The first page tells samples a second, the last one how many samples there are.</summary>
    private static float? ReadOgg(FileStream file, ReadOnlySpan<byte> start)
    {
        int header = start.IndexOf("\u0001vorbis"u8);
        if (header < 0 || start.Length < header + 16)
        {
            return null;
        }

        byte[] end = new byte[Math.Min(LongestPage, file.Length)];
        file.Position = file.Length - end.Length;
        file.ReadExactly(end);
        int page = end.AsSpan().LastIndexOf("OggS"u8);
        long samples = page >= 0 && page + 14 <= end.Length ? BinaryPrimitives.ReadInt64LittleEndian(end.AsSpan(page + 6)) : 0;
        int rate = BinaryPrimitives.ReadInt32LittleEndian(start[(header + 12)..]);
        return samples >= 0 && rate > 0 ? samples / (float)rate : null;
    }
}
