namespace Tarnwick.Game;

/// <summary>
/// Against a wall, and behind a heavy crate, the legs go only as fast as the body gets ahead: nobody runs on the spot. The body still
/// pushes with all its speed, so that it slides along walls and round corners.
/// </summary>
public sealed class characterWayAhead : characterPart
{
    /// <summary>Seconds after which the legs have caught up with a body that is free again.</summary>
    private const float TimeToCatchUp = 0.25f;

    /// <summary>Seconds after a bump in which the body still minds what it bumped into.</summary>
    private const float SecondsOfCare = 0.3f;

    /// <summary>The part of the widest body that would pass over the ground.</summary>
    private const float Slimness = 0.95f;

    private bool isHeldUp;

    private double lastTimeBumped = double.NegativeInfinity;
    private double lastTimeHeldUp;
    private Vector3 directionHeldUp;

    /// <summary>On a hill he pushes against a bank that is too steep for him.</summary>
    internal bool isGrazing => Time.Now < lastTimeBumped + SecondsOfCare && Owner.footing.playerOnGround && Owner.footing.hitAngle > 0f && Owner.heading.isMoving;

    /// <summary>What the legs asked of the body in the last step.</summary>
    internal Vector3 legVelocity { get; private set; }

    /// <summary>The part of its speed with which the body gets ahead; 1 where nothing is in the way.</summary>
    internal float paceAhead { get; private set; } = 1f;

    internal void rememberLegs(Vector3 velocity) => legVelocity = velocity;

    internal void checkWayAhead()
    {
        if (Vector3.Dot(Owner.ride.ownVelocity - legVelocity, legVelocity) < -0.05f * legVelocity.LengthSquared())
        {
            lastTimeBumped = Time.Now;
        }

        // Without a table of speeds, legs that stand couldn't tell how fast the body wants to go.
        float speed = Owner.ride.ownVelocity.Length(), wanted = Owner.firstPersonPace.usingAnimator && Owner.legs.noRootRunMovementSpeed <= 0f ? 0f : legVelocity.Length();
        bool isBlocked = speed < wanted * 0.8f;
        Vector3 direction = Owner.heading.moveInput.Normalized();
        if (isBlocked)
        {
            lastTimeHeldUp = Time.Now;
            directionHeldUp = isHeldUp ? directionHeldUp : direction;
        }

        isHeldUp = (isHeldUp || isBlocked) && Time.Now < lastTimeHeldUp + TimeToCatchUp && Owner.heading.isMoving && Owner.footing.playerOnGround
            && Vector3.Dot(direction, directionHeldUp) > 0.8f;
        paceAhead = isHeldUp && speed < wanted ? speed / wanted : 1f;
        Owner.sprint.showSprint();
    }

    /// <summary>While the legs are slow, the table of speeds says how fast the body pushes.</summary>
    internal Vector3 pushAhead(Vector3 velocity)
    {
        float speed = isHeldUp && Owner.legs.useRootMotionActive ? Owner.legs.noRootSpeed() : 0f;
        return speed * Owner.heading.moveInput.Length() > velocity.Length() ? Owner.heading.moveInput * speed : velocity;
    }

    /// <summary>
    /// Who walks up a hill along a bank that is too steep for him rises out of its reach with each step, and runs into it again with the next.
    /// Going no further than to its face, he doesn't tremble.
    /// </summary>
    internal Vector3 glideAlong(Vector3 velocity)
    {
        Vector3 up = Transform.Up, way = velocity.OnPlane(up), ground = Owner.footing.groundNormal;
        if (Time.Now > lastTimeBumped + SecondsOfCare || Owner.footing.hitAngle == 0f || way.Length() < 0.1f)
        {
            return velocity;
        }

        // Slim enough to pass over the ground itself, in which round feet stand a little.
        float steepness = Vector3.Dot(ground, up), radius = shape.Radius * steepness * Slimness;
        Vector3 uphill = way - (up * (Vector3.Dot(way, ground) / steepness));
        float step = uphill.Length() * stepTime;
        if (!Physics.FeelWide(shape, Transform.Position + (up * shape.Radius), radius, uphill, out RayHit hit, step + (shape.Radius * 2f), Owner.footing.layer)
            || hit.Body is { IsKinematic: false } || !Owner.footing.isTooSteep(Maths.Angle(hit.Normal, up)))
        {
            return velocity;
        }

        Vector3 away = hit.Normal.OnPlane(up).Normalized();
        float approach = -Vector3.Dot(uphill.Normalized(), hit.Normal), into = -Vector3.Dot(way, away);
        float free = hit.Distance - ((shape.Radius - radius) / MathF.Max(0.01f, approach));
        return velocity + (away * (MathF.Max(0f, into) * (1f - Maths.Clamp01(free / step))));
    }
}
