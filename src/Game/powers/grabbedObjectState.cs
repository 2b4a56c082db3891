namespace Tarnwick.Game;

/// <summary>On a thing that somebody holds, or that lies in a room with a gravity of its own.</summary>
public sealed class grabbedObjectState : Component
{
    private SceneObject? currentHolder;
    private zeroGravityRoomSystem? currentZeroGravityRoom;

    public bool grabbed { get; private set; }

    public bool insideZeroGravityRoom { get; private set; }

    public void setGrabbedState(bool state) => grabbed = state;

    public bool isGrabbed() => grabbed;

    public void setCurrentHolder(SceneObject? holder) => currentHolder = holder;

    public SceneObject? getCurrentHolder() => currentHolder.OrNull();

    public void setInsideZeroGravityRoomState(bool state) => insideZeroGravityRoom = state;

    public bool isInsideZeroGravityRoom() => insideZeroGravityRoom;

    public void setCurrentZeroGravityRoom(zeroGravityRoomSystem? room) => currentZeroGravityRoom = room;

    public zeroGravityRoomSystem? getCurrentZeroGravityRoom() => currentZeroGravityRoom.OrNull();

    /// <summary>Whoever drops a thing gives it back to the room that it lies in.</summary>
    public void checkGravityRoomState()
    {
        if (insideZeroGravityRoom)
        {
            currentZeroGravityRoom.OrNull()?.setObjectInsideState(Object);
        }
    }
}
