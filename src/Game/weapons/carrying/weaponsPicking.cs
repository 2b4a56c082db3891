namespace Tarnwick.Game;

/// <summary>Weapons that lie in the world become the character's own.</summary>
[ActsOnce]
public sealed class weaponsPicking : ComponentPart<playerWeaponsManager>
{
    /// <summary>Seconds in which the key that draws means the found weapon, which is on its way into the hands by itself.</summary>
    private const float Surprise = 1.5f;

    private double drawnAt = double.NegativeInfinity;

    /// <summary>A picked weapon becomes the selected one.</summary>
    public bool setWeaponWhenPicked;

    /// <summary>Weapons live in the inventory.</summary>
    public bool storePickedWeaponsOnInventory;

    internal bool hasJustDrawn => Time.Now < drawnAt + Surprise;

    /// <summary>Takes the weapon of that name, in whatever letter case. False if there is none, or no place for it.</summary>
    public bool pickWeapon(string weaponName)
    {
        IKWeaponSystem? weapon = Owner.rack.weaponsList.Find(weapon =>
            weapon.IsAlive() && weapon.getWeaponSystemName().Equals(weaponName, StringComparison.OrdinalIgnoreCase));
        if (weapon == null || weapon.weaponEnabled)
        {
            return weapon != null;
        }

        bool wasUsingWeapons = Owner.drawing.isUsingWeapons();
        IKWeaponSystem? selectedBefore = Owner.selection.currentIKWeapon.OrNull();
        IKWeaponSystem? mate = Owner.pockets.findOwnedMate(weapon);
        if (mate != null && !makeRoom(mate))
        {
            return false;
        }

        bool isFirst = !weaponsRack.isOwned(selectedBefore);
        take(weapon);
        if (setWeaponWhenPicked || isFirst)
        {
            select(weapon, wasUsingWeapons);
        }

        return true;
    }

    /// <summary>It could be taken without throwing another one out of its pocket.</summary>
    public bool hasRoomFor(string weaponName) =>
        Owner.rack.getIKWeaponSystem(weaponName) is { } weapon && !weapon.weaponEnabled && Owner.pockets.findOwnedMate(weapon) == null;

    public void enableWeaponByName(string weaponName)
    {
        if (storePickedWeaponsOnInventory)
        {
            Owner.playerInventoryManager?.tryToPickUpObjectByName(weaponName);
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
        weapon.enableOrDisableWeaponMesh(Owner.view.isThirdPersonView && !weapon.hideWeaponIfKeptInThirdPerson);
        Owner.rack.countAgain();
    }

    private bool makeRoom(IKWeaponSystem mate)
    {
        bool isDropped = Owner.pair.usingDualWeapon && Owner.pair.has(mate)
            ? Owner.dropping.dropHalf(mate)
            : Owner.dropping.dropCurrentWeapon(mate, false, false);
        if (!isDropped)
        {
            Owner.notice.refuse(mate.getWeaponSystemName(), Owner.notice.cantPickWeaponMessage);
        }

        return isDropped;
    }

    /// <summary>Whoever carries a crate or sneaks goes on with that, and has the weapon in his hands afterwards.</summary>
    private void takeUp()
    {
        if (Owner.playerManager is { } character && (character.posture.needsEmptyHands || !Owner.drawing.canUseWeapons()))
        {
            character.hands.takeUpLater();
            return;
        }

        Owner.drawing.drawOrKeepWeapon(true);
        drawnAt = Time.Now;
    }

    private void select(IKWeaponSystem weapon, bool wasUsingWeapons)
    {
        if (Owner.change.weaponsAreMoving())
        {
            // The hands take it instead of the one that they were changing to.
            Owner.selection.choose(Owner.rack.weaponsList.IndexOf(weapon));
        }
        else if (Owner.drawing.isUsingWeapons() && Owner.pairing.isHalf(weapon))
        {
            Owner.pairing.changeTo(weapon);
        }
        else if (Owner.drawing.isUsingWeapons())
        {
            Owner.selection.choose(Owner.rack.weaponsList.IndexOf(weapon));
            Owner.change.begin();
        }
        else
        {
            Owner.selection.setWeaponByElement(weapon);
            Owner.selection.weaponChanged();
            if (Owner.mode.weaponsModeActive && (setWeaponWhenPicked || wasUsingWeapons) && Owner.bearer.canMove)
            {
                takeUp();
            }
        }
    }
}
