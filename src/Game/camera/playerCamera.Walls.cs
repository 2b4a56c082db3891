namespace Tarnwick.Game;

/// <summary>Staying in front of what would hide the character.</summary>
public sealed partial class playerCamera
{
    private readonly List<RayHit> obstacles = [];

    /// <summary>
    /// Brings the camera in front of an obstacle at once, and lets it glide back once the way is free. Height over the pivot stays that
    /// of the view.
    /// </summary>
    public void checkCameraPosition()
    {
        Transform camera = mainCameraTransform!;
        Transform pivot = pivotCameraTransform!;
        Vector3 goal = currentState.camPositionOffset;
        Vector3 place = Maths.Lerp(camera.LocalPosition, goal, glide(movementLerpSpeed, getCurrentDeltaTime()));
        Vector3 way = place.LengthSquared() > 1e-4f ? place : goal;
        float length = MathF.Max(goal.Length(), place.Length()) + extraCameraCollisionDistance;
        Vector3 direction = pivot.ToWorldDirection(way.Normalized());
        if (way != Vector3.Zero && findObstacle(pivot.Position, direction, length, out float distance) && distance < place.Length())
        {
            place = (way.Normalized() * distance) with { Y = goal.Y };
        }

        camera.LocalPosition = place;
    }

    private bool findObstacle(Vector3 origin, Vector3 direction, float length, out float distance)
    {
        distance = length;
        if (!Physics.SphereCast(origin, maxCheckDist, direction, out RayHit hit, length, settings.layer))
        {
            return false;
        }

        distance = hit.Distance;
        if (!hit.Collider.IsTrigger)
        {
            return true;
        }

        // Zones are no walls, whatever layer they are on.
        distance = length;
        Physics.SphereCastAll(origin, maxCheckDist, direction, obstacles, length, settings.layer);
        foreach (RayHit obstacle in obstacles)
        {
            distance = obstacle.Collider.IsTrigger ? distance : MathF.Min(distance, obstacle.Distance);
        }

        return distance < length;
    }
}
