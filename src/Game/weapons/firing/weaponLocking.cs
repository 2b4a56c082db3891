namespace Tarnwick.Game;

/// <summary>
/// While fire is held, whoever is looked at becomes a target, one for each muzzle. A shot that seeks by itself finds its own.
/// </summary>
public sealed class weaponLocking : ComponentPart<playerWeaponSystem>
{
    private readonly shotTargets targets = new();

    public bool aimingHommingProjectile => targets.isLocking;

    /// <summary>In the order in which they were found.</summary>
    public IReadOnlyList<SceneObject> locatedEnemies => targets.located;

    private SceneObject bearer => Owner.playerControllerGameObject.OrNull() ?? Object;

    public void removeLocatedEnemiesIcons() => targets.end();

    public void setSeekerProjectileInfo(projectileSystem projectile, Transform shootZone)
    {
        if (targets.findNearest(
            Owner.weaponSettings, bearer, shootZone, Owner.companions.mainCamera, Owner.companions.targets) is { } nearest)
        {
            projectile.setEnemy(nearest);
        }
    }

    internal void begin() => targets.begin();

    internal void end() => targets.end();

    /// <summary>Fire was let go, and nobody is marked.</summary>
    internal void giveUp()
    {
        if (targets.isLocking && Owner.companions.weaponsManager is { usedByAI: false })
        {
            bearer.Get<usingDevicesSystem>()?.messages.refuse(shotTargets.NoTarget);
        }

        end();
    }

    internal void look()
    {
        if (targets.isLocking && locatedEnemies.Count < Owner.weaponSettings.projectilePosition.Count
            && Owner.companions.weaponsManager is { } manager && manager.IsAlive()
            && Owner.companions.look(out RayHit hit, Owner.companions.targets))
        {
            targets.lockOn(hit.Object, Owner.weaponSettings, bearer, manager.playerScreenObjectivesManager);
            if (manager.usedByAI && locatedEnemies.Count > 0)
            {
                // Guards have no finger that lifts.
                Owner.shot.shootWeapon(isThirdPersonView: true, shootAtKeyDown: false);
            }
        }
    }
}
