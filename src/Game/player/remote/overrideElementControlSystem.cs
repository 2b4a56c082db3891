namespace Tarnwick.Game;

/// <summary>
/// Lets a player take control of something else from afar: a crate, a robot, a vehicle. His own character stands still meanwhile, or is
/// gone and comes back beside it. The picture comes from there.
/// </summary>
[ActsOnce]
public sealed class overrideElementControlSystem : Component, ISavedProgress
{
    private const claims Taken = claims.control | claims.use | claims.camera | claims.view;
    private const claims Hidden = claims.body | claims.appearance | claims.touch | claims.hidden;

    /// <summary>Metres from where on a vehicle that was driven from afar is out of the player's reach.</summary>
    private const float BesideVehicle = 5f;

    /// <summary>Times the reach: whoever looks at something as far away as that is told why nothing happens.</summary>
    private const float FarthestWish = 5f;

    private const string Nothing = "Nothing there to control";

    private overrideInputManager? currentOverrideInputManager;
    private overrideCameraController? currentOverrideCameraController;
    private overrideController? currentOverrideController;
    private vehicleHUDManager? currentVehicleHUDManager;
    private SceneObject? currentOverrideControllerGameObject;
    private readonly standingRoom room = new();

    /// <summary>The level gave it to the player at its start, and he has never been anything else.</summary>
    private bool isFromStart;
    private savedValues? loaded;

    /// <summary>Looks for something along its z axis. Left out, the player's aim counts.</summary>
    public Transform? raycastPosition;
    public LayerMask layer;
    public float raycastDistance;
    public float raycastRadius = 0.3f;

    /// <summary>What carries one of these tags needs no <see cref="objectToOverrideSystem"/>.</summary>
    public bool useTagsToCheck;
    [NameOf<TagName>] public List<string> allowedTagsToControl = [];
    public bool hidePlayerWhileControlling;

    /// <summary>Afterwards the player stands where he was in control.</summary>
    public bool reapearCloseToControllerObject;
    public bool addForceOnReapear;
    public float forceOnReapear;

    /// <summary>The picture glides there and back instead of jumping.</summary>
    public bool useSmoothTransition;

    /// <summary>Metres a second there, and back to where the player stands, or to where he comes back; 0 takes the usual time.</summary>
    public float launchCameraSpeed;
    public float backCameraSpeed;
    public float reapearCloseCameraSpeed;

    /// <summary>Turns a second on the way there.</summary>
    public float cameraRotationSpeed = 2f;

    /// <summary>Without the small map meanwhile.</summary>
    public bool disableMapOnOverride;
    public bool startControllingCharacter;
    public bool useSmoothTransitionAtStart;
    public SceneObject? characterToControlAtStart;

    /// <summary>Drives things that have no controller of their own.</summary>
    public SceneObject? defaultOverrideController;
    public string stopOverrideTouchButtonName = "Use";

    /// <summary>Shown to those who can take control, as long as they control nothing.</summary>
    public string takeControlTouchButtonName = "Take Control";
    public bool useEventsOnStateChange;
    [SwitchedBy(nameof(useEventsOnStateChange))] public SceneEvent evenOnStateEnabled = new();
    [Ends(nameof(evenOnStateEnabled)), SwitchedBy(nameof(useEventsOnStateChange))] public SceneEvent eventOnStateDisabled = new();
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public playerStatesManager? statesManager { get => field.OrNull(); set; }
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    [Partner] public mapSystem? mapSystemManager { get => field.OrNull(); set; }

    private readonly List<Collider> around = [];

    [NotLevelData]
    public bool usingOverride { get; private set; }

    /// <summary>What the player controls.</summary>
    [NotLevelData]
    public SceneObject? currentCharacter { get; private set; }

    public bool controllingVehicle => currentVehicleHUDManager is not null;

    /// <summary>
    /// Takes control of what the player looks at; of several things, the first that allows it. Switched off, it does nothing.
    /// </summary>
    public void checkElementToControl()
    {
        if (!IsRunning || usingOverride || playerControllerManager?.isFree(claims.control) == false
            || (raycastPosition.OrNull() ?? playerCameraManager?.aiming.eye) is not { } eye)
        {
            return;
        }

        float behind = MathF.Max(0f, Vector3.Dot(Transform.Position - eye.Position, eye.Forward));
        Vector3 start = eye.Position + (eye.Forward * behind);
        if (!Physics.Look(start, eye.Forward, out RayHit hit, raycastDistance, layer))
        {
            bool isFar = Physics.Look(start, eye.Forward, out RayHit far, raycastDistance * FarthestWish, layer)
                && findTarget(far.Object) != null;
            Get<usingDevicesSystem>()?.messages.refuse(isFar ? "Too far away" : Nothing);
            return;
        }

        if (overrideElementControl(hit.Object))
        {
            return;
        }

        around.Clear();
        Physics.OverlapSphere(hit.Point, raycastRadius, around, layer);
        foreach (Collider part in around)
        {
            if (!walls.hide(part, start) && overrideElementControl(part.Body.OrNull()?.Object ?? part.Object))
            {
                return;
            }
        }

        bool isFriends = findTarget(hit.Object) is { } target && isTaken(target);
        Get<usingDevicesSystem>()?.messages.refuse(isFriends ? "Somebody else has it" : Nothing);
    }

    /// <summary>False if it can't be controlled; then nothing has changed.</summary>
    public bool overrideElementControl(SceneObject objectToControl) => take(objectToControl, useSmoothTransition);

    public void inputStopOverrideControl() => stopCurrentOverrideControl();

    /// <summary>The player gives back what he controls.</summary>
    public void stopCurrentOverrideControl()
    {
        if (!usingOverride)
        {
            return;
        }

        overrideInputManager? map = currentOverrideInputManager.OrNull();
        stopOverride();
        if (map is { destroyObjectOnStopOverride: true })
        {
            map.eventToDestroy.Raise();
        }
    }

    /// <summary>As <see cref="stopCurrentOverrideControl"/>, but what would end with it goes on.</summary>
    public void stopOverride()
    {
        if (!usingOverride)
        {
            return;
        }

        usingOverride = isFromStart = false;
        playerController? character = playerControllerManager;
        if (controllingVehicle)
        {
            leaveVehicle(character);
        }
        else
        {
            character?.setOverridingElementState(false);
            currentCharacter.OrNull()?.Get<health>()?.setSliderVisibleStateForPlayer(Object, true);
            playerCameraManager?.takeViewBack(this, reapearCloseToControllerObject ? reapearCloseCameraSpeed : backCameraSpeed);
            showBesideView(false);
            currentOverrideInputManager.OrNull()?.setPreOverrideControlState(false);
            currentOverrideInputManager.OrNull()?.overrideControlState(false, Object);
            playerInput?.setInputCurrentlyActiveState(true);
            currentOverrideCameraController.OrNull()?.setCameraActiveState(false);
            currentOverrideController.OrNull()?.removeControllerMesh();
            currentOverrideControllerGameObject.OrNull()?.SetActive(false);
            character?.release(this);
            reapearCharacter(character);
        }

        currentCharacter = null;
        (currentOverrideInputManager, currentOverrideCameraController,
            currentOverrideController, currentVehicleHUDManager) = (null, null, null, null);
        tell(eventOnStateDisabled);
    }

    /// <summary>Whoever took control of something by himself lets go of it. What he was from the start he is again.</summary>
    void ISavedProgress.write(savedValues kept)
    {
        if (isFromStart && currentCharacter.IsAlive())
        {
            kept.put("place", currentCharacter.Transform.Position);
            kept.put("turn", currentCharacter.Transform.Rotation);
        }
    }

    void ISavedProgress.read(savedValues kept) => loaded = kept;

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        showButtons();
        if (!startControllingCharacter || !characterToControlAtStart.IsAlive())
        {
            return;
        }

        if (!savedProgress.goesOn(Scene))
        {
            isFromStart = take(characterToControlAtStart, useSmoothTransitionAtStart);
        }
        else if (loaded?.hasPlace("place") == true)
        {
            isFromStart = take(characterToControlAtStart, isSmooth: false);
            currentCharacter.OrNull()?.Transform.SetPose(loaded.vector("place"), loaded.turn("turn"));
        }
    }

    protected override void OnFrame()
    {
        if (!usingOverride)
        {
            return;
        }

        // Destroyed, dead, switched off, or in somebody's hands: the player is back with himself.
        bool isLost = currentCharacter is not { IsActive: true } || !currentCharacter.IsAlive() || heldThing.Of(currentCharacter) != null
            || applyDamage.checkIfDead(currentCharacter);
        if (isLost || (controllingVehicle && playerControllerManager?.drivingRemotely == false))
        {
            stopCurrentOverrideControl();
        }
        else if (hidePlayerWhileControlling && reapearCloseToControllerObject && !controllingVehicle)
        {
            Transform.Position = currentCharacter!.Transform.Position;
        }
    }

    protected override void OnDisable() => stopOverride();

    private bool take(SceneObject chosen, bool isSmooth)
    {
        if (usingOverride || findTarget(chosen) is not { } target || isTaken(target))
        {
            return false;
        }

        if (target.Get<vehicleHUDManager>() is { } vehicle)
        {
            return enter(vehicle);
        }

        overrideInputManager? map = target.Get<overrideInputManager>();
        overrideController? driver = null;

        // Whoever has legs of his own would fight a driver that pushes him.
        if (map == null && target.Get<Rigidbody>() != null && target.Get<playerController>() == null)
        {
            driver = findDriver(target);
            map = driver?.Get<overrideInputManager>();
        }

        if (map == null)
        {
            return false;
        }

        usingOverride = true;
        heldThing.Of(target)?.lose();
        (currentCharacter, currentOverrideInputManager, currentOverrideController) = (target, map, driver);
        statesManager?.neutral.settle();
        driver?.setControllerMesh(target);
        playerControllerManager?.occupy(this, hidePlayerWhileControlling ? Taken | Hidden : Taken, interrupt: stopOverride);
        playerControllerManager?.occupation.control(target);
        target.Get<health>()?.setSliderVisibleStateForPlayer(Object, false);
        showBesideView(true);
        map.setPreOverrideControlState(true);
        if (map.getOverrideCameraControllerManager() is { } rig)
        {
            showFrom(rig, target, isSmooth);
        }

        map.overrideControlState(true, Object);
        tell(evenOnStateEnabled);
        return true;
    }

    /// <summary>One has it at a time: from afar, at its grips or at its wheel.</summary>
    private static bool isTaken(SceneObject target) =>
        target.Get<controlledBody>() != null || target.Get<overrideInputManager>() is { inputEnabled: true }
        || target.GetInChildren<IKDrivingSystem>()?.choice.isWheelTaken == true;

    /// <summary>The thing that the choice leads to, if it may be controlled.</summary>
    private SceneObject? findTarget(SceneObject chosen)
    {
        SceneObject? whole = applyDamage.getCharacterOrVehicle(chosen);
        SceneObject found = whole != null && (applyDamage.getVehicle(chosen) != null || chosen.Get<Rigidbody>() == null) ? whole : chosen;
        return useTagsToCheck && allowedTagsToControl.Contains(found.Tag) ? found
            : found.Get<objectToOverrideSystem>() is { canBeOverriden: true } marker ? marker.getObjectToOverride() : null;
    }

    /// <summary>A thing may bring its controller; else it gets the common one, which waits for the next thing afterwards.</summary>
    private overrideController? findDriver(SceneObject thing)
    {
        overrideController? own = thing.GetInChildren<overrideController>();
        if (own != null || !defaultOverrideController.IsAlive())
        {
            return own;
        }

        currentOverrideControllerGameObject = currentOverrideControllerGameObject.OrNull()
            ?? Scene.Copy(defaultOverrideController, thing.Transform.Position, Quaternion.Identity);
        currentOverrideControllerGameObject.SetActive(true);
        return currentOverrideControllerGameObject.Get<overrideController>();
    }

    private void showFrom(overrideCameraController rig, SceneObject target, bool isSmooth)
    {
        currentOverrideCameraController = rig;
        rig.targetToFollow = currentOverrideController == null ? rig.targetToFollow : target.Transform;
        rig.resetRotation(playerCameraManager?.Transform.Rotation ?? Transform.Rotation);
        rig.setCameraActiveState(true);
        if (rig.getCameraTransform() is { } eye)
        {
            playerCameraManager?.lendView(this, eye, atOnce: !isSmooth, launchCameraSpeed, cameraRotationSpeed, isFarAway: true);
        }
    }

    private bool enter(vehicleHUDManager vehicle)
    {
        if (vehicle.Object.GetInChildren<IKDrivingSystem>() is not { } seats)
        {
            return false;
        }

        usingOverride = true;
        (currentCharacter, currentVehicleHUDManager) = (vehicle.Object, vehicle);
        statesManager?.neutral.settle();

        // Whoever gets in meanwhile sits in it.
        bool couldBeDrivenRemotely = seats.canBeDrivenRemotely;
        seats.setCanBeDrivenRemotelyState(true);
        seats.setDriverExternally(Object);
        seats.setCanBeDrivenRemotelyState(couldBeDrivenRemotely);
        if (hidePlayerWhileControlling)
        {
            playerControllerManager?.occupy(this, Hidden, interrupt: stopOverride);
        }

        tell(evenOnStateEnabled);
        return true;
    }

    private void leaveVehicle(playerController? character)
    {
        if (character is { } driver && driver.drivingRemotely)
        {
            Get<usingDevicesSystem>()?.useDevice();
        }

        character?.release(this);
        IKDrivingSystem? seats = currentVehicleHUDManager.OrNull()?.Object.GetInChildren<IKDrivingSystem>();
        if (reapearCloseToControllerObject && character != null && seats?.IKVehiclePassengersList is [var first, ..]
            && seats.exits.findPlaceBeside(first) is { } place
            && seats.HUDManager?.boarding.isHighUp(place, Physics.UpOf(seats.vehicle)) == false)
        {
            appear(character, place, upright.stand(seats.vehicle.Transform.Rotation, Physics.UpOf(seats.vehicle)));
        }

        // It was in reach as long as he drove it.
        if (currentVehicleHUDManager.OrNull() is { } left && Vector3.Distance(left.Transform.Position, Transform.Position) > BesideVehicle)
        {
            Get<usingDevicesSystem>()?.ride.removeVehicleFromList();
        }
    }

    /// <summary>Seen from there, somebody stands here, though he looked through his own eyes before. The map can step aside.</summary>
    private void showBesideView(bool state)
    {
        if (playerCameraManager is { firstPersonActive: true } && !hidePlayerWhileControlling)
        {
            playerControllerManager?.presence.hideFromOwnEyes(!state);
        }

        if (disableMapOnOverride)
        {
            mapSystemManager?.enableOrDisableMiniMap(!state);
        }
    }

    private void reapearCharacter(playerController? character)
    {
        if (!reapearCloseToControllerObject || character == null
            || currentOverrideCameraController.OrNull() is not { } rig || !currentCharacter.IsAlive())
        {
            return;
        }

        if (rig.reapearInCertainPosition)
        {
            appear(character, rig.getPositionToReapear(), rig.Transform.Rotation);
            return;
        }

        // As high above it as it asks for, or else where there is room: no ceiling may come between.
        Vector3 up = rig.Transform.Up, middle = currentCharacter.Transform.Position, above = middle + (up * rig.controllerRadius);
        if (character.capsule.IsAlive())
        {
            room.measure(character.capsule);
        }

        bool isOpen = !Physics.LookBetween(middle, above, out RayHit hit, layer) || hit.Object == currentCharacter;
        if ((isOpen && room.fits(Object, above, up)) || room.find(Object, middle, up, up, out above))
        {
            appear(character, above, rig.Transform.Rotation);
        }
    }

    private void appear(playerController character, Vector3 place, Quaternion rotation)
    {
        gravitySystem.place(character.Object, place, rotation);
        character.setPlayerVelocityToZero();
        playerCameraManager?.Transform.Position = place;
        if (addForceOnReapear)
        {
            character.addExternalForce((character.Transform.Up + character.Transform.Forward) * forceOnReapear);
        }
    }

    /// <summary>Fingers need them to begin, and to stop.</summary>
    private void showButtons()
    {
        inputManager? buttons = playerInput?.input;
        buttons?.enableOrDisableTouchButtonByName(!usingOverride, takeControlTouchButtonName);
        if (usingOverride)
        {
            // Otherwise it is there anyway, for levers and doors.
            buttons?.enableOrDisableTouchButtonByName(true, stopOverrideTouchButtonName);
        }
    }

    private void tell(SceneEvent what)
    {
        showButtons();
        if (useEventsOnStateChange)
        {
            what.Raise();
        }
    }
}
