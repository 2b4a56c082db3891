namespace Tarnwick.Game;

/// <summary>Each weapon has a number key. Players press it, and go through the weapons in its order.</summary>
public sealed class weaponsSlots : ComponentPart<playerWeaponsManager>
{
    private const int LastDigit = 9;

    /// <summary>The highest number key.</summary>
    [Within(0, 10)] public int weaponsSlotsAmount = LastDigit;
    public bool changeWeaponsWithNumberKeysActive = true;

    /// <summary>
    /// Whoever presses a number wants that weapon in the hands, and who turns the mouse wheel the one that he put away. Otherwise empty
    /// hands take a number's weapon only at the second press, and the wheel chooses the next one for them.
    /// </summary>
    public bool drawWeaponAtFirstPress;

    /// <summary>The slot that was chosen last.</summary>
    [BeginsAnew("the last choice")] public int chooseDualWeaponIndex { get; private set; } = -1;

    /// <summary>The slot rule: selects the weapon, draws it or changes to it. True if a change was started or chosen.</summary>
    public bool checkWeaponToChangeByIndex(IKWeaponSystem currentWeaponToCheck, int keyNumberToCheck, int weaponSlotIndex, int weaponIndex)
    {
        checkShowWeaponSlotsParentWhenWeaponSelected(weaponSlotIndex);
        bool isNewSlot = keyNumberToCheck != chooseDualWeaponIndex, drawsAtOnce = drawWeaponAtFirstPress && !Owner.hands.areArmed;
        chooseDualWeaponIndex = keyNumberToCheck;
        heldWeapons wanted = Owner.pairing.withMate(currentWeaponToCheck);
        bool isChosen = wanted.isSame(Owner.hands.chosen);
        Owner.hands.choose(wanted, draws: drawsAtOnce || (isChosen && !isNewSlot));
        return !isChosen;
    }

    [ActsOnce]
    public void changeCurrentWeaponByName(string weaponName)
    {
        int index = Owner.rack.getWeaponIndexByName(weaponName);
        if (index >= 0)
        {
            int key = Owner.rack.weaponsList[index].getWeaponSystemKeyNumber();
            checkWeaponToChangeByIndex(Owner.rack.weaponsList[index], key, key, index);
        }
    }

    public void updateCurrentChoosedDualWeaponIndex()
    {
        if (Owner.drawing.isUsingWeapons() && Owner.hands.held.leading is { } shown)
        {
            chooseDualWeaponIndex = shown.getWeaponSystemKeyNumber();
        }
    }

    public void checkShowWeaponSlotsParentWhenWeaponSelected(int weaponSlotIndex) =>
        Owner.playerInventoryManager?.showWeaponSlotsParentWhenWeaponSelected(weaponSlotIndex);

    /// <summary>The inventory shows a pair in one slot.</summary>
    public void updateWeaponSlotInfo()
    {
        if (Owner.picking.storePickedWeaponsOnInventory)
        {
            Owner.playerInventoryManager
                ?.updateDualWeaponSlotInfo(Owner.pairing.currentRighWeaponName, Owner.pairing.currentLeftWeaponName);
            markSelected();
        }
    }

    /// <summary>The inventory gives each half of a parted pair its own slot.</summary>
    public void updateSingleWeaponSlotInfo() => showParted(Owner.pairing.currentRighWeaponName, Owner.pairing.currentLeftWeaponName);

    internal void begin() => weaponsSlotsAmount += weaponsSlotsAmount <= LastDigit ? 1 : 0;

    internal void showParted(string rightWeaponName, string leftWeaponName)
    {
        if (Owner.picking.storePickedWeaponsOnInventory)
        {
            Owner.playerInventoryManager?.updateSingleWeaponSlotInfo(rightWeaponName, leftWeaponName);
            markSelected();
        }
    }

    internal void showDrawn()
    {
        updateCurrentChoosedDualWeaponIndex();
        checkShowWeaponSlotsParentWhenWeaponSelected(chooseDualWeaponIndex);
    }

    internal void markSelected()
    {
        updateCurrentChoosedDualWeaponIndex();
        // At the start nobody has pressed a key yet, but one of them is selected.
        int key = chooseDualWeaponIndex >= 0 ? chooseDualWeaponIndex : Owner.hands.currentWeaponSystem.OrNull()?.getWeaponNumberKey() ?? -1;
        Owner.playerInventoryManager?.updateWeaponCurrentlySelectedIcon(key, true);
    }

    /// <summary>Of a weapon that he owns.</summary>
    internal bool isNumberPressed => changeWeaponsWithNumberKeysActive && Owner.playerInput is { } hands && Owner.rack.weaponsList.Exists(
        weapon => weaponsRack.isOwned(weapon) && hands.wentDown(KeyCode.Alpha0 + weapon.getWeaponSystemKeyNumber()));

    /// <summary>True if a key started something.</summary>
    internal bool readNumberKeys()
    {
        bool areKeysRead = changeWeaponsWithNumberKeysActive && Owner.gameSystemManager.OrNull()?.gamePaused != true;
        if (!areKeysRead || Owner.playerInput is not { } hands || !Owner.hands.isAnythingSelected)
        {
            return false;
        }

        for (int digit = 0; digit < weaponsSlotsAmount && digit <= LastDigit; digit++)
        {
            if (hands.wentDown(KeyCode.Alpha0 + digit) && pressSlot(digit))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>
    /// The place in the list of the next owned weapon by number key, round and round, and of those on one key in their order; -1 if there
    /// is none. Key 0 is left out.
    /// </summary>
    /// <param name="from">Where to begin; this one comes last.</param>
    /// <param name="step">1 for the next, -1 for the previous.</param>
    internal int findNeighbour(IKWeaponSystem? from, int step, Predicate<IKWeaponSystem> isWanted)
    {
        List<IKWeaponSystem> all = Owner.rack.weaponsList;
        int round = (Math.Max(weaponsSlotsAmount, 1) + 1) * all.Count, start = from.IsAlive() ? placeOf(from, all.IndexOf(from)) : 0;
        (int next, int least) = (-1, int.MaxValue);
        for (int index = 0; index < all.Count; index++)
        {
            if (!weaponsRack.isOwned(all[index]) || all[index].getWeaponSystemKeyNumber() is var key
                && (key < 1 || key > weaponsSlotsAmount || !isWanted(all[index])))
            {
                continue;
            }

            int way = (placeOf(all[index], index) - start) * step % round;
            way += way <= 0 ? round : 0;
            (next, least) = way < least ? (index, way) : (next, least);
        }

        return next;

        int placeOf(IKWeaponSystem weapon, int index) => (weapon.getWeaponSystemKeyNumber() * all.Count) + index;
    }

    private bool pressSlot(int key)
    {
        for (int index = 0; index < Owner.rack.weaponsList.Count; index++)
        {
            IKWeaponSystem weapon = Owner.rack.weaponsList[index];
            if (weaponsRack.isOwned(weapon) && weapon.getWeaponSystemKeyNumber() == key
                && checkWeaponToChangeByIndex(weapon, key, key, index))
            {
                return true;
            }
        }

        return false;
    }
}
