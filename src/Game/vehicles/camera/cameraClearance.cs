namespace Tarnwick.Game;

/// <summary>The way from a vehicle back to its camera, kept free of walls. The vehicle itself and those in it are no obstacle.</summary>
public sealed class cameraClearance : ComponentPart<vehicleCameraController>
{
    /// <summary>How thick the camera is to walls.</summary>
    public float clipCastRadius = 0.2f;

    /// <summary>About how many seconds it takes to move back out once there is room.</summary>
    public float backClipSpeed = 0.35f;

    /// <summary>What the camera can't go through.</summary>
    public LayerMask layer = LayerMask.Of(0);

    private readonly List<RayHit> hits = [];

    /// <summary>The pivot, or the highest place below it when a ceiling is low.</summary>
    internal Vector3 findPivot(Vector3 vehicle, Vector3 offset)
    {
        float height = offset.Length();
        return height < 0.01f ? vehicle : vehicle + (offset * (findRoom(vehicle, offset / height, height) / height));
    }

    /// <summary>Metres that are free in this direction, at most those that are asked for.</summary>
    internal float findRoom(Vector3 from, Vector3 direction, float length)
    {
        Physics.LookWideAll(from, clipCastRadius, direction, hits, length, layer);
        float room = length;
        foreach (RayHit hit in hits)
        {
            // Loose things fly and roll by: whoever breaks through a barrier isn't pushed into his car by its planks.
            bool isWall = hit.Collider.IsFirm && !cameraSight.isSlim(hit.Collider, Owner.hudManager!.currentUp)
                && !Owner.hudManager!.checkIfDetectSurfaceBelongToVehicle(hit.Collider);
            room = isWall ? MathF.Min(room, hit.Distance) : room;
        }

        return room;
    }
}
