namespace Tarnwick.Game;

/// <summary>The sound sources of a vehicle, and the dust of its crashes.</summary>
public sealed class vehicleVoices : ComponentPart<motorVehicle>
{
    private const float Nearness = 5f;

    /// <summary>What goes on all the time leaves room for the radio: a driver sees his vehicle from farther away.</summary>
    private const float NearnessOfEngines = 3f;

    /// <summary>Whoever breaks through a fence hits each of its parts, and that is one crash.</summary>
    private const float SecondsBetweenCrashes = 0.25f;

    /// <summary>Metres a second of a crash that is as loud as any.</summary>
    private const float FullCrash = 12f;

    /// <summary>Metres a second of a crash that raises dust.</summary>
    private const float LeastDust = 5f;

    private double nextCrash;
    private SceneObject? place;

    /// <summary>The source that the level names, or one of the vehicle's own.</summary>
    internal AudioSource find(ref AudioSource? source)
    {
        if (!source.IsAlive())
        {
            place = place.OrNull() ?? Scene.Create("Sounds", Transform);
            source = place.Add<AudioSource>();
        }

        source.MinDistance = Nearness;
        source.SpaceBlend = 1f;
        return source;
    }

    /// <summary>Begins a sound that goes round; its volume follows in each frame.</summary>
    internal void begin(ref AudioSource? source, AudioClip? clip)
    {
        if (clip != null)
        {
            AudioSource voice = find(ref source);
            (voice.Clip, voice.Loops, voice.Volume, voice.MinDistance) = (clip, true, 0f, NearnessOfEngines);
            voice.Play();
        }
    }

    internal void playOnce(ref AudioSource? source, AudioClip? clip, float volume = 1f)
    {
        if (clip != null)
        {
            find(ref source).PlayOnce(clip, volume);
        }
    }

    /// <param name="speed">Metres a second at which they met.</param>
    internal void crash(Collision collision, float speed)
    {
        if (Owner.parts.crashClips is { Count: > 0 } clips && Time.Now >= nextCrash)
        {
            nextCrash = Time.Now + SecondsBetweenCrashes;
            float volume = Maths.Clamp(speed / FullCrash, 0.15f, 1f);
            playOnce(ref Owner.parts.crashAudio, clips[Scene.Random.Range(0, clips.Count)], volume);
            if (speed > LeastDust && Owner.parts.crashParticles is { } dust && dust.IsAlive())
            {
                // Over the bonnet: the driver sees it from behind.
                Vector3 way = (collision.Normal + Owner.normal).Normalized();
                particleEmitters.Emit(dust, decalManager.decalParent(), collision.Points[0], way, Object);
            }
        }
    }
}
