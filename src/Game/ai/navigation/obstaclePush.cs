namespace Tarnwick.Game;

/// <summary>Where nobody gets past, whoever stands before a thing puts his shoulder to it, be it a parked car.</summary>
public sealed class obstaclePush : ComponentPart<AINavMesh>
{
    /// <summary>Seconds on one spot before he pushes, and seconds of one push.</summary>
    private const float Patience = 1f;
    private const float PushSeconds = 1.5f;

    /// <summary>First he heaves it a little, or it would stay wedged between a wall and a slope.</summary>
    private const float HeaveSeconds = 0.4f;

    /// <summary>Metres that lead nobody anywhere: where there is no way past, he tries now on the left, now on the right.</summary>
    private const float Spot = 0.45f;

    private const float Reach = 0.8f;
    private const float Height = 0.5f;
    private const float Width = 0.15f;

    /// <summary>Kilograms from which on it goes slowly.</summary>
    private const float Heavy = 150f;

    private Vector3 spot;
    private double standsSince;
    private double pushesUntil;

    /// <summary>Each frame in which he wants to get somewhere. True while he pushes something.</summary>
    internal bool push(Vector3 move)
    {
        if (move == Vector3.Zero || Vector3.DistanceSquared(spot, Transform.Position) > Spot * Spot)
        {
            (spot, standsSince) = (Transform.Position, Time.Now);
        }
        else if (Time.Now > standsSince + Patience)
        {
            pushesUntil = Time.Now + PushSeconds;
        }

        if (Time.Now >= pushesUntil || move == Vector3.Zero
            || find(move.OnPlane(Transform.Up).Normalized(), out Vector3 way) is not { } thing)
        {
            return false;
        }

        bool isHeavy = thing.Mass > Heavy;
        speedUp(thing, way, isHeavy ? 0.7f : 1.5f);
        if (!isHeavy && Time.Now < pushesUntil - PushSeconds + HeaveSeconds)
        {
            speedUp(thing, Transform.Up, 0.4f);
        }

        return true;
    }

    /// <summary>Before him, or at his shoulder, where it keeps him from a corner.</summary>
    private Rigidbody? find(Vector3 ahead, out Vector3 way)
    {
        way = ahead;
        foreach (float turn in (ReadOnlySpan<float>)[0f, 45f, -45f, 90f, -90f])
        {
            way = Rotation.AngleAxis(turn, Transform.Up).Rotate(ahead);
            if (Physics.LookWide(
                Transform.Position + (Transform.Up * Height), Width, way, out RayHit hit, Reach, Owner.steering.dynamicObstacleLayer)
                && hit.Body is { IsKinematic: false } thing && thing.Get<vehicleHUDManager>() is not { isBeingDriven: true })
            {
                return thing;
            }
        }

        return null;
    }

    private static void speedUp(Rigidbody thing, Vector3 way, float speed) =>
        thing.Velocity += way * MathF.Max(0f, speed - Vector3.Dot(thing.Velocity, way));
}
