using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>One clip of a player: where it stands, how fast it runs, and what it moves.</summary>
internal sealed class MovePlay(MoveClip clip)
{
    /// <summary>Fifty steps of 0.02 s must end a clip of one second.</summary>
    private const float RoundingError = 1e-4f;

    private readonly Transform?[] targets = new Transform?[clip.Tracks.Length];

    /// <summary>How everything stood when the clip faded in.</summary>
    private readonly Vector4[] before = new Vector4[clip.Tracks.Length];

    private float fade;
    private float fadeSeconds;

    public MoveClip Clip { get; } = clip;

    public float Time { get; set; }

    public float Speed { get; set; } = 1f;

    public bool IsPlaying { get; private set; }

    /// <summary>Somebody wants it at one of its ends, and not only to be seen moving.</summary>
    public bool LeadsSomewhere { get; set; }

    public void Start(SceneObject player, float seconds)
    {
        IsPlaying = true;
        fade = 0f;
        fadeSeconds = seconds;
        if (Speed < 0f && Time <= 0f)
        {
            Time = Clip.Length;
        }

        for (int i = 0; i < targets.Length; i++)
        {
            MoveTrack track = Clip.Tracks[i];
            targets[i] = FindMoved(player, track);
            if (targets[i] is { } target)
            {
                before[i] = track.Read(target);
            }
            else
            {
                player.Scene.Log.Error($"{player.Path}: the clip \"{Clip.Name}\" finds no \"{track.Path}\" here");
            }
        }
    }

    /// <summary>The move stands at its end at once.</summary>
    public void Finish()
    {
        Time = Speed < 0f ? 0f : Clip.Length;
        Advance(0f);
    }

    /// <summary>The pose stays as it is.</summary>
    public void Stop()
    {
        IsPlaying = LeadsSomewhere = false;
        Time = 0f;
    }

    public void Advance(float seconds)
    {
        Time += seconds * Speed;
        fade += seconds;
        bool ends = Speed < 0f ? Time <= RoundingError : Time >= Clip.Length - RoundingError;
        float part = fade < fadeSeconds && !ends ? fade / fadeSeconds : 1f;
        for (int i = 0; i < targets.Length; i++)
        {
            if (targets[i].OrNull() is { } target)
            {
                MoveTrack track = Clip.Tracks[i];
                Vector4 value = track.At(ends ? (Speed < 0f ? 0f : Clip.Length) : Time);
                track.Write(target, part < 1f ? track.Blend(before[i], value, part) : value);
            }
        }

        if (ends)
        {
            Stop();
        }
    }

    /// <summary>Everything stands as at one time of the clip, and differently from another.</summary>
    public bool IsAt(float time, SceneObject player, float butNotAt)
    {
        bool differs = false;
        foreach (MoveTrack track in Clip.Tracks)
        {
            if (FindMoved(player, track) is not { } moved || !track.IsAt(moved, time))
            {
                return false;
            }

            differs |= !track.IsAt(moved, butNotAt);
        }

        return differs;
    }

    /// <summary>True if both write the same value of the same object.</summary>
    public bool MovesSameAs(MovePlay other)
    {
        foreach (MoveTrack track in Clip.Tracks)
        {
            foreach (MoveTrack others in other.Clip.Tracks)
            {
                if (track.Kind == others.Kind && track.Path == others.Path)
                {
                    return true;
                }
            }
        }

        return false;
    }

    private static Transform? FindMoved(SceneObject player, MoveTrack track) =>
        track.Path.Length == 0 ? player.Transform : player.Find(track.Path)?.Transform;
}
