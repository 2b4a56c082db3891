namespace Tarnwick.Game;

/// <summary>Going from one view to another.</summary>
public sealed partial class playerCamera
{
    public void slerpCameraState(cameraStateInfo to, cameraStateInfo from, float time) { }

    public void slerpCameraStateAtOnce(cameraStateInfo to, cameraStateInfo from) { }

    public void resetCurrentCameraStateAtOnce() => slerpCameraStateAtOnce(currentState, lerpState);

    public void configureCurrentLerpState(Vector3 pivotOffset, Vector3 cameraOffset) { }

    public void configureCameraAndPivotPositionAtOnce() { }

    public void resetMainCameraTransformLocalPosition() { }

    public void resetPivotCameraTransformLocalPosition() { }
}
