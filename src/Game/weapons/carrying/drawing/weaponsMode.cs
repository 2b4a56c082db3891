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
        if (drawKeepWeaponWhenModeChanged && Owner.rack.anyWeaponAvailable
            && (Owner.start.startInitialized || !Owner.start.notActivateWeaponsAtStart))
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
    public void checkIfDrawSingleOrDualWeapon() => Owner.hands.draw();

    /// <summary>Makes the hands free: what they hold goes back by its way, what they don't hold yet at once.</summary>
    public void checkIfKeepSingleOrDualWeapon()
    {
        if (Owner.drawing.isUsingWeapons() && !Owner.hands.isPlayerCarringWeapon())
        {
            Owner.hands.empty();
        }
        else
        {
            Owner.hands.putAway();
        }
    }

    /// <summary>Makes the hands free at once, as for a ledge or a thing to carry.</summary>
    public void checkIfDisableCurrentWeapon() => Owner.hands.empty();

    /// <summary>Whoever was hidden is back. What his hands were doing has stopped meanwhile, and begins anew.</summary>
    internal void settle()
    {
        // A hand that had put the weapon away was still on its way back.
        bool isHandUnderWay = !Owner.drawing.isUsingWeapons() && Owner.IKManager is { usingWeapons: true };
        if (!isHandUnderWay && Owner.hands.areStill && Owner.drawing.isUsingWeapons() == Owner.hands.isPlayerCarringWeapon()
            && (Owner.aim.areHandsReady || !Owner.drawing.carryingWeaponInThirdPerson))
        {
            return;
        }

        bool wasArmed = Owner.hands.areArmed;
        Owner.hands.empty();
        if (wasArmed)
        {
            Owner.playerManager?.hands.takeUpLater();
        }
    }
}
