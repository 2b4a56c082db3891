namespace Tarnwick.Game;

/// <summary>Where a gravity zone lets things fall.</summary>
public sealed class zoneDirection : ComponentPart<setGravity>
{
    public bool useCustomGravityDirection;

    /// <summary>In the world.</summary>
    public Vector3 customGravityDirection;
    public bool useCenterPoint;

    /// <summary>Left out, it is the zone itself.</summary>
    public SceneObject? centerPoint;

    /// <summary>The nearest of these is the point; or the one above, if that is farther away than the nearest.</summary>
    public bool useCenterPointList;
    public List<SceneObject> centerPointList = [];
    public bool useCenterIfPointListTooClose = true;

    internal SceneObject centre => centerPoint.OrNull() ?? Object;

    /// <summary>Where something falls from there: the zone's up, unless it names a direction or a point.</summary>
    public Vector3 getGravityDirection(Vector3 objectPosition)
    {
        if (useCustomGravityDirection)
        {
            return customGravityDirection;
        }

        return useCenterPoint ? (choosePoint(objectPosition).Transform.Position - objectPosition).Normalized() : Transform.Up;
    }

    private SceneObject choosePoint(Vector3 position)
    {
        if (!useCenterPointList)
        {
            return centre;
        }

        SceneObject nearest = fallToPoint.nearest(centerPointList, position) ?? Object;
        return useCenterIfPointListTooClose
            && Tarnwick_Utils.distance(nearest.Transform.Position, position) < Tarnwick_Utils.distance(centre.Transform.Position, position)
            ? centre : nearest;
    }
}
