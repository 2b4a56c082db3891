/*
 * Builds background loops by calculation alone. Each public method places short calls, knocks or
 * splashes on empty looping waves and adds them to a bed of wind, water or hum. Through and Far
 * change a wave in place, so whatever should echo has to be complete before they run, and the dry
 * bed is joined with it afterwards. All generators have fixed seeds, so a run repeats the last one
 * exactly, but one draw more or less shifts everything that the same generator yields later.
 */
namespace Tarnwick.Sounds;

/// <summary>What one hears outside while nothing happens: loops that tell where and when one is.</summary>
internal static class Surroundings
{
    /// <summary>
    /// In seconds. Wind and Crickets divide by it and adapt to a new value, but the start times and
    /// the hum in Station are chosen for 20.
    /// </summary>
    private const float Length = 20;

    /// <summary>A light breeze, and every bird is awake.</summary>
    public static Wave Morning()
    {
        Wave birds = new(Length, true);
        foreach (float start in (ReadOnlySpan<float>)[0.8f, 4.1f, 7.4f, 8.9f, 12.8f, 15.6f, 19.1f])
        {
            Chirps(birds, start, 3400, 4, 0.13f, 520, 0.5f);
        }

        foreach (float start in (ReadOnlySpan<float>)[2.3f, 6.2f, 10.6f, 17.3f])
        {
            Chirps(birds, start, 2300, 3, 0.3f, -380, 0.42f);
        }

        foreach (float start in (ReadOnlySpan<float>)[5.3f, 14.2f])
        {
            Chirps(birds, start, 4100, 9, 0.07f, 300, 0.3f);
        }

        return Wind(50, 300, 0.55f).Add(Far(birds), 0.42f);
    }

    /// <summary>Wind in hollow rock, crickets, a stone that comes loose, and an owl.</summary>
    public static Wave Quarry()
    {
        Wave rock = new(Length, true);
        var random = new Random(520);
        foreach (float start in (ReadOnlySpan<float>)[3.2f, 11.7f, 16.4f])
        {
            float at = start;
            // The gain falls by a fifth with each hop, from 0.16 to about 0.05 at the sixth, while
            // the gaps vary between 0.09 and 0.25 seconds.
            for (int hop = 0; hop < 6; hop++)
            {
                float pitch = 900 + (700 * random.NextSingle());
                rock.Add(at, 0.2f, Tone.Struck(0.05f, (pitch, 0.6f), (pitch * 1.7f, 0.4f), (pitch * 2.9f, 0.2f)),
                    0.16f * MathF.Pow(0.8f, hop));
                at += 0.09f + (0.16f * random.NextSingle());
            }
        }

        foreach ((float start, float seconds) in (ReadOnlySpan<(float, float)>)[(7.1f, 0.35f), (7.9f, 0.9f)])
        {
            Func<float, float> swell = Tone.Swell(seconds * 0.3f, seconds);
            // The squared term bends the pitch: it starts at 390 Hz and loses 28 Hz a second, so
            // the longer call ends near 365.
            rock.Add(start, seconds, t => Tone.Sine((390 * t) - (14 * t * t)) * swell(t), 0.22f);
        }

        return Wind(521, 170, 1, sharpness: 3.5f).Add(Far(rock), 0.7f).Add(Crickets(522, 0.6f), 0.12f);
    }

    /// <summary>Wide land: much wind in long grass, a lark above it and a crow behind it.</summary>
    public static Wave Road()
    {
        Wave grass = new(Length, true), birds = new(Length, true);
        grass.Add(Wind(530, 2600, 1), 0.35f);
        var random = new Random(531);
        foreach (float start in (ReadOnlySpan<float>)[1.5f, 11.2f])
        {
            for (int i = 0; i < 26; i++)
            {
                // One chirp per call, because Chirps seeds itself from the start time and so
                // varies each note. A note lasts at most 0.75 * 0.13, about 0.1 seconds, and is
                // over before the next one 0.12 later.
                Chirps(birds, start + (i * 0.12f), 2900 + (1500 * random.NextSingle()),
                    1, 0.13f, random.NextSingle() < 0.5f ? 700 : -700, 0.25f);
            }
        }

        foreach (float start in (ReadOnlySpan<float>)[8.3f, 8.95f, 17.6f])
        {
            Func<float, float> swell = Tone.Swell(0.06f, 0.36f);
            // Switching the loudness between 1 and 0.2 at 88 times a second makes the noise
            // hoarse.
            birds.Add(start, 0.36f,
                Tone.Rush(random.Next(), t => 1250 - (500 * t), 5, t => (Tone.Sine(88 * t) > 0 ? 1 : 0.2f) * swell(t)), 1.6f);
        }

        return Wind(532, 330, 1).Add(grass).Add(Far(birds), 0.3f);
    }

    /// <summary>Small waves on pebbles, and gulls.</summary>
    public static Wave Lake()
    {
        Wave water = new(Length, true), birds = new(Length, true);
        var random = new Random(540);
        // The step is drawn after the body has run, so another number of drops also moves all
        // later waves. The last may start just before 19.5 and run back until 21.6; the loop
        // carries that over to its beginning.
        for (float start = 0; start < Length - 0.5f; start += 1.3f + (0.9f * random.NextSingle()))
        {
            // It comes, breaks, and runs back through the stones.
            float high = 420 + (240 * random.NextSingle()), strength = 0.6f + (0.4f * random.NextSingle());
            water.Add(start, 1.1f, Tone.Rush(random.Next(), t => high + (700 * t), 0.8f, Tone.Swell(0.4f, 1.1f)), strength);
            water.Add(start + 0.7f, 1.4f, Tone.Rush(random.Next(), t => 2300 - (500 * t), 0.8f, Tone.Swell(0.25f, 1.4f)), 0.3f * strength);
            for (int drop = 0; drop < 7; drop++)
            {
                float pitch = 500 + (900 * random.NextSingle());
                // The pitch climbs as 1 + 16t, to about 2.4 times its start after 0.09 seconds.
                // The factor t * 400 opens the sound within 2.5 ms, which avoids a click.
                water.Add(start + 0.3f + random.NextSingle(), 0.09f,
                    t => Tone.Sine((pitch * t) + (pitch * 8 * t * t)) * Tone.Fade(t, 0.07f) * MathF.Min(1, t * 400), 0.13f * strength);
            }
        }

        foreach ((float start, int cries) in (ReadOnlySpan<(float, int)>)[(4.4f, 3), (13.1f, 2), (14.9f, 4)])
        {
            for (int i = 0; i < cries; i++)
            {
                Func<float, float> swell = Tone.Swell(0.08f, 0.34f);
                // The inner sine swings the pitch by some 565 Hz around 1150, so a cry falls from
                // about 1715 to 585 Hz in its 0.34 seconds.
                birds.Add(start + (i * 0.42f), 0.34f,
                    t => MathF.Tanh(2 * Tone.Sine((1150 * t) + (60 * Tone.Sine(1.5f * t)))) * swell(t), 0.4f);
            }
        }

        return water.Add(Wind(541, 260, 0.35f)).Add(Far(birds), 0.35f);
    }

    /// <summary>Old machines that nobody switched off, air in pipes, and metal that cools.</summary>
    public static Wave Station()
    {
        Wave hall = new(Length, true);
        var random = new Random(550);
        foreach (float start in (ReadOnlySpan<float>)[2.6f, 9.8f, 15.1f])
        {
            float pitch = 150 + (90 * random.NextSingle());
            Func<float, float> swell = Tone.Swell(0.5f, 1.5f);
            hall.Add(start, 1.5f, t => MathF.Tanh(3 * Tone.Sine((pitch * t) + (9 * t * t) + (0.4f * Tone.Sine(17 * t)))) * swell(t), 0.2f);
        }

        foreach (float start in (ReadOnlySpan<float>)[1.1f, 5.7f, 6.0f, 12.4f, 18.2f])
        {
            float pitch = 1300 + (1600 * random.NextSingle());
            hall.Add(start, 0.5f, Tone.Struck(0.3f, (pitch, 0.5f), (pitch * 1.52f, 0.3f), (pitch * 2.41f, 0.2f)), 0.3f);
        }

        // Done before the hum and the wind join, so that only groans and ticks echo. The long tail
        // of late sounds runs on into the start of the loop.
        hall.Through(Room.Of(1.9f, 4, 0.35f, 0.7f));
        // Every frequency makes whole turns in 20 seconds: 1000, 1501, 2002, and 3 for the slow
        // swing. Other values must be multiples of 0.05 Hz, or the seam clicks.
        Wave hum = new Wave(Length, true).Add(
            0, Length, t => (Tone.Sine(50 * t) + (0.5f * Tone.Sine(75.05f * t)) + (0.35f * Tone.Sine(100.1f * t)))
                * (0.8f + (0.2f * Tone.Sine(0.15f * t))), 0.3f);
        return hum.Add(Wind(551, 620, 0.6f, sharpness: 2)).Add(hall, 0.9f);
    }

    /// <summary>The wind has gone to sleep, one bird hasn't.</summary>
    public static Wave Evening()
    {
        Wave birds = new(Length, true);
        foreach ((float start, float pitch, int count) in (ReadOnlySpan<(float, float, int)>)[(1.2f, 2100, 3),
            (3.4f, 2600, 2), (7.8f, 1900, 4), (13.6f, 2300, 3), (15.2f, 2800, 2)])
        {
            // High phrases fall and low ones rise: 2600 drops by 1000 Hz within a chirp, 2100
            // climbs by 840.
            Chirps(birds, start, pitch, count, 0.26f, pitch > 2200 ? -500 : 420, 0.45f);
        }

        return Wind(560, 210, 0.7f).Add(Far(birds), 0.4f).Add(Crickets(561, 1), 0.10f);
    }

    private static Wave Far(Wave wave) => wave.Through(Room.Of(1.6f, 1.8f, 0.35f, 0.5f)).Through(Filter.Low(4200));

    /// <summary>Wind in slow gusts, each of which raises its pitch with its strength.</summary>
    private static Wave Wind(int seed, float hertz, float gain, float sharpness = 1.1f)
    {
        Wave all = new(Length, true);
        // Two weaker layers at 2 and 4.8 times the pitch gust faster and are shifted, so that the
        // three do not swell together.
        foreach ((int layer, float pitch, float gusts, float shift, float strength) in (ReadOnlySpan<(int, float, float, float, float)>)
            [(0, 1, 1, 0, 1), (1, 2, 2, 0.3f, 0.55f), (2, 4.8f, 3, 0.62f, 0.22f)])
        {
            var filter = new Filter();
            // Counts samples, since an effect is given no time. Through runs a loop twice, so the
            // clock reaches 40 seconds; the second pass meets the same gusts because Gust repeats
            // every 20.
            int clock = 0;
            all.Add(new Wave(Length, true).Add(0, Length, Tone.Noise(seed + (layer * 1000))).Through(x =>
            {
                float gust = Gust((float)clock++ / Wave.Rate);
                // A gust lies between -1 and 1, which moves the pitch between 0.55 and 1.45 times
                // its middle and the loudness between 0.36 and 1.
                return filter.Next(x, hertz * pitch * (1 + (0.45f * gust)), sharpness).Band * (0.68f + (0.32f * gust));
            }), strength * gain);

            float Gust(float t) =>
                (0.65f * Tone.Sine((gusts * t / Length) + shift)) + (0.35f * Tone.Sine(((gusts + 2) * t / Length) + (shift * 2.7f)));
        }

        return all.Through(Filter.Low(2600));
    }

    /// <summary>Three of them, each with a beat of its own that fits into the loop.</summary>
    private static Wave Crickets(int seed, float density)
    {
        Wave all = new(Length, true);
        var random = new Random(seed);
        foreach ((float pitch, int calls) in (ReadOnlySpan<(float, int)>)[(4100, 31), (4450, 26), (3800, 17)])
        {
            for (int call = 0; call < calls; call++)
            {
                // Density is the chance that a call is heard; at 1 none is left out, as NextSingle
                // stays below 1.
                if (random.NextSingle() < density)
                {
                    Func<float, float> swell = Tone.Swell(0.1f, 0.3f);
                    // Dividing the loop evenly keeps the beat across the seam: 31 calls are 0.65
                    // seconds apart. Only the positive halves of the 28 Hz sine sound, about eight
                    // pulses a call.
                    all.Add(call * Length / calls, 0.3f, t => Tone.Sine(pitch * t) * MathF.Max(0, Tone.Sine(28 * t)) * swell(t), 0.5f);
                }
            }
        }

        return all;
    }

    private static void Chirps(Wave wave, float start, float hertz, int count, float apart, float sweep, float gain)
    {
        // Seeded by the start in hundredths of a second, so moving a phrase also changes its small
        // irregularities.
        var random = new Random((int)(start * 100));
        for (int i = 0; i < count; i++)
        {
            float pitch = hertz * (1 + (0.06f * ((random.NextSingle() * 2) - 1)));
            float length = apart * (0.55f + (0.2f * random.NextSingle()));
            Func<float, float> swell = Tone.Swell(length * 0.3f, length);
            // The phase holds sweep * t * t / length, so the pitch moves by twice the sweep: 3400
            // with 520 ends at 4440. Each chirp is 6% of the gain weaker than the one before,
            // which would reach zero at the eighteenth.
            wave.Add(start + (i * apart * (0.95f + (0.1f * random.NextSingle()))), length,
                t => Tone.Sine((pitch * t) + (sweep * t * t / length) + (0.35f * Tone.Sine(31 * t))) * swell(t), gain * (1 - (0.06f * i)));
        }
    }
}
