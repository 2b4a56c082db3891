/*
 * Keeps the targets that have come near and answers which point the head should turn to. Targets
 * are added and removed from outside; the owner then calls look, which tests the current target,
 * and choose, which picks the one for the next look. Choosing goes by distance alone, while sight
 * and angle are tested in look, so a nearest target that fails there gives null and leaves the
 * look to the camera.
 */
namespace Tarnwick.Game;

/// <summary>The things around that are worth a look. The nearest one counts, and no other takes its place while it is hidden.</summary>
public sealed class lookTargets : ComponentPart<headTrack>
{
    public Vector2 rangeAngleX = new(-90f, 90f);
    public Vector2 rangeAngleY = new(-90f, 90f);
    public float headWeight = 1f;
    public float bodyWeight = 0.4f;

    /// <summary>Keeps to one target for a while.</summary>
    public bool useTimeToChangeTarget;
    public float timeToChangeTarget;

    /// <summary>What hides targets.</summary>
    public LayerMask obstacleLayer;
    public bool useTargetsToIgnoreList;
    public List<SceneObject> targetsToIgnoreList = [];

    private readonly List<headTrackTarget> near = [];
    /// <summary>
    /// Lets the first choice through at once, whatever the waiting time.
    /// </summary>
    private float lastChange = float.NegativeInfinity;

    public headTrackTarget? currentLookTarget { get; private set; }

    internal bool isEmpty => near.Count == 0;

    public void checkHeadTrackTarget(headTrackTarget target)
    {
        // A target is held once at most, so a single removal is enough to drop it.
        if (!near.Contains(target) && !(useTargetsToIgnoreList && targetsToIgnoreList.Contains(target.Object)))
        {
            near.Add(target);
            Owner.wake();
        }
    }

    public void removeHeadTrackTarget(headTrackTarget target) => near.Remove(target);

    /// <summary>
    /// Pitch is measured around the body's right axis, yaw around its up axis; both must fit.
    /// </summary>
    internal static bool isInRange(Transform body, Vector3 direction, Vector2 pitches, Vector2 yaws) =>
        isWithin(Maths.SignedAngleOnPlane(body.Forward, direction, body.Right), pitches)
        && isWithin(Maths.SignedAngleOnPlane(body.Forward, direction, body.Up), yaws);

    internal gazePoint? look(Vector3 eyes)
    {
        if (!currentLookTarget.IsAlive() || !currentLookTarget.lookTargetVisible(eyes, obstacleLayer))
        {
            return null;
        }

        Vector3 place = currentLookTarget.getLookPositon();
        return isInRange(Transform, place - eyes, rangeAngleX, rangeAngleY) ? new(place, headWeight, bodyWeight) : null;
    }

    internal void choose()
    {
        // With a time of 2, a choice made at 10 holds up to and including 12. An empty list skips
        // the wait, so the last target is let go at once.
        if (near.Count > 0 && useTimeToChangeTarget && Time.Now <= lastChange + timeToChangeTarget)
        {
            return;
        }

        lastChange = Time.Now;
        currentLookTarget = null;
        float nearest = float.PositiveInfinity;
        // Runs backward so that removing a dead entry doesn't shift those still to be visited.
        // With the <= below, the earlier entry wins when two are equally far.
        for (int i = near.Count - 1; i >= 0; i--)
        {
            if (!near[i].IsAlive())
            {
                near.RemoveAt(i);
                continue;
            }

            // Squared distances order the targets just as well, without a root.
            float distance = Vector3.DistanceSquared(near[i].getLookPositon(), Transform.Position);
            if (distance <= nearest)
            {
                (currentLookTarget, nearest) = (near[i], distance);
            }
        }
    }

    /// <summary>
    /// Y limits the size of the angle on both sides, and X can narrow the negative one: (-40, 60)
    /// admits -40 and 60, but not -50.
    /// </summary>
    private static bool isWithin(float angle, Vector2 range) => MathF.Abs(angle) <= range.Y && angle >= range.X;
}
