namespace Tarnwick.Game;

/// <summary>
/// The hub of a vehicle, on its topmost object: everything outside reaches the vehicle here. Getting on and off, health, boost and fuel,
/// collisions, the horn and the end are parts of their own. What kind of vehicle it is, how it drives, hears of all this by events.
/// </summary>
public sealed partial class vehicleHUDManager : Component, IDamageable, IHurtsItself,
    IHealthPickupTarget, IEnergyPickupTarget, ISavedProgress, IServesOnePlayer
{
    [Part] internal readonly supply life = new(100f);
    [Part] internal readonly supply boost = new(100f);
    [Part] internal readonly supply tank = new(100f);
    [Part] internal readonly vehicleHull hull = new();
    [Part] internal readonly vehicleWeakSpots spots = new();
    [Part] internal readonly vehicleSmoke smoke = new();
    [Part] internal readonly vehicleWreck wreck = new();
    [Part] internal readonly damageOverTime lasting = new();
    [Part] internal readonly vehicleBoarding boarding = new();
    [Part] internal readonly vehicleEjection ejection = new();
    [Part] internal readonly vehicleCrash crash = new();
    [Part] internal readonly vehicleWarning warning = new();
    [Part] internal readonly selfDestruction countdown = new();
    [Part] internal readonly vehicleHorn horn = new();
    [Part] internal readonly vehicleFuel fuel = new();
    [Part] internal readonly vehicleBars bars = new();
    [Part] internal readonly driverMenus menus = new();
    [Part] internal readonly vehicleLaunches launches = new();
    [Part] internal readonly savedRide ride = new();
    [Part] internal readonly vehiclePlane plane = new();

    public string vehicleName = "";

    /// <summary>An AI drives it, without sitting in it, from the start.</summary>
    public bool usedByAI;

    /// <summary>The engine starts when a driver gets in.</summary>
    public bool autoTurnOnWhenGetOn;

    /// <summary>The driver may switch the engine on and off.</summary>
    public bool canSetTurnOnState;

    /// <summary>What stands in the way of somebody who gets off.</summary>
    public LayerMask layer = LayerMask.Of(0);

    /// <summary>So near others come to it.</summary>
    public float vehicleRadius = 2f;

    /// <summary>Where others aim.</summary>
    public Transform? placeToShoot;

    /// <summary>The kind of surface that shots find here.</summary>
    public int impactDecalIndex = -1;

    /// <summary>Metres further away when a power holds it.</summary>
    public float extraGrabDistance;
    public List<audioSourceInfo> audioSourceList = [];
    public advancedSettingsClass advancedSettings = new();

    [Partner] public IKDrivingSystem? IKDrivingManager { get => field.OrNull(); set; }
    [Partner] public vehicleWeaponSystem? weaponsManager { get => field.OrNull(); set; }
    [Partner] public Rigidbody? mainRigidbody { get => field.OrNull(); set; }
    [Partner] public damageInScreen? damageInScreenManager { get => field.OrNull(); set; }
    [Partner] public vehicleCameraController? vehicleCameraManager { get => field.OrNull(); set; }
    [Partner] public vehicleGravityControl? vehicleGravitymanager { get => field.OrNull(); set; }

    /// <summary>Away from what the vehicle falls to.</summary>
    internal Vector3 currentUp => mainRigidbody?.Up ?? Physics.Up;

    /// <summary>Without one there is no speed to read, and nothing burns fuel: a seat behind a gun, a bench on a ferry.</summary>
    internal bool hasMotor => Get<motorVehicle>() != null;

    /// <summary>Its engine is under water: it takes nobody anywhere.</summary>
    internal bool isSunk => Get<wheeledVehicle>()?.wading.isUnderWater == true;

    bool IHurtsItself.dead => hull.destroyed;

    /// <summary>All seats are, a wall stands before them, or he would have to get off again at once.</summary>
    bool IServesOnePlayer.isTakenFrom(SceneObject character) =>
        IKDrivingManager?.isSeated(character) != true && (boarding.isFullFor(character) || boarding.isBehindWall(character) || isSunk);

    string? IServesOnePlayer.saysWhenTaken =>
        !boarding.isVehicleFull() ? isSunk ? "is under water" : null
        : IKDrivingManager?.IKVehiclePassengersList.Count == 1 ? "One seat" : "has no free seat";

    public string getVehicleName() => vehicleName;

    public float getVehicleRadius() => vehicleRadius;

    public int getDecalImpactIndex() => impactDecalIndex;

    public Transform getPlaceToShoot() => placeToShoot.OrNull() ?? Transform;

    public AudioSource? getAudioSourceElement(string name) =>
        audioSourceList.Find(source => source.audioSourceName == name)?.audioSource.OrNull();

    internal bool refuses(string action) => menus.refuses(action);

    /// <summary>Part of it, or somebody who sits in it.</summary>
    public bool checkIfDetectSurfaceBelongToVehicle(Collider surfaceFound) =>
        surfaceFound.Transform.IsAtOrBelow(Transform) || (IKDrivingManager?.handover.isPassenger(surfaceFound) ?? false);

    public IKDrivingSystem? getIKDrivingSystem() => IKDrivingManager;

    public vehicleCameraController? getVehicleCameraController() => vehicleCameraManager;

    /// <summary>True lets the vehicle's camera stand still.</summary>
    public void pauseOrPlayVehicleCamera(bool state) => vehicleCameraManager?.pauseOrPlayVehicleCamera(state);

    public void getAmmo(string weaponName, int amount) => weaponsManager?.getAmmo(weaponName, amount);

    void IHurtsItself.takeConstantDamage(float damageAmount) => hull.hurtItself(damageAmount, damageConstant: true);

    void IDamageable.heal(float amount) => hull.getHealth(amount);

    void IDamageable.endDamageOverTime() => lasting.stopDamageOverTime();

    void ISavedProgress.write(savedValues kept) => ride.write(kept);

    void ISavedProgress.read(savedValues kept) => ride.read(kept);

    /// <summary>Whoever sits in it would burst with it each time.</summary>
    void ISavedProgress.tellAgain(savedValues kept) =>
        lasting.tellAgain(kept, mostLost: ride.isRidden ? life.amount : float.PositiveInfinity);

    protected override void OnCreate() => ride.begin();

    protected override void OnStart()
    {
        spots.prepare();
        smoke.prepare();
        smoke.follow();
        fuel.prepare();
        boarding.refreshDriven();
    }

    protected override void OnFrame()
    {
        ride.takeSeats();

        // The driver may have left while the vehicle was switched off.
        boarding.tellWhatHappened();
        hull.recover();
        fuel.recover();
        wreck.fade();
    }

    protected override void OnStep()
    {
        // Before anything moves: what hangs on it or lies in it goes on as fast.
        ride.takeSeats();
        warning.warn();
        boarding.feelGround();
        plane.keep();
    }

    protected override void OnCollisionEnter(Collision collision) => crash.meet(collision);

    protected override void OnCollisionStay(Collision collision) => crash.push(collision);

    public sealed class audioSourceInfo
    {
        [EntryName] public string audioSourceName = "";
        public AudioSource? audioSource;
    }

    public sealed class advancedSettingsClass
    {
        public List<damageReceiverInfo> damageReceiverList = [];
    }

    /// <summary>A place where the vehicle is hurt more than elsewhere.</summary>
    public sealed class damageReceiverInfo
    {
        public string name = "";
        public Transform? spotTransform;
        public float damageMultiplier = 1f;

        /// <summary>A hit here destroys the vehicle.</summary>
        public bool killedWithOneShoot;

        /// <summary>Only one that takes more than this.</summary>
        public bool needMinValueToBeKilled;
        public float minValueToBeKilled;
        public bool sendFunctionWhenDamage;
        public bool sendFunctionWhenDie;
        public SceneEvent damageFunction = new();

        /// <summary>The spot breaks by itself before the vehicle does.</summary>
        public bool useHealthAmountOnSpot;
        public float healhtAmountOnSpot;
        public bool killCharacterOnEmtpyHealthAmountOnSpot;
        public SceneEvent eventOnEmtpyHealthAmountOnSpot = new();

        /// <summary>The part whose hits it is; left out, that on the spot's object.</summary>
        public vehicleDamageReceiver? vehicleDamageReceiverManager;

        [NotLevelData] public bool healthAmountOnSpotEmtpy;
    }
}
