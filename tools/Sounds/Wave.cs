using System.Buffers.Binary;
using System.Text;

namespace Tarnwick.Sounds;

/// <summary>
/// A piece of sound that others are mixed into. In a loop, what sounds beyond the end goes on at the start, so
/// that no seam can be heard.
/// </summary>
internal sealed class Wave(float seconds, bool loop = false)
{
    public const int Rate = 44100;

    private int rate = Rate;

    public float[] Samples { get; private set; } = new float[(int)MathF.Round(seconds * Rate)];

    public bool Loop => loop;

    /// <summary>Adds a function of the time since its start, in seconds.</summary>
    public Wave Add(float start, float length, Func<float, float> sound, float gain = 1)
    {
        int from = (int)MathF.Round(start * Rate);
        int count = (int)(length * Rate);
        for (int i = 0; i < count; i++)
        {
            int at = from + i;
            if (loop)
            {
                at %= Samples.Length;
            }
            else if (at >= Samples.Length)
            {
                break;
            }

            Samples[at] += gain * sound((float)i / Rate);
        }

        return this;
    }

    public Wave Add(Wave other, float gain = 1, float start = 0) =>
        Add(start, (float)other.Samples.Length / Rate,
            t => other.Samples[Math.Min((int)MathF.Round(t * Rate), other.Samples.Length - 1)], gain);

    /// <summary>Sends everything through a filter or a room; a loop goes round twice, so that it starts with its own tail.</summary>
    public Wave Through(Func<float, float> effect)
    {
        for (int round = loop ? 0 : 1; round < 2; round++)
        {
            float[] result = new float[Samples.Length];
            for (int i = 0; i < Samples.Length; i++)
            {
                result[i] = effect(Samples[i]);
            }

            if (round == 1)
            {
                Samples = result;
            }
        }

        return this;
    }

    /// <summary>
    /// Bends the loudest moments softly, so that the rest is heard better at the same peak: short knocks are quiet otherwise.
    /// </summary>
    public Wave Pressed(float by)
    {
        float highest = Samples.Max(static sample => MathF.Abs(sample));
        return Through(sample => MathF.Tanh(sample / highest * by));
    }

    public Wave Shape(Func<float, float> gain)
    {
        for (int i = 0; i < Samples.Length; i++)
        {
            Samples[i] *= gain((float)i / Rate);
        }

        return this;
    }

    /// <summary>Half as many samples a second, for long sounds without the highest treble: their files are half as large.</summary>
    public Wave Halved()
    {
        ReadOnlySpan<float> taps = [0.5f, 0.3115f, 0f, -0.0855f, 0f, 0.024f];
        float[] all = Samples;
        var half = new float[all.Length / 2];
        for (int i = 0; i < half.Length; i++)
        {
            for (int tap = 0; tap < taps.Length; tap++)
            {
                half[i] += taps[tap]
                    * (tap == 0 ? all[2 * i] : all[((2 * i) + tap) % all.Length] + all[((2 * i) - tap + all.Length) % all.Length]);
            }
        }

        (Samples, rate) = (half, rate / 2);
        return this;
    }

    /// <summary>Brings the loudest moment to <paramref name="peak"/> and lets a sound that isn't a loop begin and end in silence.</summary>
    public void Save(string path, float peak)
    {
        float mean = Samples.Average();
        float highest = Samples.Max(s => MathF.Abs(s - mean));
        byte[] data = new byte[44 + (Samples.Length * 2)];
        Encoding.ASCII.GetBytes("RIFF").CopyTo(data, 0);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(4), data.Length - 8);
        Encoding.ASCII.GetBytes("WAVEfmt ").CopyTo(data, 8);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(16), 16);
        BinaryPrimitives.WriteInt16LittleEndian(data.AsSpan(20), 1);
        BinaryPrimitives.WriteInt16LittleEndian(data.AsSpan(22), 1);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(24), rate);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(28), rate * 2);
        BinaryPrimitives.WriteInt16LittleEndian(data.AsSpan(32), 2);
        BinaryPrimitives.WriteInt16LittleEndian(data.AsSpan(34), 16);
        Encoding.ASCII.GetBytes("data").CopyTo(data, 36);
        BinaryPrimitives.WriteInt32LittleEndian(data.AsSpan(40), Samples.Length * 2);
        for (int i = 0; i < Samples.Length; i++)
        {
            float edge = loop ? 1 : MathF.Min(1, MathF.Min(i / 40f, (Samples.Length - 1 - i) / 900f));
            float value = (Samples[i] - mean) / highest * peak * edge;
            BinaryPrimitives.WriteInt16LittleEndian(data.AsSpan(44 + (i * 2)), (short)MathF.Round(value * 32767));
        }

        File.WriteAllBytes(path, data);
    }
}
