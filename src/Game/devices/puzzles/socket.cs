/*
 * Base for sockets: holds the settings and the count of placed pieces, judges through `isItsTurn`
 * and `fits` whether a piece may go in, and moves it there with `drawIn`. That makes the piece
 * kinematic, ends an earlier glide and starts `bring`, which calls `arrived` once the piece has
 * its final pose. Deriving classes decide when to ask and set `objectPlaced` and
 * `objectInsideTrigger` themselves.
 */
namespace Tarnwick.Game;

/// <summary>
/// A place that takes a thing out of whatever hands hold it, once it is near, turned the right way and its turn has come.
/// </summary>
[IgnoresTriggers]
public abstract class socket : Component
{
    private const float LongestGlide = 3f;

    private Routine? glide;

    /// <summary>Metres a second; 0 puts it there at once.</summary>
    public float placeObjectPositionSpeed;

    /// <summary>The piece has to be turned the right way.</summary>
    public bool useRotationLimit;
    public float maxUpRotationAngle = 30f;
    public float maxForwardRotationAngle = 30f;
    public bool usePositionLimit;
    public float maxPositionDistance;

    /// <summary>Waits until exactly so many others are in place.</summary>
    public bool needsOtherObjectPlacedBefore;
    public int numberOfObjectsToPlaceBefore;
    public SceneEvent objectPlacedEvent = new();

    [NotLevelData]
    public bool objectPlaced { get; private protected set; }

    [NotLevelData]
    public bool objectInsideTrigger { get; private protected set; }

    private protected int currentNumberObjectsPlaced { get; set; }

    [ActsOnce]
    public void increaseNumberObjectsPlaced() => currentNumberObjectsPlaced++;

    /// <summary>
    /// Ends the glide first, so that a piece still on its way can't report its arrival after the
    /// flags and the count are cleared.
    /// </summary>
    [ActsOnce]
    public void resetNumberObjectsPlaced()
    {
        stopGlide();
        objectPlaced = objectInsideTrigger = false;
        currentNumberObjectsPlaced = 0;
    }

    /// <summary>
    /// The count must match exactly: with 2 needed, it is its turn at 2, but neither at 1 nor at 3.
    /// </summary>
    private protected bool isItsTurn => !needsOtherObjectPlacedBefore || currentNumberObjectsPlaced == numberOfObjectsToPlaceBefore;

    /// <summary>
    /// A limit that is switched off passes. Angles count to either side, so with 30, both -30 and
    /// 30 still fit.
    /// </summary>
    private protected bool fits(Transform piece) =>
        (!usePositionLimit || Vector3.Distance(piece.Position, Transform.Position) <= maxPositionDistance)
        && (!useRotationLimit
            || (MathF.Abs(Maths.SignedAngle(Transform.Forward, piece.Forward, Transform.Up)) <= maxForwardRotationAngle
                && MathF.Abs(Maths.SignedAngle(Transform.Up, piece.Up, Transform.Forward)) <= maxUpRotationAngle));

    private protected bool isGliding => glide is { IsRunning: true };

    private protected void stopGlide() => StopRoutine(glide);

    private protected void drawIn(Transform piece, Transform place, Action? arrived)
    {
        piece.Get<Rigidbody>()?.IsKinematic = true;
        stopGlide();
        glide = StartRoutine(bring(piece, place, arrived));
    }

    private IEnumerator<Wait> bring(Transform piece, Transform place, Action? arrived)
    {
        // A long way is covered faster instead of taking longer: 12 m at 2 m/s would be 6 s, and
        // is cut to 3. At speed 0 the loop below is skipped.
        float seconds = placeObjectPositionSpeed > 0f
            ? MathF.Min(LongestGlide, Vector3.Distance(piece.Position, place.Position) / placeObjectPositionSpeed) : 0f;
        (Vector3 from, Quaternion turn) = (piece.Position, piece.Rotation);
        for (float passed = 0f; passed < seconds; passed += Time.Delta)
        {
            yield return Wait.NextFrame;
            // Either may vanish during the wait; then the glide ends without calling `arrived`.
            if (!piece.IsAlive() || !place.IsAlive())
            {
                yield break;
            }

            // This frame's time is added here because the loop counts it only after the body. The
            // target is read anew each frame, so a moving place is still met.
            float part = Maths.Clamp01((passed + Time.Delta) / seconds);
            piece.SetPose(Vector3.Lerp(from, place.Position, part), Rotation.Slerp(turn, place.Rotation, part));
        }

        piece.SetPose(place.Position, place.Rotation);
        arrived?.Invoke();
    }
}
