/*
 * Supplies the look that goes with the camera when no nearby target gives one. Its owner calls
 * rememberStart when it starts, turnOppositePivot in the frame step and look in the pose step.
 * Within range, look answers with the point before the camera; outside it, with the opposite
 * point, if that is switched on. The two public setters move only a goal for the body's share, and
 * look eases the real value toward it.
 */
namespace Tarnwick.Game;

/// <summary>With nothing else to see, the head goes with the camera; when that looks behind, to the other shoulder.</summary>
public sealed class cameraGaze : ComponentPart<headTrack>
{
    private const float WalkingBack = -0.5f;
    private const float StraightBehind = 30f;

    public bool lookInCameraDirection;

    /// <summary>A point before the camera.</summary>
    public Transform? cameraTargetToLook;
    public Vector2 cameraRangeAngleX = new(-90f, 90f);
    public Vector2 cameraRangeAngleY = new(-90f, 90f);
    public float cameraHeadWeight = 1f;
    public float cameraBodyWeight = 0.4f;
    public float cameraBodyWeightSpeed = 2f;
    public bool lookInOppositeDirectionOutOfRange;
    public Transform? oppositeCameraTargetToLook;

    /// <summary>Carries the point for the other shoulder, and is turned to it.</summary>
    public Transform? oppositeCameraTargetToLookParent;
    public float oppositeCameraParentRotationSpeed;
    public bool lookBehindIfMoving;
    public float lookBehindRotationSpeed;
    public bool useDeadZone;
    public float deadZoneLookBehind = 10f;

    private float originalBodyWeight;
    private float wantedBodyWeight;

    public void setOriginalCameraBodyWeightValue() => wantedBodyWeight = originalBodyWeight;

    public void setCameraBodyWeightValue(float newValue) => wantedBodyWeight = newValue;

    /// <summary>
    /// Has to run before the first look: with the goal still at 0, the body's share would sink to
    /// nothing. A goal set before this call is overwritten.
    /// </summary>
    internal void rememberStart() => originalBodyWeight = wantedBodyWeight = cameraBodyWeight;

    internal gazePoint? look(Vector3 eyes, playerController character)
    {
        if (!lookInCameraDirection || !cameraTargetToLook.IsAlive() || character.isLockedCameraStateActive()
            || Owner.playerCameraManager.OrNull()?.isMoveAwayCameraActive() == true)
        {
            return null;
        }

        // Not reached while a target is watched or the camera is locked, so the weight rests
        // meanwhile. At speed 2, a frame of 0.02 seconds covers 2 * 0.02 = 0.04 of the remaining
        // way.
        cameraBodyWeight = Maths.Lerp(cameraBodyWeight, wantedBodyWeight, cameraBodyWeightSpeed * Time.Delta);
        if (lookTargets.isInRange(Transform, cameraTargetToLook.Position - eyes, cameraRangeAngleX, cameraRangeAngleY))
        {
            return new(cameraTargetToLook.Position, cameraHeadWeight, cameraBodyWeight);
        }

        return lookInOppositeDirectionOutOfRange && oppositeCameraTargetToLook.IsAlive()
            ? new(oppositeCameraTargetToLook.Position, cameraHeadWeight, cameraBodyWeight)
            : null;
    }

    internal void turnOppositePivot()
    {
        if (!lookInOppositeDirectionOutOfRange || !oppositeCameraTargetToLookParent.IsAlive()
            || Owner.playerCameraManager.OrNull() is not { } camera || camera.getCameraTransform().OrNull() is not { } eye)
        {
            return;
        }

        float angle = Maths.SignedAngleOnPlane(Transform.Forward, eye.Forward, Transform.Up);
        // Mirrors the camera's angle from back to front and keeps its side: 120 gives 60, -120
        // gives -60, 170 gives 10.
        float yaw = angle > 0f ? 180f - angle : -(angle + 180f), speed = oppositeCameraParentRotationSpeed;
        // Without a controller the input is null, which compares as false, so the plain mirrored
        // angle stays.
        if (lookBehindIfMoving && Owner.playerControllerManager.OrNull()?.getVerticalInput() < WalkingBack && MathF.Abs(yaw) < StraightBehind)
        {
            speed = lookBehindRotationSpeed;
            if (!useDeadZone || MathF.Abs(yaw) > deadZoneLookBehind)
            {
                // With the camera at 160, yaw is 20, beyond the dead zone of 10, and becomes the
                // limit, 90. At 175 it is 5 and stays so, but still turns at the speed for looking
                // behind.
                yaw = angle > 0f ? cameraRangeAngleY.Y : cameraRangeAngleY.X;
            }
        }

        float pitch = camera.getPivotCameraTransform().OrNull()?.LocalEulerAngles.X ?? 0f;
        oppositeCameraTargetToLookParent.LocalRotation = Rotation.Lerp(
            oppositeCameraTargetToLookParent.LocalRotation, Rotation.Euler(new Vector3(pitch, yaw, 0f)), Time.Delta * speed);
    }
}
