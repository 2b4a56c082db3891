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
        if (!state)
        {
            // No button would end it any more.
            Owner.trigger.resetWeaponFiringAndAimingIfPlayerDisabled();
        }

        weaponsModeActive = state;
        if (drawKeepWeaponWhenModeChanged && Owner.rack.anyWeaponAvailable && (Owner.start.startInitialized || !Owner.start.notActivateWeaponsAtStart))
        {
            if (!state)
            {
                // Also for who is busy, as with his bag: afterwards he couldn't put it away himself.
                checkIfKeepSingleOrDualWeapon();
            }
            else if (Owner.bearer.hasFreeHands)
            {
                checkIfDrawSingleOrDualWeapon();
            }
        }

        Owner.modeChanges.checkEventsOnStateChange(state);
        if (Owner.picking.storePickedWeaponsOnInventory)
        {
            Owner.playerInventoryManager?.checkToEnableOrDisableWeaponSlotsParentOutOfInventory(state);
        }
    }

    /// <summary>Draws again what <see cref="checkIfKeepSingleOrDualWeapon"/> put away.</summary>
    public void checkIfDrawSingleOrDualWeapon()
    {
        if (Owner.selection.isSelected && !Owner.drawing.isUsingWeapons())
        {
            Owner.drawing.drawOrKeepWeaponInput();
        }
    }

    /// <summary>Makes the hands free: what they hold goes back by its way, what they don't hold yet at once.</summary>
    public void checkIfKeepSingleOrDualWeapon()
    {
        Owner.change.finishAtOnce();
        if (!Owner.drawing.isUsingWeapons())
        {
            return;
        }

        if (!Owner.hands.isPlayerCarringWeapon())
        {
            checkIfDisableCurrentWeapon();
        }
        else if (Owner.pair.usingDualWeapon)
        {
            Owner.halves.keepDualWeapons();
        }
        else
        {
            Owner.drawing.drawOrKeepWeapon(false);
        }
    }

    /// <summary>Makes the hands free at once, as for a ledge or a thing to carry.</summary>
    public void checkIfDisableCurrentWeapon()
    {
        Owner.change.finishAtOnce();
        if (Owner.drawing.isUsingWeapons() && Owner.pair.usingDualWeapon)
        {
            Owner.holstering.disableCurrentDualWeapon();
        }
        else
        {
            Owner.holstering.disableCurrentWeapon();
        }
    }

    /// <summary>Whoever was hidden is back. On his body, what was on its way to the hands or back has stopped there.</summary>
    internal void settle()
    {
        if (!Owner.view.isThirdPersonView || (Owner.hands.areStill && Owner.drawing.isUsingWeapons() == Owner.hands.isPlayerCarringWeapon()))
        {
            return;
        }

        bool isWanted = Owner.drawing.isUsingWeapons() || Owner.change.changingWeapon;
        checkIfDisableCurrentWeapon();
        Owner.holstering.emptyHands();
        if (isWanted)
        {
            Owner.playerManager?.hands.takeUpLater();
        }
    }
}
