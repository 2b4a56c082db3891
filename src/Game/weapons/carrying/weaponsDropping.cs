/*
 * Removes weapons from the character, one at a time, as a pair, or one half of a pair. Each way
 * asks the throwing part whether the weapon can leave, launches its body, empties the hands if
 * needed, and ends in lose, which takes ownership away. Button input leads to dropWeapon, which
 * picks the single or the paired way; death calls those two directly. A refused drop returns false
 * before anything has changed.
 */
namespace Tarnwick.Game;

/// <summary>Throws weapons away, and loses them at death.</summary>
[ActsOnce]
public sealed class weaponsDropping : ComponentPart<playerWeaponsManager>
{
    public bool canDropWeapons = true;

    /// <summary>The longer the button is held, the farther it flies.</summary>
    public bool holdDropButtonToIncreaseForce;

    /// <summary>Throws away what is in the hands.</summary>
    public void dropWeapon()
    {
        if (!canDropWeapons || Owner.selection.currentIKWeapon is not { } weapon || Owner.selection.currentWeaponSystem is null)
        {
            return;
        }

        // Both ways answer false if the weapon can't leave, and only then does the player see the
        // refusal with the weapon's name.
        if (!(Owner.pair.usingDualWeapon ? dropCurrentDualWeapon(weapon, false, true) : dropCurrentWeapon(weapon, false, true)))
        {
            Owner.notice.refuse(weapon.getWeaponSystemName(), Owner.notice.cantDropCurrentWeaponMessage);
        }
    }

    public void dropWeaponByBebugButton()
    {
        if (Owner.actions.canUseCarriedWeaponsInput())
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

        Owner.cursor.lockCursorAgain();
        Owner.throwing.launchWeaponRigidbodyWhenDropWeapon(weaponToDrop, ignoreRagdollCollision);
        // Asked before the hands are emptied and the weapon is lost, since both can change the
        // answer. It is needed again below for the choice of the next weapon.
        bool wasInHands = weaponToDrop == Owner.selection.currentIKWeapon && Owner.drawing.isUsingWeapons();
        if (wasInHands)
        {
            Owner.holstering.disableCurrentWeapon();
        }

        lose(weaponToDrop);
        // Losing a weapon that wasn't the selected one leaves the selection alone. The first
        // argument is true only if a living character threw the weapon out of its hands; for a
        // holstered weapon or at death it is false.
        if (checkChangeToNextWeapon && !Owner.selection.isSelected && Owner.rack.anyWeaponAvailable)
        {
            Owner.choice.chooseNextWeapon(wasInHands && !ignoreRagdollCollision, false);
        }

        return true;
    }

    /// <summary>Throws both of a pair. Who finds both again has the pair.</summary>
    /// <inheritdoc cref="dropCurrentWeapon"/>
    public bool dropCurrentDualWeapon(IKWeaponSystem? weaponToDrop, bool ignoreRagdollCollision, bool checkChangeToNextWeapon)
    {
        // weaponToDrop is only checked for being alive; what falls is the current pair. Both
        // halves are asked before either is launched, so one refusal leaves the pair whole.
        if (!weaponToDrop.IsAlive() || !Owner.pair.isComplete || !Owner.throwing.canLeave(Owner.pair.currentRightIKWeapon!)
            || !Owner.throwing.canLeave(Owner.pair.currentLeftIkWeapon!))
        {
            return false;
        }

        Owner.cursor.lockCursorAgain();
        // Taken before the hands are emptied, so that the steps below work on the same two weapons
        // whatever the pair holds by then.
        IKWeaponSystem right = Owner.pair.currentRightIKWeapon!, left = Owner.pair.currentLeftIkWeapon!;
        Owner.throwing.launchWeaponRigidbodyWhenDropWeapon(right, ignoreRagdollCollision);
        Owner.throwing.launchWeaponRigidbodyWhenDropWeapon(left, ignoreRagdollCollision);
        Owner.holstering.disableCurrentDualWeapon();
        lose(right);
        lose(left);
        if (checkChangeToNextWeapon && Owner.rack.anyWeaponAvailable)
        {
            Owner.choice.chooseNextWeapon(!ignoreRagdollCollision, false);
        }

        return true;
    }

    /// <summary>Press and release of the drop button.</summary>
    public void inputPressDownOrReleaseDropWeapon(bool holdingButton)
    {
        if (!Owner.actions.canUseCarriedWeaponsInput())
        {
            Owner.throwing.relax();
            return;
        }

        // With holdDropButtonToIncreaseForce a press only winds up, and the release throws.
        // Without it the press throws at once, and the release finds nothing wound up and does
        // nothing.
        if (holdingButton && holdDropButtonToIncreaseForce)
        {
            Owner.throwing.windUp();
        }
        else if (holdingButton)
        {
            dropWeapon();
        }
        else if (Owner.throwing.holdingDropButtonToIncreaseForce)
        {
            Owner.throwing.forgetTap();
            dropWeapon();
            // Only after the throw, so that what was gathered still stands while the weapon is
            // launched.
            Owner.throwing.relax();
        }
    }

    public void inputHoldDropWeapon()
    {
        if (Owner.actions.canUseCarriedWeaponsInput())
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

        Owner.throwing.launchWeaponRigidbodyWhenDropWeapon(half, false);
        Owner.holstering.disableCurrentDualWeapon();
        // The pair ends before the thrown half is lost, and the remaining one is selected last,
        // when the thrown half is already disabled and no longer counted.
        Owner.pair.dissolve();
        lose(half);
        Owner.pair.selectAvailableHalf();
        return true;
    }

    /// <summary>
    /// The weapon object isn't destroyed here, only hidden and disabled, so equipping can enable it
    /// again. Counting follows the disabling, or the rack would still count this weapon. The
    /// inventory, if there is one, gives up one item of that name.
    /// </summary>
    private void lose(IKWeaponSystem weapon)
    {
        Owner.holstering.putAway(weapon);
        weapon.enableOrDisableWeaponMesh(false);
        weapon.setWeaponEnabledState(false);
        weapon.setCurrentWeaponState(false);
        Owner.aimedBody.resetCurrentWeaponRotation(weapon);
        Owner.rack.countAgain();
        Owner.playerInventoryManager?.dropEquipByName(weapon.getWeaponSystemName(), 1);
    }
}
