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
        Owner.checkTypeView();
        if (Owner.getIKWeaponSystem(weaponName) is not { } weapon || (weapon.isWeaponEnabled() && !equippingDualWeapon))
        {
            return Owner.getIKWeaponSystem(weaponName);
        }

        if (!equippingDualWeapon && Owner.pockets.findOwnedMate(weapon) is { } mate)
        {
            Owner.unequipping.replace(mate);
        }

        Owner.picking.take(weapon);
        if (initiatingInventory || !(changeToNextWeaponWhenEquipped || drawWeaponWhenPicked) || !Owner.weaponsModeActive)
        {
            equipQuietly(weapon, equippingDualWeapon, rightWeaponName, lefWeaponName);
        }
        else if (equippingDualWeapon)
        {
            Owner.changeDualWeapons(rightWeaponName, lefWeaponName);
        }
        else
        {
            changeTo(weapon);
        }

        return weapon;
    }

    private void equipQuietly(IKWeaponSystem weapon, bool asPair, string rightWeaponName, string leftWeaponName)
    {
        if (asPair)
        {
            Owner.pairing.join(rightWeaponName, leftWeaponName);
        }

        if (!Owner.isUsingWeapons() && !Owner.weaponsAreMoving() && (!asPair || !Owner.selection.isSelected))
        {
            Owner.setWeaponByElement(weapon);
            Owner.weaponChanged();
        }
    }

    private void changeTo(IKWeaponSystem weapon)
    {
        if (Owner.isUsingWeapons() || Owner.weaponsAreMoving())
        {
            Owner.selection.choose(Owner.weaponsList.IndexOf(weapon));
            if (!Owner.weaponsAreMoving())
            {
                Owner.change.begin();
            }
        }
        else
        {
            Owner.setWeaponByElement(weapon);
            Owner.weaponChanged();
            Owner.drawOrKeepWeapon(true);
        }
    }
}
