namespace Tarnwick.Game;

/// <summary>Routes through a level, for any number of guards.</summary>
public sealed class AIWayPointPatrol : Component
{
    public List<patrolElementInfo> patrolList = [];

    /// <summary>Seconds that a guard stands at each waypoint.</summary>
    public float waitTimeBetweenPoints;

    protected override string? FindGap(NameScope level) =>
        writtenLevel.findForeign(this, patrolList.SelectMany(static patrol => patrol.wayPoints));

    public sealed class patrolElementInfo
    {
        public string name = "";
        public Transform? patrolTransform;
        public List<Transform> wayPoints = [];
    }
}
