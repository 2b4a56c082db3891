/*
 * Holds the targets nearby, picks the closest one and hands its point to the owner. The owner
 * first calls find, which tests the target picked earlier, and then getClosestTarget, which may
 * replace it for the next pose. When the head has let go, the owner calls pauseWithoutAny, and
 * isPaused then keeps it from searching until a target is added or that call finds a reason to
 * look.
 */
namespace Tarnwick.Game;

/// <summary>The things around that are worth a look. The nearest one counts.</summary>
public sealed class headTargets : ComponentPart<headTrack>
{
    /// <summary>Looks at one thing for at least so many seconds.</summary>
    public bool useTimeToChangeTarget;
    public float timeToChangeTarget;

    /// <summary>What hides things.</summary>
    public LayerMask obstacleLayer;
    public bool useTargetsToIgnoreList;
    public List<SceneObject> targetsToIgnoreList = [];

    private readonly List<headTrackTarget> lookTargetList = [];
    private headTrackTarget? currentLookTarget;
    /// <summary>
    /// Any time is later than this, so the first pick needs no waiting.
    /// </summary>
    private double lastTimeTargetChanged = double.NegativeInfinity;

    /// <summary>Nothing is near, so nobody has to look for it.</summary>
    internal bool isPaused { get; private set; }

    public void checkHeadTrackTarget(headTrackTarget target)
    {
        if ((!useTargetsToIgnoreList || !targetsToIgnoreList.Contains(target.Object)) && !lookTargetList.Contains(target))
        {
            lookTargetList.Add(target);
            isPaused = false;
        }
    }

    public void removeHeadTrackTarget(headTrackTarget target) => lookTargetList.Remove(target);

    /// <summary>
    /// Assigns the result either way, so it also ends a pause, for example when the camera look has
    /// been switched on meanwhile.
    /// </summary>
    internal void pauseWithoutAny(bool looksWithCamera) => isPaused = lookTargetList.Count == 0 && !looksWithCamera;

    internal (Vector3 Place, float Head, float Body)? find()
    {
        // The current target may have been destroyed since it was picked, so it is tested before
        // use.
        if (!currentLookTarget.IsAlive() || !currentLookTarget.lookTargetVisible(Owner.headPosition, obstacleLayer))
        {
            return null;
        }

        Vector3 place = currentLookTarget.getLookPositon();
        return Owner.range.holds(place - Owner.headPosition, Owner.range.rangeAngleX, Owner.range.rangeAngleY)
            ? (place, Owner.headWeight, Owner.bodyWeight) : null;
    }

    internal void getClosestTarget()
    {
        // Comes before the waiting time: when the last target has gone, the look at it ends at
        // once.
        if (lookTargetList.Count == 0)
        {
            currentLookTarget = null;
            return;
        }

        // With a time of 3, a pick made at 20 stays up to and including 23.
        if (useTimeToChangeTarget && Time.Now <= lastTimeTargetChanged + timeToChangeTarget)
        {
            return;
        }

        lastTimeTargetChanged = Time.Now;
        // Destroyed targets must go before the loop asks them for their position.
        lookTargetList.RemoveAll(static target => !target.IsAlive());
        float nearest = float.PositiveInfinity;
        foreach (headTrackTarget target in lookTargetList)
        {
            float distance = Vector3.Distance(target.getLookPositon(), Transform.Position);
            // The strict comparison leaves the earlier one in the list in place when two are
            // equally far.
            if (target.isOffered && distance < nearest)
            {
                (nearest, currentLookTarget) = (distance, target);
            }
        }
    }
}
