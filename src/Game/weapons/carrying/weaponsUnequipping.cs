namespace Tarnwick.Game;

/// <summary>The inventory takes a weapon back.</summary>
public sealed class weaponsUnequipping : ComponentPart<playerWeaponsManager>
{
    /// <summary>The next one is drawn in its stead.</summary>
    public bool changeToNextWeaponWhenUnequipped;

    public void unequipWeapon(string weaponName, bool unequippingDualWeapon)
    {
        int index = Owner.getWeaponIndexByName(weaponName);
        if (index < 0)
        {
            return;
        }

        IKWeaponSystem weapon = Owner.weaponsList[index];
        if (!weapon.isWeaponEnabled())
        {
            Owner.playerInventoryManager.OrNull()?.unEquipObjectByName(weaponName);
            return;
        }

        bool wasHalf = Owner.usingDualWeapon && Owner.pair.has(weapon);
        bool wasInUse = Owner.isUsingWeapons() && (wasHalf || (!Owner.usingDualWeapon && weapon == Owner.currentIKWeapon));
        IKWeaponSystem? otherHalf = Owner.getIKWeaponSystem(weapon.getLinkedDualWeaponName());
        giveBack(weapon);
        if (wasHalf && otherHalf.IsAlive())
        {
            Owner.setWeaponByElement(otherHalf);
        }
        else if (!Owner.selection.isSelected && !Owner.weaponsAreMoving())
        {
            Owner.setNextWeaponAvailableToIndex(index);
        }

        if (!Owner.anyWeaponAvailable)
        {
            Owner.playerInventoryManager.OrNull()?.disableCurrentlySelectedIcon();
            return;
        }

        if (wasInUse || !Owner.isUsingWeapons())
        {
            Owner.weaponChanged();
        }

        if (wasInUse && Owner.weaponsModeActive && (unequippingDualWeapon || wasHalf || changeToNextWeaponWhenUnequipped))
        {
            Owner.drawOrKeepWeapon(true);
        }
    }

    /// <summary>Another weapon comes into its pocket.</summary>
    internal void replace(IKWeaponSystem mate)
    {
        string otherHalf = mate.getLinkedDualWeaponName();
        giveBack(mate);
        if (Owner.storePickedWeaponsOnInventory && otherHalf.Length > 0)
        {
            Owner.playerInventoryManager.OrNull()?.updateSingleWeaponSlotInfoWithoutAddingAnotherSlot(otherHalf);
            Owner.updateCurrentChoosedDualWeaponIndex();
        }
    }

    private void giveBack(IKWeaponSystem weapon)
    {
        if (Owner.usingDualWeapon && Owner.pair.has(weapon))
        {
            Owner.disableCurrentDualWeapon();
        }
        else if (weapon == Owner.currentIKWeapon && !Owner.usingDualWeapon)
        {
            Owner.disableCurrentWeapon();
        }

        Owner.holstering.putAway(weapon);
        if (weapon.isWeaponConfiguredAsDualWepaon())
        {
            Owner.getIKWeaponSystem(weapon.getLinkedDualWeaponName())?.setWeaponConfiguredAsDualWepaonState(false, "");
            weapon.setWeaponConfiguredAsDualWepaonState(false, "");
        }

        weapon.setWeaponEnabledState(false);
        weapon.setCurrentWeaponState(false);
        weapon.enableOrDisableWeaponMesh(false);
        weapon.setHandsIKTargetValue(0f, 0f);
        weapon.setIKWeight(0f, 0f);
        Owner.rack.countAgain();
        Owner.playerInventoryManager.OrNull()?.unEquipObjectByName(weapon.getWeaponSystemName());
    }
}
