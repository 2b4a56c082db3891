namespace Tarnwick.Game;

/// <summary>Slow motion of the whole world: the player's own, that of open wheels, and that of single moments.</summary>
public sealed class timeBullet : Component, IAnswersKeys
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
    private Routine? reactivating;
    private Routine? timed;

    /// <summary>The player wants it: what else slows time for a while comes back to it.</summary>
    private bool isChosen;

    /// <summary>He or a friend does.</summary>
    private bool isChosenByAnybody;
    private bool isWhereTimeIsSlow;

    public bool timeBulletActivated { get; private set; }
    public bool previouslyActivated { get; private set; }

    /// <summary>The speed this component gave the world last.</summary>
    public float timeBulletTime { get; private set; } = 1f;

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
        if (!mayChange(state) || (state && timeBulletTimeSpeed <= 0f))
        {
            return;
        }

        choose(state);
        slowMotionSource.OrNull()?.PlayOnce(state ? slowDownSound : speedUpSound);
    }

    /// <summary>For wheels and moments. Time never stands still by it: nothing could set it going again.</summary>
    public void setBulletTimeState(bool state, float timeScale)
    {
        if (!mayChange(state) || timeScale <= 0f)
        {
            return;
        }

        if (!state && isChosen)
        {
            choose(true);
        }
        else
        {
            setSpeed(state, timeScale);
        }
    }

    /// <summary>
    /// Ends slow motion for a pause. The player's own comes back afterwards; wheels and moments end with what wanted them.
    /// </summary>
    public void disableTimeBullet()
    {
        if (timeBulletActivated)
        {
            previouslyActivated = isChosen;
            choose(false);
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

    /// <summary>Slow motion for so many seconds of the player's time.</summary>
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

    public void changeAudioPitch() => Scene.Audio.Speed = restoreAudioPitch ? 1f : slowest();

    /// <summary>Nobody else could end it.</summary>
    protected override void OnDestroy()
    {
        if (timeBulletActivated)
        {
            choose(false);
        }
    }

    /// <summary>Whoever may no longer slow time can still end what he began.</summary>
    private bool mayChange(bool state) => Time.Scale > 0f && (timeBulletEnabled || (timeBulletActivated && !state));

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
        setBulletTimeState(true, timeScale);
        yield return Wait.Seconds(seconds * timeScale);
        setBulletTimeState(false, 1f);
    }

    private void choose(bool state)
    {
        isChosen = state;
        setSpeed(state, state ? timeBulletTimeSpeed : 1f);
    }

    private void setSpeed(bool state, float speed)
    {
        timeBulletActivated = state;
        timeBulletTime = speed;
        worldSpeed.set(Scene, slowest());
        changeAudioPitch();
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

    private float slowest() => MathF.Min(timeBulletTime, slowestOf(Scene, all));

    /// <summary>Players share one world, which goes as slowly as any of them wants.</summary>
    /// <param name="found">Room for them.</param>
    internal static float slowestOf(Scene scene, List<timeBullet> found)
    {
        float speed = 1f;
        found.Clear();
        scene.FindAll(found);
        foreach (timeBullet one in found)
        {
            speed = one.timeBulletActivated ? MathF.Min(speed, one.timeBulletTime) : speed;
        }

        return speed;
    }
}
