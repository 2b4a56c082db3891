/*
 * Hands out ammunition and replaces a weapon that has run dry. Ammunition goes to a weapon by
 * name, to what is in the hands, or to all owned weapons, and updateAmmo follows once the amounts
 * are in. The questions by name go through findOwned, so they answer with a default for a weapon
 * that isn't enabled. For the replacement, a weapon linked to a mate counts as loaded if either of
 * the two has ammunition.
 */
namespace Tarnwick.Game;

/// <summary>Ammunition that the character finds, and weapons that run out of it.</summary>
public sealed class weaponsAmmunition : ComponentPart<playerWeaponsManager>
{
    /// <summary>An empty weapon makes way for one that isn't.</summary>
    public bool changeToNextWeaponIfAmmoEmpty;

    /// <summary>
    /// Doesn't read changeToNextWeaponIfAmmoEmpty, so a caller has to check that itself. Nothing
    /// happens with a pair, during a change or with empty hands.
    /// </summary>
    public void changeToNextWeaponWithAmmo()
    {
        if (Owner.usingDualWeapon || Owner.weaponsAreMoving() || Owner.currentIKWeapon is not { } empty)
        {
            return;
        }

        // The search starts at the key of the empty weapon and steps forward. A negative index
        // means that no other weapon qualifies, and the empty one stays.
        int index = Owner.slots.findNeighbour(empty.getWeaponSystemKeyNumber(), 1, weapon => weapon != empty && (hasAmmo(weapon) || hasAmmo(mateOf(weapon))));
        if (index < 0)
        {
            return;
        }

        IKWeaponSystem next = Owner.weaponsList[index];
        string change = mateOf(next) is { } mate
            ? $"dual weapon {next.getWeaponSystemName()} and {mate.getWeaponSystemName()}"
            : $"weapon {next.getWeaponSystemName()}";
        Scene.Log.Info($"Ammo of the weapon {empty.getWeaponSystemName()} is over. Changing to {change}");
        // Choosing comes first, because checkIfChangeWeapon takes no weapon and works on the
        // chosen one.
        Owner.selection.choose(index);
        Owner.checkIfChangeWeapon(false);
    }

    public bool hasAmmoLimit(string weaponName) => findOwned(weaponName)?.weaponSettings.useAmmoLimit ?? false;

    public bool hasMaximumAmmoAmount(string weaponName) => findOwned(weaponName)?.hasMaximumAmmoAmount() ?? false;

    /// <summary>-1 if no such weapon is owned.</summary>
    public int getAmmoAmountToMaximumLimit(string weaponName) => findOwned(weaponName)?.ammoAmountToMaximumLimit() ?? -1;

    /// <summary>Also for weapons that aren't owned yet.</summary>
    public void AddAmmo(int amount, string weaponName)
    {
        if (Owner.getWeaponSystemByName(weaponName) is { } firing)
        {
            firing.getAmmo(amount);
            Owner.updateAmmo();
        }
    }

    public void addAmmoToCurrentWeapon(float amount)
    {
        // Each half of a pair gets the full amount, not a share. Fractions are cut off: 7.9 gives
        // 7 to both, and 0.5 gives 0.
        if (Owner.usingDualWeapon)
        {
            Owner.currentRightWeaponSystem.OrNull()?.getAmmo((int)amount);
            Owner.currentLeftWeaponSystem.OrNull()?.getAmmo((int)amount);
        }
        else
        {
            Owner.currentWeaponSystem.OrNull()?.getAmmo((int)amount);
        }

        Owner.updateAmmo();
    }

    public void addAmmoForAllWeapons(float amount)
    {
        foreach (IKWeaponSystem weapon in Owner.weaponsList)
        {
            if (weaponsRack.isOwned(weapon))
            {
                weapon.getWeaponSystemManager()?.getAmmo((int)amount);
            }
        }

        Owner.updateAmmo();
    }

    public void setKillInOneShootToAllWeaponsState(bool state)
    {
        // Covers weapons that aren't owned too, so one that is found later already has the
        // setting.
        foreach (IKWeaponSystem weapon in Owner.weaponsList)
        {
            if (weapon.OrNull()?.getWeaponSystemManager() is { } firing)
            {
                firing.weaponSettings.killInOneShot = state;
            }
        }
    }

    /// <summary>
    /// A missing weapon counts as empty, which lets the result of mateOf be passed in unchecked.
    /// </summary>
    private static bool hasAmmo(IKWeaponSystem? weapon) => weapon.OrNull()?.getWeaponSystemManager()?.hasAnyAmmo() ?? false;

    private IKWeaponSystem? mateOf(IKWeaponSystem weapon) =>
        weapon.isWeaponConfiguredAsDualWepaon() ? Owner.getIKWeaponSystem(weapon.getLinkedDualWeaponName()) : null;

    private playerWeaponSystem? findOwned(string weaponName) =>
        Owner.getIKWeaponSystem(weaponName) is { } weapon && weapon.isWeaponEnabled() ? weapon.getWeaponSystemManager() : null;
}
