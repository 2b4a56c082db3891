namespace Tarnwick.Game;

/// <summary>
/// Brings a player's eyes and a device together for as long as it is used. Meanwhile the player stands still, and afterwards has back
/// whatever was taken, also after a death or when the device is gone.
/// </summary>
public abstract class deviceMover : Component
{
    /// <summary>Glides there, and doesn't jump.</summary>
    public bool smoothCameraMovement = true;

    /// <summary>Ways a second: 2 takes half a second.</summary>
    public float cameraMovementSpeed = 2f;

    /// <summary>The player doesn't see his own body, which would stand in the picture.</summary>
    public bool disablePlayerMeshGameObject = true;
    public bool keepWeaponsIfCarrying = true;
    public bool drawWeaponsIfPreviouslyCarrying = true;
    public bool keepOnlyIfPlayerIsOnFirstPerson;

    /// <summary>Tells the player what the keys do now, as long as the use lasts.</summary>
    public string actionScreenName = "Use Device";

    /// <summary>Null once everything is where it belongs.</summary>
    private Routine? glide;
    private bool previouslyUsingGrabObjectsCursor;
    private bool previouslyIconButtonActive;

    public bool deviceEnabled { get; private protected set; }

    /// <summary>Whoever looks at it as a loaded game begins did so before.</summary>
    private protected bool glides => smoothCameraMovement && !Scene.Animation.IsSettling;

    private protected playerController? character { get; private set; }

    private protected usingDevicesSystem? devices { get; private set; }

    private protected playerWeaponsManager? weapons { get; private set; }

    private protected playerCamera? rig => character.OrNull()?.playerCameraManager.OrNull();

    private protected Camera? view => rig.OrNull()?.mainCamera.OrNull();

    private grabObjects? hands => character.OrNull()?.Get<grabObjects>();

    public void setCurrentPlayer(SceneObject player)
    {
        if (glide != null && !deviceEnabled && character.OrNull()?.Object != player)
        {
            // Whoever had it before gets back at once what was still on its way.
            finishAtOnce();
        }

        character = player.Get<playerController>();
        devices = player.Get<usingDevicesSystem>();
        weapons = player.Get<playerWeaponsManager>();
    }

    /// <summary>True when the use begins, false when it ends.</summary>
    public abstract void moveCamera(bool state);

    protected override void OnFrame()
    {
        if (deviceEnabled && !character.IsAlive())
        {
            endUse();
        }
    }

    protected override void OnDisable()
    {
        bool isUnderWay = deviceEnabled || glide != null;
        if (deviceEnabled)
        {
            endUse();
        }

        if (isUnderWay)
        {
            finishAtOnce();
        }
    }

    /// <summary>Whatever still glides is where it belongs.</summary>
    private protected abstract void finishAtOnce();

    /// <summary>The player pressed Escape, or can't go on.</summary>
    private protected virtual void cancel() => endUse();

    /// <summary>Ends the use from the device's side.</summary>
    private protected void endUse()
    {
        if (Get<electronicDevice>() is { usingDevice: true } adapter)
        {
            adapter.setDeviceState(false);
        }

        if (deviceEnabled)
        {
            moveCamera(false);
        }
    }

    private protected void holdPlayer(claims what)
    {
        character.OrNull()?.stopRun();
        bool keepsWeapon = !keepWeaponsIfCarrying || (keepOnlyIfPlayerIsOnFirstPerson && rig.OrNull()?.firstPersonActive != true);
        what &= keepsWeapon ? ~claims.emptyHands : ~claims.none;
        character.OrNull()?.occupy(this, what, interrupt: cancel);
        character.OrNull()?.presence.stepAside(disablePlayerMeshGameObject);
        character.OrNull()?.Get<footStepManager>()?.enableOrDisableFootStepsComponents(false);
    }

    private protected void releasePlayer(float secondsToFootSteps)
    {
        character.OrNull()?.release(this);
        character.OrNull()?.presence.stepAside(false);
        if (!drawWeaponsIfPreviouslyCarrying)
        {
            character.OrNull()?.hands.stayEmpty();
        }

        footStepManager? feet = character.OrNull()?.Get<footStepManager>();
        if (secondsToFootSteps > 0f)
        {
            feet?.enableOrDisableFootStepsWithDelay(true, secondsToFootSteps);
        }
        else
        {
            feet?.enableOrDisableFootStepsComponents(true);
        }
    }

    private protected void showKeys(bool state) =>
        character.OrNull()?.playerInput.OrNull()?.explain(this, actionScreenName, state);

    private protected void hidePrompt()
    {
        previouslyIconButtonActive = devices.OrNull()?.iconButtonCanBeShown ?? false;
        devices.OrNull()?.setIconButtonCanBeShownState(false);
        previouslyUsingGrabObjectsCursor = hands.OrNull()?.grabObjectCursorState() ?? false;
        hands.OrNull()?.enableOrDisableGrabObjectCursor(false);
    }

    private protected void showPrompt()
    {
        hands.OrNull()?.enableOrDisableGrabObjectCursor(previouslyUsingGrabObjectsCursor);
        devices.OrNull()?.setIconButtonCanBeShownState(previouslyIconButtonActive);
        devices.OrNull()?.checkIfRemoveDeviceFromList();
    }

    private protected void stopGlide()
    {
        StopRoutine(glide);
        glide = null;
    }

    private protected void startGlide(IEnumerator<Wait> steps)
    {
        stopGlide();
        glide = StartRoutine(steps);
    }
}
