/*
 * Fires the rounds of one shot: fire goes from muzzle to muzzle, lays the shared aimLine anew from
 * each, and has release create, fill, aim and turn the projectiles. What is read from aimLine
 * belongs to the muzzle last taken, so the check for a friend and the releases must follow take. A
 * projectile that hits without flying ends in hitAtOnce, which uses the same line and spread. Both
 * setProjectileInfo and release get their values through fill.
 */
namespace Tarnwick.Game;

/// <summary>Lets the projectiles of a shot out of every muzzle.</summary>
public sealed class weaponMuzzles : ComponentPart<playerWeaponSystem>
{
    /// <summary>A new record with everything that the weapon gives its shots now.</summary>
    public projectileInfo setProjectileInfo()
    {
        projectileInfo info = new();
        fill(info);
        return info;
    }

    internal void fire(bool isThirdPersonView)
    {
        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        // The magazine is asked again before each muzzle: if the second of three uses up the last
        // round, the third stays silent.
        for (int i = 0; i < settings.projectilePosition.Count && !Owner.magazine.isEmpty; i++)
        {
            Transform muzzle = settings.projectilePosition[i];
            Owner.aimLine.take(muzzle, isThirdPersonView);
            startleFriend(muzzle.Position);
            for (int number = 0; number < settings.projectilesPerShoot; number++)
            {
                release(muzzle, i);
            }

            // Called once for a muzzle, not for each projectile: eight pellets from one muzzle
            // cost one call.
            Owner.magazine.useAmmo();
            Owner.shot.restartInterval();
        }
    }

    /// <summary>Nothing hurts him, but he notices that he is shot at.</summary>
    private void startleFriend(Vector3 muzzle)
    {
        weaponAimLine line = Owner.aimLine;
        if (line.findFriend(muzzle, out RayHit friend))
        {
            applyDamage.checkHealth(
                null, friend.Object, Owner.weaponSettings.projectileDamage, -line.direction, friend.Point,
                Owner.playerControllerGameObject, damageConstant: false, searchClosestWeakSpot: false);
        }
    }

    private void release(Transform muzzle, int index)
    {
        weaponAimLine line = Owner.aimLine;
        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        if (projectileSystem.create(Owner.weaponProjectile!, muzzle.Position, line.rotation) is not { } projectile)
        {
            return;
        }

        projectileInfo info = projectile.launch.rentInfo();
        fill(info);
        projectile.setProjectileInfo(info);
        // What stands at arm's length is hit directly, and the return skips aim, spread and enemy.
        // A launched projectile does not take this way.
        if (!settings.launchProjectile && line.findAtArmsLength(muzzle.Position, out RayHit near))
        {
            projectile.rayCastShoot(near.Collider, near.Point, line.direction);
            return;
        }

        // A blocked muzzle turns a flying projectile into an instant hit, but leaves a launched
        // one to fly unless useRayCastShoot is set.
        bool isAtOnce = settings.useRayCastShoot || (line.isMuzzleBlocked && !settings.launchProjectile);
        if (settings.launchProjectile)
        {
            projectile.Transform.Position = line.freePlace;
        }

        if (!isAtOnce && line.find(line.direction, muzzle.Position, out RayHit aimed))
        {
            Owner.thrower.aimAt(aimed.Point);
            projectile.Transform.LookAt(aimed.Point);
        }
        else
        {
            Owner.thrower.aimAtNothing();
        }

        if (settings.launchProjectile)
        {
            Owner.thrower.launchCurrentProjectile(projectile);
        }

        // The spread comes after LookAt, which would otherwise overwrite it. The same turn goes to
        // hitAtOnce, so that an instant hit strays as the projectile does.
        Vector3 turn = Owner.spread.setProjectileSpread();
        projectile.Transform.Turn(turn);
        // Muzzle and enemy share an index: with three muzzles and two located enemies, the third
        // muzzle gets none from the list and seeks its own if isSeeker is set.
        if (Owner.locking.aimingHommingProjectile && index < Owner.locking.locatedEnemies.Count)
        {
            projectile.setEnemy(Owner.locking.locatedEnemies[index]);
        }
        else if (settings.isSeeker)
        {
            Owner.locking.setSeekerProjectileInfo(projectile, muzzle);
        }

        if (isAtOnce)
        {
            hitAtOnce(projectile, muzzle, turn);
        }
    }

    private void hitAtOnce(projectileSystem projectile, Transform muzzle, Vector3 turn)
    {
        weaponAimLine line = Owner.aimLine;
        Vector3 direction = Vector3.Transform(Vector3.UnitZ, line.rotation * Rotation.Euler(turn));
        // A blocked muzzle is no use as a start, so the search then begins at the origin of the
        // line. No hit is passed on as null.
        bool isHit = line.find(direction, line.isMuzzleBlocked ? line.origin : muzzle.Position, out RayHit hit);
        projectile.instant.shoot(isHit ? hit : null, line.origin, direction);
    }

    private void fill(projectileInfo info)
    {
        info.copyShot(Owner.weaponSettings);
        info.target = null;
        // Without a living bearer the weapon's own object counts as the owner.
        info.owner = Owner.playerControllerGameObject.OrNull() ?? Object;
        info.impactDecalIndex = Owner.impactDecalIndex;
        info.forwardDirection = Owner.aimLine.direction;
        info.targetToDamageLayer = Owner.companions.targets;
        info.targetForScorchLayer = Owner.companions.marked;
    }
}
