namespace Tarnwick.Game;

/// <summary>Against a wall the legs go only as fast as the body slides along it, and stand where there is no way.</summary>
public sealed partial class playerController
{
    private bool isAtWall;

    /// <summary>How much of the pace is left; 1 where nothing is in the way.</summary>
    private float paceAtWall = 1f;
    private Vector3 wayAlongWall;

    /// <summary>Metres a second that the legs made in the last step.</summary>
    private float legSpeed;

    private void checkWayAhead()
    {
        bool canMeetWall = isMoving && playerOnGround && usingAnimator && useRootMotionActive;
        bool isHeldUp = isAtWall || ownVelocity.Length() < legSpeed * 0.9f;
        Vector3 direction = moveInput.Normalized();
        isAtWall = canMeetWall && isHeldUp && findWall(direction, out wayAlongWall);
        paceAtWall = 1f;
        if (isAtWall)
        {
            float pace = wayAlongWall.Length();
            wayAlongWall = wayAlongWall.Normalized();
            paceAtWall = pace < 0.1f || findWall(wayAlongWall, out _) ? 0f : pace;
        }
    }

    /// <summary>Looks at the knees and at the head. Loose things don't count: they may give way.</summary>
    private bool findWall(Vector3 direction, out Vector3 wayAlong)
    {
        float radius = shape.Radius * 0.9f;
        return findWallAt(highestStep + radius, radius, direction, out wayAlong)
            || findWallAt(shape.Height - radius, radius, direction, out wayAlong);
    }

    private bool findWallAt(float height, float radius, Vector3 direction, out Vector3 wayAlong)
    {
        wayAlong = direction;
        Vector3 up = Transform.Up;
        if (!Physics.SphereCast(Transform.Position + (up * height), radius, direction, out RayHit hit, 0.1f, layer)
            || hit.Collider.IsTrigger || hit.Body is { IsKinematic: false })
        {
            return false;
        }

        Vector3 wall = hit.Normal.OnPlane(up).Normalized();
        wayAlong = direction.OnPlane(wall);
        return Vector3.Dot(wall, direction) < -0.1f;
    }
}
