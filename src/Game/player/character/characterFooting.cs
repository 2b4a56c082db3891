namespace Tarnwick.Game;

/// <summary>Is there ground under the feet?</summary>
public sealed class characterFooting : characterPart
{
    /// <summary>What counts as ground, triggers too. Keep the character's own layer out of it.</summary>
    public LayerMask layer;

    /// <summary>How far the ground is looked for, from one metre above the feet. What lies deeper is a fall.</summary>
    public float rayDistance;
    public bool useMaxWalkSurfaceAngle;
    public float maxWalkSurfaceAngle;
    public bool useMaxAngleToCheckOnGroundStateZGFF;
    public float maxAngleToChekOnGroundStateZGFF;

    /// <summary>Metres by which the feet may miss the ground and still stand.</summary>
    private const float TouchingDistance = 0.03f;

    /// <summary>Metres by which a raft under the feet may come up faster than they follow, besides the height of a step.</summary>
    private const float HighestRise = 0.15f;

    private bool checkOnGroundStatePaused;

    public bool playerOnGround { get; private set; }

    [BeginsAnew("as the legs go now")] public SceneObject? currentSurfaceBelowPlayer { get; private set; }

    /// <summary>Another component holds the character; the ground doesn't matter.</summary>
    public bool checkOnGroungPaused { get; internal set; }

    internal double lastTimeAir { get; private set; }

    /// <summary>One metre above the feet: from here the ground is looked for.</summary>
    internal Vector3 rayPos { get; private set; }

    internal Vector3 hitPoint { get; private set; }

    internal Vector3 groundNormal { get; private set; }

    internal float hitAngle { get; private set; }

    public bool isPlayerOnGround() => playerOnGround;

    public void setOnGroundState(bool state) => playerOnGround = state && !isGroundCheckPaused;

    public void setPlayerOnGroundState(bool state) => playerOnGround = state;

    /// <summary>While set, the character falls through: for platforms that are solid from one side only.</summary>
    public void setcheckOnGroundStatePausedState(bool state) => checkOnGroundStatePaused = state;

    public SceneObject? getCurrentSurfaceBelowPlayer() => currentSurfaceBelowPlayer.OrNull();

    internal bool isTooSteep(float angle) => useMaxWalkSurfaceAngle && angle > maxWalkSurfaceAngle;

    /// <summary>Looks for the ground, and stands on it. Answers the velocity that is left.</summary>
    internal Vector3 checkOnGround(Vector3 velocity)
    {
        if (checkOnGroungPaused)
        {
            currentSurfaceBelowPlayer = null;
            return velocity;
        }

        if (Owner.floating.gravityPowerActive || Owner.characterRotatingToSurface || Owner.flight.isFlying)
        {
            playerOnGround = false;
            return velocity;
        }

        // Right after a jump the ground is still near, but the character has left it, and a throw to a near target rises more slowly.
        float climb = Vector3.Dot(Owner.ride.ownVelocity, Transform.Up);
        if (climb < Owner.leaps.jumpPower * 0.5f && !(Owner.pushes.isOnTrajectory && climb > 0f))
        {
            velocity = findGround(velocity, climb);
        }

        if (!playerOnGround)
        {
            lastTimeAir = Time.Now;
        }

        return velocity;
    }

    private bool isGroundCheckPaused => checkOnGroundStatePaused || Owner.floating.checkOnGroundStatePausedFFOrZG;

    private Vector3 findGround(Vector3 velocity, float climb)
    {
        bool wasOnGround = playerOnGround;
        playerOnGround = false;
        Owner.fall.endJump();
        Vector3 up = Transform.Up;
        rayPos = Transform.Position + up;
        hitAngle = 0f;
        RayHit hit = default;
        if (Owner.hold.climbsFromGround(wasOnGround) || !touchGround(up, climb, wasOnGround && !Owner.hold.isHanging, out hit))
        {
            currentSurfaceBelowPlayer = null;
            hang();
            return velocity;
        }

        hitPoint = hit.Point;
        groundNormal = hitAngle > 0f ? hit.Normal : up;
        currentSurfaceBelowPlayer = hit.Object;
        Owner.leaps.arrive();
        Owner.fall.touchGroundAgain();
        Owner.dash.arrive();
        bool isFloatingPast = Owner.floating.isPlayerOnFFOrZeroGravityModeOn() && !wasOnGround
            && useMaxAngleToCheckOnGroundStateZGFF && hitAngle >= maxAngleToChekOnGroundStateZGFF;
        playerOnGround = !isGroundCheckPaused && !isFloatingPast && !isTooSteep(hitAngle);
        if (playerOnGround)
        {
            Owner.hold.stand();
            velocity = standOn(hit, velocity, wasOnGround ? 0f : climb);
            Owner.posture.checkAutoCrouch();
            Owner.posture.riseFromWater();
        }
        else if (!isFloatingPast)
        {
            hang();
        }

        return velocity;
    }

    /// <summary>Nothing to stand on, but he doesn't fall either.</summary>
    private void hang()
    {
        if (!isGroundCheckPaused && Owner.hold.find())
        {
            playerOnGround = true;
            hitAngle = 0f;
            groundNormal = Transform.Up;
            Owner.leaps.arrive();
            Owner.fall.touchGroundAgain();
            Owner.dash.arrive();
        }
    }

    private Vector3 standOn(in RayHit ground, Vector3 velocity, float landingSpeed)
    {
        // Whoever was thrown to a place stays there.
        Vector3 walk = Owner.pushes.isOnTrajectory ? Vector3.Zero : Owner.ride.ownVelocity.OnPlane(Transform.Up);
        Owner.ride.rideOn(ground, landingSpeed);
        if (landingSpeed != 0f)
        {
            // Feet don't collide with the ground they follow, so nothing else ends the fall.
            velocity = walk + Owner.ride.rideVelocity;
            body.Velocity = velocity;
        }

        Owner.steps.followGround(walk, landingSpeed);
        return velocity;
    }

    /// <summary>From the air the feet must arrive; on the ground they follow it down steps and slopes.</summary>
    private bool touchGround(Vector3 up, float climb, bool wasOnGround, out RayHit hit)
    {
        float distance = wasOnGround ? rayDistance + MathF.Max(0f, -Owner.steps.heightToFollow) : rayDistance;
        if (feelGround(up, climb, distance, out hit, out float depth))
        {
            hitAngle = Maths.Angle(Owner.fall.currentNormal, hit.Normal);
            if (isTooSteep(hitAngle))
            {
                lookBesideEdge(up, ref hit);
            }

            if (wasOnGround || depth <= TouchingDistance + MathF.Max(0f, -climb * Time.Delta) + heightOnSlope(hitAngle))
            {
                return true;
            }
        }

        // Feet on an edge or across a gap: the ray finds nothing, yet something holds the body.
        hitAngle = 0f;
        bool isHeld = wasOnGround
            || (MathF.Abs(climb) < 0.05f && Time.Now > Owner.fall.lastTimeFalling + 0.1f && !body.FindSupport().IsSqueezed);
        float radius = shape.Radius * (wasOnGround ? 0.5f : 0.95f);
        return isHeld && Physics.FeelWide(
            shape, rayPos, radius, -up, out hit, 1f - radius + (TouchingDistance * 2f), layer);
    }

    /// <summary>
    /// A fast car may be where the body is before the two have collided, and what one carries hangs there, too. Such loose things so high
    /// up are no floor; that is below them.
    /// </summary>
    private bool feelGround(Vector3 up, float climb, float distance, out RayHit hit, out float depth)
    {
        bool isFound = Physics.Feel(shape, rayPos, -up, out hit, distance, layer);
        depth = hit.Distance - 1f;
        float highest = Owner.steps.highestStep + HighestRise + MathF.Max(0f, -climb * Time.Delta);
        if (isFound && -depth > highest && hit.Body is { IsKinematic: false })
        {
            isFound = Physics.Feel(shape, Transform.Position + (up * highest), -up, out hit, distance - 1f + highest, layer);
            depth = hit.Distance - highest;
        }

        return isFound;
    }

    /// <summary>The rim of a step may be steep, yet there is a place to stand right beside it.</summary>
    private void lookBesideEdge(Vector3 up, ref RayHit hit)
    {
        Vector3 down = hit.Normal.OnPlane(up).Normalized() * 0.1f;
        for (int side = -1; side <= 1; side += 2)
        {
            if (Physics.Feel(shape, rayPos + (down * side), -up, out RayHit beside, hit.Distance + 0.1f, layer)
                && Maths.Angle(Owner.fall.currentNormal, beside.Normal) is var angle && !isTooSteep(angle))
            {
                hit = beside;
                hitAngle = angle;
                return;
            }
        }
    }

    /// <summary>A round body touches a slope beside its lowest point, which stands a little over the ground.</summary>
    private float heightOnSlope(float angle) =>
        shape.Radius * ((1f / MathF.Cos(MathF.Min(angle, 60f) * Maths.DegreesToRadians)) - 1f);
}
