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
            Owner.zoom.setMainCameraFov(usingLockedZoomOn ? view.zoomValue : Owner.states.lerpState.initialFovValue, Owner.zoom.zoomSpeed);
        }
    }

    /// <summary>Something else has the field of view, such as an aim: the next press draws near again.</summary>
    internal void forget() => usingLockedZoomOn = false;

    /// <summary>Whatever the rig does meanwhile, a view with a field of its own keeps that.</summary>
    internal void keepFieldOfView(playerCamera.cameraStateInfo state)
    {
        if (Owner.lockedView.previousLockedCameraAxisInfo is { useDifferentCameraFov: true } view)
        {
            state.initialFovValue = view.fovValue;
        }
    }

    /// <summary>Goes over to the view's usual field.</summary>
    internal void begin(lockedCameraSystem.cameraAxis? view)
    {
        usingLockedZoomOn = false;
        Owner.states.lerpState.initialFovValue = Owner.states.find(Owner.states.currentStateName)!.initialFovValue;
        keepFieldOfView(Owner.states.lerpState);
        float fieldOfView = Owner.states.lerpState.initialFovValue;
        if (view is { smoothCameraTransition: true })
        {
            Owner.zoom.setMainCameraFov(fieldOfView, Owner.zoom.zoomSpeed);
        }
        else
        {
            Owner.zoom.quickChangeFovValue(fieldOfView);
        }
    }
}
