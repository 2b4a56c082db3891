namespace Tarnwick.Game;

/// <summary>
/// Walks a route while the character has nothing else to do. The navigation on the same object does the walking; once somebody else leads
/// it, the round rests until <see cref="setClosestWayPoint"/>.
/// </summary>
[BeginsAnew("a guard who waits at a post waits anew, and whoever hunted somebody begins his round anew")]
public sealed class AIPatrolSystem : Component, ISavedProgress
{
    /// <summary>Draws of another place before the same one is accepted.</summary>
    private const int MostDraws = 101;

    /// <summary>Metres: a route that goes there and back passes the same place twice.</summary>
    private const float OnePost = 1f;

    public AIWayPointPatrol? patrolPath;

    [Partner] public AINavMesh? navigation { get => field.OrNull(); set; }

    /// <summary>A waypoint counts as reached from so near, and where no way leads nearer.</summary>
    public float minDistanceToNextPoint;

    /// <summary>0 to 1.</summary>
    public float patrolSpeed;

    /// <summary>Wait as long as this guard wants, not as the route says.</summary>
    public bool useGeneralWaitTime;
    public float generalWaitTimeBetweenPoints;

    /// <summary>After the end of a patrol comes the next one; else the same again.</summary>
    public bool moveBetweenPatrolsInOrder;

    public bool changeBetweenPointRandomly;

    /// <summary>One reached waypoint in this many and one more leads to a random place.</summary>
    public int changeRandomlyProbability;

    /// <summary>Also change to a random place every <see cref="fixedTimeToChangeBetweenPatrols"/> seconds.</summary>
    public bool useTimeToChangeBetweenPointRandomly;
    public float fixedTimeToChangeBetweenPatrols;

    /// <summary>Change after a new random time within the limits each time, in place of the fixed one.</summary>
    public bool useRandomTimeToChangePatrol;
    public Vector2 randomTimeLimits;
    public bool paused;

    private Routine? movement;
    private double lastTimeChanged;
    private float changeInterval;
    private bool goesOn;

    public bool patrolAssigned { get; private set; }

    public Transform? currentWayPoint { get; private set; }

    public int currentPatrolIndex { get; private set; }

    public int currentWaypointIndex { get; private set; }

    /// <summary>Stands at a waypoint.</summary>
    public bool settingNextPoint { get; private set; }

    private AIWayPointPatrol.patrolElementInfo patrol => patrolPath!.patrolList[currentPatrolIndex];

    private bool isOnRound => navigation is null or { patrolling: true };

    /// <summary>True: he stays where he is.</summary>
    public void pauseOrPlayPatrol(bool state)
    {
        if (state == paused)
        {
            return;
        }

        paused = state;
        if (patrolAssigned && !settingNextPoint && isOnRound && currentWayPoint.OrNull() is { } next)
        {
            lead(state ? null : next);
        }
    }

    /// <summary>
    /// Starts the round, or takes it up again, where the way is shortest. Guards who share a route and come from the same fight begin at
    /// different posts, or they would walk it as one heap.
    /// </summary>
    [ActsOnce]
    public void setClosestWayPoint()
    {
        List<AIPatrolSystem> guards = [];
        Scene.FindAll(guards);
        guards.Remove(this);
        if ((findClosest(Transform.Position, post => !guards.Exists(other => other.isBoundFor(post)))
            ?? closestWaypoint(Transform.Position)) is { } nearest)
        {
            begin(nearest);
        }
    }

    /// <summary>Makes the nearest waypoint of all patrols the current one; null if there is none.</summary>
    public Transform? closestWaypoint(Vector3 position) => findClosest(position, static _ => true);

    [ActsOnce]
    public void setNextWaypoint() => change(advance);

    [ActsOnce]
    public void setNextRandomWaypoint() => change(draw);

    /// <summary>In a loaded game the one to which he was on his way.</summary>
    internal void setFirstWayPoint()
    {
        if (goesOn && patrolPath.OrNull()?.patrolList.ElementAtOrDefault(currentPatrolIndex)?.wayPoints
            .ElementAtOrDefault(currentWaypointIndex).OrNull() is { } post)
        {
            begin(post);
        }
        else
        {
            setClosestWayPoint();
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (patrolAssigned && isOnRound)
        {
            kept.put("patrol", currentPatrolIndex);
            kept.put("post", currentWaypointIndex);
        }
    }

    /// <summary>He doesn't turn round to somebody who saved behind his back.</summary>
    void ISavedProgress.read(savedValues kept)
    {
        (currentPatrolIndex, currentWaypointIndex) = (kept.whole("patrol"), kept.whole("post"));
        goesOn = kept.has("post");
    }

    protected override string? FindGap(NameScope level) =>
        patrolPath.IsAlive() && !patrolPath.patrolList.Exists(static patrol => patrol.wayPoints.Count + patrol.postsBelow > 0)
            ? $"walks nowhere: the `patrolList` of `{patrolPath.Object.Name}` has no `wayPoints`" : null;

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        changeInterval = nextInterval();
        setFirstWayPoint();
    }

    /// <summary>Whoever was hidden as he waited at a post, and fell away from it, would stand there for ever.</summary>
    protected override void OnEnable()
    {
        if (patrolAssigned && isOnRound && currentWayPoint.OrNull() is { } next)
        {
            goTo(next);
        }
    }

    protected override void OnFrame()
    {
        if (paused || !patrolAssigned || settingNextPoint || !patrolPath.IsAlive() || !isOnRound)
        {
            return;
        }

        if (!currentWayPoint.IsAlive())
        {
            setClosestWayPoint();
        }
        else if (Vector3.Distance(Transform.Position, currentWayPoint.Position) < minDistanceToNextPoint
            || navigation?.way.endsBefore(currentWayPoint) == true)
        {
            change(changeBetweenPointRandomly && Scene.Random.Range(0, changeRandomlyProbability + 1) == 0 ? draw : advance);
        }
        else if (changeBetweenPointRandomly && useTimeToChangeBetweenPointRandomly && Time.Now > lastTimeChanged + changeInterval)
        {
            lastTimeChanged = Time.Now;
            changeInterval = nextInterval();
            setNextRandomWaypoint();
        }
    }

    private void begin(Transform post)
    {
        StopRoutine(movement);
        patrolAssigned = true;
        goTo(post);
        Object.Send("setPatrolState", true);
        Object.Send("setPatrolSpeed", patrolSpeed);
    }

    private Transform? findClosest(Vector3 position, Predicate<Transform> mayBe)
    {
        Transform? nearest = null;
        float least = float.PositiveInfinity;
        for (int i = 0; patrolPath.IsAlive() && i < patrolPath.patrolList.Count; i++)
        {
            List<Transform> points = patrolPath.patrolList[i].wayPoints;
            for (int j = 0; j < points.Count; j++)
            {
                if (points[j].IsAlive() && Vector3.Distance(points[j].Position, position) < least && mayBe(points[j]))
                {
                    (nearest, least) = (points[j], Vector3.Distance(points[j].Position, position));
                    (currentPatrolIndex, currentWaypointIndex) = (i, j);
                }
            }
        }

        return nearest;
    }

    private bool isBoundFor(Transform post) => patrolAssigned && isOnRound
        && currentWayPoint.OrNull() is { } next && Vector3.Distance(next.Position, post.Position) < OnePost;

    private float nextInterval() =>
        useRandomTimeToChangePatrol ? Scene.Random.Range(randomTimeLimits.X, randomTimeLimits.Y) : fixedTimeToChangeBetweenPatrols;

    private void change(Action choose)
    {
        StopRoutine(movement);
        movement = patrolPath.IsAlive() && patrolPath.patrolList.Count > 0 ? StartRoutine(waitAndGo(choose)) : null;
    }

    private IEnumerator<Wait> waitAndGo(Action choose)
    {
        lead(null);
        settingNextPoint = true;
        try
        {
            yield return Wait.Seconds(useGeneralWaitTime ? generalWaitTimeBetweenPoints : patrolPath!.waitTimeBetweenPoints);
        }
        finally
        {
            // Also when he is switched off meanwhile.
            settingNextPoint = false;
        }

        if (patrolPath.IsAlive() && isOnRound)
        {
            choose();
            if (currentWaypointIndex < patrol.wayPoints.Count)
            {
                goTo(patrol.wayPoints[currentWaypointIndex]);
            }
            else
            {
                setClosestWayPoint();
            }
        }
    }

    private void goTo(Transform wayPoint)
    {
        currentWayPoint = wayPoint;
        if (!paused)
        {
            lead(wayPoint);
        }
    }

    /// <summary>
    /// Not by a message: it would be lost where an event that is only told again brings him or begins his round, and he would stand between
    /// two posts for ever.
    /// </summary>
    private void lead(Transform? next) => navigation?.setTarget(next);

    private void advance()
    {
        if (++currentWaypointIndex >= patrol.wayPoints.Count)
        {
            currentWaypointIndex = 0;
            if (moveBetweenPatrolsInOrder)
            {
                currentPatrolIndex = (currentPatrolIndex + 1) % patrolPath!.patrolList.Count;
            }
        }
    }

    private void draw()
    {
        if (patrolPath!.patrolList.Count > 1)
        {
            currentPatrolIndex = drawOther(currentPatrolIndex, patrolPath.patrolList.Count);
        }

        currentWaypointIndex = drawOther(currentWaypointIndex, patrol.wayPoints.Count);
    }

    private int drawOther(int old, int count)
    {
        int drawn = old;
        for (int i = 0; i < MostDraws && drawn == old; i++)
        {
            drawn = Scene.Random.Range(0, count);
        }

        return drawn;
    }
}
