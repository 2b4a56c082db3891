namespace Tarnwick.Game;

/// <summary>How much of an ammunition pickup a weapon has room for. It counts as promised from now on.</summary>
internal static class ammunitionGift
{
    internal static int getPlayerWeaponAmmoAmountToPick(playerWeaponsManager? weaponsManager, string weaponName, int ammoAmuntToAdd)
    {
        if (!weaponsManager.IsAlive())
        {
            return 0;
        }

        // Of several weapons of the same name the last one counts.
        IKWeaponSystem? owned = weaponsManager.weaponsList.FindLast(weapon =>
            weapon.IsAlive() && weapon.weaponEnabled && weapon.getWeaponSystemName() == weaponName);
        if (owned?.getWeaponSystemManager() is not { } weapon || !weapon.canIncreaseRemainAmmo())
        {
            return 0;
        }

        int taken = Math.Max(Math.Min(weapon.ammoAmountToMaximumLimit(), ammoAmuntToAdd), 0);
        weapon.addAuxRemainAmmo(taken);
        return taken;
    }

    internal static int getVehicleWeaponAmmoAmountToPick(vehicleWeaponSystem? vehicleWeapons, string weaponName, int ammoAmuntToAdd)
    {
        if (!vehicleWeapons.IsAlive()
            || vehicleWeapons.weapons.FindLast(weapon => weapon.enabled && weapon.Name == weaponName) is not { } weapon
            || !vehicleWeapons.canIncreaseRemainAmmo(weapon))
        {
            return 0;
        }

        int taken = Math.Max(Math.Min(vehicleWeapons.ammoAmountToMaximumLimit(weapon), ammoAmuntToAdd), 0);
        vehicleWeapons.addAuxRemainAmmo(weapon, taken);
        return taken;
    }
}
