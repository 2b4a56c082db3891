namespace Tarnwick.Game;

/// <summary>How the view turns: the whole rig sideways, its pivot up and down.</summary>
public sealed class cameraTurning : ComponentPart<playerCamera>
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

    /// <summary>
    /// The view glides after the player's hand; from a speed of 50 on it doesn't lag. Needed for returning behind the character.
    /// </summary>
    public bool useSmoothCameraRotation;
    public bool useSmoothCameraRotationThirdPerson;
    public bool useSmoothCameraRotationFirstPerson;
    public float smoothCameraRotationSpeedVerticalThirdPerson = 10f;
    public float smoothCameraRotationSpeedHorizontalThirdPerson = 10f;
    public float smoothCameraRotationSpeedVerticalFirstPerson = 10f;
    public float smoothCameraRotationSpeedHorizontalFirstPerson = 10f;

    /// <summary>All values as the level had them.</summary>
    private cameraTurning? atStart;
    private float currentCameraUpRotation;

    private cameraTurning original => atStart ?? this;

    public bool cameraCanRotate { get; private set; } = true;

    /// <summary>Sideways, and up and down, in the view that is active.</summary>
    internal Vector2 currentSpeed { get; private set; }

    /// <summary>Degrees a second, without the hand's trembling.</summary>
    internal float turnSpeed { get; private set; }

    /// <summary>For a zoom, or through a sight.</summary>
    internal bool isSlow => firstPersonHorizontalRotationSpeed < original.firstPersonHorizontalRotationSpeed
        || thirdPersonHorizontalRotationSpeed < original.thirdPersonHorizontalRotationSpeed;

    public void setCurrentCameraUpRotationValue(float newRotation) => currentCameraUpRotation = newRotation;

    public void changeCameraRotationState(bool state) => cameraCanRotate = state;

    public void sethorizontalCameraLimitActiveOnAirState(bool state) => horizontalCameraLimitActiveOnAir = state;

    public void checkCurrentRotationSpeed() => currentSpeed = Owner.firstPersonActive
        ? new Vector2(firstPersonHorizontalRotationSpeed, firstPersonVerticalRotationSpeed)
        : new Vector2(thirdPersonHorizontalRotationSpeed, thirdPersonVerticalRotationSpeed);

    /// <summary>For the view that is active now.</summary>
    public void changeRotationSpeedValue(float newVerticalRotationValue, float newHorizontalRotationValue)
    {
        if (Owner.firstPersonActive)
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
        firstPersonVerticalRotationSpeed = original.firstPersonVerticalRotationSpeed;
        firstPersonHorizontalRotationSpeed = original.firstPersonHorizontalRotationSpeed;
        thirdPersonVerticalRotationSpeed = original.thirdPersonVerticalRotationSpeed;
        thirdPersonHorizontalRotationSpeed = original.thirdPersonHorizontalRotationSpeed;
    }

    /// <summary>Only the view that is active turns slower.</summary>
    internal void setZoomSpeeds(bool state)
    {
        if (Owner.firstPersonActive)
        {
            firstPersonVerticalRotationSpeed = state ? firstPersonVerticalRotationSpeedZoomIn : original.firstPersonVerticalRotationSpeed;
            firstPersonHorizontalRotationSpeed = state
                ? firstPersonHorizontalRotationSpeedZoomIn : original.firstPersonHorizontalRotationSpeed;
        }
        else
        {
            thirdPersonVerticalRotationSpeed = state ? thirdPersonVerticalRotationSpeedZoomIn : original.thirdPersonVerticalRotationSpeed;
            thirdPersonHorizontalRotationSpeed = state
                ? thirdPersonHorizontalRotationSpeedZoomIn : original.thirdPersonHorizontalRotationSpeed;
        }
    }

    internal void rememberSpeeds() => atStart = (cameraTurning)MemberwiseClone();

    /// <summary>
    /// Turns in every frame rather than in every step: the picture shows the hand's last move, and no frame stands still or jumps.
    /// </summary>
    internal void turnRig(float deltaTime)
    {
        float steps = deltaTime / pace.UsualStep;
        turnSpeed = Maths.Lerp(turnSpeed, Owner.look.lookAngle.X / pace.UsualStep, pace.glide(20f, deltaTime));
        if (!useSmoothCameraRotation
            || !(Owner.firstPersonActive ? useSmoothCameraRotationFirstPerson : useSmoothCameraRotationThirdPerson))
        {
            Owner.pivotCameraTransform!.LocalRotation = Rotation.Euler(Owner.look.lookAngle.Y, 0f, 0f);
            Transform.Turn(Vector3.UnitY, Owner.look.lookAngle.X * steps);
            return;
        }

        Owner.reset.startAfterTime();
        if (Owner.reset.isActive)
        {
            Owner.reset.returnBehindCharacter(deltaTime);
            return;
        }

        float vertical = Owner.firstPersonActive
            ? smoothCameraRotationSpeedVerticalFirstPerson : smoothCameraRotationSpeedVerticalThirdPerson;
        float horizontal = Owner.firstPersonActive
            ? smoothCameraRotationSpeedHorizontalFirstPerson : smoothCameraRotationSpeedHorizontalThirdPerson;
        Owner.pivotCameraTransform!.LocalRotation = Rotation.Lerp(
            Owner.pivotCameraTransform.LocalRotation, Rotation.Euler(Owner.look.lookAngle.Y, 0f, 0f),
            pace.share(vertical * pace.UsualStep, deltaTime));
        float part = pace.share(horizontal * pace.UsualStep, deltaTime);
        if (Owner.modes.zeroGravityModeOn && !Owner.look.onGround)
        {
            Owner.floating.turn(part, deltaTime);
            return;
        }

        currentCameraUpRotation = Maths.Lerp(currentCameraUpRotation, Owner.look.lookAngle.X, part);
        Transform.Turn(Vector3.UnitY, currentCameraUpRotation * steps);
    }
}
