/*
 * Turns two transforms from one pair of angles, lookAngle: X drives the pivot, Y the camera point.
 * puzzleSystem calls remember at its start, turn in each frame of use while time runs, and centre
 * when the use ends. remember has to come before the first turn, since turn overwrites the
 * rotations that centre puts back.
 */
namespace Tarnwick.Game;

/// <summary>The player looks at the table from other sides with the walking keys.</summary>
public sealed class puzzleOrbit : ComponentPart<puzzleSystem>
{
    private const float FramesASecond = 60f;

    private Quaternion originalRotationPointPivotRotation;
    private Quaternion oriinalRotationPointCameraRotation;
    private Vector2 lookAngle;

    public bool rotateAroundPointEnabled;

    /// <summary>Degrees in a 60th of a second.</summary>
    public float rotateAroundPointSpeed;

    /// <summary>Turns left and right.</summary>
    public Transform? rotationPointPivot;

    /// <summary>Turns up and down, and carries the view.</summary>
    public Transform? rotationPointCamera;
    public bool useHorizontalRotationLimit;
    public Vector2 horizontalRotationLimit = new(-90f, 90f);
    public bool useVerticalRotationLimit;
    public Vector2 verticalRotationLimit = new(-90f, 90f);

    internal void remember()
    {
        originalRotationPointPivotRotation = rotationPointPivot.OrNull()?.LocalRotation ?? Quaternion.Identity;
        oriinalRotationPointCameraRotation = rotationPointCamera.OrNull()?.LocalRotation ?? Quaternion.Identity;
    }

    internal void centre()
    {
        // Cleared along with the rotations, or the next turn would leap back to the old angle.
        lookAngle = Vector2.Zero;
        rotationPointPivot.OrNull()?.LocalRotation = originalRotationPointPivotRotation;
        rotationPointCamera.OrNull()?.LocalRotation = oriinalRotationPointCameraRotation;
    }

    internal void turn()
    {
        // The same stick turns a held piece, so the view keeps still meanwhile.
        if (!rotateAroundPointEnabled || Owner.hand.isTurning)
        {
            return;
        }

        Vector2 step = Owner.pointers.stick * (rotateAroundPointSpeed * Time.Delta * FramesASecond);
        if (step == Vector2.Zero)
        {
            return;
        }

        // With limits of -90 and 90, 88 plus 5 stops at 90. Without limits the angle wraps: 358
        // plus 5 becomes 3, and -363 becomes -3, as the remainder keeps its sign.
        lookAngle = new Vector2(
            limit(lookAngle.X - step.X, useHorizontalRotationLimit, horizontalRotationLimit),
            limit(lookAngle.Y + step.Y, useVerticalRotationLimit, verticalRotationLimit));
        rotationPointPivot.OrNull()?.LocalRotation = Rotation.Euler(0f, lookAngle.X, 0f);
        rotationPointCamera.OrNull()?.LocalRotation = Rotation.Euler(lookAngle.Y, 0f, 0f);
    }

    private static float limit(float angle, bool isLimited, Vector2 limits) =>
        isLimited ? Maths.Clamp(angle, limits.X, limits.Y) : angle % 360f;
}
