/*
 * Reads the .wav files of the content folder as bytes and judges the wave itself: how loud it is,
 * how it begins and ends, and whether single samples leap out of it. Read fetches the bytes, and
 * SamplesOf takes what follows a header of 44 bytes as 16-bit samples, so both tests need files of
 * that plain layout.
 */
using System.Runtime.InteropServices;

namespace Tarnwick.Tests;

public class SoundTests
{
    private static readonly string[] Loops = ["lift-hum", "fire", "beam", "skid", "scrape", "wind",
        "engine-car", "engine-motorbike", "engine-hover", "engine-fan", "engine-jet"];

    /// <summary>
    /// Taken from the folder, so a new sound is tested without being named here.
    /// </summary>
    public static TheoryData<string> All =>
        [.. Directory.GetFiles(Path.Combine(ClipFile.Content, "sounds"), "*.wav").Select(f => Path.GetFileNameWithoutExtension(f))];

    [Theory]
    [MemberData(nameof(All))]
    public void ASoundIsLoudEnoughAndStartsAndEndsWithoutAClick(string name)
    {
        byte[] file = Read(name);
        Assert.True(BitConverter.ToInt32(file, 24) is 11025 or 22050 or 44100);
        // One channel, 16 bits a sample: SamplesOf would mix up anything else.
        Assert.Equal((1, 16), (BitConverter.ToInt16(file, 22), BitConverter.ToInt16(file, 34)));
        short[] samples = SamplesOf(file);
        // Widened to int first, because Math.Abs throws for the lowest short.
        Assert.InRange(samples.Max(s => Math.Abs((int)s)), 12000, 32000);
        if (Loops.Contains(name) || name.StartsWith("ambience-", StringComparison.Ordinal)
            || (name.StartsWith("music-", StringComparison.Ordinal) && name is not ("music-done" or "music-over")))
        {
            // Across the seam the wave goes on as smoothly as it does elsewhere.
            int usual = samples.Zip(samples.Skip(1), (a, b) => Math.Abs(a - b)).Max();
            // How much the slope changes at the seam: 10, 20 and then 30 gives 0, but 10, 20 and
            // then 50 gives 20.
            int bend = Math.Abs(samples[0] - samples[^1] - (samples[^1] - samples[^2]));
            int usualBend = Enumerable.Range(1, samples.Length - 2).Max(i => Math.Abs(samples[i + 1] - (2 * samples[i]) + samples[i - 1]));
            Assert.True(Math.Abs(samples[0] - samples[^1]) <= usual && bend <= usualBend,
                $"the loop jumps from {samples[^1]} to {samples[0]}");
        }
        else
        {
            Assert.InRange(samples[0], -40, 40);
            Assert.InRange(samples[^1], -40, 40);
        }
    }

    [Theory]
    [MemberData(nameof(All))]
    public void ASoundDoesNotCrackle(string name)
    {
        byte[] file = Read(name);
        short[] samples = SamplesOf(file);
        int lone = 0;
        for (int i = 2; i < samples.Length - 2; i++)
        {
            int around = Math.Max(Math.Abs(samples[i - 1] - samples[i + 1]),
                Math.Max(Math.Abs(samples[i - 2] - samples[i - 1]), Math.Abs(samples[i + 2] - samples[i + 1])));
            int leap = Math.Abs(samples[i] - ((samples[i - 1] + samples[i + 1]) / 2));
            // Between 100 and 120 a sample of 500 leaps by 390. If the neighbours differ by no
            // more than 20, the limit is 6 * 40 = 240 and it counts; near steps of 100 the limit
            // is 720 and it does not.
            lone += leap > 250 && leap > 6 * (around + 20) ? 1 : 0;
        }

        float seconds = (float)samples.Length / BitConverter.ToInt32(file, 24);
        Assert.True(lone < 15 * seconds, $"{lone} samples leap out of the wave");
    }

    private static byte[] Read(string name) => File.ReadAllBytes(Path.Combine(ClipFile.Content, "sounds", name + ".wav"));

    private static short[] SamplesOf(byte[] file) => MemoryMarshal.Cast<byte, short>(file.AsSpan(44)).ToArray();
}
