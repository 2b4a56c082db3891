namespace Tarnwick.Engine;

/// <summary>
/// One sound that plays right now. The scene keeps its time, so that games go the same way with and without a sound card. A source uses its
/// voices again once they have ended: <see cref="Number"/> tells one sound from the next.
/// </summary>
public sealed class AudioVoice
{
    internal AudioVoice(AudioSource? source) => Source = source;

    /// <summary>Each sound of a scene has its own.</summary>
    public long Number { get; private set; }

    public AudioClip Clip { get; private set; } = null!;

    /// <summary>Seconds into the clip.</summary>
    public float Time { get; private set; }

    /// <summary>Counts up when the time was set instead of having passed.</summary>
    public int Jumps { get; private set; }

    /// <summary>Begins anew at its end.</summary>
    public bool Loops => !IsOneShot && Source?.Loops == true;

    /// <summary>Speed; 0 while it stands still.</summary>
    public float Pitch { get; private set; }

    /// <summary>As loud as it arrives at the listener.</summary>
    public float Volume { get; private set; }

    /// <summary>From -1, left, to 1, right.</summary>
    public float Pan { get; private set; }

    public bool HasEnded { get; private set; }

    /// <summary>Null for what belongs to no place, such as the clicks of menus.</summary>
    internal AudioSource? Source { get; }

    internal bool IsOneShot { get; private set; }

    internal bool IsHeld { get; set; }

    /// <summary>The scene still counts it among its sounds, so that whoever plays them hears that it has ended.</summary>
    internal bool IsListed { get; set; }

    /// <summary>What is left of it where others of the same recording began at once, see <see cref="AudioWorld.Thin"/>.</summary>
    internal float Share { get; private set; }

    private float Factor { get; set; }

    internal void Begin(long number, AudioClip clip, float factor, bool isOneShot)
    {
        (Number, Clip, Factor, Share, IsOneShot) = (number, clip, factor, 1f, isOneShot);
        (Time, Jumps, Pitch, Volume, Pan, HasEnded, IsHeld) = (0f, 0, 0f, 0f, 0f, false, false);
    }

    internal void Jump(float time)
    {
        Time = Math.Clamp(time, 0f, Clip.Length);
        Jumps++;
    }

    internal void End() => HasEnded = true;

    internal void GiveWay(float share)
    {
        Share = share;
        Volume *= share;
    }

    internal void Advance(float seconds, AudioWorld world)
    {
        Hear(world);
        Time += seconds * Pitch;
        if (Time >= Clip.Length)
        {
            Time = Loops && Clip.Length > 0f ? Time % Clip.Length : Clip.Length;
            HasEnded = !Loops || Clip.Length <= 0f;
        }
    }

    private void Hear(AudioWorld world)
    {
        if (Source == null)
        {
            (Pitch, Volume) = (1f, Factor * world.Volume);
            return;
        }

        Pitch = IsHeld || (world.IsPaused && !Source.PlaysInPause)
            ? 0f : MathF.Max(0f, Source.Pitch) * (Source.PlaysInPause ? 1f : world.Speed);
        (float loudness, Pan) = world.Place(Source);
        Volume = Source.Volume * Factor * Share * loudness * world.Volume;
    }
}
