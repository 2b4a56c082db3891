/*
 * Spends rounds, starts reloads and reports the count to the display. A reload may be asked for by
 * hand, by a clip that runs empty, by a pull on an empty weapon or by new ammunition, but each
 * goes through reload. That admits a weapon to the loading set and starts a routine, which waits,
 * takes it out again and fills the clip. The display hears only of the current weapon.
 */
namespace Tarnwick.Game;

/// <summary>Rounds in the clips and in reserve. Each weapon reloads for itself, also while another one is at hand.</summary>
public sealed class vehicleMagazine : ComponentPart<vehicleWeaponSystem>
{
    private readonly HashSet<vehicleWeaponSystem.vehicleWeapons> loading = [];
    /// <summary>
    /// So that the first click sounds at once, whatever the clock shows.
    /// </summary>
    private double clickedAt = double.NegativeInfinity;

    /// <summary>The click of an empty weapon.</summary>
    public AudioClip? outOfAmmo;

    public bool reloading => Owner.choice.currentWeapon is { } weapon && loading.Contains(weapon);

    /// <summary>Whoever has a moment fills up before the next fight.</summary>
    public void inputReloadWeapon()
    {
        if (Owner.weaponsActivate && !Owner.isBusy && Owner.choice.currentWeapon is { } weapon && !weapon.ammunition.isClipFull)
        {
            reload(weapon);
        }
    }

    public bool checkIfWeaponIsAvailable(string weaponName) => find(weaponName) != null;

    public bool hasAmmoLimit(string weaponName) => find(weaponName) is { useAmmoLimit: true };

    public bool hasMaximumAmmoAmount(string weaponName) => find(weaponName) is { } weapon && hasMaximumAmmoAmount(weapon);

    public bool hasMaximumAmmoAmount(vehicleWeaponSystem.vehicleWeapons weapon) => weapon.ammunition.isFull;

    public bool canIncreaseRemainAmmo(vehicleWeaponSystem.vehicleWeapons weapon) => weapon.ammunition.room > 0;

    public int ammoAmountToMaximumLimit(vehicleWeaponSystem.vehicleWeapons weapon) => weapon.ammunition.room;

    public void addAuxRemainAmmo(vehicleWeaponSystem.vehicleWeapons weapon, int amount) => weapon.auxRemainAmmo += amount;

    /// <summary>Ammunition for the weapon of that name. One that had none at all loads itself.</summary>
    public void getAmmo(string ammoName, int amount)
    {
        // Unlike find, this also takes a weapon that isn't enabled, so rounds can be gathered for
        // it beforehand.
        if (Owner.weapons.Find(weapon => weapon.Name == ammoName) is not { } weapon)
        {
            return;
        }

        if (weapon.ammunition.add(amount))
        {
            reload(weapon);
        }

        show(weapon);
    }

    internal void use(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        weapon.ammunition.use(1);
        // The last round itself starts the reload, without another pull of the trigger.
        if (weapon.ammunition.isEmpty && weapon.autoReloadWhenClipEmpty)
        {
            reload(weapon);
        }

        show(weapon);
    }

    /// <summary>The trigger of an empty weapon was pulled.</summary>
    internal void tellEmpty(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        if (weapon.autoReloadWhenClipEmpty)
        {
            reload(weapon);
        }

        // Asked after the reload above, so a weapon that has just begun to load stays silent. With
        // a fireRate of 0.05 clicks are still more than 0.2 seconds apart.
        if (!loading.Contains(weapon) && Time.Now > clickedAt + MathF.Max(weapon.fireRate, 0.2f))
        {
            clickedAt = Time.Now;
            Owner.weaponsEffectsSource.OrNull()?.PlayOnce(outOfAmmo);
        }
    }

    internal void show(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        if (weapon == Owner.choice.currentWeapon)
        {
            Owner.hudManager?.useAmmo(weapon.clipSize, weapon.ammunition.reserveWords);
        }
    }

    private vehicleWeaponSystem.vehicleWeapons? find(string name) => Owner.weapons.Find(weapon => weapon.enabled && weapon.Name == name);

    private void reload(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        // The reserve is checked first: a weapon added without one would stay in the set, as no
        // routine would take it out. Add is false for one that is already loading.
        if (weapon.ammunition.hasReserve && loading.Add(weapon))
        {
            StartRoutine(fillLater(weapon));
        }
    }

    private IEnumerator<Wait> fillLater(vehicleWeaponSystem.vehicleWeapons weapon)
    {
        Owner.weaponsEffectsSource.OrNull()?.PlayOnce(weapon.reloadSoundEffect);
        try
        {
            yield return Wait.Seconds(weapon.reloadTime);
        }
        finally
        {
            // Also runs if the routine is disposed while waiting; otherwise the weapon could never
            // reload again. The refill stays outside, so a wait cut short gives no rounds.
            loading.Remove(weapon);
        }

        weapon.ammunition.refill();
        show(weapon);
    }
}
