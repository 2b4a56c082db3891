namespace Tarnwick.Game;

/// <summary>What the player looks at with a weapon in the hands: some of it gets marked, some of it fired at.</summary>
public sealed class weaponsMarking : ComponentPart<playerWeaponsManager>
{
    public bool canMarkTargets;

    private bool firesByItself;

    /// <summary>Some weapons fire by themselves at what they are meant for.</summary>
    public void checkAutoShootOnTag()
    {
        bool isOnTarget = Owner.hands.currentWeaponSystem is { weaponSettings: { autoShootOnTag: true } settings }
            && Owner.playerCameraManager is { } view
            && view.aiming.find(out RayHit hit, settings.maxDistanceToRaycast, settings.layerToAutoShoot)
            && isTarget(Object, hit.Object, settings.autoShootTagList,
                settings.shootAtLayerToo ? settings.layerToAutoShoot : LayerMask.Nothing);
        if (isOnTarget || firesByItself)
        {
            press(isOnTarget);
        }
    }

    /// <summary>Marks the character or vehicle under the view on this player's screen.</summary>
    public void checkIfCanMarkTargets()
    {
        if (!canMarkTargets || Owner.hands.currentWeaponSystem is not { canMarkTargets: true } firing || !marksInView(firing)
            || Owner.playerScreenObjectivesManager is not { } markers || Owner.playerCameraManager is not { } view
            || !view.aiming.find(out RayHit hit, firing.maxDistanceToMarkTargets, firing.markTargetsLayer)
            || !isTarget(Object, hit.Object, firing.tagListToMarkTargets, LayerMask.Nothing))
        {
            return;
        }

        SceneObject target = applyDamage.getCharacterOrVehicle(hit.Object) ?? hit.Object;
        if (markers.objectAlreadyOnList(target))
        {
            return;
        }

        float height = applyDamage.getCharacterHeight(target);
        markers.addElementToPlayerList(
            target, false, false, 0f, true, false, true, firing.markTargetName,
            false, Colour.White, true, -1, height < 0f ? 2f : height, false);
        if (firing.useMarkTargetSound)
        {
            firing.playSound(firing.markTargetSound);
        }
    }

    /// <summary>Nobody aims any more, so nobody lets go of the trigger either.</summary>
    internal void stopFiringByItself()
    {
        if (firesByItself)
        {
            press(false);
        }
    }

    private void press(bool state)
    {
        firesByItself = state;
        if (Owner.pairing.usingDualWeapon)
        {
            Owner.trigger.shootDualWeapon(state, false, true);
        }
        else
        {
            Owner.trigger.shootWeapon(state);
        }
    }

    private bool marksInView(playerWeaponSystem firing) => Owner.view.isThirdPersonView
        ? firing.canMarkTargetsOnThirdPerson && (!firing.aimOnFirstPersonToMarkTarget || Owner.aim.aimingInThirdPerson)
        : firing.canMarkTargetsOnFirstPerson && (!firing.aimOnFirstPersonToMarkTarget || Owner.aim.aimingInFirstPerson);

    /// <summary>Whether what is looked at belongs to somebody with one of these tags, or has one itself.</summary>
    /// <param name="layers">Whatever is on them counts too.</param>
    internal static bool isTarget(SceneObject shooter, SceneObject found, List<string> tags, LayerMask layers)
    {
        SceneObject? target = applyDamage.getCharacterOrVehicle(found);
        return target != null && target != shooter ? tags.Contains(target.Tag) : tags.Contains(found.Tag) || layers.Contains(found.Layer);
    }
}
