namespace Tarnwick.Engine;

/// <summary>A place that sounds come from.</summary>
public sealed class AudioSource : Component
{
    public AudioClip? Clip { get; set; }

    /// <summary>0..1.</summary>
    public float Volume { get; set => field = Maths.Clamp01(value); } = 1f;

    /// <summary>Speed and height of the sound; 0 stands still.</summary>
    public float Pitch { get; set; } = 1f;

    /// <summary>Switching it off lets the pass play out.</summary>
    public bool Loops { get; set; }

    public bool PlaysAtStart { get; set; }

    /// <summary>0 sounds the same everywhere, 1 comes from the object's place.</summary>
    public float SpaceBlend { get; set => field = Maths.Clamp01(value); } = 1f;

    /// <summary>Metres within which it is at full volume.</summary>
    public float MinDistance { get; set; } = 5f;

    /// <summary>Seconds into the clip.</summary>
    public float PlayTime { get; set; }

    /// <summary>The clip or a one-shot sounds.</summary>
    public bool IsPlaying { get; private set; }

    /// <summary>From the start; after a pause it goes on.</summary>
    public void Play() { }

    public void Pause() { }

    public void Stop() { }

    /// <summary>Plays a clip once over whatever else sounds here. A missing clip is skipped.</summary>
    public void PlayOnce(AudioClip? clip, float volume = 1f) { }
}
