namespace Tarnwick.Game;

/// <summary>
/// Keeps the feet on slopes and stairs. The body goes up and down in one soft line: it looks as far ahead as it needs to be in time.
/// </summary>
public sealed class characterSteps : characterPart
{
    /// <summary>The least speed at which the body follows the ground up and down, in metres a second.</summary>
    public float regularGroundAdherence = 5f;
    public float slopesGroundAdherence = 1f;
    public float noAnimatorSlopesGroundAdherence = 2f;
    public float stairsGroundAdherence = 8f;
    public float noAnimatorStairsGroundAdherence = 2f;

    /// <summary>How far ahead it looks at most: on level ground, on slopes, and for stairs.</summary>
    public float maxRayDistanceRange = 0.5f;
    public float maxSlopeRayDistance = 0.5f;
    public float maxStairsRayDistance = 0.5f;

    /// <summary>Stairs may bring their own values, see <see cref="stairAdherenceSystem"/>.</summary>
    public bool checkForStairAdherenceSystem;

    /// <summary>From this height on something is a step, and up to this height the character walks over it.</summary>
    public float stairsMinValue = 0.2f;
    public float stairsMaxValue = 0.25f;

    /// <summary>Seconds that the body takes to follow a step, and so how far it looks ahead.</summary>
    private const float FollowTime = 0.09f;

    private float currentGroundAdherence;
    private float followSpeed;
    private float nextStep;

    private SceneObject? currentTargetDetected;

    /// <summary>Of the flight of stairs below the feet, and of the last zone that had a say.</summary>
    private (float Least, float Highest, float Grip)? ofStairs, ofPlace;

    /// <summary>How far the body still has to go up or down to where it looks.</summary>
    internal float heightToFollow { get; private set; }

    /// <summary>Until somebody sets others.</summary>
    public void setStairsValues(float stairsMin, float stairsMax, float stairsAhderence) =>
        ofPlace = (stairsMin, stairsMax, stairsAhderence);

    /// <summary>Tells the capsule what it walks over; in the air it touches everything.</summary>
    internal void setFooting()
    {
        bool hasGround = Owner.footing.playerOnGround && !Owner.hold.isHanging;
        shape.StepHeight = hasGround ? highestStep + 0.05f + MathF.Max(nextStep, heightToFollow) : 0f;
        body.StandsFirm = hasGround && !Owner.ride.isOnLooseThing;
        shape.StepSlope = Owner.footing.useMaxWalkSurfaceAngle ? Owner.footing.maxWalkSurfaceAngle : 70f;
    }

    internal float highestStep => steps.Highest;

    private (float Least, float Highest, float Grip) steps =>
        ofStairs ?? ofPlace ?? (stairsMinValue, stairsMaxValue, stairsGroundAdherence);

    internal void followGround(Vector3 walk, float landingSpeed)
    {
        currentGroundAdherence = regularGroundAdherence;
        Vector3 up = Transform.Up;
        float height = Vector3.Dot(Owner.footing.hitPoint - Transform.Position, up);
        float speed = walk.Length();
        nextStep = Owner.heading.isMoving && speed * FollowTime < shape.Radius ? findNextStep(height) : 0f;
        if (Owner.heading.isMoving && speed > 0.1f)
        {
            if (checkForStairAdherenceSystem)
            {
                askStairs(Owner.heading.moveInput);
            }

            height = lookAhead(walk / speed, speed, height);
        }

        followSpeed = landingSpeed == 0f ? followSpeed : landingSpeed;
        float next = Maths.SmoothDamp(0f, height, ref followSpeed, FollowTime, Time.Delta);
        float reach = (currentGroundAdherence + speed) * stepTime;
        next = Maths.Clamp(next, -reach, reach);
        heightToFollow = height - next;
        if (next != 0f)
        {
            Transform.Position += up * next;
        }
    }

    /// <summary>
    /// The height of the ground where the body will be when it has followed. Where the way there isn't walkable, the ground goes on as
    /// it is below the feet.
    /// </summary>
    private float lookAhead(Vector3 direction, float speed, float height)
    {
        bool isSlope = Owner.footing.hitAngle != 0f;
        float furthest = isSlope ? maxSlopeRayDistance : MathF.Max(maxRayDistanceRange, maxStairsRayDistance);
        float distance = MathF.Min(speed * FollowTime, furthest);
        float straightOn = height
            - (distance * Vector3.Dot(Owner.footing.groundNormal, direction) / Vector3.Dot(Owner.footing.groundNormal, Transform.Up));
        if (!findHeight(direction * distance, out float ahead, out bool isSteep)
            || (isSteep && (!findHeight(direction * (distance + 0.1f), out _, out isSteep) || isSteep)))
        {
            return straightOn;
        }

        float rise = ahead - height;
        float step = highestStep + 0.02f;
        if (MathF.Abs(rise) > step)
        {
            // Two steps at a time, or a wall: the ground half way tells.
            if (!findHeight(direction * (distance * 0.5f), out float between, out _)
                || MathF.Abs(between - height) > step || MathF.Abs(ahead - between) > step)
            {
                return straightOn;
            }
        }

        if (isSlope)
        {
            currentGroundAdherence = Owner.firstPersonPace.usingAnimator ? slopesGroundAdherence : noAnimatorSlopesGroundAdherence;
        }
        else if (MathF.Abs(rise) >= steps.Least)
        {
            currentGroundAdherence = Owner.firstPersonPace.usingAnimator ? steps.Grip : noAnimatorStairsGroundAdherence;
        }

        return ahead;
    }

    /// <summary>
    /// How high the step is that comes next for somebody slow. On short steps his chest meets the one behind it before his feet are there,
    /// and without a run-up it would hold him.
    /// </summary>
    private float findNextStep(float height)
    {
        Vector3 halfWay = Owner.heading.moveInput.Normalized() * (shape.Radius * 0.5f);
        return findHeight(halfWay, out float next, out bool isSteep) && !isSteep && next > height && next - height <= highestStep
            ? next - height : 0f;
    }

    /// <summary>How high the ground is beside the feet, from the feet; false where there is none.</summary>
    internal bool findHeight(Vector3 offset, out float height, out bool isSteep)
    {
        bool isFound = Physics.Feel(shape, Owner.footing.rayPos + offset, -Transform.Up,
            out RayHit hit, Owner.footing.rayDistance + offset.Length(), Owner.footing.layer);
        height = 1f - hit.Distance;
        isSteep = isFound && Owner.footing.isTooSteep(Maths.Angle(Owner.fall.currentNormal, hit.Normal));
        return isFound;
    }

    private void askStairs(Vector3 direction)
    {
        SceneObject? surface = Physics.Feel(shape, Owner.footing.rayPos + direction, -Transform.Up,
            out RayHit hit, Owner.footing.rayDistance, Owner.footing.layer) ? hit.Object : null;
        if (surface == currentTargetDetected)
        {
            return;
        }

        currentTargetDetected = surface;
        stairAdherenceSystem? stairs = surface?.Get<stairAdherenceSystem>()
            ?? Owner.footing.currentSurfaceBelowPlayer.OrNull()?.Get<stairAdherenceSystem>();
        ofStairs = surface != null && stairs is { modifyStairsValuesOnPlayer: true }
            ? (stairs.stairsMinValue, stairs.stairsMaxValue, stairs.stairsGroundAdherence) : null;
    }
}
