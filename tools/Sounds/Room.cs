namespace Tarnwick.Sounds;

/// <summary>Reverberation: eight delays that feed each other and lose their treble on the way.</summary>
internal sealed class Room
{
    private static readonly int[] Lengths = [1123, 1367, 1559, 1787, 1999, 2251, 2531, 2857];

    private readonly float[][] lines;
    private readonly int[] places = new int[Lengths.Length];
    private readonly float[] dull = new float[Lengths.Length];
    private readonly float[] heard = new float[Lengths.Length];
    private readonly float decay;
    private readonly float brightness;
    private readonly float wet;

    /// <param name="seconds">Time in which the sound dies away.</param>
    private Room(float size, float seconds, float brightness, float wet)
    {
        lines = [.. Lengths.Select(l => new float[(int)(l * size)])];
        decay = MathF.Pow(0.001f, lines.Average(l => (float)l.Length) / Wave.Rate / seconds);
        this.brightness = brightness;
        this.wet = wet;
    }

    public static Func<float, float> Of(float size, float seconds, float brightness, float wet) =>
        new Room(size, seconds, brightness, wet).Next;

    private float Next(float input)
    {
        float sum = 0f;
        for (int i = 0; i < lines.Length; i++)
        {
            dull[i] += (lines[i][places[i]] - dull[i]) * brightness;
            heard[i] = dull[i];
            sum += heard[i];
        }

        for (int i = 0; i < lines.Length; i++)
        {
            // Each line gets its own echo less the mean of all, which keeps the energy and spreads it.
            lines[i][places[i]] = (input * (i % 2 == 0 ? 1 : -1)) + ((heard[i] - (sum * 2 / lines.Length)) * decay);
            places[i] = (places[i] + 1) % lines[i].Length;
        }

        float echo = 0f;
        for (int i = 0; i < lines.Length; i++)
        {
            echo += heard[i] * (i % 3 == 0 ? -1 : 1);
        }

        return input + (echo * wet * 0.35f);
    }
}
