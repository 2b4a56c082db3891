namespace Tarnwick.Game;

/// <summary>What level tools do to the course.</summary>
public sealed partial class waypointPlayerPathSystem
{
    /// <summary>A new last waypoint, a little ahead of the one before.</summary>
    public void addNewWayPoint()
    {
        SceneObject made = Scene.Create($"{wayPoints.Count + 1}", Transform);
        Transform? last = wayPoints.Count > 0 ? wayPoints[^1].point.OrNull() : null;
        made.Transform.Position = last == null ? Transform.Position : last.Position + (last.Forward * wayPoints[^1].triggerRadius * 3f);
        made.Add<mapObjectInformation>(static place => place.activateAtStart = false);
        addPoint(made.Transform);
    }

    /// <summary>Names all waypoints by their place in the course.</summary>
    public void renamePoints()
    {
        for (int i = 0; i < wayPoints.Count; i++)
        {
            wayPoints[i].Name = $"{i + 1}";
            wayPoints[i].point.OrNull()?.Object.Name = wayPoints[i].Name;
        }
    }
}
