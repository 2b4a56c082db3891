/*
 * Hands out rounds to weapons by name, to those in the hands or to all owned ones, and changes to
 * another weapon when the present one has run dry. Questions about a weapon by name go through
 * findOwned and see only enabled weapons, while AddAmmo also reaches others on the rack. Methods
 * that add rounds refresh the display afterwards, as it shows the new amount only then.
 */
namespace Tarnwick.Game;

/// <summary>Ammunition that the character finds, and weapons that run out of it.</summary>
public sealed class weaponsAmmunition : ComponentPart<playerWeaponsManager>
{
    /// <summary>An empty weapon makes way for one that isn't.</summary>
    public bool changeToNextWeaponIfAmmoEmpty;

    /// <summary>
    /// Does nothing for a pair, during a change or with nothing held. Otherwise it looks onward
    /// from the empty weapon for the next one that has rounds itself or whose mate has some, and
    /// chooses it along with its mate.
    /// </summary>
    [ActsOnce]
    public void changeToNextWeaponWithAmmo()
    {
        if (Owner.pairing.usingDualWeapon || Owner.hands.changingWeapon || Owner.hands.held.leading is not { } empty)
        {
            return;
        }

        // The empty weapon is ruled out by name of the object, not by its ammunition: its mate may
        // still have rounds and would make it a match for itself.
        int index = Owner.slots.findNeighbour(empty, 1, weapon => weapon != empty && (hasAmmo(weapon) || hasAmmo(mateOf(weapon))));
        if (index < 0)
        {
            return;
        }

        IKWeaponSystem next = Owner.rack.weaponsList[index];
        string change = mateOf(next) is { } mate
            ? $"dual weapon {next.getWeaponSystemName()} and {mate.getWeaponSystemName()}"
            : $"weapon {next.getWeaponSystemName()}";
        Scene.Log.Detail($"Ammo of the weapon {empty.getWeaponSystemName()} is over. Changing to {change}");
        Owner.hands.choose(Owner.pairing.withMate(next));
    }

    /// <summary>
    /// False can mean two things: the weapon has no limit, or no such weapon is owned.
    /// </summary>
    public bool hasAmmoLimit(string weaponName) => findOwned(weaponName)?.weaponSettings.useAmmoLimit ?? false;

    public bool hasMaximumAmmoAmount(string weaponName) => findOwned(weaponName)?.hasMaximumAmmoAmount() ?? false;

    /// <summary>-1 if no such weapon is owned.</summary>
    public int getAmmoAmountToMaximumLimit(string weaponName) => findOwned(weaponName)?.ammoAmountToMaximumLimit() ?? -1;

    /// <summary>Also for weapons that aren't owned yet.</summary>
    public void AddAmmo(int amount, string weaponName)
    {
        if (Owner.rack.getWeaponSystemByName(weaponName) is { } firing)
        {
            firing.getAmmo(amount);
            Owner.display.updateAmmo();
        }

        // Each mounted weapon gets the full amount too, it isn't shared out: 30 rounds give 30 to
        // the named weapon and 30 to each match.
        foreach (weaponSystem mounted in findMounted(weaponName))
        {
            mounted.getAmmo(amount);
        }
    }

    /// <summary>Something below a barrel takes the same rounds.</summary>
    internal bool hasMountedFor(string weaponName) => findMounted(weaponName).Count > 0;

    /// <summary>
    /// Both weapons of a pair get the whole amount. The cast cuts off fractions, so 7.9 adds 7 and
    /// 0.9 adds nothing.
    /// </summary>
    [ActsOnce]
    public void addAmmoToCurrentWeapon(float amount)
    {
        foreach (IKWeaponSystem weapon in Owner.hands.held)
        {
            weapon.getWeaponSystemManager()?.getAmmo((int)amount);
        }

        Owner.display.updateAmmo();
    }

    [ActsOnce]
    public void addAmmoForAllWeapons(float amount)
    {
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            if (weaponsRack.isOwned(weapon))
            {
                weapon.getWeaponSystemManager()?.getAmmo((int)amount);
            }
        }

        Owner.display.updateAmmo();
    }

    /// <summary>
    /// Reaches weapons that aren't owned as well, so one picked up later already has the setting.
    /// </summary>
    public void setKillInOneShootToAllWeaponsState(bool state)
    {
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList)
        {
            if (weapon.OrNull()?.getWeaponSystemManager() is { } firing)
            {
                firing.weaponSettings.killInOneShot = state;
            }
        }
    }

    /// <summary>
    /// Searches owned weapons only, and on them only enabled attachments that are alive and carry a
    /// weaponSystem; OfType drops the nulls of the others. A name of no length finds nothing, or it
    /// would match mounted weapons that share with none.
    /// </summary>
    private List<weaponSystem> findMounted(string ammoName)
    {
        List<weaponSystem> found = [];
        foreach (IKWeaponSystem weapon in Owner.rack.weaponsList.Where(weaponsRack.isOwned))
        {
            foreach (weaponAttachmentSystem.attachmentPlace place in weapon.getWeaponAttachmentSystem()?.attachmentInfoList ?? [])
            {
                found.AddRange(place.attachmentPlaceInfoList.Where(static info => info.attachmentEnabled)
                    .Select(static info => info.attachmentGameObject.OrNull()?.Get<weaponSystem>()).OfType<weaponSystem>()
                    .Where(mounted => mounted.sharesAmmoWith == ammoName && ammoName.Length > 0));
            }
        }

        return found;
    }

    private static bool hasAmmo(IKWeaponSystem? weapon) => weapon.OrNull()?.getWeaponSystemManager()?.hasAnyAmmo() ?? false;

    /// <summary>
    /// Null unless the weapon is configured as one of a pair; then the mate is looked up on the
    /// rack by its linked name.
    /// </summary>
    private IKWeaponSystem? mateOf(IKWeaponSystem weapon) =>
        weapon.weaponConfiguredAsDualWepaon ? Owner.rack.getIKWeaponSystem(weapon.linkedDualWeaponName) : null;

    private playerWeaponSystem? findOwned(string weaponName) =>
        Owner.rack.getIKWeaponSystem(weaponName) is { } weapon && weapon.weaponEnabled ? weapon.getWeaponSystemManager() : null;
}
