namespace Tarnwick.Game;

/// <summary>Whether a player sees what his screen tells of.</summary>
internal static class plainSight
{
    /// <summary>Metres. Things may have their place at their foot.</summary>
    private const float OffTheGround = 0.4f;

    /// <summary>
    /// His own body hides nothing from him, whichever it is at the moment: in third person it often stands between. Nor does his vehicle.
    /// </summary>
    /// <param name="place">Right above it is what should be seen.</param>
    public static bool reaches(
        playerController? viewer, Vector3 eye, Transform thing, Vector3 place, LayerMask obstacles) =>
        !thing.Scene.Physics.LookBetween(place + (thing.Up * OffTheGround), eye, out RayHit hit, obstacles)
        || hit.Transform.IsAtOrBelow(thing)
        || (viewer.OrNull()?.occupation is { } own
            && (hit.Transform.IsAtOrBelow(own.presence)
                || (own.getCurrentVehicle() is { } vehicle && hit.Transform.IsAtOrBelow(vehicle.Transform))));
}
