namespace Tarnwick.Game;

/// <summary>Is there ground under the feet?</summary>
public sealed partial class playerController
{
    /// <summary>What counts as ground, triggers too. Keep the character's own layer out of it.</summary>
    public LayerMask layer;

    /// <summary>How far the ground is looked for, from one metre above the feet. What lies deeper is a fall.</summary>
    public float rayDistance;
    public bool useMaxWalkSurfaceAngle;
    public float maxWalkSurfaceAngle;
    public bool useMaxAngleToCheckOnGroundStateZGFF;
    public float maxAngleToChekOnGroundStateZGFF;
    public SurfaceMaterial zeroFrictionMaterial = new() { Friction = 0f };
    public SurfaceMaterial highFrictionMaterial = new() { Friction = 1f };

    /// <summary>Metres by which the feet may miss the ground and still stand.</summary>
    private const float TouchingDistance = 0.03f;

    private bool checkOnGroundStatePaused;
    private bool checkOnGroundStatePausedFFOrZG;
    private bool physicMaterialAssigmentPaused;
    private Vector3 rayPos;
    private Vector3 hitPoint;
    private Vector3 groundNormal;
    private float hitAngle;
    private float lastTimeAir;

    public bool playerOnGround { get; private set; }

    public SceneObject? currentSurfaceBelowPlayer { get; private set; }

    /// <summary>Another component holds the character; the ground doesn't matter.</summary>
    public bool checkOnGroungPaused { get; internal set; }

    /// <summary>When the character last left the ground: fall damage counts from here.</summary>
    public float lastTimeFalling { get; internal set; }

    public void setOnGroundState(bool state) => playerOnGround = state && !isGroundCheckPaused;

    public void setPlayerOnGroundState(bool state) => playerOnGround = state;

    /// <summary>While set, the character falls through: for platforms that are solid from one side only.</summary>
    public void setcheckOnGroundStatePausedState(bool state) => checkOnGroundStatePaused = state;

    public void setCheckOnGrundStatePausedFFOrZGState(bool state) =>
        checkOnGroundStatePausedFFOrZG = state
            && ((zeroGravityModeOn && pauseCheckOnGroundStateZG) || (freeFloatingModeOn && pauseCheckOnGroundStateFF));

    public SceneObject? getCurrentSurfaceBelowPlayer() => currentSurfaceBelowPlayer.OrNull();

    public void setLastTimeFalling() => lastTimeFalling = Time.Now;

    public void setPhysicMaterialAssigmentPausedState(bool state) => physicMaterialAssigmentPaused = state;

    public void setHighFrictionMaterial() => shape.Material = highFrictionMaterial;

    public void setZeroFrictionMaterial() => shape.Material = zeroFrictionMaterial;

    private bool isGroundCheckPaused => checkOnGroundStatePaused || checkOnGroundStatePausedFFOrZG;

    private void checkOnGround()
    {
        if (checkOnGroungPaused)
        {
            currentSurfaceBelowPlayer = null;
            return;
        }

        if (gravityPowerActive || usingJetpack || flyModeActive)
        {
            playerOnGround = false;
            return;
        }

        // Right after a jump the ground is still near, but the character has left it.
        float climb = Vector3.Dot(ownVelocity, Transform.Up);
        if (climb < jumpPower * 0.5f)
        {
            findGround(climb);
        }

        if (!playerOnGround)
        {
            lastTimeAir = Time.Now;
        }
    }

    private void findGround(float climb)
    {
        bool wasOnGround = playerOnGround;
        playerOnGround = false;
        if ((jump || slowingFall) && !gravityForcePaused && !isPlayerOnFFOrZeroGravityModeOn())
        {
            body.AddForce(currentNormal * (gravityForce * body.Mass));
        }

        Vector3 up = Transform.Up;
        rayPos = Transform.Position + up;
        hitAngle = 0f;
        if (!touchGround(up, climb, wasOnGround, out RayHit hit))
        {
            currentSurfaceBelowPlayer = null;
            return;
        }

        hitPoint = hit.Point;
        groundNormal = hitAngle > 0f ? hit.Normal : up;
        currentSurfaceBelowPlayer = hit.Object;
        slowingFall = false;
        jump = false;
        currentNumberOfDash = 0;
        bool isFloatingPast = isPlayerOnFFOrZeroGravityModeOn() && !wasOnGround
            && useMaxAngleToCheckOnGroundStateZGFF && hitAngle >= maxAngleToChekOnGroundStateZGFF;
        playerOnGround = !isGroundCheckPaused && !isFloatingPast && !isTooSteep(hitAngle);
        if (playerOnGround)
        {
            standOn(hit, wasOnGround ? 0f : climb);
            checkAutoCrouch();
        }
    }

    private void standOn(in RayHit ground, float landingSpeed)
    {
        Vector3 walk = ownVelocity.OnPlane(Transform.Up);
        rideOn(ground);
        if (landingSpeed != 0f)
        {
            // Feet don't collide with the ground they follow, so nothing else ends the fall.
            currentVelocity = walk + rideVelocity;
            body.Velocity = currentVelocity;
        }

        followGround(walk, landingSpeed);
    }

    /// <summary>From the air the feet must arrive; on the ground they follow it down steps and slopes.</summary>
    private bool touchGround(Vector3 up, float climb, bool wasOnGround, out RayHit hit)
    {
        float distance = wasOnGround ? rayDistance + MathF.Max(0f, -heightToFollow) : rayDistance;
        if (Physics.RayCast(rayPos, -up, out hit, distance, layer))
        {
            hitAngle = Maths.Angle(currentNormal, hit.Normal);
            if (isTooSteep(hitAngle))
            {
                lookBesideEdge(up, ref hit);
            }

            if (wasOnGround || hit.Distance - 1f <= TouchingDistance + MathF.Max(0f, -climb * Time.Delta) + heightOnSlope(hitAngle))
            {
                return true;
            }
        }

        // Feet on an edge or across a gap: the ray finds nothing, yet something holds the body.
        hitAngle = 0f;
        bool isHeld = wasOnGround || (MathF.Abs(climb) < 0.05f && Time.Now > lastTimeFalling + 0.1f);
        float radius = shape.Radius * (wasOnGround ? 0.5f : 0.95f);
        return isHeld && Physics.SphereCast(
            rayPos, radius, -up, out hit, 1f - radius + (TouchingDistance * 2f), layer);
    }

    /// <summary>The rim of a step may be steep, yet there is a place to stand right beside it.</summary>
    private void lookBesideEdge(Vector3 up, ref RayHit hit)
    {
        Vector3 down = hit.Normal.OnPlane(up).Normalized() * 0.1f;
        for (int side = -1; side <= 1; side += 2)
        {
            if (Physics.RayCast(rayPos + (down * side), -up, out RayHit beside, hit.Distance + 0.1f, layer)
                && Maths.Angle(currentNormal, beside.Normal) is var angle && !isTooSteep(angle))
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

    private bool isTooSteep(float angle) => useMaxWalkSurfaceAngle && angle > maxWalkSurfaceAngle;
}
