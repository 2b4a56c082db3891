namespace Tarnwick.Sounds;

/// <summary>
/// What sounds in a level, in D minor: a thin piece to walk to, and a restless one of the same length and chords that lies over it while
/// somebody is after the player.
/// </summary>
internal static partial class Music
{
    private static readonly int[][] MinorChords =
    [
        [-7, 5, 8, 12], [-7, 5, 8, 15], [-11, 5, 8, 13], [-4, 3, 8, 12],
        [-2, 5, 10, 13], [-7, 5, 8, 12], [-11, 1, 5, 8], [-12, 4, 7, 12],
    ];

    private static readonly (int Bar, float Beat, int Note)[] Calls =
    [
        (0, 2, 29), (1, 1, 32), (1, 2.5f, 31), (3, 0.5f, 27), (3, 2, 24), (4, 2, 25), (5, 1, 29), (6, 2.5f, 32), (7, 1, 28),
    ];

    public static Wave Walk()
    {
        float length = Bar * MinorChords.Length;
        Wave pad = new(length, true), strings = new(length, true), bells = new(length, true);
        var random = new Random(11);
        for (int bar = 0; bar < MinorChords.Length; bar++)
        {
            int[] chord = MinorChords[bar];
            pad.Add(bar * Bar, Bar * 1.7f, Bass(Hertz(chord[0])), 0.34f);
            foreach (int note in chord[1..])
            {
                pad.Add(bar * Bar, Bar * 1.5f, Pad(Hertz(note)), 0.11f);
            }

            // Few notes, and never on the beat: there is time to listen.
            foreach ((float beat, int place) in new[] { (0.5f, 1), (1.5f, 2), (2.75f, 3) })
            {
                strings.Add((bar * Bar) + (beat * Beat), 2.6f, Tone.String(random.Next(), Hertz(chord[place] + 12), 0.3f), 0.2f + (0.1f * random.NextSingle()));
            }
        }

        foreach ((int bar, float beat, int note) in Calls)
        {
            bells.Add((bar * Bar) + (beat * Beat), 3f, Tone.Bell(Hertz(note), 2.4f), 0.15f);
        }

        return pad.Through(Filter.Low(1500)).Add(strings.Through(Filter.Low(3200)), 0.8f).Add(bells)
            .Through(Room.Of(1.6f, 3f, 0.4f, 0.45f)).Through(Filter.High(38));
    }

    public static Wave Danger()
    {
        float length = Bar * MinorChords.Length, half = Beat / 2;
        Wave drums = new(length, true), pulse = new(length, true);
        var random = new Random(13);
        for (int bar = 0; bar < MinorChords.Length; bar++)
        {
            int[] chord = MinorChords[bar];
            for (int step = 0; step < 16; step++)
            {
                float start = (bar * Bar) + (step * half / 2);
                if (step % 2 == 0)
                {
                    // A low string that is struck again and again, a little harder before each beat.
                    pulse.Add(start, 0.5f, Tone.String(random.Next(), Hertz(chord[0] + (step % 8 == 6 ? 12 : 0)), 0.7f), step % 4 == 2 ? 0.5f : 0.36f);
                }

                if (step is 0 or 6 or 8 or 13)
                {
                    drums.Add(start, 0.5f, Tone.Thud(step is 0 or 8 ? 58 : 74, 0.2f), step == 0 ? 1.1f : 0.7f);
                }

                if (step % 4 == 2)
                {
                    drums.Add(start, 0.12f, Tone.Rush(random.Next(), _ => 5200, 0.8f, t => Tone.Fade(t, 0.03f)), 0.22f);
                }
            }

            pulse.Add((bar * Bar) + (3 * Beat), Beat * 1.3f, Pad(Hertz(chord[^1] + 13)), 0.12f);
        }

        return pulse.Through(Filter.Low(2600)).Add(drums, 0.9f).Through(Room.Of(0.8f, 1.2f, 0.3f, 0.2f)).Through(Filter.High(38));
    }

    /// <summary>The last chords: it is done, and it is bright.</summary>
    public static Wave Done()
    {
        Wave all = new(11f);
        (float Start, int[] Notes)[] chords = [(0f, [-2, 10, 14, 17]), (Beat * 1.5f, [-5, 7, 12, 16]), (Beat * 3f, [-7, 5, 9, 12, 17, 21])];
        var random = new Random(17);
        foreach ((float start, int[] notes) in chords)
        {
            all.Add(start, Bar * 1.7f, Bass(Hertz(notes[0])), 0.5f);
            for (int i = 1; i < notes.Length; i++)
            {
                all.Add(start, Bar * 1.5f, Pad(Hertz(notes[i])), 0.14f)
                    .Add(start + (i * 0.09f), 3f, Tone.String(random.Next(), Hertz(notes[i] + 12), 0.4f), 0.3f);
            }
        }

        return all.Add(Beat * 3.5f, 3.4f, Tone.Bell(Hertz(33), 2.8f), 0.3f).Through(Room.Of(1.5f, 2.8f, 0.38f, 0.4f)).Through(Filter.High(38));
    }
}
