namespace Tarnwick.Game;

/// <summary>
/// A panel of light before a door. It says whether the door is locked, goes out when somebody uses it, opens the door, and is back when
/// the door has closed again.
/// </summary>
public sealed partial class hologramDoor : Zone<Collider>, IServesOnePlayer
{
    /// <summary>Has the <see cref="doorSystem"/>.</summary>
    public SceneObject? doorToOpen;
    public AudioClip? enterSound;
    public AudioClip? exitSound;
    public AudioClip? lockedSound;
    public AudioClip? openSound;

    /// <summary>Seconds from the use to the door's first move.</summary>
    public float openDelay;

    /// <summary>Walking up is enough.</summary>
    public bool openOnTrigger;

    /// <summary>Those whom the trigger on this object notices.</summary>
    [NameOf<TagName>] public List<string> tagListToOpen = [];
    public bool useEventOnOpen;
    public SceneEvent eventOnOpen = new();

    [Part] internal readonly hologramLook look = new();
    [Part] internal readonly hologramMotion motion = new();

    private doorSystem? doorManager;
    private AudioSource? audioSource;
    private deviceStringAction? prompt;
    private bool isOffered = true;
    private bool inside;
    private bool opensSoon;

    /// <summary>And nobody has asked it to open.</summary>
    private bool isDoorShut => !opensSoon && doorManager.OrNull()?.isDoorClosed() == true;

    public bool doorLocked { get; private set; }

    [ActsOnce]
    public void activateDevice() => openCurrentDoor();

    /// <summary>The door knows in a saved game how it stands.</summary>
    [ActsOnce]
    public void openCurrentDoor()
    {
        if (doorLocked || !isDoorShut)
        {
            return;
        }

        playSound(openSound);
        opensSoon = true;
        due.after(this, openDelay, nameof(openDoor));
        if (useEventOnOpen)
        {
            eventOnOpen.Raise();
        }
    }

    /// <summary>The door stays shut after all, if it hasn't begun to open.</summary>
    public void stopOpening()
    {
        opensSoon = false;
        due.forget(this, nameof(openDoor));
    }

    /// <summary>For lifts: opens a closed door as if somebody came, and closes an open one.</summary>
    [ActsOnce]
    public void openHologramDoorByExternalInput()
    {
        if (doorManager.OrNull() is not { } door)
        {
            return;
        }

        if (door.doorState == doorSystem.doorCurrentState.closed)
        {
            come(opens: true);
        }

        if (door.doorState == doorSystem.doorCurrentState.opened)
        {
            exitingDoor();
            door.changeDoorsStateByButton();
        }
    }

    public void lockHologram() => setLocked(true);

    public void unlockHologram() => setLocked(false);

    public bool checkIfTagCanOpen(string tag) => tagListToOpen.Contains(tag);

    public void enteringDoor() => come(openOnTrigger);

    public void exitingDoor()
    {
        if (doorManager.OrNull()?.isDisableDoorOpenCloseActionActive() != false)
        {
            return;
        }

        look.showRegular();
        inside = false;
        motion.settle();
        if (isDoorShut)
        {
            playSound(exitSound);
        }
    }

    /// <summary>Without a prompt it doesn't stand before other things, either.</summary>
    bool IServesOnePlayer.isTakenFrom(SceneObject character) => !isOffered;

    protected override void OnStart()
    {
        doorManager = doorToOpen.OrNull()?.Get<doorSystem>();
        audioSource = Get<AudioSource>();
        prompt = Get<deviceStringAction>();
        if (doorManager == null)
        {
            Scene.Log.Error($"{Object.Path}: hologramDoor needs `doorToOpen`, an object with a doorSystem; it is switched off");
            Enabled = false;
            return;
        }

        doorLocked = doorManager.locked;
        look.begin(doorLocked);
        motion.begin();
        if (doorManager.isDoorOpened())
        {
            look.setHologramTransparencyAtOnce(true);
        }
    }

    /// <summary>Whoever asked it to open is gone, and asks again.</summary>
    protected override void OnDisable() => stopOpening();

    protected override void OnFrame()
    {
        offer(isDoorShut && !doorLocked);
        motion.update(inside);
        look.fade(fadesOut: !isDoorShut);
        look.update();
    }

    protected override Collider? Identify(Collider other) => checkIfTagCanOpen(other.Tag) ? other : null;

    protected override void OnEntered(Collider who) => enteringDoor();

    protected override void OnEmptied() => exitingDoor();

    private void come(bool opens)
    {
        look.showInside(!doorLocked);
        inside = true;
        if (!isDoorShut)
        {
            return;
        }

        playSound(doorLocked ? lockedSound : enterSound);
        if (!doorLocked && opens)
        {
            openCurrentDoor();
        }
    }

    internal void setLocked(bool state)
    {
        doorLocked = state;
        look.setLocked(state);
        if (inside)
        {
            look.showInside(!state);
        }
    }

    /// <summary>Whoever has nothing to open sees no prompt.</summary>
    private void offer(bool state)
    {
        if (state != isOffered)
        {
            isOffered = state;
            prompt.OrNull()?.setIconEnabledState(state);
        }
    }

    private void playSound(AudioClip? clip) => audioSource.OrNull()?.PlayOnce(clip);

    private void openDoor()
    {
        opensSoon = false;
        doorManager.OrNull()?.openDoors();
    }
}
