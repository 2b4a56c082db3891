namespace Tarnwick.Game;

/// <summary>
/// An aeroplane or spaceship. The driver's key arms it; its engines start with a take-off and stop with a landing. It flies as a game does,
/// where it looks, or with lift and drag.
/// </summary>
public sealed partial class airCraftController : motorVehicle, ISavedProgress
{
    private const float UprightAfter = 2f;

    /// <summary>In the saved game it flew, and so fast.</summary>
    private (Vector3 Velocity, bool Lands)? flight;

    /// <summary>Flies with throttle, lift and drag.</summary>
    public bool realisticMovements;
    public otherVehicleParts vehicleParts = new();
    public airCraftSettings settings = new();

    [Part] internal readonly airCraftLanding landing = new();
    [Part] internal readonly arcadeFlight arcade = new();
    [Part] internal readonly realisticFlight realistic = new();
    [Part] internal readonly airCraftLook look = new();

    public bool braking { get; private set; }

    public float pitchInput { get; internal set; }

    public float yawInput { get; internal set; }

    public float rollInput { get; internal set; }

    /// <summary>1 to the left, -1 to the right.</summary>
    public float rollDirection { get; private set; }

    /// <summary>The key that goes ahead elsewhere would end many a first flight.</summary>
    internal override string Steering => "Dive, climb and bank";

    internal override vehicleParts parts => vehicleParts;

    internal override bool MayBoost => settings.canUseBoost && (!realisticMovements || realistic.boostMultiplier > 0f);

    internal override bool IsHeldUp => driving && ignition.isTurnedOn;

    internal override float BoostStrength => settings.maxBoostMultiplier;

    internal override bool NeedsFuelToStart => false;

    internal override bool MayAct => driving && !drivesItself;

    public void inputLandOrTakeOff()
    {
        if (driving && ignition.isTurnedOn)
        {
            landing.change();
        }
    }

    public void inputHoldOrReleaseBrake(bool holdingButton) => braking = holdingButton && driving && ignition.isTurnedOn;

    public void inputSetRotateToLeftState(bool state) => rollDirection = hold(rollDirection, 1f, state);

    public void inputSetRotateToRightState(bool state) => rollDirection = hold(rollDirection, -1f, state);

    public void resetInputValues() => rollInput = pitchInput = yawInput = 0f;

    public override void disableVehicle()
    {
        base.disableVehicle();

        // The last time: its flames go out.
        look.show();
    }

    /// <summary>The key makes no sound: the engines start when it takes off.</summary>
    internal override void OnEngineStarted() { }

    internal override void OnEngineStopped(bool isHeard)
    {
        landing.stopEngines(isHeard && landing.enginesOn);
        resetInputValues();
        (braking, rollDirection) = (false, 0f);
    }

    internal void startSound()
    {
        base.OnEngineStarted();

        // A pilot sees his aircraft from three times as far as a driver his car.
        parts.engineAudio.OrNull()?.MinDistance *= 3f;
    }

    internal void stopSound(bool isHeard) => base.OnEngineStopped(isHeard);

    protected override bool TakesJumpPlatforms => false;

    protected override bool HasEnginesOn => landing.enginesOn;

    protected override (string Field, string Text)? FindOversight() =>
        !realisticMovements && arcade.accelerationSpeed <= 0f ? ("accelerationSpeed", "is 0: it hangs still in the air") : FindIdleBoost();

    protected override void OnStart()
    {
        base.OnStart();
        look.prepare();
        landing.prepare();
        if (!realisticMovements && mainRigidbody.IsAlive())
        {
            arcade.prepare();
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (landing.takeOff && savedProgress.isOfLevel(this))
        {
            kept.put("flight", mainRigidbody!.Velocity);
            kept.put("lands", landing.isLanding);
        }
    }

    void ISavedProgress.read(savedValues kept) => flight = (kept.vector("flight"), kept.isTrue("lands"));

    protected override void OnCreate()
    {
        base.OnCreate();
        savedProgress.restore(this);
    }

    protected override void OnDriverChanged()
    {
        base.OnDriverChanged();
        if (driving && flight is { } way)
        {
            flight = null;
            ignition.turnOnOrOff(true, ignition.isTurnedOn);
            landing.flyOn(way.Velocity, way.Lands);
        }
    }

    protected override void OnFrame()
    {
        Follow(settings.maxForwardSpeed);
        axes.moving = landing.enginesOn && currentSpeed > 0f;
        ignition.burn();
        look.show();
        upright.check(UprightAfter);
    }

    protected override void OnCollisionEnter(Collision collision)
    {
        base.OnCollisionEnter(collision);
        touch(collision);
    }

    protected override void OnCollisionStay(Collision collision) => touch(collision);

    private void touch(Collision collision)
    {
        if (landing.enginesOn)
        {
            landing.scrape(collision.Normal);
        }
    }

    protected override void OnStep()
    {
        currentSpeed = mainRigidbody!.Velocity.Length();
        if (driving)
        {
            landing.probe();
            interfaceInfo?.shipCanLand(landing.canLand);
        }

        if (landing.enginesOn)
        {
            (pitchInput, yawInput) = (axes.verticalAxis, axes.horizontalAxis);
            if (realisticMovements)
            {
                realistic.fly();
            }
            else
            {
                arcade.fly();
            }

            landing.roll();
        }
    }

    public sealed class otherVehicleParts : vehicleParts
    {
        /// <summary>Have the clips of wings and wheels.</summary>
        public ClipPlayer? wings;
        public ClipPlayer? landingGear;

        /// <summary>Sticks in the cockpit.</summary>
        public Transform? rightJoystick;
        public Transform? leftJoystick;

        /// <summary>Looks down for a place to land.</summary>
        public Transform? COM;

        /// <summary>All particle systems below it blow stronger with the speed.</summary>
        public SceneObject? exhausts;
        public List<TrailRenderer> trails = [];

        /// <summary>Lies where it would land.</summary>
        public SceneObject? landMark;
    }

    public sealed class airCraftSettings
    {
        /// <summary>What it can land on.</summary>
        public LayerMask layer = LayerMask.Of(0);
        public string wingsAnimation = "";
        public string landingGearAnimation = "";

        /// <summary>For the display.</summary>
        public float maxForwardSpeed;
        public float maxBoostMultiplier;
        public bool canUseBoost;
        public bool canRoll;

        /// <summary>Metres a second with which it leaves the ground.</summary>
        public float extraTakeOffForce = 10f;

        /// <summary>Seconds until the engines push.</summary>
        public float waitTimeToTakeOff = 2f;

        /// <summary>Degrees to each side.</summary>
        public Vector2 joystickClamps = new(30f, 30f);
        public float joysticksSensitivity = 5f;

        /// <summary>Seconds that trails stay in the air.</summary>
        public float trailsTime = 5f;

        /// <summary>Metres over the ground from which it can land; it never can without.</summary>
        public float distanceToLand;
        public bool useLandMark;

        /// <summary>Stands as the ground leans.</summary>
        public bool rotateToSurfaceInLand;
    }
}
