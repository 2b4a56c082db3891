namespace Tarnwick.Game;

/// <summary>Follows a car round a circuit and keeps its target a little ahead of it, further at speed.</summary>
public sealed class WaypointProgressTracker : Component, ISavedProgress
{
    public WaypointCircuit? circuit;

    /// <summary>Metres ahead, and so many more for each metre a second.</summary>
    public float lookAheadForTargetOffset = 5f;
    public float lookAheadForTargetFactor = 0.1f;

    /// <summary>The target looks along the way as it is this far ahead.</summary>
    public float lookAheadForSpeedOffset = 10f;
    public float lookAheadForSpeedFactor = 0.2f;
    public ProgressStyle progressStyle;

    /// <summary>Metres at which the next point follows.</summary>
    public float pointToPointThreshold = 4f;

    private Vector3 lastPosition;
    private float speed;
    private savedValues? loaded;

    public enum ProgressStyle
    {
        SmoothAlongRoute,
        PointToPoint,
    }

    /// <summary>Where the driver looks.</summary>
    public Transform? target { get; private set; }

    /// <summary>Metres along the way since the start.</summary>
    [BeginsAnew("the car drives on")] public float progressDistance { get; private set; }

    [BeginsAnew("the car drives on")] public int progressNum { get; private set; }

    public WaypointCircuit.RoutePoint progressPoint { get; private set; }

    private bool hasRoute => circuit is { Length: > 0f } && circuit.IsAlive();

    public void Reset()
    {
        progressDistance = 0f;
        progressNum = 0;
        if (progressStyle == ProgressStyle.PointToPoint && hasRoute)
        {
            goTo(circuit!.waypointList[0]);
        }
    }

    void ISavedProgress.write(savedValues kept)
    {
        kept.put("distance", progressDistance);
        kept.put("point", progressNum);
    }

    void ISavedProgress.read(savedValues kept) => loaded = kept;

    /// <summary>How the way leads on beyond the target, from so many metres behind it to so many.</summary>
    internal Vector3 findWay(float from, float to)
    {
        if (!hasRoute || progressStyle == ProgressStyle.PointToPoint)
        {
            return Transform.Forward * (to - from);
        }

        float start = progressDistance + lookAheadForTargetOffset + (lookAheadForTargetFactor * speed);
        return circuit!.GetRoutePosition(start + to) - circuit.GetRoutePosition(start + from);
    }

    protected override void OnCreate() => savedProgress.restore(this);

    protected override void OnStart()
    {
        target = Scene.Create($"{Object.Name} Waypoint Target", Transform.Position).Transform;
        lastPosition = Transform.Position;
        Reset();
        goOn();
        if (!hasRoute)
        {
            Scene.Log.Error($"{Object.Path}: WaypointProgressTracker has no circuit of two points or more");
        }

        Get<vehicleAINavMesh>()?.SetTarget(target);
    }

    protected override void OnDestroy() => target.OrNull()?.Object.Destroy();

    // With the physics, as the car itself: at few frames a second the target would stay behind, and the car would leave its way.
    protected override void OnStep()
    {
        if (!hasRoute || !target.IsAlive())
        {
            return;
        }

        if (progressStyle == ProgressStyle.SmoothAlongRoute)
        {
            if (Time.Delta > 0f)
            {
                speed = Maths.Lerp(speed, Vector3.Distance(lastPosition, Transform.Position) / Time.Delta, Time.Delta);
            }

            target.Position = circuit!.GetRoutePosition(progressDistance + lookAheadForTargetOffset + (lookAheadForTargetFactor * speed));
            target.Rotation = Rotation.Look(
                circuit.GetRoutePoint(progressDistance + lookAheadForSpeedOffset + (lookAheadForSpeedFactor * speed)).direction,
                Physics.UpOf(Object));
            advance(0.5f);
        }
        else
        {
            if (Vector3.Distance(target.Position, Transform.Position) < pointToPointThreshold)
            {
                progressNum = (progressNum + 1) % circuit!.waypointList.Count;
            }

            goTo(circuit!.waypointList[progressNum]);
            advance(1f);
        }

        lastPosition = Transform.Position;
    }

    /// <summary>In the lap in which the game was saved.</summary>
    private void goOn()
    {
        if (loaded is { } kept && hasRoute)
        {
            progressDistance = kept.number("distance");
            progressNum = Math.Clamp(kept.whole("point"), 0, circuit!.waypointList.Count - 1);
        }

        loaded = null;
    }

    private void advance(float part)
    {
        progressPoint = circuit!.GetRoutePoint(progressDistance);
        Vector3 way = progressPoint.position - Transform.Position;
        if (Vector3.Dot(way, progressPoint.direction) < 0f)
        {
            progressDistance += way.Length() * part;
        }
    }

    private void goTo(Transform point)
    {
        if (point.IsAlive())
        {
            target.OrNull()?.SetPose(point.Position, point.Rotation);
        }
    }
}
