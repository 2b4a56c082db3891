namespace Tarnwick.Game;

/// <summary>The fields of view of locked views, and their zoom.</summary>
public sealed class lockedZoom : ComponentPart<playerCamera>
{
    public bool usingLockedZoomOn { get; private set; }

    internal void toggle(lockedCameraSystem.cameraAxis view)
    {
        if (view.canUseZoom)
        {
            usingLockedZoomOn = !usingLockedZoomOn;
            Owner.setMainCameraFov(usingLockedZoomOn ? view.zoomValue : usual(view), Owner.zoomSpeed);
        }
    }

    internal void begin(lockedCameraSystem.cameraAxis view)
    {
        usingLockedZoomOn = false;
        change(usual(view), view);
    }

    internal void end(lockedCameraSystem.cameraAxis view)
    {
        usingLockedZoomOn = false;
        change(Owner.lerpState.initialFovValue, view);
    }

    private float usual(lockedCameraSystem.cameraAxis view) => view.useDifferentCameraFov ? view.fovValue : Owner.lerpState.initialFovValue;

    private void change(float fieldOfView, lockedCameraSystem.cameraAxis view)
    {
        if (view.smoothCameraTransition)
        {
            Owner.setMainCameraFov(fieldOfView, Owner.zoomSpeed);
        }
        else
        {
            Owner.quickChangeFovValue(fieldOfView);
        }
    }
}
