namespace Tarnwick.Game;

/// <summary>Lost and spent projectiles vanish after a while.</summary>
public sealed class projectileLifetime : ComponentPart<projectileSystem>
{
    /// <summary>Seconds: a timer at 0 is off.</summary>
    private const float AtOnce = 0.001f;

    /// <summary>
    /// It lingers for so many seconds, at least until its sound has ended. Unless it flies on or falls to the ground, it stops and is no
    /// longer seen.
    /// </summary>
    public void disableBullet(float seconds)
    {
        projectileInfo shot = Owner.currentProjectileInfo;
        if (shot.breakThroughObjects && !Owner.projectileUsed)
        {
            return;
        }

        endIn(MathF.Max(MathF.Max(seconds, AtOnce), shot.impactSoundEffect?.Length ?? 0f));
        bool falls = shot.useGraivtyOnImpact && !shot.adhereToSurface && Owner.launch.hasSecondaryCollider
            && !Owner.explosion.explosionActivatedd;
        if (falls)
        {
            Owner.body.letGo();
        }
        else
        {
            Owner.body.stop();
        }

        Owner.launch.endFlight();
    }

    internal void endIn(float seconds) => Owner.currentProjectileInfo.noImpactDisableTimer = seconds;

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
            Owner.becomeSpent();
            Owner.explosion.checkExplodeProjectile();
        }
        else
        {
            Owner.launch.destroyProjectile();
        }

        return true;
    }
}
