namespace Tarnwick.Game;

/// <summary>Empties the hands at once, without a motion.</summary>
[ActsOnce]
public sealed class weaponsHolstering : ComponentPart<playerWeaponsManager>
{
    /// <summary>Puts the weapon in the hands away. Of a drawn pair the other half stays.</summary>
    public void disableCurrentWeapon()
    {
        if (!Owner.drawing.isUsingWeapons() || Owner.selection.currentIKWeapon is not { } weapon)
        {
            return;
        }

        endAim();
        putAway(weapon);
        if (!Owner.pair.usingDualWeapon || !Owner.pair.isAnyHalfDrawn)
        {
            Owner.pair.part();
            freeHands();
        }
    }

    /// <summary>Puts a pair away and ends its use as a pair.</summary>
    public void disableCurrentDualWeapon()
    {
        if (!Owner.drawing.isUsingWeapons())
        {
            return;
        }

        endAim();
        putAway(Owner.pair.currentRightIKWeapon);
        putAway(Owner.pair.currentLeftIkWeapon);
        Owner.pair.part();
        freeHands();
    }

    internal static void keepAtOnce(IKWeaponSystem weapon, bool wasFirstPerson)
    {
        if (!weapon.carrying && !weapon.carryingWeapon && !weapon.moving)
        {
            return;
        }

        weapon.stopWeaponMovement();
        if (wasFirstPerson)
        {
            weapon.quickKeepWeaponFirstPerson();
            weapon.enableOrDisableFirstPersonArms(false);
        }
        else
        {
            weapon.quickKeepWeaponThirdPerson();
        }
    }

    internal void emptyHands()
    {
        emptyHandsFor(null);
        freeHands();
    }

    /// <summary>Whatever interrupted what: hands that take a weapon hold no other, except its mate of a pair.</summary>
    internal void emptyHandsFor(IKWeaponSystem? taken)
    {
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            if (weapon.IsAlive() && weapon != taken && !(Owner.pair.usingDualWeapon && Owner.pair.has(weapon)) && isAway(weapon))
            {
                putAway(weapon);
            }
        }
    }

    /// <summary>It isn't at its place on the body.</summary>
    private static bool isAway(IKWeaponSystem weapon) =>
        weapon.carrying || weapon.isPlayerCarringWeapon() || weapon.isWeaponMoving() || weaponsPair.isDrawn(weapon);

    /// <summary>What was in the hands is no more: they are free, and the next weapon is selected.</summary>
    internal void noticeLoss()
    {
        if (!Owner.selection.forgetLost())
        {
            return;
        }

        Owner.change.forget();
        emptyHandsFor(null);
        Owner.pair.part();
        Owner.aim.straightenUp();
        Owner.fieldOfView.resetPlayerRunningState();
        Owner.effects.setPlayerControllerMovementOriginalValues();
        freeHands();
        Owner.drawing.tellCharacter();
        Owner.selection.setFirstWeaponWithLowerKeyNumber();
        Owner.rack.countAgain();
    }

    /// <summary>The view changes: nothing is aimed and nothing in the hands until it is drawn again.</summary>
    internal void putAwayForView()
    {
        bool wasFirstPerson = Owner.drawing.carryingWeaponInFirstPerson;
        endAim();
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            putAway(weapon, wasFirstPerson);
        }

        freeHands();
    }

    internal void putAway(IKWeaponSystem? weapon) => putAway(weapon, Owner.drawing.carryingWeaponInFirstPerson || !Owner.view.isThirdPersonView);

    internal void freeHands()
    {
        Owner.IKManager.OrNull()?.stopIKWeaponsActions();
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            weapon.OrNull()?.setDisablingDualWeaponState(false);
        }

        Owner.display.enableOrDisableWeaponsHUD(false);
        Owner.cursor.enableOrDisableWeaponCursor(false);
        Owner.playerCameraManager?.setOriginalRotationSpeed();
    }

    internal void endAim()
    {
        if (Owner.aim.aimingInThirdPerson)
        {
            Owner.IKManager?.disableIKWeight();
        }

        Owner.trigger.letGo();
        Owner.aim.endInThirdPerson();
        Owner.aim.endInFirstPerson();
    }

    private static void putAway(IKWeaponSystem? weapon, bool wasFirstPerson)
    {
        if (!weapon.IsAlive())
        {
            return;
        }

        if (weapon.getWeaponSystemManager() is { } firing)
        {
            firing.pauseDrawKeepWeaponSounds = true;
            firing.setWeaponAimState(false, false);
            firing.setWeaponCarryState(false, false);
            firing.enableHUD(false);
        }

        keepAtOnce(weapon, wasFirstPerson);
    }
}
