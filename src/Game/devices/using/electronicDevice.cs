namespace Tarnwick.Game;

/// <summary>
/// Makes any object usable, in one of several ways. By itself its use begins when a player walks in. With
/// <see cref="useMoveCameraToDevice"/> or <see cref="useOnlyForTrigger"/> the use key begins and ends it, with
/// <see cref="useFreeInteraction"/> it ends when the last player leaves.
/// </summary>
public sealed partial class electronicDevice : Zone<Collider>, IServesOnePlayer, ISavedProgress
{
    /// <summary>Whoever walks in is handed to the other components here, by <see cref="functionToSetPlayer"/>.</summary>
    public bool useOnlyForTrigger;
    public string functionToSetPlayer = "";
    public bool useFreeInteraction;
    public bool useFreeInteractionEvent;

    /// <summary>Each further use while it is in use.</summary>
    public SceneEvent freeInteractionEvent = new();

    /// <summary>The use key begins and ends the use; movers on this object bring the camera here, or the object to the eyes.</summary>
    public bool useMoveCameraToDevice;

    /// <summary>Together with <see cref="useFreeInteraction"/>: leaving ends the use of a device with movers too.</summary>
    public bool disableDeviceWhenStopUsing;
    public bool stopUsingDeviceWhenUnlock;
    public bool disableAndRemoveDeviceWhenUnlock;

    /// <summary>Both when a use begins and when it ends.</summary>
    public SceneEvent functionToUseDevice = new();
    public SceneEvent unlockFunctionCall = new();
    public SceneEvent lockFunctionCall = new();
    public bool activateEventIfUnableToUseDevice;
    [SwitchedBy(nameof(activateEventIfUnableToUseDevice))] public SceneEvent unableToUseDeviceEvent = new();
    public bool useEventOnStartUsingDevice;
    public SceneEvent eventOnStartUsingDevice = new();
    public bool useEventOnStopUsingDevice;
    public SceneEvent eventOnStopUsingDevice = new();
    public bool deviceCanBeUsed = true;

    [Part] internal readonly deviceVisitors visitors = new();

    private moveCameraToDevice? cameraMovementManager;
    private moveDeviceToCamera? deviceMovementManager;

    /// <summary>It has opened what it guards: whoever comes back has nothing to do here.</summary>
    private bool isDone;

    [BeginsAnew("who uses it lets go of it")] public bool usingDevice { get; private set; }

    /// <summary>Whoever walks in first begins its use, and nobody else does.</summary>
    private bool beginsOnce => !useOnlyForTrigger && !useMoveCameraToDevice && !useFreeInteraction;

    /// <summary>Whoever is at it may leave, whatever has become of it meanwhile.</summary>
    private bool holdsUser => usingDevice && !useFreeInteraction
        && visitors.getCurrentPlayer()?.Get<playerController>() is { usingDevice: true };

    /// <summary>Whoever uses it sees nothing else.</summary>
    private bool hasOwnView => cameraMovementManager.OrNull() is { cameraMovementActive: true } || deviceMovementManager.IsAlive();

    [ActsOnce]
    public void activateDevice()
    {
        if (!deviceCanBeUsed && !holdsUser)
        {
            if (activateEventIfUnableToUseDevice)
            {
                unableToUseDeviceEvent.Raise();
            }
            else
            {
                visitors.getCurrentPlayer()?.Get<usingDevicesSystem>()?.messages.refuse(Object, "can't be used now");
            }

            return;
        }

        if (usingDevice && useFreeInteraction)
        {
            if (useFreeInteractionEvent)
            {
                freeInteractionEvent.Raise();
            }
        }
        else if (!usingDevice || useOnlyForTrigger || useMoveCameraToDevice)
        {
            setDeviceState(!usingDevice);
        }
    }

    /// <summary>What somebody switched on by using the device is off again when a loaded game has him before it.</summary>
    internal static bool isUsed(Component part) =>
        (part.Object.GetInParents<electronicDevice>() ?? part.Object.GetInChildren<electronicDevice>()) is { usingDevice: true };

    public void setCurrentUser(SceneObject player)
    {
        if (!usingDevice)
        {
            visitors.setPlayer(player);
        }
    }

    public void setDeviceState(bool state)
    {
        usingDevice = state;
        savedDeeds.count(this);
        if (useMoveCameraToDevice && !useOnlyForTrigger)
        {
            moveCamera(state);
        }

        tellUse(state);
    }

    private void tellUse(bool state)
    {
        functionToUseDevice.Raise();
        if (state ? useEventOnStartUsingDevice : useEventOnStopUsingDevice)
        {
            (state ? eventOnStartUsingDevice : eventOnStopUsingDevice).Raise();
        }
    }

    /// <summary>Both movers follow whether the device is in use.</summary>
    [ActsOnce]
    public void moveCamera(bool state)
    {
        cameraMovementManager.OrNull()?.moveCamera(usingDevice);
        deviceMovementManager.OrNull()?.moveCamera(usingDevice);
    }

    /// <summary>Without events and without moving anything.</summary>
    [ActsOnce]
    public void setUsingDeviceState(bool state) => usingDevice = state;

    public void setDeviceCanBeUsedState(bool state) => deviceCanBeUsed = state;

    public void unlockObject()
    {
        unlockFunctionCall.Raise();
        if (disableAndRemoveDeviceWhenUnlock)
        {
            isDone = true;
            visitors.removeDeviceFromList();
        }
    }

    public void lockObject()
    {
        isDone = false;
        visitors.offerAgain();
        lockFunctionCall.Raise();
    }

    public void stopUsindDevice()
    {
        if (stopUsingDeviceWhenUnlock && usingDevice)
        {
            setDeviceState(false);
        }
    }

    /// <summary>Lets the player use it once more, which ends the use.</summary>
    public void stopUseDeviceToPlayer() => visitors.getCurrentPlayer()?.Get<usingDevicesSystem>()?.useDevice();

    public void cancelUseElectronicDevice()
    {
        if (usingDevice)
        {
            activateDevice();
        }
    }

    bool IServesOnePlayer.isTakenFrom(SceneObject character) =>
        usingDevice
            ? visitors.getCurrentPlayer() is { } user && user != character
                && (user.Get<playerController>()?.usingDevice == true || user.Get<usingDevicesSystem>()?.use.dragged == Object)
            : isDone;

    string? IServesOnePlayer.saysWhenTaken => isDone ? null : deviceMessage.Busy;

    void ISavedProgress.write(savedValues kept)
    {
        if (usingDevice)
        {
            // What somebody switched on with the use key stays on when he walks off, unless he drags it along.
            bool isDragged = visitors.getCurrentPlayer()?.Get<usingDevicesSystem>()?.use.dragged == Object
                || Object.GetInParents<dragObjectSystem>() is { objectGrabbed: true };
            kept.put(beginsOnce || (useOnlyForTrigger && !holdsUser && !isDragged) ? "in use" : "let go", true);
            if (holdsUser && hasOwnView)
            {
                kept.put("user", visitors.getCurrentPlayer());
            }
        }
    }

    void ISavedProgress.read(savedValues kept) => usingDevice = kept.isTrue("in use");

    void ISavedProgress.tellAgain(savedValues kept)
    {
        if (kept.isTrue("let go"))
        {
            savedDeeds.letGoAfterLoading(this, () => tellUse(false));
            if (savedProgress.isSameMoment(Scene))
            {
                // A friend saved while he stood there, or his fingers did: he is at it again at once.
                savedDeeds.endAfterLoading(this, () => useAgain(kept.thing("user", Scene)));
            }
        }
        else
        {
            setDeviceState(usingDevice);
        }
    }

    /// <summary>Of two, one may not have come along.</summary>
    internal void useAgain(SceneObject? user)
    {
        if (!usingDevice)
        {
            user?.Get<usingDevicesSystem>()?.useCurrentDevice(Object);
        }
    }

    internal void handOver(SceneObject player)
    {
        cameraMovementManager.OrNull()?.setCurrentPlayer(player);
        deviceMovementManager.OrNull()?.setCurrentPlayer(player);
    }

    protected override void OnCreate()
    {
        cameraMovementManager = Get<moveCameraToDevice>();
        deviceMovementManager = Get<moveDeviceToCamera>();
        savedProgress.restore(this);
    }

    protected override void OnFrame()
    {
        if (usingDevice && useMoveCameraToDevice && visitors.hasLostUser)
        {
            setDeviceState(false);
        }

        visitors.stay();
    }

    protected override Collider? Identify(Collider other) => other.Tag == "Player" ? other : null;

    protected override void OnEntered(Collider who) => visitors.checkTriggerInfo(who, isEnter: true);

    protected override void OnLeft(Collider who) => visitors.checkTriggerInfo(who, isEnter: false);
}
