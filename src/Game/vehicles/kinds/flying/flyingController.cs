namespace Tarnwick.Game;

/// <summary>
/// A machine that flies wherever it is steered: forward, to the sides, up and down, and round on the spot. It stays in the air while its
/// engine runs, and falls without.
/// </summary>
public sealed partial class flyingController : motorVehicle
{
    /// <summary>Degrees a step are meant at this many steps a second.</summary>
    private const float StepRate = 50f;

    /// <summary>Metres a second at which it may sink for each metre of room.</summary>
    private const float Slowing = 3f;

    /// <summary>The part of its speed to the side that is left while steering turns it.</summary>
    private const float DriftInBends = 0.3f;

    /// <summary>Metres a second at which it comes down the last bit when its engine stops just above the ground.</summary>
    private const float SettlingSpeed = 2f;

    /// <summary>Times the room in which it looks for ground while it flies: so near, it settles instead of falling.</summary>
    private const float SettlingReach = 2.5f;

    /// <summary>Metres a second at which it comes down from the sky at most, and those that it looks down then.</summary>
    private const float LandingSpeed = 14f;
    private const float LandingReach = 100f;

    /// <summary>Metres above its rest at which it is let go.</summary>
    private const float Touching = 0.1f;

    /// <summary>Metres a second at full input.</summary>
    public float forwardSpeed = 15f;
    public float rightSpeed = 15f;
    public float upSpeed = 15f;

    /// <summary>How quickly it takes on another speed.</summary>
    public float velocityChangeSpeed = 10f;

    /// <summary>Degrees a step by which it turns on the spot.</summary>
    public float rollRotationSpeed = 5f;

    /// <summary>
    /// Degrees a second by which steering to a side turns it. It drifts to that side in flight alone then; without this it only slides.
    /// </summary>
    public float turnBySteering;

    /// <summary>For the display.</summary>
    public float maxSpeed = 30f;

    /// <summary>Looks down for ground; without a distance it finds none.</summary>
    public Transform? groundRaycastPosition;
    public float groundRaycastDistance;

    /// <summary>Metres a second away from the ground.</summary>
    public float hoverForce = 5f;

    /// <summary>How much it bobs in the air.</summary>
    public float hoverFoeceOnAir = 2f;

    /// <summary>Radians a second of its bobbing.</summary>
    public float extraHoverSpeed = 2f;

    /// <summary>How quickly it comes upright again.</summary>
    public float stabilitySpeed = 2f;

    /// <summary>0 sounds by the speed, 1 by the throttle.</summary>
    public float audioEngineSpeed;
    public float engineMinVolume = 0.5f;
    public float engineMaxVolume = 1f;
    public float minAudioPitch = 0.5f;
    public float maxAudioPitch = 1.2f;

    /// <summary>Seconds on its back or side until it turns over.</summary>
    public float timeToFlip = 2f;
    public otherVehicleParts otherCarParts = new();
    public vehicletSettings settings = new();

    [Part] internal readonly handlebars bars = new();
    [Part] internal readonly engineArms arms = new();
    [Part] internal readonly landingSight below = new();
    [Part] internal readonly midAirTouch touch = new();

    /// <summary>1 up, -1 down.</summary>
    public float heightInput { get; private set; }

    /// <summary>1 to the left, -1 to the right.</summary>
    public float rollDirection { get; private set; }

    public float motorInput { get; private set; }

    [BeginsAnew("what lies below now")] public bool groundFound { get; private set; }

    /// <summary>Its rotors run down and set it on its skids: whoever gets out where it hovers hears no crash.</summary>
    [BeginsAnew("what moves comes to rest")] private bool isSettling;

    /// <summary>From high above, with its rotors turning.</summary>
    private bool isLanding;

    internal override vehicleParts parts => otherCarParts;

    internal override bool IsLanding => below.isLanding;

    internal override bool IsHeldUp => driving && ignition.isTurnedOn;

    internal override float BoostStrength => settings.maxBoostMultiplier;

    protected override bool TakesJumpPlatforms => false;

    protected override Vector3 Sway => new(axes.horizontalAxis, rollDirection, axes.verticalAxis + heightInput);

    public void inputIncreaseHeightState(bool state) => heightInput = hold(heightInput, 1f, state);

    public void inputDecreaseHeightState(bool state) => heightInput = hold(heightInput, -1f, state);

    public void inputSetRotateToLeftState(bool state) => rollDirection = hold(rollDirection, 1f, state);

    public void inputSetRotateToRightState(bool state) => rollDirection = hold(rollDirection, -1f, state);

    public override void disableVehicle()
    {
        base.disableVehicle();
        mainRigidbody?.UseGravity = true;
    }

    /// <summary>Nobody sits in it, and it lands right below.</summary>
    internal void comeDown()
    {
        isLanding = isSettling = true;
        voices.begin(ref parts.engineAudio, parts.engineClip);
        parts.engineAudio.OrNull()?.Volume = engineMinVolume;
    }

    internal override void OnEngineStarted()
    {
        base.OnEngineStarted();
        vehicleGravityControlManager?.setCheckDownSpeedActiveState(false);
        mainRigidbody!.UseGravity = false;
        isSettling = isLanding = false;
    }

    internal override void OnEngineStopped(bool isHeard)
    {
        base.OnEngineStopped(isHeard);
        motorInput = heightInput = rollDirection = 0f;
        vehicleGravityControlManager?.setCheckDownSpeedActiveState(true);
        mainRigidbody!.UseGravity = true;
        isSettling = true;
        below.landMark.OrNull()?.SetActive(false);
        exhausts.stop();
    }

    protected override void OnFrame()
    {
        Follow(maxSpeed);
        axes.moving = ignition.isTurnedOn && (axes.axisValues != Vector2.Zero || heightInput != 0f || rollDirection != 0f);
        motorInput = ignition.burn() ? axes.verticalAxis : 0f;
        bars.show(otherCarParts.leftHandLebar, otherCarParts.rightHandLebar, motorInput, settings.steerAngleLimit);
        upright.check(timeToFlip);
        below.look();
        Rush(currentSpeed);
        if (ignition.isTurnedOn && parts.engineAudio.IsAlive())
        {
            float power = Maths.Lerp(Maths.Clamp01(currentSpeed / MathF.Max(1f, maxSpeed)), MathF.Abs(motorInput), audioEngineSpeed);
            parts.engineAudio.Volume = Maths.Lerp(
                parts.engineAudio.Volume, Maths.Lerp(engineMinVolume, engineMaxVolume, power), Time.Delta * 4f);
            parts.engineAudio.Pitch = Maths.Lerp(parts.engineAudio.Pitch, Maths.Lerp(minAudioPitch, maxAudioPitch, power), Time.Delta * 4f);
        }
    }

    protected override void OnStep()
    {
        Rigidbody body = mainRigidbody!;
        currentSpeed = body.Velocity.Length();
        if (ignition.isTurnedOn && !usingGravityControl && !upright.rotating)
        {
            fly(body);
            arms.turn();
        }
        else if (isSettling)
        {
            settle(body);
        }

        exhausts.blow(currentSpeed < 20f, currentSpeed > 10f && motorInput > 0.1f);
    }

    protected override void OnCollisionEnter(Collision collision)
    {
        base.OnCollisionEnter(collision);
        touch.feel(collision);
    }

    protected override void OnCollisionStay(Collision collision) => touch.feel(collision);

    private void settle(Rigidbody body)
    {
        Transform eye = groundRaycastPosition.OrNull() ?? Transform;
        float rest = Vector3.Dot(eye.Position - Transform.Position, normal) + Touching;
        float reach = isLanding ? LandingReach : groundRaycastDistance * SettlingReach;
        bool isOver = Physics.LookPast(Transform, eye.Position, -normal, out RayHit hit, reach, settings.layer);
        Vector3 ride = isOver ? body.VelocityOf(hit.Collider, hit.Point) : Vector3.Zero;
        isSettling = isOver && !usingGravityControl && !upright.rotating && hit.Distance > rest;
        if (isLanding)
        {
            arms.turn();
            body.Velocity = ride - (normal * Maths.Clamp(hit.Distance - rest, SettlingSpeed, LandingSpeed));
            if (!isSettling)
            {
                isLanding = false;
                OnEngineStopped(isHeard: true);
            }
        }
        else if (isSettling)
        {
            Vector3 velocity = Vector3.Lerp(body.Velocity, ride, MathF.Min(1f, Time.Delta * velocityChangeSpeed));
            body.Velocity = velocity + (normal * MathF.Max(0f, -Vector3.Dot(velocity, normal) - SettlingSpeed));
            bodyTurn.towards(body, bodyTurn.upright(Transform.Forward, normal, Transform.Up), stabilitySpeed * 2f, 3f);
        }
    }

    private void fly(Rigidbody body)
    {
        Transform eye = groundRaycastPosition.OrNull() ?? Transform;
        float bob = Time.Wave(extraHoverSpeed, MathF.PI / 2f) * 0.5f;
        Vector3 hover;
        float sinking = MathF.Max(0f, -Vector3.Dot(body.Velocity, normal));
        bool isNear = Physics.LookPast(
            Transform, eye.Position, -Transform.Up, out RayHit hit, groundRaycastDistance + sinking, settings.layer);
        groundFound = isNear && hit.Distance <= groundRaycastDistance;
        if (groundFound)
        {
            hover = (normal * ((1f - (hit.Distance / groundRaycastDistance)) * hoverForce)) + (Transform.Up * bob);
        }
        else
        {
            hover = axes.moving ? Vector3.Zero : Transform.Up * (bob * hoverFoeceOnAir);
        }

        // Nobody steers it into the ground: it slows down before.
        float mostSinking = isNear ? MathF.Max(0f, hit.Distance - (groundRaycastDistance * 0.5f)) * Slowing : float.PositiveInfinity;
        float height = groundFound ? MathF.Max(0f, heightInput) : heightInput;
        Quaternion level = bodyTurn.upright(Transform.Forward, normal, Transform.Up);
        bool turns = turnBySteering > 0f;
        float bank = axes.horizontalAxis * (turns ? Maths.Clamp01(Vector3.Dot(body.Velocity, Transform.Forward) / forwardSpeed) : 1f);
        float slide = bank * (turns ? DriftInBends : 1f);
        Vector3 wanted =
            (Vector3.Transform(new Vector3(slide * rightSpeed, 0f, motorInput * forwardSpeed), level)
            + (normal * (height * upSpeed)) + hover) * boost.boostInput;
        Vector3 velocity = Vector3.Lerp(body.Velocity, wanted, MathF.Min(1f, Time.Delta * velocityChangeSpeed));
        body.Velocity = velocity + (normal * MathF.Max(0f, -Vector3.Dot(velocity, normal) - mostSinking));

        // Leans into what it does, and turns with the buttons.
        Quaternion lean = Rotation.Euler(motorInput * arms.leanOnMove, 0f, -bank * arms.leanOnMove);
        bodyTurn.towards(body, level * lean, stabilitySpeed * 2f, 3f);
        float turning = (axes.horizontalAxis * turnBySteering) - (rollDirection * rollRotationSpeed * StepRate);
        body.AngularVelocity += normal * (turning * Maths.DegreesToRadians);
    }

    public sealed class otherVehicleParts : vehicleParts
    {
        public Transform? rightHandLebar;
        public Transform? leftHandLebar;
    }

    public sealed class vehicletSettings
    {
        /// <summary>What counts as ground.</summary>
        public LayerMask layer = LayerMask.Of(0);

        /// <summary>Degrees by which the handlebars swing.</summary>
        public float steerAngleLimit;
        public float maxBoostMultiplier;
    }
}
