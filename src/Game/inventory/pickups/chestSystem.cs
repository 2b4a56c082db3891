namespace Tarnwick.Game;

/// <summary>
/// A chest of pickups: opened by use, and refilled when it is empty if it is rechargeable. Its first child holds nothing but pickups.
/// </summary>
public sealed partial class chestSystem : Component, ISavedProgress
{
    public bool rachargeable;

    /// <summary>Seconds from the last thing taken until the chest closes.</summary>
    public float timeOpenedAfterEmtpy;

    /// <summary>Seconds from then until it can be opened again.</summary>
    public float refilledTime;
    public string openAnimationName = "";
    public AudioClip? openSound;
    public AudioClip? closeSound;
    public bool isLocked;

    /// <summary>Unlocking opens it at once.</summary>
    public bool openWhenUnlocked;

    [Part] internal readonly chestContent content = new();

    private ClipPlayer? lid;
    private Collider? mainCollider;
    private bool isRefilling;

    /// <summary>Nobody needs to look into it any more.</summary>
    private bool isDone;

    public bool opened { get; private set; }

    public void activateDevice()
    {
        if (opened || isRefilling || isLocked || lid.OrNull()?.IsPlaying(openAnimationName) == true)
        {
            return;
        }

        opened = true;
        lid.OrNull()?.PlayForward(openAnimationName);
        Get<AudioSource>()?.PlayOnce(openSound);
        offer(false);
        content.createObjects();
    }

    public void unlockChest() => setLockedState(false);

    public void setLockedState(bool state)
    {
        isLocked = state;
        offer(!state && !opened && !isRefilling);
        if (!state && openWhenUnlocked)
        {
            activateDevice();
        }

        if (!isDone)
        {
            Get<mapObjectInformation>()?.addMapObject(state ? "Locked Chest" : "Chest");
        }
    }

    protected override (string Field, string Text)? FindOversight() => content.findMissing() is { } text ? ("chestPickUpList", text) : null;

    void ISavedProgress.write(savedValues kept)
    {
        kept.put("opened", opened);
        kept.put("refilling", isRefilling);
        content.write(kept);
    }

    void ISavedProgress.read(savedValues kept) => content.readChance(kept);

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (kept.isTrue("opened"))
        {
            isLocked = false;
            Get<mapObjectInformation>()?.changeKind("Chest");
            activateDevice();
            content.takeOutAgain(kept);
        }
        else if (kept.isTrue("refilling"))
        {
            isLocked = false;
            lid.OrNull()?.PlayForward(openAnimationName);
            beginRefill();
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        lid = Get<ClipPlayer>();
        mainCollider = Get<Collider>();
        content.start();
        offer(!isLocked);
    }

    /// <summary>Switched off, it forgot that it was filling up.</summary>
    protected override void OnEnable()
    {
        if (isRefilling)
        {
            StartRoutine(refill());
        }
    }

    protected override void OnFrame()
    {
        if (!opened || !content.isEmpty)
        {
            return;
        }

        if (rachargeable)
        {
            opened = false;
            content.forget();
            beginRefill();
        }
        else if (!isDone)
        {
            isDone = true;
            Get<mapObjectInformation>()?.removeMapObject();
        }
    }

    private void beginRefill()
    {
        isRefilling = true;
        offer(false);
        StartRoutine(refill());
    }

    /// <summary>Without its collider it is in nobody's reach. Whoever still stands here when it comes back can use it at once.</summary>
    private void offer(bool state) => mainCollider.OrNull()?.Enabled = state;

    private IEnumerator<Wait> refill()
    {
        yield return Wait.Seconds(timeOpenedAfterEmtpy);
        lid.OrNull()?.PlayBackward(openAnimationName);
        Get<AudioSource>()?.PlayOnce(closeSound);
        yield return Wait.Seconds((lid.OrNull()?.GetLength(openAnimationName) ?? 0f) + refilledTime);
        isRefilling = false;
        offer(!isLocked);
    }
}
