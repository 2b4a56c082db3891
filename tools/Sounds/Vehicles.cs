/*
 * Builds the sounds of vehicles by layering tones, thuds and filtered noise on a wave, with one
 * method for each sound. The steady ones are loops, whose tones and swings must make whole turns
 * in the loop's length, and whose noise comes from Air, which filters it round the loop twice so
 * that the end meets the start. The others are single events that are cut off where their wave
 * ends. Layers have seeds of their own, so that their noises differ.
 */
namespace Tarnwick.Sounds;

/// <summary>Engines, tyres and what else vehicles let one hear. Engines are loops at idle; the game raises their pitch.</summary>
internal static class Vehicles
{
    /// <summary>
    /// A loop of strokes: each cylinder fires in turn, a little stronger or weaker than the next, through the pipe's own note.
    /// </summary>
    public static Wave Engine(int seed, int strokes, float seconds, float pipe, float growl)
    {
        var random = new Random(seed);
        var wave = new Wave(seconds, loop: true);
        // Drawn once and kept, so that each of the four cylinders has its own strength, 0.75 to
        // 1.15, in every round.
        float[] strength = [.. Enumerable.Range(0, 4).Select(_ => 0.75f + (0.4f * random.NextSingle()))];
        float each = seconds / strokes;
        // A number of strokes divisible by four keeps the firing order across the seam; with 10,
        // the second cylinder would be followed by the first. Sounds longer than the gap overlap
        // the next stroke, and the last ones run into the start.
        for (int i = 0; i < strokes; i++)
        {
            float gain = strength[i % 4] * (0.94f + (0.12f * random.NextSingle()));
            wave.Add(i * each, 0.12f, Tone.Thud(pipe * (1f + (0.03f * (i % 2))), 0.05f), gain)
                .Add(i * each, 0.05f, Tone.Rush(seed + i, _ => pipe * 7f, 0.9f, t => Tone.Fade(t, 0.022f)), gain * growl)
                .Add(i * each, 0.03f, Tone.Rush(seed + 500 + i, _ => 2600f, 1.2f, t => Tone.Fade(t, 0.008f)), gain * growl * 0.35f);
        }

        return wave.Through(Filter.Low(3800f));
    }

    /// <summary>A steady hum with air in it; whole turns fit into the loop.</summary>
    public static Wave Hum(int seed, float hertz, float air) => new Wave(2f, loop: true)
        .Add(0f, 2f, t => Tone.Sine(hertz * t) + (0.5f * Tone.Sine(((hertz * 2f) + 0.5f) * t))
            + (0.3f * Tone.Sine(hertz * 3f * t)) + (0.2f * Tone.Sine(((hertz * 5f) + 1f) * t)), 0.5f)
        .Add(Air(2f, seed, 700f, 0.9f), air);

    /// <summary>
    /// The tones make 2360 and 3541 whole turns in two seconds, so a new pitch must be a multiple
    /// of 0.5 Hz.
    /// </summary>
    public static Wave Jet() => new Wave(2f, loop: true)
        .Add(Air(2f, 781, 380f, 0.6f), 1f).Add(Air(2f, 782, 2300f, 8f), 0.35f)
        .Add(0f, 2f, t => Tone.Sine(1180f * t) + (0.6f * Tone.Sine(1770.5f * t)), 0.05f);

    /// <summary>
    /// The starter turns at 11 Hz and quickens to about 13, and its noise sways at 11 Hz too. The
    /// engine catches at 0.5 seconds, slightly before the starter stops at 0.55, so no gap is
    /// heard.
    /// </summary>
    public static Wave EngineStart() => new Wave(1.1f)
        .Add(0f, 0.55f, t => MathF.Tanh(2f * Tone.Sine((11f * t) + (2f * t * t))) * 0.3f, 0.5f)
        .Add(0f, 0.55f, Tone.Rush(601, t => 900f + (300f * Tone.Sine(11f * t)), 2f, Tone.Swell(0.1f, 0.55f)), 0.7f)
        .Add(0.5f, 0.6f, Tone.Thud(70f, 0.35f), 1f)
        .Add(0.5f, 0.6f, Tone.Rush(602, t => 700f - (500f * t), 0.8f, t => Tone.Fade(t, 0.4f)), 0.8f);

    /// <summary>
    /// Three last strokes, each lower, weaker and after a longer pause, 0.11 and then 0.16 seconds.
    /// </summary>
    public static Wave EngineEnd() => new Wave(0.9f)
        .Add(0f, 0.12f, Tone.Thud(62f, 0.09f), 0.9f).Add(0.11f, 0.14f, Tone.Thud(52f, 0.1f), 0.7f)
        .Add(0.27f, 0.16f, Tone.Thud(44f, 0.1f), 0.5f)
        .Add(0.3f, 0.5f, Tone.Rush(611, t => 2400f - (1800f * t), 1.4f, Tone.Swell(0.03f, 0.5f)), 0.16f);

    /// <summary>Rubber on stone: a rough tone that wavers.</summary>
    public static Wave Skid() => new Wave(1.6f, loop: true)
        .Add(Air(1.6f, 621, 1150f, 9f), 1f).Add(Air(1.6f, 622, 1720f, 12f), 0.6f).Add(Air(1.6f, 623, 500f, 0.7f), 0.35f)
        .Shape(t => 1f + (0.25f * Tone.Sine(t * 5f / 1.6f)));

    /// <summary>Something heavy goes over stone.</summary>
    public static Wave Scrape() => new Wave(1.8f, loop: true)
        .Add(Air(1.8f, 661, 210f, 1.2f), 1f).Add(Air(1.8f, 662, 620f, 2.5f), 0.55f).Add(Air(1.8f, 663, 1900f, 1.5f), 0.12f)
        .Shape(t => 0.8f + (0.3f * Tone.Sine(t * 7f / 1.8f) * Tone.Sine(t * 4f / 1.8f)));

    /// <summary>
    /// Shape comes last, because it scales only what is already mixed. Its two whole turns in three
    /// seconds close the loop, with a loudness between 0.7 and 1.
    /// </summary>
    public static Wave Wind() => new Wave(3f, loop: true)
        .Add(Air(3f, 631, 520f, 0.8f), 1f).Add(Air(3f, 632, 1400f, 1f), 0.3f).Shape(t => 0.85f + (0.15f * Tone.Sine(t * 2f / 3f)));

    public static Wave Bump() => new Wave(0.45f)
        .Add(0f, 0.4f, Tone.Thud(58f, 0.18f), 1f).Add(0f, 0.1f, Tone.Rush(641, _ => 420f, 0.8f, t => Tone.Fade(t, 0.06f)), 0.9f)
        .Add(0.03f, 0.3f, Tone.Struck(0.09f, (310f, 0.4f), (742f, 0.25f), (1180f, 0.15f)), 0.25f);

    /// <summary>
    /// The seed also tunes the crash: at 2 the thud is at 54 Hz instead of 66 and the splinters
    /// come at 0.2 seconds instead of 0.12. It has to stay below 11, where the thud's pitch reaches
    /// zero and it falls silent.
    /// </summary>
    public static Wave Crash(int seed) => new Wave(1.1f)
        .Add(0f, 0.4f, Tone.Thud(66f - (6f * seed), 0.22f), 1f)
        .Add(0f, 0.5f, Tone.Rush(650 + seed, t => 1500f - (900f * t), 0.7f, t => Tone.Fade(t, 0.22f)), 1f)
        .Add(0.01f, 0.9f, Tone.Struck(
            0.34f, (214f + (23f * seed), 0.6f), (487f, 0.5f), (853f + (40f * seed), 0.35f), (1390f, 0.25f), (2410f, 0.15f)), 0.8f)
        .Add(0.12f + (0.04f * seed), 0.6f, Tone.Struck(0.16f, (1720f, 0.4f), (2950f, 0.3f), (4200f, 0.2f)), 0.35f)
        .Through(Room.Of(0.8f, 0.5f, 0.4f, 0.15f));

    /// <summary>
    /// Each tone is bent by Tanh before they are summed, which gives it overtones without mixing
    /// the two. The last 0.08 seconds fall evenly to zero at 0.72, so the horn ends without a
    /// click.
    /// </summary>
    public static Wave Horn() => new Wave(0.75f)
        .Add(0f, 0.72f, t => (MathF.Tanh(2.5f * Tone.Sine(392f * t)) + MathF.Tanh(2.5f * Tone.Sine(494f * t)))
            * MathF.Min(1f, t * 60f) * (t > 0.64f ? (0.72f - t) / 0.08f : 1f), 0.4f)
        .Through(Filter.Low(3000f));

    public static Wave Shift() => new Wave(0.3f)
        .Add(0f, 0.15f, Tone.Struck(0.05f, (620f, 0.5f), (1410f, 0.35f)), 0.7f).Add(0.09f, 0.2f, Tone.Thud(90f, 0.08f), 0.8f);

    /// <summary>Noise around a pitch that goes round without a seam.</summary>
    private static Wave Air(float seconds, int seed, float hertz, float sharpness) =>
        new Wave(seconds, loop: true).Add(0f, seconds, Tone.Noise(seed)).Through(Filter.Band(hertz, sharpness));
}
