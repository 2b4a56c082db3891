/*
 * Computes one world rotation that turns the upper body from its rest direction to a target, and
 * spreads it over spine and chest. rememberRest has to run first, since it stores the rest
 * directions relative to the spine's parent; turnToTarget then eases turn towards the target, and
 * apply lays it over the animated pose. open narrows or widens maxBendingAngle, so the aim fades
 * in and out through that limit.
 */
namespace Tarnwick.Game;

/// <summary>How far spine and chest turn to the target: half of it each.</summary>
public sealed class upperBodyBend : ComponentPart<upperBodyRotationSystem>
{
    private const float UprightingSpeed = 5f;

    /// <summary>Degrees that nobody sees.</summary>
    private const float Unseen = 0.1f;

    public Vector3 headLookVector = Vector3.UnitZ;
    public Vector3 headUpVector = Vector3.UnitY;

    /// <summary>The body doesn't follow the last degrees.</summary>
    public float horizontalThresholdAngleDifference = 5f;
    public float verticalThresholdAngleDifference = 5f;

    /// <summary>How much of the remaining angle it follows. Below 0 it turns away.</summary>
    public float horizontalBendingMultiplier = 1f;
    public float verticalBendingMultiplier = 1f;

    /// <summary>The target is never farther away from where the body looks.</summary>
    public float horizontalMaxAngleDifference = 90f;
    public float verticalMaxAngleDifference = 90f;
    [BeginsAnew("a back bends to aim")] public float maxBendingAngle = 90f;
    public float horizontalResponsiveness = 10f;
    public float verticalResponsiveness = 10f;

    /// <summary>0 turns at once.</summary>
    public float upperBodyRotationSpeed = 5f;

    /// <summary>What the chest turns to.</summary>
    public Transform? objectToFollow;

    private Vector3 restLook;
    private Vector3 restUp;
    private Vector3 up;
    private float widest;
    private float across;
    private float upward;
    private Quaternion turn = Quaternion.Identity;

    /// <summary>After the aim it straightens as softly as it bent.</summary>
    internal bool isBent => Rotation.Angle(turn, Quaternion.Identity) > Unseen;

    internal void rememberRest()
    {
        Quaternion toBody = parentRotation().Inverse() * Transform.Rotation;
        restLook = toBody.Rotate(Vector3.Normalize(headLookVector));
        restUp = toBody.Rotate(Vector3.Normalize(headUpVector));
        up = restUp;
        // Kept apart because open overwrites maxBendingAngle and needs the starting value to widen
        // to again.
        widest = maxBendingAngle;
    }

    /// <summary>The body may turn farther and farther, or less and less.</summary>
    internal void open(bool state, float part) => maxBendingAngle = Maths.Lerp(maxBendingAngle, state ? widest : 0f, part);

    internal void turnToTarget()
    {
        if (!objectToFollow.IsAlive() || !Owner.chestTransform.IsAlive())
        {
            approach(Quaternion.Identity);
            return;
        }

        Quaternion parent = parentRotation();
        // Measured in the space of the spine's parent, like the rest directions, so that turning
        // the whole character doesn't count as bending.
        Vector3 goal = parent.Inverse().Rotate(Vector3.Normalize(objectToFollow.Position - Owner.chestTransform.Position));
        Vector3 level = goal.OnPlane(restUp);
        float wantedAcross = bent(
            Maths.SignedAngleOnPlane(restLook, goal, restUp), horizontalThresholdAngleDifference,
            horizontalBendingMultiplier, horizontalMaxAngleDifference);
        // The height angle runs from the goal's projection on the level plane to the goal itself,
        // apart from the sideways angle.
        float wantedUpward = bent(
            Maths.SignedAngleOnPlane(level, goal, Vector3.Cross(restUp, goal)),
            verticalThresholdAngleDifference, verticalBendingMultiplier, verticalMaxAngleDifference);
        across = Maths.Lerp(across, wantedAcross, Time.Delta * horizontalResponsiveness);
        upward = Maths.Lerp(upward, wantedUpward, Time.Delta * verticalResponsiveness);

        Vector3 look = (Rotation.AngleAxis(across, restUp) * Rotation.AngleAxis(upward, Vector3.Cross(restUp, restLook))).Rotate(restLook);
        Vector3 upright = restUp;
        Maths.OrthoNormalize(ref look, ref upright);
        up = Maths.Slerp(up, upright, Time.Delta * UprightingSpeed);
        // A copy, because OrthoNormalize changes its arguments and up has to carry its own easing
        // on to the next frame.
        Vector3 lookUp = up;
        Maths.OrthoNormalize(ref look, ref lookUp);
        // The wanted pose times the inverse of the rest pose leaves the world rotation that leads
        // from one to the other.
        approach(parent * Rotation.Look(look, lookUp) * (parent * Rotation.Look(restLook, restUp)).Inverse());
    }

    private void approach(Quaternion wanted) =>
        turn = upperBodyRotationSpeed > 0f ? Rotation.Slerp(turn, wanted, Time.Delta * upperBodyRotationSpeed) : wanted;

    internal void apply()
    {
        // Each bone gets half; a chest below the spine is also carried along by it and so ends up
        // with the whole turn.
        Quaternion half = Rotation.Slerp(Quaternion.Identity, turn, 0.5f);
        Transform chest = Owner.chestTransform!, spine = Owner.spineTransform!;
        chest.Rotation = half * chest.Rotation;
        spine.Rotation = half * spine.Rotation;
    }

    private Quaternion parentRotation() => Owner.spineTransform!.Parent!.Rotation;

    /// <summary>
    /// With 5 ignored, a share of 1 and 90 as farthest, an angle of 30 gives 25, and -30 gives -25.
    /// With a share of 0.1, an angle of 120 would give 11.5, but 120 - 90 = 30 is larger and wins.
    /// The clamp comes last, so a maxBendingAngle of 0 yields 0 whatever the angle.
    /// </summary>
    private float bent(float angle, float ignored, float share, float farthest)
    {
        float followed = MathF.Max(0f, MathF.Abs(angle) - ignored) * MathF.Abs(share);
        float size = MathF.Max(followed, MathF.Abs(angle) - farthest);
        return Maths.Clamp(size * (angle < 0f ? -1f : 1f) * (share < 0f ? -1f : 1f), -maxBendingAngle, maxBendingAngle);
    }
}
