/*
 * Passes changes on to one weapon at a time, the one last named. The operations wrap their change
 * in a small action and give it to change, which runs it on that weapon or logs an error if none
 * is alive. Ways back read the original values that the weapon itself keeps, since nothing is
 * remembered here. Two attachments that write the same field therefore do not add up: the later
 * call wins, and taking back either one restores the original.
 */
namespace Tarnwick.Game;

/// <summary>
/// What attachments change in their weapon, and take back. The attachment names its weapon first, then raises its events, which a level
/// binds to these operations.
/// </summary>
public sealed class weaponsModifiers : ComponentPart<playerWeaponsManager>
{
    /// <summary>
    /// Stays set until another weapon is named, so events raised without naming theirs first would
    /// change the weapon of the attachment before.
    /// </summary>
    public playerWeaponSystem? currentWeaponSystemWithAttachment { get; private set; }

    /// <summary>
    /// Null is accepted; operations that follow then change nothing and log an error.
    /// </summary>
    public void setCurrentWeaponSystemWithAttachment(playerWeaponSystem? weapon) => currentWeaponSystemWithAttachment = weapon;

    public void setMagazineSize(int magazineSize) => change(weapon => weapon.setMagazineSize(magazineSize));

    /// <summary>
    /// static forbids the lambda to capture anything, so one instance can serve every call.
    /// Operations with an argument have to capture it.
    /// </summary>
    public void setOriginalMagazineSize() => change(static weapon => weapon.setOriginalMagazineSize());

    /// <summary>
    /// The way back is a call with false; no original is consulted.
    /// </summary>
    public void setSilencerState(bool state) => change(weapon => weapon.silencerActive = state);

    public void setAutomaticFireMode(bool state) => change(weapon => weapon.weaponSettings.automatic = state);

    public void setOriginalAutomaticFireMode() => change(static weapon => weapon.weaponSettings.automatic = weapon.originalAutomaticMode);

    public void setFireRate(float newFireRate) => change(weapon => weapon.weaponSettings.fireRate = newFireRate);

    public void setOriginalFireRate() => change(static weapon => weapon.weaponSettings.fireRate = weapon.originalFireRate);

    /// <summary>
    /// Sets the damage outright, replacing whatever a multiplier had made of it.
    /// </summary>
    public void setProjectileDamage(float newDamage) => change(weapon => weapon.weaponSettings.projectileDamage = newDamage);

    public void setOriginalProjectileDamage() => setProjectileDamageMultiplier(1f);

    /// <summary>
    /// Multiplies the original and not the present damage, so raising the event again changes
    /// nothing: from an original of 20, a multiplier of 1.5 gives 30 each time, where the present
    /// value would grow to 45 on the second call. It also overwrites a damage set outright.
    /// </summary>
    public void setProjectileDamageMultiplier(float multiplier) =>
        change(weapon => weapon.weaponSettings.projectileDamage = weapon.originalProjectileDamage * multiplier);

    public void setBurstModeState(bool state) => change(weapon => weapon.setBurstModeState(state));

    /// <summary>
    /// Takes the same method as the switch itself, so whatever the weapon does on a change of mode
    /// happens on the way back too.
    /// </summary>
    public void setOriginalBurstMode() => change(static weapon => weapon.setBurstModeState(weapon.orignalUseBurst));

    public void setUsingSightState(bool state) => change(weapon => weapon.usingSight = state);

    public void setSpreadState(bool state) => change(weapon => weapon.weaponSettings.useProjectileSpread = state);

    public void setOriginalSpreadState() => change(static weapon => weapon.weaponSettings.useProjectileSpread = weapon.originalSpreadState);

    public void setExplosiveAmmoState(bool state) => change(weapon => weapon.weaponSettings.isExplosive = state);

    public void setOriginalExplosiveAmmoState() =>
        change(static weapon => weapon.weaponSettings.isExplosive = weapon.originalIsExplosiveState);

    public void setDamageOverTimeAmmoState(bool state) => change(weapon => weapon.weaponSettings.damageTargetOverTime = state);

    public void setOriginalDamageOverTimeAmmoState() =>
        change(static weapon => weapon.weaponSettings.damageTargetOverTime = weapon.originalDamageTargetOverTimeState);

    public void setRemoveDamageOverTimeAmmoState(bool state) => change(weapon => weapon.setRemoveDamageOverTimeAmmoState(state));

    public void setOriginalRemoveDamageOverTimeAmmoState() => change(static weapon => weapon.setOriginalRemoveDamageOverTimeAmmoState());

    public void setSedateAmmoState(bool state) => change(weapon => weapon.setSedateAmmoState(state));

    public void setOriginalSedateAmmoState() => change(static weapon => weapon.setOriginalSedateAmmoState());

    public void setPushCharacterState(bool state) => change(weapon => weapon.weaponSettings.pushCharacter = state);

    public void setOriginalPushCharacterState() =>
        change(static weapon => weapon.weaponSettings.pushCharacter = weapon.originalPushCharacterState);

    /// <summary>
    /// Swaps only the reference; the weapon holds the first projectile in originalWeaponProjectile
    /// for the way back.
    /// </summary>
    public void setNewWeaponProjectile(SceneObject newProjectile) => change(weapon => weapon.weaponProjectile = newProjectile);

    public void setOriginalWeaponProjectile() => change(static weapon => weapon.weaponProjectile = weapon.originalWeaponProjectile);

    public void setProjectileWithAbilityState(bool newValue) => change(weapon => weapon.weaponSettings.projectileWithAbility = newValue);

    public void setOriginalProjectileWithAbilityValue() =>
        change(static weapon => weapon.weaponSettings.projectileWithAbility = weapon.originalProjectileWithAbilityState);

    /// <summary>
    /// No original is kept for this one here, so going back means passing the former number in
    /// again.
    /// </summary>
    public void setNumberKey(int newNumberKey) => change(weapon => weapon.setNumberKey(newNumberKey));

    /// <summary>
    /// The one gate to the weapon: the check for a living one stands here, so the operations above
    /// need none of their own. A weapon that has been destroyed since it was named is caught as
    /// well.
    /// </summary>
    private void change(Action<playerWeaponSystem> act)
    {
        if (currentWeaponSystemWithAttachment.IsAlive())
        {
            act(currentWeaponSystemWithAttachment);
        }
        else
        {
            // Logged and not thrown, so the caller carries on.
            Scene.Log.Error($"{Object.Path}: no attachment has said which weapon to change");
        }
    }
}
