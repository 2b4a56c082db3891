namespace Tarnwick.Game;

/// <summary>Where the pieces lay at first, and how they come back there.</summary>
public sealed class puzzlePieces : ComponentPart<puzzleSystem>
{
    /// <summary>On the table, which may stand on a ferry.</summary>
    private readonly Dictionary<SceneObject, GroundPlace> grabableObjectsInfoList = [];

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
        foreach ((SceneObject piece, GroundPlace place) in grabableObjectsInfoList)
        {
            if (piece.IsAlive())
            {
                put(piece, place.Position, place.Rotation);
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
                // In a loaded game it may lie elsewhere already.
                (Vector3 place, Quaternion turn) = piece.Get<Rigidbody>()?.LastRest is { } first
                    ? (first.Position, first.Rotation) : (piece.Transform.Position, piece.Transform.Rotation);
                grabableObjectsInfoList[piece] = new GroundPlace(Object, place, turn);
            }
        }
    }

    /// <summary>A solved puzzle shows it.</summary>
    internal void layInPlace() => findPlaces().ForEach(static place => place.takeAtOnce());

    /// <summary>Of a puzzle that somebody left half solved.</summary>
    internal void write(savedValues kept)
    {
        for (int i = 0; i < Owner.dragableElements.Count; i++)
        {
            if (Owner.dragableElements[i] is { } piece && piece.IsAlive())
            {
                write(kept, i, piece.Transform.Position, piece.Transform.Rotation);
            }
        }

        findPlaces().ForEach(place => place.write(kept));
    }

    /// <summary>Of one at which somebody works, and may have left it.</summary>
    internal void writeStart(savedValues kept)
    {
        for (int i = 0; i < Owner.dragableElements.Count; i++)
        {
            if (Owner.dragableElements[i] is { } piece && grabableObjectsInfoList.TryGetValue(piece, out GroundPlace start))
            {
                write(kept, i, start.Position, start.Rotation);
            }
        }
    }

    private static void write(savedValues kept, int number, Vector3 place, Quaternion turn)
    {
        kept.put($"piece {number}", place);
        kept.put($"piece {number} turn", turn);
    }

    internal void lieAgain(savedValues kept)
    {
        for (int i = 0; i < Owner.dragableElements.Count; i++)
        {
            if (kept.hasPlace($"piece {i}") && Owner.dragableElements[i].IsAlive())
            {
                put(Owner.dragableElements[i], kept.vector($"piece {i}"), kept.turn($"piece {i} turn"));
            }
        }

        findPlaces().ForEach(place => place.read(kept));
    }

    private List<placeObjectSystem> findPlaces()
    {
        List<placeObjectSystem> places = [];
        Scene.FindAll(places);
        places.RemoveAll(place => place.puzzleManager != Owner);
        return places;
    }

    internal Quaternion findRotation(SceneObject piece) =>
        grabableObjectsInfoList.TryGetValue(piece, out GroundPlace place)
            ? place.Rotation : Quaternion.Identity;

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
        else if (grabableObjectsInfoList.TryGetValue(piece, out GroundPlace place))
        {
            put(piece, place.Position, place.Rotation);
        }
    }

    /// <summary>What was struck away while the table took no notice.</summary>
    internal void bringBackLost(Bounds room)
    {
        foreach (SceneObject piece in Owner.dragableElements)
        {
            if (piece.IsAlive() && room.DistanceSquared(piece.Transform.Position) > 0f)
            {
                bringBack(piece);
            }
        }
    }

    private void put(SceneObject piece, Vector3 position, Quaternion rotation)
    {
        piece.Transform.SetPose(position, rotation);
        if (piece.Get<Rigidbody>() is { } body)
        {
            body.IsKinematic = false;
            body.Velocity = Vector3.Zero;
            body.AngularVelocity = Vector3.Zero;
            body.ComeOff(Object);
        }
    }
}
