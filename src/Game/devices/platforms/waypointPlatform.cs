namespace Tarnwick.Game;

/// <summary>
/// A platform on a way from marker to marker, there and back or in circles. Whatever stands on it rides along. Before somebody who stays in
/// the way it goes back to the last marker, and tries again.
/// </summary>
[Order(-30)]
public sealed partial class waypointPlatform : Zone<Collider>, ISavedProgress
{
    public bool plataformActive = true;

    /// <summary>What moves; left out, it is this object.</summary>
    public Transform? platformTransform;

    /// <summary>Metres a second.</summary>
    public float movementSpeed;

    /// <summary>The platform sets out when a player steps on, and stops when nobody is on it any more.</summary>
    public bool stopIfPlayerOutSide;
    [NameOf<TagName>] public string playerTag = "Player";

    /// <summary>A player may also come in one of these.</summary>
    [NameOf<TagName>] public string vehicleTag = "vehicle";

    /// <summary>Somebody sends it to the other end with <see cref="activetMovementByButton"/>.</summary>
    public bool useJustToMovePlatform;

    /// <summary>What comes under the platform and makes it begin again.</summary>
    [NameOf<TagName>] public List<string> tagToCheckBelow = [];

    [Part] internal readonly platformRoute route = new();
    [Part] internal readonly platformMirror mirror = new();

    /// <summary>Metres a second that it gains in a second at least, so that nobody is thrown off his feet.</summary>
    private const float LeastAcceleration = 3f;

    /// <summary>Metres after which a fast one has its full speed.</summary>
    private const float RunUp = 2f;

    /// <summary>Degrees a second.</summary>
    private const float TurnOnTheSpot = 45f;

    private readonly List<SceneObject> objectsDetectedBelowList = [];
    private Mover? mover;
    private Vector3 place;
    private Quaternion turn;
    private float pace;
    private bool running;

    /// <summary>Where it was last, on a ship or on land.</summary>
    private GroundPlace left;
    private bool retreats;
    private bool hasPlayer;

    /// <summary>In the saved game; null in a new one.</summary>
    private bool? wasRunning;

    /// <summary>Others may ask before it has started.</summary>
    internal Vector3 currentPlace => mover == null ? (platformTransform.OrNull() ?? Transform).Position : place;

    /// <summary>The other end becomes the goal, and the words of the prompt change with it.</summary>
    [ActsOnce]
    public void activetMovementByButton()
    {
        route.turnRound(running);
        setDeviceStringActionState(route.activateMovementForward);
        run(true);
    }

    public void stopPlatformMovement() => running = false;

    /// <summary>For an event: gives it power, so that it sets out, or takes it away.</summary>
    [ActsOnce]
    public void setPlatformActiveState(bool state)
    {
        running &= state;
        if (state && !plataformActive)
        {
            plataformActive = true;
            hasPlayer = false;
            beginWay(setsOut: true);
        }

        plataformActive = state;
    }

    /// <summary>Stops it for good.</summary>
    public void disablePlatform()
    {
        running = plataformActive = false;
        foreach (Component part in Object.Components)
        {
            // Whoever stands on it stays there.
            if (part is Collider { IsTrigger: true } visitors)
            {
                visitors.Enabled = false;
            }
        }

        Enabled = false;
    }

    public void addObjectDetectedBelow(SceneObject newObject)
    {
        objectsDetectedBelowList.RemoveAll(static item => !item.IsAlive());
        if (!objectsDetectedBelowList.Contains(newObject)
            && (tagToCheckBelow.Contains(newObject.Tag) || newObject.Get<Rigidbody>() != null))
        {
            objectsDetectedBelowList.Add(newObject);
            route.restart();
            run(true);
        }
    }

    public void removeObjectDetectedBelow(SceneObject newObject) => objectsDetectedBelowList.Remove(newObject);

    [ActsOnce]
    public void setDeviceStringActionState(bool state) => Get<deviceStringAction>()?.changeActionName(state);

    /// <summary>Begins the next part of the way, or stops.</summary>
    [ActsOnce]
    public void run(bool state)
    {
        running = retreats = false;
        if (plataformActive)
        {
            running = state && route.begin();
            mirror.follow(running);
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        kept.put("place", currentPlace);
        kept.put("turn", (platformTransform.OrNull() ?? Transform).EulerAngles);
        kept.put("runs", running);
        kept.put("has power", plataformActive);
        route.write(kept);
        mirror.write(kept);
    }

    void ISavedProgress.read(savedValues kept)
    {
        route.remember();
        (platformTransform.OrNull() ?? Transform).SetPose(kept.vector("place"), Rotation.Euler(kept.vector("turn")));
        wasRunning = kept.isTrue("runs");
        plataformActive = kept.isTrue("has power");
        route.read(kept);
        mirror.read(kept);
    }

    protected override string? FindGap(NameScope level) => base.FindGap(level)
        ?? writtenLevel.findForeign(this, route.wayPoints) ?? LeftBehind.Find(platformTransform.OrNull() ?? Transform, level);

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        Transform moved = platformTransform.OrNull() ?? (platformTransform = Transform);
        mover = Mover.Of(moved.Object);
        (place, turn) = (moved.Position, moved.Rotation);
        left = mark(place, turn);
        route.remember();
        if (useJustToMovePlatform && wasRunning != null)
        {
            setDeviceStringActionState(route.activateMovementForward);
        }

        beginWay(setsOut: wasRunning != false);
    }

    /// <summary>Those that wait for somebody don't set out by themselves.</summary>
    private void beginWay(bool setsOut)
    {
        if (useJustToMovePlatform ? wasRunning == true : !stopIfPlayerOutSide && setsOut)
        {
            run(true);
        }
    }

    protected override void OnStep()
    {
        // A ship may have taken it along.
        (place, turn) = (platformTransform!.Position, platformTransform.Rotation);
        if (stopIfPlayerOutSide && !useJustToMovePlatform && plataformActive && carriesPlayer() != hasPlayer)
        {
            hasPlayer = !hasPlayer;
            run(hasPlayer);
        }

        if (mirror.isDriven)
        {
            goTo(Maths.MoveTowards(place, mirror.place, mirror.pace * Time.Delta), turn);
            return;
        }

        if (!running || route.isWaiting(Time.Delta))
        {
            pace = 0f;
            return;
        }

        Transform? goal = route.currentWaypoint.OrNull();
        if (goal == null)
        {
            route.arrive();
            return;
        }

        approach(retreats ? (left.Position, left.Rotation) : (goal.Position, goal.Rotation));
    }

    protected override Collider? Identify(Collider other) => other.Tag == playerTag || other.Tag == vehicleTag ? other : null;

    /// <summary>On foot, or in a vehicle.</summary>
    private bool carriesPlayer()
    {
        foreach (Collider who in Inside)
        {
            if (who.IsAlive() && (who.Tag == playerTag || who.Body?.Get<vehicleHUDManager>()?.isBeingDriven == true))
            {
                return true;
            }
        }

        return false;
    }

    private void approach((Vector3 Place, Quaternion Turn) goal)
    {
        // It slows down in time to stop at the marker.
        float distance = Vector3.Distance(place, goal.Place);
        float acceleration = MathF.Max(LeastAcceleration, movementSpeed * movementSpeed / (2f * RunUp));
        float fastest = MathF.Min(movementSpeed, MathF.Sqrt(2f * acceleration * distance) + 0.02f);
        float next = MathF.Min(fastest, pace + (acceleration * Time.Delta));
        Vector3 nextPlace = Maths.MoveTowards(place, goal.Place, next * Time.Delta);
        Quaternion nextTurn = distance < 1e-4f
            ? Rotation.RotateTowards(turn, goal.Turn, TurnOnTheSpot * Time.Delta)
            : Rotation.Slerp(turn, goal.Turn, Vector3.Distance(place, nextPlace) / distance);
        if (!goTo(nextPlace, nextTurn))
        {
            pace = 0f;
            retreats ^= mover!.IsStuck;
        }
        else if (place == goal.Place && Rotation.Angle(turn, goal.Turn) < 0.01f)
        {
            pace = 0f;
            arrive();
        }
        else
        {
            pace = next;
        }
    }

    private void arrive()
    {
        if (retreats)
        {
            retreats = false;
            route.rest();
        }
        else
        {
            left = mark(place, turn);
            route.arrive();
        }
    }

    internal GroundPlace mark(Vector3 place, Quaternion turn) =>
        new((platformTransform.OrNull() ?? Transform).Parent?.Object, place, turn);

    private bool goTo(Vector3 nextPlace, Quaternion nextTurn)
    {
        if (!mover!.MoveInWorld(nextPlace, nextTurn))
        {
            return false;
        }

        (place, turn) = (nextPlace, nextTurn);
        return true;
    }
}
