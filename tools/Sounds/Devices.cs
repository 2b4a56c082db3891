/*
 * Builds short effects for devices and menus by laying struck tones, noise, thuds and strings over
 * one another in a new Wave. A layer has a start and a span in seconds, and its envelope counts
 * from that start, so moving a layer does not change its shape. Add changes the wave it is called
 * on and also returns it, which is why calls can be chained or stand alone in a loop. Tunes go
 * through Notes. Where a method calls Through, it does so after its last Add, so that the echo or
 * filter covers all layers. The class holds only constants, so no call depends on an earlier one.
 */
namespace Tarnwick.Sounds;

/// <summary>Things in the world, and the answers of the interface.</summary>
internal static class Devices
{
    /// <summary>
    /// Pitches in hertz of the equal-tempered scale, in which A5 is 880 and each half step
    /// multiplies by the twelfth root of two. The tunes below share them, so a changed value
    /// retunes several sounds at once.
    /// </summary>
    private const float D5 = 587.33f;
    private const float E5 = 659.26f;
    private const float Fs5 = 739.99f;
    private const float A5 = 880;
    private const float B5 = 987.77f;
    /// <summary>
    /// An octave above its namesake, so exactly double: 2 × 587.33 = 1174.66. The same holds for
    /// the other two sixths, and a change to one of a pair would put them out of tune.
    /// </summary>
    private const float D6 = 1174.66f;
    private const float Fs6 = 1479.98f;
    private const float A6 = 1760;

    /// <summary>
    /// The noise is faded over 6 ms and gives only the hard edge; the three struck pitches carry on
    /// after it and make the click sound solid.
    /// </summary>
    public static Wave Click() => new Wave(0.09f)
        .Add(0, 0.08f, Tone.Struck(0.035f, (1250, 0.6f), (2480, 0.35f), (3900, 0.15f)))
        .Add(0, 0.01f, Tone.Rush(20, _ => 4200, 0.8f, t => Tone.Fade(t, 0.006f)), 0.5f);

    /// <summary>
    /// The step from E5 up to B5 and noise that climbs from 900 to 2460 in 0.3 s both say "open".
    /// MenuClose turns both round, so change the two together.
    /// </summary>
    public static Wave MenuOpen() => Notes(0.65f, 0.3f, (0, E5, 0.7f), (0.055f, B5, 1))
        .Add(0, 0.3f, Tone.Rush(21, t => 900 + (5200 * t), 1.2f, Tone.Swell(0.14f, 0.28f)), 0.18f);

    /// <summary>
    /// The noise sinks from 2400 to 840 over its 0.26 s. A longer layer needs a gentler slope: at
    /// 0.4 s this one would reach zero.
    /// </summary>
    public static Wave MenuClose() => Notes(0.6f, 0.26f, (0, B5, 0.8f), (0.055f, E5, 0.9f))
        .Add(0, 0.26f, Tone.Rush(22, t => 2400 - (6000 * t), 1.2f, Tone.Swell(0.05f, 0.24f)), 0.16f);

    /// <summary>Three teeth of a ratchet, then the arm falls home.</summary>
    public static Wave Lever()
    {
        // All parts share this one wave, and the last of them, the ring that starts at 0.29, ends
        // at 0.89, within its 0.95 s.
        var wave = new Wave(0.95f);
        // Start and gain of each tooth. The gaps shrink from 0.085 to 0.075 s while the gain
        // grows, so the ratchet seems to tighten towards the fall.
        foreach ((float start, float gain) in (ReadOnlySpan<(float, float)>)[(0.02f, 0.4f), (0.105f, 0.5f), (0.18f, 0.6f)])
        {
            // The noise number comes from the start time, 23 + 2, 23 + 10 and 23 + 18, which gives
            // 25, 33 and 41. Each tooth thus gets noise of its own and does not sound like a copy.
            wave.Add(start, 0.1f, Tone.Struck(0.05f, (980, 0.5f), (1730, 0.4f), (3120, 0.25f)), gain)
                .Add(start, 0.02f, Tone.Rush(23 + (int)(start * 100), _ => 3000, 0.7f, t => Tone.Fade(t, 0.012f)), gain);
        }

        // The scrape runs under the teeth and ends at 0.28, just before the arm lands. Thud, ring
        // and noise all start at 0.29 and are heard as one blow; if one start moves, the others
        // must move with it.
        return wave
            .Add(0, 0.28f, Tone.Rush(30, t => 420 + (800 * t), 3, Tone.Swell(0.2f, 0.28f)), 0.35f)
            .Add(0.29f, 0.3f, Tone.Thud(88, 0.16f), 1)
            .Add(0.29f, 0.6f, Tone.Struck(0.34f, (236, 0.6f), (531, 0.45f), (912, 0.3f), (1475, 0.2f), (2330, 0.12f)), 0.8f)
            .Add(0.29f, 0.08f, Tone.Rush(31, _ => 1800, 0.6f, t => Tone.Fade(t, 0.04f)), 0.9f)
            .Through(Room.Of(0.8f, 0.6f, 0.4f, 0.2f));
    }

    /// <summary>A clapper strikes bronze: its high pitches clash and die away, two low ones hum against each other for long.</summary>
    public static Wave Bell() => new Wave(3.4f)
        .Add(0, 0.02f, Tone.Rush(32, _ => 4200, 0.7f, t => Tone.Fade(t, 0.008f)), 0.35f)
        .Add(0, 3.4f, Tone.Struck(3.6f, (620, 0.5f), (624, 0.35f), (1240, 0.8f), (1488, 0.6f), (1868, 0.4f), (2490, 0.5f), (3370, 0.35f),
            (4480, 0.2f)), 0.8f)
        .Through(Room.Of(1.1f, 1.2f, 0.45f, 0.2f)).Halved();

    /// <summary>The latch lets go, and the hinges turn.</summary>
    public static Wave DoorOpen() => new Wave(0.9f)
        .Add(0, 0.12f, Tone.Struck(0.04f, (690, 0.6f), (1480, 0.4f), (2750, 0.2f)), 0.8f)
        .Add(0.05f, 0.07f, Tone.Thud(150, 0.05f), 0.7f)
        .Add(0.1f, 0.75f, Tone.Rush(51, t => 380 + (260 * t), 5, Tone.Swell(0.25f, 0.7f)), 0.3f)
        .Add(0.12f, 0.5f, t => Tone.Sine(312 * t) * Tone.Swell(0.2f, 0.45f)(t) * (0.5f + (0.5f * Tone.Sine(23 * t))), 0.08f)
        .Through(Room.Of(0.6f, 0.5f, 0.35f, 0.2f));

    /// <summary>Wood falls into its frame, and the latch snaps in.</summary>
    public static Wave DoorClose() => new Wave(0.8f)
        .Add(0, 0.25f, Tone.Rush(52, t => 620 - (700 * t), 4, Tone.Swell(0.15f, 0.24f)), 0.25f)
        .Add(0.22f, 0.3f, Tone.Thud(84, 0.14f), 1)
        .Add(0.22f, 0.08f, Tone.Rush(53, _ => 900, 0.7f, t => Tone.Fade(t, 0.05f)), 0.7f)
        .Add(0.27f, 0.1f, Tone.Struck(0.035f, (760, 0.6f), (1620, 0.4f), (2980, 0.2f)), 0.7f)
        .Through(Room.Of(0.6f, 0.5f, 0.35f, 0.25f));

    /// <summary>Air escapes, and two leaves glide apart.</summary>
    public static Wave SlideOpen() => new Wave(0.9f)
        .Add(0, 0.3f, Tone.Rush(54, t => 5200 - (9000 * t), 1.1f, t => Tone.Fade(t, 0.09f)), 0.5f)
        .Add(0.02f, 0.75f, Tone.Rush(55, t => 260 + (340 * t), 4, Tone.Swell(0.2f, 0.7f)), 0.5f)
        .Add(0.02f, 0.7f, t => Tone.Sine((92 * t) + (30 * t * t)) * Tone.Swell(0.15f, 0.65f)(t), 0.25f)
        .Add(0.68f, 0.15f, Tone.Thud(110, 0.06f), 0.4f)
        .Through(Room.Of(0.7f, 0.6f, 0.4f, 0.2f));

    /// <summary>They glide together and seal.</summary>
    public static Wave SlideClose() => new Wave(0.95f)
        .Add(0, 0.7f, Tone.Rush(56, t => 560 - (330 * t), 4, Tone.Swell(0.2f, 0.66f)), 0.5f)
        .Add(0, 0.7f, t => Tone.Sine((118 * t) - (24 * t * t)) * Tone.Swell(0.15f, 0.66f)(t), 0.25f)
        .Add(0.66f, 0.2f, Tone.Thud(96, 0.09f), 0.9f)
        .Add(0.68f, 0.2f, Tone.Rush(57, _ => 3400, 1.1f, t => Tone.Fade(t, 0.07f)), 0.35f)
        .Through(Room.Of(0.7f, 0.6f, 0.4f, 0.2f));

    /// <summary>A relay, then the lamp catches and hums itself to rest.</summary>
    public static Wave LampOn() => new Wave(0.9f)
        .Add(0, 0.1f, Tone.Struck(0.04f, (860, 0.5f), (2150, 0.5f), (3640, 0.3f)), 0.8f)
        .Add(0.07f, 0.05f, Tone.Struck(0.03f, (1210, 0.5f), (2900, 0.4f)), 0.35f)
        .Add(0.075f, 0.8f,
            t => MathF.Tanh(2.2f * Tone.Sine(100 * t)) * (0.4f + (0.6f * Tone.Fade(t, 0.25f))) * Tone.Swell(0.03f, 0.76f)(t), 0.2f)
        .Add(0.075f, 0.8f, Tone.Bell(1975.5f, 0.55f), 0.16f)
        .Through(Filter.Low(6500));

    /// <summary>
    /// A D major chord climbs note by note, each a little louder. The last gap is 0.14 s instead of
    /// 0.10, so the high D arrives as a goal. It still has 2.2 - 0.34 = 1.86 s in which to die
    /// away.
    /// </summary>
    public static Wave Checkpoint() =>
        Notes(2.2f, 0.9f, (0, D5, 0.7f), (0.10f, Fs5, 0.75f), (0.20f, A5, 0.8f), (0.34f, D6, 1)).Through(Room.Of(1.2f, 1.6f, 0.45f, 0.35f));

    /// <summary>Somebody has been noticed: two low strings, the second a step too high for comfort.</summary>
    public static Wave Alert() => new Wave(1.1f)
        .Add(0, 0.9f, Tone.String(41, 146.8f, 0.55f), 0.9f)
        .Add(0.11f, 0.95f, Tone.String(42, 207.7f, 0.6f), 1)
        .Add(0.11f, 0.9f, Tone.String(43, 415.3f, 0.5f), 0.4f)
        .Add(0.11f, 0.25f, Tone.Thud(92, 0.2f), 0.7f)
        .Through(Room.Of(0.8f, 0.9f, 0.45f, 0.25f));

    /// <summary>Somebody wonders: two plucked strings that ask.</summary>
    public static Wave Wonder() => new Wave(0.8f)
        .Add(0, 0.5f, Tone.String(51, 220f, 0.3f), 0.8f)
        .Add(0.16f, 0.6f, Tone.String(52, 293.7f, 0.35f), 1)
        .Through(Room.Of(0.6f, 0.6f, 0.45f, 0.2f));

    /// <summary>He gives up: the same strings the other way round, lower.</summary>
    public static Wave Lost() => new Wave(1f)
        .Add(0, 0.5f, Tone.String(53, 220f, 0.35f), 1)
        .Add(0.24f, 0.7f, Tone.String(54, 164.8f, 0.5f), 0.9f)
        .Through(Room.Of(0.6f, 0.6f, 0.45f, 0.2f));

    /// <summary>
    /// Two notes, a major sixth apart, keep this apart from the four of Checkpoint. The second is
    /// left 1.17 s to ring.
    /// </summary>
    public static Wave Saved() => Notes(1.3f, 0.6f, (0, A5, 0.8f), (0.13f, Fs6, 0.75f)).Through(Room.Of(1, 1, 0.45f, 0.28f));

    /// <summary>
    /// Notes only 50 ms apart blur into one upward flick, and a ring of 0.2 keeps it short.
    /// </summary>
    public static Wave Pickup() =>
        Notes(0.55f, 0.2f, (0, A5, 0.7f), (0.05f, D6, 0.8f), (0.10f, A6, 0.9f)).Through(Room.Of(0.6f, 0.4f, 0.5f, 0.15f));

    /// <summary>
    /// Lays a tune of bells into a new wave. Starts and length are in seconds, and a start must lie
    /// before length, since the rest of the wave is the note's span. Without notes the wave comes
    /// back with no layers.
    /// </summary>
    private static Wave Notes(float length, float ring, params ReadOnlySpan<(float Start, float Hertz, float Gain)> notes)
    {
        var wave = new Wave(length);
        foreach ((float start, float hertz, float gain) in notes)
        {
            // A note lasts to the end of the wave and overlaps those after it, so its decay and
            // not the next note ends it. Bell gets 1.6 times ring: 0.9 in Checkpoint becomes 1.44.
            wave.Add(start, length - start, Tone.Bell(hertz, ring * 1.6f), gain);
        }

        return wave;
    }
}
