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
            Owner.setMainCameraFov(usingLockedZoomOn ? view.zoomValue : Owner.lerpState.initialFovValue, Owner.zoomSpeed);
        }
    }

    /// <summary>Whatever the rig does meanwhile, a view with a field of its own keeps that.</summary>
    internal void keepFieldOfView(playerCamera.cameraStateInfo state)
    {
        if (Owner.previousLockedCameraAxisInfo is { useDifferentCameraFov: true } view)
        {
            state.initialFovValue = view.fovValue;
        }
    }

    /// <summary>Goes over to the view's usual field.</summary>
    internal void begin(lockedCameraSystem.cameraAxis view)
    {
        usingLockedZoomOn = false;
        Owner.lerpState.initialFovValue = Owner.states.find(Owner.currentStateName)!.initialFovValue;
        keepFieldOfView(Owner.lerpState);
        float fieldOfView = Owner.lerpState.initialFovValue;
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
