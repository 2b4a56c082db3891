namespace Tarnwick.Game;

/// <summary>Where the camera stays, one sees who uses the device: he turns to it and has a hand on it.</summary>
public sealed class handAtDevice : ComponentPart<moveCameraToDevice>
{
    /// <summary>The place of his wrist: the fingers along z, the back of the hand up. Left out, he only stands there.</summary>
    public Transform? wristPlace;

    private playerController? worker;

    internal void begin(playerController? character)
    {
        if (wristPlace.IsAlive() && character.IsAlive())
        {
            worker = character;
            worker.IKSystemManager?.touching.place = wristPlace;
        }
    }

    /// <summary>Each frame.</summary>
    internal void stay()
    {
        if (!worker.IsAlive() || !wristPlace.IsAlive() || worker.firstPersonActive)
        {
            return;
        }

        Vector3 way = (wristPlace.Position - worker.Transform.Position).OnPlane(worker.Transform.Up);
        if (way != Vector3.Zero)
        {
            worker.facing.hurryTo(way);
        }
    }

    internal void end()
    {
        worker.OrNull()?.IKSystemManager?.touching.place = null;
        worker = null;
    }
}
