/*
 * Makes footsteps, blows and breaking wood from a table of grounds, whose numbers say which layers
 * a sound has and how strong they are. Sounds lists names, peaks and functions; a wave is built
 * only when its function is called. Step and Blow each start a Random from their variant, let
 * Strike add the layers, then apply the room and the pressure. The same variant therefore repeats
 * the same draws. Since those draws come from one sequence, adding, removing or reordering one
 * changes the sounds that follow from it.
 */
namespace Tarnwick.Sounds;

/// <summary>What each kind of ground says when something meets it: a sole, a bullet, a thing that falls.</summary>
internal sealed class Grounds
{
    /// <summary>How a ground answers. All that rings and rushes varies a little from sound to sound.</summary>
    private static readonly (string Name, Grounds Ground)[] All =
    [
        ("wood", new Grounds { pressure = 2.2f, thud = 165, body = 0.6f, ring = [(262, 0.45f), (474, 0.45f), (816, 0.4f),
            (1310, 0.3f), (1990, 0.12f)], ringing = 0.13f, ringGain = 1.1f, rush = 1300, rushing = 0.03f, rushGain = 0.9f }),
        ("stone", new Grounds { pressure = 2.8f, thud = 128, body = 0.6f, ring = [(410, 0.3f), (890, 0.26f), (1640, 0.14f)],
            ringing = 0.05f, ringGain = 0.7f, rush = 1600, rushing = 0.035f, rushGain = 1.2f, grit = 0.2f }),
        ("metal", new Grounds { thud = 118, body = 0.45f, ring = [(523, 0.4f), (1218, 0.35f), (1987, 0.25f), (3150, 0.2f), (4410, 0.1f)],
            ringing = 0.4f, ringGain = 0.75f, rush = 2600, rushing = 0.015f, rushGain = 0.5f }),
        ("grass", new Grounds { pressure = 1.2f, thud = 82, body = 0.5f, rush = 1250, rushing = 0.12f, rushGain = 1.1f, rustle = 0.45f }),
        ("sand", new Grounds { pressure = 1.4f, thud = 78, body = 0.5f, rush = 880, rushing = 0.16f, rushGain = 1.3f, grit = 0.4f }),
        ("water", new Grounds { thud = 96, body = 0.3f, rush = 900, rushing = 0.2f, rushGain = 1.1f, drops = 5 }),
        ("glass", new Grounds { thud = 190, body = 0.15f, ring = [(2110, 0.4f), (3370, 0.35f), (5230, 0.3f), (7150, 0.2f)],
            ringing = 0.16f, ringGain = 0.8f, rush = 5200, rushing = 0.03f, rushGain = 0.6f, grit = 0.35f }),
        ("cloth", new Grounds { thud = 66, body = 0.8f, rush = 750, rushing = 0.07f, rushGain = 1f }),
        ("flesh", new Grounds { pressure = 3.2f, thud = 88, body = 1f, rush = 420, rushing = 0.06f, rushGain = 1.2f, squelch = 0.5f }),
    ];

    private float thud;
    private float body;
    /// <summary>
    /// Empty and not null by default, because Strike reads its length. Grounds that leave it so,
    /// such as grass, have no ring at all.
    /// </summary>
    private (float Hertz, float Strength)[] ring = [];
    private float ringing;
    private float ringGain;
    private float rush;
    /// <summary>
    /// Fade time of the rush in seconds. Strike makes the layer twice as long, so 0.12 for grass
    /// gives 0.24 s.
    /// </summary>
    private float rushing;
    private float rushGain;
    /// <summary>
    /// Grit and rustle feed the same layer of grains. When both are zero, Strike leaves it out.
    /// </summary>
    private float grit;
    private float rustle;
    private float squelch;
    /// <summary>
    /// A count, not a strength: water has 5, and the default of zero skips the loop in Strike.
    /// </summary>
    private int drops;

    /// <summary>Knocks without much ringing or rushing are made denser, so that no ground is louder than another.</summary>
    private float pressure = 0.4f;

    /// <summary>Four steps and three blows for each ground; nobody walks on flesh.</summary>
    public static IEnumerable<(string Name, float Peak, Func<Wave> Make)> Sounds() => All.SelectMany(static kind =>
        Enumerable.Range(1, kind.Name == "flesh" ? 0 : 4)
            .Select(i => ($"step-{kind.Name}-{i}", 0.5f, (Func<Wave>)(() => kind.Ground.Step(i))))
            .Concat(Enumerable.Range(1, 3).Select(i => ($"hit-{kind.Name}-{i}", 0.7f, (Func<Wave>)(() => kind.Ground.Blow(i))))));

    /// <summary>A crate that goes to pieces: many boards, one after another.</summary>
    public static Wave WoodBreaks()
    {
        var random = new Random(71);
        var wave = new Wave(0.9f);
        // Fourteen boards, each a full blow with its own room and pressure; the room after the
        // loop then binds them together.
        for (int i = 0; i < 14; i++)
        {
            // Each board has 83 percent of the strength of the one before, so the last is at about
            // 0.09.
            float strength = MathF.Pow(0.83f, i);
            // The first entry of the table must stay wood. Variants from 20 up keep clear of the
            // hits 1 to 3. The square spreads the boards out: the second starts around 0.002 s,
            // the last around 0.37, plus up to 0.02 by chance.
            wave.Add(All[0].Ground.Blow(20 + i), strength, (i * i * 0.0022f) + (random.NextSingle() * 0.02f));
        }

        return wave.Through(Room.Of(0.6f, 0.3f, 0.5f, 0.15f));
    }

    /// <summary>
    /// Spreads a value evenly by the given share to both sides: 0.07 by 0.25 lies between 0.0525
    /// and 0.0875. It takes one draw even if the value is zero.
    /// </summary>
    private static float Vary(Random random, float value, float by) => value * (1 + (by * ((random.NextSingle() * 2) - 1)));

    /// <summary>Heel, then sole.</summary>
    private Wave Step(int variant)
    {
        var random = new Random(300 + variant);
        var wave = new Wave(0.5f);
        Strike(wave, random, 0, 1);
        // The sole follows 0.05 to 0.09 s after the heel, at 0.4 to 0.6 of its gain.
        Strike(wave, random, Vary(random, 0.07f, 0.25f), Vary(random, 0.5f, 0.2f));
        // Pressed comes last, so it works on the echo as well as on the knock.
        return wave.Through(Room.Of(0.45f, 0.22f, 0.5f, 0.14f)).Pressed(pressure);
    }

    /// <summary>One short hard knock with a crack ahead of it.</summary>
    private Wave Blow(int variant)
    {
        var random = new Random(400 + variant);
        var wave = new Wave(0.6f);
        // The pitch function draws again whenever it is called, so the crack trembles between 2548
        // and 2652. It shares its Random with Strike, so calls made before Strike shift the draws
        // there.
        wave.Add(0, 0.03f, Tone.Rush(random.Next(), _ => Vary(random, 2600, 0.02f), 0.6f, static t => Tone.Fade(t, 0.012f)), 0.8f);
        Strike(wave, random, 0, 1.2f);
        return wave.Through(Room.Of(0.5f, 0.3f, 0.5f, 0.16f)).Pressed(pressure);
    }

    /// <summary>
    /// Adds one contact to the caller's wave. Layers that a ground lacks take no draws, so giving
    /// it a new one also changes the layers after it.
    /// </summary>
    private void Strike(Wave wave, Random random, float start, float gain)
    {
        // One pitch for thud and ring keeps them sounding like the same object; each partial
        // strays only 3 percent more.
        float pitch = Vary(random, 1, 0.1f), air = Vary(random, rush, 0.2f);
        wave.Add(start, 0.25f, Tone.Thud(thud * pitch, Vary(random, 0.1f, 0.15f)), body * gain);
        // The noise sinks to 40 percent of its pitch by 0.3 s and then holds. It rises from zero
        // in about 1 ms, which avoids a click.
        wave.Add(start, rushing * 2, Tone.Rush(random.Next(), t => air * (1 - MathF.Min(t * 2, 0.6f)),
            0.8f, t => Tone.Fade(t, rushing) * MathF.Min(1, t * 900)), rushGain * gain);
        if (ring.Length > 0)
        {
            (float, float)[] partials = [.. ring.Select(one => (Vary(random, one.Hertz * pitch, 0.03f), Vary(random, one.Strength, 0.4f)))];
            wave.Add(start, ringing * 1.3f, Tone.Struck(ringing, partials), ringGain * gain);
        }

        if (grit > 0 || rustle > 0)
        {
            // Single grains and blades instead of an even hiss.
            float grain = Vary(random, rustle > 0 ? 2900 : 2300, 0.2f);
            // Rustle decides the kind of grain: any value above zero picks the blades, even if
            // grit is set too.
            Func<float, float> grains = Tone.Grains(random.Next(), grain, rustle > 0 ? 1500 : 800), swell = Tone.Swell(0.03f, 0.2f);
            wave.Add(start + 0.01f, 0.22f, t => grains(t) * swell(t), (grit + rustle) * 0.8f * gain);
        }

        if (squelch > 0)
        {
            wave.Add(start + 0.01f, 0.14f, Tone.Rush(random.Next(), t => 300 + (2600 * t), 3, Tone.Swell(0.03f, 0.13f)), squelch * gain);
        }

        for (int i = 0; i < drops; i++)
        {
            float high = Vary(random, 900, 0.5f);
            // The squared term makes each drop chirp upward, to about 2.4 times its first pitch
            // after 0.08 s.
            wave.Add(start + (random.NextSingle() * 0.2f), 0.08f,
                t => Tone.Sine((high * t) + (high * 9 * t * t)) * Tone.Fade(t, 0.06f) * MathF.Min(1, t * 500), 0.35f * gain);
        }
    }
}
