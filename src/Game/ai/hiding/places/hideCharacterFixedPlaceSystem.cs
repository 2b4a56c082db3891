namespace Tarnwick.Game;

/// <summary>
/// A locker to hide in. Whoever uses it can't be seen or touched, and looks out through the device's own camera. Nobody hides before the
/// eyes of somebody who is after him.
/// </summary>
public sealed partial class hideCharacterFixedPlaceSystem : Component, ISavedProgress
{
    /// <summary>The camera, which looks up and down.</summary>
    public Transform? cameraTransform;

    /// <summary>The place holds the camera, turns to the sides and shifts.</summary>
    public Transform? pivotTransform;

    /// <summary>What hangs before the eyes of whoever hides, such as slats. Nobody else sees it.</summary>
    public SceneObject? beforeTheEyes;
    public SceneEvent hidenEvent = new();
    [Ends(nameof(hidenEvent), mayGoOn: true)] public SceneEvent visbleEvent = new();
    public float hideEventDelay;
    public float visibleEventDelay;

    public bool useMessageWhenUnableToHide;
    public string unableToHideMessage = "";
    public float showMessageTime;

    [Part] internal readonly hidingCharacterHold who = new();
    [Part] internal readonly hidingLook look = new();
    [Part] internal readonly hidingShift shift = new();
    [Part] internal readonly hidingZoom zoom = new();

    private electronicDevice? electronicDeviceManager;
    private moveCameraToDevice? moveCameraManager;
    private Routine? telling;
    private bool currentPlayerCameraIsFree;

    public bool hidingCharacter { get; private set; }

    /// <summary>Somebody is after the character; it can't hide.</summary>
    [BeginsAnew("who was there last")] public bool characterIsDetected { get; private set; }

    /// <summary>The view is the player's to move.</summary>
    internal bool isSteered => hidingCharacter && moveCameraManager.OrNull()?.movingCamera != true;

    /// <summary>Gets in or out.</summary>
    [ActsOnce]
    public void enableOrDisableHideState()
    {
        if (characterIsDetected || !IsRunning || (!hidingCharacter && !takeUser()))
        {
            return;
        }

        hidingCharacter = !hidingCharacter;
        currentPlayerCameraIsFree = who.rig.OrNull()?.isCameraTypeFree() ?? false;
        if (currentPlayerCameraIsFree)
        {
            zoom.begin(hidingCharacter);
        }

        who.hide(hidingCharacter);
        resetCameraInputValues();
        StopRoutine(telling);
        telling = StartRoutine(tell(hidingCharacter));
    }

    /// <summary>Closes the place to whom somebody is after, and opens it again.</summary>
    [ActsOnce]
    public void checkIfDetected()
    {
        if (!hidingCharacter && takeUser())
        {
            characterIsDetected = who.isDetected;
            electronicDeviceManager.OrNull()?.setDeviceCanBeUsedState(!characterIsDetected);
        }
    }

    [ActsOnce]
    public void showUnableToHideMessage()
    {
        if (useMessageWhenUnableToHide)
        {
            who.tell(unableToHideMessage, showMessageTime);
        }
    }

    public void inputResetCameraTransform()
    {
        if (isSteered)
        {
            changeResetCameraTransfrom();
        }
    }

    /// <summary>The view returns by itself, or no longer does.</summary>
    [ActsOnce]
    public void changeResetCameraTransfrom()
    {
        look.rest.toggle();
        shift.rest.toggle();
    }

    public void resetCameraInputValues()
    {
        look.reset();
        shift.reset();
    }

    void ISavedProgress.write(savedValues kept)
    {
        kept.put("look rests", look.rest.isArmed);
        kept.put("shift rests", shift.rest.isArmed);
        if (hidingCharacter)
        {
            kept.put("hides", who.currentPlayer);
        }
    }

    void ISavedProgress.read(savedValues kept) =>
        (look.rest.isArmed, shift.rest.isArmed) = (kept.isTrue("look rests"), kept.isTrue("shift rests"));

    /// <summary>In the loaded game he stands before it, perhaps before whoever he hid from, and gets in again at once.</summary>
    void ISavedProgress.tellAgain(savedValues kept) =>
        savedDeeds.endAfterLoading(this, () => savedDeeds.endAfterLoading(
            this, () => electronicDeviceManager.OrNull()?.useAgain(kept.thing("hides", Scene))));

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        electronicDeviceManager = Get<electronicDevice>();
        moveCameraManager = Get<moveCameraToDevice>();
        if (!cameraTransform.IsAlive() || !pivotTransform.IsAlive())
        {
            Scene.Log.Error($"{Object.Path}: hideCharacterFixedPlaceSystem needs a camera and its pivot");
            Enabled = false;
            return;
        }

        look.prepare();
        shift.prepare();
    }

    protected override void OnFrame()
    {
        if (characterIsDetected && electronicDeviceManager is { visitors.isAnybodyThere: false } door)
        {
            // It was closed to him alone, and he has gone.
            characterIsDetected = false;
            door.setDeviceCanBeUsedState(true);
        }

        // Behind the pause menu the mouse goes to a button, not to the guard.
        if (isSteered && currentPlayerCameraIsFree && Time.Scale > 0f && who.input is { } input)
        {
            look.turn(input);
            shift.move(input.getPlayerMovementAxis("keys"));
            zoom.change();
        }
    }

    /// <summary>Who still hides in a place that vanishes stands before it.</summary>
    protected override void OnDisable()
    {
        if (hidingCharacter)
        {
            hidingCharacter = false;
            if (currentPlayerCameraIsFree)
            {
                zoom.begin(hides: false);
            }

            who.hide(false);
        }
    }

    private bool takeUser()
    {
        if (electronicDeviceManager.OrNull()?.getCurrentPlayer() is { } user)
        {
            who.setCurrentPlayer(user);
        }

        return who.currentPlayer.IsAlive();
    }

    private IEnumerator<Wait> tell(bool hides)
    {
        yield return Wait.Seconds(hidenEvent.IsKnown ? 0f : hides ? hideEventDelay : visibleEventDelay);
        (hides ? hidenEvent : visbleEvent).Raise();
    }
}
