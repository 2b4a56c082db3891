namespace Tarnwick.Game;

/// <summary>Draws two weapons as a pair, puts them away, and takes one half alone.</summary>
[ActsOnce]
public sealed class weaponsPairing : ComponentPart<playerWeaponsManager>
{
    /// <summary>Puts away what is in the hands, then draws these two.</summary>
    public void changeDualWeapons(string rightWeaponName, string lefWeaponName)
    {
        if (rightWeaponName == lefWeaponName || !Owner.rack.checkIfWeaponIsAvailable(rightWeaponName) || !Owner.rack.checkIfWeaponIsAvailable(lefWeaponName))
        {
            return;
        }

        if (!emptyHands())
        {
            return;
        }

        Owner.pair.choose(rightWeaponName, lefWeaponName);
        Owner.change.beginKept(toPair: true);
    }

    /// <summary>Puts the pair away, then draws this weapon alone.</summary>
    public void changeSingleWeapon(string singleWeaponName)
    {
        int index = Owner.rack.getWeaponIndexByName(singleWeaponName);
        if (index >= 0 && emptyHands())
        {
            Owner.selection.choose(index);
            Owner.change.beginKept(toPair: false);
        }
    }

    /// <summary>The two part for good; one of them is drawn alone.</summary>
    public void keepDualWeaponAndDrawSingle(bool drawRightWeaponActive)
    {
        string name = drawRightWeaponActive ? Owner.pair.currentRighWeaponName : Owner.pair.currentLeftWeaponName;
        Owner.pair.dissolve();
        changeSingleWeapon(name);
        Owner.slots.updateSingleWeaponSlotInfo();
    }

    public void separateDualWeapons() => keepDualWeaponAndDrawSingle(true);

    /// <summary>Makes a pair of the selected weapon and another one, and draws it.</summary>
    public void drawDualWeaponsIfNotCarryingWeapons()
    {
        if (!Owner.bearer.isReady || Owner.pair.usingDualWeapon || !weaponsRack.isOwned(Owner.selection.currentIKWeapon))
        {
            return;
        }

        string name = Owner.selection.currentIKWeapon!.getWeaponSystemName();
        string? mate = Owner.picking.storePickedWeaponsOnInventory
            ? Owner.playerInventoryManager?.getFirstSingleWeaponSlot(name)
            : Owner.rack.weaponsList.Find(weapon =>
                weaponsRack.isOwned(weapon) && weapon != Owner.selection.currentIKWeapon && !weapon.weaponConfiguredAsDualWepaon)?.getWeaponSystemName();
        if (!string.IsNullOrEmpty(mate))
        {
            changeDualWeapons(name, mate);
            Owner.slots.updateWeaponSlotInfo();
        }
    }

    /// <summary>Every owned weapon of that number key is a single weapon from now on.</summary>
    public void removeWeaponConfiguredAsDualWeaponState(int keyNumberToSearch)
    {
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            if (weaponsRack.isOwned(weapon) && weapon.getWeaponSystemKeyNumber() == keyNumberToSearch)
            {
                weapon.setWeaponConfiguredAsDualWepaonState(false, "");
            }
        }
    }

    /// <summary>The weapon belongs to a pair of which both are owned.</summary>
    internal bool isHalf(IKWeaponSystem weapon) =>
        weapon.weaponConfiguredAsDualWepaon && Owner.rack.checkIfWeaponIsAvailable(weapon.linkedDualWeaponName);

    /// <summary>Changes to the pair that a weapon is one half of.</summary>
    internal void changeTo(IKWeaponSystem weapon)
    {
        string name = weapon.getWeaponSystemName(), mate = weapon.linkedDualWeaponName;
        if (weapon.pair.isRightOne)
        {
            changeDualWeapons(name, mate);
        }
        else
        {
            changeDualWeapons(mate, name);
        }
    }

    internal void changeToSingle(IKWeaponSystem weapon) => changeSingleWeapon(weapon.getWeaponSystemName());

    /// <summary>Both were put away for something else, or are about to be drawn for the first time.</summary>
    internal void drawChosen()
    {
        Owner.halves.drawDualWeapons();
        if (!Owner.pair.usingDualWeapon)
        {
            Owner.pair.selectAvailableHalf();
        }
    }

    /// <summary>False if a weapon has to stay in the hands, as under a low ceiling.</summary>
    private bool emptyHands()
    {
        if (Owner.drawing.isUsingWeapons() && Owner.pair.usingDualWeapon)
        {
            Owner.halves.keepDualWeapons();
        }
        else if (Owner.drawing.isUsingWeapons())
        {
            Owner.drawing.drawOrKeepWeapon(false);
        }

        if (Owner.drawing.isUsingWeapons())
        {
            Owner.selection.stay();
        }

        return !Owner.drawing.isUsingWeapons();
    }

    /// <summary>From now on they belong together, whatever the hands hold.</summary>
    internal void join(string rightWeaponName, string leftWeaponName)
    {
        if (Owner.rack.getIKWeaponSystem(rightWeaponName) is { } right && Owner.rack.getIKWeaponSystem(leftWeaponName) is { } left)
        {
            release(right);
            release(left);
            right.pair.join(left, isRight: true);
            left.pair.join(right, isRight: false);
        }
    }

    /// <summary>It belongs to no pair any more, and its mate neither.</summary>
    internal void release(IKWeaponSystem weapon)
    {
        if (weapon.weaponConfiguredAsDualWepaon)
        {
            Owner.rack.getIKWeaponSystem(weapon.linkedDualWeaponName)?.setWeaponConfiguredAsDualWepaonState(false, "");
            weapon.setWeaponConfiguredAsDualWepaonState(false, "");
        }
    }
}
