namespace Tarnwick.Game;

/// <summary>The inventory gives the character a weapon to carry.</summary>
public sealed class weaponsEquipping : ComponentPart<playerWeaponsManager>
{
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

        if (!equippingDualWeapon && Owner.pockets.findOwnedMate(weapon) is { } mate)
        {
            Owner.unequipping.replace(mate);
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
        Owner.drawing.isUsingWeapons() && !Owner.pairing.usingDualWeapon && Owner.hands.held.leading.OrNull()?.getWeaponSystemName() == weaponName;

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
}
