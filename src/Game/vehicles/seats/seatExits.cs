namespace Tarnwick.Game;

/// <summary>Finds a place to get off: beside the vehicle, on the ground, with room for a standing body and no wall before it.</summary>
public sealed class seatExits : ComponentPart<IKDrivingSystem>
{
    private const float BodyRadius = 0.28f;
    private const float BodyHeight = 1.75f;

    /// <summary>Steps and slopes up to here are no obstacle to feet.</summary>
    private const float Sill = 0.12f;

    /// <summary>Metres that somebody climbs out at most, where a hillside begins at the door.</summary>
    private const float Uphill = 1.2f;

    /// <summary>Metres over the wheels: nobody gets off onto a rock that is as high as he.</summary>
    private const float Highest = 1.5f;

    /// <summary>Where a post stands right before the door, there is room beside it. In a lift there is some close to the saddle.</summary>
    private static readonly Vector2[] Places =
        [new(0f, 0f), new(0f, 0.6f), new(0f, -0.6f), new(0.5f, 0f), new(0.5f, 0.8f), new(0.5f, -0.8f), new(1f, 0f), new(-0.2f, 0f)];

    private readonly List<RayHit> hits = [];
    private readonly List<Collider> touched = [];
    private readonly List<playerController> people = [];

    /// <summary>Where a seated character can stand when it gets off now; null if there is no room on either side.</summary>
    public Vector3? getPassengerGetOffPosition(SceneObject currentPassenger) =>
        Owner.choice.getIKVehiclePassengerInfo(currentPassenger) is not { } info ? null
        : currentPassenger.Get<playerController>() is { playerCameraManager: { } rig } character && character.plane.isOnPlane
            ? findPlaceOnPlane(rig)
        : findPlaceBeside(info) + clear(currentPassenger);

    /// <summary>The same for whoever would sit there.</summary>
    internal Vector3? findPlaceBeside(IKDrivingSystem.IKDrivingInformation info)
    {
        IKDrivingSystem.seatInfo seat = info.vehicleSeatInfo;
        bool rightFirst = seat.getOffPlace == IKDrivingSystem.getOffSide.right;
        return findPlace(seat, rightFirst)
            ?? findPlace(seat, !rightFirst) ?? findPlace(seat, rightFirst, Uphill) ?? findPlace(seat, !rightFirst, Uphill);
    }

    /// <summary>
    /// Whoever stands up in his seat would put his head through whatever is close above the vehicle, and find himself on top of it.
    /// </summary>
    internal Vector3 findPlaceUnderRoof(Vector3 seat)
    {
        const float Chest = 0.5f;
        Vector3 up = Owner.HUDManager!.currentUp;
        float room = measure(seat + (up * Chest), up, BodyHeight + Sill - Chest, isSomebody) ?? BodyHeight + Sill - Chest;

        // Lower, but not into the ground.
        float down = BodyHeight + Sill - Chest - room;
        float ground = measure(seat + (up * Chest), -up, Chest + down, isSomebody) ?? Chest + down;
        return seat - (up * (ground - Chest));
    }

    /// <summary>Such as the one who is thrown out, with his limbs.</summary>
    private static bool isSomebody(SceneObject thing) =>
        applyDamage.getCharacterOrVehicle(thing).OrNull()?.Get<playerController>() is not null;

    /// <summary>The preferred place to get off, whatever stands there.</summary>
    public Vector3 getGetOffPosition(IKDrivingSystem.IKDrivingInformation seat)
    {
        IKDrivingSystem.seatInfo info = seat.vehicleSeatInfo;
        Transform? side = info.getOffPlace == IKDrivingSystem.getOffSide.right ? info.rightGetOffPosition : info.leftGetOffPosition;
        return (side.OrNull() ?? info.seatTransform.OrNull() ?? Transform).Position;
    }

    /// <summary>Whoever keeps his own up hangs from a ceiling by his head, and beside a wall by his shoulder, before he falls.</summary>
    internal Vector3 clear(SceneObject passenger)
    {
        if (Owner.vehicleGravityManager is not { changeDriverGravityWhenGetsOff: false }
            || passenger.Get<playerController>() is not { } character)
        {
            return Vector3.Zero;
        }

        Vector3 up = Owner.HUDManager!.currentUp;
        float leaning = Vector3.Dot(up, character.currentNormal);
        return leaning > 0.99f ? Vector3.Zero : up * (BodyRadius + (BodyHeight * MathF.Max(0f, -leaning)));
    }

    /// <summary>In a flat world nothing is beside the vehicle: one stands behind it or before it.</summary>
    private Vector3? findPlaceOnPlane(playerCamera rig)
    {
        const float Longest = 8f, Step = 0.4f;
        Vector3 up = Owner.HUDManager!.currentUp, start = characterPlane.findOnPlane(Owner.vehicle.Transform.Position, rig);
        Vector3 along = Vector3.Cross(up, rig.flatWorld.depth).Normalized();
        for (float distance = Step; distance < Longest; distance += Step)
        {
            foreach (float side in (ReadOnlySpan<float>)[-distance, distance])
            {
                Vector3 place = findGround(start + (along * side), up, BodyHeight);
                if (isWayFree(start + up, place + up) && hasRoom(place, up))
                {
                    return place;
                }
            }
        }

        return null;
    }

    private Vector3? findPlace(IKDrivingSystem.seatInfo seat, bool right, float rise = 0f)
    {
        if ((right ? seat.rightGetOffPosition : seat.leftGetOffPosition).OrNull() is not { } exit)
        {
            return null;
        }

        // Also beside a vehicle that lies on its side or roof, so its own axes don't say where that is.
        Transform vehicle = Owner.vehicle.Transform;
        Vector3 up = Owner.HUDManager!.currentUp;
        Vector3 ahead = Maths.Angle(vehicle.Forward, up) is > 20f and < 160f ? vehicle.Forward : vehicle.Up;
        Quaternion upright = Rotation.Look(ahead.OnPlane(up), up);
        Vector3 offset = vehicle.Rotation.Inverse().Rotate(exit.Position - vehicle.Position);
        Vector3 outside = new(MathF.Sign(offset.X), 0f, 0f);

        // Also out of a seat that broke off.
        Vector3 chest = (seat.seatTransform.OrNull() ?? vehicle).Position + (up * 0.5f);
        foreach (Vector2 attempt in Places)
        {
            Vector3 place = vehicle.Position
                + upright.Rotate(offset + (outside * attempt.X) + new Vector3(0f, 0f, attempt.Y)) + (up * rise);
            if (isWayFree(chest, place + (up * 0.9f)))
            {
                Vector3 ground = findGround(place, up, seat.getOffDistance + rise);
                if (Vector3.Dot(ground - vehicle.Position, up) < Highest && hasRoom(ground, up))
                {
                    return ground;
                }
            }
        }

        return null;
    }

    private bool isWayFree(Vector3 from, Vector3 to)
    {
        Vector3 way = to - from;
        Physics.LookWideAll(from, 0.1f, way, hits, way.Length());
        return !hits.Exists(hit => isObstacle(hit.Collider) || isUnseenWall(hit));
    }

    private Vector3 findGround(Vector3 place, Vector3 up, float depth)
    {
        const float Height = 0.9f;
        return measure(place + (up * Height), -up, Height + depth) is { } nearest ? place + (up * (Height - nearest)) : place;
    }

    /// <summary>Metres to the nearest obstacle; null if there is none on the way.</summary>
    private float? measure(Vector3 from, Vector3 direction, float length, Predicate<SceneObject>? isIgnored = null)
    {
        Physics.RayCastAll(from, direction, hits, length, Owner.HUDManager!.layer);
        float? nearest = null;
        foreach (RayHit hit in hits)
        {
            if (isObstacle(hit.Collider) && isIgnored?.Invoke(hit.Object) != true)
            {
                nearest = MathF.Min(nearest ?? hit.Distance, hit.Distance);
            }
        }

        return nearest;
    }

    private bool hasRoom(Vector3 place, Vector3 up)
    {
        Physics.OverlapCapsule(
            place + (up * (BodyRadius + Sill)), place + (up * (BodyHeight - BodyRadius)), BodyRadius, touched, Owner.HUDManager!.layer);
        return !touched.Exists(static collider => !collider.IsTrigger) && !isTaken(place, up);
    }

    /// <summary>Whoever got off in this very moment can't be touched yet. Nobody stands on his head, either.</summary>
    private bool isTaken(Vector3 place, Vector3 up)
    {
        people.Clear();
        Scene.FindAll(people);
        return people.Exists(one => !one.occupation.isInVehicle && (one.Transform.Position - place) is var way
            && way.OnPlane(up).Length() < BodyRadius * 2f && MathF.Abs(Vector3.Dot(way, up)) < BodyHeight + Sill);
    }

    private bool isObstacle(Collider collider) =>
        !collider.IsTrigger && Owner.HUDManager!.layer.Contains(collider.Object.Layer)
        && !Owner.HUDManager.checkIfDetectSurfaceBelongToVehicle(collider);

    /// <summary>
    /// Only bodies feel the end of the world: whoever got off beyond it couldn't come back. Its ceiling holds nobody in his seat.
    /// </summary>
    private bool isUnseenWall(RayHit hit) =>
        !hit.Collider.IsTrigger && hit.Collider.Body == null && MathF.Abs(Vector3.Dot(hit.Normal, Owner.HUDManager!.currentUp)) < 0.5f;
}
