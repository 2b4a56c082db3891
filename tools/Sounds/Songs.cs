namespace Tarnwick.Sounds;

/// <summary>Songs for the radio: a beat, a bass, chords that are plucked, and a tune over them. They begin, grow and end.</summary>
internal static class Songs
{
    // Half steps above the A of 110 Hz: the bass note, then the chord.
    private static readonly int[][] Road = [[-4, 8, 12, 15], [3, 10, 15, 19], [0, 7, 12, 15], [-2, 5, 10, 14]];
    private static readonly int[][] Ferry = [[-7, 5, 9, 12], [-2, 5, 10, 14], [0, 7, 12, 16], [-3, 4, 9, 12]];
    private static readonly int[][] Orchard = [[-2, 10, 14, 17], [-4, 8, 12, 17], [3, 10, 15, 19], [-7, 5, 8, 12]];

    /// <summary>For a fast road.</summary>
    public static Wave LongRoad() =>
        Play(Road, Orchard, 7, 118, 3, [0, 3, 2, 3, 1, 2, 3, 2], [27, 31, 34, 31, 27, 26, 22, 24], isDriving: true);

    /// <summary>For a slow one.</summary>
    public static Wave LastFerry() =>
        Play(Ferry, Road, 6, 84, 5, [1, 2, 3, 2, 1, 3, 2, 3], [33, 29, 28, 24, 29, 33, 36, 31], isDriving: false);

    /// <summary>For an open window in summer.</summary>
    public static Wave OrchardWind() =>
        Play(Orchard, Ferry, 7, 104, 9, [3, 1, 2, 3, 1, 2, 3, 1], [29, 26, 24, 29, 31, 34, 27, 24], isDriving: true);

    /// <param name="between">The chords of the last round but two, in which the beat rests.</param>
    private static Wave Play(
        int[][] chords, int[][] between, int rounds, float beatsAMinute, int seed, int[] picking, int[] tune, bool isDriving)
    {
        float beat = 60 / beatsAMinute, bar = beat * 4, length = (bar * chords.Length * rounds) + 3;
        Wave drums = new(length), low = new(length), strings = new(length), bells = new(length);
        var random = new Random(seed);
        for (int i = 0; i < chords.Length * rounds; i++)
        {
            int round = i / chords.Length;
            bool rests = round == rounds - 3;
            int[] chord = (rests ? between : chords)[i % chords.Length];
            float start = i * bar;
            for (int step = 0; step < 8; step++)
            {
                float at = start + (step * beat / 2) + (random.NextSingle() * 0.008f);
                strings.Add(at, 2f, Tone.String(random.Next(), Hertz(chord[picking[step]] + 12), 0.35f), step == 0 ? 0.5f : 0.3f);
                if (round > 0)
                {
                    bool isStruck = isDriving || step is 0 or 3 or 6;
                    low.Add(at, 0.9f, Tone.String(random.Next(), Hertz(chord[0] - (step == 7 ? 0 : 12)), 0.8f), isStruck ? 0.75f : 0f);
                    float beaten = rests ? 0f : 1f;
                    drums.Add(at, 0.4f, Tone.Thud(54, 0.18f), step is 0 or 4 || (isDriving && step == 5) ? 0.9f * beaten : 0f);
                    drums.Add(
                        at, 0.2f, Tone.Rush(random.Next(), _ => 2600, 0.5f, t => Tone.Fade(t, 0.12f)), step is 2 or 6 ? 0.35f * beaten : 0f);
                    drums.Add(at, 0.08f, Tone.Rush(random.Next(), _ => 7000, 0.8f, t => Tone.Fade(t, 0.03f)), isDriving ? 0.12f : 0.06f);
                }

                // The tune waits for the second round, and answers itself an octave higher in the last.
                int note = tune[((i * 2) + (step / 4)) % tune.Length];
                if (round > 0 && step is 0 or 4 && (i + step) % 3 != 2)
                {
                    bells.Add(at, 2.4f, Tone.Bell(Hertz(note + (round == rounds - 1 ? 12 : 0)), 1.8f), round > 0 ? 0.24f : 0f);
                }
            }
        }

        float end = bar * chords.Length * rounds;
        foreach (int note in chords[0])
        {
            strings.Add(end, 2.9f, Tone.String(random.Next(), Hertz(note + 12), 0.35f), 0.4f);
        }

        return low.Through(Filter.Low(700)).Add(strings.Through(Filter.Low(3600)), 0.9f).Add(bells).Add(drums, 0.8f)
            .Through(Room.Of(0.9f, 1.6f, 0.35f, 0.25f)).Through(Filter.High(36));
    }

    private static float Hertz(int halfSteps) => 110 * MathF.Pow(2, halfSteps / 12f);
}
