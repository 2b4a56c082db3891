namespace Tarnwick.Sounds;

/// <summary>
/// Voices that murmur instead of words: each has one syllable for every vowel. The game strings them together, and lets them rise and fall.
/// </summary>
internal static class Voices
{
    private const float Seconds = 0.23f;

    /// <summary>Low, middle and high pitch of an open mouth, and from which the low ones come: closed lips, or the tongue.</summary>
    private static readonly (char Name, float Low, float Middle, float High, float From)[] Vowels =
    [
        ('a', 690, 1180, 2450, 900), ('e', 470, 1720, 2450, 1450), ('i', 310, 2050, 2800, 1300), ('o', 460, 860, 2350, 700),
        ('u', 330, 740, 2250, 980),
    ];

    /// <param name="hertz">Of the voice itself.</param>
    /// <param name="size">Of throat and mouth: a small one sounds higher.</param>
    /// <param name="air">Breath in the voice, from 0 to 1.</param>
    /// <param name="shake">How unevenly it sounds.</param>
    public static IEnumerable<(string Name, float Peak, Func<Wave> Make)> Of(string name, float hertz, float size, float air, float shake) =>
        Vowels.Select((vowel, place) => ($"voice-{name}-{vowel.Name}", 0.5f, (Func<Wave>)(() => new Wave(Seconds)
            .Add(0, Seconds, Syllable(900 + place, vowel, hertz, size, air, shake))
            .Through(Filter.Low(2900)).Through(Filter.Low(3300)).Through(Filter.High(hertz * 0.6f)).Halved().Halved())));

    private static Func<float, float> Syllable(
        int seed, (char Name, float Low, float Middle, float High, float From) vowel, float hertz, float size, float air, float shake)
    {
        Func<float, float> noise = Tone.Noise(seed), swell = Tone.Swell(0.06f, Seconds);
        Filter[] mouth = [new(), new(), new()];
        float phase = 0f, unrest = 0f;
        return t =>
        {
            unrest += (noise(t) - unrest) * 0.004f;
            phase += hertz * (1.03f - (0.25f * t)) * (1 + (unrest * shake) + (0.02f * shake * Tone.Sine(t * 6.5f))) / Wave.Rate;
            phase -= MathF.Floor(phase);

            // The folds open slowly and close faster.
            float folds = phase < 0.4f ? 0.5f - (0.5f * MathF.Cos(MathF.PI * phase / 0.4f))
                : phase < 0.52f ? MathF.Cos(MathF.PI * (phase - 0.4f) / 0.24f) : 0;
            float source = ((folds - 0.28f) * (1 - (0.5f * air))) + (noise(t) * air * 0.3f * (0.3f + folds));

            // Out of a closed mouth into the vowel.
            float open = Math.Clamp(t / 0.07f, 0, 1);
            open *= open * (3 - (2 * open));
            float low = (260 + ((vowel.Low - 260) * open)) * size, middle = (vowel.From + ((vowel.Middle - vowel.From) * open)) * size;
            return swell(t) * (mouth[0].Next(source, low, 4).Band + (1.5f * open * mouth[1].Next(source, middle, 7).Band)
                + (0.9f * open * mouth[2].Next(source, vowel.High * size, 8).Band));
        };
    }
}
