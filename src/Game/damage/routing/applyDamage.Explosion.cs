/*
 * Deals the harm and push of an explosion or implosion in one pass over the colliders in a sphere.
 * setExplosion settles who is spared, then for each remaining collider hurts or kills, throws a
 * ragdoll and pushes a free body, in that order. The class's other methods find who takes the
 * damage and which body may move, while blastWave holds the values shared by the whole blast and
 * turns them into forces.
 */
namespace Tarnwick.Game;

/// <summary>Explosions and implosions. They make neither noise nor picture; the caller does.</summary>
public static partial class applyDamage
{
    /// <summary>
    /// Hurts or kills everything within the radius, all alike, and pushes it away or draws it in.
    /// With the same <paramref name="projectileGameObject"/> a character of many colliders is hurt once.
    /// </summary>
    public static void setExplosion(
        Vector3 explosionPosition, float explosionRadius, bool userLayerMask, LayerMask layerToSearch, SceneObject? explosionOwner,
        bool canDamageProjectileOwner, SceneObject? projectileGameObject, bool killObjectsInRadius, bool isExplosive, bool isImplosive,
        float explosionDamage, bool pushCharacters, bool applyExplosionForceToVehicles, float explosionForceToVehiclesMultiplier,
        float explosionForce, ForceMode forceMode, bool checkObjectsInsideExplosionOwner, Transform? explosionOwnerTransform)
    {
        Collider? spared = canDamageProjectileOwner ? null : find<Collider>(explosionOwner);
        vehicleHUDManager? sparedVehicle = canDamageProjectileOwner ? null : find<vehicleHUDManager>(explosionOwner);
        // Works apart from canDamageProjectileOwner: colliders at or below this transform are
        // skipped even when the owner may be hurt, and null switches the test off.
        Transform? sparedTree = checkObjectsInsideExplosionOwner ? explosionOwnerTransform.OrNull() : null;
        var blast = new blastWave
        {
            Centre = explosionPosition,
            Radius = explosionRadius,
            Force = explosionForce,
            Mode = forceMode,
            IsExplosive = isExplosive,
            ImplosionScale = !isImplosive ? Vector3.Zero
                : projectileGameObject.IsAlive() ? projectileGameObject.Transform.LocalScale : Vector3.One,
        };

        // Both lists are given back after the loop, so a new early return must do the same.
        List<Collider> reached = spareLists<Collider>.rent();
        List<Rigidbody> pushedVehicles = spareLists<Rigidbody>.rent();
        Scene.Current.Physics.OverlapSphere(explosionPosition, explosionRadius, reached, userLayerMask ? layerToSearch : null);
        foreach (Collider collider in reached)
        {
            // A hit earlier in this loop can have destroyed a collider that the search found,
            // hence the check before its Transform is read.
            if (!collider.IsAlive() || collider == spared || (sparedTree != null && collider.Transform.IsAtOrBelow(sparedTree))
                || (sparedVehicle != null && sparedVehicle.checkIfDetectSurfaceBelongToVehicle(collider)))
            {
                continue;
            }

            SceneObject target = collider.Object;
            Vector3 place = collider.Transform.Position;
            // With the centre at (0,0,0) and a collider at (3,0,4), an explosion gives (0.6,0,0.8)
            // and an implosion (-0.6,0,-0.8). If both flags are set, the implosion decides.
            Vector3 direction = (isImplosive ? explosionPosition - place : place - explosionPosition).Normalized();
            if (killObjectsInRadius)
            {
                killCharacter(projectileGameObject, target, direction, place, explosionOwner, damageConstant: false);
            }
            else
            {
                checkHealth(
                    projectileGameObject, target, explosionDamage, direction, place, explosionOwner, damageConstant: false,
                    searchClosestWeakSpot: false);
            }

            // Who stands exactly in the centre is pushed nowhere.
            if (direction == Vector3.Zero || !target.IsAlive())
            {
                continue;
            }

            if (!killObjectsInRadius && pushCharacters && checkIfCharacterCanBePushedOnExplosions(target))
            {
                pushRagdoll(target, direction);
            }

            if (!applyExplosionForceToVehicles)
            {
                if (canApplyForce(target))
                {
                    // canApplyForce has just found a non-kinematic Rigidbody on this same object,
                    // so the lookup can't come back null.
                    blast.push(find<Rigidbody>(target)!, place);
                }
            }
            else if (applyForce(target) is { } body && !pushedVehicles.Contains(body))
            {
                // Several struck parts can lead applyForce to the same vehicle body. Listing it
                // after its first push keeps the next part from pushing it again.
                bool vehicle = isVehicle(target);
                blast.push(body, place, vehicle ? explosionForceToVehiclesMultiplier : 1f);
                if (vehicle)
                {
                    pushedVehicles.Add(body);
                }
            }
        }

        spareLists<Collider>.giveBack(reached);
        spareLists<Rigidbody>.giveBack(pushedVehicles);
    }

    /// <summary>What an explosion does to free bodies.</summary>
    private readonly struct blastWave
    {
        /// <summary>The push comes from this far below, so that things fly up.</summary>
        private const float Lift = 3f;

        public required Vector3 Centre { get; init; }

        public required float Radius { get; init; }

        /// <summary>For each kilogram of the body.</summary>
        public required float Force { get; init; }

        public required ForceMode Mode { get; init; }

        public required bool IsExplosive { get; init; }

        /// <summary>Zero draws nothing in.</summary>
        public required Vector3 ImplosionScale { get; init; }

        public void push(Rigidbody body, Vector3 place, float factor = 1f)
        {
            // Multiplying by mass makes an impulse change the speed of light and heavy bodies
            // alike: Force 10, factor 2 and 50 kg give 1000, which is 20 m/s when applied in full.
            float force = Force * factor * body.Mass;
            if (IsExplosive)
            {
                body.AddExplosionForce(force, Centre, Radius, Lift, Mode);
            }

            // Runs for plain explosions too, where a zero ImplosionScale cancels it. The pull
            // doesn't weaken with distance, and the scale works axis by axis: (2,1,1) doubles it
            // along x only.
            body.AddForce((Centre - place).Normalized() * ImplosionScale * force, Mode);
        }
    }
}
