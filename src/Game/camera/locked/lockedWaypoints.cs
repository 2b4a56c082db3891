namespace Tarnwick.Game;

/// <summary>A locked view runs along a row of places, level with the player, and turns with each bend.</summary>
public sealed class lockedWaypoints : ComponentPart<playerCamera>
{
    /// <summary>Metres that another stretch must be nearer, so that nobody who stands at a bend turns the view to and fro.</summary>
    private const float Habit = 0.3f;

    private List<Transform> row = [];

    /// <summary>The number of the place where the present stretch begins.</summary>
    private int stretch;
    private Transform? originWaypoint;
    private Transform? targetWaypoint;

    public void calcultateClosestWaypoint()
    {
        int closest = 0;
        for (int i = 1; i < row.Count; i++)
        {
            if (Vector3.DistanceSquared(row[i].Position, Transform.Position) < Vector3.DistanceSquared(
                row[closest].Position, Transform.Position))
            {
                closest = i;
            }
        }

        stretch = Math.Clamp(closest, 0, Math.Max(row.Count - 2, 0));
    }

    /// <summary>Stays on the stretch, or goes over to one beside it that is nearer to the player.</summary>
    public void assignOriginAndTarget()
    {
        int nearest = stretch;
        for (int i = Math.Max(stretch - 1, 0); i <= Math.Min(stretch + 1, row.Count - 2); i++)
        {
            if (distanceTo(i) < distanceTo(nearest) - (nearest == stretch ? Habit : 0f))
            {
                nearest = i;
            }
        }

        stretch = nearest;
        originWaypoint = row[stretch];
        targetWaypoint = row[Math.Min(stretch + 1, row.Count - 1)];
    }

    /// <summary>Each view has a row of its own.</summary>
    internal void begin(lockedCameraSystem.cameraAxis view)
    {
        row = view.useWaypoints ? view.waypointList : [];
        row.RemoveAll(static place => !place.IsAlive());
        if (row.Count > 0)
        {
            calcultateClosestWaypoint();
        }
        else if (view.useWaypoints)
        {
            Scene.Log.Error($"{Object.Path}: the view \"{view.name}\" has no waypoints to follow");
        }
    }

    internal Vector3 follow(lockedCameraSystem.cameraAxis view, float deltaTime)
    {
        Transform player = Owner.follow.targetToFollow!, pivot = Owner.stage.lockedCameraPivot!;
        if (row.Count == 0)
        {
            return player.Position;
        }

        assignOriginAndTarget();
        Vector3 along = (targetWaypoint!.Position - originWaypoint!.Position).Normalized();
        Vector3 direction = view.useNextWaypointDirection && along != Vector3.Zero ? along : targetWaypoint.Forward;
        pivot.Rotation = Rotation.Slerp(pivot.Rotation, Rotation.Look(direction), view.waypointCameraRotationSpeed * deltaTime);
        if (Owner.directions.lockedCameraCanFollow && !isGoingSideways())
        {
            Owner.stage.lockedMainCameraTransform!.Rotation = pivot.Rotation;
        }

        // Beyond the row's end the view simply stays with the player.
        float passed = Vector3.Dot(player.Position - originWaypoint.Position, along);
        float length = Vector3.Distance(originWaypoint.Position, targetWaypoint.Position);
        return stretch >= row.Count - 2 && passed >= length ? player.Position
            : originWaypoint.Position + (along * Maths.Clamp(passed, stretch == 0 ? float.NegativeInfinity : 0f, length));
    }

    /// <summary>Who holds the stick ahead is led round a bend. Who goes to the side would be turned back by it.</summary>
    private bool isGoingSideways()
    {
        Vector2 stick = Owner.playerControllerManager?.rawAxisValues ?? Vector2.Zero;
        return MathF.Abs(stick.X) > MathF.Abs(stick.Y);
    }

    private float distanceTo(int number)
    {
        Vector3 start = row[number].Position, way = row[number + 1].Position - start;
        float part = Maths.Clamp01(Vector3.Dot(Transform.Position - start, way) / MathF.Max(way.LengthSquared(), 0.0001f));
        return Vector3.Distance(Transform.Position, start + (way * part));
    }
}
