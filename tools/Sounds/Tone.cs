namespace Tarnwick.Sounds;

/// <summary>The voices that sounds are made of; each is a function of the time since its start.</summary>
internal static class Tone
{
    public const float Turn = MathF.PI * 2;

    public static float Sine(float turns) => MathF.Sin((turns - MathF.Floor(turns)) * Turn);

    /// <summary>A struck thing: rings at several pitches, the higher ones shorter.</summary>
    public static Func<float, float> Struck(float seconds, params (float Hertz, float Strength)[] partials) => t =>
    {
        float sum = 0f;
        foreach ((float hertz, float strength) in partials)
        {
            sum += strength * Sine(hertz * t) * Fade(t, seconds * MathF.Sqrt(partials[0].Hertz / hertz));
        }

        return sum * MathF.Min(1, t * 1500);
    };

    /// <summary>A drum-like thud whose pitch drops at once.</summary>
    public static Func<float, float> Thud(float hertz, float seconds) => t =>
        Sine((hertz * t) + (hertz * 0.018f * (1 - MathF.Exp(-t * 60)))) * Fade(t, seconds) * MathF.Min(1, t * 900);

    public static Func<float, float> Noise(int seed)
    {
        var random = new Random(seed);
        return _ => (random.NextSingle() * 2) - 1;
    }

    /// <summary>Noise around a pitch that may move with time.</summary>
    public static Func<float, float> Rush(int seed, Func<float, float> hertz, float sharpness, Func<float, float> loudness)
    {
        Func<float, float> noise = Noise(seed);
        var filter = new Filter();
        return t => filter.Next(noise(t), hertz(t), sharpness).Band * loudness(t);
    }

    /// <summary>Single grains that fall one by one. Each rings in the filter: noise that is switched behind it only crackles.</summary>
    public static Func<float, float> Grains(int seed, float hertz, float eachSecond)
    {
        var random = new Random(seed);
        var filter = new Filter();
        float often = eachSecond / Wave.Rate;
        float strength = 1.3f / MathF.Sqrt(often);
        return _ => filter.Next(random.NextSingle() < often ? ((random.NextSingle() * 2) - 1) * strength : 0, hertz, 0.9f).Band;
    }

    /// <summary>A soft bell between glass and wood.</summary>
    public static Func<float, float> Bell(float hertz, float seconds) => t =>
    {
        float bite = Sine(hertz * 3.01f * t) * 0.28f * Fade(t, seconds * 0.18f);
        return MathF.Sin((Turn * Frac(hertz * t)) + (bite * 2.2f)) * Fade(t, seconds) * MathF.Min(1, t * 260)
            + (0.16f * Sine(hertz * 2 * t) * Fade(t, seconds * 0.5f) * MathF.Min(1, t * 260));
    };

    /// <summary>Somebody whistles: breath first, then a tone that begins to tremble.</summary>
    public static Func<float, float> Whistle(int seed, float hertz, float seconds)
    {
        Func<float, float> breath = Rush(seed, _ => hertz * 2, 3, _ => 1);
        return t => t > seconds + 0.3f ? 0 : ((Sine((hertz * t) + (0.02f * hertz / 50 * MathF.Min(t, 0.6f) * Sine(5.1f * t))) * 0.9f)
            + (0.12f * Sine(2 * hertz * t)) + (0.25f * breath(t)))
            * MathF.Min(1, t * 14) * Math.Clamp((seconds + 0.3f - t) / 0.35f, 0, 1);
    }

    /// <summary>A plucked string: a burst of noise that runs round a loop of its own length.</summary>
    public static Func<float, float> String(int seed, float hertz, float softness)
    {
        var random = new Random(seed);
        float period = (Wave.Rate / hertz) - 0.5f;
        float[] line = new float[(int)(period - 0.1f)];
        float soft = 0f;
        for (int i = 0; i < line.Length; i++)
        {
            soft += ((random.NextSingle() * 2) - 1 - soft) * softness;
            line[i] = soft;
        }

        float mean = line.Average();
        for (int i = 0; i < line.Length; i++)
        {
            line[i] -= mean;
        }

        // An all-pass adds the part of a sample that the loop is too short by.
        float rest = period - line.Length;
        float tuning = (1 - rest) / (1 + rest);
        float last = 0, passedIn = 0, passedOut = 0;
        int at = 0;
        return t =>
        {
            float value = line[at];
            float mixed = (value + last) * 0.4985f;
            last = value;
            passedOut = (tuning * (mixed - passedOut)) + passedIn;
            passedIn = mixed;
            line[at] = passedOut;
            at = (at + 1) % line.Length;
            return value * MathF.Min(1, t * 700);
        };
    }

    public static float Fade(float t, float seconds) => MathF.Exp(-t * 6.9f / seconds);

    /// <summary>Rises, then falls: highest at <paramref name="peak"/>.</summary>
    public static Func<float, float> Swell(float peak, float end) => t =>
        t < peak ? 0.5f - (0.5f * MathF.Cos(MathF.PI * t / peak))
            : t < end ? 0.5f + (0.5f * MathF.Cos(MathF.PI * (t - peak) / (end - peak))) : 0;

    private static float Frac(float x) => x - MathF.Floor(x);
}
