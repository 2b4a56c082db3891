namespace Tarnwick.Game;

/// <summary>Goes through the dead and stays in the limb or thing that it hits.</summary>
public abstract class stabbingProjectile : projectileKind
{
    public void checkObjectDetected(Collider surface)
    {
        // At arm's length it hits at once, without having flown.
        Vector3 velocity = currentProjectileInfo.useRayCastShoot
            ? Transform.Forward * currentProjectileInfo.projectileSpeed : body.velocity;
        if (!meet(surface))
        {
            return;
        }

        SceneObject whole = wholeOf(surface.Object);
        bool isBody = whole.Get<ragdollActivator>() != null;
        if (isBody && applyDamage.checkIfDead(whole))
        {
            harm.push(surface.Object, 1f);
            flyOn(velocity);
            return;
        }

        if (!hasLoad)
        {
            Transform.SetParent(
                decalManager.findHold(Transform.Position, isBody ? whole : surface.Object, attachToLimbs: true), keepPose: true);
            hold.checkProjectilesParent();
            hurt(surface.Object, whole, velocity);
        }
    }

    /// <summary>The projectile carries somebody, and hurts nobody else.</summary>
    protected virtual bool hasLoad => false;

    /// <param name="target">What was hit.</param>
    /// <param name="whole">Whose part that is.</param>
    /// <param name="velocity">Until the hit.</param>
    protected virtual void hurt(SceneObject target, SceneObject whole, Vector3 velocity)
    {
        if (currentProjectileInfo.killInOneShot)
        {
            harm.kill(target);
        }
        else
        {
            harm.damage(target);
        }

        harm.push(target, 1f);
    }
}
