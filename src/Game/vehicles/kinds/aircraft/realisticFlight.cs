namespace Tarnwick.Game;

/// <summary>Flies with throttle, lift, drag and banked turns, and levels itself when it is left alone.</summary>
public sealed class realisticFlight : ComponentPart<airCraftController>
{
    /// <summary>
    /// Radians a second squared for each metre a second at full input, and the part of its turning that the air takes in a second.
    /// </summary>
    private const float Answer = 0.03f;
    private const float AirDrag = 2f;

    public float maxEnginePower = 40f;
    public float liftAmount = 0.002f;

    /// <summary>Metres a second at which nothing lifts it any more.</summary>
    public float stopLiftAtSpeed = 300f;
    public float pitchForce = 0.75f;
    public float yawForce = 0.75f;
    public float rollForce = 0.75f;

    /// <summary>How much a bank turns it.</summary>
    public float bankedTurnForce = 0.5f;

    /// <summary>How strongly it flies where it points.</summary>
    public float aeroDynamicForce = 0.02f;
    public float bankedTurnPitch = 0.5f;

    /// <summary>How strongly it levels itself.</summary>
    public float bankedRollForce = 0.1f;
    public float bankedPitchForce = 0.1f;

    /// <summary>Drag is multiplied by it while braking.</summary>
    public float brakesForce = 20f;

    /// <summary>Throttle a second.</summary>
    public float throttleChangeSpeed = 0.3f;
    public float dragIncreaseFactor = 0.001f;

    /// <summary>Power that boosting adds.</summary>
    public float boostMultiplier;
    public float boostAccelerationSpeed;
    public airCraftRealisticSettings realisticSettings = new();

    /// <summary>The jets that lifted it off the ground still carry it, as far as its wings don't.</summary>
    private bool isHeldUp;

    /// <summary>Of its body, along its way and round.</summary>
    private (float Along, float Round)? ownDrag;
    private float currentBoost;
    private float pitchAngle;
    private float rollAngle;

    /// <summary>0..1.</summary>
    public float Throttle { get; private set; }

    public float EnginePower { get; private set; }

    /// <summary>Metres a second.</summary>
    public float ForwardSpeed { get; private set; }

    /// <summary>The wings bear the aircraft all by themselves.</summary>
    internal bool isBorne { get; private set; }

    internal void idle(float power) => EnginePower = Maths.Lerp(EnginePower, power, Time.Delta * 5f);

    internal void begin(bool isLifted)
    {
        isHeldUp = isLifted;
        ownDrag ??= (Owner.mainRigidbody!.Damping, Owner.mainRigidbody.AngularDamping);
    }

    /// <summary>The engines are off: who braked until then falls like anything else.</summary>
    internal void end()
    {
        if (ownDrag is { } own)
        {
            (Owner.mainRigidbody!.Damping, Owner.mainRigidbody.AngularDamping) = own;
        }
    }

    internal void fly()
    {
        Rigidbody body = Owner.mainRigidbody!;
        float step = Time.Delta;
        if (Owner.settings.canRoll)
        {
            Owner.rollInput = Maths.Lerp(Owner.rollInput, Owner.rollDirection, step * rollForce);
        }

        measure();
        float banked = MathF.Sin(rollAngle);
        if (Owner.rollDirection == 0f)
        {
            Owner.rollInput = -rollAngle * bankedRollForce;
        }

        if (Owner.pitchInput == 0f)
        {
            Owner.pitchInput = (-pitchAngle * bankedPitchForce) - MathF.Abs(banked * banked * bankedTurnPitch);
        }

        if (Owner.settings.canUseBoost)
        {
            currentBoost = Maths.Lerp(currentBoost, Owner.boost.usingBoost ? boostMultiplier : 0f, boostAccelerationSpeed * step);
        }

        Throttle = Maths.Clamp01(Throttle + ((Owner.braking ? -1f : 1f) * step * throttleChangeSpeed));
        EnginePower = (Throttle * maxEnginePower) + currentBoost;
        Vector3 velocity = body.Velocity;
        float speed = velocity.Length();
        ForwardSpeed = MathF.Max(0f, Vector3.Dot(velocity, Transform.Forward));
        body.Damping = (realisticSettings.initialDrag + (speed * dragIncreaseFactor)) * (Owner.braking ? brakesForce : 1f);
        body.AngularDamping = realisticSettings.initialAngularDrag + (ForwardSpeed / (body.Mass / 10f)) + AirDrag;
        float aligned = 0f;
        if (speed > 0.1f)
        {
            aligned = Vector3.Dot(Transform.Forward, velocity / speed);
            aligned *= aligned;
            body.Velocity = Vector3.Lerp(
                velocity, Transform.Forward * ForwardSpeed, MathF.Min(1f, aligned * ForwardSpeed * aeroDynamicForce * step));
        }

        float lift = ForwardSpeed * ForwardSpeed * liftAmount * aligned * Maths.Clamp01(1f - (ForwardSpeed / stopLiftAtSpeed));
        Vector3 up = Vector3.Cross(velocity, Transform.Right).Normalized();
        body.AddForce((Transform.Forward * EnginePower) + (up * lift), ForceMode.Acceleration);

        float missing = body.Gravity.Length() - (Vector3.Dot(up, Owner.normal) * lift);
        isBorne = missing <= 0f;
        isHeldUp &= !isBorne;
        if (isHeldUp)
        {
            body.AddForce(Owner.normal * missing, ForceMode.Acceleration);
        }

        // Whatever its mass and build: a small craft would spin round.
        Vector3 torque = (Transform.Right * (Owner.pitchInput * pitchForce))
            + (Transform.Up * ((Owner.yawInput * yawForce) + (-banked * bankedTurnForce)))
            + (Transform.Forward * (Owner.rollInput * rollForce));
        body.AddTorque(torque * (ForwardSpeed * aligned * Answer), ForceMode.Acceleration);
    }

    /// <summary>How it lies in the air; straight up or down, both stay as they were.</summary>
    private void measure()
    {
        Vector3 up = Owner.normal, flat = Transform.Forward.OnPlane(up);
        if (flat.LengthSquared() > 1e-6f)
        {
            Vector3 ahead = Transform.ToLocalDirection(flat.Normalized()),
                right = Transform.ToLocalDirection(Vector3.Cross(up, flat.Normalized()));
            pitchAngle = MathF.Atan2(ahead.Y, ahead.Z);
            rollAngle = -MathF.Atan2(right.Y, right.X);
        }
    }

    public sealed class airCraftRealisticSettings
    {
        public float initialDrag;
        public float initialAngularDrag;
    }
}
