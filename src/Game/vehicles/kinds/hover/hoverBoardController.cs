namespace Tarnwick.Game;

/// <summary>A board that floats, with a rider who stands on it and leans with it. It can ride on rails.</summary>
public sealed partial class hoverBoardController : hoverVehicle, IGoesAlong
{
    public List<hoverEngineSettings> hoverEngineList = [];
    public OtherCarParts otherCarParts = new();
    public hoverCraftSettings settings = new();
    public float stabilitySpeed = 2f;

    [Part] internal readonly boardRider rider = new();

    private hoverBoardWayPoints? wayPointsManager;

    /// <summary>A rail leads it.</summary>
    public bool usingHoverBoardWaypoint { get; private set; }

    internal override IReadOnlyList<hoverEngineSettings> Engines => hoverEngineList;

    internal override vehicleParts parts => otherCarParts;

    internal override bool MayBoost => settings.canUseBoost && !usingHoverBoardWaypoint;

    internal override bool MayJump => settings.canJump;

    internal override bool IsHeldUp => usingHoverBoardWaypoint;

    internal override float BoostStrength => settings.maxBoostMultiplier;

    internal override bool NeedsFuelToStart => false;

    internal override bool TakesRawAxis => axes.touchPlatform;

    internal override hoverSettings Floats => new()
    {
        layer = settings.layer,
        steeringTorque = settings.steeringTorque,
        brakingTorque = settings.brakingTorque,
        rollOnTurns = settings.rollOnTurns,
        rollOnTurnsTorque = settings.rollOnTurnsTorque,
        maxSpeed = settings.maxSpeed,
        maxForwardAcceleration = settings.maxForwardAcceleration,
        maxReverseAcceleration = settings.maxReverseAcceleration,
        maxBrakingDeceleration = settings.maxBrakingDeceleration,
        autoBrakingDeceleration = settings.autoBrakingDeceleration,
        accelerationCurve = settings.accelerationCurve,
        maxSurfaceAngle = settings.maxSurfaceAngle,
        maxSurfaceVerticalReduction = settings.maxSurfaceVerticalReduction,
        extraRigidbodyForce = settings.extraRigidbodyForce,
        inAirMovementMultiplier = settings.inAirMovementMultiplier,
        volume = new(settings.engineMinVolume, settings.engineMaxVolume),
        pitch = new(settings.minAudioPitch, settings.maxAudioPitch),
        audioEngineSpeed = settings.audioEngineSpeed,
    };

    protected override bool IsLed => usingHoverBoardWaypoint;

    protected override float LedSpeed => wayPointsManager.OrNull()?.currentMovementSpeed ?? 0f;

    protected override float JumpPower { get => settings.jumpPower; set => settings.jumpPower = value; }

    protected override float FlipTime => settings.timeToFlip;

    public float getVerticalAxis() => axes.verticalAxis;

    /// <summary>A rail takes the board over, or lets it go.</summary>
    public void enterOrExitFromWayPoint(bool state)
    {
        usingHoverBoardWaypoint = state;
        vehicleGravityControlManager?.Enabled = !state;
        mainRigidbody!.IsKinematic = state;
    }

    public void receiveWayPoints(hoverBoardWayPoints wayPoints) => wayPointsManager = wayPoints;

    /// <summary>The rail stays where it is.</summary>
    void IGoesAlong.goAlong(playerController? friend)
    {
        if (usingHoverBoardWaypoint)
        {
            wayPointsManager.OrNull()?.pickOrReleaseVehicle(state: false, auto: false);
            mainRigidbody!.Velocity = Vector3.Zero;
        }
    }

    public override void inputJump()
    {
        if (!usingHoverBoardWaypoint)
        {
            base.inputJump();
        }
        else if (MayAct && ignition.isTurnedOn && settings.canJump)
        {
            wayPointsManager.OrNull()?.letJump();
            leap((normal + mainRigidbody!.Velocity.Normalized()) * settings.jumpPower);
        }
    }

    public override void disableVehicle()
    {
        if (usingHoverBoardWaypoint)
        {
            wayPointsManager.OrNull()?.pickOrReleaseVehicle(state: false, auto: false);
        }

        base.disableVehicle();
        otherCarParts.gravityCenterCollider.OrNull()?.Enabled = false;
    }

    protected override (string Field, string Text)? FindOversight() =>
        settings.accelerationCurve.Keys.Count == 0 ? ("settings", "has no `accelerationCurve`: it never drives") : FindIdleBoost();

    protected override void OnStart()
    {
        Fit(hoverEngineList);
        base.OnStart();
        otherCarParts.gravityCenterCollider.OrNull()?.Enabled = false;
        mainRigidbody?.CentreOfMass = settings.centerOfMassOffset;
    }

    protected override void OnDriverChanged()
    {
        base.OnDriverChanged();
        otherCarParts.gravityCenterCollider.OrNull()?.Enabled = driving;
        rider.change();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        rider.balance();
    }

    protected override void OnAfterFrame() => rider.lean();

    protected override void Steady() =>
        mainRigidbody!.AddTorque(Vector3.Cross(Transform.Up, normal) * (stabilitySpeed * stabilitySpeed));

    public sealed class OtherCarParts : vehicleParts
    {
        /// <summary>What the rider stands on: it leans with him.</summary>
        public Transform? playerGravityCenter;

        /// <summary>The rider's body, solid only while he rides.</summary>
        public Collider? gravityCenterCollider;
    }

    public sealed class hoverCraftSettings
    {
        /// <summary>What the engines feel.</summary>
        public LayerMask layer = LayerMask.Of(0);

        /// <summary>Newton metres.</summary>
        public float steeringTorque = 120f;

        /// <summary>Against its turning, once the steering is let go.</summary>
        public float brakingTorque = 200f;

        /// <summary>Metres a second.</summary>
        public float maxSpeed = 30f;

        /// <summary>Metres a second squared.</summary>
        public float maxForwardAcceleration = 20f;
        public float maxReverseAcceleration = 15f;
        public float maxBrakingDeceleration = 30f;

        /// <summary>Slows it by itself while there is no throttle.</summary>
        public float autoBrakingDeceleration = 20f;

        /// <summary>Degrees by which it leans at full lock.</summary>
        public float rollOnTurns = 10f;
        public float rollOnTurnsTorque = 10f;

        /// <summary>Seconds on its back or side until it turns over.</summary>
        public float timeToFlip = 2f;

        /// <summary>0 sounds by the engines' power, 1 by the throttle.</summary>
        public float audioEngineSpeed = 0.5f;
        public float engineMinVolume = 0.5f;
        public float engineMaxVolume = 1f;
        public float minAudioPitch = 0.4f;
        public float maxAudioPitch = 1f;

        /// <summary>
        /// The part of the acceleration that is left at a part of <see cref="maxSpeed"/>. Without keys there is no drive.
        /// </summary>
        public Curve accelerationCurve = new();

        /// <summary>Ground steeper than this takes power; from 90 degrees on it never does.</summary>
        public float maxSurfaceAngle = 110f;
        public float maxSurfaceVerticalReduction = 10f;

        /// <summary>Drag along each of its axes.</summary>
        public Vector3 extraRigidbodyForce = new(2f, 0.1f, 0.2f);
        public Vector3 centerOfMassOffset;
        public float maxBoostMultiplier;

        /// <summary>The part of the drive that is left in the air.</summary>
        public float inAirMovementMultiplier;

        /// <summary>Metres a second.</summary>
        public float jumpPower;
        public bool canJump;
        public bool canUseBoost;
    }
}
