namespace Tarnwick.Game;

/// <summary>Slow motion of the whole world: the player's own, that of open wheels, and that of single moments.</summary>
public sealed class timeBullet : Component, IAnswersKeys, ISavedProgress
{
    /// <summary>Without it nobody slows time through this component, wheels neither.</summary>
    public bool timeBulletEnabled;

    /// <summary>How fast the world runs in the player's own slow motion.</summary>
    public float timeBulletTimeSpeed = 0.1f;

    /// <summary>Sounds keep their usual pitch. Otherwise they grow deeper with time.</summary>
    public bool restoreAudioPitch;

    /// <summary>
    /// Shown while a player's own slow motion lasts, to his friends whenever he slows their world, and in a place where time is slow.
    /// </summary>
    public SceneObject? slowMotionPicture;

    /// <summary>On that picture: which key ends it.</summary>
    public SceneObject? slowMotionKeys;
    public AudioSource? slowMotionSource;
    public AudioClip? slowDownSound;
    public AudioClip? speedUpSound;

    private readonly List<timeBullet> all = [];

    /// <summary>Who slows time through this player, the last to begin at the end: his speed counts.</summary>
    private readonly List<(object Who, float Speed)> slowing = [];
    private Routine? reactivating;
    private Routine? timed;

    /// <summary>He or a friend does.</summary>
    private bool isChosenByAnybody;
    private bool isWhereTimeIsSlow;

    public bool timeBulletActivated => slowing.Count > 0;

    /// <summary><see cref="disableTimeBullet"/> ended the player's own slow motion.</summary>
    public bool previouslyActivated { get; private set; }

    /// <summary>The speed that this player's world has by now, as far as it is up to him.</summary>
    public float timeBulletTime => slowing.Count > 0 ? slowing[^1].Speed : 1f;

    /// <summary>The player wants it: what else slows time for a while comes back to it.</summary>
    private bool isChosen => slowing.Exists(one => ReferenceEquals(one.Who, this));

    bool IAnswersKeys.isOn(string operation) => operation == nameof(inputActivateBulletTime) && isChosenByAnybody;

    /// <summary>
    /// Whoever slowed the world, each of its players can let it go again. Who lies dead doesn't take hold of it anew.
    /// </summary>
    public void inputActivateBulletTime()
    {
        if (!isChosen && isChosenByAnybody)
        {
            findAll().Find(static one => one.isChosen)?.activateTime();
        }
        else if (isChosen || !applyDamage.checkIfDead(Object))
        {
            activateTime();
        }
    }

    /// <summary>Begins or ends the player's own slow motion. Not while the game is paused.</summary>
    [ActsOnce]
    public void activateTime()
    {
        bool state = !isChosen;
        if (Time.Scale <= 0f || (state && !mayBegin(timeBulletTimeSpeed)))
        {
            return;
        }

        savedDeeds.count(this);
        choose(state);
        slowMotionSource.OrNull()?.PlayOnce(state ? slowDownSound : speedUpSound);
    }

    /// <summary>For levels: slow motion until the same is called with false. Components say who they are, see <see cref="slow"/>.</summary>
    public void setBulletTimeState(bool state, float timeScale)
    {
        if (state)
        {
            slow(nameof(setBulletTimeState), timeScale);
        }
        else
        {
            letGo(nameof(setBulletTimeState));
        }
    }

    /// <summary>
    /// For wheels and moments, until <see cref="letGo"/>. Time never stands still by it: nothing could set it going again.
    /// </summary>
    internal void slow(object who, float speed)
    {
        if (mayBegin(speed))
        {
            slowing.RemoveAll(one => one.Who.Equals(who));
            slowing.Add((who, speed));
            tell();
        }
    }

    internal void letGo(object who)
    {
        if (slowing.RemoveAll(one => one.Who.Equals(who)) > 0)
        {
            tell();
        }
    }

    /// <summary>Ends all slow motion. <see cref="reActivateTime"/> brings back the player's own.</summary>
    public void disableTimeBullet()
    {
        if (timeBulletActivated)
        {
            previouslyActivated = isChosen;
            slowing.Clear();
            tell();
        }
    }

    /// <summary>Ends slow motion for good.</summary>
    public void disableTimeBulletTotally()
    {
        disableTimeBullet();
        previouslyActivated = false;
    }

    /// <summary>Brings back what <see cref="disableTimeBullet"/> ended.</summary>
    public void reActivateTime()
    {
        if (previouslyActivated)
        {
            previouslyActivated = false;
            StopRoutine(reactivating);
            reactivating = StartRoutine(reactivate());
        }
    }

    /// <summary>Slow motion for so many seconds of the player's time, however slow he makes the world meanwhile.</summary>
    public void activateTimeBulletXSeconds(float timeBulletDuration, float timeScale)
    {
        if (timeScale > 0f && !Scene.IsReplay)
        {
            StopRoutine(timed);
            timed = StartRoutine(slowFor(timeBulletDuration, timeScale));
        }
    }

    /// <summary>The place where he is slows the world.</summary>
    internal void showPlace(bool state)
    {
        isWhereTimeIsSlow = state;
        showToAll();
    }

    public void changeAudioPitch() => tell();

    void ISavedProgress.write(savedValues kept)
    {
        if (isChosen)
        {
            kept.put("slow", true);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept) => choose(kept.isTrue("slow") && savedProgress.isSameMoment(Scene));

    protected override void OnCreate() => savedProgress.restore(this);

    /// <summary>Nobody else could end it.</summary>
    protected override void OnDestroy()
    {
        slowing.Clear();
        tell();
    }

    private bool mayBegin(float speed) => timeBulletEnabled && speed > 0f && Time.Scale > 0f;

    private IEnumerator<Wait> reactivate()
    {
        yield return Wait.Seconds(0.001f);
        if (!timeBulletActivated)
        {
            choose(true);
        }
    }

    private IEnumerator<Wait> slowFor(float seconds, float timeScale)
    {
        slow(nameof(slowFor), timeScale);
        for (float left = seconds; left > 0f; left -= Time.RealDelta)
        {
            yield return Wait.NextFrame;
        }

        letGo(nameof(slowFor));
    }

    private void choose(bool state)
    {
        if (state)
        {
            slow(this, timeBulletTimeSpeed);
        }
        else
        {
            letGo(this);
        }
    }

    private void tell()
    {
        if (timeBulletActivated)
        {
            worldSpeed.slow(this, timeBulletTime, restoreAudioPitch);
        }
        else
        {
            worldSpeed.letGo(this);
        }

        showToAll();
    }

    /// <summary>Whoever leaps sees why the world is slow; his friend would wonder.</summary>
    private void showToAll()
    {
        bool isAnyChosen = findAll().Exists(static one => one.isChosen);
        bool isSlow = all.Exists(static one => one.timeBulletActivated);
        foreach (timeBullet one in all)
        {
            one.isChosenByAnybody = isAnyChosen;
            one.slowMotionPicture.OrNull()?.SetActive(
                isAnyChosen || one.isWhereTimeIsSlow || (isSlow && !one.timeBulletActivated));
            one.slowMotionKeys.OrNull()?.SetActive(isAnyChosen);
        }
    }

    private List<timeBullet> findAll()
    {
        all.Clear();
        Scene.FindAll(all);
        return all;
    }
}
