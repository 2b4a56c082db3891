namespace Tarnwick.Game;

/// <summary>A car in the air: how it gets there, and how it comes down.</summary>
public sealed class carLeap : ComponentPart<carController>
{
    /// <summary>Seconds of an ordinary step: how long the force of a jump acts.</summary>
    private const float JumpSeconds = 0.02f;

    /// <summary>What the force of holding the button adds up to in a second, at sixty frames.</summary>
    private const float ImpulseRate = 60f * JumpSeconds;
    private const float AfterJump = 0.2f;
    private const float FreeFlight = 0.6f;

    private float lastTimeJump = float.NegativeInfinity;
    private float lastTimeImpulseUsed;
    private float timeToStabilize;

    /// <summary>Waits for the driven wheels to stand.</summary>
    public bool jump { get; private set; }

    public bool usingImpulse { get; private set; }

    public void inputJump() => jump |= Owner.MayAct && Owner.isTurnedOn && Owner.settings.canJump;

    public void inputHoldOrReleaseJump(bool holdingButton)
    {
        if (!Owner.MayAct || !Owner.isTurnedOn || !Owner.settings.canImpulseHoldingJump)
        {
            return;
        }

        if (!holdingButton)
        {
            usingImpulse = false;
        }
        else if (Time.Now > lastTimeJump + AfterJump)
        {
            usingImpulse = true;
        }
    }

    internal void end() => usingImpulse = jump = false;

    internal void touch() => timeToStabilize = 0f;

    /// <summary>Takes the energy that the impulse costs.</summary>
    internal void pay()
    {
        carSettings settings = Owner.settings;
        if (usingImpulse && settings.impulseUseEnergy && Time.Now > lastTimeImpulseUsed + settings.impulseUseEnergyRate)
        {
            lastTimeImpulseUsed = Time.Now;
            Owner.hudManager.OrNull()?.removeEnergy(settings.impulseUseEnergyAmount);
        }
    }

    internal void act()
    {
        Rigidbody body = Owner.mainRigidbody!;
        if (usingImpulse)
        {
            body.AddForce(Transform.Up * (Owner.settings.impulseForce * ImpulseRate), ForceMode.Acceleration);
        }

        if (jump && Owner.anyOnGround && Owner.drive.isGripping())
        {
            jump = false;
            lastTimeJump = Time.Now;

            // A jump that was asked for in the air begins with the landing: the fall doesn't eat it.
            float fall = MathF.Min(0f, Vector3.Dot(body.Velocity, Transform.Up));
            body.AddForce(Transform.Up * ((Owner.settings.jumpPower * JumpSeconds) - fall), ForceMode.VelocityChange);
        }
    }

    /// <summary>After a moment in the air the car turns its wheels down and its nose to where it flies.</summary>
    internal void steady()
    {
        if (Owner.anyOnGround || !Owner.settings.preserveDirectionWhileInAir || Owner.rotating || Owner.currentSpeed <= 5f)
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
