namespace Tarnwick.Sounds;

/// <summary>
/// What sounds in every level over its own <see cref="Mood"/>: something restless while somebody is after a player, and the end.
/// </summary>
internal static partial class Music
{
    public static Wave Danger()
    {
        // Only D and A, which lie in the chords of every mood.
        int[] roots = [-7, -7, -7, -12, -7, -7, 0, -12];
        float length = Bar * roots.Length, half = Beat / 2;
        Wave drums = new(length, true), pulse = new(length, true);
        var random = new Random(13);
        for (int bar = 0; bar < roots.Length; bar++)
        {
            for (int step = 0; step < 16; step++)
            {
                float start = (bar * Bar) + (step * half / 2);
                if (step % 2 == 0)
                {
                    // A low string that is struck again and again, a little harder before each beat.
                    pulse.Add(start, 0.5f, Tone.String(random.Next(), Hertz(roots[bar] + (step % 8 == 6 ? 12 : 0)), 0.7f),
                        step % 4 == 2 ? 0.5f : 0.36f);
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

            // Half a step too high: it wants to get away.
            pulse.Add((bar * Bar) + (3 * Beat), Beat * 1.3f, Pad(Hertz(bar % 2 == 0 ? 18 : 13)), 0.12f);
        }

        return pulse.Through(Filter.Low(2600)).Add(drums, 0.9f).Through(Room.Of(0.8f, 1.2f, 0.3f, 0.2f)).Through(Filter.High(38));
    }

    /// <summary>The last chords: it is done, and it is bright.</summary>
    public static Wave Done() =>
        End([(0f, [-2, 10, 14, 17]), (Beat * 1.5f, [-5, 7, 12, 16]), (Beat * 3f, [-7, 5, 9, 12, 17, 21])], lastBell: 33);

    /// <summary>Lost: it sinks, and stays dark.</summary>
    public static Wave Over() => End([(0f, [-7, 8, 12, 17]), (Beat * 2f, [-9, 6, 10, 15]), (Beat * 4f, [-14, 5, 10, 13])], lastBell: 17);

    private static Wave End((float Start, int[] Notes)[] chords, int lastBell)
    {
        Wave all = new(11f);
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

        return all.Add(chords[^1].Start + (Beat / 2), 3.4f, Tone.Bell(Hertz(lastBell), 2.8f), 0.3f).Through(Room.Of(1.5f, 2.8f, 0.38f, 0.4f))
            .Through(Filter.High(38));
    }
}
