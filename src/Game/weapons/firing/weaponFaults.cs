/*
 * Looks for the first fault in the weapon's settings and logs it. isBroken() checks anew on each
 * call, so its answer follows the settings as they change.
 */
namespace Tarnwick.Game;

/// <summary>A weapon that can't work says why, once, and stays quiet.</summary>
public sealed class weaponFaults : ComponentPart<playerWeaponSystem>
{
    private string? told;

    internal bool isBroken()
    {
        string? fault = find(Owner.weaponSettings);
        if (fault != null && fault != told)
        {
            Scene.Log.Error($"{Object.Path}: the weapon \"{Owner.weaponSettings.Name}\" can't fire, {fault}");
        }

        // Kept when the fault goes away, so the same one coming back isn't logged again, while a
        // different one is.
        told = fault ?? told;
        return fault != null;
    }

    private string? find(playerWeaponSystem.weaponInfo settings)
    {
        // The negation makes NaN count as a fault too.
        if (!(settings.fireRate >= 0f))
        {
            return $"its fireRate is {settings.fireRate}";
        }

        // An ability weapon without muzzles passes here, before its clip and projectile are
        // checked.
        if (settings.weaponWithAbility && settings.projectilePosition.Count == 0)
        {
            return null;
        }

        if (settings.projectilePosition.Count == 0 || !settings.projectilePosition.TrueForAll(static muzzle => muzzle.IsAlive()))
        {
            return "it has no muzzle: name one in projectilePosition";
        }

        if (settings.weaponUsesAmmo && settings.ammoPerClip < 1)
        {
            return "its clip holds nothing: give it a clipSize";
        }

        return settings.projectilesPerShoot > 0 && !Owner.weaponProjectile.IsAlive() ? "it has no weaponProjectile" : null;
    }
}
