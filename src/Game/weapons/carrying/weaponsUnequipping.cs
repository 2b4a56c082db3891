/*
 * Takes a weapon out of use by name, or to make room for another, and keeps hands, pairing and
 * inventory in step. Both ways go through giveBack, which disables the weapon, parts it from its
 * pair, hides it and tells the inventory. What must be known about the old state is therefore read
 * before that call.
 */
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

        // Read before giveBack, which parts the pair and would change the answers.
        bool wasInUse = Owner.hands.areArmed && Owner.hands.chosen.has(weapon), wasHalf = wasInUse && Owner.hands.chosen.isPair;
        giveBack(weapon);
        if (!Owner.rack.anyWeaponAvailable)
        {
            Owner.playerInventoryManager?.disableCurrentlySelectedIcon();
            return;
        }

        if (!Owner.hands.isAnythingSelected)
        {
            Owner.choice.setNextWeaponAvailableToIndex(index);
        }

        // Empty hands stay empty. A single weapon that was in use gets a successor only if the
        // caller or the setting asks for it; a former half always counts as asking.
        if (wasInUse && Owner.mode.weaponsModeActive && (unequippingDualWeapon || wasHalf || changeToNextWeaponWhenUnequipped))
        {
            Owner.hands.draw();
        }
    }

    /// <summary>Another weapon comes into its pocket.</summary>
    internal void replace(IKWeaponSystem mate)
    {
        // Read first, because giveBack releases the pairing that this name belongs to.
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
        weapon.setWeaponEnabledState(false);
        Owner.pairing.release(weapon);
        weapon.enableOrDisableWeaponMesh(false);
        weapon.setHandsIKTargetValue(0f, 0f);
        weapon.setIKWeight(0f, 0f);
        Owner.playerInventoryManager?.unEquipObjectByName(weapon.getWeaponSystemName());
    }
}
