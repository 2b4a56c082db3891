namespace Tarnwick.Game;

/// <summary>What a lamp or beam on a weapon lives on: some rounds of the magazine, again and again.</summary>
internal sealed class magazineEnergy
{
    private double lastTimeUsed;

    /// <summary>Takes the rounds that are due. False if the magazine is empty then, or is being changed.</summary>
    public bool lasts(playerWeaponSystem weapon, float rate, int amount)
    {
        double now = weapon.Scene.Time.Now;
        if (now <= lastTimeUsed + rate)
        {
            return true;
        }

        if (isReady(weapon))
        {
            lastTimeUsed = now;
            weapon.useAmmo(amount);
        }

        return isReady(weapon);
    }

    /// <summary>After a reload, with the weapon in the hands.</summary>
    public static bool isBack(playerWeaponSystem weapon) => weapon.carryingWeapon() && isReady(weapon);

    private static bool isReady(playerWeaponSystem weapon) => weapon.remainAmmoInClip() && !weapon.reloading;
}
