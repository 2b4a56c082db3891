/*
 * Checks how the length of a sound is read from the bytes of its file without playing it. Tests
 * put together small wave and Ogg files in a temporary folder and compare the seconds, or null
 * where the length can't be known.
 */
using System.Buffers.Binary;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class SoundFileTests : IDisposable
{
    private readonly TemporaryFolder folder = new();

    /// <summary>
    /// Has no extension, so the kind of sound must be told from the content.
    /// </summary>
    private string Path => System.IO.Path.Combine(folder.Path, "sound");

    public void Dispose() => folder.Dispose();

    [Fact]
    public void AWaveTellsItsLengthWhateverStandsBeforeTheSamples()
    {
        // A chunk of odd length, 3 bytes, is followed by a filling byte. A reader that doesn't
        // skip it misses the next chunk.
        byte[] list = [.. "LIST"u8, 3, 0, 0, 0, 1, 2, 3, 0];
        // Gives 0x3E80, that is 16000, bytes a second, so the 8000 bytes of samples below last 0.5
        // s.
        byte[] format = [.. "fmt "u8, 16, 0, 0, 0, 1, 0, 1, 0, 0x40, 0x1F, 0, 0, 0x80, 0x3E, 0, 0, 2, 0, 16, 0];
        File.WriteAllBytes(
            Path, [.. "RIFF"u8, 0, 0, 0, 0, .. "WAVE"u8, .. list, .. format, .. "data"u8, 0x40, 0x1F, 0, 0, .. new byte[8000]]);
        Assert.Equal(0.5f, SoundFile.ReadLength(Path));
    }

    /// <summary>Of a file that was cut off or damaged, nobody knows it.</summary>
    [Theory]
    [InlineData(88200, 44100, 2f)]
    [InlineData(88200, 0, null)]
    [InlineData(-1, 44100, null)]
    public void AnOggTellsItsLengthByItsLastPage(long samples, int rate, float? length)
    {
        byte[] first = [.. "OggS"u8, .. new byte[24], .. "\u0001vorbis"u8, 0, 0, 0, 0, 1, .. BitConverter.GetBytes(rate), .. new byte[40]];
        byte[] last = [.. "OggS"u8, 0, 4, .. new byte[8], .. new byte[100]];
        // The last page tells the count of samples: 88200 at a rate of 44100 make 2 s. A count of
        // -1 or a rate of 0 gives no length.
        BinaryPrimitives.WriteInt64LittleEndian(last.AsSpan(6), samples);
        // The 70000 bytes between keep the last page far from the first, so it has to be looked
        // for near the end of the file.
        File.WriteAllBytes(Path, [.. first, .. new byte[70000], .. last]);
        Assert.Equal(length, SoundFile.ReadLength(Path));
    }

    /// <summary>
    /// Some begin with the right marks but break off before the length, so reading must end in null
    /// there and not in an exception.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("RIFF")]
    [InlineData("RIFF....WAVEdata")]
    [InlineData("OggS")]
    [InlineData("a text that is no sound at all, but quite long, longer than a header")]
    public void OtherFilesHaveNone(string text)
    {
        File.WriteAllText(Path, text);
        Assert.Null(SoundFile.ReadLength(Path));
    }
}
