namespace Tarnwick.Game;

/// <summary>Where the pieces lay at first, and how they come back there.</summary>
public sealed class puzzlePieces : ComponentPart<puzzleSystem>
{
    private readonly Dictionary<SceneObject, (Vector3 position, Quaternion rotation)> grabableObjectsInfoList = [];

    /// <summary>Whoever leaves it unsolved finds it as it was at first. All that puts pieces back to their start needs this.</summary>
    public bool resetObjectsWhenStopUse;
    public bool canResetObjectsWhileUsing;
    public bool useEventOnResetPuzzle;
    [SwitchedBy(nameof(useEventOnResetPuzzle))] public SceneEvent resetPuzzleEvent = new();

    /// <summary>A piece that leaves the trigger on this object comes back.</summary>
    public bool respawnDragableElements;
    public bool respawnDragableElementsInOriginalPosition;
    public Transform? respawnPosition;

    public void resetObjects()
    {
        foreach ((SceneObject piece, (Vector3 position, Quaternion rotation)) in grabableObjectsInfoList)
        {
            if (piece.IsAlive())
            {
                put(piece, position, rotation);
            }
        }

        Owner.resetNumberObjectsPlaced();
        if (useEventOnResetPuzzle)
        {
            resetPuzzleEvent.Raise();
        }
    }

    internal void remember()
    {
        foreach (SceneObject piece in Owner.dragableElements)
        {
            if (resetObjectsWhenStopUse && piece.IsAlive())
            {
                grabableObjectsInfoList[piece] = (piece.Transform.Position, piece.Transform.Rotation);
            }
        }
    }

    /// <summary>A solved puzzle shows it.</summary>
    internal void layInPlace()
    {
        List<placeObjectSystem> places = [];
        Scene.FindAll(places);
        foreach (placeObjectSystem place in places)
        {
            if (place.puzzleManager == Owner)
            {
                place.takeAtOnce();
            }
        }
    }

    internal Quaternion findRotation(SceneObject piece) =>
        grabableObjectsInfoList.TryGetValue(piece, out (Vector3 position, Quaternion rotation) place)
            ? place.rotation : Quaternion.Identity;

    internal void bringBack(SceneObject piece)
    {
        if (!respawnDragableElements || !respawnPosition.IsAlive())
        {
            return;
        }

        Owner.checkIfObjectGrabbed(piece);
        if (!respawnDragableElementsInOriginalPosition)
        {
            put(piece, respawnPosition.Position, respawnPosition.Rotation);
        }
        else if (grabableObjectsInfoList.TryGetValue(piece, out (Vector3 position, Quaternion rotation) place))
        {
            put(piece, place.position, place.rotation);
        }
    }

    private static void put(SceneObject piece, Vector3 position, Quaternion rotation)
    {
        piece.Transform.SetPose(position, rotation);
        if (piece.Get<Rigidbody>() is { } body)
        {
            body.IsKinematic = false;
            body.Velocity = Vector3.Zero;
            body.AngularVelocity = Vector3.Zero;
        }
    }
}
