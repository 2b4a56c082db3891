namespace Tarnwick.Game;

/// <summary>Throws weapons away. The dead may drop what they hold, or all.</summary>
[ActsOnce]
public sealed class weaponsDropping : ComponentPart<playerWeaponsManager>
{
    public bool dropCurrentWeaponWhenDie;
    public bool dropAllWeaponsWhenDie;

    /// <summary>The dead keep what they didn't hold.</summary>
    public bool dropWeaponsOnlyIfUsing;
    public bool drawWeaponWhenResurrect;
    public bool canDropWeapons = true;

    /// <summary>The longer the button is held, the farther it flies.</summary>
    public bool holdDropButtonToIncreaseForce;

    /// <summary>Throws away what is in the hands.</summary>
    public void dropWeapon()
    {
        if (!canDropWeapons || Owner.hands.held.leading is not { } weapon || Owner.hands.currentWeaponSystem is null)
        {
            return;
        }

        if (!(Owner.pairing.usingDualWeapon ? dropCurrentDualWeapon(weapon, false, true) : dropCurrentWeapon(weapon, false, true)))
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

        bool wasInHands = Owner.hands.held.has(weaponToDrop) && Owner.drawing.isUsingWeapons();
        if (Owner.hands.held.isPair && Owner.hands.held.has(weaponToDrop))
        {
            // One hand lets go; the other one has a weapon of its own from now on.
            Owner.pairing.release(weaponToDrop);
        }

        Owner.throwing.launchWeaponRigidbodyWhenDropWeapon(weaponToDrop, ignoreRagdollCollision);
        lose(weaponToDrop);
        if (checkChangeToNextWeapon)
        {
            goOnWithout(weaponToDrop, draws: wasInHands && !ignoreRagdollCollision);
        }

        return true;
    }

    /// <summary>Throws both of a pair. Who finds both again has the pair.</summary>
    /// <inheritdoc cref="dropCurrentWeapon"/>
    public bool dropCurrentDualWeapon(IKWeaponSystem? weaponToDrop, bool ignoreRagdollCollision, bool checkChangeToNextWeapon)
    {
        if (Owner.hands.held is not { right: { } right, left: { } left }
            || !Owner.throwing.canLeave(right) || !Owner.throwing.canLeave(left))
        {
            return false;
        }

        Owner.throwing.launchWeaponRigidbodyWhenDropWeapon(right, ignoreRagdollCollision);
        Owner.throwing.launchWeaponRigidbodyWhenDropWeapon(left, ignoreRagdollCollision);
        lose(right);
        lose(left);
        if (checkChangeToNextWeapon)
        {
            goOnWithout(right, draws: !ignoreRagdollCollision);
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
            if (Owner.throwing.isReleasedInTime)
            {
                Owner.throwing.forgetTap();
                dropWeapon();
            }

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

    private void lose(IKWeaponSystem weapon)
    {
        weapon.setWeaponEnabledState(false);
        weapon.enableOrDisableWeaponMesh(false);
        Owner.aimedBody.resetCurrentWeaponRotation(weapon);
        Owner.playerInventoryManager?.dropEquipByName(weapon.getWeaponSystemName(), 1);
    }

    /// <summary>The next one by number key takes its place, unless the hands have another one already.</summary>
    private void goOnWithout(IKWeaponSystem lost, bool draws)
    {
        if (!Owner.hands.isAnythingSelected && Owner.choice.setNextWeaponAvailableToIndex(Owner.rack.weaponsList.IndexOf(lost))
            && draws && Owner.choice.changeToNextWeaponWhenDrop)
        {
            Owner.hands.draw();
        }
    }

    public bool isDrawWeaponWhenResurrectActive() => drawWeaponWhenResurrect;

    /// <summary>The character died, or got up again. The dead may drop their weapons.</summary>
    public void setDeadState(bool state)
    {
        if (state)
        {
            if (Owner.hands.changingWeapon)
            {
                // Nothing more comes into them.
                Owner.hands.putAway();
            }

            Owner.cursor.lockCursorAgain();
            Owner.trigger.letGo();
            Owner.attachments.cancelEditingWeaponAttachments();
            dropWeaponWhenPlayerDies();
        }
        else
        {
            Owner.aimedBody.straighten();
            Owner.aimedBody.getCurrentWeaponRotation(Owner.hands.held.leading);
        }
    }

    public void dropWeaponWhenPlayerDies()
    {
        if (!Owner.mode.weaponsModeActive || (dropWeaponsOnlyIfUsing && !Owner.drawing.isUsingWeapons()))
        {
            return;
        }

        if (dropAllWeaponsWhenDie)
        {
            if (Owner.pairing.usingDualWeapon)
            {
                dropCurrentDualWeapon(Owner.hands.held.right, true, false);
            }

            foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
            {
                if (weaponsRack.isOwned(weapon))
                {
                    dropCurrentWeapon(weapon, true, true);
                }
            }
        }
        else if (dropCurrentWeaponWhenDie && Owner.pairing.usingDualWeapon)
        {
            dropCurrentDualWeapon(Owner.hands.held.right, true, true);
        }
        else if (dropCurrentWeaponWhenDie && weaponsRack.isOwned(Owner.hands.held.leading))
        {
            dropCurrentWeapon(Owner.hands.held.leading, true, true);
        }
    }
}
