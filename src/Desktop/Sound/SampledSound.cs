using Raylib_cs;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>A decoded sound file.</summary>
/// <param name="Samples">Of all channels in turn.</param>
/// <param name="Channels">1 or 2.</param>
/// <param name="Rate">Samples a second in each channel.</param>
internal sealed record SampledSound(short[] Samples, int Channels, int Rate)
{
    /// <summary>Samples in each channel.</summary>
    public int Length { get; } = Samples.Length / Channels;

    public static SampledSound? Load(AudioClip clip) =>
        clip.Read is { } read ? Take(Raylib.LoadWaveFromMemory(".wav", read())) : Load(clip.File);

    /// <summary>Null when the file can't be decoded. Needs no sound card.</summary>
    public static SampledSound? Load(string file) => Take(Raylib.LoadWave(file));

    private static unsafe SampledSound? Take(Wave wave)
    {
        if (wave.Data == null || wave.SampleCount == 0)
        {
            return null;
        }

        int channels = (int)Math.Min(wave.Channels, 2);
        Raylib.WaveFormat(ref wave, (int)wave.SampleRate, 16, channels);
        short[] samples = new ReadOnlySpan<short>(wave.Data, (int)wave.SampleCount * channels).ToArray();
        SampledSound sound = new(samples, channels, (int)wave.SampleRate);
        Raylib.UnloadWave(wave);
        return sound;
    }

    /// <summary>Left and right between two samples; past the last one comes the first, or silence.</summary>
    public (float Left, float Right) At(double position, bool loops)
    {
        int index = (int)position;
        float part = (float)(position - index);
        int next = index + 1 < Length ? index + 1 : loops ? 0 : -1;
        float left = Blend(index, next, 0, part);
        return (left, Channels == 1 ? left : Blend(index, next, 1, part));
    }

    private float Blend(int index, int next, int channel, float part)
    {
        float here = Samples[(index * Channels) + channel], there = next < 0 ? 0f : Samples[(next * Channels) + channel];
        return (here + ((there - here) * part)) / short.MaxValue;
    }
}
