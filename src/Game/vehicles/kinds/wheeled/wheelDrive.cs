namespace Tarnwick.Game;

/// <summary>Engine and brakes, on the wheels.</summary>
public sealed class wheelDrive : ComponentPart<wheeledVehicle>
{
    /// <summary>Turns a minute; a wheel doesn't turn faster than this, however free it is.</summary>
    private const float FastestWheel = 3000f;

    /// <summary>
    /// Radians a second squared that help the vehicle to turn as its wheels are steered, for each radian a second too little or too much.
    /// </summary>
    private const float Help = 9.5f;

    /// <summary>What is left of that with the handbrake: then the tail may come round.</summary>
    private const float HelpInSlide = 0.15f;

    /// <summary>Metres a second squared across that tyres can hold.</summary>
    internal const float MostAcross = 11f;

    /// <summary>A driven wheel gets this part of what its tyre can hold: it may spin, but not for long.</summary>
    private const float Overload = 1.1f;
    private const float AfterSpin = 0.6f;

    /// <summary>The part of what tyres can hold that the foot brake uses: it never locks them.</summary>
    private const float BestBrake = 0.9f;

    /// <summary>Metres a second; what nobody drives on is held below it, as with a handbrake.</summary>
    private const float Standing = 1f;

    /// <summary>Metres a second up to which all wheels pull backwards: who ran downhill against a tree gets away from it again.</summary>
    private const float BackingOut = 3f;

    /// <summary>Metres a second backwards from which on the throttle brakes first, and from which on it does nothing else.</summary>
    private static readonly Vector2 RollingBack = new(0.3f, 1.3f);

    /// <summary>Metres a second up to which steering turns a vehicle away from a bank that holds a wheel, though it hardly rolls.</summary>
    private const float HeldByBank = 2.5f;

    /// <summary>Radians a second at full lock there, and the radians a second squared that overcome standing tyres.</summary>
    private const float TurnFromBank = 1f;
    private const float StrengthFromBank = 12f;

    /// <summary>Metres a second up to which all wheels pull uphill.</summary>
    private const float Climbing = 10f;

    /// <summary>The part of the engine that undriven wheels get there.</summary>
    private const float HelpUphill = 0.6f;

    /// <summary>
    /// Metres of height for each metre of way: all of that help is there from the second to the third, which is a hill of 31 degrees.
    /// Beyond the fourth, at 37 degrees, a bank keeps vehicles out as ever.
    /// </summary>
    private static readonly Vector4 Hills = new(0.26f, 0.42f, 0.52f, 0.6f);

    /// <summary>
    /// For a wheel a kerb is as steep as a cliff, but the vehicle stays level on it: ground is at most so many degrees steeper than that
    /// leans.
    /// </summary>
    private const float Kerb = 10f;

    /// <summary>Steering up to here, of 1, is none.</summary>
    private const float Straight = 0.15f;

    /// <summary>A player's throttle up to here is none. Who drives by sums means each of them.</summary>
    private const float LooseStick = 0.05f;

    /// <summary>The part of its brakes that works on a vehicle without driver: who jumps out finds it again a few steps ahead.</summary>
    private const float LeftBehind = 1f / 3f;

    private float lastVelocity;

    /// <summary>Metres between front and back wheels.</summary>
    internal float wheelbase { get; private set; } = 1f;

    /// <summary>The driver holds the handbrake.</summary>
    [NotLevelData] public bool braking;

    /// <summary>With the handbrake in a bend the tail comes round; straight on it only brakes, as hard as tyres can.</summary>
    private bool slides => braking && Owner.SlidesOnHandbrake && MathF.Abs(Owner.steering.steerInput) > Straight;

    /// <summary>Turns a minute of the driven wheels, together.</summary>
    public float currentRearRPM { get; private set; }

    public bool reversing { get; private set; }

    /// <summary>Up to 1: it still rolls back, and its driver wants to go ahead. It stops first.</summary>
    [BeginsAnew("what moves comes to rest")] internal float haltsFirst { get; private set; }

    /// <summary>Metres a second, each second.</summary>
    [BeginsAnew("what moves comes to rest")] public float acceleration { get; private set; }

    /// <summary>Let go it is off, whatever has hold of the vehicle meanwhile.</summary>
    public void inputHoldOrReleaseBrake(bool holdingButton) => braking = holdingButton && Owner.MayAct;

    internal void prepare()
    {
        float front = float.NegativeInfinity, back = float.PositiveInfinity;
        foreach (vehicleWheel wheel in Owner.wheels)
        {
            float place = placeOf(wheel.wheelCollider!).Z;
            (front, back) = (MathF.Max(front, place), MathF.Min(back, place));
        }

        wheelbase = MathF.Max(1f, front - back);
    }

    /// <summary>Metres along the vehicle's own axes, however large it is.</summary>
    internal Vector3 placeOf(Wheel wheel) => Transform.ToLocalPoint(wheel.Transform.Position) * Transform.Scale;

    internal bool hasGround()
    {
        for (int i = 0; i < Owner.wheels.Count; i++)
        {
            if (Owner.wheels[i].wheelCollider!.IsGrounded)
            {
                return true;
            }
        }

        return false;
    }

    internal void feelGround()
    {
        for (int i = 0; i < Owner.wheels.Count; i++)
        {
            if (Owner.wheels[i].wheelCollider is { IsGrounded: true } wheel)
            {
                Owner.steep.feel(wheel.ContactNormal);
            }
        }

        Owner.steep.stop(Maths.Angle(Transform.Up, Owner.normal) + Kerb);
    }

    /// <summary>More than half of its wheels stand on something.</summary>
    internal bool isStanding()
    {
        int standing = 0;
        for (int i = 0; i < Owner.wheels.Count; i++)
        {
            standing += Owner.wheels[i].wheelCollider!.IsGrounded ? 1 : 0;
        }

        return standing > Owner.wheels.Count / 2;
    }

    /// <summary>All driven wheels stand on something.</summary>
    internal bool isGripping()
    {
        for (int i = 0; i < Owner.wheels.Count; i++)
        {
            if (Owner.wheels[i].isDriven && !Owner.wheels[i].wheelCollider!.IsGrounded)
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
        for (int i = 0; i < Owner.wheels.Count; i++)
        {
            currentRearRPM += Owner.wheels[i].isDriven ? Owner.wheels[i].wheelCollider!.Rpm : 0f;
        }

        reversing = Owner.motorInput <= 0f && currentRearRPM < 20f;
        float grip = Owner.steep.hold(Owner.motorInput);
        haltsFirst = Owner.driving && Owner.motorInput > 0f ? grip * Maths.InverseLerp(RollingBack.X, RollingBack.Y, -ahead) : 0f;
        float torque = findTorque() * grip * (1f - haltsFirst);
        float free = torque * (reversing ? Maths.Clamp01(1f - (MathF.Abs(ahead) / BackingOut))
            : findHelpUphill(ahead, Vector3.Dot(Transform.Forward, body.Up)));
        (float unused, bool isHeld) = (0f, false);
        for (int i = 0; i < Owner.wheels.Count; i++)
        {
            Wheel wheel = Owner.wheels[i].wheelCollider!;
            wheel.BrakeTorque = findBrake(Owner.wheels[i]);
            wheel.MotorTorque = limit(Owner.wheels[i].isDriven ? torque : free, wheel);
            unused += Owner.wheels[i].isDriven ? torque - wheel.MotorTorque : 0f;
            isHeld |= Owner.wheels[i].isDriven && wheel.IsGrounded;
        }

        lockAxle(unused * Maths.Clamp01(1f - (MathF.Abs(ahead) / Climbing)), isHeld);

        if (MathF.Abs(ahead) > 0.5f && Owner.driving && Owner.HoldsItsLine)
        {
            helpRound(body, ahead);
        }

        if (Owner.driving && Owner.motorInput > 0f && Owner.steep.isLeft(Owner.steering.steerInput))
        {
            turnFromBank(body, ahead);
        }
    }

    /// <summary>The vehicle comes to a halt, as one that nobody drives.</summary>
    internal void release()
    {
        braking = false;
        for (int i = 0; i < Owner.wheels.Count; i++)
        {
            Owner.wheels[i].wheelCollider.OrNull()?.MotorTorque = 0f;
            Owner.wheels[i].wheelCollider.OrNull()?.BrakeTorque = Owner.Drives.brake * LeftBehind;
        }
    }

    /// <summary>
    /// At the foot of a bank a driven wheel may hang in the air: the others pull for it, or the vehicle would stand there for ever.
    /// </summary>
    /// <param name="isHeld">One of the driven wheels stands on something, which is enough.</param>
    private void lockAxle(float unused, bool isHeld)
    {
        for (int i = 0; i < Owner.wheels.Count && unused != 0f; i++)
        {
            if (Owner.wheels[i].isDriven || !isHeld)
            {
                Wheel wheel = Owner.wheels[i].wheelCollider!;
                float had = wheel.MotorTorque;
                wheel.MotorTorque = limit(had + unused, wheel);
                unused -= wheel.MotorTorque - had;
            }
        }
    }

    private static float limit(float torque, Wheel wheel)
    {
        float part = MathF.Abs(wheel.ForwardSlip) > 0.35f ? AfterSpin : Overload;
        float most = MathF.Max(50f, hold(wheel) * part);
        return Maths.Clamp(torque, -most, most);
    }

    private static float findHelpUphill(float ahead, float climb) => HelpUphill * Maths.Clamp01(1f - (ahead / Climbing))
        * Maths.Clamp01((climb - Hills.X) / (Hills.Y - Hills.X)) * Maths.Clamp01((Hills.W - climb) / (Hills.W - Hills.Z));

    /// <summary>On its ground, which may be a ferry.</summary>
    private static bool stands(Wheel wheel) => MathF.Abs(wheel.Spin) * wheel.WorldRadius < Standing && MathF.Abs(wheel.ForwardSlip) < 0.5f;

    /// <summary>Newton metres that a tyre can hold ahead, besides what it holds across just now.</summary>
    private static float hold(Wheel wheel)
    {
        float across = MathF.Min(1f, MathF.Abs(wheel.SideSlip) / wheel.SideGrip.PeakSlip);
        return wheel.Load * wheel.ForwardGrip.Peak * wheel.WorldRadius * MathF.Sqrt(MathF.Max(0.1f, 1f - (across * across)));
    }

    /// <summary>Keys steer all or nothing: without help they'd spin the vehicle in every bend.</summary>
    private void helpRound(Rigidbody body, float ahead)
    {
        float wanted = ahead * MathF.Tan(Owner.steering.angle * Maths.DegreesToRadians) / wheelbase;
        float most = MostAcross / MathF.Max(1f, MathF.Abs(ahead));
        float missing = Maths.Clamp(wanted, -most, most) - Vector3.Dot(body.AngularVelocity, Transform.Up);
        float help = Maths.Clamp(missing * Help, -Owner.MostHelp, Owner.MostHelp) * (slides ? HelpInSlide : 1f);
        body.AddOwnTorque(new Vector3(0f, help, 0f), ForceMode.Acceleration);
    }

    /// <summary>With one wheel against a bank it would stand for ever, though its driver steers to free ground.</summary>
    private void turnFromBank(Rigidbody body, float ahead)
    {
        float missing = (Owner.steering.steerInput * TurnFromBank) - Vector3.Dot(body.AngularVelocity, Transform.Up);
        float most = StrengthFromBank * Maths.Clamp01(1f - (MathF.Abs(ahead) / HeldByBank));
        body.AddOwnTorque(new Vector3(0f, Maths.Clamp(missing * StrengthFromBank * 2f, -most, most), 0f), ForceMode.Acceleration);
    }

    /// <summary>Metres a second above what it can drive now: it was boosted, or the level slows it down.</summary>
    private float excess =>
        (Owner.currentSpeed - (Owner.Drives.maxForwardSpeed * MathF.Max(1f, Owner.boost.boostInput))) / Owner.SpeedUnit;

    private float findTorque()
    {
        wheeledSettings settings = Owner.Drives;
        if (!Owner.driving || Owner.usingGravityControl || braking || MathF.Abs(currentRearRPM * 0.5f) > FastestWheel)
        {
            return 0f;
        }

        if (reversing)
        {
            return Owner.currentSpeed < Owner.MostBackward ? settings.engineTorque * Owner.motorInput : 0f;
        }

        return excess > 0f ? 0f
            : (settings.useCurves ? Owner.gears.strength(Owner.currentSpeed) : 1f)
                * settings.engineTorque * Maths.Clamp01(Owner.motorInput) * Owner.boost.boostInput;
    }

    private float findBrake(vehicleWheel wheel)
    {
        float brake = Owner.Drives.brake, throttle = Owner.motorInput;
        Wheel tyre = wheel.wheelCollider!;
        if (slides)
        {
            return wheel.isDriven ? brake * 15f : brake / 10f;
        }

        if (braking)
        {
            return hold(tyre) * BestBrake;
        }

        if (MathF.Abs(throttle) <= (Owner.MayAct ? LooseStick : 0f) && !(Owner.gears.changingGear && Owner.driving))
        {
            return stands(tyre) ? brake : Owner.driving ? brake / 25f : brake * LeftBehind;
        }

        if (reversing)
        {
            return Owner.currentSpeed > Owner.MostBackward ? brake / 10f : 0f;
        }

        if (throttle > 0f && excess > 0f)
        {
            // As without throttle, and softly at the end: it doesn't tremble at its top speed.
            return brake / 25f * Maths.Clamp01(excess);
        }

        // A wheel in the air holds nothing, but it has to stop as well: while it spins on, nobody gets back from the tree he ran into.
        float foot = throttle > 0f ? throttle * haltsFirst : -throttle;
        return MathF.Min(brake * foot * (wheel.isDriven ? 0.5f : 1f), MathF.Max(hold(tyre) * BestBrake, brake / 25f));
    }
}
