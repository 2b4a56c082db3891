namespace Tarnwick.Game;

/// <summary>
/// Against a wall, and behind a heavy crate, the legs go only as fast as the body gets ahead: nobody runs on the spot. The body still
/// pushes with all its speed, so that it slides along walls and round corners.
/// </summary>
public sealed class characterWayAhead : characterPart
{
    /// <summary>Seconds after which the legs have caught up with a body that is free again.</summary>
    private const float TimeToCatchUp = 0.25f;

    /// <summary>Seconds after a bump in which the next one is due.</summary>
    private const float SecondsOfCare = 0.3f;

    /// <summary>Metres that the feet reach ahead of the body's middle, and metres down that are no more than a step.</summary>
    private const float Toes = 0.1f;
    private const float Step = 0.6f;

    private bool isHeldUp;

    /// <summary>
    /// By <see cref="SceneTime.RealNow"/>: so long he goes over no edge, since nobody knows yet whether he wants to hang from it.
    /// </summary>
    internal double staysUntil { private get; set; }

    private double lastTimeBumped = double.NegativeInfinity;
    private double lastTimeHeldUp;
    private Vector3 directionHeldUp;

    /// <summary>On a hill he pushes against a bank that is too steep for him.</summary>
    internal bool isGrazing => Time.Now < lastTimeBumped + SecondsOfCare
        && Owner.footing.playerOnGround && Owner.footing.hitAngle > 0f && Owner.heading.isMoving;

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
        float speed = Owner.ride.ownVelocity.Length(),
            wanted = Owner.firstPersonPace.usingAnimator && Owner.legs.noRootRunMovementSpeed <= 0f ? 0f : legVelocity.Length();
        bool isBlocked = speed < wanted * 0.8f;
        Vector3 direction = Owner.heading.moveInput.Normalized();
        if (isBlocked)
        {
            lastTimeHeldUp = Time.Now;
            directionHeldUp = isHeldUp ? directionHeldUp : direction;
        }

        bool isRecent = Time.Now < lastTimeHeldUp + TimeToCatchUp;
        bool walksOn = Owner.footing.playerOnGround && Owner.heading.isMoving && Vector3.Dot(direction, directionHeldUp) > 0.8f;
        isHeldUp = (isHeldUp || isBlocked) && isRecent && walksOn;
        paceAhead = isHeldUp && speed < wanted ? speed / wanted : 1f;
        Owner.sprint.showSprint();
    }

    /// <summary>While the legs are slow, the table of speeds says how fast the body pushes.</summary>
    internal Vector3 pushAhead(Vector3 velocity)
    {
        float speed = isHeldUp && Owner.legs.useRootMotionActive ? Owner.legs.noRootSpeed() : 0f;
        return speed * Owner.heading.moveInput.Length() > velocity.Length() ? Owner.heading.moveInput * speed : velocity;
    }

    /// <summary>Whoever runs comes to a stand a little later than his player asks; but no player lets go to fall off an edge, and
    /// nobody staggers over one.</summary>
    internal Vector3 stopAtEdge(Vector3 velocity)
    {
        Vector3 up = Transform.Up, way = velocity.OnPlane(up);
        bool goesOnPurpose = (Owner.requests.usedByAI || (Owner.playerUsingInput && Time.RealNow > staysUntil)) && !Owner.balance.isLost;
        if (goesOnPurpose || way.Length() < 0.1f)
        {
            return velocity;
        }

        return hasGroundAt((way * stepTime) + (way.Normalized() * Toes)) ? velocity : velocity - way;
    }

    /// <summary>No deeper than a step, so far from where he stands.</summary>
    internal bool hasGroundAt(Vector3 way) =>
        Physics.Feel(shape, Owner.footing.rayPos + way, -Transform.Up, out _, 1f + Step, Owner.footing.layer);
}
