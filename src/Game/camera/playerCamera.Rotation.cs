namespace Tarnwick.Game;

/// <summary>Turning the view.</summary>
public sealed partial class playerCamera
{
    /// <summary>Degrees for each unit of look input, in every physics step (sideways) or frame (up and down).</summary>
    public float firstPersonVerticalRotationSpeed = 5f;
    public float firstPersonHorizontalRotationSpeed = 5f;
    public float thirdPersonVerticalRotationSpeed = 5f;
    public float thirdPersonHorizontalRotationSpeed = 5f;
    public float firstPersonVerticalRotationSpeedZoomIn = 2.5f;
    public float firstPersonHorizontalRotationSpeedZoomIn = 2.5f;
    public float thirdPersonVerticalRotationSpeedZoomIn = 2.5f;
    public float thirdPersonHorizontalRotationSpeedZoomIn = 2.5f;
    public bool horizontalCameraLimitActiveOnGround = true;
    public bool horizontalCameraLimitActiveOnAir = true;
    public bool useSmoothCameraRotation;
    public bool useSmoothCameraRotationThirdPerson;
    public bool useSmoothCameraRotationFirstPerson;
    public float smoothCameraRotationSpeedVerticalThirdPerson = 10f;
    public float smoothCameraRotationSpeedHorizontalThirdPerson = 10f;
    public float smoothCameraRotationSpeedVerticalFirstPerson = 10f;
    public float smoothCameraRotationSpeedHorizontalFirstPerson = 10f;

    /// <summary>The view returns behind the character when nobody turns it.</summary>
    public bool resetCameraRotationAfterTime;
    public float timeToResetCameraRotation;
    public float resetCameraRotationSpeed;
    public bool canRotateForwardOnZeroGravityModeOn;
    public float rotateForwardOnZeroGravitySpeed;

    /// <summary>x: by how much the rig turns in each physics step; y: the pitch of the pivot.</summary>
    public Vector2 lookAngle { get; internal set; }

    public bool cameraCanRotate { get; private set; } = true;

    public bool isMoving { get; private set; }

    public float lastTimeMoved { get; private set; }

    public Vector3 navMeshCurrentLookPos { get; private set; }

    public void setLookAngleValue(Vector2 newValue) => lookAngle = newValue;

    public void setCurrentCameraUpRotationValue(float newRotation) { }

    /// <summary>The direction that the rig turns to by itself.</summary>
    public void Rotate(Vector3 currentLookPost) => navMeshCurrentLookPos = currentLookPost;

    /// <summary>A kick of the view, for one physics step.</summary>
    public void setShotCameraNoise(Vector2 noiseAmount) { }

    public void clampLookAngle(float deltaTimeToUse) { }

    public void checkCurrentRotationSpeed() { }

    public void changeRotationSpeedValue(float newVerticalRotationValue, float newHorizontalRotationValue) { }

    public void setOriginalRotationSpeed() { }

    public void changeCameraRotationState(bool state) => cameraCanRotate = state;

    public void sethorizontalCameraLimitActiveOnAirState(bool state) => horizontalCameraLimitActiveOnAir = state;

    public bool isCameraRotating() => isMoving;

    public float getLastTimeMoved() => lastTimeMoved;

    public void setLastTimeMoved() => lastTimeMoved = Time.Now;

    public void inputResetCameraRotation() { }

    public void resetCameraRotation() { }
}
