/*
 * Gives a projectile its starting velocity, either along an arc to the point last passed to aimAt
 * or straight ahead. Aiming has to come before the launch, which reads the stored point. The arc
 * uses the gravity of the owner's character, or of this object if there is none.
 */
namespace Tarnwick.Game;

/// <summary>Throws a projectile that falls, in an arc to the aimed point.</summary>
[ActsOnce]
public sealed class weaponThrow : ComponentPart<playerWeaponSystem>
{
    private Vector3 aimedZone;

    [BeginsAnew("whoever aims shows where")] public bool objectiveFound { get; private set; }

    public void launchCurrentProjectile(projectileSystem projectile)
    {
        playerWeaponSystem.weaponInfo settings = Owner.weaponSettings;
        if (settings.useParableSpeed)
        {
            // Without an aimed point there is no arc to solve, so it flies forward at a fixed
            // speed.
            projectile.body.fly(objectiveFound
                ? getParableSpeed(projectile.Transform.Position, aimedZone)
                : projectile.Transform.Forward * throwArc.AimlessSpeed);
            return;
        }

        Vector3 direction = settings.parableDirectionTransform.OrNull()?.Forward ?? projectile.Transform.Forward;
        // Heavier projectiles start slower: speed 30 with mass 2 gives 15. Without a rigidbody the
        // mass counts as 1.
        projectile.body.fly(direction * settings.projectileSpeed / (projectile.mainRigidbody.OrNull()?.Mass ?? 1f));
    }

    /// <summary>With what velocity a projectile arrives there.</summary>
    public Vector3 getParableSpeed(Vector3 origin, Vector3 target) =>
        throwArc.FindVelocity(Transform, origin, target, Physics.GravityOf(Owner.playerControllerGameObject.OrNull() ?? Object));

    internal void aimAt(Vector3 point)
    {
        aimedZone = point;
        objectiveFound = true;
    }

    /// <summary>
    /// The old point stays in aimedZone, but a launch reads it only while objectiveFound is true.
    /// </summary>
    internal void aimAtNothing() => objectiveFound = false;
}
