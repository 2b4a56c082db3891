/*
 * Composes the home-screen loop and holds the tempo, pitch and sustained voices that Mood and the
 * level music build on too. Home walks Chords bar by bar, laying down bass and pads and plucking
 * the same chord above them, then adds Melody as bells and sends the layers through one room.
 * Notes stay half steps until Hertz turns them into a frequency. Bass and Pad return functions of
 * the seconds since a note began.
 */
namespace Tarnwick.Sounds;

/// <summary>A calm piece in D for the home screen: eight bars that lead back into themselves.</summary>
internal static partial class Music
{
    /// <summary>
    /// In seconds, 0.9375 a beat and 3.75 a bar, so eight bars last 30. Mood and Danger count in
    /// these too, so a change moves them all together.
    /// </summary>
    public const float Beat = 60f / 64;
    public const float Bar = Beat * 4;

    // Notes as half steps above the A of 110 Hz: a bass note, then the chord.
    public static readonly int[][] Chords =
    [
        [-7, 5, 9, 12, 19], [-10, 5, 9, 14, 17], [-2, 5, 10, 14, 21], [0, 7, 12, 14, 19],
        [-3, 4, 9, 12, 16], [2, 5, 9, 14, 16], [-5, 7, 10, 14, 17], [0, 7, 10, 12, 17],
    ];

    // Bar, beat, half steps, strength.
    public static readonly (int Bar, float Beat, int Note, float Gain)[] Melody =
    [
        (0, 0, 33, 1), (0, 1.5f, 36, 0.8f), (0, 3, 31, 0.75f),
        (1, 0.5f, 29, 0.85f), (1, 2, 33, 0.75f),
        (2, 0, 38, 0.95f), (2, 1, 36, 0.75f), (2, 2.5f, 33, 0.75f),
        (3, 0, 31, 0.9f), (3, 3, 24, 0.55f),
        (4, 0, 28, 0.85f), (4, 1, 31, 0.75f), (4, 2, 36, 0.9f),
        (5, 0.5f, 33, 0.85f), (5, 2, 29, 0.7f), (5, 3, 31, 0.7f),
        (6, 0, 34, 0.9f), (6, 1, 33, 0.75f), (6, 2, 29, 0.75f), (6, 3, 26, 0.65f),
        (7, 0, 31, 0.85f), (7, 2.5f, 24, 0.5f),
    ];

    public static Wave Home()
    {
        float length = Bar * Chords.Length;
        var pad = new Wave(length, true);
        var strings = new Wave(length, true);
        var random = new Random(7);
        for (int bar = 0; bar < Chords.Length; bar++)
        {
            int[] chord = Chords[bar];
            float start = bar * Bar;
            pad.Add(start, Bar * 1.7f, Bass(Hertz(chord[0])), 0.5f);
            foreach (int note in chord[1..])
            {
                pad.Add(start, Bar * 1.5f, Pad(Hertz(note)), 0.13f);
            }

            // Eighths through the chord and back, played by hand: never quite even.
            int[] way = [1, 2, 3, 4, 3, 2, 3, 2];
            // The places in way run from 1 to 4, past the bass at 0, so a chord needs five
            // entries.
            for (int i = 0; i < way.Length; i++)
            {
                // Each note draws lateness, strength and string seed in this order from one seeded
                // generator; an extra draw would change all notes after it.
                float late = random.NextSingle() * 0.012f;
                float gain = (i == 0 ? 0.5f : 0.3f) * (0.85f + (0.3f * random.NextSingle()));
                strings.Add(start + (i * Beat / 2) + late, 2.6f, Tone.String(random.Next(), Hertz(chord[way[i]] + 12), 0.35f), gain);
            }
        }

        var bells = new Wave(length, true);
        foreach ((int bar, float beat, int note, float gain) in Melody)
        {
            bells.Add((bar * Bar) + (beat * Beat) + 0.008f, 3.2f, Tone.Bell(Hertz(note), 2.6f), gain * 0.30f);
        }

        return pad.Through(Filter.Low(1900)).Add(strings.Through(Filter.Low(3800)), 0.9f).Add(bells)
            .Through(Room.Of(1.5f, 2.8f, 0.38f, 0.42f)).Through(Filter.High(38));
    }

    public static float Hertz(int halfSteps) => 110 * MathF.Pow(2, halfSteps / 12f);

    public static Func<float, float> Bass(float hertz) => t =>
        (Tone.Sine(hertz * t) + (0.22f * Tone.Sine(2 * hertz * t)))
        * MathF.Min(1, t * 9) * Tone.Fade(t, Bar * 2.4f) * Release(t, Bar * 1.7f);

    /// <summary>Three voices slightly out of tune, swelling in and out under the next chord.</summary>
    public static Func<float, float> Pad(float hertz) => t =>
    {
        float sum = 0f;
        for (int voice = -1; voice <= 1; voice++)
        {
            // At 220 Hz the outer voices lie 0.35 Hz to either side, which beats slowly; the 0.31
            // keeps the three from starting in step.
            float turns = (hertz * (1 + (voice * 0.0016f)) * t) + (voice * 0.31f);
            for (int harmonic = 1; harmonic <= 5; harmonic++)
            {
                sum += Tone.Sine(turns * harmonic) / (harmonic * harmonic * 0.8f);
            }
        }

        return sum / 3 * (0.5f - (0.5f * MathF.Cos(MathF.PI * MathF.Min(1, t / 1.3f)))) * Release(t, Bar * 1.5f);
    };

    /// <summary>
    /// Holds 1 until half a bar before the end, then falls along a cosine to 0. A pad ends at 5.625
    /// s, so it is full until 3.75 s, where the next bar begins, and at half by 4.69 s.
    /// </summary>
    private static float Release(float t, float end) => 0.5f - (0.5f * MathF.Cos(MathF.PI * Math.Clamp((end - t) / (Bar * 0.5f), 0, 1)));
}
