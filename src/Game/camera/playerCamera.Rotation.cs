namespace Tarnwick.Game;

/// <summary>How the view turns: the whole rig sideways, its pivot up and down.</summary>
public sealed partial class playerCamera
{
    /// <summary>Degrees that a full push turns the view sideways in each 50th of a second, and up or down in each 60th.</summary>
    public float firstPersonVerticalRotationSpeed = 5f;
    public float firstPersonHorizontalRotationSpeed = 5f;
    public float thirdPersonVerticalRotationSpeed = 5f;
    public float thirdPersonHorizontalRotationSpeed = 5f;
    public float firstPersonVerticalRotationSpeedZoomIn = 2.5f;
    public float firstPersonHorizontalRotationSpeedZoomIn = 2.5f;
    public float thirdPersonVerticalRotationSpeedZoomIn = 2.5f;
    public float thirdPersonHorizontalRotationSpeedZoomIn = 2.5f;

    /// <summary>Whether the pitch stays within the limits of the view.</summary>
    public bool horizontalCameraLimitActiveOnGround = true;
    public bool horizontalCameraLimitActiveOnAir = true;

    /// <summary>The view glides after the player's hand; from a speed of 50 on it doesn't lag. Needed for returning behind the character.</summary>
    public bool useSmoothCameraRotation;
    public bool useSmoothCameraRotationThirdPerson;
    public bool useSmoothCameraRotationFirstPerson;
    public float smoothCameraRotationSpeedVerticalThirdPerson = 10f;
    public float smoothCameraRotationSpeedHorizontalThirdPerson = 10f;
    public float smoothCameraRotationSpeedVerticalFirstPerson = 10f;
    public float smoothCameraRotationSpeedHorizontalFirstPerson = 10f;

    private float originalFirstPersonVerticalRotationSpeed;
    private float originalFirstPersonHorizontalRotationSpeed;
    private float originalThirdPersonVerticalRotationSpeed;
    private float originalThirdPersonHorizontalRotationSpeed;
    private float currentVerticalRotationSpeed;
    private float currentHorizontalRotationSpeed;
    private float currentCameraUpRotation;

    /// <summary>Degrees a second, without the hand's trembling.</summary>
    private float turnSpeed;

    /// <summary>x: degrees by which the rig turns in each 50th of a second; y: the pitch of the pivot.</summary>
    public Vector2 lookAngle { get; internal set; }

    public bool cameraCanRotate { get; private set; } = true;

    public void setLookAngleValue(Vector2 newValue) => lookAngle = newValue;

    public void setCurrentCameraUpRotationValue(float newRotation) => currentCameraUpRotation = newRotation;

    public void changeCameraRotationState(bool state) => cameraCanRotate = state;

    public void sethorizontalCameraLimitActiveOnAirState(bool state) => horizontalCameraLimitActiveOnAir = state;

    public void checkCurrentRotationSpeed()
    {
        currentVerticalRotationSpeed = firstPersonActive ? firstPersonVerticalRotationSpeed : thirdPersonVerticalRotationSpeed;
        currentHorizontalRotationSpeed = firstPersonActive ? firstPersonHorizontalRotationSpeed : thirdPersonHorizontalRotationSpeed;
    }

    /// <summary>For the view that is active now.</summary>
    public void changeRotationSpeedValue(float newVerticalRotationValue, float newHorizontalRotationValue)
    {
        if (firstPersonActive)
        {
            firstPersonVerticalRotationSpeed = newVerticalRotationValue;
            firstPersonHorizontalRotationSpeed = newHorizontalRotationValue;
        }
        else
        {
            thirdPersonVerticalRotationSpeed = newVerticalRotationValue;
            thirdPersonHorizontalRotationSpeed = newHorizontalRotationValue;
        }
    }

    public void setOriginalRotationSpeed()
    {
        firstPersonVerticalRotationSpeed = originalFirstPersonVerticalRotationSpeed;
        firstPersonHorizontalRotationSpeed = originalFirstPersonHorizontalRotationSpeed;
        thirdPersonVerticalRotationSpeed = originalThirdPersonVerticalRotationSpeed;
        thirdPersonHorizontalRotationSpeed = originalThirdPersonHorizontalRotationSpeed;
    }

    private void rememberRotationSpeeds()
    {
        originalFirstPersonVerticalRotationSpeed = firstPersonVerticalRotationSpeed;
        originalFirstPersonHorizontalRotationSpeed = firstPersonHorizontalRotationSpeed;
        originalThirdPersonVerticalRotationSpeed = thirdPersonVerticalRotationSpeed;
        originalThirdPersonHorizontalRotationSpeed = thirdPersonHorizontalRotationSpeed;
    }

    /// <summary>
    /// Turns in every frame rather than in every step: the picture shows the hand's last move, and no frame stands still or jumps.
    /// </summary>
    private void turnRig(float deltaTime)
    {
        float steps = deltaTime / UsualStep;
        turnSpeed = Maths.Lerp(turnSpeed, lookAngle.X / UsualStep, glide(20f, deltaTime));
        if (!useSmoothCameraRotation || !(firstPersonActive ? useSmoothCameraRotationFirstPerson : useSmoothCameraRotationThirdPerson))
        {
            pivotCameraTransform!.LocalRotation = Rotation.Euler(lookAngle.Y, 0f, 0f);
            Transform.Turn(Vector3.UnitY, lookAngle.X * steps);
            return;
        }

        startResetAfterTime();
        if (resetingCameraActive)
        {
            returnBehindCharacter(deltaTime);
            return;
        }

        float vertical = firstPersonActive ? smoothCameraRotationSpeedVerticalFirstPerson : smoothCameraRotationSpeedVerticalThirdPerson;
        float horizontal = firstPersonActive
            ? smoothCameraRotationSpeedHorizontalFirstPerson : smoothCameraRotationSpeedHorizontalThirdPerson;
        pivotCameraTransform!.LocalRotation = Rotation.Lerp(
            pivotCameraTransform.LocalRotation, Rotation.Euler(lookAngle.Y, 0f, 0f), share(vertical * UsualStep, deltaTime));
        float part = share(horizontal * UsualStep, deltaTime);
        if (zeroGravityModeOn && !onGround)
        {
            floatFreely(part, deltaTime);
            return;
        }

        currentCameraUpRotation = Maths.Lerp(currentCameraUpRotation, lookAngle.X, part);
        Transform.Turn(Vector3.UnitY, currentCameraUpRotation * steps);
    }
}
