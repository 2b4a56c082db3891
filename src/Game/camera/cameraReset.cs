/*
 * Swings the rig and its pivot back behind the character while isActive is set, either by request
 * or by the timer that noticeTurn restarts. While cameraTurning smooths the view, it calls
 * startAfterTime and then, if a return is active, returnBehindCharacter in place of the usual
 * turning. Input from the player ends the return through stop.
 */
namespace Tarnwick.Game;

/// <summary>Returning behind the character, when asked or when nobody has turned the view for a while.</summary>
[ActsOnce]
public sealed class cameraReset : ComponentPart<playerCamera>
{
    public bool resetCameraRotationAfterTime;
    public float timeToResetCameraRotation;

    /// <summary>The part of the way back that is made in a second, roughly.</summary>
    public float resetCameraRotationSpeed;

    private double lastTimeCameraRotated;

    internal bool isActive { get; private set; }

    public void inputResetCameraRotation() => resetCameraRotation();

    /// <summary>
    /// A request that comes at the wrong moment is dropped, but it doesn't end a return under way.
    /// </summary>
    public void resetCameraRotation() => isActive |= Owner.modes.isCameraTypeFree()
        && !Owner.firstPersonActive && Owner.modes.cameraCanBeUsed;

    /// <summary>The player turns the view.</summary>
    internal void stop() => isActive = false;

    internal void noticeTurn() => lastTimeCameraRotated = Time.Now;

    internal void startAfterTime() =>
        isActive |= resetCameraRotationAfterTime && !Owner.firstPersonActive && Owner.modes.isCameraTypeFree()
            && Time.Now > lastTimeCameraRotated + timeToResetCameraRotation;

    internal void returnBehindCharacter(float deltaTime)
    {
        Transform pivot = Owner.pivotCameraTransform!;
        Transform character = Owner.playerControllerGameObject.OrNull()?.Transform ?? Transform;
        float part = pace.share(resetCameraRotationSpeed * pace.UsualStep, deltaTime);
        pivot.LocalRotation = Rotation.Lerp(pivot.LocalRotation, Quaternion.Identity, part);
        Transform.Rotation = Rotation.Lerp(Transform.Rotation, character.Rotation, part);
        // Both stored angles follow the return; otherwise the usual turning would afterwards pull
        // back to the old pitch and carry on the old sideways swing.
        Owner.look.setLookAngleValue(new Vector2(Owner.look.lookAngle.X, signedPitch()));
        Owner.turning.setCurrentCameraUpRotationValue(0f);
        if (MathF.Abs(Owner.look.lookAngle.Y) < 1f && MathF.Abs(Maths.SignedAngle(Transform.Forward, character.Forward, Transform.Up)) < 1f)
        {
            isActive = false;
            // Without a fresh start of the timer, the next frame could begin another return at
            // once.
            lastTimeCameraRotated = Time.Now;
        }
    }

    internal float signedPitch() => Maths.AngleDifference(0f, Owner.pivotCameraTransform!.LocalEulerAngles.X);
}
