namespace Tarnwick.Game;

/// <summary>From one weapon to another: the old one goes back to its place before the hands reach for the new one.</summary>
public sealed class weaponsChange : ComponentPart<playerWeaponsManager>
{
    public bool changingWeapon { get; private set; }

    /// <summary>The old weapon is on its way back.</summary>
    public bool keepingWeapon { get; private set; }

    /// <summary>The change ends with a pair in the hands.</summary>
    public bool changingDualWeapon { get; private set; }

    public bool weaponsAreMoving() => changingWeapon || keepingWeapon;

    /// <summary>To the weapon that was chosen.</summary>
    internal void begin()
    {
        if (Owner.pair.usingDualWeapon)
        {
            Owner.pairing.changeToSingle(Owner.selection.chosen!);
            return;
        }

        if (Owner.view.isThirdPersonView && Owner.quickDrawing.useQuickDrawWeapon)
        {
            Owner.quickDrawing.quicChangeWeaponThirdPersonAction();
            return;
        }

        keepingWeapon &= changingWeapon;
        changingWeapon = true;
        changingDualWeapon = false;
    }

    /// <summary>The player thinks again while the old weapon is still on its way back.</summary>
    internal void redirect(int index)
    {
        Owner.selection.choose(index);
        changingDualWeapon = false;
    }

    /// <summary>The old weapons are on their way back already.</summary>
    internal void beginKept(bool toPair)
    {
        changingWeapon = true;
        keepingWeapon = true;
        changingDualWeapon = toPair;
    }

    internal void forget()
    {
        changingWeapon = false;
        keepingWeapon = false;
        changingDualWeapon = false;
    }

    /// <summary>What is in the hands stays the selected weapon.</summary>
    internal void abandon()
    {
        if (changingWeapon)
        {
            Owner.selection.stay();
        }

        forget();
    }

    /// <summary>The hands are needed for something else: the chosen weapon is selected, and drawn later.</summary>
    internal void finishAtOnce()
    {
        if (!changingWeapon)
        {
            return;
        }

        bool toPair = changingDualWeapon;
        forget();
        Owner.holstering.emptyHands();
        if (toPair)
        {
            Owner.pair.selectAvailableHalf();
        }
        else
        {
            Owner.selection.weaponChanged();
        }
    }

    /// <summary>Each frame.</summary>
    internal void advance()
    {
        if (!changingWeapon)
        {
            return;
        }

        if (!keepingWeapon)
        {
            Owner.drawing.drawOrKeepWeapon(false);
            keepingWeapon = true;
            if (Owner.drawing.isUsingWeapons())
            {
                abandon();
                return;
            }
        }

        if (isAnythingOnItsWay())
        {
            return;
        }

        bool toPair = changingDualWeapon;
        forget();
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            weapon.OrNull()?.setDisablingDualWeaponState(false);
        }

        if (toPair)
        {
            Owner.pairing.drawChosen();
        }
        else
        {
            Owner.selection.weaponChanged();
            Owner.drawing.drawOrKeepWeapon(true);
            Owner.aim.aimCurrentWeaponWhenItIsReady(Owner.aim.aimModeInputPressed);
        }
    }

    private bool isAnythingOnItsWay()
    {
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            if (weapon.IsAlive() && weapon.moving)
            {
                return true;
            }
        }

        return Owner.view.isThirdPersonView && (Owner.IKManager?.usingWeapons ?? false);
    }
}
