namespace Tarnwick.Game;

/// <summary>
/// On steep ground the view tips with the vehicle: a level one would look down on its roof on the way up, and over everything on the way
/// down.
/// </summary>
public sealed class cameraSlope : ComponentPart<vehicleCameraController>
{
    /// <summary>Degrees that a level view shows well, and the most that it tips.</summary>
    private const float Gentle = 14f;
    private const float MostTipped = 40f;

    /// <summary>Metres over the middle of the vehicle, and from there down to ground on which it stands.</summary>
    private const float Above = 1f;
    private const float Reach = 3.5f;

    /// <summary>
    /// Degrees by which the view shall look up along the ground, or down if they are below 0. Whoever aims or leaps by his view keeps it.
    /// </summary>
    internal float findTip(Vector3 ahead, Vector3 up)
    {
        Transform vehicle = Owner.vehicle;
        if (Owner.weaponManager.IsAlive() || Owner.hudManager!.vehicleGravitymanager.IsAlive()
            || !Physics.LookPast(vehicle, vehicle.Position + (up * Above), -up, out RayHit ground, Reach, Owner.clearance.layer))
        {
            return 0f;
        }

        // Neither a stone below it nor its own leap makes a hill.
        float hill = riseOf(ground.Normal), lean = riseOf(vehicle.Up);
        float rise = hill * lean > 0f ? MathF.Min(MathF.Abs(hill), MathF.Abs(lean)) : 0f;
        return MathF.Sign(hill) * Maths.Clamp(rise - Gentle, 0f, MostTipped);

        float riseOf(Vector3 normal) =>
            -MathF.Atan2(Vector3.Dot(normal, ahead), MathF.Max(Vector3.Dot(normal, up), 0.01f)) * Maths.RadiansToDegrees;
    }
}
