/*
 * Moves one character out of its own control and into a seat, and undoes that step by step when it
 * gets off. The components it needs are looked up once, on construction; sitDown then settles
 * whether the body itself goes along or the character drives from afar, and standUp goes by that
 * answer. In between, stay puts the body back on the seat's pose each time it is called. The
 * vehicle's side (input, bars, camera) is released by leaveControls, which standUp runs first and
 * which other code can also call by itself.
 */
namespace Tarnwick.Game;

/// <summary>
/// A character on a seat. It never becomes part of the vehicle, only follows its seat: so it outlives the vehicle, and gets back at any
/// moment what it gave up to sit there.
/// </summary>
public sealed class passengerComponents(SceneObject currentPassenger, IKDrivingSystem seats, IKDrivingSystem.IKDrivingInformation seat)
{
    /// <summary>
    /// All that a seated rider gives up. A remote driver keeps body and health, so takeControls
    /// claims only control, use and camera for him.
    /// </summary>
    private const claims Taken = claims.control | claims.use | claims.camera | claims.body | claims.health;

    private readonly usingDevicesSystem? devices = currentPassenger.Get<usingDevicesSystem>();
    private readonly IKSystem? limbs = currentPassenger.Get<IKSystem>();
    private readonly footStepManager? steps = currentPassenger.Get<footStepManager>();
    private readonly Rigidbody? body = currentPassenger.Get<Rigidbody>();
    private readonly deviceReach? reach = currentPassenger.GetInChildren<deviceReach>();

    public SceneObject currentPassenger { get; } = currentPassenger;

    public IKDrivingSystem.IKDrivingInformation seat { get; } = seat;

    public playerController? playerControllerManager { get; } = currentPassenger.Get<playerController>();

    /// <summary>
    /// Kept from the moment of construction, so sitting down and standing up take the same branch
    /// even if the seat's flag changes during the ride.
    /// </summary>
    public bool passengerOnDriverSeat { get; } = seat.vehicleSeatInfo.isDriverSeat;

    public bool isPlayer => playerControllerManager is { usedByAI: false };

    /// <summary>False for who drives from afar.</summary>
    public bool passengerPhysicallyOnVehicle { get; private set; } = true;

    /// <summary>
    /// Null for characters run by the AI and for those without a playerController, so the HUD calls
    /// made through it do nothing for them.
    /// </summary>
    public menuPause? pauseManager => isPlayer ? playerControllerManager.OrNull()?.playerInput.OrNull()?.pauseManager.OrNull() : null;

    internal playerCamera? rig => playerControllerManager.OrNull()?.playerCameraManager.OrNull();

    internal void sitDown()
    {
        // Has to come before takeControls, which picks its claims by it. It isn't asked again on
        // the way out: whoever sat down in the body gets the body back, even if
        // canBeDrivenRemotely was switched meanwhile.
        passengerPhysicallyOnVehicle = seats.checkIfNotDrivenRemotely(isPlayer);
        currentPassenger.Get<playerStatesManager>()?.neutral.settle();
        if (playerControllerManager.IsAlive())
        {
            takeControls(playerControllerManager);
        }

        steps.OrNull()?.enableOrDisableFootStepsComponents(false);
        currentPassenger.Get<health>()?.setSliderVisibleState(false);
        if (devices.IsAlive())
        {
            devices.setCurrentVehicle(seats.vehicle);
            // The vehicle stays as the one device in his list, and with his reach switched off
            // below, he finds no others while he rides.
            devices.clearDeviceListButOne(seats.vehicle);
            devices.setDrivingState(true);
        }

        reach.OrNull()?.Enabled = false;
        if (passengerPhysicallyOnVehicle)
        {
            takeBody();
        }

        if (isPlayer && passengerOnDriverSeat)
        {
            seats.actionManager?.enableOrDisableInput(true, currentPassenger);
            seats.HUDManager!.bars.showTo(pauseManager.OrNull()?.HUDInfoManager);
        }
        else
        {
            pauseManager.OrNull()?.HUDInfoManager.OrNull()?.rideAlong(seats.vehicle);
        }

        seats.vehicleCameraManager?.begin(this);
    }

    internal void standUp(Vector3 place, bool drawsWeapon)
    {
        // Comes before the check for a living passenger: a character destroyed in its seat needs
        // nothing back, but the vehicle must still drop its input, bars and camera.
        leaveControls();
        if (!currentPassenger.IsAlive())
        {
            return;
        }

        if (passengerPhysicallyOnVehicle)
        {
            returnBody(place);
        }

        if (devices.IsAlive())
        {
            devices.setDrivingState(false);
        }

        if (playerControllerManager.IsAlive())
        {
            returnControls(playerControllerManager);
        }

        steps.OrNull()?.enableOrDisableFootStepsComponents(true);
        currentPassenger.Get<health>()?.setSliderVisibleState(true);

        // Whatever is in reach here is noticed anew.
        reach.OrNull()?.Enabled = true;
        if (!drawsWeapon)
        {
            playerControllerManager.OrNull()?.hands.stayEmpty();
        }
    }

    internal void stay()
    {
        // Remote drivers, and riders whose seat transform is gone, stay where they are.
        if (passengerPhysicallyOnVehicle && seat.vehicleSeatInfo.seatTransform.IsAlive())
        {
            currentPassenger.Transform.Position = seat.vehicleSeatInfo.seatTransform.Position;
            currentPassenger.Transform.Rotation = seat.vehicleSeatInfo.seatTransform.Rotation;
            if (body.IsAlive() && seats.HUDManager?.mainRigidbody is { } vehicle)
            {
                body.StandOn(vehicle);
            }
        }
    }

    /// <summary>The vehicle forgets who drove it.</summary>
    internal void leaveControls()
    {
        // The vehicle may already be going, hence the null checks here where sitDown relies on the
        // HUDManager.
        seats.HUDManager?.menus.disableUnlockedCursor();
        seats.vehicleCameraManager?.end(this);
        if (isPlayer && passengerOnDriverSeat)
        {
            seats.actionManager?.enableOrDisableInput(false, currentPassenger);
            seats.HUDManager?.bars.showTo(null);
        }
        else
        {
            pauseManager.OrNull()?.HUDInfoManager.OrNull()?.rideAlong(null);
        }
    }

    private void takeControls(playerController character) => character.occupation.ride(
        seats, seats.vehicle, isRemote: !passengerPhysicallyOnVehicle,
        passengerPhysicallyOnVehicle ? Taken : Taken & ~(claims.body | claims.health),
        interrupt: () => seats.HUDManager!.boarding.letOut(currentPassenger));

    private void returnControls(playerController character)
    {
        character.occupation.getOff(seats);
        rig.OrNull()?.lockedView.returnToFirstPerson();
        character.presence.hideFromOwnEyes(character.firstPersonActive);
    }

    private void takeBody()
    {
        playerControllerManager.OrNull()?.enableOrDisablePlayerControllerScript(false);
        shrinkCollider(true);
        playerControllerManager.OrNull()?.setAnimatorState(true);
        playerControllerManager.OrNull()?.setCharacterMeshGameObjectState(seats.playerVisibleInVehicle);
        playerControllerManager.OrNull()?.presence.hideFromOwnEyes(false);
        showWeapons(false);
        if (body.IsAlive())
        {
            body.IsKinematic = true;
        }

        (Vector3 start, Quaternion turn) = (currentPassenger.Transform.Position, currentPassenger.Transform.Rotation);
        // The pose above must be read before this call, which moves him into the seat at once:
        // read later, boarding would begin from the seat itself.
        stay();
        // Skipped while a ride is already going on; he is then simply in the seat.
        if (!seats.HUDManager!.ride.isGoingOn)
        {
            limbs.OrNull()?.boarding.begin(start, turn, getsIn: true);
        }

        limbs.OrNull()?.setDrivingState(true, seat);
    }

    private void showWeapons(bool state)
    {
        if (seats.hidePlayerWeaponsWhileDriving)
        {
            currentPassenger.Get<playerWeaponsManager>()?.showWeaponsOnBody(state);
        }
    }

    /// <summary>A body in a seat can be seen and shot at, but it doesn't touch the vehicle.</summary>
    private void shrinkCollider(bool state)
    {
        // Without a living playerController and its collider nothing here applies, neither the
        // capsule's size nor the place to shoot at.
        if (playerControllerManager is not { } character || !character.IsAlive() || character.mainCollider.OrNull() is not { } collider)
        {
            return;
        }

        List<Collider> parts = [];
        // Inactive colliders count too, or a part switched on during the ride would collide with
        // him.
        seats.vehicle.GetInChildren(parts, includeInactive: true);
        foreach (Collider part in parts)
        {
            collider.Ignore(part, state);
        }

        character.scaleCapsule(state);
        character.healthManager?.changePlaceToShootPosition(state);
        // Off only while he sits in a vehicle that hides its people; with state false it always
        // comes on again.
        collider.Enabled = !(state && seats.hidePlayerFromNPCs);

        // Guards notice what is solid.
        collider.IsTrigger = false;
    }

    /// <summary>Upright, looking where the vehicle goes.</summary>
    private void returnBody(Vector3 place)
    {
        // findUp gives the vehicle's up unless its gravity control says that drivers keep their
        // own, or its body is kinematic or weightless. A vehicle without such a control passes its
        // up on. Nothing is set if both directions already agree.
        if (playerControllerManager.OrNull()?.gravityManager is { } gravity
            && findUp() is { } wanted && !Maths.Approximately(wanted, gravity.currentNormal))
        {
            gravity.setNormal(wanted);
            gravity.ownUp.owe(seats.HUDManager);
        }

        // Read after setNormal, so that he is stood up by the new direction; without a
        // playerController the world's up serves.
        Vector3 up = playerControllerManager.OrNull()?.currentNormal ?? Vector3.UnitY;
        // A planet found below the place has the last word: its normal replaces the vehicle's up,
        // and the debt to the vehicle noted above is cleared.
        if (playerControllerManager.OrNull()?.gravityManager?.walk is { } feet && feet.findPlanetBelow(place, up, out RayHit planet))
        {
            feet.leapTo(planet.Object, planet.Normal);
            playerControllerManager!.gravityManager!.ownUp.owe(null);
        }

        Transform standing = currentPassenger.Transform;
        (Vector3 start, Quaternion turn) = (standing.Position, standing.Rotation);
        // He stands at the place at once; boarding gets the old pose, saved just before, as its
        // start.
        standing.SetPose(place, bodyTurn.upright(standing.Forward, up, standing.Up));
        limbs.OrNull()?.boarding.begin(start, turn, getsIn: false);
        limbs.OrNull()?.setDrivingState(false, null);

        if (body.IsAlive())
        {
            // Only once he stands at his new place: physics would otherwise act on him in the
            // seat.
            body.IsKinematic = false;
        }

        // Reverses takeBody: the collider is restored before the controller runs again.
        shrinkCollider(false);
        playerControllerManager.OrNull()?.enableOrDisablePlayerControllerScript(true);
        playerControllerManager.OrNull()?.setCharacterMeshGameObjectState(true);
        showWeapons(true);
        if (rig.IsAlive())
        {
            rig.setOriginalTargetToFollow();
            rig.views.showView();
        }
    }

    /// <summary>
    /// Whoever got in on the side of a small planet and gets off elsewhere stands there as his vehicle does. Null if he keeps his own up.
    /// </summary>
    internal Vector3? findUp() =>
        seats.vehicle.Get<vehicleGravityControl>() is not { changeDriverGravityWhenGetsOff: false }
        && seats.HUDManager?.mainRigidbody is { IsKinematic: false, IsWeightless: false } vehicle ? vehicle.Up : null;
}
