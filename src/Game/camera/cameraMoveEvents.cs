/*
 * Turns look input into events. The check picks the switch for the free or the locked view and
 * hands on the look axes, or zero if that switch is off. Comparing them with movingCameraState
 * from the call before tells where a movement starts or ends.
 */
namespace Tarnwick.Game;

/// <summary>Tells when the player looks around.</summary>
public sealed class cameraMoveEvents : ComponentPart<playerCamera>
{
    public bool useEventOnMovingLockedCamera;
    public bool useEventOnFreeCamereToo;
    public SceneEvent eventOnStartMovingLockedCamera = new();
    public SceneEvent eventOnKeepMovingLockedCamera = new();
    [Ends(nameof(eventOnStartMovingLockedCamera))] public SceneEvent eventOnStopMovingLockedCamera = new();

    public bool movingCameraState { get; private set; }

    public void checkEventOnMoveCamera(Vector2 currentAxisValues)
    {
        bool wasMoving = movingCameraState;
        movingCameraState = currentAxisValues != Vector2.Zero;
        if (movingCameraState)
        {
            eventOnKeepMovingLockedCamera.Raise();
            if (!wasMoving)
            {
                eventOnStartMovingLockedCamera.Raise();
            }
        }
        else if (wasMoving)
        {
            eventOnStopMovingLockedCamera.Raise();
        }
    }

    internal void check()
    {
        bool tells = Owner.modes.isCameraTypeFree() ? useEventOnFreeCamereToo : useEventOnMovingLockedCamera;
        // If the switch goes off during a movement, one more call with zero raises the stop event,
        // so no start is left without its end.
        if (tells || movingCameraState)
        {
            checkEventOnMoveCamera(tells ? Owner.look.lookAxes : Vector2.Zero);
        }
    }
}
