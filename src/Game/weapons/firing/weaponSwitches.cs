namespace Tarnwick.Game;

/// <summary>What attachments and events change for a while, and what it was at the start. The next shot follows.</summary>
public sealed class weaponSwitches : ComponentPart<playerWeaponSystem>
{
    private bool originalRemoveDamageTargetOverTimeState;
    private bool originalSedateCharactersState;
    private int originalNumberKey = -1;

    [NotLevelData] public bool usingSight;

    public bool originalAutomaticMode { get; private set; }

    public float originalFireRate { get; private set; }

    public float originalProjectileDamage { get; private set; }

    public bool orignalUseBurst { get; private set; }

    public bool originalSpreadState { get; private set; }

    public bool originalIsExplosiveState { get; private set; }

    public bool originalDamageTargetOverTimeState { get; private set; }

    public bool originalPushCharacterState { get; private set; }

    public bool originalProjectileWithAbilityState { get; private set; }

    public SceneObject? originalWeaponProjectile { get; private set; }

    private playerWeaponSystem.weaponInfo settings => Owner.weaponSettings;

    public int getWeaponNumberKey() => settings.numberKey;

    public void setNumberKey(int newNumberKey)
    {
        originalNumberKey = originalNumberKey < 0 ? settings.numberKey : originalNumberKey;
        settings.numberKey = newNumberKey;
    }

    public bool isUsingSight() => usingSight;

    public void setUsingSightState(bool state) => usingSight = state;

    public void setAutomaticFireMode(bool state) => settings.automatic = state;

    public void setOriginalAutomaticFireMode() => settings.automatic = originalAutomaticMode;

    public void setFireRate(float newFireRate) => settings.fireRate = newFireRate;

    public void setOriginalFireRate() => settings.fireRate = originalFireRate;

    public void setProjectileDamage(float newDamage) => settings.projectileDamage = newDamage;

    public void setProjectileDamageMultiplier(float multiplier) => settings.projectileDamage = originalProjectileDamage * multiplier;

    public void setOriginalProjectileDamage() => settings.projectileDamage = originalProjectileDamage;

    /// <summary>Only automatic weapons fire bursts.</summary>
    public void setBurstModeState(bool state)
    {
        settings.useBurst = state;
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
        resetAmmoState(state);
    }

    public void setOriginalRemoveDamageOverTimeAmmoState() => setRemoveDamageOverTimeAmmoState(originalRemoveDamageTargetOverTimeState);

    public void setSedateAmmoState(bool state)
    {
        settings.sedateCharacters = state;
        resetAmmoState(state);
    }

    public void setOriginalSedateAmmoState() => setSedateAmmoState(originalSedateCharactersState);

    public void setPushCharacterState(bool state) => settings.pushCharacter = state;

    public void setOriginalPushCharacterState() => settings.pushCharacter = originalPushCharacterState;

    public void setNewWeaponProjectile(SceneObject newProjectile) => Owner.weaponProjectile = newProjectile;

    public void setOriginalWeaponProjectile() => Owner.weaponProjectile = originalWeaponProjectile;

    public void setProjectileWithAbilityState(bool newValue) => settings.projectileWithAbility = newValue;

    public void setOriginalProjectileWithAbilityValue() => settings.projectileWithAbility = originalProjectileWithAbilityState;

    internal void remember()
    {
        originalAutomaticMode = settings.automatic;
        originalFireRate = settings.fireRate;
        originalProjectileDamage = settings.projectileDamage;
        orignalUseBurst = settings.useBurst;
        originalSpreadState = settings.useProjectileSpread;
        originalIsExplosiveState = settings.isExplosive;
        originalDamageTargetOverTimeState = settings.damageTargetOverTime;
        originalRemoveDamageTargetOverTimeState = settings.removeDamageOverTimeState;
        originalSedateCharactersState = settings.sedateCharacters;
        originalPushCharacterState = settings.pushCharacter;
        originalProjectileWithAbilityState = settings.projectileWithAbility;
        originalWeaponProjectile = Owner.weaponProjectile;
    }

    /// <summary>Ammunition that heals or puts to sleep does no harm.</summary>
    private void resetAmmoState(bool isHarmless)
    {
        settings.projectileDamage = isHarmless ? 0f : originalProjectileDamage;
        settings.isExplosive = !isHarmless && originalIsExplosiveState;
        settings.damageTargetOverTime = !isHarmless && originalDamageTargetOverTimeState;
    }
}
