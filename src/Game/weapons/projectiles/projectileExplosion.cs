/*
 * Sets off a projectile that explodes or implodes, on impact or when its time runs out.
 * checkExplodeProjectile runs explodeProjectileFunction at once or schedules it; that triggers the
 * blast, leaves the scorch and hands the projectile to the lifetime part for removal.
 * explosionActivatedd is set once and not cleared here, and the hold, launch and lifetime parts
 * read it.
 */
namespace Tarnwick.Game;

/// <summary>Blows up or draws in, at once or after a delay.</summary>
public sealed class projectileExplosion : ComponentPart<projectileSystem>
{
    /// <summary>Seconds that are left of its life when it goes off: more than the longest frame.</summary>
    private const float Reserve = 1f;

    public bool useEventOnExplosion;
    [SwitchedBy(nameof(useEventOnExplosion))] public SceneEvent evenOnExplosion = new();

    public bool explosionActivatedd { get; private set; }

    public void checkExplodeProjectile()
    {
        if (Owner.currentProjectileInfo.useExplosionDelay)
        {
            explodeLater(Owner.currentProjectileInfo.explosionDelay);
        }
        else
        {
            explodeProjectileFunction();
        }
    }

    /// <summary>Once.</summary>
    public void explodeProjectile()
    {
        if (explosionActivatedd)
        {
            return;
        }

        // Set before the blast and the event, so that a handler that calls back in here returns at
        // once.
        explosionActivatedd = true;
        projectileInfo shot = Owner.currentProjectileInfo;
        Owner.traces.creatImpactParticles();
        new explosion
        {
            centre = Transform.Position,
            radius = shot.explosionRadius,
            layers = shot.targetToDamageLayer,
            projectile = Object,
            attacker = shot.owner.OrNull(),
            hurtsAttacker = shot.canDamageProjectileOwner,
            kills = shot.killInOneShot,
            damage = shot.explosionDamage,
            throwsCharacters = shot.pushCharacters,
            forceOnVehicles = shot.applyExplosionForceToVehicles ? shot.explosionForceToVehiclesMultiplier : null,
            force = shot.explosionForce,
            mode = shot.forceMode,
            isExplosive = shot.isExplosive,
            isImplosive = shot.isImplosive,
        }.goOff();
        if (useEventOnExplosion)
        {
            evenOnExplosion.Raise();
        }
    }

    private void explodeProjectileFunction()
    {
        // Comes first: disableBullet reads explosionActivatedd to stop the projectile instead of
        // letting it fall, and to hide it.
        explodeProjectile();
        Owner.traces.setProjectileScorch();
        Owner.launch.checkMapIcon();
        Owner.lifetime.disableBullet(Owner.currentProjectileInfo.impactDisableTimer);
    }

    private void explodeLater(float seconds)
    {
        madeThings.keep(Object);
        // Keeps the lifetime timer from removing the projectile first: a delay of 3 seconds sets
        // it to 4, so 1 is left at the blast.
        Owner.lifetime.endIn(seconds + Reserve);
        Object.GetInChildren<audioClipBip>()?.increasePlayTime(seconds);
        due.after(Owner, seconds, nameof(explodeProjectileFunction));
    }
}
