namespace Tarnwick.Game;

/// <summary>The inventory takes a weapon back.</summary>
public sealed class weaponsUnequipping : ComponentPart<playerWeaponsManager>
{
    /// <summary>The next one is drawn in its stead.</summary>
    public bool changeToNextWeaponWhenUnequipped;

    public void unequipWeapon(string weaponName, bool unequippingDualWeapon)
    {
        int index = Owner.rack.getWeaponIndexByName(weaponName);
        if (index < 0)
        {
            return;
        }

        IKWeaponSystem weapon = Owner.rack.weaponsList[index];
        if (!weapon.weaponEnabled)
        {
            Owner.playerInventoryManager?.unEquipObjectByName(weaponName);
            return;
        }

        bool wasHalf = Owner.pair.usingDualWeapon && Owner.pair.has(weapon);
        bool wasInUse = Owner.drawing.isUsingWeapons() && (wasHalf || (!Owner.pair.usingDualWeapon && weapon == Owner.selection.currentIKWeapon));
        IKWeaponSystem? otherHalf = Owner.rack.getIKWeaponSystem(weapon.linkedDualWeaponName);
        giveBack(weapon);
        if (wasHalf && otherHalf.IsAlive())
        {
            Owner.selection.setWeaponByElement(otherHalf);
        }
        else if (!Owner.selection.isSelected && !Owner.change.weaponsAreMoving())
        {
            Owner.selection.setNextWeaponAvailableToIndex(index);
        }

        if (!Owner.rack.anyWeaponAvailable)
        {
            Owner.playerInventoryManager?.disableCurrentlySelectedIcon();
            return;
        }

        if (wasInUse || !Owner.drawing.isUsingWeapons())
        {
            Owner.selection.weaponChanged();
        }

        if (wasInUse && Owner.mode.weaponsModeActive && (unequippingDualWeapon || wasHalf || changeToNextWeaponWhenUnequipped))
        {
            Owner.drawing.drawOrKeepWeapon(true);
        }
    }

    /// <summary>Another weapon comes into its pocket.</summary>
    internal void replace(IKWeaponSystem mate)
    {
        string otherHalf = mate.linkedDualWeaponName;
        giveBack(mate);
        if (Owner.picking.storePickedWeaponsOnInventory && otherHalf.Length > 0)
        {
            Owner.playerInventoryManager?.updateSingleWeaponSlotInfoWithoutAddingAnotherSlot(otherHalf);
            Owner.slots.updateCurrentChoosedDualWeaponIndex();
        }
    }

    private void giveBack(IKWeaponSystem weapon)
    {
        if (Owner.pair.usingDualWeapon && Owner.pair.has(weapon))
        {
            Owner.holstering.disableCurrentDualWeapon();
        }
        else if (weapon == Owner.selection.currentIKWeapon && !Owner.pair.usingDualWeapon)
        {
            Owner.holstering.disableCurrentWeapon();
        }

        Owner.holstering.putAway(weapon);
        Owner.pairing.release(weapon);
        weapon.setWeaponEnabledState(false);
        weapon.setCurrentWeaponState(false);
        weapon.enableOrDisableWeaponMesh(false);
        weapon.setHandsIKTargetValue(0f, 0f);
        weapon.setIKWeight(0f, 0f);
        Owner.rack.countAgain();
        Owner.playerInventoryManager?.unEquipObjectByName(weapon.getWeaponSystemName());
    }
}
