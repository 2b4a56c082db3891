namespace Tarnwick.Game;

/// <summary>A seated vehicle that floats over ground and water and keeps itself level.</summary>
public sealed partial class hoverCraftController : hoverVehicle
{
    public List<craftEngineSettings> hoverEngineList = [];

    /// <summary>Newton metres.</summary>
    public float maxSteeringTorque = 1400f;

    /// <summary>Degrees by which it leans at full lock.</summary>
    public float rollOnTurns = 10f;
    public float rollOnTurnsTorque = 20f;

    /// <summary>Against its turning, once the steering is let go.</summary>
    public float brakingTorque;

    /// <summary>For each degree that it leans to a side.</summary>
    public float rollCompensationTorque = 10f;

    /// <summary>Seconds on its back or side until it turns over.</summary>
    public float timeToFlip = 2f;

    /// <summary>0 sounds by the engines' power, 1 by the throttle.</summary>
    public float audioEngineSpeed;
    public float engineMinVolume = 0.5f;
    public float engineMaxVolume = 1f;
    public float minAudioPitch = 0.5f;
    public float maxAudioPitch = 1.2f;

    /// <summary>Metres a second squared.</summary>
    public float maxForwardAcceleration = 20f;
    public float maxReverseAcceleration = 15f;
    public float maxBrakingDeceleration = 30f;

    /// <summary>Slows it by itself while there is no throttle.</summary>
    public float autoBrakingDeceleration;

    /// <summary>Metres a second.</summary>
    public float maxSpeed = 30f;

    /// <summary>The part of the acceleration that is left at a part of <see cref="maxSpeed"/>. Without keys there is no drive.</summary>
    public Curve accelerationCurve = new();

    /// <summary>Ground steeper than <see cref="maxPitchAngle"/> takes up to this much of its power.</summary>
    public float verticalReduction = 10f;
    public float maxPitchAngle = 45f;

    /// <summary>Drag along each of its axes.</summary>
    public Vector3 extraRigidbodyForce;
    public OtherCarParts otherCarParts = new();
    public hoverCraftSettings settings = new();

    /// <summary>How much more sharply it turns at a crawl, up to so many metres a second, and from where on it does so no more.</summary>
    private const float CrawlSteering = 1.35f;
    private const float Crawl = 4f;
    private const float Brisk = 8.3f;

    [Part] internal readonly handlebars bars = new();

    internal override IReadOnlyList<hoverEngineSettings> Engines => hoverEngineList;

    internal override vehicleParts parts => otherCarParts;

    internal override bool MayJump => settings.canJump;

    internal override float BoostStrength => settings.maxBoostMultiplier;

    internal override hoverSettings Floats => new()
    {
        layer = settings.layer,
        steeringTorque = maxSteeringTorque * Maths.Lerp(CrawlSteering, 1f, Maths.Clamp01((currentSpeed - Crawl) / (Brisk - Crawl))),
        brakingTorque = brakingTorque,
        rollOnTurns = rollOnTurns,
        rollOnTurnsTorque = rollOnTurnsTorque,
        maxSpeed = maxSpeed,
        maxForwardAcceleration = maxForwardAcceleration,
        maxReverseAcceleration = maxReverseAcceleration,
        maxBrakingDeceleration = maxBrakingDeceleration,
        autoBrakingDeceleration = autoBrakingDeceleration,
        accelerationCurve = accelerationCurve,
        maxSurfaceAngle = maxPitchAngle,
        maxSurfaceVerticalReduction = verticalReduction,
        extraRigidbodyForce = extraRigidbodyForce,
        inAirMovementMultiplier = settings.inAirMovementMultiplier,
        volume = new(engineMinVolume, engineMaxVolume),
        pitch = new(minAudioPitch, maxAudioPitch),
        audioEngineSpeed = audioEngineSpeed,
    };

    protected override float JumpPower { get => settings.jumpPower; set => settings.jumpPower = value; }

    protected override float FlipTime => timeToFlip;

    protected override (string Field, string Text)? FindOversight() =>
        accelerationCurve.Keys.Count == 0 ? ("accelerationCurve", "has no keys: it never drives") : null;

    protected override void OnStart()
    {
        Fit(hoverEngineList);
        base.OnStart();
    }

    protected override void OnFrame()
    {
        base.OnFrame();
        bars.show(otherCarParts.leftHandLebar, otherCarParts.rightHandLebar, motorInput, settings.steerAngleLimit);
    }

    protected override void OnStep()
    {
        base.OnStep();
        exhausts.blow(currentSpeed < 20f, currentSpeed > 10f && motorInput > 0.1f);
    }

    protected override void Steady()
    {
        float pitch = rise(Transform.Forward), roll = rise(Transform.Right);
        var torque = new Vector3(pitch, 0f, -roll * rollCompensationTorque * (anyOnGround ? 1f : 0.5f));
        foreach (hoverEngineSettings engine in hoverEngineList)
        {
            if (engine.mainEngine)
            {
                mainRigidbody!.AddOwnTorque(torque);
            }
        }
    }

    /// <summary>Strong enough to hold a quarter of half a ton.</summary>
    public sealed class craftEngineSettings : hoverEngineSettings
    {
        public craftEngineSettings()
        {
            (engineForce, damping, maxEngineAngle) = (4000f, 150f, 10f);
            (maxRPM, maxEmission) = (150f, 250f);
        }
    }

    public sealed class OtherCarParts : vehicleParts
    {
        public Transform? rightHandLebar;
        public Transform? leftHandLebar;
    }

    public sealed class hoverCraftSettings
    {
        /// <summary>What the engines feel.</summary>
        public LayerMask layer = LayerMask.Of(0);

        /// <summary>Degrees by which the handlebars swing.</summary>
        public float steerAngleLimit;
        public float maxBoostMultiplier;

        /// <summary>The part of the drive that is left in the air.</summary>
        public float inAirMovementMultiplier;
        public float jumpPower;
        public bool canJump;
    }
}
