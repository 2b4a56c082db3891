namespace Tarnwick.Game;

/// <summary>Throws weapons away, and loses them at death.</summary>
public sealed class weaponsDropping : ComponentPart<playerWeaponsManager>
{
    public bool canDropWeapons = true;

    /// <summary>The longer the button is held, the farther it flies.</summary>
    public bool holdDropButtonToIncreaseForce;

    /// <summary>Throws away what is in the hands.</summary>
    public void dropWeapon()
    {
        if (!canDropWeapons || Owner.currentIKWeapon is not { } weapon || Owner.currentWeaponSystem is null)
        {
            return;
        }

        if (!(Owner.usingDualWeapon ? dropCurrentDualWeapon(weapon, false, true) : dropCurrentWeapon(weapon, false, true)))
        {
            Owner.notice.refuse(weapon.getWeaponSystemName(), Owner.cantDropCurrentWeaponMessage);
        }
    }

    public void dropWeaponByBebugButton()
    {
        if (Owner.canUseCarriedWeaponsInput())
        {
            dropWeapon();
        }
    }

    /// <param name="ignoreRagdollCollision">The character dies: the weapon falls from it instead of being thrown.</param>
    /// <param name="checkChangeToNextWeapon">Another weapon becomes the selected one.</param>
    public bool dropCurrentWeapon(IKWeaponSystem? weaponToDrop, bool ignoreRagdollCollision, bool checkChangeToNextWeapon)
    {
        if (!weaponToDrop.IsAlive() || !Owner.throwing.canLeave(weaponToDrop))
        {
            return false;
        }

        Owner.lockCursorAgain();
        Owner.launchWeaponRigidbodyWhenDropWeapon(weaponToDrop, ignoreRagdollCollision);
        bool wasInHands = weaponToDrop == Owner.currentIKWeapon && Owner.isUsingWeapons();
        if (wasInHands)
        {
            Owner.disableCurrentWeapon();
        }

        lose(weaponToDrop);
        if (checkChangeToNextWeapon && !Owner.selection.isSelected && Owner.anyWeaponAvailable)
        {
            Owner.chooseNextWeapon(wasInHands && !ignoreRagdollCollision, false);
        }

        return true;
    }

    /// <summary>Throws both of a pair. Who finds both again has the pair.</summary>
    /// <inheritdoc cref="dropCurrentWeapon"/>
    public bool dropCurrentDualWeapon(IKWeaponSystem? weaponToDrop, bool ignoreRagdollCollision, bool checkChangeToNextWeapon)
    {
        if (!weaponToDrop.IsAlive() || !Owner.pair.isComplete || !Owner.throwing.canLeave(Owner.currentRightIKWeapon!)
            || !Owner.throwing.canLeave(Owner.currentLeftIkWeapon!))
        {
            return false;
        }

        Owner.lockCursorAgain();
        IKWeaponSystem right = Owner.currentRightIKWeapon!, left = Owner.currentLeftIkWeapon!;
        Owner.launchWeaponRigidbodyWhenDropWeapon(right, ignoreRagdollCollision);
        Owner.launchWeaponRigidbodyWhenDropWeapon(left, ignoreRagdollCollision);
        Owner.disableCurrentDualWeapon();
        lose(right);
        lose(left);
        if (checkChangeToNextWeapon && Owner.anyWeaponAvailable)
        {
            Owner.chooseNextWeapon(!ignoreRagdollCollision, false);
        }

        return true;
    }

    /// <summary>Press and release of the drop button.</summary>
    public void inputPressDownOrReleaseDropWeapon(bool holdingButton)
    {
        if (!Owner.canUseCarriedWeaponsInput())
        {
            Owner.throwing.relax();
            return;
        }

        if (holdingButton && holdDropButtonToIncreaseForce)
        {
            Owner.throwing.windUp();
        }
        else if (holdingButton)
        {
            dropWeapon();
        }
        else if (Owner.holdingDropButtonToIncreaseForce)
        {
            Owner.throwing.forgetTap();
            dropWeapon();
            Owner.throwing.relax();
        }
    }

    public void inputHoldDropWeapon()
    {
        if (Owner.canUseCarriedWeaponsInput())
        {
            Owner.throwing.gather();
        }
    }

    /// <summary>One hand lets go; the other goes on alone.</summary>
    internal bool dropHalf(IKWeaponSystem half)
    {
        if (!Owner.throwing.canLeave(half))
        {
            return false;
        }

        Owner.launchWeaponRigidbodyWhenDropWeapon(half, false);
        Owner.disableCurrentDualWeapon();
        Owner.pair.dissolve();
        lose(half);
        Owner.pair.selectAvailableHalf();
        return true;
    }

    private void lose(IKWeaponSystem weapon)
    {
        Owner.holstering.putAway(weapon);
        weapon.enableOrDisableWeaponMesh(false);
        weapon.setWeaponEnabledState(false);
        weapon.setCurrentWeaponState(false);
        Owner.resetCurrentWeaponRotation(weapon);
        Owner.rack.countAgain();
        if (Owner.storePickedWeaponsOnInventory)
        {
            Owner.playerInventoryManager.OrNull()?.dropEquipByName(weapon.getWeaponSystemName(), 1);
        }
    }
}
