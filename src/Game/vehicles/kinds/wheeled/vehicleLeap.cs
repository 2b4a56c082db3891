namespace Tarnwick.Game;

/// <summary>A car or motorbike in the air: how it jumps, and how it comes down.</summary>
public sealed class vehicleLeap : ComponentPart<wheeledVehicle>
{
    /// <summary>Seconds of an ordinary step: how long the force of a jump acts.</summary>
    internal const float JumpSeconds = 0.02f;
    private const float FreeFlight = 0.6f;

    private float timeToStabilize;

    /// <summary>Waits for the driven wheels to stand.</summary>
    public bool jump { get; private set; }

    public double lastTimeJump { get; private set; } = double.NegativeInfinity;

    public void inputJump() => jump |= Owner.MayAct && Owner.ignition.isTurnedOn && Owner.MayJump;

    internal void end() => jump = false;

    internal void touch() => timeToStabilize = 0f;

    internal void act()
    {
        if (jump && Owner.anyOnGround && Owner.drive.isGripping())
        {
            jump = false;
            lastTimeJump = Time.Now;

            // A jump that was asked for in the air begins with the landing: the fall doesn't eat it.
            Rigidbody body = Owner.mainRigidbody!;
            float fall = MathF.Min(0f, Vector3.Dot(body.Velocity, Transform.Up));
            body.AddForce(Transform.Up * ((Owner.Drives.jumpPower * JumpSeconds) - fall), ForceMode.VelocityChange);
        }
    }

    /// <summary>After a moment in the air it turns its wheels down and its nose to where it flies.</summary>
    internal void steady()
    {
        if (Owner.anyOnGround || !Owner.Drives.preserveDirectionWhileInAir || Owner.upright.rotating || Owner.currentSpeed <= 5f)
        {
            timeToStabilize = 0f;
            return;
        }

        timeToStabilize += Time.Delta;
        if (timeToStabilize > FreeFlight)
        {
            Vector3 tilt = Transform.ToLocalDirection(Vector3.Cross(Owner.normal, Transform.Up));
            Vector3 astray = Transform.ToLocalDirection(Vector3.Cross(Owner.mainRigidbody!.Velocity.Normalized(), Transform.Forward));
            var turn = new Vector3(-asin(tilt.X), -asin(astray.Y), -asin(tilt.Z));
            Owner.mainRigidbody.AngularVelocity = Transform.ToWorldDirection(turn);
        }

        static float asin(float value) => MathF.Asin(Maths.Clamp(value, -1f, 1f));
    }
}
