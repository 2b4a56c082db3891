namespace Tarnwick.Engine;

/// <summary>A place that sounds come from.</summary>
[BeginsAnew("whoever plays a sound begins it anew")]
public sealed class AudioSource : Component
{
    private readonly List<AudioVoice> shots = [];
    private readonly List<AudioVoice> spares = [];
    private AudioVoice? main;

    [MainValue]
    public AudioClip? Clip { get; set; }

    /// <summary>0..1.</summary>
    public float Volume { get; set => field = Maths.Clamp01(value); } = 1f;

    /// <summary>Speed and height of all its sounds; 0 stands still.</summary>
    public float Pitch { get; set => field = float.IsFinite(value) ? value : field; } = 1f;

    /// <summary>Begins anew at the end. Switching it off lets the pass play out.</summary>
    public bool Loops { get; set; }

    /// <summary>Plays when the object appears.</summary>
    public bool PlaysAtStart { get; set; }

    /// <summary>Goes on while all sound is held: for menus.</summary>
    public bool PlaysInPause { get; set; }

    /// <summary>0 sounds the same everywhere, 1 comes from the object's place.</summary>
    public float SpaceBlend { get; set => field = Maths.Clamp01(value); } = 1f;

    /// <summary>Metres within which it is at full volume; twice as far it is half as loud.</summary>
    public float MinDistance { get; set; } = 5f;

    /// <summary>Seconds into the clip.</summary>
    [NotLevelData]
    public float PlayTime
    {
        get => main is { HasEnded: false } ? main.Time : 0f;
        set => main?.Jump(value);
    }

    /// <summary>The clip or a one-shot sounds.</summary>
    public bool IsPlaying => main is { HasEnded: false, IsHeld: false } || shots.Exists(static shot => !shot.HasEnded);

    /// <summary>From the start; after a pause it goes on.</summary>
    public void Play()
    {
        if (main is { HasEnded: false, IsHeld: true } && main.Clip == Clip)
        {
            main.IsHeld = false;
            return;
        }

        PlayAnew(1f);
    }

    /// <summary>From the start, this time at a part of its volume.</summary>
    public void PlayAnew(float volume)
    {
        Retire(main);
        main = Start(Clip, volume, isOneShot: false);
    }

    /// <summary>From this time on, also while a loaded game is put together: whoever saved had heard what comes before.</summary>
    public void GoOn(float time)
    {
        Retire(main);
        main = Clip != null && IsRunning ? Begin(Clip, 1f, isOneShot: false) : null;
        PlayTime = time;
    }

    public void Pause()
    {
        if (main != null)
        {
            main.IsHeld = true;
        }
    }

    /// <summary>Ends the clip and all one-shots.</summary>
    public void Stop()
    {
        Retire(main);
        main = null;
        shots.ForEach(Retire);
        shots.Clear();
    }

    /// <summary>Plays a clip once over whatever else sounds here. A missing clip is skipped.</summary>
    public void PlayOnce(AudioClip? clip, float volume)
    {
        for (int i = shots.Count - 1; i >= 0; i--)
        {
            if (shots[i].HasEnded)
            {
                Retire(shots[i]);
                shots.RemoveAt(i);
            }
        }

        if (Start(clip, volume, isOneShot: true) is { } shot)
        {
            shots.Add(shot);
        }
    }

    /// <inheritdoc cref="PlayOnce(AudioClip?, float)"/>
    public void PlayOnce(AudioClip? clip) => PlayOnce(clip, 1f);

    protected internal override void OnEnable()
    {
        Scene.Audio.Add(this);
        if (PlaysAtStart)
        {
            Play();
        }
    }

    protected internal override void OnDisable()
    {
        Scene.Audio.Remove(this);
        Stop();
    }

    private AudioVoice? Start(AudioClip? clip, float volume, bool isOneShot) =>
        clip == null || !IsRunning || (Scene.Audio.IsDoneAgain && (isOneShot || !Loops)) ? null : Begin(clip, volume, isOneShot);

    private AudioVoice Begin(AudioClip clip, float volume, bool isOneShot)
    {
        AudioVoice voice = TakeSpare() ?? new AudioVoice(this);
        Scene.Audio.Begin(voice, clip, volume, isOneShot);
        return voice;
    }

    private AudioVoice? TakeSpare()
    {
        for (int i = 0; i < spares.Count; i++)
        {
            if (spares[i] is { IsListed: false } spare)
            {
                spares.RemoveAt(i);
                return spare;
            }
        }

        return null;
    }

    private void Retire(AudioVoice? voice)
    {
        if (voice != null)
        {
            voice.End();
            spares.Add(voice);
        }
    }
}
