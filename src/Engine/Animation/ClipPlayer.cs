namespace Tarnwick.Engine;

/// <summary>
/// Plays small named clips that move the transforms and UI rectangles below this object, in game time, once each.
/// An unknown or empty name does nothing.
/// </summary>
public sealed class ClipPlayer : Component
{
    /// <summary>Files in content/clips, named without their ending. The first is the one meant by an operation without name.</summary>
    public List<string> Clips { get; set; } = [];

    /// <summary>Starts from the clip's set time; changes nothing on a clip that plays.</summary>
    public void Play(string clip) { }

    public void Play() => Play(Clips.Count > 0 ? Clips[0] : "");

    /// <summary>Like <see cref="Play(string)"/>, but blends over from what plays now.</summary>
    public void CrossFade(string clip, float seconds = 0.3f) { }

    /// <summary>Stops all clips; the pose stays.</summary>
    public void Stop() { }

    public void Stop(string clip) { }

    /// <summary>Sets a clip back to its beginning.</summary>
    public void Rewind(string clip) { }

    public bool IsPlaying() => false;

    public bool IsPlaying(string clip) => false;

    /// <summary>Negative plays backward. Kept between plays.</summary>
    public float GetSpeed(string clip) => 1f;

    public void SetSpeed(string clip, float speed) { }

    /// <summary>Seconds from the beginning.</summary>
    public float GetTime(string clip) => 0f;

    public void SetTime(string clip, float time) { }

    public float GetNormalizedTime(string clip) => 0f;

    public void SetNormalizedTime(string clip, float time) { }

    /// <summary>The clip's length in seconds; 0 for an unknown one.</summary>
    public float GetLength(string clip) => 0f;

    public bool HasClip(string clip) => false;
}
