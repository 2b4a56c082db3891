using System.Security.Cryptography;

namespace Tarnwick.Engine;

/// <summary>
/// A mark behind the end of a file that tells whether each of its bytes is still as it was written: most damage leaves a list readable, and
/// only makes another number or name of one. Whoever doesn't know of it reads up to it and stops.
/// </summary>
internal static class Seal
{
    private static ReadOnlySpan<byte> Sign => "\nsealed:"u8;

    public static byte[] Put(ReadOnlySpan<byte> content) => [.. content, .. Sign, .. SHA256.HashData(content)];

    /// <summary>Also true of a file without a seal.</summary>
    public static bool IsWhole(ReadOnlySpan<byte> file)
    {
        int end = file.Length - SHA256.HashSizeInBytes - Sign.Length;
        return end < 0 || !file[end..].StartsWith(Sign)
            || SHA256.HashData(file[..end]).AsSpan().SequenceEqual(file[^SHA256.HashSizeInBytes..]);
    }
}
