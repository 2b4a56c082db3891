namespace Tarnwick.Game;

/// <summary>Weapons that lie in the world become the character's own.</summary>
public sealed class weaponsPicking : ComponentPart<playerWeaponsManager>
{
    /// <summary>A picked weapon becomes the selected one.</summary>
    public bool setWeaponWhenPicked;

    /// <summary>Weapons live in the inventory.</summary>
    public bool storePickedWeaponsOnInventory;

    /// <summary>Takes the weapon of that name, in whatever letter case. False if there is none, or no place for it.</summary>
    public bool pickWeapon(string weaponName)
    {
        IKWeaponSystem? weapon = Owner.weaponsList.Find(weapon =>
            weapon.IsAlive() && weapon.getWeaponSystemName().Equals(weaponName, StringComparison.OrdinalIgnoreCase));
        if (weapon == null || weapon.isWeaponEnabled())
        {
            return weapon != null;
        }

        bool wasUsingWeapons = Owner.isUsingWeapons();
        IKWeaponSystem? selectedBefore = Owner.currentIKWeapon.OrNull();
        IKWeaponSystem? mate = Owner.pockets.findOwnedMate(weapon);
        if (mate != null && !makeRoom(mate))
        {
            return false;
        }

        take(weapon);
        if (setWeaponWhenPicked || !weaponsRack.isOwned(selectedBefore))
        {
            select(weapon, wasUsingWeapons);
        }

        return true;
    }

    /// <summary>It could be taken without throwing another one out of its pocket.</summary>
    public bool hasRoomFor(string weaponName) =>
        Owner.getIKWeaponSystem(weaponName) is { } weapon && !weapon.isWeaponEnabled() && Owner.pockets.findOwnedMate(weapon) == null;

    public void enableWeaponByName(string weaponName)
    {
        if (storePickedWeaponsOnInventory)
        {
            Owner.playerInventoryManager.OrNull()?.tryToPickUpObjectByName(weaponName);
        }
        else
        {
            pickWeapon(weaponName);
        }
    }

    /// <summary>From now on it is owned, and hangs on the body.</summary>
    internal void take(IKWeaponSystem weapon)
    {
        weapon.setHandsIKTargetValue(0f, 0f);
        weapon.setIKWeight(0f, 0f);
        weapon.setWeaponEnabledState(true);
        weapon.enableOrDisableWeaponMesh(Owner.isThirdPersonView && !weapon.hideWeaponIfKeptInThirdPerson);
        Owner.rack.countAgain();
    }

    private bool makeRoom(IKWeaponSystem mate)
    {
        bool isDropped = Owner.usingDualWeapon && Owner.pair.has(mate)
            ? Owner.dropping.dropHalf(mate)
            : Owner.dropCurrentWeapon(mate, false, false);
        if (!isDropped)
        {
            Owner.notice.refuse(mate.getWeaponSystemName(), Owner.cantPickWeaponMessage);
        }

        return isDropped;
    }

    private void select(IKWeaponSystem weapon, bool wasUsingWeapons)
    {
        if (Owner.weaponsAreMoving())
        {
            // The hands take it instead of the one that they were changing to.
            Owner.selection.choose(Owner.weaponsList.IndexOf(weapon));
        }
        else if (Owner.isUsingWeapons() && Owner.pairing.isHalf(weapon))
        {
            Owner.pairing.changeTo(weapon);
        }
        else if (Owner.isUsingWeapons())
        {
            Owner.selection.choose(Owner.weaponsList.IndexOf(weapon));
            Owner.change.begin();
        }
        else
        {
            Owner.setWeaponByElement(weapon);
            Owner.weaponChanged();
            if (Owner.weaponsModeActive && (setWeaponWhenPicked || wasUsingWeapons) && Owner.canMove)
            {
                Owner.drawOrKeepWeapon(true);
            }
        }
    }
}
