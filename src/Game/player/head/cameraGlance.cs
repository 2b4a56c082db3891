/*
 * Gives the head a point to look at from the camera's direction when its owner found no target.
 * The owner calls begin at its start, turnOpposite in the frame step and find in the pose step.
 * While the camera's point lies outside the range, find falls back to the opposite point, whose
 * parent turnOpposite keeps turning. Head and body weights come along with the point, and the
 * body's share moves gradually to a goal that other code may set.
 */
namespace Tarnwick.Game;

/// <summary>
/// Without anything better, the head looks where the camera does, or over the other shoulder when that is too far behind.
/// </summary>
public sealed class cameraGlance : ComponentPart<headTrack>
{
    private const float WalksBack = -0.5f;
    private const float NearlyBehind = 30f;

    public bool lookInCameraDirection;

    /// <summary>A point before the camera.</summary>
    public Transform? cameraTargetToLook;
    public Vector2 cameraRangeAngleX = new(-90f, 90f);
    public Vector2 cameraRangeAngleY = new(-90f, 90f);
    public float cameraHeadWeight = 1f;
    public float cameraBodyWeight = 0.4f;
    public float cameraBodyWeightSpeed = 2f;

    /// <summary>Out of range, it looks at a point that the parent carries round to the other side.</summary>
    public bool lookInOppositeDirectionOutOfRange;
    public Transform? oppositeCameraTargetToLook;
    public Transform? oppositeCameraTargetToLookParent;
    public float oppositeCameraParentRotationSpeed;

    /// <summary>Who walks backward looks where he goes, except within the dead zone of so many degrees.</summary>
    public bool lookBehindIfMoving;
    public float lookBehindRotationSpeed;
    public bool useDeadZone;
    public float deadZoneLookBehind = 10f;

    private float originalCameraBodyWeight;
    private float cameraBodyWeightTarget;

    public void setOriginalCameraBodyWeightValue() => cameraBodyWeightTarget = originalCameraBodyWeight;

    public void setCameraBodyWeightValue(float newValue) => cameraBodyWeightTarget = newValue;

    /// <summary>
    /// Sets goal and original together, so that the weight stays where it is until someone asks for
    /// another, and the original can be brought back.
    /// </summary>
    internal void begin() => originalCameraBodyWeight = cameraBodyWeightTarget = cameraBodyWeight;

    internal (Vector3 Place, float Head, float Body)? find()
    {
        // A missing controller or camera manager counts as not locked and not moved away, so such
        // a character can still look.
        if (!lookInCameraDirection || !cameraTargetToLook.IsAlive() || (Owner.playerControllerManager?.lockedCameraActive ?? false)
            || (Owner.playerCameraManager?.moveAwayActive ?? false))
        {
            return null;
        }

        // Runs only when the targets had nothing and the camera look is allowed; otherwise the
        // weight keeps its value. With 0.4 going to 1 at speed 2, a frame of 0.02 seconds adds 0.6
        // * 0.04 = 0.024.
        cameraBodyWeight = Maths.Lerp(cameraBodyWeight, cameraBodyWeightTarget, Time.Delta * cameraBodyWeightSpeed);
        if (Owner.range.holds(cameraTargetToLook.Position - Owner.headPosition, cameraRangeAngleX, cameraRangeAngleY))
        {
            return (cameraTargetToLook.Position, cameraHeadWeight, cameraBodyWeight);
        }

        return lookInOppositeDirectionOutOfRange && oppositeCameraTargetToLook.IsAlive()
            ? (oppositeCameraTargetToLook.Position, cameraHeadWeight, cameraBodyWeight)
            : null;
    }

    internal void turnOpposite()
    {
        if (!lookInOppositeDirectionOutOfRange || !oppositeCameraTargetToLookParent.IsAlive() || Owner.playerCameraManager is not { } camera
            || !camera.IsAlive())
        {
            return;
        }

        float angle = Maths.SignedAngleOnPlane(Transform.Forward, camera.aiming.eye.Forward, Transform.Up);
        // Takes what is missing to a half turn, with the sign of the angle: 150 gives 30, -100
        // gives -80. An angle of exactly 0 falls to the second case and gives -180.
        float yaw = angle > 0f ? 180f - angle : -(angle + 180f);
        float speed = oppositeCameraParentRotationSpeed;
        // A yaw under 30 means that the camera looks more than 150 degrees away from the body's
        // front.
        if (lookBehindIfMoving && (Owner.playerControllerManager?.verticalInput ?? 0f) < WalksBack && MathF.Abs(yaw) < NearlyBehind)
        {
            speed = lookBehindRotationSpeed;
            // In the dead zone the mirrored yaw stays, and just the speed differs. Beyond it, with
            // the camera at -160, yaw is -20 and becomes the lower limit, -90.
            if (!useDeadZone || MathF.Abs(yaw) > deadZoneLookBehind)
            {
                yaw = angle > 0f ? cameraRangeAngleY.Y : cameraRangeAngleY.X;
            }
        }

        // Without a pivot the turn is level.
        float pitch = camera.pivotCameraTransform.OrNull()?.LocalEulerAngles.X ?? 0f;
        // Eased in local space, so the parent also goes along with whatever carries it.
        oppositeCameraTargetToLookParent.LocalRotation = Rotation.Lerp(
            oppositeCameraTargetToLookParent.LocalRotation, Rotation.Euler(pitch, yaw, 0f), Time.Delta * speed);
    }
}
