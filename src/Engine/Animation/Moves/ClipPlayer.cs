namespace Tarnwick.Engine;

/// <summary>
/// Plays small named clips that move the transforms and UI rectangles below this object, in game time, once each.
/// Clips that move different things play side by side; else the one started last goes on. An unknown or empty name does nothing.
/// </summary>
public sealed class ClipPlayer : Component, IAnimated
{
    private readonly List<MovePlay> plays = [];

    /// <summary>What can be played. The first is the one meant by an operation without name.</summary>
    public List<MoveClip> Clips { get; set; } = [];

    /// <summary>Goes on while the game stands still, and as quickly in slow motion: for menus.</summary>
    public bool PlaysInPause { get; set; }

    /// <summary>Heard from the audio source beside it whenever a clip starts.</summary>
    public AudioClip? Sound { get; set; }

    bool IAnimated.IsListed { get; set; }

    /// <summary>
    /// Starts from the clip's set time, or from the end with a negative speed at time 0; changes nothing on a clip that plays.
    /// </summary>
    public void Play(string clip) => CrossFade(clip, 0f);

    public void Play() => Play(FirstClip);

    /// <summary>
    /// Towards the end, also from the midst of playing backward. What stands there already stays. What sleeps, or falls asleep on the way,
    /// stands there when it wakes, and what settles is there at once.
    /// </summary>
    public void PlayForward(string clip) => PlayTowards(clip, 1f);

    public void PlayForward() => PlayForward(FirstClip);

    /// <summary>Towards the beginning, also from the midst of playing forward. What stands there already stays.</summary>
    public void PlayBackward(string clip) => PlayTowards(clip, -1f);

    public void PlayBackward() => PlayBackward(FirstClip);

    /// <summary>Like <see cref="Play(string)"/>, but goes over from the present pose within so many seconds.</summary>
    public void CrossFade(string clip, float seconds)
    {
        if (!IsRunning || Find(clip) is not { IsPlaying: false } play)
        {
            return;
        }

        foreach (MovePlay other in plays)
        {
            if (other.IsPlaying && other.MovesSameAs(play))
            {
                other.Stop();
            }
        }

        play.Start(Object, seconds);
        if (Scene.IsReplay)
        {
            play.Finish();
        }
        else if (Sound != null)
        {
            Get<AudioSource>()?.PlayOnce(Sound);
        }
    }

    public void CrossFade(string clip) => CrossFade(clip, 0.3f);

    /// <summary>
    /// From this time on and without its sound, as if it had never stopped. Only what stands at its end: the rest didn't get there.
    /// </summary>
    public void GoOn(string clip, float time, float speed)
    {
        float length = GetLength(clip), end = speed < 0f ? 0f : length;
        if (IsRunning && Find(clip) is { } play && play.IsAt(end, Object, butNotAt: length - end))
        {
            (play.Time, play.Speed, play.LeadsSomewhere) = (time, speed, true);
            play.Start(Object, 0f);
            play.Advance(0f);
        }
    }

    /// <summary>Stops all clips. The pose stays; the clips start from their beginning next time.</summary>
    public void Stop()
    {
        foreach (MovePlay play in plays)
        {
            Stop(play);
        }
    }

    public void Stop(string clip) => Stop(Find(clip));

    /// <summary>Sets a clip back to its beginning, whether it plays or not.</summary>
    public void Rewind(string clip) => SetTime(clip, 0f);

    public bool IsPlaying()
    {
        foreach (MovePlay play in plays)
        {
            if (play.IsPlaying)
            {
                return true;
            }
        }

        return false;
    }

    public bool IsPlaying(string clip) => Find(clip) is { IsPlaying: true };

    /// <summary>Negative plays backward. Kept between plays.</summary>
    public float GetSpeed(string clip) => Find(clip)?.Speed ?? 1f;

    public void SetSpeed(string clip, float speed)
    {
        if (Find(clip) is { } play && float.IsFinite(speed))
        {
            play.Speed = speed;
        }
    }

    /// <summary>Seconds from the beginning.</summary>
    public float GetTime(string clip) => Find(clip)?.Time ?? 0f;

    public void SetTime(string clip, float time)
    {
        if (Find(clip) is { } play && float.IsFinite(time))
        {
            play.Time = time;
        }
    }

    /// <summary>0 is the beginning, 1 the end.</summary>
    public void SetNormalizedTime(string clip, float time) => SetTime(clip, time * GetLength(clip));

    /// <summary>The clip's length in seconds; 0 for an unknown one.</summary>
    public float GetLength(string clip) => Find(clip)?.Clip.Length ?? 0f;

    public bool HasClip(string clip) => Find(clip) != null;

    protected internal override void OnEnable() => Scene.Animation.Add(this);

    protected internal override void OnDisable()
    {
        foreach (MovePlay play in plays)
        {
            if (play is { IsPlaying: true, LeadsSomewhere: true })
            {
                play.Finish();
            }
        }

        Stop();
    }

    internal void Advance()
    {
        float seconds = PlaysInPause ? Scene.Interface.FrameSeconds : Time.Delta;
        foreach (MovePlay play in plays)
        {
            if (play.IsPlaying)
            {
                play.Advance(seconds);
            }
        }
    }

    private void PlayTowards(string clip, float direction)
    {
        SetSpeed(clip, MathF.Abs(GetSpeed(clip)) * direction);
        float end = direction > 0f ? GetLength(clip) : 0f;
        if (Find(clip) is not { } play || (!play.IsPlaying && play.IsAt(end, Object, butNotAt: GetLength(clip) - end)))
        {
            return;
        }

        if (!Object.IsActive || Scene.Animation.IsSettling)
        {
            play.Start(Object, 0f);
            play.Finish();
            return;
        }

        Play(clip);
        play.LeadsSomewhere = play.IsPlaying;
    }

    private string FirstClip => Clips.Count > 0 ? Clips[0].Name : "";

    private static void Stop(MovePlay? play)
    {
        if (play is { IsPlaying: true })
        {
            play.Stop();
        }
    }

    private MovePlay? Find(string clip)
    {
        foreach (MovePlay play in plays)
        {
            if (play.Clip.Name == clip)
            {
                return play;
            }
        }

        foreach (MoveClip known in Clips)
        {
            if (known.Name == clip)
            {
                var play = new MovePlay(known);
                plays.Add(play);
                return play;
            }
        }

        return null;
    }
}
