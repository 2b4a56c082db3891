namespace Tarnwick.Game;

/// <summary>A place on a puzzle that waits for one piece, takes it out of the player's hand and draws it in.</summary>
public sealed class placeObjectSystem : Component
{
    private const float LongestGlide = 3f;

    private Routine? glide;
    private int currentNumberObjectsPlaced;

    public puzzleSystem? puzzleManager;

    /// <summary>The piece that fits.</summary>
    public SceneObject? objectToPlace;

    /// <summary>Metres a second; 0 puts it there at once.</summary>
    public float placeObjectPositionSpeed;

    /// <summary>It has to be turned the right way.</summary>
    public bool useRotationLimit;
    public float maxUpRotationAngle = 30f;
    public float maxForwardRotationAngle = 30f;
    public bool usePositionLimit;
    public float maxPositionDistance;

    /// <summary>Waits until exactly so many others are in place.</summary>
    public bool needsOtherObjectPlacedBefore;
    public int numberOfObjectsToPlaceBefore;
    public SceneEvent objectPlacedEvent = new();

    public bool objectPlaced { get; private set; }

    public bool objectInsideTrigger { get; private set; }

    /// <summary>The piece, if this is it or a part of it.</summary>
    public SceneObject? canBeDragged(SceneObject objectToCheck) =>
        objectToPlace.IsAlive() && objectToCheck.Transform.IsAtOrBelow(objectToPlace.Transform) ? objectToPlace : null;

    public void checkIfCanBePlaced()
    {
        if (objectPlaced || (needsOtherObjectPlacedBefore && currentNumberObjectsPlaced != numberOfObjectsToPlaceBefore))
        {
            return;
        }

        objectPlaced = true;
        moveObjectToPlace();
    }

    public void moveObjectToPlace()
    {
        if (objectToPlace.IsAlive())
        {
            puzzleSystem.takeFromHands(objectToPlace, puzzleManager);
            objectToPlace.Get<Rigidbody>()?.IsKinematic = true;
            StopRoutine(glide);
            glide = StartRoutine(drawIn(objectToPlace.Transform));
        }
    }

    public void increaseNumberObjectsPlaced() => currentNumberObjectsPlaced++;

    public void resetNumberObjectsPlaced()
    {
        StopRoutine(glide);
        objectPlaced = objectInsideTrigger = false;
        currentNumberObjectsPlaced = 0;
    }

    protected override void OnTriggerEnter(Collider other) => objectInsideTrigger |= canBeDragged(other.Object) != null;

    protected override void OnTriggerExit(Collider other) => objectInsideTrigger &= canBeDragged(other.Object) == null;

    protected override void OnFrame()
    {
        if (objectInsideTrigger && !objectPlaced && objectToPlace.IsAlive() && isTurnedRight(objectToPlace.Transform) && isNear(objectToPlace.Transform))
        {
            checkIfCanBePlaced();
        }
    }

    private bool isNear(Transform piece) => !usePositionLimit || Vector3.Distance(piece.Position, Transform.Position) <= maxPositionDistance;

    private bool isTurnedRight(Transform piece) => !useRotationLimit
        || (MathF.Abs(Maths.SignedAngle(Transform.Forward, piece.Forward, Transform.Up)) <= maxForwardRotationAngle
            && MathF.Abs(Maths.SignedAngle(Transform.Up, piece.Up, Transform.Forward)) <= maxUpRotationAngle);

    private IEnumerator<Wait> drawIn(Transform piece)
    {
        float seconds = placeObjectPositionSpeed > 0f
            ? MathF.Min(LongestGlide, Vector3.Distance(piece.Position, Transform.Position) / placeObjectPositionSpeed) : 0f;
        (Vector3 place, Quaternion turn) = (piece.Position, piece.Rotation);
        for (float passed = 0f; passed < seconds; passed += Time.Delta)
        {
            yield return Wait.NextFrame;
            if (!piece.IsAlive())
            {
                yield break;
            }

            float part = Maths.Clamp01((passed + Time.Delta) / seconds);
            piece.SetPose(Vector3.Lerp(place, Transform.Position, part), Rotation.Slerp(turn, Transform.Rotation, part));
        }

        piece.SetPose(Transform.Position, Transform.Rotation);
        objectPlacedEvent.Raise();
    }
}
