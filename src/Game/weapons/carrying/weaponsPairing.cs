namespace Tarnwick.Game;

/// <summary>Draws two weapons as a pair, puts them away, and takes one half alone.</summary>
public sealed class weaponsPairing : ComponentPart<playerWeaponsManager>
{
    /// <summary>Puts away what is in the hands, then draws these two.</summary>
    public void changeDualWeapons(string rightWeaponName, string lefWeaponName)
    {
        if (rightWeaponName == lefWeaponName || !Owner.checkIfWeaponIsAvailable(rightWeaponName) || !Owner.checkIfWeaponIsAvailable(lefWeaponName))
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
        int index = Owner.getWeaponIndexByName(singleWeaponName);
        if (index >= 0 && emptyHands())
        {
            Owner.selection.choose(index);
            Owner.change.beginKept(toPair: false);
        }
    }

    /// <summary>The two part for good; one of them is drawn alone.</summary>
    public void keepDualWeaponAndDrawSingle(bool drawRightWeaponActive)
    {
        string name = drawRightWeaponActive ? Owner.currentRighWeaponName : Owner.currentLeftWeaponName;
        Owner.pair.dissolve();
        changeSingleWeapon(name);
        Owner.updateSingleWeaponSlotInfo();
    }

    public void separateDualWeapons() => keepDualWeaponAndDrawSingle(true);

    /// <summary>Makes a pair of the selected weapon and another one, and draws it.</summary>
    public void drawDualWeaponsIfNotCarryingWeapons()
    {
        if (!Owner.bearer.isReady || Owner.usingDualWeapon || !weaponsRack.isOwned(Owner.currentIKWeapon))
        {
            return;
        }

        string name = Owner.currentIKWeapon!.getWeaponSystemName();
        string? mate = Owner.storePickedWeaponsOnInventory
            ? Owner.playerInventoryManager.OrNull()?.getFirstSingleWeaponSlot(name)
            : Owner.weaponsList.Find(weapon =>
                weaponsRack.isOwned(weapon) && weapon != Owner.currentIKWeapon && !weapon.isWeaponConfiguredAsDualWepaon())?.getWeaponSystemName();
        if (!string.IsNullOrEmpty(mate))
        {
            changeDualWeapons(name, mate);
            Owner.updateWeaponSlotInfo();
        }
    }

    /// <summary>Every owned weapon of that number key is a single weapon from now on.</summary>
    public void removeWeaponConfiguredAsDualWeaponState(int keyNumberToSearch)
    {
        foreach (IKWeaponSystem weapon in Owner.weaponsList)
        {
            if (weaponsRack.isOwned(weapon) && weapon.getWeaponSystemKeyNumber() == keyNumberToSearch)
            {
                weapon.setWeaponConfiguredAsDualWepaonState(false, "");
            }
        }
    }

    /// <summary>The weapon belongs to a pair of which both are owned.</summary>
    internal bool isHalf(IKWeaponSystem weapon) =>
        weapon.isWeaponConfiguredAsDualWepaon() && Owner.checkIfWeaponIsAvailable(weapon.getLinkedDualWeaponName());

    /// <summary>Changes to the pair that a weapon is one half of.</summary>
    internal void changeTo(IKWeaponSystem weapon)
    {
        string name = weapon.getWeaponSystemName(), mate = weapon.getLinkedDualWeaponName();
        if (weapon.usingRightHandDualWeapon)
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
        Owner.drawDualWeapons();
        if (!Owner.usingDualWeapon)
        {
            Owner.pair.selectAvailableHalf();
        }
    }

    /// <summary>False if a weapon has to stay in the hands, as under a low ceiling.</summary>
    private bool emptyHands()
    {
        if (Owner.isUsingWeapons() && Owner.usingDualWeapon)
        {
            Owner.keepDualWeapons();
        }
        else if (Owner.isUsingWeapons())
        {
            Owner.drawOrKeepWeapon(false);
        }

        if (Owner.isUsingWeapons())
        {
            Owner.selection.stay();
        }

        return !Owner.isUsingWeapons();
    }

    /// <summary>From now on they belong together, whatever the hands hold.</summary>
    internal void join(string rightWeaponName, string leftWeaponName)
    {
        if (Owner.getIKWeaponSystem(rightWeaponName) is { } right && Owner.getIKWeaponSystem(leftWeaponName) is { } left)
        {
            releaseOldMates(rightWeaponName);
            releaseOldMates(leftWeaponName);
            right.setWeaponConfiguredAsDualWepaonState(true, leftWeaponName);
            left.setWeaponConfiguredAsDualWepaonState(true, rightWeaponName);
            right.setUsingRightHandDualWeaponState(true);
            left.setUsingRightHandDualWeaponState(false);
        }
    }

    /// <summary>A weapon that finds a new mate leaves its old one single.</summary>
    private void releaseOldMates(string weaponName)
    {
        if (Owner.getIKWeaponSystem(weaponName) is { } weapon && weapon.isWeaponConfiguredAsDualWepaon())
        {
            Owner.getIKWeaponSystem(weapon.getLinkedDualWeaponName())?.setWeaponConfiguredAsDualWepaonState(false, "");
        }
    }
}
