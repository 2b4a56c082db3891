namespace Tarnwick.Game;

/// <summary>Routes through a level, for any number of guards.</summary>
public sealed class AIWayPointPatrol : Component
{
    public List<patrolElementInfo> patrolList = [];

    /// <summary>Seconds that a guard stands at each waypoint.</summary>
    public float waitTimeBetweenPoints;

    protected override string? FindGap(NameScope level) =>
        writtenLevel.findForeign(this, patrolList.SelectMany(static patrol => patrol.wayPoints));

    protected override void OnCreate()
    {
        foreach (patrolElementInfo patrol in patrolList)
        {
            int count = patrol.postsBelow;
            for (int i = 0; i < count; i++)
            {
                patrol.wayPoints.Add(patrol.patrolTransform!.Child(i));
            }
        }
    }

    public sealed class patrolElementInfo
    {
        public string name = "";

        /// <summary>Without <see cref="wayPoints"/>, these are what stands below it, in that order.</summary>
        public Transform? patrolTransform;
        public List<Transform> wayPoints = [];

        internal int postsBelow => wayPoints.Count == 0 ? patrolTransform.OrNull()?.ChildCount ?? 0 : 0;
    }
}
