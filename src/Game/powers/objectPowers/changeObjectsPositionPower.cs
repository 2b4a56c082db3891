namespace Tarnwick.Game;

/// <summary>The character and what it looks at change places.</summary>
public sealed class changeObjectsPositionPower : aimedPower
{
    /// <summary>Metres by which the player may miss, and up to which whoever stands before his chest is meant.</summary>
    private const float Generosity = 0.3f;
    private const float ArmsLength = 2f;

    private readonly standingRoom room = new();
    private readonly List<Collider> parts = [];

    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }

    /// <summary>What both may stand on.</summary>
    public LayerMask groundLayer;

    /// <summary>Flashes at both places.</summary>
    public SceneObject? swapFlash;

    private protected override bool cast()
    {
        if (!playerControllerManager.IsAlive() || findMeant() is not { } target)
        {
            return false;
        }

        flash();
        Vector3 there = target.Transform.Position, here = Transform.Position;
        Vector3? ownZoneUp = findZoneUp(Object, target), otherZoneUp = findZoneUp(target, Object);
        if (!findPlace(Object, target, there, 0f, ownZoneUp, out Vector3 own, out RayHit ownGround)
            || !findPlace(target, Object, here, falls(target) ? 1f : 0f, otherZoneUp, out Vector3 other, out RayHit otherGround))
        {
            powersManager!.shot.whyInVain = "No room there for both";
            return false;
        }

        Vector3 rideHere = Ground.Of(Object).VelocityAt(here), rideThere = Ground.Of(target).VelocityAt(there);
        heldThing.Of(target)?.lose();
        heldThing.takeAway(target);
        move(target, other, otherGround, otherZoneUp, rideHere);
        move(Object, own, ownGround, ownZoneUp, rideThere);
        playerCameraManager?.Transform.Position = Transform.Position;
        shine(here);
        shine(there);
        annoy(target);
        return true;
    }

    /// <summary>A turret, or a gun with its seat, would hang where it is put.</summary>
    private static bool falls(SceneObject thing) => thing.Get<Rigidbody>() is { IsKinematic: false };

    /// <summary>What the player points at, or else what is close to it. At arm's length, he sees past whoever strikes him.</summary>
    private SceneObject? findMeant()
    {
        Vector3 ahead = eye.Forward, chest = Transform.Position + Physics.UpOf(Object);
        return (aim(out RayHit hit) ? findTarget(hit) : null)
            ?? findNear(powersManager!.sight.origin, ahead, float.PositiveInfinity)
            ?? findNear(chest, ahead.OnPlane(Physics.UpOf(Object)).Normalized(), ArmsLength);
    }

    private SceneObject? findNear(Vector3 from, Vector3 ahead, float distance) =>
        Physics.LookWide(from, Generosity, ahead, out RayHit hit, distance, layer == default ? powersManager!.sight.layerToDamage : layer)
            ? findTarget(hit) : null;

    private SceneObject? findTarget(in RayHit hit)
    {
        SceneObject? found = applyDamage.getCharacterOrVehicle(hit.Object) ?? (hit.Collider.IsFirm ? null : hit.Body.OrNull()?.Object);
        return found == Object ? null : found;
    }

    /// <summary>Gravity zones between the two turn both, as if they had walked.</summary>
    private static Vector3? findZoneUp(SceneObject who, SceneObject other) => who.Get<gravitySystem>() is { Enabled: true } gravity
        ? gravity.zones.findUp(gravity.middle, other.Get<gravitySystem>()?.middle ?? other.Transform.Position) : null;

    /// <param name="ride">The speed of whatever he stands on there.</param>
    /// <param name="ground">A planet takes whoever comes, and the land whoever comes from one.</param>
    private void move(SceneObject who, Vector3 place, in RayHit ground, Vector3? zoneUp, Vector3 ride)
    {
        if (ragdollActivator.whoLies(who) is { } fallen)
        {
            fallen.model.lay(place, Physics.UpOf(who));
            return;
        }

        who.Get<playerController>()?.interrupt(claims.body);
        who.Transform.Position = place;
        if (who.Get<Rigidbody>() is { } body)
        {
            body.Velocity = ride;
        }

        if (ground.Collider != null || zoneUp != null)
        {
            who.Get<gravitySystem>()?.walk.leapTo(ground.Collider?.Object, ground.Normal, zoneUp);
        }
    }

    /// <summary>On the ground below the other's place, as its own gravity sees it, and where there is room for it.</summary>
    /// <param name="lift">Metres above the ground.</param>
    private bool findPlace(
        SceneObject who, SceneObject other, Vector3 place, float lift, Vector3? zoneUp, out Vector3 found, out RayHit hit)
    {
        if (room.floats(who, middleOf(other)))
        {
            hit = default;
            return findPlaceInAir(who, other, out found);
        }

        gravitySystem? gravity = who.Get<gravitySystem>();
        surfaceWalk? walk = gravity?.walk;
        Vector3 up = zoneUp ?? walk?.upOfLand ?? Physics.UpOf(who), upThere = Physics.UpOf(other);
        Vector3 ground = place, normal = up;
        bool isTaken = false;
        if ((walk != null && Physics.LookPast(other.Transform, place + (upThere * 0.5f), -upThere, out hit, layers: groundLayer)
            && walk.goesRound(hit.Object))
            || Physics.LookPast(other.Transform, place + (up * 0.5f), -up, out hit, layers: groundLayer))
        {
            (ground, normal) = (hit.Point, hit.Normal);
            up = walk?.upAfterLeap(hit.Object, normal, zoneUp) ?? up;
            isTaken = walk?.takes(hit.Object, normal) ?? false;
        }

        float below = measure(who, up);

        // Whoever stands there is in the way, too.
        room.layers = groundLayer | LayerMask.Of(Object.Layer);

        // What hangs over a depth can fall there, but not who takes its place.
        room.deepestFall = who == Object && !isTaken ? playerControllerManager!.fallDamage.harmlessHeight : float.PositiveInfinity;
        bool fits = room.find(who, ground, normal, up, out Vector3 feet, other);
        Vector3 spot = feet + (up * MathF.Max(lift, below));
        fits &= lift <= below || room.fits(who, spot - (up * below), up, other);

        // Whoever stands otherwise there turns about his middle.
        found = gravity is { Enabled: true } ? gravity.turn.placeBefore(spot, up) : spot;
        return fits;
    }

    /// <summary>Middle for middle, as each is turned: nothing falls there.</summary>
    private bool findPlaceInAir(SceneObject who, SceneObject other, out Vector3 found)
    {
        Vector3 up = who.Get<gravitySystem>() != null ? who.Transform.Up : Physics.UpOf(who);
        float below = measure(who, up);
        (room.layers, room.deepestFall) = (groundLayer | LayerMask.Of(Object.Layer), float.PositiveInfinity);
        bool fits = room.find(who, middleOf(other) - (up * (room.height * 0.5f)), up, up, out Vector3 lowest, other);
        found = lowest + (up * below);
        return fits;
    }

    private static Vector3 middleOf(SceneObject thing) =>
        ragdollActivator.whoLies(thing) != null ? thing.Transform.Position
        : thing.Get<gravitySystem>() is { Enabled: true } gravity ? gravity.middle
        : thing.Get<Collider>() is { } shape ? shape.Bounds.Centre : thing.Transform.Position;

    /// <summary>How much room it needs; tells how far its lower end is below its own place.</summary>
    private float measure(SceneObject who, Vector3 up)
    {
        if (who.Get<CapsuleCollider>() is { } capsule)
        {
            room.measure(capsule);
            return 0f;
        }

        parts.Clear();
        who.GetInChildren(parts);
        Bounds? whole = null;
        foreach (Collider part in parts)
        {
            whole = part.IsTrigger ? whole : whole?.Including(part.Bounds) ?? part.Bounds;
        }

        Bounds bounds = whole ?? new Bounds(who.Transform.Position, who.Transform.Position);
        float reach = bounds.ReachAlong(up);
        room.measure(MathF.Max(bounds.Size.OnPlane(up).Length() * 0.5f, 0.05f), reach * 2f);
        return Vector3.Dot(who.Transform.Position - bounds.Centre, up) + reach;
    }

    private void shine(Vector3 place)
    {
        if (swapFlash.IsAlive())
        {
            Scene.Destroy(Scene.Copy(swapFlash, place + Physics.UpOf(Object), Transform.Rotation), 2f);
        }
    }
}
