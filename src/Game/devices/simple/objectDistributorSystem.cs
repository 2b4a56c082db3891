/*
 * Gives out copies of `objectToSpawn` one at a time, with or without a limit. `spawnObject` takes
 * a unit off and `dispense` opens the lid, switches the collider off and makes the thing. Once
 * that leaves the trigger or ceases to exist, `giveAway` closes the lid, and `endClosing` waits
 * for the clip before it makes the distributor usable again or reports it empty. `objectSpawned`
 * blocks further requests in between. After loading, `OnTriggerEnter` takes the place of
 * `dispense` for a thing that still lay there.
 */
namespace Tarnwick.Game;

/// <summary>
/// Hands out one object after the other: the next when the last was taken away. Let the <see cref="electronicDevice"/> here call
/// <see cref="spawnObject"/>.
/// </summary>
public sealed class objectDistributorSystem : Component, ISavedProgress
{
    /// <summary>Seconds. A lid closes.</summary>
    private const float LookAgain = 0.05f;

    /// <summary>Off, it gives nothing, and says so to whoever asks.</summary>
    public bool distributorEnabled = true;
    public SceneObject? objectToSpawn;
    public bool useSpawnLimit;
    public int spawnLimit;
    public SceneEvent eventOnEmptyUnits = new();
    public bool useUnitsText;
    public TextLabel? unitsText;
    public Transform? positionToSpawn;

    /// <summary>The clip that the two events below play.</summary>
    public string animationName = "";
    public SceneEvent eventOnOpenDistributor = new();
    public SceneEvent eventOnCloseDistributor = new();

    /// <summary>Off while it can't be used.</summary>
    public Collider? mainCollider;
    public electronicDevice? electronicDeviceManager;
    public bool useEventOnObjectInstatiated;
    [SwitchedBy(nameof(useEventOnObjectInstatiated))] public SceneEvent<SceneObject> evenOnObjectInstantiated = new();
    public ClipPlayer? mainAnimation;

    private SceneObject? currentObjectSpawned;
    private bool objectSpawned;
    /// <summary>
    /// Null when no count was saved, which differs from 0: with a limit of 5, null starts at 5, but
    /// a saved 0 stays empty.
    /// </summary>
    private int? unitsLeft;

    /// <summary>In a loaded game the thing that it gave last is made anew, and comes into the trigger then.</summary>
    private bool isExpected;

    public int currentUnitsAmount { get; private set; }

    /// <summary>
    /// Without a limit it is never empty, although the count is 0 then.
    /// </summary>
    internal bool isEmpty => useSpawnLimit && currentUnitsAmount <= 0;

    [ActsOnce]
    public void spawnObject()
    {
        if (!distributorEnabled && electronicDeviceManager.OrNull() is { } desk)
        {
            desk.getCurrentPlayer()?.Get<usingDevicesSystem>()?.messages.refuse(desk.Object, "is out of order");
        }

        // Also guards `dispense`, which relies on `objectToSpawn` being alive. Nothing is taken
        // off the count when the request ends here.
        if (!distributorEnabled || objectSpawned || isEmpty || !objectToSpawn.IsAlive())
        {
            return;
        }

        if (useSpawnLimit)
        {
            currentUnitsAmount--;
            showUnits();
        }

        // A closing may still be pending from the last thing. Left alone, it would switch the
        // collider on again while the new one lies there.
        stopDistributorCoroutine();
        dispense();
    }

    public void stopDistributorCoroutine()
    {
        due.forget(this, nameof(evenOnObjectInstantiated));
        due.forget(this, nameof(endClosing));
    }

    public void removeDeviceFromList()
    {
        if (electronicDeviceManager.IsAlive())
        {
            electronicDeviceManager.getCurrentPlayer()
                ?.Get<usingDevicesSystem>()?.removeDeviceFromListExternalCall(electronicDeviceManager.Object);
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (useSpawnLimit)
        {
            kept.put("units", currentUnitsAmount);
        }

        // A thing that is gone but not yet noticed by `OnFrame` doesn't count, or a loaded game
        // would wait for it in vain.
        kept.put("lies there", objectSpawned && currentObjectSpawned.IsAlive());
    }

    void ISavedProgress.read(savedValues kept)
    {
        unitsLeft = kept.has("units") ? kept.whole("units") : null;
        isExpected = kept.isTrue("lies there");
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        // Before the last one is taken nobody has heard of it yet.
        if (isEmpty && !kept.isTrue("lies there"))
        {
            mainCollider.OrNull()?.Enabled = false;
        }
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        // Relies on `read` having filled `unitsLeft` before; the saved count wins over the limit
        // set in the level.
        currentUnitsAmount = useSpawnLimit ? unitsLeft ?? spawnLimit : 0;
        showUnits();
    }

    protected override void OnTriggerEnter(Collider other)
    {
        // A collider may sit on a part of the thing, so the object of its body is asked for first.
        SceneObject thing = other.Body.OrNull()?.Object ?? other.Object;
        // Only a thing made from the same template is adopted, and only once, so others that pass
        // through the trigger don't start the cycle.
        if (isExpected && objectToSpawn.IsAlive() && thing.Template is { } template && template == Scene.NameOfTemplate(objectToSpawn))
        {
            isExpected = false;
            objectSpawned = true;
            currentObjectSpawned = thing;
            mainCollider.OrNull()?.Enabled = false;
            eventOnOpenDistributor.Raise();
        }
    }

    protected override void OnTriggerExit(Collider other)
    {
        // Colliders on children of the thing count too; the first of them to leave is enough.
        if (objectSpawned && currentObjectSpawned != null && other.Transform.IsAtOrBelow(currentObjectSpawned.Transform))
        {
            giveAway();
        }
    }

    /// <summary>What was picked up on the spot never leaves the trigger.</summary>
    protected override void OnFrame()
    {
        // The flag is still set while its object is gone: that pair means it was taken without
        // leaving the trigger. `giveAway` clears the flag, so this happens once for each thing.
        if (objectSpawned && !currentObjectSpawned.IsAlive())
        {
            giveAway();
        }
    }

    private void giveAway()
    {
        currentObjectSpawned = null;
        objectSpawned = false;
        // Raised before `endClosing` is due, so that a clip started by this event is already
        // playing when it looks.
        eventOnCloseDistributor.Raise();
        due.after(this, 0f, nameof(endClosing));
    }

    private void showUnits()
    {
        if (useUnitsText)
        {
            unitsText.OrNull()?.Value = useSpawnLimit ? $"{currentUnitsAmount}" : "";
        }
    }

    private void dispense()
    {
        removeDeviceFromList();
        mainCollider.OrNull()?.Enabled = false;
        eventOnOpenDistributor.Raise();
        Transform place = positionToSpawn.OrNull() ?? Transform;
        currentObjectSpawned = madeThings.give(Object, objectToSpawn!, place.Position, place.Rotation);
        objectSpawned = true;
        if (useEventOnObjectInstatiated)
        {
            // The event goes out a moment later and carries the thing; another `spawnObject`
            // before then would cancel it.
            due.after(this, 0.01f, nameof(evenOnObjectInstantiated), currentObjectSpawned);
        }
    }

    private void endClosing()
    {
        // Asks again every 0.05 s while the clip plays. Without a player the comparison is false,
        // and closing ends right away.
        if (mainAnimation.OrNull()?.IsPlaying(animationName) == true)
        {
            due.after(this, LookAgain, nameof(endClosing));
            return;
        }

        // The last unit brings the count to 0 when it is given, but emptiness is told only here,
        // after it was taken and the lid has closed. The collider then stays off.
        mainCollider.OrNull()?.Enabled = !isEmpty;
        if (isEmpty)
        {
            savedDeeds.count(this);
            eventOnEmptyUnits.Raise();
            removeDeviceFromList();
        }
    }
}
