namespace Tarnwick.Game;

/// <summary>Engine and brakes of a car, on its wheels.</summary>
public sealed class carDrive : ComponentPart<carController>
{
    /// <summary>A wheel doesn't turn faster than this, however free it is.</summary>
    private const float FastestWheel = 3000f;

    /// <summary>Newton metres that help the car round, while its driven wheels grip.</summary>
    private const float HelpRound = 5000f;

    /// <summary>Slower than this a car that nobody drives on is held, as with a handbrake.</summary>
    private const float Standing = 3f;

    private float lastVelocity;

    /// <summary>The driver holds the handbrake.</summary>
    [NotLevelData] public bool braking;

    /// <summary>Turns a minute of the driven wheels, together.</summary>
    public float currentRearRPM { get; private set; }

    public bool reversing { get; private set; }

    /// <summary>Metres a second, each second.</summary>
    public float acceleration { get; private set; }

    internal void prepare()
    {
        joinAxle(static wheel => wheel.steerable);
        joinAxle(static wheel => wheel.powered && !wheel.steerable);
    }

    internal bool hasGround()
    {
        foreach (carController.Wheels wheel in Owner.wheelsList)
        {
            if (wheel.wheelCollider!.IsGrounded)
            {
                return true;
            }
        }

        return false;
    }

    internal bool isGripping()
    {
        foreach (carController.Wheels wheel in Owner.wheelsList)
        {
            if (wheel.powered && !wheel.wheelCollider!.IsGrounded)
            {
                return false;
            }
        }

        return true;
    }

    internal void push()
    {
        Rigidbody body = Owner.mainRigidbody!;
        float ahead = Vector3.Dot(body.Velocity, Transform.Forward);
        acceleration = (ahead - lastVelocity) / Time.Delta;
        lastVelocity = ahead;
        body.Damping = Maths.Clamp01(acceleration / 50f);
        currentRearRPM = 0f;
        foreach (carController.Wheels wheel in Owner.wheelsList)
        {
            currentRearRPM += wheel.powered ? wheel.wheelCollider!.Rpm : 0f;
        }

        reversing = Owner.motorInput <= 0f && currentRearRPM < 20f;
        float torque = findTorque();
        foreach (carController.Wheels wheel in Owner.wheelsList)
        {
            wheel.wheelCollider!.BrakeTorque = findBrake(wheel);
            wheel.wheelCollider.MotorTorque = wheel.powered ? torque : 0f;
        }

        if (Owner.steerInput != 0f && MathF.Abs(ahead) > 0.5f && isGripping())
        {
            body.AddOwnTorque(new Vector3(0f, Owner.steerInput * HelpRound * Maths.Clamp(ahead / 5f, -1f, 1f), 0f));
        }
    }

    /// <summary>The car rolls out, as one that nobody drives.</summary>
    internal void release()
    {
        foreach (carController.Wheels wheel in Owner.wheelsList)
        {
            wheel.wheelCollider.OrNull()?.MotorTorque = 0f;
            wheel.wheelCollider.OrNull()?.BrakeTorque = Owner.settings.brake / 10f;
        }
    }

    private float findTorque()
    {
        carSettings settings = Owner.settings;
        bool isTooFast = MathF.Abs(currentRearRPM * 0.5f) > FastestWheel;
        if (!Owner.driving || Owner.usingGravityControl || isTooFast || braking)
        {
            return 0f;
        }

        if (reversing)
        {
            return Owner.currentSpeed < settings.maxBackWardSpeed ? settings.engineTorque * Owner.motorInput : 0f;
        }

        return Owner.currentSpeed > settings.maxForwardSpeed * MathF.Max(1f, Owner.boostInput) ? 0f
            : (settings.useCurves ? Owner.gears.strength(Owner.currentSpeed) : 1f) * settings.engineTorque * Maths.Clamp01(Owner.motorInput) * Owner.boostInput;
    }

    private float findBrake(carController.Wheels wheel)
    {
        float brake = Owner.settings.brake, throttle = Owner.motorInput;
        if (braking)
        {
            return wheel.powered ? brake * 15f : brake / 10f;
        }

        if (MathF.Abs(throttle) <= 0.05f && !Owner.changingGear)
        {
            return Owner.currentSpeed < Standing ? brake : Owner.driving ? brake / 25f : brake / 10f;
        }

        return throttle < 0f && !reversing ? brake * MathF.Abs(throttle) * (wheel.powered ? 0.5f : 1f) : 0f;
    }

    private void joinAxle(Func<carController.Wheels, bool> belongs)
    {
        carController.Wheels? left = Owner.wheelsList.Find(wheel => wheel.leftSide && belongs(wheel)), right = Owner.wheelsList.Find(wheel => wheel.rightSide && belongs(wheel));
        if (left != null && right != null)
        {
            join(left.wheelCollider!, right.wheelCollider!);
            join(right.wheelCollider!, left.wheelCollider!);
        }
    }

    private void join(Wheel one, Wheel other) => (one.Opposite, one.AntiRoll) = (other, Owner.settings.antiRoll / one.Travel);
}
