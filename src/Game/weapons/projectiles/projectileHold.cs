/*
 * Fastens a projectile to the surface it hit and reacts to the death of what carries it.
 * attachProjectileToSurface places it and sets projectileAttachedToSurface, after which
 * watchParent checks the parent and calls letGo once that is dead. watchParent also records the
 * direction of flight, by which the impact part turns a thrown projectile.
 */
namespace Tarnwick.Game;

/// <summary>Sticks in what was hit, and falls or vanishes when that dies.</summary>
public sealed class projectileHold : ComponentPart<projectileSystem>
{
    public bool projectileAttachedToSurface { get; private set; }

    /// <summary>Where a thrown projectile flew last.</summary>
    public Vector3 velocityDirection { get; private set; }

    public void attachProjectileToSurface()
    {
        if (!Owner.traces.findSurface(out RayHit hit))
        {
            return;
        }

        Owner.launch.showOtherForm();
        Owner.body.stop();
        decalManager.placeProjectileInSurface(
            Transform.Rotation, Object, hit, Owner.objectToDamage.OrNull() ?? hit.Object, Owner.currentProjectileInfo.adhereToLimbs);
        checkProjectilesParent();
        Owner.launch.enableOrDisableProjectileCollider(false);
    }

    /// <summary>From now on it watches what it hangs on.</summary>
    public void checkProjectilesParent() => projectileAttachedToSurface = true;

    /// <summary>
    /// The attached flag stays as it is: destroyProjectile doesn't give an attached projectile back
    /// for another flight.
    /// </summary>
    internal void renew() => velocityDirection = Vector3.Zero;

    internal void watchParent()
    {
        Vector3 velocity = Owner.currentProjectileInfo.launchProjectile ? Owner.body.velocity : Vector3.Zero;
        // A standstill is skipped, so the last direction outlasts the stop at impact.
        if (velocity != Vector3.Zero)
        {
            velocityDirection = velocity;
        }

        if (projectileAttachedToSurface && Owner.projectileUsed && Transform.Parent is { } parent && applyDamage.checkIfDead(parent.Object)
            && !Owner.explosion.explosionActivatedd)
        {
            letGo();
        }
    }

    private void letGo()
    {
        if (Owner.launch.hasSecondaryCollider)
        {
            // Without a parent the check in watchParent fails, so letGo isn't repeated.
            Transform.SetParent(null, keepPose: true);
            Owner.launch.enableOrDisableProjectileCollider(true);
        }
        else if (!Owner.currentProjectileInfo.useExplosionDelay)
        {
            Owner.launch.destroyProjectile();
        }
    }
}
