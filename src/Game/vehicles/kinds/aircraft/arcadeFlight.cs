namespace Tarnwick.Game;

/// <summary>Flies where the nose points, at the speed that was asked for, and levels itself.</summary>
public sealed class arcadeFlight : ComponentPart<airCraftController>
{
    /// <summary>Degrees by which it banks in a bend.</summary>
    private const float Bank = 40f;

    /// <summary>Radians a second for a nose that points straight up or down.</summary>
    private const float Level = 3f;

    /// <summary>How quickly it turns as the driver wants.</summary>
    private const float Answer = 3f;

    /// <summary>The part of its flight to the side that the air takes in a second.</summary>
    private const float Hold = 3f;

    /// <summary>Metres a second of velocity that change in a second; without it hangs still.</summary>
    public float accelerationSpeed;
    public airCraftNonRealisticSettings nonRealisticSettings = new();

    internal void prepare()
    {
        Rigidbody body = Owner.mainRigidbody!;
        body.Damping = nonRealisticSettings.initialDrag ?? body.Damping;
        body.AngularDamping = nonRealisticSettings.initialAngularDrag ?? body.AngularDamping;
    }

    internal void fly()
    {
        Rigidbody body = Owner.mainRigidbody!;
        airCraftNonRealisticSettings flight = nonRealisticSettings;
        float speed = body.Velocity.Length();
        if (Owner.settings.canUseBoost)
        {
            float aim = Owner.boost.usingBoost ? flight.maxBoostSpeed : Owner.braking ? flight.brakeSpeed : flight.maxForwardSpeed;
            speed = Maths.Lerp(speed, aim, flight.boostAccelerationSpeed * Time.Delta);
        }

        // A bend costs no speed: what it no longer flies to the side it flies ahead.
        float present = body.Velocity.Length(), ahead = Vector3.Dot(body.Velocity, Transform.Forward);
        Vector3 aside = (body.Velocity - (Transform.Forward * ahead)) * (1f - MathF.Min(1f, Time.Delta * Hold));
        ahead = ahead < -1f ? ahead : MathF.Sqrt(MathF.Max(0f, (present * present) - aside.LengthSquared()));
        Vector3 way = (Transform.Forward * ahead) + aside;
        body.Velocity = (way.LengthSquared() > 0.01f ? way.Normalized() : Transform.Forward)
            * Maths.MoveTowards(present, speed, Time.Delta * accelerationSpeed);
        turn(body, flight);
        Owner.realistic.idle(speed / 10f);
    }

    private void turn(Rigidbody body, airCraftNonRealisticSettings flight)
    {
        Owner.rollInput = Owner.settings.canRoll ? Maths.Lerp(Owner.rollInput, Owner.rollDirection, Time.Delta * flight.rollForce) : 0f;
        float roll = Owner.rollInput * flight.rollForce;
        if (Owner.rollDirection == 0f)
        {
            // Nobody rolls it: it banks with its bends and comes level again.
            roll = (-(Owner.yawInput * Bank) - Owner.rise(Transform.Right)) * Maths.DegreesToRadians * 2f;
        }

        // Left alone, its nose comes level, too, also while it banks.
        Vector3 nod = Owner.pitchInput != 0f ? Transform.Right * (Owner.pitchInput * flight.pitchForce * 0.25f)
            : Vector3.Cross(Owner.normal, Transform.Forward) * (Vector3.Dot(Transform.Forward, Owner.normal) * Level);
        Vector3 spin = nod + (Transform.Forward * roll) + (Owner.normal * (Owner.yawInput * flight.yawForce * 0.25f));
        body.AngularVelocity = Vector3.Lerp(body.AngularVelocity, spin, MathF.Min(1f, Time.Delta * Answer));
    }

    public sealed class airCraftNonRealisticSettings
    {
        /// <summary>Metres a second.</summary>
        public float maxForwardSpeed = 50f;
        public float maxBoostSpeed = 200f;
        public float brakeSpeed;

        /// <summary>How quickly it comes to another speed.</summary>
        public float boostAccelerationSpeed = 20f;

        /// <summary>Quarters of a radian a second.</summary>
        public float pitchForce = 4f;
        public float yawForce = 4f;

        /// <summary>Radians a second.</summary>
        public float rollForce = 2f;

        /// <summary>What the air takes of its way and of its turning, on the ground too; left out, as its body has it.</summary>
        public float? initialDrag;
        public float? initialAngularDrag;
    }
}
