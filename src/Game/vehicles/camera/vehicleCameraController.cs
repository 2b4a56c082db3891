namespace Tarnwick.Game;

/// <summary>
/// What players see who drive or ride in a vehicle: from behind, from above, or out of their own eyes. The views are named states, between
/// which the driver changes. It shows pictures by the players' own cameras and never takes these away, see <see cref="cameraLoan"/>.
/// </summary>
[Order(95)]
public sealed partial class vehicleCameraController : Component, IAnswersKeys
{
    /// <summary>Degrees for each unit of the look, as on foot.</summary>
    public float rotationSpeed = 4.2f;

    /// <summary>The view that the driver has at first, unless he comes in first person.</summary>
    public string currentStateName = "";
    public List<vehicleCameraStateInfo> vehicleCameraStates = [];

    /// <summary>The driver may change the view.</summary>
    public bool cameraChangeEnabled = true;
    public bool followVehiclePosition = true;
    public bool zoomEnabled = true;

    [Partner] public IKDrivingSystem? IKDrivingManager { get => field.OrNull(); set; }
    [Partner] public vehicleHUDManager? hudManager { get => field.OrNull(); set; }
    [Partner] public inputActionManager? actionManager { get => field.OrNull(); set; }
    [Partner] public vehicleWeaponSystem? weaponManager { get => field.OrNull(); set; }
    [Partner] public vehicleCameraShake? shakingManager { get => field.OrNull(); set; }

    /// <summary>When the vehicle is hit.</summary>
    public shakeSettingsInfo shakeSettings = new();

    [Part] internal readonly cameraClearance clearance = new();
    [Part] internal readonly cameraBehind behind = new();
    [Part] internal readonly cameraSlope slope = new();
    [Part] internal readonly cameraLanding landing = new();
    [Part] internal readonly cameraPull pull = new();
    [Part] internal readonly cameraSmoothing smoothing = new();

    private readonly List<vehicleOnlooker> onlookers = [];

    /// <summary>On what the vehicle stood in the picture before, and how that was turned.</summary>
    private (SceneObject? Object, Quaternion Rotation) groundBefore;

    /// <summary>Menus and the free cursor hold the view still.</summary>
    public bool cameraPaused { get; private set; }

    /// <summary>The driver looks out of his own eyes.</summary>
    public bool isFirstPerson => driver?.state.firstPersonCamera ?? false;

    /// <summary>The cursor may be freed in the driver's view.</summary>
    public bool canUnlockCursor => driver?.state.canUnlockCursor ?? false;

    /// <summary>In one of the views, at least.</summary>
    internal bool hasPanels => panelView != null;

    private vehicleCameraStateInfo? panelView =>
        vehicleCameraStates.Find(static state => state is { enabled: true, canUnlockCursor: true });

    /// <summary>The driver's hand turns the view; else it may move a cursor.</summary>
    internal bool isTurnedByHand => driver is { state: { useRotationInput: true, cameraFixed: false } };

    public bool drivingVehicle => driver != null;

    internal Transform vehicle => hudManager!.Transform;

    internal Rigidbody? body { get; private set; }

    internal vehicleKind? kind { get; private set; }

    private vehicleOnlooker? driver { get; set; }

    public void pauseOrPlayVehicleCamera(bool state) => cameraPaused = state;

    public bool isVehicleCameraPaused() => cameraPaused;

    /// <summary>Where the driver looks from; null while no player drives.</summary>
    public Transform? getCurrentCameraTransform() => driver?.eye;

    public void startOrStopFollowVehiclePosition(bool state) => followVehiclePosition = state;

    /// <summary>Draws the view away and shakes it while the vehicle boosts.</summary>
    public void usingBoost(bool state, string shakeName)
    {
        pull.boost(state);
        if (state)
        {
            shakingManager?.startShake(shakeName);
        }
        else
        {
            shakingManager?.stopShake();
        }
    }

    /// <summary>A hit knocks the view about.</summary>
    [ActsOnce]
    public void setDamageCameraShake() => shakeBy(shakeSettings);

    public void inputChangeCamera()
    {
        if (canAnswer() && cameraChangeEnabled)
        {
            changeCameraPosition();
        }
    }

    bool IAnswersKeys.isOn(string operation) => operation == nameof(inputZoom) && driver?.isZooming == true;

    public void inputZoom()
    {
        if (canAnswer() && zoomEnabled && driver!.state.canUseZoom)
        {
            driver.isZooming = !driver.isZooming;
        }
    }

    public void disableZoom() => driver?.isZooming = false;

    /// <summary>The next view that is enabled.</summary>
    [ActsOnce]
    public void changeCameraPosition()
    {
        if (driver != null)
        {
            showNext(driver);
        }
    }

    /// <summary>Whoever rides along has no keys of the vehicle, but his own one for the view.</summary>
    internal void changeViewOfPassenger(playerCamera rig)
    {
        if (cameraChangeEnabled && findPassenger(rig) is { } onlooker)
        {
            showNext(onlooker);
        }
    }

    internal bool isPassenger(playerCamera rig) => findPassenger(rig) != null;

    private vehicleOnlooker? findPassenger(playerCamera rig)
    {
        foreach (vehicleOnlooker onlooker in onlookers)
        {
            if (onlooker != driver && onlooker.passenger.rig == rig)
            {
                return onlooker;
            }
        }

        return null;
    }

    private void showNext(vehicleOnlooker onlooker)
    {
        int index = vehicleCameraStates.IndexOf(onlooker.state);
        for (int i = 1; i <= vehicleCameraStates.Count; i++)
        {
            vehicleCameraStateInfo next = vehicleCameraStates[(index + i) % vehicleCameraStates.Count];
            if (next.enabled)
            {
                onlooker.passenger.rig.OrNull()?.riding.choose(next);
                show(onlooker, next);
                return;
            }
        }
    }

    /// <summary>Brings the driver to a view in which the cursor may be freed; false if there is none.</summary>
    /// <param name="before">The view that he had, if that was another one.</param>
    internal bool showPanels(out string before)
    {
        before = "";
        if (driver != null && !canUnlockCursor && panelView is { } inside)
        {
            before = driver.state.name;
            show(driver, inside);
        }

        return canUnlockCursor;
    }

    public void setCameraState(string stateName)
    {
        if (driver != null && vehicleCameraStates.FindLast(state => state.name == stateName) is { } found)
        {
            show(driver, found);
        }
    }

    /// <summary>
    /// From the vehicle to the eyes of somebody who sits in it. The view is made for the driver's; a passenger has his own, and both lean
    /// with their seats.
    /// </summary>
    internal Vector3 findEyes(passengerComponents passenger, vehicleCameraStateInfo state) =>
        passenger.passengerPhysicallyOnVehicle && passenger.seat.vehicleSeatInfo.seatTransform.OrNull() is { } seat
            ? seat.Position - vehicle.Position + seat.Rotation.Rotate(state.overSeat) : vehicle.Rotation.Rotate(state.pivot);

    /// <summary>His seat turns on the spot, and his view with it: degrees to the right.</summary>
    internal void turnAlong(float degrees)
    {
        foreach (vehicleOnlooker onlooker in onlookers)
        {
            onlooker.turnAlong(degrees);
        }
    }

    internal void shakeBy(shakeSettingsInfo settings)
    {
        if (settings.find(isFirstPerson) is { } shake)
        {
            shakingManager?.setExternalShakeState(shake);
        }
    }

    internal void begin(passengerComponents passenger)
    {
        if (!passenger.isPlayer || !passenger.rig.IsAlive() || vehicleCameraStates.Count == 0 || !hudManager.IsAlive())
        {
            return;
        }

        ridingView riding = passenger.rig.riding;
        bool isFirstPerson = cameraChangeEnabled
            ? riding.isFirstPerson(passenger.rig.firstPersonActive) : passenger.rig.firstPersonActive;
        vehicleCameraStateInfo first = vehicleCameraStates.Find(state => state.firstPersonCamera == isFirstPerson && state.enabled)
            ?? vehicleCameraStates[0];
        if (!isFirstPerson && vehicleCameraStates.Find(state => state.name == currentStateName) is { } named)
        {
            first = named;
        }

        first = cameraChangeEnabled && vehicleCameraStates.Find(riding.isChosen) is { } chosen ? chosen : first;
        savedValues look = hudManager.ride.lookOf(passenger);
        first = vehicleCameraStates.Find(state => state.name == look.text("view") && state.enabled) ?? first;
        var onlooker = new vehicleOnlooker(this, passenger, first);
        onlookers.Add(onlooker);
        driver = passenger.passengerOnDriverSeat ? onlooker : driver;
        show(onlooker, first);
        onlooker.read(look);
        onlooker.begin(atOnce: hudManager.ride.isGoingOn || IKDrivingManager?.beginning.isSeating == true);
    }

    internal void writeLook(passengerComponents passenger, savedValues kept) =>
        onlookers.Find(onlooker => onlooker.passenger == passenger)?.write(kept);

    internal void end(passengerComponents passenger)
    {
        if (onlookers.Find(onlooker => onlooker.passenger == passenger) is { } found)
        {
            onlookers.Remove(found);
            if (driver == found)
            {
                driver = null;
                cameraPaused = false;
                usingBoost(false, "");
            }

            found.end();
        }
    }

    protected override void OnStart()
    {
        body = hudManager?.Get<Rigidbody>();
        kind = hudManager?.Get<vehicleKind>();
        Transform? driversSeat = IKDrivingManager?.IKVehiclePassengersList
            .Find(static one => one.vehicleSeatInfo.isDriverSeat)?.vehicleSeatInfo.seatTransform.OrNull();
        foreach (vehicleCameraStateInfo state in vehicleCameraStates)
        {
            state.measure(hudManager?.Transform ?? Transform, driversSeat);
        }
    }

    protected override void OnAfterFrame()
    {
        pull.advance();
        behind.advance(Time.Delta);
        turnWithGround();
        shakingManager?.advance(Time.Delta);
        foreach (vehicleOnlooker onlooker in onlookers)
        {
            onlooker.look(Time.Delta);
        }
    }

    /// <summary>A turntable takes the view along with the vehicle. A crate that tumbles below its wheels doesn't.</summary>
    private void turnWithGround()
    {
        Ground ground = onlookers.Count > 0 ? Ground.Of(vehicle.Object) : default;
        if (ground.Object is not { } thing || ground.IsLoose)
        {
            groundBefore = default;
            return;
        }

        Quaternion rotation = thing.Transform.Rotation;
        if (thing == groundBefore.Object && rotation != groundBefore.Rotation)
        {
            turnAlong(Vector3.Dot(Rotation.Between(groundBefore.Rotation, rotation), hudManager!.currentUp) * Maths.RadiansToDegrees);
        }

        groundBefore = (thing, rotation);
    }

    private bool canAnswer() => driver != null && !cameraPaused && !(actionManager?.gameCurrentlyPaused ?? false);

    private void show(vehicleOnlooker onlooker, vehicleCameraStateInfo state)
    {
        if (onlooker == driver)
        {
            hudManager!.menus.disableUnlockedCursor();
        }

        onlooker.change(state);
        IKDrivingManager?.sway.setPassengerFirstPersonState(state.firstPersonCamera, onlooker.passenger.currentPassenger);
    }

    /// <summary>One of the views.</summary>
    public sealed class vehicleCameraStateInfo
    {
        public string name = "";

        /// <summary>What the view turns about: over the roof, or between the driver's eyes.</summary>
        public Transform? pivotTransform;

        /// <summary>Behind the pivot, as far away as the camera is.</summary>
        public Transform? cameraTransform;

        /// <summary>The driver comes to it when he changes the view.</summary>
        public bool enabled = true;
        public bool firstPersonCamera;

        /// <summary>The player's hand doesn't turn it.</summary>
        public bool cameraFixed;

        /// <summary>The player's hand turns it.</summary>
        public bool useRotationInput = true;

        /// <summary>Degrees up and down.</summary>
        public Vector2 xLimits = new(25f, 60f);

        /// <summary>Degrees to the left and to the right in first person.</summary>
        public Vector2 yLimits = new(110f, 110f);
        public bool useNewCameraFov;
        public float newCameraFov = 60f;
        public bool canUseZoom = true;
        public float zoomFovValue = 17f;

        /// <summary>How quickly the view widens and narrows.</summary>
        public float zoomSpeed = 6f;

        /// <summary>Degrees for each unit of the look while zoomed.</summary>
        public float rotationSpeedZoomIn = 1.7f;

        /// <summary>The view glides here from the one before; else it jumps.</summary>
        public bool smoothTransition = true;

        /// <summary>Looks north however the vehicle turns, as on a map.</summary>
        public bool useIdentityRotation;

        /// <summary>The cursor may be freed here, for panels in the cockpit.</summary>
        public bool canUnlockCursor;

        internal Vector3 pivot { get; private set; }

        /// <summary>The same from the driver's seat.</summary>
        internal Vector3 overSeat { get; private set; }

        internal float distance { get; private set; }

        /// <summary>Degrees by which the view looks down when nobody turns it.</summary>
        internal float pitch { get; private set; }

        internal void measure(Transform vehicle, Transform? driversSeat)
        {
            Transform at = pivotTransform.OrNull() ?? vehicle;
            pivot = vehicle.Rotation.Inverse().Rotate(at.Position - vehicle.Position);
            overSeat = driversSeat != null ? driversSeat.Rotation.Inverse().Rotate(at.Position - driversSeat.Position) : pivot;
            distance = firstPersonCamera || !cameraTransform.IsAlive() ? 0f : Vector3.Distance(cameraTransform.Position, at.Position);
            pitch = Maths.AngleDifference(0f, (vehicle.Rotation.Inverse() * at.Rotation).ToEuler().X);
        }
    }
}
