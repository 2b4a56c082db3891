/*
 * Synthesises the short sounds of locks, terminals and puzzle pieces, and a small piano. Each
 * method starts a new Wave of a set length in seconds and adds voices to it by start, length,
 * voice and gain; some then pass through a Filter or a Room. Program lists the methods in its
 * table and calls them from several threads, which share only the Notes table, and that is only
 * read.
 */
namespace Tarnwick.Sounds;

/// <summary>What locks, terminals and puzzles answer.</summary>
internal static class Puzzles
{
    /// <summary>
    /// The white keys from C4 to C5, tuned to an A of 440 Hz. The names end up in file names, as in
    /// piano-c4.
    /// </summary>
    private static readonly (string Name, float Hertz)[] Notes =
    [
        ("c4", 261.63f), ("d4", 293.66f), ("e4", 329.63f), ("f4", 349.23f), ("g4", 392f), ("a4", 440f), ("b4", 493.88f), ("c5", 523.25f),
    ];

    public static Wave KeyPress() => new Wave(0.12f).Add(0, 0.1f, Tone.Bell(1318.5f, 0.09f), 0.8f)
        .Add(0, 0.02f, Tone.Rush(61, _ => 3600, 0.8f, t => Tone.Fade(t, 0.01f)), 0.3f);

    /// <summary>Twice a low buzz: no.</summary>
    public static Wave Wrong()
    {
        var wave = new Wave(0.5f);
        // The first buzz ends at 0.14 s, so 20 ms of silence keep the two apart.
        foreach (float start in (ReadOnlySpan<float>)[0, 0.16f])
        {
            // Tanh flattens the peaks of the sine and so adds the overtones that make it buzz. The
            // second tone lies 9 Hz higher and roughens it by beating.
            wave.Add(start, 0.14f, t => MathF.Tanh(1.6f * Tone.Sine(155 * t)) * Tone.Swell(0.015f, 0.14f)(t), 0.5f)
                .Add(start, 0.14f, t => Tone.Sine(164 * t) * Tone.Swell(0.015f, 0.14f)(t), 0.4f);
        }

        return wave.Through(Filter.Low(2400));
    }

    public static Wave Solved()
    {
        var wave = new Wave(1.9f);
        int place = 0;
        foreach (float hertz in (ReadOnlySpan<float>)[523.25f, 659.26f, 783.99f, 1046.5f])
        {
            // Starts fall at 0, 0.09, 0.18 and 0.27 s with gains of 0.6, 0.72, 0.84 and 0.96, so
            // the chord grows as it climbs. The last bell ends at 1.77 s, inside the 1.9 s of the
            // wave.
            wave.Add(place * 0.09f, 1.5f, Tone.Bell(hertz, 1.1f), 0.6f + (place * 0.12f));
            place++;
        }

        return wave.Through(Room.Of(1.1f, 1.4f, 0.45f, 0.3f));
    }

    /// <summary>A wheel falls into its next notch.</summary>
    public static Wave Dial() => new Wave(0.12f)
        .Add(0, 0.1f, Tone.Struck(0.04f, (1480, 0.5f), (2710, 0.4f), (4300, 0.2f)), 0.8f)
        .Add(0.035f, 0.08f, Tone.Struck(0.035f, (980, 0.6f), (2100, 0.3f)), 0.6f);

    public static Wave Stone() => new Wave(1.4f).Add(0, 1.3f, Tone.Bell(392, 1.2f), 0.8f).Add(0, 0.2f, Tone.Thud(95, 0.12f), 0.7f)
        .Through(Room.Of(1, 1.2f, 0.45f, 0.3f));

    public static Wave Shutter() => new Wave(0.24f)
        .Add(0, 0.05f, Tone.Rush(62, _ => 4600, 0.7f, t => Tone.Fade(t, 0.02f)), 0.9f)
        .Add(0.07f, 0.1f, Tone.Rush(63, _ => 2900, 0.7f, t => Tone.Fade(t, 0.035f)), 0.8f)
        .Add(0.07f, 0.1f, Tone.Struck(0.04f, (760, 0.5f), (1900, 0.4f)), 0.5f);

    public static Wave Beep() => new Wave(0.16f).Add(0, 0.15f, t => Tone.Sine(880 * t) * Tone.Swell(0.02f, 0.15f)(t), 0.8f);

    public static Wave SlotIn() => new Wave(0.6f)
        .Add(0, 0.3f, Tone.Thud(110, 0.14f), 0.9f)
        .Add(0, 0.5f, Tone.Struck(0.25f, (310, 0.5f), (742, 0.4f), (1390, 0.25f)), 0.7f)
        .Add(0.09f, 0.1f, Tone.Struck(0.05f, (1250, 0.5f), (2900, 0.3f)), 0.4f);

    /// <summary>
    /// Spreading this into the table makes only names and functions; Piano runs when a note is
    /// chosen. It seeds its strings from the whole part of the pitch, 261 and 262 for c4, so a key
    /// sounds the same on each run.
    /// </summary>
    public static IEnumerable<(string Name, float Peak, Func<Wave> Make)> PianoNotes() =>
        Notes.Select(note => ($"piano-{note.Name}", 0.6f, (Func<Wave>)(() => Piano(note.Hertz))));

    /// <summary>Three strings that are never quite in tune, and the hammer.</summary>
    private static Wave Piano(float hertz) => new Wave(2.4f)
        .Add(0, 2.3f, Tone.String((int)hertz, hertz, 0.22f), 0.6f)
        .Add(0, 2.3f, Tone.String((int)hertz + 1, hertz * 1.0012f, 0.26f), 0.5f)
        .Add(0, 2.3f, Tone.Bell(hertz, 1.9f), 0.35f)
        .Add(0, 0.06f, Tone.Thud(160, 0.04f), 0.3f)
        .Through(Filter.Low(4200)).Through(Room.Of(0.9f, 1, 0.4f, 0.22f));
}
