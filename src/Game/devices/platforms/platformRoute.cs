namespace Tarnwick.Game;

/// <summary>From which marker to which a platform goes.</summary>
public sealed class platformRoute : ComponentPart<waypointPlatform>
{
    public List<Transform> wayPoints = [];

    /// <summary>The platform sets out again after the last marker.</summary>
    public bool repeatWaypoints;

    /// <summary>From the last marker straight to the first; else it goes back the way it came.</summary>
    public bool moveInCircles;

    /// <summary>Seconds before each part of the way.</summary>
    public float waitTimeBetweenPoints;
    public bool movingForward = true;
    public bool useEventOnWaypointReached;
    public List<eventOnWaypointInfo> eventOnWaypointReachedList = [];

    private readonly List<Transform> currentPath = [];
    private int currentPlatformIndex;
    private int next;
    private float wait;

    /// <summary>What was left of it when the game was saved.</summary>
    private float? waitLeft;

    public bool activateMovementForward { get; private set; }

    public Transform? currentWaypoint => next < currentPath.Count ? currentPath[next] : null;

    private bool goesForward => Owner.useJustToMovePlatform ? activateMovementForward : moveInCircles || movingForward;

    /// <summary>Markers below the platform would go along, and nobody would ever reach them.</summary>
    internal void remember()
    {
        wayPoints.RemoveAll(static point => !point.IsAlive());
        Transform moved = Owner.platformTransform.OrNull() ?? Transform;
        foreach (Transform point in wayPoints)
        {
            if (point.IsAtOrBelow(moved))
            {
                point.SetParent(moved.Parent, keepPose: true);
            }
        }
    }

    internal void restart() => currentPlatformIndex = 0;

    /// <summary>For the button: back from here in the other direction, over the markers that it passed.</summary>
    internal void turnRound(bool isUnderWay)
    {
        activateMovementForward = !activateMovementForward;
        if (!Owner.useJustToMovePlatform)
        {
            // It has a way of its own, and goes on.
            return;
        }

        currentPlatformIndex = currentPlatformIndex > 0
            ? wayPoints.Count - currentPlatformIndex : isUnderWay ? Math.Max(wayPoints.Count - 1, 0) : 0;
        fill();
    }

    internal void write(savedValues kept)
    {
        kept.put("reached", currentPlatformIndex);
        kept.put("forward", movingForward);
        kept.put("sent forward", activateMovementForward);
        kept.put("waits", MathF.Max(wait, 0f));
    }

    internal void read(savedValues kept)
    {
        currentPlatformIndex = Math.Clamp(kept.whole("reached"), 0, Math.Max(wayPoints.Count - 1, 0));
        movingForward = kept.isTrue("forward");
        activateMovementForward = kept.isTrue("sent forward");
        waitLeft = kept.number("waits");
        fill();
    }

    /// <summary>Before it sets out again.</summary>
    internal void rest() => wait = MathF.Max(waitTimeBetweenPoints, 1f);

    /// <summary>False where there is nowhere to go.</summary>
    internal bool begin()
    {
        if (!Owner.useJustToMovePlatform)
        {
            fill();
        }

        next = 0;
        (wait, waitLeft) = (waitLeft ?? waitTimeBetweenPoints, null);
        return currentPath.Count > 0;
    }

    internal bool isWaiting(float time)
    {
        wait -= time;
        return wait > 0f;
    }

    internal void arrive()
    {
        int reached = ++currentPlatformIndex;
        if (currentPlatformIndex > wayPoints.Count - 1)
        {
            currentPlatformIndex = 0;
            movingForward = !movingForward;
        }

        next++;
        wait = waitTimeBetweenPoints;
        if (next >= currentPath.Count)
        {
            Owner.run(repeatWaypoints);
        }

        tell(reached);
    }

    private void fill()
    {
        currentPath.Clear();
        for (int i = currentPlatformIndex; i < wayPoints.Count; i++)
        {
            currentPath.Add(wayPoints[goesForward ? i : wayPoints.Count - 1 - i]);
        }
    }

    private void tell(int reached)
    {
        foreach (eventOnWaypointInfo info in eventOnWaypointReachedList)
        {
            if (useEventOnWaypointReached && info.waypointToReach == reached)
            {
                info.eventOnWaypoint.Raise();
            }
        }
    }

    public sealed class eventOnWaypointInfo
    {
        public string Name = "";

        /// <summary>Counted from 1, in the direction in which it goes.</summary>
        public int waypointToReach;
        public SceneEvent eventOnWaypoint = new();
    }
}
