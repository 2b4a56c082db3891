namespace Tarnwick.Game;

/// <summary>A place on a puzzle that waits for one piece, takes it out of the player's hand and draws it in.</summary>
public sealed class placeObjectSystem : socket
{
    public puzzleSystem? puzzleManager;

    /// <summary>The piece that fits.</summary>
    public SceneObject? objectToPlace;

    /// <summary>The piece, if this is it or a part of it.</summary>
    public SceneObject? canBeDragged(SceneObject objectToCheck) =>
        objectToPlace.IsAlive() && objectToCheck.Transform.IsAtOrBelow(objectToPlace.Transform) ? objectToPlace : null;

    [ActsOnce]
    public void checkIfCanBePlaced()
    {
        if (!objectPlaced && isItsTurn)
        {
            objectPlaced = true;
            moveObjectToPlace();
        }
    }

    [ActsOnce]
    public void moveObjectToPlace()
    {
        if (objectToPlace.IsAlive())
        {
            puzzleSystem.takeFromHands(objectToPlace, puzzleManager);
            drawIn(objectToPlace.Transform, Transform, () =>
            {
                keep(objectToPlace);
                objectPlacedEvent.Raise();
            });
        }
    }

    /// <summary>The socket has its piece, and has told so long ago.</summary>
    internal void takeAtOnce()
    {
        if (objectToPlace.IsAlive())
        {
            objectPlaced = true;
            objectToPlace.Transform.SetPose(Transform.Position, Transform.Rotation);
            keep(objectToPlace);
        }
    }

    /// <summary>Its puzzle keeps it. What is on its way goes on, and is told of when it arrives.</summary>
    internal void write(savedValues kept)
    {
        kept.put($"{savedProgress.pathOf(Object)} holds", objectPlaced);
        kept.put($"{savedProgress.pathOf(Object)} draws in", isGliding);
        kept.put($"{savedProgress.pathOf(Object)} waited for", currentNumberObjectsPlaced);
    }

    internal void read(savedValues kept)
    {
        currentNumberObjectsPlaced = kept.whole($"{savedProgress.pathOf(Object)} waited for");
        if (kept.isTrue($"{savedProgress.pathOf(Object)} draws in"))
        {
            objectPlaced = true;
            moveObjectToPlace();
        }
        else if (kept.isTrue($"{savedProgress.pathOf(Object)} holds"))
        {
            takeAtOnce();
        }
    }

    private void keep(SceneObject piece) => fixedThing.fix(piece, new GroundPlace(Object, Transform.Position, Transform.Rotation));

    protected override void OnTriggerEnter(Collider other) => objectInsideTrigger |= canBeDragged(other.Object) != null;

    protected override void OnTriggerExit(Collider other) => objectInsideTrigger &= canBeDragged(other.Object) == null;

    protected override void OnFrame()
    {
        if (objectInsideTrigger && !objectPlaced && objectToPlace.IsAlive() && fits(objectToPlace.Transform))
        {
            checkIfCanBePlaced();
        }
    }
}
