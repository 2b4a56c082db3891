namespace Tarnwick.Game;

/// <summary>
/// A rail for hoverboards. A ridden board that touches it is carried along, quicker or slower with the throttle, and pushed off at the end:
/// that to which it drives. Who jumps leaves early.
/// </summary>
public sealed class hoverBoardWayPoints : Component
{
    /// <summary>Metres beyond the last point at which the board is let go.</summary>
    private const float Overshoot = 2f;

    /// <summary>Seconds in which no other piece catches whoever jumped off, and those in which he has to come down right on it.</summary>
    private const float SecondsToLeave = 0.5f;
    private const float SecondsToLand = 2f;

    /// <summary>Degrees by which steering tilts a board that can't turn.</summary>
    private const float Lean = 20f;

    private static readonly Colour Steel = new(0.55f, 0.6f, 0.65f);

    /// <summary>The points in their order; its children, where none are named.</summary>
    public List<wayPointsInfo> wayPoints = [];

    /// <summary>Metres a second without throttle.</summary>
    public float movementSpeed;

    /// <summary>Degrees by which the board is turned to the rail.</summary>
    public float extraRotation;

    /// <summary>Metres a second that the end adds.</summary>
    public float forceAtEnd;
    [NameOf<TagName>] public string vehicleTag = "vehicle";

    /// <summary>The throttle changes the speed, up to these parts of it.</summary>
    public bool modifyMovementSpeedEnabled = true;
    public float maxMovementSpeed = 2f;
    public float minMovementSpeed = 0.1f;

    /// <summary>How quickly it does.</summary>
    public float modifyMovementSpeed = 5f;

    private hoverBoardController? board;
    private int next;

    /// <summary>1 in the order of the points, -1 for a board that came the other way.</summary>
    private int way = 1;
    private float speedMultiplier = 1f;
    private (hoverBoardController? Who, double At) jumped;

    /// <summary>A board is on the rail.</summary>
    public bool inside => board.IsAlive();

    public SceneObject? currentVehicle => board.OrNull()?.Object;

    /// <summary>Metres a second.</summary>
    public float currentMovementSpeed => speedMultiplier * movementSpeed;

    /// <summary>Takes the board that touched it, or lets it go; <paramref name="auto"/> with the push of the end.</summary>
    public void pickOrReleaseVehicle(bool state, bool auto)
    {
        if (!board.IsAlive())
        {
            board = null;
            return;
        }

        hoverBoardController led = board;
        led.enterOrExitFromWayPoint(state);
        led.receiveWayPoints(this);
        led.vCamera?.startOrStopFollowVehiclePosition(true);
        if (!state)
        {
            board = null;
            if (led.mainRigidbody is { } body)
            {
                // It goes on as it rode.
                body.Velocity = headingOf(next) * (currentMovementSpeed + (auto ? forceAtEnd : 0f));
            }
        }
    }

    /// <summary>Its rider jumps. On his way up he passes the pieces before him.</summary>
    internal void letJump()
    {
        jumped = (board, Time.Now);
        pickOrReleaseVehicle(state: false, auto: false);
    }

    protected override (string Field, string Text)? FindOversight() =>
        movementSpeed <= 0f ? ("movementSpeed", "is 0: a board that touches the rail stands there until its rider jumps") : null;

    /// <summary>It makes its own triggers.</summary>
    protected override string? FindGap(NameScope level) => null;

    protected override void OnStart()
    {
        if (wayPoints.Count == 0)
        {
            foreach (Transform child in Transform.ChildList)
            {
                wayPoints.Add(new wayPointsInfo { Name = child.Object.Name, wayPoint = child });
            }
        }

        wayPoints.RemoveAll(static point => !point.wayPoint.IsAlive());
        if (wayPoints.Count < 2)
        {
            Scene.Log.Error($"{Object.Path}: hoverBoardWayPoints needs two points or more");
            Enabled = false;
            return;
        }

        // The pieces of the track tell the body that carries them.
        Object.GetOrAdd<Rigidbody>().IsKinematic = true;
        for (int i = 0; i + 1 < wayPoints.Count; i++)
        {
            lay(wayPoints[i].wayPoint!.Position, wayPoints[i + 1].wayPoint!.Position);
        }
    }

    protected override void OnTriggerEnter(Collider other)
    {
        if (inside || find(other) is not { driving: true, usingHoverBoardWaypoint: false } found)
        {
            return;
        }

        if (found == jumped.Who && Time.Now < jumped.At + (other.IsTrigger ? SecondsToLand : SecondsToLeave))
        {
            return;
        }

        jumped = default;
        int ahead = findNext(found.Transform.Position);
        Vector3 along = directionAt(ahead), motion = found.mainRigidbody!.Velocity;
        way = Vector3.Dot(motion.LengthSquared() > 1f ? motion : found.Transform.Forward, along) < 0f ? -1 : 1;
        next = way > 0 ? ahead : ahead - 1;
        if (isOnRail(next))
        {
            board = found;
            speedMultiplier = 1f;
            pickOrReleaseVehicle(state: true, auto: false);
        }
    }

    protected override void OnDisable()
    {
        if (inside)
        {
            pickOrReleaseVehicle(state: false, auto: false);
        }
    }

    protected override void OnFrame()
    {
        if (board is null)
        {
            return;
        }

        // The board was destroyed, or its rider left it.
        if (!board.IsAlive() || !board.driving)
        {
            pickOrReleaseVehicle(state: false, auto: false);
            return;
        }

        if (modifyMovementSpeedEnabled)
        {
            float throttle = board.getVerticalAxis();
            float wanted = throttle > 0f ? maxMovementSpeed : throttle < 0f ? minMovementSpeed : 1f;
            speedMultiplier = Maths.Lerp(speedMultiplier, wanted, Time.Delta * modifyMovementSpeed);
        }

        ride(board.Transform, Time.Delta * currentMovementSpeed);
    }

    private void ride(Transform vehicle, float distanceLeft)
    {
        while (isOnRail(next))
        {
            Vector3 heading = headingOf(next);
            Vector3 aim = wayPoints[next].wayPoint!.Position + (isOnRail(next + way) ? Vector3.Zero : heading * Overshoot);
            float distance = Vector3.Distance(vehicle.Position, aim);
            vehicle.Rotation = Rotation.Slerp(
                vehicle.Rotation, Rotation.Look(heading, board!.normal) * Rotation.Euler(0f, extraRotation, -board.horizontalAxis * Lean),
                Time.Delta * MathF.Max(4f, currentMovementSpeed));
            if (distance > distanceLeft)
            {
                vehicle.Position = Maths.MoveTowards(vehicle.Position, aim, distanceLeft);
                return;
            }

            vehicle.Position = aim;
            distanceLeft -= distance;
            next += way;
        }

        pickOrReleaseVehicle(state: false, auto: true);
    }

    private bool isOnRail(int point) => point >= 0 && point < wayPoints.Count;

    /// <summary>How a board comes to this point.</summary>
    private Vector3 headingOf(int point) => way > 0 ? directionAt(point) : -directionAt(point + 1);

    /// <summary>Of the piece before this point, in the order of the points.</summary>
    private Vector3 directionAt(int point)
    {
        int to = Math.Clamp(point, 1, wayPoints.Count - 1);
        return (wayPoints[to].wayPoint!.Position - wayPoints[to - 1].wayPoint!.Position).Normalized();
    }

    /// <summary>The nearest point, or the one after it if the board is past it.</summary>
    private int findNext(Vector3 place)
    {
        int nearest = 0;
        for (int i = 1; i < wayPoints.Count; i++)
        {
            if (Vector3.DistanceSquared(wayPoints[i].wayPoint!.Position, place) < Vector3.DistanceSquared(
                wayPoints[nearest].wayPoint!.Position, place))
            {
                nearest = i;
            }
        }

        return Vector3.Dot(place - wayPoints[nearest].wayPoint!.Position, directionAt(nearest + 1)) > 0f ? nearest + 1 : nearest;
    }

    /// <summary>The piece of rail between two points, to see and to touch.</summary>
    private void lay(Vector3 from, Vector3 to)
    {
        float length = Vector3.Distance(from, to);
        if (length < 0.01f)
        {
            return;
        }

        SceneObject piece = Scene.Create("Rail", Transform);
        piece.Transform.SetPose((from + to) * 0.5f, Rotation.Look(to - from));
        piece.Layer = Object.Layer;
        BoxCollider trigger = piece.Add<BoxCollider>();
        (trigger.Size, trigger.IsTrigger) = (new Vector3(0.9f, 0.9f, length), true);

        // Below the board, which floats over it.
        MeshRenderer bar = Scene.Create("Bar", piece.Transform).Add<MeshRenderer>();
        bar.Transform.LocalPosition = new Vector3(0f, -0.18f, 0f);
        (bar.Shape, bar.Size, bar.Colour) = (Shape.Box, new Vector3(0.1f, 0.1f, length), Steel);
    }

    private hoverBoardController? find(Collider other) =>
        other.Body is { } body && body.Object.Tag == vehicleTag ? body.Get<hoverBoardController>() : null;

    public sealed class wayPointsInfo
    {
        public string Name = "";
        public Transform? wayPoint;
    }
}
