namespace Tarnwick.Game;

/// <summary>Weapons can be switched off altogether, and come back as they were.</summary>
public sealed class weaponsMode : ComponentPart<playerWeaponsManager>
{
    public bool weaponsModeActive = true;

    /// <summary>Switching weapons on draws one, switching them off puts it away.</summary>
    public bool drawKeepWeaponWhenModeChanged;

    public bool isWeaponsModeActive() => weaponsModeActive;

    public void setWeaponsModeActive(bool state)
    {
        weaponsModeActive = state;
        if (drawKeepWeaponWhenModeChanged && Owner.bearer.hasFreeHands && Owner.anyWeaponAvailable
            && (Owner.startInitialized || !Owner.notActivateWeaponsAtStart))
        {
            Owner.checkTypeView();
            if (state)
            {
                checkIfDrawSingleOrDualWeapon();
            }
            else
            {
                checkIfKeepSingleOrDualWeapon();
                Owner.disableFreeFireModeState();
            }
        }

        Owner.checkEventsOnStateChange(state);
        if (Owner.storePickedWeaponsOnInventory)
        {
            Owner.playerInventoryManager.OrNull()?.checkToEnableOrDisableWeaponSlotsParentOutOfInventory(state);
        }
    }

    /// <summary>Draws again what <see cref="checkIfKeepSingleOrDualWeapon"/> put away.</summary>
    public void checkIfDrawSingleOrDualWeapon()
    {
        if (Owner.selection.isSelected && !Owner.isUsingWeapons())
        {
            Owner.drawOrKeepWeaponInput();
        }
    }

    /// <summary>Makes the hands free: what they hold goes back by its way, what they don't hold yet at once.</summary>
    public void checkIfKeepSingleOrDualWeapon()
    {
        Owner.change.finishAtOnce();
        if (!Owner.isUsingWeapons())
        {
            return;
        }

        if (!Owner.isPlayerCarringWeapon())
        {
            checkIfDisableCurrentWeapon();
        }
        else if (Owner.usingDualWeapon)
        {
            Owner.keepDualWeapons();
        }
        else
        {
            Owner.drawOrKeepWeapon(false);
        }
    }

    /// <summary>Makes the hands free at once, as for a ledge or a thing to carry.</summary>
    public void checkIfDisableCurrentWeapon()
    {
        Owner.change.finishAtOnce();
        if (Owner.isUsingWeapons() && Owner.usingDualWeapon)
        {
            Owner.disableCurrentDualWeapon();
        }
        else
        {
            Owner.disableCurrentWeapon();
        }
    }
}
