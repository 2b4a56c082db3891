/*
 * Builds and clears routes, keeping scene objects and list entries in step: a patrol's transform
 * is made below the route, and its waypoints below that transform. New places come from addPlace,
 * which sets each off from the one before it; adjustWayPoints can then drop them to the ground. An
 * index outside the list changes nothing.
 */
namespace Tarnwick.Game;

/// <summary>What level tools do to the routes.</summary>
public sealed partial class AIWayPointPatrol
{
    public void addNewPatrol()
    {
        string number = (patrolList.Count + 1).ToString();
        Transform? last = patrolList.Count > 0 ? patrolList[^1].patrolTransform.OrNull() : null;
        patrolList.Add(new patrolElementInfo { name = $"Patrol {number}", patrolTransform = addPlace($"Patrol_{number}", Transform, last) });
    }

    public void addNewWayPoint(int index)
    {
        if (index >= 0 && index < patrolList.Count && patrolList[index].patrolTransform is { } parent && parent.IsAlive())
        {
            List<Transform> points = patrolList[index].wayPoints;
            points.Add(addPlace((points.Count + 1).ToString(), parent, points.Count > 0 ? points[^1] : null));
        }
    }

    /// <summary>
    /// Removes the whole patrol, its transform and list entry included, so the patrols after it
    /// move down by one index.
    /// </summary>
    public void clearWayPoint(int index)
    {
        if (index >= 0 && index < patrolList.Count)
        {
            foreach (Transform point in patrolList[index].wayPoints)
            {
                point.OrNull()?.Object.Destroy();
            }

            patrolList[index].patrolTransform.OrNull()?.Object.Destroy();
            patrolList.RemoveAt(index);
        }
    }

    public void clearPatrolList()
    {
        while (patrolList.Count > 0)
        {
            clearWayPoint(patrolList.Count - 1);
        }
    }

    /// <summary>Drops every waypoint onto the surface below it.</summary>
    public void adjustWayPoints()
    {
        foreach (patrolElementInfo patrol in patrolList)
        {
            foreach (Transform point in patrol.wayPoints)
            {
                // The ray follows the waypoint's own down, so a tilted one looks aslant; where
                // nothing is hit, it stays put.
                if (point.IsAlive() && Physics.Look(point.Position, -point.Up, out RayHit hit, float.PositiveInfinity, layerMask))
                {
                    point.Position = hit.Point + (point.Up * surfaceAdjusmentOffset);
                }
            }
        }
    }

    private Transform addPlace(string name, Transform parent, Transform? last)
    {
        Transform place = Scene.Create(name, parent).Transform;
        // The offset turns with the last place, so turning a waypoint bends the row that follows;
        // the first place stands on its parent.
        place.Position = last.IsAlive() ? last.Position + last.ToWorldDirection(newWaypointOffset) : parent.Position;
        return place;
    }
}
