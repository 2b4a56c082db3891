namespace Tarnwick.Sounds;

/// <summary>What is cast by hand: glass and air instead of powder and steel.</summary>
internal static class Powers
{
    /// <summary>Energy leaves the hand: a short fall in pitch with a breath around it.</summary>
    /// <param name="hertz">Where it begins.</param>
    public static Wave Cast(int seed, float hertz, float length) => new Wave(0.4f + (length * 2f))
        .Add(0, length * 1.6f, t => Tone.Sine((hertz * t) - (hertz * 0.55f * t * t / length)) * Tone.Fade(t, length), 0.7f)
        .Add(0, length, t => Tone.Sine((hertz * 1.51f * t) - (hertz * t * t / length)) * Tone.Fade(t, length * 0.5f), 0.35f)
        .Add(0, length, Tone.Rush(seed, t => 3400 - (t * 2200 / length), 1.1f, t => Tone.Fade(t, length * 0.6f)), 0.7f)
        .Add(0, length, Tone.Thud(hertz * 0.22f, length * 0.5f), 0.9f)
        .Through(Room.Of(0.9f, 0.9f, 0.4f, 0.2f));

    /// <summary>It bursts on something.</summary>
    public static Wave Hit() => new Wave(0.5f)
        .Add(0, 0.25f, Tone.Rush(810, t => 2600 - (t * 7000), 0.9f, t => Tone.Fade(t, 0.1f)), 1)
        .Add(0, 0.3f, t => Tone.Sine((420 * t) - (600 * t * t)) * Tone.Fade(t, 0.14f), 0.6f).Add(0, 0.2f, Tone.Thud(120, 0.07f), 0.8f)
        .Through(Room.Of(0.9f, 0.8f, 0.4f, 0.2f));

    /// <summary>Plates of light close to a wall, from the middle outward.</summary>
    public static Wave ShieldUp() => new Wave(0.9f)
        .Add(0, 0.5f, t => Tone.Sine((170 * t) + (150 * t * t)) * Tone.Swell(0.14f, 0.48f)(t), 0.6f)
        .Add(0.02f, 0.4f, Tone.Bell(660, 0.25f), 0.35f).Add(0.07f, 0.4f, Tone.Bell(880, 0.25f), 0.35f)
        .Add(0.12f, 0.5f, Tone.Bell(1320, 0.35f), 0.35f)
        .Through(Room.Of(0.9f, 0.8f, 0.4f, 0.22f));

    public static Wave ShieldDown() => new Wave(0.7f)
        .Add(0, 0.4f, t => Tone.Sine((320 * t) - (280 * t * t)) * Tone.Fade(t, 0.35f), 0.6f)
        .Add(0, 0.3f, Tone.Bell(880, 0.16f), 0.3f).Add(0.06f, 0.4f, Tone.Bell(660, 0.2f), 0.3f)
        .Through(Room.Of(0.9f, 0.8f, 0.4f, 0.2f));

    /// <summary>Something sticks in the shield.</summary>
    public static Wave ShieldCatch() => new Wave(0.6f)
        .Add(0, 0.4f, Tone.Struck(0.22f, (980, 0.5f), (1530, 0.35f), (2410, 0.2f)), 0.8f)
        .Add(0, 0.2f, Tone.Thud(140, 0.07f), 0.7f)
        .Through(Room.Of(0.9f, 0.8f, 0.4f, 0.2f));

    /// <summary>There isn't energy enough.</summary>
    public static Wave Spent() => new Wave(0.35f)
        .Add(0, 0.12f, t => Tone.Sine(190 * t) * Tone.Fade(t, 0.09f), 0.8f)
        .Add(0.1f, 0.2f, t => Tone.Sine(142 * t) * Tone.Fade(t, 0.12f), 0.8f);
}
