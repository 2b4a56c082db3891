namespace Tarnwick.Sounds;

/// <summary>What powers do to the world.</summary>
internal static class Forces
{
    private static Func<float, float> Hall => Room.Of(1, 1.2f, 0.4f, 0.3f);

    /// <summary>A place opens: glass that begins to ring.</summary>
    public static Wave TeleportAim() => new Wave(0.9f)
        .Add(0, 0.85f, t => Tone.Sine((420 * t) + (260 * t * t)) * Tone.Swell(0.3f, 0.8f)(t), 0.4f)
        .Add(0.05f, 0.8f, t => Tone.Sine((842 * t) + (520 * t * t) + (0.2f * Tone.Sine(7 * t))) * Tone.Swell(0.35f, 0.75f)(t), 0.25f)
        .Through(Hall);

    /// <summary>Gone with a rush, there with a soft blow.</summary>
    public static Wave Teleport() => new Wave(1f)
        .Add(0, 0.45f, Tone.Rush(71, t => 600 + (7000 * t), 1.6f, Tone.Swell(0.28f, 0.42f)), 0.8f)
        .Add(0, 0.4f, t => Tone.Sine((180 * t) + (900 * t * t)) * Tone.Swell(0.25f, 0.38f)(t), 0.4f)
        .Add(0.36f, 0.4f, Tone.Thud(82, 0.18f), 0.8f)
        .Through(Hall);

    /// <summary>Air that hits like a door.</summary>
    public static Wave Push() => new Wave(1.1f)
        .Add(0, 0.6f, Tone.Thud(48, 0.35f), 1)
        .Add(0, 0.3f, Tone.Thud(110, 0.1f), 0.6f)
        .Add(0, 0.7f, Tone.Rush(72, t => 2400 * MathF.Exp(-t * 5), 0.9f, t => Tone.Fade(t, 0.7f)), 0.9f)
        .Through(Hall);

    /// <summary>Things leave the ground: a hum swells and stays hanging.</summary>
    public static Wave Lift() => new Wave(1.1f)
        .Add(0, 1, t => Tone.Sine((88 * t) + (30 * t * t)) * Tone.Swell(0.35f, 1)(t), 0.7f)
        .Add(0, 1, t => Tone.Sine((133 * t) + (45 * t * t) + (0.1f * Tone.Sine(6 * t))) * Tone.Swell(0.45f, 1)(t), 0.35f)
        .Add(0, 0.9f, Tone.Rush(73, t => 300 + (1400 * t), 2, Tone.Swell(0.5f, 0.9f)), 0.3f)
        .Through(Hall);

    /// <summary>A light that takes hold of a thing.</summary>
    public static Wave Join() => new Wave(0.7f)
        .Add(0, 0.6f, Tone.Bell(523, 0.45f), 0.5f)
        .Add(0.07f, 0.55f, Tone.Bell(784, 0.4f), 0.4f)
        .Add(0, 0.12f, Tone.Thud(160, 0.07f), 0.6f)
        .Through(Hall);

    /// <summary>Two voices cross: one rises, one sinks.</summary>
    public static Wave Swap() => new Wave(0.8f)
        .Add(0, 0.55f, t => Tone.Sine((220 * t) + (500 * t * t)) * Tone.Swell(0.25f, 0.5f)(t), 0.5f)
        .Add(0, 0.55f, t => Tone.Sine((720 * t) - (480 * t * t)) * Tone.Swell(0.25f, 0.5f)(t), 0.5f)
        .Add(0.4f, 0.3f, Tone.Thud(95, 0.14f), 0.9f)
        .Through(Hall);
}
