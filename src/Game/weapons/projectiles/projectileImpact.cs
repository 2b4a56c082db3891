namespace Tarnwick.Game;

/// <summary>What happens when a projectile meets something, in its order.</summary>
public sealed class projectileImpact : ComponentPart<projectileSystem>
{
    /// <summary>So many impacts of one projectile are a mistake in the level, and reactions to them could go on for ever.</summary>
    private const int MostReactions = 100;

    private int bucle;

    /// <summary>Sent with the collider instead of everything here, when the shot is of a special kind.</summary>
    public string abilityFunctionName = "";
    public bool useEventOnImpact;
    public SceneEvent eventOnImpact = new();

    /// <summary>Only for what is on these layers.</summary>
    public bool useLayerMaskImpact;
    public LayerMask layerMaskImpact;

    /// <summary>Also tells what was hit.</summary>
    public bool sendObjectDetectedOnImpactEvent;
    public SceneEvent<SceneObject> objectDetectedOnImpactEvent = new();

    /// <summary>
    /// Whether a touch counts: that of itself never does, nor that of what nobody sees, of its shooter, or of a friend of his whom nothing
    /// hurts. What armour throws back is a shot of whoever bears that.
    /// </summary>
    public bool canActivateEffect(Collider surface)
    {
        projectileInfo shot = Owner.currentProjectileInfo;
        bool isInFlight = !Owner.projectileUsed && !Owner.projectilePaused;
        bool isSolid = (!surface.IsTrigger || surface.IsAlwaysSeen) && shot.targetToDamageLayer.Contains(surface.Object.Layer);
        return isInFlight && isSolid && !surface.Transform.IsAtOrBelow(Transform)
            && !(shot.owner.IsAlive() && (belongsTo(surface, shot.owner) || applyDamage.letsShotPass(surface.Object, shot.owner)));
    }

    /// <summary>Those who sit in a vehicle are part of it for its own shots.</summary>
    internal static bool belongsTo(Collider surface, SceneObject shooter) =>
        surface.Transform.IsAtOrBelow(shooter.Transform)
        || (shooter.Get<vehicleHUDManager>()?.checkIfDetectSurfaceBelongToVehicle(surface) ?? false);

    public void checkSurface(Collider surface)
    {
        projectileInfo shot = Owner.currentProjectileInfo;
        if (Owner.hasAbility)
        {
            if (abilityFunctionName.Length > 0)
            {
                Object.Send(abilityFunctionName, surface);
            }

            return;
        }

        if (!canActivateEffect(surface))
        {
            return;
        }

        SceneObject target = surface.Object;
        Owner.rememberHit(target);
        if (Owner.armour.isArmour(target))
        {
            Owner.armour.stayIn(target);
            return;
        }

        bool counts = Owner.piercing.count(surface);
        if (Owner.projectileUsed)
        {
            stop(target, shot);
        }

        target.Get<checkCollisionType>()?.checkTriggerWithGameObject(Object, isEnter: true);
        if (counts)
        {
            Owner.harm.hurt(target);
        }

        finish(target, shot, counts);
    }

    internal void renew() => bucle = 0;

    private void stop(SceneObject target, projectileInfo shot)
    {
        if (shot.useExplosionDelay && !Owner.launch.hasSecondaryCollider)
        {
            // Nothing of it could lie on the ground until it goes off: it sticks.
            Owner.body.stop();
        }
        else if (shot.useGravityOnLaunch || shot.useGraivtyOnImpact || shot.useExplosionDelay)
        {
            // It can lie on the ground now.
            Owner.path.bounceOff();
            if (!shot.useGravityOnLaunch && !shot.useGraivtyOnImpact && !shot.launchProjectile)
            {
                Owner.body.stop();
            }

            Owner.launch.showOtherForm();
            Owner.launch.enableOrDisableSecondaryMeshCollider(true);
        }
        else if (target.Get<Rigidbody>() == null)
        {
            Owner.body.stop();
        }
    }

    private void finish(SceneObject target, projectileInfo shot, bool counts)
    {
        bool explodes = shot.isExplosive || shot.isImplosive;
        if (explodes)
        {
            Owner.explosion.checkExplodeProjectile();
        }

        if (shot.launchProjectile && Owner.hold.velocityDirection != Vector3.Zero)
        {
            Transform.Rotation = Rotation.Look(Owner.hold.velocityDirection);
        }

        if (shot.adhereToSurface || (shot.useExplosionDelay && !Owner.launch.hasSecondaryCollider && Owner.projectileUsed))
        {
            Owner.hold.attachProjectileToSurface();
        }
        else if (shot.useGraivtyOnImpact)
        {
            Owner.body.feelGravity(true);
        }

        if (counts && !explodes)
        {
            Owner.traces.setProjectileScorch();
            Owner.lifetime.disableBullet(shot.impactDisableTimer);
            Owner.launch.checkMapIcon();
        }

        Owner.piercing.goOn();

        if (++bucle <= MostReactions)
        {
            react(target);
        }
        else
        {
            Scene.Log.Detail($"bucle {bucle}");
        }
    }

    private void react(SceneObject target)
    {
        if (!useEventOnImpact || (useLayerMaskImpact && !layerMaskImpact.Contains(target.Layer)))
        {
            return;
        }

        if (sendObjectDetectedOnImpactEvent && target.IsAlive())
        {
            objectDetectedOnImpactEvent.Raise(target);
        }

        eventOnImpact.Raise();
    }
}
