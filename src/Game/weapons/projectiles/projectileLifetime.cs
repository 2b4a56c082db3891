namespace Tarnwick.Game;

/// <summary>Lost and spent projectiles vanish after a while.</summary>
public sealed class projectileLifetime : ComponentPart<projectileSystem>
{
    /// <summary>It lingers for so many seconds, at least until its sound has ended. Unless it flies on, it stops and is no longer seen.</summary>
    public void disableBullet(float seconds)
    {
        projectileInfo shot = Owner.currentProjectileInfo;
        if (shot.breakThroughObjects && !Owner.projectileUsed)
        {
            return;
        }

        shot.noImpactDisableTimer = MathF.Max(seconds, shot.impactSoundEffect?.Length ?? 0f);
        Owner.body.isHeld = true;
        Owner.launch.showBullet(false);
    }

    /// <returns>True when its time is up.</returns>
    internal bool pass()
    {
        projectileInfo shot = Owner.currentProjectileInfo;
        if (!shot.useDisableTimer || Owner.projectilePaused || shot.noImpactDisableTimer <= 0f)
        {
            return false;
        }

        shot.noImpactDisableTimer -= Time.Delta;
        if (shot.noImpactDisableTimer > 0f)
        {
            return false;
        }

        if (!Owner.projectileUsed && (shot.isExplosive || shot.isImplosive))
        {
            Owner.projectileUsed = true;
            Owner.explosion.checkExplodeProjectile();
        }
        else
        {
            Owner.launch.destroyProjectile();
        }

        return true;
    }
}
