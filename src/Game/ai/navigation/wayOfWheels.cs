namespace Tarnwick.Game;

/// <summary>
/// Whoever rides along goes to his door. Others don't wait before or behind a car in which a player sits: he may drive off at any moment.
/// </summary>
public sealed class wayOfWheels : ComponentPart<AINavMesh>
{
    /// <summary>Half of a vehicle's width as a part of its radius, and metres beside it that are enough.</summary>
    private const float HalfWidth = 0.6f;
    private const float Room = 0.9f;

    /// <summary>Metres before and behind it.</summary>
    private const float Length = 6f;

    /// <summary>The part of his way along the car that remains when he stands beside it: he goes aside rather than towards it.</summary>
    private const float Remaining = 0.6f;

    /// <summary>Where he gets in; null for who stays outside.</summary>
    internal Vector3? door { get; set; }

    /// <summary>Where he would stand well; null where he does.</summary>
    internal Vector3? findPlaceBeside()
    {
        foreach (playerController player in localPlayers.In(Scene))
        {
            if (player.occupation.isInVehicle && player.getCurrentVehicle().OrNull()?.Get<vehicleHUDManager>() is { } vehicle
                && findPlaceBeside(vehicle) is { } place)
            {
                return place;
            }
        }

        return null;
    }

    private Vector3? findPlaceBeside(vehicleHUDManager vehicle)
    {
        Vector3 up = Transform.Up, away = Transform.Position - vehicle.Transform.Position;
        Vector3 ahead = vehicle.Transform.Forward.OnPlane(up).Normalized(), right = Vector3.Cross(up, ahead);
        float beside = Vector3.Dot(away, right), before = Vector3.Dot(away, ahead), over = Vector3.Dot(away, up);
        float enough = (vehicle.vehicleRadius * HalfWidth) + Room;
        if (MathF.Abs(beside) > enough || MathF.Abs(before) > vehicle.vehicleRadius + Length || MathF.Abs(over) > vehicle.vehicleRadius)
        {
            return null;
        }

        float side = beside < 0f ? -enough - Room : enough + Room;
        return Transform.Position + (right * (side - beside)) + (ahead * (before * (Remaining - 1f)));
    }
}
