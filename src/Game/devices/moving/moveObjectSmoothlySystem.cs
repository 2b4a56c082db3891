/*
 * Takes its object to a listed place, chosen by name, along a glidePlan. moveObjectToPosition
 * marks the goal and begins the plan, and OnStep advances it until it arrives. Both need the mover
 * and plan that begin() sets up, so OnStart and each new goal call it, and only the first call
 * does anything. A plan read from a saved game is kept there.
 */
namespace Tarnwick.Game;

/// <summary>Glides to places that have names.</summary>
[Order(-30)]
public sealed class moveObjectSmoothlySystem : Component, ISavedProgress
{
    public List<objectPositionStateInfo> objectPositionStateInfoList = [];

    private Mover? mover;
    private glidePlan way;
    /// <summary>
    /// Share of the whole way per second, not metres.
    /// </summary>
    private float pace;
    private bool moves;
    private bool isLoaded;

    [NotLevelData]
    public objectPositionStateInfo? currentObjectPositionStateInfo { get; private set; }

    [ActsOnce]
    public void moveObjectToPosition(string name)
    {
        objectPositionStateInfo? goal = objectPositionStateInfoList.Find(info => info.Name == name);
        // Must be read before the loop below, which sets the goal's own mark. An unknown name
        // clears every mark.
        bool isThere = goal is { isCurrentPosition: true };
        foreach (objectPositionStateInfo info in objectPositionStateInfoList)
        {
            info.isCurrentPosition = info == goal;
        }

        if (goal == null || isThere)
        {
            return;
        }

        begin();
        currentObjectPositionStateInfo = goal;
        if (Scene.IsReplay)
        {
            mover!.JumpTo(goal.targetPosition, Transform.LocalRotation);
            way = new glidePlan(goal.targetPosition, Transform.LocalRotation);
            return;
        }

        // Starts from the point the last plan had reached, so a new goal halfway causes no jump.
        way.begin(goal.targetPosition, Transform.LocalRotation);
        // At 2 metres a second over 8 metres this is 0.25, so four seconds; the lower bound avoids
        // dividing by zero.
        pace = goal.movementSpeed / MathF.Max(0.01f, Vector3.Distance(Transform.LocalPosition, goal.targetPosition));
        moves = true;
    }

    /// <summary>The thing can be sent on to the same place.</summary>
    [ActsOnce]
    public void stopMovement()
    {
        if (moves)
        {
            moves = false;
            currentObjectPositionStateInfo!.isCurrentPosition = false;
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (currentObjectPositionStateInfo is { } goal)
        {
            kept.put("goal", goal.Name);
            kept.put("arrives", goal.isCurrentPosition);
            kept.put("moves", moves);
            kept.put("pace", pace);
            way.write(kept);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        isLoaded = true;
        currentObjectPositionStateInfo = objectPositionStateInfoList.Find(info => info.Name == kept.text("goal"));
        foreach (objectPositionStateInfo info in objectPositionStateInfoList)
        {
            info.isCurrentPosition = info == currentObjectPositionStateInfo && kept.isTrue("arrives");
        }

        way = glidePlan.read(kept, Transform);
        pace = kept.number("pace");
        // Without a goal it must not move, since stopMovement relies on there being one.
        moves = kept.isTrue("moves") && currentObjectPositionStateInfo != null;
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart() => begin();

    protected override void OnStep()
    {
        if (moves)
        {
            // While the mover is held up the plan keeps its progress, so the same step is tried
            // again.
            moves = !way.advance(mover!, pace * Time.Delta);
        }
    }

    /// <summary>An event that switches it on may send it before it has started.</summary>
    private void begin()
    {
        if (mover == null)
        {
            mover = Mover.Of(Object);
            way = isLoaded ? way : new glidePlan(Transform.LocalPosition, Transform.LocalRotation);
        }
    }

    public sealed class objectPositionStateInfo
    {
        public string Name = "";

        /// <summary>As the parent sees it.</summary>
        public Vector3 targetPosition;

        /// <summary>Metres a second.</summary>
        public float movementSpeed;
        /// <summary>
        /// True from the moment it is sent there, not only on arrival.
        /// </summary>
        public bool isCurrentPosition;
    }
}
