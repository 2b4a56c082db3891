namespace Tarnwick.Sounds;

/// <summary>Loops that fill a place.</summary>
internal static class Places
{
    /// <summary>A motor under load: every part turns a whole number of times, so that the loop closes.</summary>
    public static Wave LiftHum()
    {
        const float Length = 4;
        var wave = new Wave(Length, true);
        wave.Add(0, Length, t => Tone.Sine(50 * t) + (0.6f * Tone.Sine((100 * t) + 0.2f)) + (0.28f * Tone.Sine(150.25f * t))
            + (0.16f * Tone.Sine(200.5f * t)), 0.5f);
        // The gears whine softly, a little uneven.
        wave.Add(0, Length, t => Tone.Sine((312 * t) + (0.12f * Tone.Sine(0.5f * t))) * (0.7f + (0.3f * Tone.Sine(12.5f * t))), 0.07f);
        Wave rumble = new Wave(Length, true).Add(0, Length, Tone.Noise(40)).Through(Filter.Low(240)).Through(Filter.High(45));
        Wave air = new Wave(Length, true).Add(0, Length, Tone.Noise(41)).Through(Filter.Band(900, 0.7f));
        return wave.Add(rumble, 1.5f).Add(air, 0.10f).Shape(t => 1 + (0.07f * Tone.Sine(0.75f * t)));
    }

    /// <summary>Air that flutters, sap that hisses, and wood that snaps: often softly, seldom aloud, and then several times.</summary>
    public static Wave Fire()
    {
        const float Length = 9;
        var random = new Random(70);
        Wave air = new Wave(Length, true).Add(0, Length, Tone.Noise(71)).Through(Filter.Low(170)).Through(Filter.High(45))
            .Shape(t => 0.7f + (0.2f * Tone.Sine(7 * t / Length)) + (0.1f * Tone.Sine((31 * t / Length) + 0.3f)));
        Wave hiss = new Wave(Length, true).Add(0, Length, Tone.Noise(72)).Through(Filter.Band(3400, 0.6f))
            .Shape(t => 0.6f + (0.4f * Tone.Sine((3 * t / Length) + 0.6f)));
        Wave wood = new(Length, true);
        for (float start = 0; start < Length; start += 0.01f + (0.11f * random.NextSingle() * random.NextSingle()))
        {
            Snap(start, 0.05f + (0.25f * MathF.Pow(random.NextSingle(), 4)));
        }

        foreach (float start in (ReadOnlySpan<float>)[0.7f, 2.2f, 3.1f, 5.4f, 6.1f, 8.2f])
        {
            float at = start;
            for (int i = 0; i < 4; i++)
            {
                Snap(at, 0.75f * MathF.Pow(0.7f, i));
                at += 0.02f + (0.09f * random.NextSingle());
            }
        }

        return wood.Add(air, 0.35f).Add(hiss, 0.03f);

        void Snap(float start, float strength)
        {
            float hertz = 900 + (2600 * random.NextSingle()), seconds = 0.012f + (0.03f * random.NextSingle());
            wood.Add(start, 0.06f, Tone.Rush(random.Next(), _ => hertz, 1.6f, t => Tone.Fade(t, seconds) * MathF.Min(1, t * 4000)),
                2.2f * strength);
            wood.Add(start, 0.06f, Tone.Thud(hertz * 0.16f, seconds * 1.6f), 0.2f * strength);
        }
    }

    /// <summary>A hum that lets go of the ground and rises away.</summary>
    public static Wave GravityOff() => new Wave(1.3f)
        .Add(0, 1.2f, t => Tone.Sine((62 * t) + (46 * t * t)) * Tone.Swell(0.12f, 1.15f)(t), 0.8f)
        .Add(0.05f, 1.1f, t => Tone.Sine((186 * t) + (140 * t * t)) * Tone.Swell(0.3f, 1)(t), 0.22f)
        .Add(0, 1.1f, Tone.Rush(61, t => 500 + (1700 * t), 2, Tone.Swell(0.4f, 1.1f)), 0.25f)
        .Through(Room.Of(1, 1.2f, 0.4f, 0.3f));

    /// <summary>The same hum sinks, and everything lands at once.</summary>
    public static Wave GravityOn() => new Wave(1.2f)
        .Add(0, 0.55f, t => Tone.Sine((150 * t) - (95 * t * t)) * Tone.Swell(0.05f, 0.5f)(t), 0.6f)
        .Add(0, 0.45f, Tone.Rush(62, t => 1800 - (3000 * t), 2, Tone.Swell(0.3f, 0.42f)), 0.25f)
        .Add(0.36f, 0.5f, Tone.Thud(58, 0.24f), 1)
        .Add(0.36f, 0.3f, Tone.Thud(96, 0.1f), 0.5f)
        .Through(Room.Of(1, 1, 0.45f, 0.25f));

    /// <summary>The world goes past one's ears, once round.</summary>
    public static Wave GravityTurn() => new Wave(0.75f)
        .Add(0, 0.7f, Tone.Rush(63, t => 380 + (1500 * MathF.Sin(MathF.PI * t / 0.7f)), 1.6f, Tone.Swell(0.26f, 0.66f)), 0.9f)
        .Add(0, 0.6f, t => Tone.Sine(74 * t) * Tone.Swell(0.2f, 0.55f)(t), 0.5f);
}
