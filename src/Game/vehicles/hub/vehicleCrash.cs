namespace Tarnwick.Game;

/// <summary>What a collision does: to the vehicle, to what it hits, and to those who sit in it.</summary>
public sealed class vehicleCrash : ComponentPart<vehicleHUDManager>
{
    public bool damageObjectsOnCollision = true;
    public float damageMultiplierOnCollision = 1f;

    /// <summary>Slower vehicles, in metres a second, hurt nobody.</summary>
    public float minVelocityToDamage = 20f;
    public bool receiveDamageFromCollision;
    public float minVelocityToDamageCollision = 10f;

    /// <summary>The harder, the worse; else each crash costs <see cref="defaultDamageCollision"/>.</summary>
    public bool useCurrentVelocityAsDamage;
    public float defaultDamageCollision;
    public float collisionDamageMultiplier;

    /// <summary>Hard collisions throw everybody out.</summary>
    public bool launchDriverOnCollision;
    public float minCollisionVelocityToLaunch = 20f;

    /// <summary>Added to the place of the collision, as the vehicle sees it: up makes them fly higher.</summary>
    public Vector3 launchDirectionOffset;
    public float extraCollisionForce = 1.2f;

    /// <summary>Metres a second at which a push throws people to the ground, though it doesn't hurt yet.</summary>
    private const float SpeedToFall = 3f;

    /// <summary>Metres a second at which somebody who stays on his feet flies out of the way.</summary>
    private const float SpeedAside = 5f;
    private const float SpeedUp = 3f;

    /// <summary>The border of a level only holds a vehicle up: nobody crashes into open air.</summary>
    internal static bool isUnseen(Collision collision) =>
        !collision.Body.IsAlive() && collision.Object.Layer == collision.Object.Scene.Project.FindLayer("Ignore Rays");

    internal void meet(Collision collision)
    {
        // Scraping along a wall is no crash, however fast.
        float speed = collision.Impact;
        if (collision.Points.Count == 0 || Owner.hull.destroyed || speed < 1f || isUnseen(collision))
        {
            return;
        }

        Vector3 place = collision.Points[0];
        Vector3 way = (place - Transform.Position).Normalized();
        float stop = speed * weigh(collision.Body);
        if (launchDriverOnCollision && stop > minCollisionVelocityToLaunch && Owner.boarding.passengersOnVehicle)
        {
            Vector3 direction = (place + Transform.ToWorldDirection(launchDirectionOffset) - Transform.Position).Normalized();
            Owner.ejection.throwOut(direction * MathF.Max(extraCollisionForce, 1f), stop);
        }

        if (receiveDamageFromCollision && stop > minVelocityToDamageCollision)
        {
            float amount = useCurrentVelocityAsDamage ? stop : defaultDamageCollision;
            Owner.hull.setDamage(
                collisionDamageMultiplier > 0f ? amount * collisionDamageMultiplier : amount,
                way, place, findCulprit(collision.Body.OrNull()?.Object), Object, damageConstant: false,
                searchClosestWeakSpot: true);
        }

        if (damageObjectsOnCollision && MathF.Min(motionIn(collision).Length(), collision.RelativeVelocity.Length()) > minVelocityToDamage)
        {
            runInto(collision, speed, place);
        }

        Owner.IKDrivingManager?.setCollisionForceDirectionToPassengers(way * stop);
    }

    /// <summary>Whoever stands before a car that sets off isn't shoved along on his feet.</summary>
    internal void push(Collision collision)
    {
        if (damageObjectsOnCollision && collision.Body.OrNull()?.Get<playerController>() is { occupation.isInVehicle: false }
            && motionIn(collision).LengthSquared() > SpeedToFall * SpeedToFall
            && Owner.IKDrivingManager?.actionManager?.getPlayerMovementAxis("keys").Y is > 0.3f or < -0.3f)
        {
            knockOver(collision);
        }
    }

    /// <summary>A vehicle that is parked on a ferry runs into nobody, however fast that is. Nor does one into who stands on it.</summary>
    private Vector3 motionIn(Collision collision) => collision.Body.IsAlive() && Ground.Of(collision.Body.Object).Object == Object
        ? Vector3.Zero : collision.OwnVelocity - Ground.Of(Object).VelocityAt(Transform.Position);

    /// <summary>A road sign or a crate flies off; it doesn't stop a car as a wall does.</summary>
    private float weigh(Rigidbody? other) =>
        other is { IsKinematic: false } && Owner.mainRigidbody.IsAlive() ? MathF.Min(1f, other.Mass / Owner.mainRigidbody.Mass) : 1f;

    /// <summary>Each has his own crashes, but for what a friend does to him.</summary>
    private SceneObject findCulprit(SceneObject? other) => friendlyFire.isBetween(other, Object) ? other! : Object;

    private void runInto(Collision collision, float speed, Vector3 place)
    {
        knockOver(collision);
        applyDamage.checkHealth(
            Object, collision.Object, speed * damageMultiplierOnCollision, -collision.Normal, place, Object, damageConstant: false,
            searchClosestWeakSpot: true);
    }

    /// <summary>Whoever is hit by a ton of steel falls, or flies out of its way if he can't: nobody falls in first person.</summary>
    private void knockOver(Collision collision)
    {
        applyDamage.pushCharacter(collision.Object, (motionIn(collision) * 0.2f) + Owner.currentUp);
        SceneObject? victim = applyDamage.getCharacterOrVehicle(collision.Object);
        if (victim?.Get<ragdollActivator>() is { currentState: ragdollActivator.ragdollState.ragdolled, characterBody: { } body })
        {
            Owner.ejection.driveOver(body);
        }
        else if (victim?.Get<playerController>() is { occupation.isInVehicle: false } standing)
        {
            float side = Vector3.Dot(victim.Transform.Position - Transform.Position, Transform.Right) < 0f ? -1f : 1f;
            standing.pushes.useJumpPlatform(
                (Transform.Right * side * SpeedAside) + (Owner.currentUp * SpeedUp), ForceMode.VelocityChange);
            Owner.ejection.driveOver(victim);
        }

        friendlyFire.catchFall(Object, victim);
    }
}
