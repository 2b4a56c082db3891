namespace Tarnwick.Game;

/// <summary>Leads the camera from the terminal to the panel, and back.</summary>
public sealed class hackCamera : ComponentPart<hackTerminal>
{
    private Routine? wayBack;
    private bool isWaiting;

    /// <summary>The <see cref="electronicDevice"/> on this object knows who hacks.</summary>
    public SceneObject? electronicDeviceGameObject;

    internal SceneObject? user => electronicDeviceGameObject.OrNull()?.Get<electronicDevice>()?.getCurrentPlayer();

    internal bool isUnderWay => isWaiting || mover.OrNull()?.movingCamera == true;

    private moveCameraToDevice? mover => Object.Get<moveCameraToDevice>();

    public void setCurrentPlayer()
    {
        if (user is { } player)
        {
            mover.OrNull()?.setCurrentPlayer(player);
        }
    }

    /// <summary>Another mover holds the player: this one only moves the camera.</summary>
    public void hasMoveCameraToDevice() => mover.OrNull()?.hasSecondMoveCameraToDevice();

    internal void come()
    {
        stay();
        setCurrentPlayer();
        mover.OrNull()?.moveCamera(true);
    }

    internal void goBack(float delay)
    {
        stay();
        isWaiting = true;
        wayBack = StartRoutine(goBackAfter(delay));
    }

    /// <summary>Somebody else takes the camera from here.</summary>
    internal void leave()
    {
        stay();
        mover.OrNull()?.stopMovement();
    }

    private void stay()
    {
        isWaiting = false;
        StopRoutine(wayBack);
    }

    private IEnumerator<Wait> goBackAfter(float delay)
    {
        yield return Wait.Seconds(delay);
        isWaiting = false;
        mover.OrNull()?.moveCamera(false);
    }
}
