namespace Tarnwick.Game;

/// <summary>Routes through a level, for any number of guards.</summary>
public sealed partial class AIWayPointPatrol : Component
{
    public List<patrolElementInfo> patrolList = [];

    /// <summary>Seconds that a guard stands at each waypoint.</summary>
    public float waitTimeBetweenPoints;

    /// <summary>Surfaces on which <see cref="adjustWayPoints"/> puts the waypoints.</summary>
    public LayerMask layerMask;

    /// <summary>From one waypoint to the next new one: right, up and forward.</summary>
    public Vector3 newWaypointOffset;
    public float surfaceAdjusmentOffset = 0.1f;

    public sealed class patrolElementInfo
    {
        public string name = "";
        public Transform? patrolTransform;
        public List<Transform> wayPoints = [];
    }
}
