namespace Tarnwick.Game;

/// <summary>Is there ground under the feet, and how the body keeps to it.</summary>
public sealed partial class playerController
{
    /// <summary>What counts as ground, triggers too. Keep the character's own layer out of it.</summary>
    public LayerMask layer;

    /// <summary>
    /// How far the ground is looked for, from one metre above the feet. Must exceed 1 + the fastest fall × 0.02, or a landing is missed.
    /// </summary>
    public float rayDistance;

    /// <summary>How fast the body follows the ground up and down, in metres a second.</summary>
    public float regularGroundAdherence = 5f;
    public bool useMaxWalkSurfaceAngle;
    public float maxWalkSurfaceAngle;
    public bool useMaxAngleToCheckOnGroundStateZGFF;
    public float maxAngleToChekOnGroundStateZGFF;
    public SurfaceMaterial zeroFrictionMaterial = new() { Friction = 0f };
    public SurfaceMaterial highFrictionMaterial = new() { Friction = 1f };

    private bool checkOnGroundStatePaused;
    private bool checkOnGroundStatePausedFFOrZG;
    private bool physicMaterialAssigmentPaused;
    private Vector3 rayPos;
    private Vector3 hitPoint;
    private float hitAngle;
    private float currentGroundAdherence;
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
        if (Vector3.Dot(body.Velocity, Transform.Up) < jumpPower * 0.5f)
        {
            findGround();
        }

        if (!playerOnGround)
        {
            lastTimeAir = Time.Now;
        }
    }

    private void findGround()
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
        if (!Physics.RayCast(rayPos, -up, out RayHit hit, rayDistance, layer))
        {
            currentSurfaceBelowPlayer = null;
            return;
        }

        hitAngle = Maths.Angle(currentNormal, hit.Normal);
        hitPoint = hit.Point;
        currentSurfaceBelowPlayer = hit.Object;
        slowingFall = false;
        jump = false;
        currentNumberOfDash = 0;
        bool isFloatingPast = isPlayerOnFFOrZeroGravityModeOn() && !wasOnGround
            && useMaxAngleToCheckOnGroundStateZGFF && hitAngle >= maxAngleToChekOnGroundStateZGFF;
        bool isTooSteep = useMaxWalkSurfaceAngle && hitAngle > maxWalkSurfaceAngle;
        playerOnGround = !isGroundCheckPaused && !isFloatingPast && !isTooSteep;
        if (playerOnGround)
        {
            followGround();
            checkAutoCrouch();
        }
    }

    /// <summary>Standing on a slope needs no pull: friction holds the body.</summary>
    private void followGround()
    {
        if (isMoving)
        {
            chooseAdherence();
        }
        else if (hitAngle == 0f)
        {
            currentGroundAdherence = regularGroundAdherence;
        }
        else
        {
            return;
        }

        pullToGround();
    }

    /// <summary>Lifts or lowers the body, and never moves it sideways: there it goes as fast as its legs.</summary>
    private void pullToGround()
    {
        Vector3 up = Transform.Up;
        float height = Vector3.Dot(hitPoint - Transform.Position, up);
        float reach = currentGroundAdherence * currentFixedUpdateDeltaTime;
        if (height != 0f)
        {
            Transform.Position += up * Maths.Clamp(height, -reach, reach);
        }
    }
}
