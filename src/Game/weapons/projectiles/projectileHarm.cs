namespace Tarnwick.Game;

/// <summary>What a projectile does to whom it hits.</summary>
public sealed class projectileHarm : ComponentPart<projectileSystem>
{
    internal void hurt(SceneObject target)
    {
        projectileInfo shot = Owner.currentProjectileInfo;
        if (!shot.isExplosive && friendlyFire.isStray(shot.owner, target))
        {
            return;
        }

        if (shot.killInOneShot)
        {
            kill(target);
        }
        else
        {
            damage(target);
            changeState(target, shot);
        }

        push(target, shot.impactForceToVehiclesMultiplier);
    }

    internal void kill(SceneObject target) => applyDamage.killCharacter(
        Object, target, -Transform.Forward, Transform.Position, Owner.currentProjectileInfo.owner, damageConstant: true);

    /// <summary>
    /// Always counts: no projectile hurts anybody twice by itself, and the same object may soon fly again as another shot. One that blows
    /// up in the same moment hurts whom it strikes once: as a blow to a weak spot or as its explosion does all around, whichever is worse.
    /// </summary>
    internal void damage(SceneObject target)
    {
        projectileInfo shot = Owner.currentProjectileInfo;
        if (shot.projectileDamage <= 0f)
        {
            return;
        }

        bool explodes = (shot.isExplosive || shot.isImplosive) && !shot.useExplosionDelay;
        float before = applyDamage.getCurrentHealthAmount(target);
        hit(target, shot.projectileDamage, damageConstant: !explodes, searchClosestWeakSpot: true);
        float missing = explodes ? shot.explosionDamage - before + applyDamage.getCurrentHealthAmount(target) : 0f;
        if (missing > 0f)
        {
            hit(target, missing, damageConstant: true, searchClosestWeakSpot: false);
        }
    }

    /// <summary>What finds its way by itself is no well-aimed shot at a head, wherever it arrives.</summary>
    private void hit(SceneObject target, float amount, bool damageConstant, bool searchClosestWeakSpot)
    {
        projectileInfo shot = Owner.currentProjectileInfo;
        Vector3 place = shot.isSeeker || shot.isHommingProjectile
            ? aimedBlows.spareHead(applyDamage.getCharacterOrVehicle(target) ?? target, Transform.Position) : Transform.Position;
        applyDamage.checkHealth(
            Object, target, amount, -Transform.Forward, place, shot.owner, damageConstant, searchClosestWeakSpot);
    }

    internal void push(SceneObject target, float vehicleFactor)
    {
        projectileInfo shot = Owner.currentProjectileInfo;
        Vector3 force = Transform.Forward * shot.impactForceApplied;
        if (!shot.applyImpactForceToVehicles)
        {
            if (applyDamage.canApplyForce(target) && target.Get<Rigidbody>() is { } own)
            {
                own.AddPush(force * own.Mass, shot.forceMode);
            }
        }
        else if (applyDamage.applyForce(target) is { } body)
        {
            body.AddPush(force * (applyDamage.isVehicle(target) ? vehicleFactor : 1f) * body.Mass, shot.forceMode);
        }
    }

    private void changeState(SceneObject target, projectileInfo shot)
    {
        // Poison, sleep and falls would take a player out of the game while his friend plays on.
        bool isFriend = friendlyFire.isBetween(shot.owner, applyDamage.getCharacterOrVehicle(target) ?? target);
        if (shot.damageTargetOverTime && !isFriend)
        {
            applyDamage.setDamageTargetOverTimeState(
                target, shot.damageOverTimeDelay, shot.damageOverTimeDuration, shot.damageOverTimeAmount, shot.damageOverTimeRate,
                shot.damageOverTimeToDeath);
        }

        if (shot.removeDamageOverTimeState)
        {
            applyDamage.removeDamagetTargetOverTimeState(target);
        }

        if (shot.sedateCharacters && !isFriend)
        {
            applyDamage.sedateCharacter(
                target, Transform.Position, shot.sedateDelay, shot.useWeakSpotToReduceDelay,
                shot.sedateUntilReceiveDamage, shot.sedateDuration);
        }

        if (shot.pushCharacter && !isFriend)
        {
            applyDamage.pushAnyCharacter(target, shot.pushCharacterForce, shot.pushCharacterRagdollForce, Transform.Forward);
        }
    }
}
