namespace Tarnwick.Engine;

/// <summary>
/// Shows a film on the raw image or the renderer beside it, in step with its sound. Pictures are decoded beside the frame; one that comes
/// too late is left out.
/// </summary>
public sealed class VideoPlayer : Component
{
    private Texture? screen;
    private VideoClip? shownVideo;
    private Task<Picture?>? decoding;
    private int decodingIndex;
    private int shown = -1;
    private float time;
    private bool isPlaying;

    /// <summary>The file of this name in content/videos.</summary>
    [MainValue]
    public VideoClip? Video { get; set; }

    /// <summary>Begins anew at the end.</summary>
    public bool Loops { get; set; }

    /// <summary>Plays when the object appears.</summary>
    public bool PlaysAtStart { get; set; }

    /// <summary>Goes on while the game stands still: for menus.</summary>
    public bool PlaysInPause { get; set; }

    /// <summary>0..1.</summary>
    public float Volume { get; set => field = Maths.Clamp01(value); } = 1f;

    /// <summary>The film came to its end; each time when it loops.</summary>
    public SceneEvent Ended { get; set; } = new();

    public bool IsPlaying => isPlaying;

    /// <summary>Seconds into the film; set it to go somewhere else.</summary>
    [NotLevelData]
    public float PlayTime
    {
        get => time;
        set
        {
            time = Math.Clamp(value, 0f, Video?.Length ?? 0f);
            if (isPlaying)
            {
                StartSound();
            }
        }
    }

    /// <summary>From the start; after a pause it goes on.</summary>
    public void Play()
    {
        if (Video == null)
        {
            Scene.Log.Error($"{Object.Path}: `VideoPlayer` has no video");
            return;
        }

        if (Scene.IsReplay && !Loops)
        {
            // It has been seen, and what came after it has come.
            time = Video.Length;
            Ended.Raise();
        }
        else if (!isPlaying)
        {
            isPlaying = true;
            time = time >= Video.Length ? 0f : time;
            StartSound();
        }
    }

    public void Pause()
    {
        isPlaying = false;
        Get<AudioSource>()?.Pause();
    }

    /// <summary>Back to the start.</summary>
    public void Stop()
    {
        isPlaying = false;
        time = 0f;
        Get<AudioSource>()?.Stop();
    }

    protected internal override void OnEnable()
    {
        if (PlaysAtStart)
        {
            Play();
        }
    }

    protected internal override void OnDisable() => Stop();

    protected internal override void OnFrame()
    {
        if (Video is not { } video)
        {
            return;
        }

        if (shownVideo != video)
        {
            (shownVideo, shown, decoding) = (video, -1, null);
        }

        if (isPlaying)
        {
            Advance(video);
        }

        Show(video);
    }

    private void Advance(VideoClip video)
    {
        // The ear notices sooner than the eye: the sound says how late it is, as long as there is any.
        time = Get<AudioSource>() is { PlayTime: > 0f } sound && sound.Clip == video.Sound ? sound.PlayTime
            : time + (PlaysInPause ? Scene.Interface.FrameSeconds : Time.Delta);
        if (time < video.Length)
        {
            return;
        }

        if (Loops)
        {
            time = 0f;
            StartSound();
        }
        else
        {
            time = video.Length;
            isPlaying = false;
        }

        Ended.Raise();
    }

    /// <summary>Shows what is due, and has the next one decoded meanwhile.</summary>
    private void Show(VideoClip video)
    {
        int due = video.PictureAt(time);
        if (decoding is { IsCompleted: true } && (decodingIndex <= due || shown < 0 || due < shown))
        {
            if (decoding.IsCompletedSuccessfully && decoding.Result is { } picture)
            {
                ShowPicture(picture);
            }

            (shown, decoding) = (decodingIndex, null);
        }

        int next = shown == due ? isPlaying ? due + 1 : due : due;
        if (decoding == null && next != shown && next < video.PictureCount)
        {
            Decode(video, next);
        }
    }

    /// <summary>By itself, since what it hands on to the other thread costs memory each time.</summary>
    private void Decode(VideoClip video, int picture)
    {
        decodingIndex = picture;
        decoding = Scene.Options.IsDeterministic ? Task.FromResult(video.Decode(picture)) : Task.Run(() => video.Decode(picture));
    }

    private void ShowPicture(Picture picture)
    {
        if (screen == null)
        {
            screen = new Texture(picture) { Name = $"film on {Name}", IsMoving = true };
            Get<RawImage>()?.Texture = screen;
            if (Get<Renderer>() is { } renderer)
            {
                renderer.Material.Texture = screen;
            }
        }

        screen.Picture = picture;
    }

    private void StartSound()
    {
        if (Video?.Sound is not { } sound)
        {
            return;
        }

        if (Get<AudioSource>() is not { } source)
        {
            source = Object.Add<AudioSource>();
            source.SpaceBlend = Get<Renderer>() != null ? 1f : 0f;
        }

        source.Stop();
        source.PlaysInPause = PlaysInPause;
        source.Volume = Volume;
        source.Clip = sound;
        source.Play();
        source.PlayTime = time;
    }
}
