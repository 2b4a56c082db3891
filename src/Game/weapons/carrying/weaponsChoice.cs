namespace Tarnwick.Game;

/// <summary>Players choose another weapon: the next one, the previous one, or one by name.</summary>
public sealed class weaponsChoice : ComponentPart<playerWeaponsManager>
{
    public bool changeToNextWeaponWhenDrop;

    /// <param name="isDroppingWeapon">The weapon in the hands has just been thrown away.</param>
    /// <param name="checkIfMoreThanOneWeaponAvailable">Does nothing if there is no other.</param>
    public void chooseNextWeapon(bool isDroppingWeapon, bool checkIfMoreThanOneWeaponAvailable) =>
        chooseNeighbour(1, isDroppingWeapon, checkIfMoreThanOneWeaponAvailable);

    /// <inheritdoc cref="chooseNextWeapon"/>
    public void choosePreviousWeapon(bool isDroppingWeapon, bool checkIfMoreThanOneWeaponAvailable) =>
        chooseNeighbour(-1, isDroppingWeapon, checkIfMoreThanOneWeaponAvailable);

    /// <summary>Changes to the chosen weapon if one is in the hands, or else only selects it.</summary>
    public void checkIfChangeWeapon(bool isDroppingWeapon)
    {
        if (Owner.selection.chosen is not { } weapon)
        {
            return;
        }

        int key = weapon.getWeaponSystemKeyNumber();
        if (!Owner.canMove || !(isDroppingWeapon ? changeToNextWeaponWhenDrop : Owner.isUsingWeapons() || Owner.weaponsAreMoving()))
        {
            Owner.checkShowWeaponSlotsParentWhenWeaponSelected(key);
            Owner.weaponChanged();
        }
        else if (Owner.pairing.isHalf(weapon))
        {
            Owner.pairing.changeTo(weapon);
        }
        else
        {
            Owner.checkShowWeaponSlotsParentWhenWeaponSelected(key);
            Owner.change.begin();
        }
    }

    /// <summary>Selects an owned weapon and draws it, or changes to it if another one is in the hands.</summary>
    public void selectWeaponByName(string weaponName, bool drawSelectedWeapon)
    {
        int index = Owner.getWeaponIndexByName(weaponName);
        bool isOwned = index >= 0 && weaponsRack.isOwned(Owner.weaponsList[index]);
        bool isThere = index == Owner.choosedWeapon && (!drawSelectedWeapon || Owner.isUsingWeapons());
        if (!isOwned || isThere || Owner.weaponsAreMoving() || Owner.currentIKWeapon.OrNull()?.isWeaponMoving() == true)
        {
            return;
        }

        Owner.selection.choose(index);
        if (Owner.isUsingWeapons())
        {
            Owner.change.begin();
            return;
        }

        Owner.weaponChanged();
        if (drawSelectedWeapon && Owner.weaponsModeActive)
        {
            Owner.drawOrKeepWeaponInput();
        }
    }

    private void chooseNeighbour(int step, bool isDroppingWeapon, bool checkIfMoreThanOneWeaponAvailable)
    {
        if (checkIfMoreThanOneWeaponAvailable && !Owner.moreThanOneWeaponAvailable())
        {
            return;
        }

        Owner.lockCursorAgain();
        IKWeaponSystem? from = Owner.weaponsAreMoving() ? Owner.selection.chosen : Owner.currentIKWeapon.OrNull();
        int next = Owner.slots.findNeighbour(
            from?.getWeaponSystemKeyNumber() ?? 0, step, weapon => !Owner.usingDualWeapon || !Owner.pair.has(weapon));
        if (next >= 0)
        {
            Owner.selection.choose(next);
            checkIfChangeWeapon(isDroppingWeapon);
        }
    }
}
