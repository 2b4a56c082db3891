/*
 * Works out in reserve how many rounds a finder can take, and adds them to his weapons later in
 * give. A 0 from reserve leaves the pickup where it is, with a message to a player where the
 * weapon isn't his or is full. What wasn't taken is counted by countRest.
 */
namespace Tarnwick.Game;

/// <summary>Rounds for one weapon, which the finder must own.</summary>
internal sealed class ammoPickup : pickupKind
{
    public override int reserve(pickUpObject pickup, SceneObject finder)
    {
        string weapon = pickup.secondaryString;
        if (pickup.found.isVehicle)
        {
            return applyDamage.getVehicleWeaponAmmoAmountToPick(finder.GetInChildren<vehicleWeaponSystem>(), weapon, pickup.total);
        }

        if (finder.Get<playerWeaponsManager>() is not { } weapons)
        {
            return 0;
        }

        if (!weapons.checkIfWeaponIsAvailable(weapon))
        {
            // Rounds for a weapon that isn't available are still taken whole if hasMountedFor
            // knows it.
            if (weapons.ammunition.hasMountedFor(weapon))
            {
                return pickup.total;
            }

            decline(pickup, finder, static notice => notice.cantPickAttachmentMessage);
            return 0;
        }

        if (!weapons.hasAmmoLimit(weapon) || weapons.ammunition.hasMountedFor(weapon))
        {
            return pickup.total;
        }

        if (weapons.hasMaximumAmmoAmount(weapon))
        {
            decline(pickup, finder, static notice => notice.fullAmmoMessage);
            return 0;
        }

        // Only an available weapon with a limit that isn't reached yet comes this far.
        return applyDamage.getPlayerWeaponAmmoAmountToPick(weapons, weapon, pickup.total);
    }

    public override bool give(pickUpObject pickup, SceneObject finder, int taken)
    {
        finder.Get<playerWeaponsManager>()?.AddAmmo(taken, pickup.secondaryString);
        finder.Get<vehicleHUDManager>()?.getAmmo(pickup.secondaryString, taken);
        return true;
    }

    public override string describe(pickUpObject pickup, int taken) => $"Ammo {pickup.secondaryString} x {taken}";

    /// <summary>
    /// Counts rounds, not units: 3 units of 10 are 30, and 12 taken leave 18. pickUpObject.keep
    /// then switches units off, so 18 isn't multiplied again.
    /// </summary>
    public override int countRest(pickUpObject pickup, int taken) => pickup.total - taken;
}
