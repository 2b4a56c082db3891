/*
 * Swings the rig and its pivot back behind the character while resetingCameraActive is set. A
 * request or the idle timer sets it, turnRig then runs returnBehindCharacter in place of the usual
 * smooth turning, and look input or arrival clears it.
 */
namespace Tarnwick.Game;

/// <summary>Returning behind the character, when asked or when nobody has turned the view for a while.</summary>
public sealed partial class playerCamera
{
    public bool resetCameraRotationAfterTime;
    public float timeToResetCameraRotation;

    /// <summary>The part of the way back that is made in a second, roughly.</summary>
    public float resetCameraRotationSpeed;

    private bool resetingCameraActive;
    private float lastTimeCameraRotated;

    public void inputResetCameraRotation() => resetCameraRotation();

    public void resetCameraRotation() => resetingCameraActive |= isCameraTypeFree() && !firstPersonActive && cameraCanBeUsed;

    private void startResetAfterTime() =>
        resetingCameraActive |= resetCameraRotationAfterTime && !firstPersonActive && isCameraTypeFree()
            && Time.Now > lastTimeCameraRotated + timeToResetCameraRotation;

    private void returnBehindCharacter(float deltaTime)
    {
        Transform pivot = pivotCameraTransform!;
        // Without a character the rig is its own goal, so only the pitch levels out.
        Transform character = playerControllerGameObject.OrNull()?.Transform ?? Transform;
        float part = share(resetCameraRotationSpeed * UsualStep, deltaTime);
        pivot.LocalRotation = Rotation.Lerp(pivot.LocalRotation, Quaternion.Identity, part);
        Transform.Rotation = Rotation.Lerp(Transform.Rotation, character.Rotation, part);
        // Keeps the stored pitch in step with the pivot, so that normal turning goes on from here
        // and doesn't jump back.
        lookAngle = new Vector2(lookAngle.X, signedPitch());
        currentCameraUpRotation = 0f;
        if (MathF.Abs(lookAngle.Y) < 1f && MathF.Abs(Maths.SignedAngle(Transform.Forward, character.Forward, Transform.Up)) < 1f)
        {
            resetingCameraActive = false;
            // Restarts the idle wait; otherwise startResetAfterTime could set the flag again in
            // the next frame.
            lastTimeCameraRotated = Time.Now;
        }
    }

    /// <summary>
    /// Looking up by 0.5 degrees may read as 359.5; only as -0.5 does it pass the arrival test.
    /// </summary>
    private float signedPitch() => Maths.AngleDifference(0f, pivotCameraTransform!.LocalEulerAngles.X);
}
