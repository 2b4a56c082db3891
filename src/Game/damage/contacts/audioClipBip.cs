namespace Tarnwick.Game;

/// <summary>Beeps ever faster and higher, as before an explosion. Once it has ended it never beeps again.</summary>
public sealed class audioClipBip : Component, ISavedProgress
{
    /// <summary>A beep can't follow sooner than after this many seconds.</summary>
    private const float ShortestGap = 0.1f;

    private AudioSource? mainAudioSource;
    private float originalPlayRate;
    private double totalTimePlayed;
    private double lastTimePlayed;
    private bool audioPlayed;

    /// <summary>Seconds in all.</summary>
    public float playTime;

    /// <summary>Seconds to the next beep.</summary>
    public float playRate;

    /// <summary>Pitch that each beep adds.</summary>
    public float increasePitchSpeed;

    /// <summary>Seconds by which each beep shortens the gap.</summary>
    public float increasePlayRateSpeed;
    public AudioClip? soundClip;
    public bool playBipAtStart = true;

    public bool bipActivated { get; private set; }

    /// <summary>Begins, or goes on for so many seconds from now.</summary>
    [ActsOnce]
    public void increasePlayTime(float extraTime)
    {
        totalTimePlayed = Time.Now;
        playTime = extraTime;
        bipActivated = true;
    }

    [ActsOnce]
    public void disableBip()
    {
        bipActivated = false;
        mainAudioSource.OrNull()?.Pitch = 1f;
        lastTimePlayed = 0f;
        playRate = originalPlayRate;
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (audioPlayed)
        {
            kept.put("has ended", true);
        }

        if ((playBipAtStart || bipActivated) && mainAudioSource.IsAlive())
        {
            kept.put("told to beep", bipActivated);
            kept.put("seconds", playTime);
            kept.put("beeped for", Time.Since(totalTimePlayed));
            kept.put("gap", playRate);
            kept.put("pitch", mainAudioSource.Pitch);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        audioPlayed = kept.isTrue("has ended");
        if (kept.has("gap"))
        {
            bipActivated = kept.isTrue("told to beep");
            playTime = kept.number("seconds");
            totalTimePlayed = Time.Now - kept.number("beeped for");
            playRate = kept.number("gap");
            Get<AudioSource>()?.Pitch = kept.number("pitch");
        }
    }

    protected override void OnCreate()
    {
        totalTimePlayed = Time.Now;
        originalPlayRate = playRate;
        savedProgress.restore(this);
    }

    protected override void OnStart() => mainAudioSource = Get<AudioSource>();

    protected override void OnFrame()
    {
        if (audioPlayed || !mainAudioSource.IsAlive() || !(bipActivated || playBipAtStart))
        {
            return;
        }

        if (Time.Now > lastTimePlayed + playRate)
        {
            lastTimePlayed = Time.Now;
            mainAudioSource.Pitch += increasePitchSpeed;
            mainAudioSource.PlayOnce(soundClip);
            playRate = playRate - increasePlayRateSpeed is > 1e-4f and var next ? next : ShortestGap;
        }

        audioPlayed = Time.Now > totalTimePlayed + playTime;
    }
}
