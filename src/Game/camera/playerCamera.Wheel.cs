/*
 * Keeps the rig's mouse wheel settings: separate speeds for backward and forward, the distance
 * limits and a list of wheel states. The methods that take wheel input have empty bodies, so
 * calling them leaves camera and settings as they are.
 */
namespace Tarnwick.Game;

/// <summary>The mouse wheel brings the camera closer or farther.</summary>
public sealed partial class playerCamera
{
    public bool moveCameraPositionWithMouseWheelActive;
    public float moveCameraPositionBackwardWithMouseWheelSpeed = 0.3f;
    public float moveCameraPositionForwardWithMouseWheelSpeed = 0.3f;
    public float minDistanceToChangeToFirstPerson = 0.1f;
    public float maxExtraDistanceOnThirdPerson = 1f;
    public bool useCameraMouseWheelStates;
    public List<cameraMouseWheelStates> cameraMouseWheelStatesList = [];

    /// <summary>True moves the camera farther.</summary>
    public void inputMoveCameraCloserOrFartherFromPlayer(bool movingDirection) { }

    public void updateCurrentMousWheelCameraState(int newIndex) { }

    public void updateCurrentMouseWheelCameraStateByDistance() { }
}
