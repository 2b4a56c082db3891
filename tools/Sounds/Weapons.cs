/*
 * Builds the weapon sounds by calculation, with no recordings. A public method makes a Wave of
 * fixed length and adds layers to it, each with a start, a length, a function of time and a
 * strength. Where Through or Pressed are used they come after the layers, so they work on the
 * whole mix. Shots hands out names with functions instead, and a shot is computed only when its
 * Make is called. Catch and Debris return functions of time that several layers or a single one
 * take in; no state outlives a call.
 */
namespace Tarnwick.Sounds;

/// <summary>Shots, and what hands do with weapons.</summary>
internal static class Weapons
{
    /// <summary>One weapon's shots: no two have the same colour.</summary>
    public static IEnumerable<(string Name, float Peak, Func<Wave> Make)> Shots(
        string name, float peak, int seed, float deep, float length, float crack) =>
    [
        (name, peak, () => Shot(seed, deep, length, crack)),
        (name + "-2", peak, () => Shot(seed + 5000, deep * 0.93f, length * 1.12f, crack * 0.75f)),
        (name + "-3", peak, () => Shot(seed + 6000, deep * 1.08f, length * 0.92f, crack * 1.2f)),
    ];

    /// <summary>A crack, the pressure behind it, and the place that answers.</summary>
    /// <param name="deep">Pitch of the pressure: the bigger the weapon, the lower.</param>
    /// <param name="length">Seconds until the blast is over.</param>
    private static Wave Shot(int seed, float deep, float length, float crack) => new Wave(0.5f + (length * 3f))
        .Add(0, 0.03f, Tone.Rush(seed, t => 5200 - (t * 90000), 0.6f, t => Tone.Fade(t, 0.012f)), 1.5f * crack)
        .Add(0, length * 2f, Tone.Rush(seed + 1, t => 300 + (2400 * Tone.Fade(t, length * 0.4f)), 0.6f, t => Tone.Fade(t, length)), 1.6f)
        .Add(0, length * 3f, Tone.Thud(deep, length * 1.6f), 1.5f)
        .Add(0.012f, 0.12f, Tone.Struck(0.05f, (deep * 14, 0.3f), (deep * 23, 0.25f), (deep * 37, 0.15f)), 0.35f)
        .Through(MathF.Tanh)
        .Through(Room.Of(1.1f, 1.1f, 0.4f, 0.22f))
        .Pressed(2.6f);

    /// <summary>
    /// The noise slides from 1900 down to 1900 - 9000 × 0.14 = 640 by the end of its layer. A
    /// longer layer needs a gentler slope, since the line reaches zero at about 0.21 s.
    /// </summary>
    public static Wave Silenced() => new Wave(0.5f)
        .Add(0, 0.14f, Tone.Rush(210, t => 1900 - (t * 9000), 0.8f, t => Tone.Fade(t, 0.055f)), 1)
        .Add(0, 0.14f, Tone.Thud(150, 0.05f), 0.6f)
        .Add(0.03f, 0.12f, Tone.Struck(0.05f, (1450, 0.4f), (2870, 0.3f)), 0.35f)
        .Through(Room.Of(0.5f, 0.3f, 0.4f, 0.1f))
        .Pressed(2f);

    /// <summary>
    /// The thud is the strongest layer and the ring of metal enters 0.05 s later. The noise ends at
    /// 900 - 2200 × 0.3 = 240; a layer longer than 0.4 s would carry that line below zero.
    /// </summary>
    public static Wave Lob() => new Wave(0.8f)
        .Add(0, 0.4f, Tone.Thud(95, 0.16f), 1.2f)
        .Add(0, 0.3f, Tone.Rush(220, t => 900 - (t * 2200), 1.6f, t => Tone.Fade(t, 0.09f)), 1.1f)
        .Add(0.05f, 0.3f, Tone.Struck(0.1f, (640, 0.4f), (1180, 0.3f)), 0.3f)
        .Through(Room.Of(0.8f, 0.6f, 0.4f, 0.18f))
        .Pressed(2.6f);

    /// <summary>
    /// The last layer ends at 0.2 + 2.4 = 2.6 s, which leaves 0.6 s of the wave for the room to
    /// ring out. The strengths add up to far more than 1, so Tanh bends the sum to between -1 and 1
    /// before the room is laid over it; the other order would bend the echoes too.
    /// </summary>
    public static Wave Explosion() => new Wave(3.2f)
        .Add(0, 0.05f, Tone.Rush(230, _ => 3600, 0.5f, t => Tone.Fade(t, 0.02f)), 1.8f)
        .Add(0, 2.4f, Tone.Rush(231, t => 90 + (1500 * Tone.Fade(t, 0.25f)), 0.5f, t => Tone.Fade(t, 0.75f)), 2.4f)
        .Add(0, 2f, Tone.Thud(38, 1.1f), 2.2f)
        .Add(0.2f, 2.4f, Debris(232), 0.5f)
        .Through(MathF.Tanh)
        .Through(Room.Of(1.5f, 2.2f, 0.35f, 0.35f));

    /// <summary>Out, in, and the bolt.</summary>
    public static Wave Reload() => new Wave(1.5f)
        .Add(0.02f, 0.2f, Catch(240, 900), 0.6f)
        .Add(0.10f, 0.3f, Tone.Rush(241, t => 700 + (t * 1800), 1.4f, Tone.Swell(0.1f, 0.25f)), 0.35f)
        .Add(0.62f, 0.2f, Tone.Thud(150, 0.05f), 0.6f).Add(0.62f, 0.2f, Catch(242, 760), 0.9f)
        .Add(1.02f, 0.2f, Catch(243, 1250), 0.7f).Add(1.13f, 0.3f, Catch(244, 980), 1)
        .Through(Room.Of(0.5f, 0.3f, 0.45f, 0.1f));

    /// <summary>A moment after the shot: back, and home.</summary>
    public static Wave Pump() => new Wave(0.9f)
        .Add(0.22f, 0.14f, Tone.Rush(245, t => 900 + (t * 5000), 1.3f, Tone.Swell(0.06f, 0.12f)), 0.35f)
        .Add(0.33f, 0.2f, Catch(246, 820), 0.9f)
        .Add(0.46f, 0.2f, Catch(247, 1150), 1).Add(0.46f, 0.2f, Tone.Thud(170, 0.04f), 0.5f)
        .Through(Room.Of(0.5f, 0.3f, 0.45f, 0.1f));

    /// <summary>
    /// The noise climbs from 1100 to 2600 over its quarter of a second, and the catch at 0.16 s
    /// falls within it, so both are heard as one movement.
    /// </summary>
    public static Wave Draw() => new Wave(0.5f)
        .Add(0, 0.25f, Tone.Rush(250, t => 1100 + (t * 6000), 1.1f, Tone.Swell(0.09f, 0.22f)), 0.6f)
        .Add(0.16f, 0.2f, Catch(251, 1500), 0.55f);

    /// <summary>
    /// Runs the other way from Draw: the noise falls from 2300 to 800, and a dull thud ends it
    /// where Draw has a catch.
    /// </summary>
    public static Wave Keep() => new Wave(0.5f)
        .Add(0, 0.3f, Tone.Rush(252, t => 2300 - (t * 5000), 1.1f, Tone.Swell(0.06f, 0.26f)), 0.5f)
        .Add(0.21f, 0.2f, Tone.Thud(170, 0.05f), 0.5f);

    /// <summary>
    /// One bare catch, the highest pitched here. Its layer of 0.14 s must fit into the 0.16 s of
    /// the wave.
    /// </summary>
    public static Wave Empty() => new Wave(0.16f).Add(0, 0.14f, Catch(253, 1900), 1);

    /// <summary>A case that falls, hops twice and lies.</summary>
    public static Wave Shell(int variant)
    {
        var wave = new Wave(0.5f);
        // Seeded by the variant, so the same variant gives the same sound again.
        var random = new Random(260 + variant);
        // The pitch is drawn first and each hop draws once after it. Another draw in between would
        // change the existing variants.
        float at = 0f, pitch = 3600 + (random.NextSingle() * 900);
        // Four strikes, with gaps of 0.13, 0.105 and 0.08 s before chance stretches or shrinks
        // them. At the longest the last strike comes at 0.315 × 1.15 = 0.36 s and ends at 0.48 s,
        // just inside the wave; a fifth would need a longer one.
        for (int hop = 0; hop < 4; hop++)
        {
            // Each strike has 0.55 of the strength of the one before: 1, 0.55, 0.30, 0.17. Add
            // changes the wave itself, so its result can be dropped.
            wave.Add(at, 0.12f, Tone.Struck(0.05f, (pitch, 0.6f), (pitch * 1.47f, 0.4f), (pitch * 2.09f, 0.25f)), MathF.Pow(0.55f, hop));
            at += (0.13f - (0.025f * hop)) * (0.85f + (0.3f * random.NextSingle()));
        }

        return wave;
    }

    /// <summary>
    /// The noise rises from 350 to 1850 at 0.18 s and is back at 350 by 0.36 s. Min holds it there
    /// for the last 0.02 s, where the sine would otherwise turn negative and pull it lower.
    /// </summary>
    public static Wave Swing() => new Wave(0.42f)
        .Add(0, 0.38f, Tone.Rush(270, t => 350 + (1500 * MathF.Sin(MathF.PI * MathF.Min(1f, t / 0.36f))), 1.8f, Tone.Swell(0.15f, 0.36f)),
            1);

    public static Wave Strike() => new Wave(0.6f)
        .Add(0, 0.2f, Tone.Thud(110, 0.08f), 1.1f)
        .Add(0, 0.1f, Tone.Rush(271, t => 2400 - (t * 14000), 0.7f, t => Tone.Fade(t, 0.04f)), 1.2f)
        .Add(0.005f, 0.4f, Tone.Struck(0.16f, (1720, 0.3f), (2910, 0.25f), (4480, 0.15f)), 0.3f)
        .Through(Room.Of(0.5f, 0.3f, 0.45f, 0.12f));

    /// <summary>A steady beam: the loop closes.</summary>
    public static Wave Beam()
    {
        // The rates below times this length are whole numbers, such as 110 × 2 = 220 and 4.5 × 2 =
        // 9, so that the waves end where they began. Keep the products whole when changing a rate
        // or the length, or the seam will click.
        const float Length = 2f;
        return new Wave(Length, true)
            .Add(0, Length, t => MathF.Tanh(2.4f * Tone.Sine(110 * t)) + (0.5f * Tone.Sine((221 * t) + (0.2f * Tone.Sine(6 * t)))), 0.5f)
            .Add(0, Length, t => Tone.Sine((1320 * t) + (0.3f * Tone.Sine(9 * t))) * (0.6f + (0.4f * Tone.Sine(4.5f * t))), 0.10f)
            .Through(Filter.Low(2800));
    }

    /// <summary>
    /// A ring of three partials with a much shorter snap of noise on top. For 1900 hertz the
    /// partials lie at 1900, 3477 and 5890; they are no whole multiples, which makes it sound like
    /// metal and not like a note.
    /// </summary>
    private static Func<float, float> Catch(int seed, float hertz)
    {
        Func<float, float> ring = Tone.Struck(0.045f, (hertz, 0.5f), (hertz * 1.83f, 0.4f), (hertz * 3.1f, 0.25f));
        Func<float, float> snap = Tone.Rush(seed, _ => 3400, 0.7f, t => Tone.Fade(t, 0.009f));
        return t => ring(t) + (0.8f * snap(t));
    }

    /// <summary>
    /// The fade lies over the grains as a whole, so later ones are quieter. Both functions are made
    /// once and then only asked for each moment.
    /// </summary>
    private static Func<float, float> Debris(int seed)
    {
        Func<float, float> grains = Tone.Grains(seed, 2200, 180);
        return t => 0.7f * grains(t) * Tone.Fade(t, 0.8f);
    }
}
