namespace Tarnwick.Game;

/// <summary>Engine and brakes of a car, on its wheels.</summary>
public sealed class carDrive : ComponentPart<carController>
{
    /// <summary>A wheel doesn't turn faster than this, however free it is.</summary>
    private const float FastestWheel = 3000f;

    /// <summary>Newton metres that at most help the car to turn as its wheels are steered, neither less nor more, while it has grip.</summary>
    private const float MostHelp = 5000f;

    /// <summary>Newton metres for each radian a second that it turns too little or too much.</summary>
    private const float Help = 14000f;

    /// <summary>What is left of that with the handbrake: then the tail may come round.</summary>
    private const float HelpInSlide = 0.15f;

    /// <summary>Metres a second squared across that tyres can hold.</summary>
    private const float MostAcross = 11f;

    /// <summary>A driven wheel gets this part of what its tyre can hold: it may spin, but not for long.</summary>
    private const float Overload = 1.1f;
    private const float AfterSpin = 0.6f;

    /// <summary>The part of what tyres can hold that the foot brake uses: it never locks them.</summary>
    private const float BestBrake = 0.9f;

    /// <summary>Slower than this a car that nobody drives on is held, as with a handbrake.</summary>
    private const float Standing = 3f;

    private float lastVelocity;
    private float wheelbase = 1f;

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
        float front = float.NegativeInfinity, back = float.PositiveInfinity;
        foreach (carController.Wheels wheel in Owner.wheelsList)
        {
            float place = Transform.ToLocalPoint(wheel.wheelCollider!.Transform.Position).Z;
            (front, back) = (MathF.Max(front, place), MathF.Min(back, place));
        }

        wheelbase = MathF.Max(1f, front - back);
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
            wheel.wheelCollider.MotorTorque = wheel.powered ? limit(torque, wheel.wheelCollider) : 0f;
        }

        if (MathF.Abs(ahead) > 0.5f && Owner.driving && isGripping())
        {
            helpRound(body, ahead);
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

    private static float limit(float torque, Wheel wheel)
    {
        float part = MathF.Abs(wheel.ForwardSlip) > 0.35f ? AfterSpin : Overload;
        float most = MathF.Max(50f, wheel.Load * wheel.ForwardGrip.Peak * wheel.Radius * part);
        return Maths.Clamp(torque, -most, most);
    }

    /// <summary>Keys steer all or nothing: without help they'd spin the car in every bend.</summary>
    private void helpRound(Rigidbody body, float ahead)
    {
        float wanted = ahead * MathF.Tan(Owner.steerInput * Owner.settings.steerAngleLimit * Maths.DegreesToRadians) / wheelbase;
        float most = MostAcross / MathF.Max(1f, MathF.Abs(ahead));
        float missing = Maths.Clamp(wanted, -most, most) - Vector3.Dot(body.AngularVelocity, Transform.Up);
        float help = Maths.Clamp(missing * Help, -MostHelp, MostHelp) * (braking ? HelpInSlide : 1f);
        body.AddOwnTorque(new Vector3(0f, help, 0f));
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

        if (throttle >= 0f || reversing)
        {
            return 0f;
        }

        Wheel tyre = wheel.wheelCollider!;
        return MathF.Min(brake * MathF.Abs(throttle) * (wheel.powered ? 0.5f : 1f), tyre.Load * tyre.ForwardGrip.Peak * tyre.Radius * BestBrake);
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
