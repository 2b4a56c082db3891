namespace Tarnwick.Game;

/// <summary>A car or motorbike in the air: how it jumps, and how it comes down.</summary>
public sealed class vehicleLeap : ComponentPart<wheeledVehicle>
{
    /// <summary>Seconds of an ordinary step: how long the force of a jump acts.</summary>
    internal const float JumpSeconds = 0.02f;
    private const float FreeFlight = 0.6f;

    /// <summary>Degrees of tilt from which its driver throws his weight against it, unless its wheels stand.</summary>
    private const float Tipping = 25f;

    /// <summary>Beyond this many it has turned over, and is set upright when it lies still.</summary>
    private const float Lost = 110f;

    /// <summary>Radians a second squared for each radian beyond that, and for each radian a second that tips it further.</summary>
    private const float Counterweight = 36f;
    private const float Check = 5f;

    /// <summary>Since it last touched anything.</summary>
    internal float secondsInAir { get; set; }

    /// <summary>Waits for the driven wheels to stand.</summary>
    public bool jump { get; private set; }

    public double lastTimeJump { get; private set; } = double.NegativeInfinity;

    public void inputJump() => jump |= Owner.MayAct && Owner.ignition.isTurnedOn && Owner.MayJump;

    internal void end() => jump = false;

    internal void touch() => secondsInAir = 0f;

    internal void act()
    {
        if (jump && Owner.anyOnGround && Owner.drive.isGripping())
        {
            jump = false;
            lastTimeJump = Time.Now;
            Owner.boost.lift();

            // A jump that was asked for in the air begins with the landing: the fall doesn't eat it.
            Rigidbody body = Owner.mainRigidbody!;
            float fall = MathF.Min(0f, Vector3.Dot(body.Velocity, Transform.Up));
            body.AddForce(Transform.Up * ((Owner.Drives.jumpPower * JumpSeconds) - fall), ForceMode.VelocityChange);
        }
    }

    /// <summary>Whoever runs over a rock or up a bank comes down on his wheels: a bump, not the end of the way.</summary>
    internal void catchRoll()
    {
        Rigidbody body = Owner.mainRigidbody!;
        float tilt = Maths.Angle(Owner.normal, Transform.Up);
        if (!Owner.driving || Owner.usingGravityControl || Owner.upright.rotating || tilt is < Tipping or > Lost
            || Owner.drive.isStanding())
        {
            return;
        }

        Vector3 back = Vector3.Cross(Transform.Up, Owner.normal).Normalized();
        float further = MathF.Max(0f, -Vector3.Dot(body.AngularVelocity, back));
        float push = ((tilt - Tipping) * Maths.DegreesToRadians * Counterweight) + (further * Check);
        body.AddTorque(back * MathF.Min(push, Counterweight), ForceMode.Acceleration);
    }

    /// <summary>After a moment in the air it turns its wheels down and its nose to where it flies.</summary>
    internal void steady()
    {
        if (Owner.anyOnGround || !Owner.Drives.preserveDirectionWhileInAir || Owner.upright.rotating || Owner.currentSpeed <= 5f)
        {
            secondsInAir = 0f;
            return;
        }

        secondsInAir += Time.Delta;
        if (secondsInAir > FreeFlight)
        {
            Vector3 tilt = Transform.ToLocalDirection(Vector3.Cross(Owner.normal, Transform.Up));
            Vector3 astray = Transform.ToLocalDirection(Vector3.Cross(Owner.mainRigidbody!.Velocity.Normalized(), Transform.Forward));
            var turn = new Vector3(-asin(tilt.X), -asin(astray.Y), -asin(tilt.Z));
            Owner.mainRigidbody.AngularVelocity = Transform.ToWorldDirection(turn);
        }

        static float asin(float value) => MathF.Asin(Maths.Clamp(value, -1f, 1f));
    }
}
