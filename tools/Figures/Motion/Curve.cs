namespace Tarnwick.Figures;

/// <summary>
/// A smooth curve through keys. It never swings past a key, so two equal keys hold a value exactly: a planted
/// foot stays planted. A closed curve repeats after 1.
/// </summary>
internal sealed class Curve
{
    private readonly float[] times;
    private readonly float[] values;
    private readonly float[] slopes;

    public Curve(bool closed, params ReadOnlySpan<(float Time, float Value)> keys)
    {
        // A closed curve gets the keys of its neighbours before and after, so that its ends meet smoothly.
        int count = closed ? keys.Length * 3 : keys.Length;
        times = new float[count];
        values = new float[count];
        for (int i = 0; i < count; i++)
        {
            times[i] = keys[i % keys.Length].Time + (closed ? (i / keys.Length) - 1 : 0);
            values[i] = keys[i % keys.Length].Value;
        }

        slopes = new float[count];
        for (int i = 1; i < count - 1; i++)
        {
            float h0 = times[i] - times[i - 1], h1 = times[i + 1] - times[i];
            float d0 = (values[i] - values[i - 1]) / h0, d1 = (values[i + 1] - values[i]) / h1;
            slopes[i] = d0 * d1 <= 0 ? 0 : 3 * (h0 + h1) / ((((2 * h1) + h0) / d0) + ((h1 + (2 * h0)) / d1));
        }
    }

    public float At(float time)
    {
        if (time <= times[0])
        {
            return values[0];
        }

        int i = 1;
        while (i < times.Length && times[i] < time)
        {
            i++;
        }

        if (i == times.Length)
        {
            return values[^1];
        }

        float h = times[i] - times[i - 1];
        return Hermite((time - times[i - 1]) / h, values[i - 1], slopes[i - 1] * h, values[i], slopes[i] * h);
    }

    public static float Hermite(float u, float a, float slopeA, float b, float slopeB)
    {
        float u2 = u * u, u3 = u2 * u;
        return (a * ((2 * u3) - (3 * u2) + 1)) + (slopeA * (u3 - (2 * u2) + u)) + (b * ((3 * u2) - (2 * u3))) + (slopeB * (u3 - u2));
    }
}
