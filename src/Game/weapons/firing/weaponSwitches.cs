/*
 * Changes the owner's live weapon settings and puts them back from a copy. remember takes that
 * copy, together with the projectile, and has to run before anything is changed or restored: until
 * then the copy holds only the defaults of a new weaponInfo. Plain setters write one live value,
 * and their setOriginal counterparts write the remembered one. Burst, healing and sedating
 * ammunition touch several settings at once, so the order of calls matters there.
 */
namespace Tarnwick.Game;

/// <summary>What attachments and events change for a while, and what it was at the start. The next shot follows.</summary>
public sealed class weaponSwitches : ComponentPart<playerWeaponSystem>
{
    private readonly playerWeaponSystem.weaponInfo original = new();

    [NotLevelData] public bool usingSight;

    public bool originalAutomaticMode => original.automatic;

    public float originalFireRate => original.fireRate;

    public float originalProjectileDamage => original.projectileDamage;

    public bool orignalUseBurst => original.useBurst;

    public bool originalSpreadState => original.useProjectileSpread;

    public bool originalIsExplosiveState => original.isExplosive;

    public bool originalDamageTargetOverTimeState => original.damageTargetOverTime;

    public bool originalPushCharacterState => original.pushCharacter;

    public bool originalProjectileWithAbilityState => original.projectileWithAbility;

    public SceneObject? originalWeaponProjectile { get; private set; }

    /// <summary>
    /// Looked up through the owner at each use, so setters write to whichever settings object it
    /// has at that moment.
    /// </summary>
    private playerWeaponSystem.weaponInfo settings => Owner.weaponSettings;

    public int getWeaponNumberKey() => settings.numberKey;

    public void setNumberKey(int newNumberKey) => settings.numberKey = newNumberKey;

    public bool isUsingSight() => usingSight;

    public void setUsingSightState(bool state) => usingSight = state;

    public void setAutomaticFireMode(bool state) => settings.automatic = state;

    public void setOriginalAutomaticFireMode() => settings.automatic = originalAutomaticMode;

    public void setFireRate(float newFireRate) => settings.fireRate = newFireRate;

    public void setOriginalFireRate() => settings.fireRate = originalFireRate;

    public void setProjectileDamage(float newDamage) => settings.projectileDamage = newDamage;

    /// <summary>
    /// Multiplies the remembered damage, not the current one, so repeated calls don't pile up: with
    /// 10 remembered, calling it twice with 2 gives 20, not 40.
    /// </summary>
    public void setProjectileDamageMultiplier(float multiplier) => settings.projectileDamage = originalProjectileDamage * multiplier;

    public void setOriginalProjectileDamage() => settings.projectileDamage = originalProjectileDamage;

    /// <summary>Only automatic weapons fire bursts.</summary>
    public void setBurstModeState(bool state)
    {
        settings.useBurst = state;
        // Switching bursts off returns to the remembered mode, which overrides an earlier
        // setAutomaticFireMode. A weapon that began automatic stays so either way.
        settings.automatic = state || originalAutomaticMode;
    }

    public void setOriginalBurstMode() => setBurstModeState(orignalUseBurst);

    public void setSpreadState(bool state) => settings.useProjectileSpread = state;

    public void setOriginalSpreadState() => settings.useProjectileSpread = originalSpreadState;

    public void setKillOneShotState(bool state) => settings.killInOneShot = state;

    public void setExplosiveAmmoState(bool state) => settings.isExplosive = state;

    public void setOriginalExplosiveAmmoState() => settings.isExplosive = originalIsExplosiveState;

    public void setDamageOverTimeAmmoState(bool state) => settings.damageTargetOverTime = state;

    public void setOriginalDamageOverTimeAmmoState() => settings.damageTargetOverTime = originalDamageTargetOverTimeState;

    public void setRemoveDamageOverTimeAmmoState(bool state)
    {
        settings.removeDamageOverTimeState = state;
        // Runs for false as well, and then brings back the remembered damage, explosive and damage
        // over time values, overwriting what other setters gave them.
        resetAmmoState(state);
    }

    /// <summary>
    /// Goes through the setter rather than writing the flag, so that damage and the effects tied to
    /// it are set to match.
    /// </summary>
    public void setOriginalRemoveDamageOverTimeAmmoState() => setRemoveDamageOverTimeAmmoState(original.removeDamageOverTimeState);

    public void setSedateAmmoState(bool state)
    {
        settings.sedateCharacters = state;
        resetAmmoState(state);
    }

    public void setOriginalSedateAmmoState() => setSedateAmmoState(original.sedateCharacters);

    public void setPushCharacterState(bool state) => settings.pushCharacter = state;

    public void setOriginalPushCharacterState() => settings.pushCharacter = originalPushCharacterState;

    public void setNewWeaponProjectile(SceneObject newProjectile) => Owner.weaponProjectile = newProjectile;

    public void setOriginalWeaponProjectile() => Owner.weaponProjectile = originalWeaponProjectile;

    public void setProjectileWithAbilityState(bool newValue) => settings.projectileWithAbility = newValue;

    public void setOriginalProjectileWithAbilityValue() => settings.projectileWithAbility = originalProjectileWithAbilityState;

    internal void remember()
    {
        original.copyFields(settings);
        // The projectile is held by the owner and not by the settings, so copying the fields
        // doesn't cover it.
        originalWeaponProjectile = Owner.weaponProjectile;
    }

    /// <summary>Ammunition that heals or puts to sleep does no harm.</summary>
    private void resetAmmoState(bool isHarmless)
    {
        // Remembered damage of 25 becomes 0 while harmless and 25 again afterwards; a multiplier
        // set in between is lost.
        settings.projectileDamage = isHarmless ? 0f : originalProjectileDamage;
        // An effect returns only if the weapon had it when remembered. Pushing, abilities and
        // killInOneShot are left as they are.
        settings.isExplosive = !isHarmless && originalIsExplosiveState;
        settings.damageTargetOverTime = !isHarmless && originalDamageTargetOverTimeState;
    }
}
