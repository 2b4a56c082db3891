namespace Tarnwick.Game;

/// <summary>The way from a vehicle back to its camera, kept free of walls. The vehicle itself and those in it are no obstacle.</summary>
public sealed class cameraClearance : ComponentPart<vehicleCameraController>
{
    /// <summary>The part of its way back that a camera needs to show more than the vehicle's tail.</summary>
    private const float EnoughRoom = 0.55f;

    /// <summary>Degrees by which it tries to look over the vehicle, and the steepest that it looks down.</summary>
    private const float RiseStep = 12f;
    private const float SteepestPitch = 72f;

    /// <summary>Of what would stop a vehicle: half its width, and metres above the ground.</summary>
    private const float HalfVehicle = 0.7f;
    private const float BumperHeight = 1f;

    /// <summary>Metres up to the middle of a vehicle.</summary>
    private const float OverTheWheels = 0.5f;

    /// <summary>Metres between the pivot and a low ceiling.</summary>
    private const float Gap = 0.05f;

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
        // Its wheels may still stand on the ceiling: a way that begins there misses it.
        Vector3 middle = vehicle + (Owner.vehicle.Up * OverTheWheels), way = vehicle + offset - middle;
        float height = way.Length();
        if (height < 0.01f)
        {
            return middle;
        }

        // What begins at a ceiling doesn't see it, either.
        float room = findRoom(middle, way / height, height);
        return middle + (way * ((room < height ? MathF.Max(0f, room - Gap) : height) / height));
    }

    /// <summary>
    /// Degrees by which the camera rises before a wall close behind the vehicle, to look over it. Whoever aims by his view keeps it.
    /// </summary>
    internal float findRise(Vector3 pivot, Quaternion level, float pitch, float wanted)
    {
        float best = 0f, most = findRoom(pivot, back(0f), wanted);
        for (float rise = RiseStep; most < wanted * EnoughRoom && pitch + rise <= SteepestPitch
            && !Owner.weaponManager.IsAlive(); rise += RiseStep)
        {
            // A rim above its tail would hide the vehicle.
            float room = MathF.Min(findRoom(pivot, back(rise), wanted), findRoom(Owner.vehicle.Position, back(rise), wanted));
            (best, most) = room > most + 0.3f ? (rise, room) : (best, most);
        }

        return best;

        Vector3 back(float rise) => (level * Rotation.Euler(pitch + rise, 0f, 0f)).Rotate(-Vector3.UnitZ);
    }

    /// <summary>Metres that are free in this direction, at most those that are asked for.</summary>
    internal float findRoom(Vector3 from, Vector3 direction, float length)
    {
        Physics.LookWideAll(from, clipCastRadius, direction, hits, length, layer);
        float room = length;
        foreach (RayHit hit in hits)
        {
            // Loose things fly and roll by: whoever breaks through a barrier isn't pushed into his car by its planks.
            bool isWall = isFirm(hit.Collider) && !cameraSight.givesWay(hit.Collider, Owner.hudManager!.currentUp, isFromVehicle: true);
            room = isWall ? MathF.Min(room, hit.Distance) : room;
        }

        return room;
    }

    /// <summary>Whether the vehicle gets so many metres in this direction before a wall or a trunk stops it. Slopes don't.</summary>
    internal bool isWayFree(Vector3 direction, float length)
    {
        Vector3 up = Owner.hudManager!.currentUp;
        Physics.LookWideAll(Owner.vehicle.Position + (up * BumperHeight), HalfVehicle, direction, hits, length, layer);
        return !hits.Exists(hit => isFirm(hit.Collider) && Vector3.Dot(hit.Normal, up) < 0.5f);
    }

    private bool isFirm(Collider collider) =>
        collider.IsFirm && !Owner.hudManager!.checkIfDetectSurfaceBelongToVehicle(collider);
}
