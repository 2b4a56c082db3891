namespace Tarnwick.Game;

/// <summary>The inventory gives the character a weapon to carry, and takes it back.</summary>
public sealed class weaponsEquipping : ComponentPart<playerWeaponsManager>
{
    /// <summary>The next one is drawn in its stead.</summary>
    public bool changeToNextWeaponWhenUnequipped;

    public bool drawWeaponWhenPicked;
    public bool changeToNextWeaponWhenEquipped;

    /// <summary>Makes the weapon owned, and draws it if that is wanted. Null if there is none of that name.</summary>
    /// <param name="initiatingInventory">The inventory restores what it had: nothing is drawn.</param>
    /// <param name="equippingDualWeapon">Ask for the pair of the two names that follow.</param>
    public IKWeaponSystem? equipWeapon(
        string weaponName, bool initiatingInventory, bool equippingDualWeapon, string rightWeaponName, string lefWeaponName)
    {
        if (Owner.rack.getIKWeaponSystem(weaponName) is not { } weapon || (weapon.weaponEnabled && !equippingDualWeapon))
        {
            return Owner.rack.getIKWeaponSystem(weaponName);
        }

        if (!equippingDualWeapon && Owner.picking.findOwnedMate(weapon) is { } mate)
        {
            replace(mate);
        }

        if (!equippingDualWeapon && !initiatingInventory)
        {
            // It comes back alone, though it was thrown away as one of two.
            Owner.pairing.release(weapon);
        }

        Owner.picking.take(weapon);
        bool isDrawn = changeToNextWeaponWhenEquipped || drawWeaponWhenPicked
            || (equippingDualWeapon && (isInHands(rightWeaponName) || isInHands(lefWeaponName)));
        if (initiatingInventory || !isDrawn || !Owner.mode.weaponsModeActive)
        {
            equipQuietly(weapon, equippingDualWeapon, rightWeaponName, lefWeaponName);
        }
        else if (equippingDualWeapon)
        {
            Owner.pairing.changeDualWeapons(rightWeaponName, lefWeaponName);
        }
        else
        {
            Owner.hands.choose(new(weapon), draws: true);
        }

        return weapon;
    }

    /// <summary>Whoever gives it a mate wants both there.</summary>
    private bool isInHands(string weaponName) =>
        Owner.drawing.isUsingWeapons() && !Owner.pairing.usingDualWeapon
        && Owner.hands.held.leading.OrNull()?.getWeaponSystemName() == weaponName;

    private void equipQuietly(IKWeaponSystem weapon, bool asPair, string rightWeaponName, string leftWeaponName)
    {
        if (asPair)
        {
            Owner.pairing.join(rightWeaponName, leftWeaponName);
        }

        heldWeapons equipped = Owner.pairing.withMate(weapon);
        if (!Owner.hands.areArmed && (!asPair || !Owner.hands.isAnythingSelected || equipped.has(Owner.hands.held.leading!)))
        {
            Owner.hands.choose(equipped);
        }
    }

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

        if (wasInUse && Owner.mode.weaponsModeActive && (unequippingDualWeapon || wasHalf || changeToNextWeaponWhenUnequipped))
        {
            Owner.hands.draw();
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
        weapon.setWeaponEnabledState(false);
        Owner.pairing.release(weapon);
        weapon.enableOrDisableWeaponMesh(false);
        weapon.setHandsIKTargetValue(0f, 0f);
        weapon.setIKWeight(0f, 0f);
        Owner.playerInventoryManager?.unEquipObjectByName(weapon.getWeaponSystemName());
    }
}
