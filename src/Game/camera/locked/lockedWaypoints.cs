namespace Tarnwick.Game;

/// <summary>A locked view runs along a row of places, level with the player, and turns with each bend.</summary>
public sealed class lockedWaypoints : ComponentPart<playerCamera>
{
    /// <summary>Metres from a place at which the next stretch may begin.</summary>
    private const float NearNext = 5f;
    private const float NearClosest = 1f;

    private List<Transform> row = [];
    private Transform? closestWaypoint;
    private Transform? waypointForward;
    private Transform? waypointBackward;
    private Transform? originWaypoint;
    private Transform? targetWaypoint;
    private bool movingForwardClosestWaypoint;

    public void calcultateClosestWaypoint()
    {
        int closest = 0;
        for (int i = 1; i < row.Count; i++)
        {
            if (Vector3.DistanceSquared(row[i].Position, Transform.Position) < Vector3.DistanceSquared(row[closest].Position, Transform.Position))
            {
                closest = i;
            }
        }

        closestWaypoint = row[closest];
        waypointForward = row[Math.Min(closest + 1, row.Count - 1)];
        waypointBackward = row[Math.Max(closest - 1, 0)];
    }

    public void assignOriginAndTarget()
    {
        originWaypoint = movingForwardClosestWaypoint ? closestWaypoint : waypointBackward;
        targetWaypoint = movingForwardClosestWaypoint ? waypointForward : closestWaypoint;
    }

    /// <summary>Each view has a row of its own.</summary>
    internal void begin(lockedCameraSystem.cameraAxis view)
    {
        row = view.useWaypoints ? view.waypointList : [];
        row.RemoveAll(static place => !place.IsAlive());
        if (row.Count > 0)
        {
            calcultateClosestWaypoint();
            originWaypoint = waypointBackward;
            targetWaypoint = waypointForward;
        }
        else if (view.useWaypoints)
        {
            Scene.Log.Error($"{Object.Path}: the view \"{view.name}\" has no waypoints to follow");
        }
    }

    internal Vector3 follow(lockedCameraSystem.cameraAxis view, float deltaTime)
    {
        Transform player = Owner.targetToFollow!, pivot = Owner.lockedCameraPivot!;
        if (row.Count == 0)
        {
            return player.Position;
        }

        chooseStretch(player, pivot);
        Vector3 direction = view.useNextWaypointDirection && originWaypoint != targetWaypoint
            ? (targetWaypoint!.Position - originWaypoint!.Position).Normalized() : targetWaypoint!.Forward;
        pivot.Rotation = Rotation.Slerp(pivot.Rotation, Rotation.Look(direction), view.waypointCameraRotationSpeed * deltaTime);
        if (Owner.lockedCameraCanFollow && !isGoingSideways())
        {
            Owner.lockedMainCameraTransform!.Rotation = pivot.Rotation;
        }

        if (targetWaypoint == originWaypoint)
        {
            return player.Position;
        }

        Vector3 beside = pivot.Right * Transform.ToLocalPoint(player.Position).X;
        float left = Vector3.Distance(targetWaypoint.Position with { Y = 0f }, (player.Position with { Y = 0f }) - beside);
        return targetWaypoint.Position - (direction * left);
    }

    /// <summary>Who holds the stick ahead is led round a bend. Who goes to the side would be turned back by it.</summary>
    private bool isGoingSideways()
    {
        Vector2 stick = Owner.playerControllerManager.OrNull()?.getRawAxisValues() ?? Vector2.Zero;
        return MathF.Abs(stick.X) > MathF.Abs(stick.Y);
    }

    private void chooseStretch(Transform player, Transform pivot)
    {
        bool facesForward = Vector3.Dot(player.Forward, closestWaypoint!.Position - waypointForward!.Position) < 0f;
        if (facesForward != movingForwardClosestWaypoint)
        {
            calcultateClosestWaypoint();
            movingForwardClosestWaypoint = facesForward;
        }

        Transform next = facesForward ? waypointForward : waypointBackward!;
        if (Vector3.Distance(pivot.Position, next.Position) < NearNext && isPast(player, next))
        {
            calcultateClosestWaypoint();
            assignOriginAndTarget();
        }

        if (Vector3.Distance(pivot.Position, closestWaypoint.Position) < NearClosest && isPast(player, originWaypoint!))
        {
            assignOriginAndTarget();
        }
    }

    private static bool isPast(Transform player, Transform place) => Vector3.Dot(player.Forward, player.Position - place.Position) > 0f;
}
