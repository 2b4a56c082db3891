namespace Tarnwick.Game;

/// <summary>Players choose another weapon: the next one, the previous one, or one by name.</summary>
[ActsOnce]
public sealed class weaponsChoice : ComponentPart<playerWeaponsManager>
{
    /// <summary>Seconds for which a choice waits for hands that are still busy with the last weapon.</summary>
    private const float Patience = 3f;

    public bool changeToNextWeaponWhenDrop;

    private Func<bool>? waiting;
    private double waitsSince;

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
        if (!Owner.bearer.canMove || !(isDroppingWeapon ? changeToNextWeaponWhenDrop : Owner.drawing.isUsingWeapons() || Owner.change.weaponsAreMoving()))
        {
            Owner.slots.checkShowWeaponSlotsParentWhenWeaponSelected(key);
            Owner.selection.weaponChanged();
        }
        else if (Owner.pairing.isHalf(weapon))
        {
            Owner.pairing.changeTo(weapon);
        }
        else
        {
            Owner.slots.checkShowWeaponSlotsParentWhenWeaponSelected(key);
            Owner.change.begin();
        }
    }

    /// <summary>Selects an owned weapon and draws it, or changes to it if another one is in the hands.</summary>
    public void selectWeaponByName(string weaponName, bool drawSelectedWeapon)
    {
        int index = Owner.rack.getWeaponIndexByName(weaponName);
        bool isOwned = index >= 0 && weaponsRack.isOwned(Owner.rack.weaponsList[index]);
        bool isThere = index == Owner.selection.choosedWeapon && (!drawSelectedWeapon || Owner.drawing.isUsingWeapons());
        if (!isOwned || isThere)
        {
            return;
        }

        if (!Owner.hands.areStill)
        {
            remember(() =>
            {
                selectWeaponByName(weaponName, drawSelectedWeapon);
                return true;
            });
            return;
        }

        Owner.selection.choose(index);
        if (Owner.drawing.isUsingWeapons())
        {
            Owner.change.begin();
            return;
        }

        Owner.selection.weaponChanged();
        if (!drawSelectedWeapon || !Owner.mode.weaponsModeActive)
        {
            return;
        }

        if (Owner.drawing.canUseWeapons())
        {
            Owner.drawing.drawOrKeepWeaponInput();
        }
        else
        {
            Owner.playerManager?.hands.takeUpLater();
        }
    }

    /// <summary>Of several that come too early, the last one counts.</summary>
    internal void remember(Func<bool> choice) => (waiting, waitsSince) = (choice, Time.Now);

    /// <summary>Each frame in which the hands are free. True if something that had to wait started now.</summary>
    internal bool makeUp()
    {
        if (waiting is not { } choice || !Owner.hands.areStill)
        {
            return false;
        }

        waiting = null;
        return Time.Now < waitsSince + Patience && choice();
    }

    private void chooseNeighbour(int step, bool isDroppingWeapon, bool checkIfMoreThanOneWeaponAvailable)
    {
        if (checkIfMoreThanOneWeaponAvailable && !Owner.rack.moreThanOneWeaponAvailable())
        {
            return;
        }

        Owner.cursor.lockCursorAgain();
        IKWeaponSystem? from = Owner.change.weaponsAreMoving() ? Owner.selection.chosen : Owner.selection.currentIKWeapon.OrNull();
        int next = Owner.slots.findNeighbour(
            from?.getWeaponSystemKeyNumber() ?? 0, step, weapon => !Owner.pair.usingDualWeapon || !Owner.pair.has(weapon));
        if (next >= 0)
        {
            Owner.selection.choose(next);
            checkIfChangeWeapon(isDroppingWeapon);
        }
    }
}
