namespace Tarnwick.Game;

/// <summary>The rounds of a mounted weapon, for pickups, events and the screen.</summary>
[ActsOnce]
public sealed class secondMagazine : ComponentPart<weaponSystem>
{
    private playerWeaponSystem? gun => Owner.gun;

    /// <summary>It lies in the bag, with rounds that were found for it.</summary>
    internal bool waitsWithRounds { get; set; }

    /// <summary>Once in so many seconds; later reloads take their usual time.</summary>
    public void reloadWeapon(float waitTimeAmount) => gun.OrNull()?.reload.reloadWithin(waitTimeAmount);

    public void manualReload() => gun.OrNull()?.manualReload();

    public int getWeaponClipSize() => Owner.weaponSettings.clipSize;

    public bool remainAmmoInClip() => getWeaponClipSize() > 0;

    public bool hasAnyAmmo() => remainAmmoInClip() || Owner.weaponSettings.remainAmmo > 0 || Owner.weaponSettings.infiniteAmmo;

    public bool canIncreaseRemainAmmo() => gun.OrNull()?.canIncreaseRemainAmmo() ?? false;

    public bool hasMaximumAmmoAmount() => gun.OrNull()?.hasMaximumAmmoAmount() ?? false;

    public bool hasAmmoLimit() => Owner.weaponSettings.useAmmoLimit;

    public int ammoAmountToMaximumLimit() => gun.OrNull()?.ammoAmountToMaximumLimit() ?? 0;

    public void getAmmo(int amount)
    {
        if (gun.IsAlive())
        {
            gun.getAmmo(amount);
        }
        else
        {
            // It lies in the bag until somebody mounts it. In a loaded game it has what was found before.
            savedProgress.restore(Owner);
            waitsWithRounds = true;
            Owner.weaponSettings.remainAmmo += amount;
        }
    }

    public void getAndUpdateAmmo(int amount) => gun.OrNull()?.getAndUpdateAmmo(amount);

    public void addAuxRemainAmmo(int amount) => gun.OrNull()?.addAuxRemainAmmo(amount);

    public void useAmmo() => gun.OrNull()?.useAmmo();

    public void useAmmo(int amount) => gun.OrNull()?.useAmmo(amount);

    public void checkRemainAmmo() => gun.OrNull()?.checkRemainAmmo();

    public string getCurrentAmmoText() => gun.OrNull()?.getCurrentAmmoText() ?? "";
}
