namespace Tarnwick.Game;

/// <summary>
/// A platform on a way from marker to marker, there and back or in circles. Whatever stands on it rides along; it waits for whoever is in
/// the way and cannot get out of it.
/// </summary>
[Order(-30)]
public sealed partial class waypointPlatform : Zone<Collider>
{
    public bool plataformActive = true;

    /// <summary>What moves; left out, it is this object.</summary>
    public Transform? platformTransform;

    /// <summary>Metres a second.</summary>
    public float movementSpeed;

    /// <summary>It goes only while a player is on it.</summary>
    public bool stopIfPlayerOutSide;
    public string playerTag = "Player";

    /// <summary>Somebody sends it to the other end with <see cref="activetMovementByButton"/>.</summary>
    public bool useJustToMovePlatform;

    /// <summary>What comes under the platform and makes it begin again.</summary>
    public List<string> tagToCheckBelow = [];

    [Part] internal readonly platformRoute route = new();
    [Part] internal readonly platformMirror mirror = new();

    /// <summary>Metres a second that it gains in a second, so that nobody is thrown off his feet.</summary>
    private const float Acceleration = 3f;

    /// <summary>Degrees a second.</summary>
    private const float TurnOnTheSpot = 45f;

    private readonly List<SceneObject> objectsDetectedBelowList = [];
    private Mover? mover;
    private Vector3 place;
    private Quaternion turn;
    private float pace;
    private bool running;

    /// <summary>Others may ask before it has started.</summary>
    internal Vector3 currentPlace => mover == null ? (platformTransform.OrNull() ?? Transform).Position : place;

    /// <summary>The other end becomes the goal, and the words of the prompt change with it.</summary>
    public void activetMovementByButton()
    {
        route.turnRound();
        setDeviceStringActionState(route.activateMovementForward);
        run(true);
    }

    public void stopPlatformMovement() => running = false;

    /// <summary>Stops it for good.</summary>
    public void disablePlatform()
    {
        running = plataformActive = false;
        if (Get<Collider>() is { } own)
        {
            own.Enabled = false;
        }

        Enabled = false;
    }

    public void addObjectDetectedBelow(SceneObject newObject)
    {
        objectsDetectedBelowList.RemoveAll(static item => !item.IsAlive());
        if (!objectsDetectedBelowList.Contains(newObject) && (tagToCheckBelow.Contains(newObject.Tag) || newObject.Get<Rigidbody>() != null))
        {
            objectsDetectedBelowList.Add(newObject);
            route.restart();
            run(true);
        }
    }

    public void removeObjectDetectedBelow(SceneObject newObject) => objectsDetectedBelowList.Remove(newObject);

    public void setDeviceStringActionState(bool state) => Get<deviceStringAction>()?.changeActionName(state);

    /// <summary>Begins the next part of the way, or stops.</summary>
    public void run(bool state)
    {
        running = false;
        if (plataformActive)
        {
            running = state && route.begin();
            mirror.follow(running);
        }
    }

    protected override void OnStart()
    {
        Transform moved = platformTransform.OrNull() ?? (platformTransform = Transform);
        mover = Mover.Of(moved.Object);
        (place, turn) = (moved.Position, moved.Rotation);
        route.remember();
        if (!stopIfPlayerOutSide && !useJustToMovePlatform)
        {
            run(true);
        }
    }

    protected override void OnStep()
    {
        if (mirror.isDriven)
        {
            goTo(mirror.place, turn);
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

        // It slows down in time to stop at the marker.
        float distance = Vector3.Distance(place, goal.Position);
        float fastest = MathF.Min(movementSpeed, MathF.Sqrt(2f * Acceleration * distance) + 0.02f);
        float next = MathF.Min(fastest, pace + (Acceleration * Time.Delta));
        Vector3 nextPlace = Maths.MoveTowards(place, goal.Position, next * Time.Delta);
        Quaternion nextTurn = distance < 1e-4f
            ? Rotation.RotateTowards(turn, goal.Rotation, TurnOnTheSpot * Time.Delta)
            : Rotation.Slerp(turn, goal.Rotation, Vector3.Distance(place, nextPlace) / distance);
        if (!goTo(nextPlace, nextTurn))
        {
            pace = 0f;
        }
        else if (place == goal.Position && Rotation.Angle(turn, goal.Rotation) < 0.01f)
        {
            pace = 0f;
            route.arrive();
        }
        else
        {
            pace = next;
        }
    }

    protected override Collider? Identify(Collider other) => other.Object.Tag == playerTag ? other : null;

    protected override void OnEntered(Collider who)
    {
        if (stopIfPlayerOutSide && !useJustToMovePlatform && Inside.Length == 1)
        {
            run(true);
        }
    }

    /// <summary>As long as one player is left, it goes on.</summary>
    protected override void OnEmptied()
    {
        if (stopIfPlayerOutSide && !useJustToMovePlatform)
        {
            run(false);
        }
    }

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
