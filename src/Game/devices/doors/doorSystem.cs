namespace Tarnwick.Game;

/// <summary>
/// A door of one or more leaves that slide, swing or play a clip. It opens for whoever comes near, for a button, a panel or a shot, as
/// <see cref="doorTypeInfo"/> says. A leaf that meets somebody turns back, and tries again later.
/// </summary>
[Order(-30)]
public sealed partial class doorSystem : Zone<Collider>, IServesOnePlayer, ISavedProgress
{
    /// <summary>Those whom the trigger on this object notices.</summary>
    [NameOf<TagName>] public List<string> tagListToOpen = [];
    public AudioClip? openSound;
    public AudioClip? closeSound;

    /// <summary>A player came to it, and it doesn't open.</summary>
    public AudioClip? lockedSound;
    public doorType doorTypeInfo;

    /// <summary>How it stands at the start, and then how it last stood still.</summary>
    public doorCurrentState doorState;

    /// <summary>The panel that belongs to it.</summary>
    public SceneObject? hologram;
    public bool closeAfterTime;

    /// <summary>Seconds that it stays open.</summary>
    public float timeToClose;
    public bool useEventOnOpenAndClose;
    [SwitchedBy(nameof(useEventOnOpenAndClose))] public SceneEvent openEvent = new();
    [SwitchedBy(nameof(useEventOnOpenAndClose))] public SceneEvent closeEvent = new();

    /// <summary>When somebody first comes to it.</summary>
    public bool useEventOnDoorFound;
    [SwitchedBy(nameof(useEventOnDoorFound))] public SceneEvent eventOnLockedDoorFound = new();
    [SwitchedBy(nameof(useEventOnDoorFound))] public SceneEvent eventOnUnlockedDoorFound = new();

    [Part] internal readonly doorLeaves leaves = new();
    [Part] internal readonly doorLock bolt = new();
    [Part] internal readonly doorPassers passers = new();
    [Part] internal readonly doorMemory memory = new();

    /// <summary>Seconds until a door tries again that somebody was in the way of.</summary>
    private const float Patience = 1.5f;

    private AudioSource? soundSource;
    private deviceStringAction? deviceStringActionManager;
    private bool opens;
    private bool shallBeOpen;

    /// <summary>In the saved game somebody stood there, who may be elsewhere now.</summary>
    private bool closesSoon;

    private double stoodStillAt;
    private bool disableDoorOpenCloseAction;

    public enum doorType
    {
        trigger = 0,
        button = 1,
        hologram = 2,
        shoot = 3,
    }

    public enum doorCurrentState
    {
        closed = 0,
        opened = 1,
    }

    public bool moving { get; private set; }

    internal hologramDoor? panel { get; private set; }

    /// <summary>Who last came near: the door swings away from him.</summary>
    internal Transform? currentPlayerTransform { get; private set; }

    [ActsOnce]
    public void openDoors() => ask(toOpen: true);

    [ActsOnce]
    public void closeDoors() => ask(toOpen: false);

    [ActsOnce]
    public void changeDoorsStateByButton()
    {
        if (disableDoorOpenCloseAction || moving)
        {
            return;
        }

        if (doorState == doorCurrentState.opened)
        {
            closeDoors();
        }
        else
        {
            openDoors();
        }
    }

    /// <summary>While set, it stays as it is.</summary>
    public void setEnableDisableDoorOpenCloseActionValue(bool state)
    {
        disableDoorOpenCloseAction = state;
        openForVisitors();
    }

    public bool isDisableDoorOpenCloseActionActive() => disableDoorOpenCloseAction;

    public bool doorIsMoving() => moving;

    public bool isDoorOpened() => doorState == doorCurrentState.opened && !moving;

    public bool isDoorClosed() => doorState == doorCurrentState.closed && !moving;

    /// <summary>The state changes when the motion ends: this is true while an open door closes.</summary>
    public bool isDoorOpening() => doorState == doorCurrentState.opened && moving;

    /// <summary>True while a closed door opens.</summary>
    public bool isDoorClosing() => doorState == doorCurrentState.closed && moving;

    /// <summary>Something hit a door that opens to shots. More shots keep it open.</summary>
    public void doorsShooted(SceneObject projectile)
    {
        if (doorTypeInfo != doorType.shoot || projectile.Get<projectileSystem>() == null)
        {
            return;
        }

        if (isDoorOpened())
        {
            stoodStillAt = Time.Now;
        }
        else if (isDoorOpening() || isDoorClosed())
        {
            openDoors();
        }
    }

    [ActsOnce]
    public void setDeviceStringActionState(bool state) => deviceStringActionManager.OrNull()?.changeActionName(state);

    [ActsOnce]
    public void playSound(AudioClip? clip) => soundSource.OrNull()?.PlayOnce(clip);

    public bool checkIfTagCanOpen(string tag) => tagListToOpen.Contains(tag);

    /// <summary>While it wants a key, its lock is what one uses.</summary>
    bool IServesOnePlayer.isTakenFrom(SceneObject character) => bolt.wantsKey;

    void ISavedProgress.write(savedValues kept) => memory.write(kept);

    void ISavedProgress.read(savedValues kept) => memory.read(kept);

    /// <summary>Somebody may stand in its way.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (leaves.read(kept))
        {
            (moving, opens) = (true, kept.isTrue("open"));
            doorState = opens ? doorCurrentState.closed : doorCurrentState.opened;
        }
    }

    /// <summary>Lifts and levers open it, too.</summary>
    protected override string? FindGap(NameScope level) => null;

    protected override void OnCreate()
    {
        savedProgress.restore(this);
        soundSource = Get<AudioSource>();
        deviceStringActionManager = Get<deviceStringAction>();
        panel = hologram.OrNull()?.Get<hologramDoor>();
        bolt.begin();
    }

    protected override void OnStart()
    {
        passers.begin();
        leaves.rememberClosed();
        if (doorState == doorCurrentState.opened)
        {
            shallBeOpen = !closesSoon;
            leaves.standOpen();
            setDeviceStringActionState(true);
        }
    }

    protected override void OnStep()
    {
        if (!moving)
        {
            return;
        }

        switch (leaves.move(closes: !opens))
        {
            case doorProgress.arrived:
                setDoorState();
                break;
            case doorProgress.hindered:
                begin(!opens);
                break;
        }
    }

    protected override void OnFrame()
    {
        passers.update();
        if (moving || disableDoorOpenCloseAction)
        {
            return;
        }

        // A locked one, too, has still to close.
        bool isOpen = doorState == doorCurrentState.opened;
        if (isOpen != shallBeOpen && Time.Now > stoodStillAt + Patience && (shallBeOpen ? !bolt.locked : bolt.locked || Inside.Length == 0))
        {
            begin(shallBeOpen);
        }
        else if (isOpen && closeAfterTime && Time.Now > stoodStillAt + timeToClose && !(opensByItself && Inside.Length > 0))
        {
            closeDoors();
        }
    }

    protected override Collider? Identify(Collider other) => checkIfTagCanOpen(other.Tag) ? other : null;

    protected override void OnEntered(Collider who)
    {
        currentPlayerTransform = who.Transform;
        openForVisitors();
        if (doorTypeInfo == doorType.trigger && bolt.locked && who.Tag == "Player" && isDoorClosed())
        {
            playSound(lockedSound);
        }

        if (useEventOnDoorFound && !memory.wasFound)
        {
            memory.tell(bolt.locked ? doorNews.foundLocked : doorNews.foundUnlocked);
        }
    }

    /// <summary>The door stays open for those who are still there.</summary>
    protected override void OnEmptied()
    {
        if (doorTypeInfo == doorType.trigger || (doorTypeInfo != doorType.button && doorState == doorCurrentState.opened))
        {
            closeDoors();
        }
    }

    /// <summary>Whoever stands before it has no other way to open it.</summary>
    private bool opensByItself => doorTypeInfo == doorType.trigger
        || (doorTypeInfo == doorType.hologram && panel.OrNull()?.openOnTrigger == true);

    /// <summary>Open, or about to be.</summary>
    internal bool willBeOpen => moving ? opens : doorState == doorCurrentState.opened;

    /// <summary>Also when nobody is there.</summary>
    internal bool staysOpen => shallBeOpen && (doorTypeInfo == doorType.button || Inside.Length == 0);

    /// <summary>A loaded game finds it as it stood.</summary>
    internal void beginAs(bool isOpen, bool staysOpen)
    {
        doorState = isOpen ? doorCurrentState.opened : doorCurrentState.closed;
        closesSoon = !staysOpen;
    }

    /// <summary>The door opens for whoever is there, also if he came before it could.</summary>
    internal void openForVisitors()
    {
        if (Inside.Length == 0)
        {
            return;
        }

        if (doorTypeInfo == doorType.trigger && (doorState == doorCurrentState.closed || moving))
        {
            openDoors();
        }
        else if (doorTypeInfo == doorType.hologram && panel.OrNull() is { openOnTrigger: true } light)
        {
            // It takes its time, and tells others.
            light.openCurrentDoor();
        }
    }

    /// <summary>Who comes while it swings out of somebody else's way doesn't turn it round.</summary>
    private void ask(bool toOpen)
    {
        if (disableDoorOpenCloseAction || bolt.locked)
        {
            return;
        }

        shallBeOpen = toOpen;
        if (!moving || opens != toOpen)
        {
            begin(toOpen);
        }
    }

    private void begin(bool opens)
    {
        this.opens = opens;
        moving = true;
        setDeviceStringActionState(opens);
        leaves.aim(opens);
        playSound(opens ? openSound : closeSound);
        memory.tell(opens ? doorNews.opened : doorNews.closed);
        if (opens && Scene.IsReplay)
        {
            leaves.standOpen();
            setDoorState();
        }
    }

    private void setDoorState()
    {
        doorState = opens ? doorCurrentState.opened : doorCurrentState.closed;
        stoodStillAt = Time.Now;
        moving = false;
    }
}
