namespace Tarnwick.Game;

/// <summary>Each weapon has a number key. Players press it, and go through the weapons in its order.</summary>
public sealed class weaponsSlots : ComponentPart<playerWeaponsManager>
{
    private const int LastDigit = 9;

    /// <summary>The highest number key.</summary>
    [Within(0, 10)] public int weaponsSlotsAmount = LastDigit;
    public bool changeWeaponsWithNumberKeysActive = true;

    /// <summary>Whoever presses a number wants that weapon in the hands. Otherwise empty hands take it only at the second press.</summary>
    public bool drawWeaponAtFirstPress;

    /// <summary>The slot that was chosen last.</summary>
    [BeginsAnew("the last choice")] public int chooseDualWeaponIndex { get; private set; } = -1;

    /// <summary>The slot rule: selects the weapon, draws it or changes to it. True if a change was started or chosen.</summary>
    public bool checkWeaponToChangeByIndex(IKWeaponSystem currentWeaponToCheck, int keyNumberToCheck, int weaponSlotIndex, int weaponIndex)
    {
        checkShowWeaponSlotsParentWhenWeaponSelected(weaponSlotIndex);
        if (Owner.pair.usingDualWeapon && Owner.pair.has(currentWeaponToCheck))
        {
            // The keys of both mean the pair, which is in the hands.
            return false;
        }

        bool isNewSlot = keyNumberToCheck != chooseDualWeaponIndex, drawsAtOnce = drawWeaponAtFirstPress && !Owner.drawing.isUsingWeapons();
        chooseDualWeaponIndex = keyNumberToCheck;
        if (Owner.pairing.isHalf(currentWeaponToCheck))
        {
            if (drawsAtOnce || isNewSlot == Owner.hands.isPlayerCarringWeapon())
            {
                Owner.pairing.changeTo(currentWeaponToCheck);
            }

            return isNewSlot;
        }

        if (Owner.pair.usingDualWeapon)
        {
            Owner.pairing.changeToSingle(currentWeaponToCheck);
            return true;
        }

        if (Owner.change.weaponsAreMoving())
        {
            Owner.change.redirect(weaponIndex);
            return true;
        }

        if (weaponIndex == Owner.selection.choosedWeapon)
        {
            if (drawsAtOnce || (!isNewSlot && !Owner.drawing.isUsingWeapons()))
            {
                Owner.drawing.drawOrKeepWeaponInput();
            }

            return false;
        }

        Owner.selection.choose(weaponIndex);
        if (Owner.drawing.isUsingWeapons())
        {
            Owner.change.begin();
        }
        else
        {
            Owner.selection.weaponChanged();
            if (drawsAtOnce)
            {
                Owner.drawing.drawOrKeepWeaponInput();
            }
        }

        return true;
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
            Owner.playerInventoryManager?.updateDualWeaponSlotInfo(Owner.pair.currentRighWeaponName, Owner.pair.currentLeftWeaponName);
            markSelected();
        }
    }

    /// <summary>The inventory gives each half of a parted pair its own slot.</summary>
    public void updateSingleWeaponSlotInfo()
    {
        if (Owner.picking.storePickedWeaponsOnInventory)
        {
            Owner.playerInventoryManager?.updateSingleWeaponSlotInfo(Owner.pair.currentRighWeaponName, Owner.pair.currentLeftWeaponName);
            markSelected();
        }
    }

    internal void begin() => weaponsSlotsAmount += weaponsSlotsAmount <= LastDigit ? 1 : 0;

    internal void choose(int key) => chooseDualWeaponIndex = key;

    internal void markSelected()
    {
        updateCurrentChoosedDualWeaponIndex();
        // At the start nobody has pressed a key yet, but one of them is selected.
        int key = chooseDualWeaponIndex >= 0 ? chooseDualWeaponIndex : Owner.selection.currentWeaponSystem.OrNull()?.getWeaponNumberKey() ?? -1;
        Owner.playerInventoryManager?.updateWeaponCurrentlySelectedIcon(key, true);
    }

    /// <summary>True if a key started something.</summary>
    internal bool readNumberKeys()
    {
        bool areKeysRead = changeWeaponsWithNumberKeysActive && Owner.gameSystemManager.OrNull()?.gamePaused != true;
        if (!areKeysRead || Owner.playerInput is not { } hands || Owner.selection.currentIKWeapon is not { } current)
        {
            return false;
        }

        for (int digit = 0; digit < weaponsSlotsAmount && digit <= LastDigit; digit++)
        {
            if (!hands.wentDown(KeyCode.Alpha0 + digit))
            {
                continue;
            }

            if (current.moving)
            {
                pressSlotLater(digit);
            }
            else if (pressSlot(digit))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>
    /// The place in the list of the next owned weapon by number key, round and round; -1 if there is none. Key 0 is left out.
    /// </summary>
    /// <param name="key">Where to begin; that of the weapon itself comes last.</param>
    /// <param name="step">1 for the next, -1 for the previous.</param>
    internal int findNeighbour(int key, int step, Predicate<IKWeaponSystem> isWanted)
    {
        for (int count = 0; count < Math.Max(weaponsSlotsAmount, 1); count++)
        {
            key += step;
            key = key > weaponsSlotsAmount ? 1 : key < 1 ? weaponsSlotsAmount : key;
            for (int index = 0; index < Owner.rack.weaponsList.Count; index++)
            {
                IKWeaponSystem weapon = Owner.rack.weaponsList[index];
                if (weaponsRack.isOwned(weapon) && weapon.getWeaponSystemKeyNumber() == key && isWanted(weapon))
                {
                    return index;
                }
            }
        }

        return -1;
    }

    private void pressSlotLater(int key) => Owner.choice.remember(() => pressSlot(key));

    private bool pressSlot(int key)
    {
        for (int index = 0; index < Owner.rack.weaponsList.Count; index++)
        {
            IKWeaponSystem weapon = Owner.rack.weaponsList[index];
            if (weaponsRack.isOwned(weapon) && weapon.getWeaponSystemKeyNumber() == key && checkWeaponToChangeByIndex(weapon, key, key, index))
            {
                return true;
            }
        }

        return false;
    }
}
