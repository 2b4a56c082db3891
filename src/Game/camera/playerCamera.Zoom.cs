namespace Tarnwick.Game;

/// <summary>Zoom and other changes of the field of view.</summary>
public sealed partial class playerCamera
{
    /// <summary>Degrees a second.</summary>
    public float zoomSpeed = 120f;
    public float fovChangeSpeed;

    public bool usingZoomOn { get; private set; }

    public bool fieldOfViewChanging { get; private set; }

    public void setMainCameraFov(float targetValue, float speed) { }

    public void setOriginalCameraFov() { }

    /// <summary>There and back again.</summary>
    public void setMainCameraFovStartAndEnd(float startTargetValue, float endTargetValue, float speed) { }

    public void stopFovChangeCoroutine() { }

    public void quickChangeFovValue(float targetValue) { }

    public float getMainCameraCurrentFov() => 0f;

    public float getOriginalCameraFov() => currentState.initialFovValue;

    public bool isFOVChanging() => fieldOfViewChanging;

    /// <summary>The wider view of sprints, falls and fast flight.</summary>
    public void changeCameraFov(bool state) { }

    public void setZoom(bool state) { }

    public void disableZoom() { }

    public bool isUsingZoom() => usingZoomOn;

    public void setUsingZoomOnValue(bool value) => usingZoomOn = value;

    public void setZoomStateDuration(bool currentState, float duration, bool nextState) { }

    public void setScannerManagerState(bool state) { }

    public void inputZoom() { }
}
