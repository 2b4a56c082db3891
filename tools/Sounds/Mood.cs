namespace Tarnwick.Sounds;

/// <summary>
/// The music of one chapter: eight bars around D that lead back into themselves. All moods share beat, length and that note, so that
/// <see cref="Music.Danger"/> fits over each of them at any moment.
/// </summary>
internal sealed class Mood
{
    // Notes are half steps above the A of 110 Hz. A chord is a bass note and what lies over it.

    /// <summary>Light and awake, with a whistle that somebody carries up the path.</summary>
    public static readonly Mood Morning = new()
    {
        chords = [[-7, 5, 9, 12], [-2, 5, 10, 14], [-7, 5, 9, 12], [0, 4, 7, 12],
            [-10, 5, 9, 14], [-2, 5, 10, 14], [-5, 7, 10, 14], [0, 7, 12, 16]],
        plucks = [(0, 1, 0.9f), (0.5f, 2, 0.6f), (1.5f, 3, 0.8f), (2, 2, 0.5f), (2.5f, 3, 0.7f), (3.5f, 2, 0.6f)],
        calls =
        [
            (0, 0, 33, 1), (0, 1, 36, 0.5f), (0, 1.5f, 38, 1.5f), (1, 1, 36, 1),
            (1, 2, 33, 1.5f), (3, 0, 31, 0.5f), (3, 0.5f, 33, 0.5f), (3, 1, 36, 2.5f),
            (4, 1, 38, 1), (4, 2, 36, 0.5f), (4, 2.5f, 33, 1.2f), (5, 1, 31, 2), (7, 0, 28, 1), (7, 1, 31, 2),
        ],
        call = Tone.Whistle,
        callGain = 0.1f,
        padGain = 0.08f,
        bassGain = 0.26f,
        brightness = 2200,
        pluckBrightness = 4600,
    };

    /// <summary>Minor and thin: much time to listen, and a drum like a slow heart.</summary>
    public static readonly Mood Dusk = new()
    {
        chords = [[-7, 5, 8, 12], [-7, 5, 8, 15], [-11, 5, 8, 13], [-4, 3, 8, 12],
            [-2, 5, 10, 13], [-7, 5, 8, 12], [-11, 1, 5, 8], [-12, 4, 7, 12]],
        plucks = [(0.5f, 1, 0.6f), (1.5f, 2, 0.7f), (2.75f, 3, 0.5f)],
        drums = [(0, 52, 0.5f), (0.4f, 49, 0.3f)],
        calls = [(0, 2, 29, 1), (1, 1, 32, 1), (1, 2.5f, 31, 1), (3, 0.5f, 27, 1),
            (3, 2, 24, 1), (4, 2, 25, 1), (5, 1, 29, 1), (6, 2.5f, 32, 1), (7, 1, 28, 1)],
        call = static (_, hertz, _) => Tone.Bell(hertz, 2.4f),
        callGain = 0.15f,
        padGain = 0.11f,
        bassGain = 0.34f,
        brightness = 1400,
        pluckBrightness = 2800,
    };

    /// <summary>Wheels and miles: the thumb keeps the beat, the fingers play around it.</summary>
    public static readonly Mood Road = new()
    {
        chords = [[-7, 5, 9, 12], [-7, 5, 9, 14], [-9, 3, 7, 10], [-2, 5, 10, 14],
            [-7, 5, 9, 12], [-7, 5, 9, 14], [0, 3, 7, 12], [-9, 3, 7, 10]],
        plucks =
        [
            (0, 0, 1.2f), (0.25f, 3, 0.5f), (0.5f, 1, 0.7f), (0.75f, 2, 0.5f),
            (1, 0, 0.9f), (1.25f, 3, 0.6f), (1.5f, 1, 0.7f), (1.75f, 2, 0.4f),
            (2, 0, 1.1f), (2.5f, 1, 0.7f), (2.75f, 3, 0.6f), (3, 0, 0.9f), (3.25f, 2, 0.5f), (3.5f, 1, 0.7f), (3.75f, 3, 0.4f),
        ],
        drums = [(0, 62, 0.7f), (1, 88, 0.35f), (2, 62, 0.6f), (2.75f, 62, 0.35f), (3, 88, 0.4f)],
        shakerGain = 0.1f,
        calls =
        [
            (0, 2, 29, 1), (0, 3, 33, 1), (1, 0, 31, 1), (1, 1, 29, 1), (2, 0.5f, 27, 1),
            (2, 2, 24, 1), (3, 1, 26, 1), (4, 2, 29, 1), (4, 2.5f, 31, 1), (4, 3, 33, 1),
            (5, 0, 36, 1), (6, 0.5f, 34, 1), (6, 2, 31, 1), (7, 0.5f, 27, 1),
        ],
        call = static (seed, hertz, _) => Tone.String(seed, hertz, 0.6f),
        callGain = 0.4f,
        padGain = 0.04f,
        bassGain = 0.2f,
        brightness = 1500,
        pluckBrightness = 4000,
        roomWet = 0.22f,
    };

    /// <summary>Three to each beat, up and down like water under a boat.</summary>
    public static readonly Mood Lake = new()
    {
        chords = [[-7, 5, 9, 16], [-7, 7, 11, 14], [-7, 5, 9, 16], [-7, 7, 11, 14],
            [-10, 5, 9, 14], [-3, 4, 9, 12], [-5, 7, 11, 14], [0, 4, 7, 11]],
        plucks =
        [
            (0, 1, 0.7f), (0.333f, 2, 0.45f), (0.667f, 3, 0.5f), (1, 2, 0.4f), (1.333f, 3, 0.45f), (1.667f, 2, 0.3f),
            (2, 1, 0.5f), (2.333f, 2, 0.35f), (2.667f, 3, 0.4f), (3, 2, 0.3f),
        ],
        calls = [(0, 1, 40, 1), (1, 0, 38, 1), (1, 2, 35, 1), (3, 0, 33, 1),
            (3, 1, 35, 1), (4, 1, 38, 1), (5, 0, 36, 1), (5, 2, 33, 1), (6, 2, 31, 1)],
        call = static (_, hertz, _) => Tone.Bell(hertz, 3.6f),
        callGain = 0.16f,
        padGain = 0.13f,
        bassGain = 0.3f,
        brightness = 1800,
        pluckBrightness = 2400,
        roomWet = 0.6f,
    };

    /// <summary>Nobody has breathed here for long: one note that stays, and glass far above it.</summary>
    public static readonly Mood Station = new()
    {
        chords = [[-19, -7, 0, 7], [-19, -7, 0, 5], [-19, -7, 1, 8], [-19, -7, 1, 5],
            [-19, -7, 3, 10], [-19, -7, 0, 7], [-19, -7, 1, 6], [-19, -7, 0, 5]],
        calls = [(0, 1, 41, 1), (0, 2.5f, 48, 1), (2, 0.5f, 49, 1), (3, 2, 44, 1), (4, 3, 51, 1), (6, 0, 42, 1), (6, 1.75f, 49, 1)],
        call = static (_, hertz, _) => Tone.Struck(3.4f, (hertz, 0.6f), (hertz * 2.76f, 0.25f), (hertz * 5.4f, 0.1f)),
        callGain = 0.1f,
        padGain = 0.17f,
        bassGain = 0.5f,
        brightness = 900,
        roomWet = 0.75f,
    };

    /// <summary>The tune of the home screen, lower and slower, with the drum of people who walk home.</summary>
    public static readonly Mood Homeward = new()
    {
        chords = Music.Chords,
        plucks = [(0, 1, 0.9f), (1, 2, 0.6f), (1.5f, 3, 0.6f), (2, 4, 0.8f), (3, 3, 0.6f), (3.5f, 2, 0.5f)],
        drums = [(0, 58, 0.6f), (2, 58, 0.4f), (3.5f, 70, 0.25f)],
        calls = [.. Music.Melody.Select(static note => (note.Bar, note.Beat, note.Note - 12, 1.1f))],
        call = Tone.Whistle,
        callGain = 0.15f,
        padGain = 0.11f,
        bassGain = 0.4f,
        brightness = 1700,
        pluckBrightness = 3600,
    };

    private int[][] chords = [];

    /// <summary>In each bar: when, which note of the chord, how hard.</summary>
    private (float Beat, int Place, float Gain)[] plucks = [];
    private (float Beat, float Hertz, float Gain)[] drums = [];
    private (int Bar, float Beat, int Note, float Beats)[] calls = [];

    /// <summary>Makes the voice that calls, of a seed, a pitch and a length in seconds.</summary>
    private Func<int, float, float, Func<float, float>> call = Tone.Whistle;
    private float callGain;
    private float padGain;
    private float bassGain;
    private float shakerGain;
    private float brightness;
    private float pluckBrightness = 3200;
    private float roomWet = 0.45f;

    public Wave Play()
    {
        float length = Music.Bar * chords.Length;
        Wave pad = new(length, true), strings = new(length, true), voice = new(length, true), beat = new(length, true);
        var random = new Random(11);
        for (int bar = 0; bar < chords.Length; bar++)
        {
            int[] chord = chords[bar];
            float start = bar * Music.Bar;
            pad.Add(start, Music.Bar * 1.7f, Music.Bass(Music.Hertz(chord[0])), bassGain);
            foreach (int note in chord[1..])
            {
                pad.Add(start, Music.Bar * 1.5f, Music.Pad(Music.Hertz(note)), padGain);
            }

            // By hand: never quite even.
            foreach ((float at, int place, float gain) in plucks)
            {
                float late = random.NextSingle() * 0.012f;
                strings.Add(start + (at * Music.Beat) + late, 2.6f,
                    Tone.String(random.Next(), Music.Hertz(chord[place] + 12), 0.32f), gain * (0.3f + (0.1f * random.NextSingle())));
            }

            foreach ((float at, float hertz, float gain) in drums)
            {
                beat.Add(start + (at * Music.Beat), 0.6f, Tone.Thud(hertz, 0.28f), gain);
            }

            for (int step = 0; step < 16 && shakerGain > 0; step++)
            {
                beat.Add(start + (step * Music.Beat / 4), 0.1f,
                    Tone.Rush(random.Next(), _ => 4800, 0.8f, t => Tone.Fade(t, 0.05f)), shakerGain * (step % 4 == 2 ? 1 : 0.4f));
            }
        }

        foreach ((int bar, float at, int note, float beats) in calls)
        {
            voice.Add((bar * Music.Bar) + (at * Music.Beat), 3.6f, call(random.Next(), Music.Hertz(note), beats * Music.Beat), callGain);
        }

        return pad.Through(Filter.Low(brightness)).Add(strings.Through(Filter.Low(pluckBrightness)), 0.8f).Add(voice).Add(beat, 0.7f)
            .Through(Room.Of(1.6f, 3f, 0.4f, roomWet)).Through(Filter.High(38));
    }
}
