namespace Tarnwick.Sounds;

/// <summary>Boots, clothes and breath.</summary>
internal static class Bodies
{
    public static Wave Jump() => new Wave(0.42f)
        .Add(0, 0.16f, Tone.Thud(105, 0.07f), 0.5f)
        .Add(0, 0.08f, Tone.Rush(3, _ => 1300, 0.8f, t => Tone.Fade(t, 0.04f)), 0.5f)
        .Add(0.01f, 0.4f, Tone.Rush(4, t => 380 + (3200 * t), 1.2f, Tone.Swell(0.07f, 0.27f)), 0.55f)
        .Add(0.02f, 0.2f, Breath(5, 175, 215, 0.16f, 0.35f), 0.35f);

    /// <summary>Somebody pulls himself up: hands that slap on, cloth along the wall, a boot that finds hold, and the strain.</summary>
    public static Wave Climb(int variant) => new Wave(0.95f)
        .Add(0, 0.1f, Tone.Thud(150 + (variant * 20), 0.05f), 0.5f)
        .Add(0.02f, 0.42f, Tone.Rush(20 + variant, t => 700 + (1500 * t), 1.1f, Tone.Swell(0.2f, 0.42f)), 0.8f)
        .Add(0.1f, 0.45f, Breath(22 + variant, 150 + (variant * 12), 186, 0.36f, 0.45f), 0.5f)
        .Add(0.42f, 0.3f, Tone.Rush(24 + variant, t => 1900 - (t * 3000), 0.9f, Tone.Swell(0.05f, 0.26f)), 0.55f)
        .Add(0.5f, 0.2f, Tone.Thud(118, 0.07f), 0.7f)
        .Through(Room.Of(0.45f, 0.22f, 0.5f, 0.14f));

    /// <summary>A body falls into water: the slap, the hole that closes behind it, and drops that come down again.</summary>
    public static Wave Splash()
    {
        var random = new Random(28);
        Wave wave = new Wave(1.4f)
            .Add(0, 0.3f, Tone.Thud(70, 0.16f), 0.8f)
            .Add(0, 0.16f, Tone.Rush(29, t => 1500 - (t * 4000), 0.7f, t => Tone.Fade(t, 0.09f) * MathF.Min(1, t * 500)), 1.3f)
            .Add(0.06f, 1f, Tone.Rush(30, t => 620 + (900 * t), 0.8f, Tone.Swell(0.14f, 0.9f)), 1.1f);
        for (int drop = 0; drop < 26; drop++)
        {
            float high = 600 + (1300 * random.NextSingle());
            wave.Add(0.15f + (1.05f * random.NextSingle()), 0.08f, t => Tone.Sine((high * t) + (high * 8 * t * t))
                * Tone.Fade(t, 0.06f) * MathF.Min(1, t * 500), 0.1f + (0.2f * random.NextSingle()));
        }

        return wave.Through(Room.Of(0.7f, 0.5f, 0.45f, 0.16f));
    }

    /// <summary>A lake runs out: a roar that swells and goes, with gurgles in it, and more of them at the end.</summary>
    public static Wave Drain()
    {
        const float seconds = 12;
        var random = new Random(38);
        Func<float, float> swell = Tone.Swell(2.2f, seconds);
        Wave wave = new Wave(seconds)
            .Add(0, seconds, Tone.Rush(39, t => 150 + (30 * MathF.Sin(t * 2.1f)), 0.7f, swell), 1.6f)
            .Add(0, seconds, Tone.Rush(40, t => 520 + (160 * MathF.Sin(t * 1.3f)), 0.6f, swell), 1.2f)
            .Add(0, seconds, Tone.Rush(41, t => 2300 - (110 * t), 0.5f, swell), 0.5f);
        for (int gurgle = 0; gurgle < 150; gurgle++)
        {
            float high = 180 + (520 * random.NextSingle());
            wave.Add(0.4f + ((seconds - 1) * MathF.Sqrt(random.NextSingle())), 0.16f, t => Tone.Sine((high * t) + (high * 4 * t * t))
                * Tone.Fade(t, 0.13f) * MathF.Min(1, t * 200), 0.15f + (0.3f * random.NextSingle()));
        }

        return wave.Through(Room.Of(0.8f, 0.5f, 0.4f, 0.2f));
    }

    public static Wave LandSoft() => new Wave(0.46f)
        .Add(0, 0.3f, Tone.Thud(84, 0.15f), 0.9f)
        .Add(0.024f, 0.2f, Tone.Thud(102, 0.11f), 0.55f)
        .Add(0, 0.1f, Tone.Rush(6, t => 1100 - (t * 6000), 0.7f, t => Tone.Fade(t, 0.05f)), 1)
        .Add(0.026f, 0.1f, Tone.Rush(7, t => 1400 - (t * 6000), 0.7f, t => Tone.Fade(t, 0.045f)), 0.7f)
        .Add(0.03f, 0.36f, Tone.Rush(8, t => 900 - (t * 900), 1, Tone.Swell(0.05f, 0.3f)), 0.5f)
        .Through(Room.Of(0.5f, 0.25f, 0.45f, 0.15f));

    public static Wave LandHard() => new Wave(0.95f)
        .Add(0, 0.6f, Tone.Thud(52, 0.42f), 1.3f)
        .Add(0.016f, 0.4f, Tone.Thud(74, 0.22f), 0.8f)
        .Add(0, 0.2f, Tone.Rush(9, t => 900 - (t * 3000), 0.6f, t => Tone.Fade(t, 0.09f)), 1.5f)
        .Add(0.02f, 0.4f, Tone.Rush(10, _ => 2600, 0.8f, t => Tone.Fade(t, 0.2f)), 0.4f)
        // The gear comes down a moment after its bearer.
        .Add(0.065f, 0.3f, Tone.Struck(0.16f, (620, 0.4f), (1370, 0.3f), (2210, 0.2f), (3480, 0.12f)), 0.28f)
        .Add(0.105f, 0.3f, Tone.Struck(0.12f, (710, 0.3f), (1610, 0.3f), (2750, 0.2f)), 0.16f)
        .Add(0.10f, 0.4f, Breath(11, 150, 108, 0.26f, 0.4f), 0.5f)
        .Through(Room.Of(0.7f, 0.5f, 0.4f, 0.22f));

    /// <summary>A fist or a boot that lands: flesh, cloth, and the air it drives out.</summary>
    public static Wave Blow(int variant) => new Wave(0.3f)
        .Add(0, 0.2f, Tone.Thud(92 + (variant * 9), 0.1f), 1.1f)
        .Add(0.004f, 0.05f, Tone.Rush(60 + variant, t => 1700 - (t * 14000), 0.7f, t => Tone.Fade(t, 0.022f)), 1.3f)
        .Add(0.012f, 0.14f, Tone.Rush(70 + variant, _ => 620 + (variant * 40), 0.9f, t => Tone.Fade(t, 0.06f)), 0.8f)
        .Through(Room.Of(0.4f, 0.2f, 0.45f, 0.12f))
        .Pressed(1.8f);

    /// <summary>The short voice of somebody who is hit.</summary>
    public static Wave Grunt(int variant) => new Wave(0.4f)
        .Add(0, 0.34f, Breath(80 + variant, 168 + (variant * 14), 112 + (variant * 6), 0.2f + (variant * 0.03f), 0.24f), 1.2f)
        .Through(Room.Of(0.4f, 0.2f, 0.45f, 0.12f));

    /// <summary>The last breath, and the knees that give way.</summary>
    public static Wave Death() => new Wave(1.1f)
        .Add(0, 0.8f, Breath(14, 178, 82, 0.72f, 0.42f), 1.2f)
        .Add(0.42f, 0.3f, Tone.Thud(86, 0.12f), 0.5f)
        .Add(0.44f, 0.5f, Tone.Rush(15, t => 900 - (t * 900), 1, Tone.Swell(0.06f, 0.4f)), 0.35f)
        .Through(Room.Of(0.5f, 0.25f, 0.45f, 0.14f));

    public static Wave Hurt() => new Wave(0.5f)
        .Add(0, 0.2f, Tone.Thud(120, 0.09f), 0.5f)
        .Add(0, 0.08f, Tone.Rush(12, _ => 1000, 0.7f, t => Tone.Fade(t, 0.04f)), 0.8f)
        .Add(0.025f, 0.42f, Breath(13, 205, 128, 0.34f, 0.16f), 1.2f)
        .Through(Room.Of(0.5f, 0.25f, 0.45f, 0.14f));

    /// <summary>A short "uh": a rough voice and air through the shape of an open mouth.</summary>
    private static Func<float, float> Breath(int seed, float from, float to, float length, float air)
    {
        Func<float, float> noise = Tone.Noise(seed);
        Filter[] mouth = [new(), new(), new()];
        float phase = 0f;
        float shake = 0f;
        return t =>
        {
            shake += (noise(t) - shake) * 0.01f;
            phase += (from + ((to - from) * MathF.Min(1, t / length))) * (1 + (shake * 0.35f)) / Wave.Rate;
            phase -= MathF.Floor(phase);
            // The folds of the voice open slowly and snap shut.
            float voice = phase < 0.62f ? MathF.Sin(MathF.PI * phase / 0.62f) * phase * 1.6f : 0;
            float source = ((voice - 0.3f) * (1 - air)) + (noise(t) * air * (0.35f + voice));
            float open = 1 - (0.25f * MathF.Min(1, t / length));
            return Tone.Swell(length * 0.16f, length)(t) * (mouth[0].Next(source, 640 * open, 5).Band
                + (0.6f * mouth[1].Next(source, 1180 * open, 7).Band) + (0.25f * mouth[2].Next(source, 2500, 8).Band));
        };
    }
}
