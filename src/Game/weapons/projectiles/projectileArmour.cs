namespace Tarnwick.Game;

/// <summary>Caught by armour, and thrown back by it.</summary>
public sealed class projectileArmour : ComponentPart<projectileSystem>
{
    private const float ReturnSpeed = 15f;

    /// <summary>The layer of armour.</summary>
    public string armorSurfaceLayer = "Armor Surface";

    public bool projectileCaptured { get; private set; }

    /// <summary>The armour that holds it, or threw it back.</summary>
    internal SceneObject? catcher { get; private set; }

    /// <summary>Sends a caught projectile back at its shooter, or toward this point when that one is gone.</summary>
    public void returnBullet(Vector3 place, SceneObject? newOwner)
    {
        projectileInfo shot = Owner.currentProjectileInfo;
        if (!shot.owner.IsAlive())
        {
            Transform.LookAt(place);
        }
        else if (applyDamage.getPlaceToShoot(shot.owner) is { } aim)
        {
            Owner.homing.follow(aim.Object);
            Transform.LookAt(aim.Position);
        }

        Owner.setProjectileOnwer(newOwner);
        shot.projectileSpeed = ReturnSpeed;
        Owner.instant.becomeFlight();
        Owner.launch.showTrail(true);
        Owner.launch.touchThings(true);
        Owner.launch.showBullet(true);
        Transform.SetParent(null, keepPose: true);
        Owner.flyOn(Transform.Forward * ReturnSpeed);
    }

    /// <summary>Also what somebody bears, which is on his layer.</summary>
    internal bool isArmour(SceneObject target) =>
        target.Layer == Scene.Project.FindLayer(armorSurfaceLayer) || target.Get<armorSurfaceSystem>() != null;

    /// <summary>What threw it back doesn't stop it on its way out.</summary>
    internal void stayIn(SceneObject target)
    {
        if (catcher == target)
        {
            return;
        }

        catcher.OrNull()?.Get<armorSurfaceSystem>()?.forget(Owner);
        (projectileCaptured, catcher) = (true, target);
        Owner.launch.showTrail(false);
        Owner.pause();
        Transform.SetParent(target.Transform, keepPose: true);
        target.Get<armorSurfaceSystem>()?.addProjectile(Owner);
    }

    /// <summary>A projectile that nobody aims any more goes for what is nearest.</summary>
    internal SceneObject? findNearestTarget()
    {
        List<Collider> near = spareLists<Collider>.rent();
        Physics.OverlapSphere(
            Transform.Position, Owner.currentProjectileInfo.explosionRadius, near, Owner.currentProjectileInfo.targetToDamageLayer);
        SceneObject? nearest = null;
        float least = float.PositiveInfinity;
        foreach (Collider collider in near)
        {
            float distance = Vector3.DistanceSquared(collider.Transform.Position, Transform.Position);
            if (distance < least && Owner.impact.canActivateEffect(collider))
            {
                least = distance;
                nearest = collider.Object;
            }
        }

        spareLists<Collider>.giveBack(near);
        return nearest;
    }
}
