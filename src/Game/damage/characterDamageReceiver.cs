namespace Tarnwick.Game;

/// <summary>
/// On a collider of a character: what hits it, hits the character, harder or softer. The character's <see cref="health"/> binds all
/// receivers below it in its first frame; one that is added later must be bound by whoever adds it.
/// </summary>
public sealed class characterDamageReceiver : Component, IDamageable, IHealthPickupTarget
{
    public float damageMultiplier = 1f;

    /// <summary>The character's topmost object.</summary>
    public SceneObject? character;
    public health? healthManager;

    public void setCharacter(SceneObject? characterGameObject)
    {
        character = characterGameObject;
        healthManager = characterGameObject.OrNull()?.Get<health>();
    }

    public void setDamage(
        float amount, Vector3 fromDirection, Vector3 damagePos, SceneObject? bulletOwner, SceneObject? projectile, bool damageConstant,
        bool searchClosestWeakSpot) =>
        healthManager.OrNull()?.setDamage(
            amount * damageMultiplier, fromDirection, damagePos, bulletOwner, projectile, damageConstant, searchClosestWeakSpot);

    [ActsOnce]
    public void setHeal(float amount) => healthManager.OrNull()?.getHealth(amount);

    /// <summary>Takes everything, whatever the multiplier.</summary>
    public void killCharacter(SceneObject? projectile, Vector3 direction, Vector3 position, SceneObject? attacker, bool damageConstant) =>
        healthManager.OrNull()?.killCharacter(direction, position, attacker, projectile, damageConstant);

    public float getCurrentHealthAmount() => healthManager.OrNull()?.healthAmount ?? 0f;

    public float getMaxHealthAmount() => healthManager.OrNull()?.maxhealthAmount ?? 0f;

    public float getAuxHealthAmount() => healthManager.OrNull()?.auxHealthAmount ?? 0f;

    [ActsOnce]
    public void addAuxHealthAmount(float amount) => healthManager.OrNull()?.addAuxHealthAmount(amount);

    public float getHealthAmountToLimit() => healthManager.OrNull()?.getHealthAmountToLimit() ?? 0f;

    public bool isCharacterDead() => healthManager.OrNull()?.dead ?? false;

    /// <summary>The kind of surface that shots find here.</summary>
    public int getDecalImpactIndex() => healthManager.OrNull()?.impactDecalIndex ?? -1;

    public void setDamageTargetOverTimeState(
        float damageOverTimeDelay, float damageOverTimeDuration,
        float damageOverTimeAmount, float damageOverTimeRate, bool damageOverTimeToDeath) =>
        healthManager.OrNull()?.setDamageTargetOverTimeState(
            damageOverTimeDelay, damageOverTimeDuration, damageOverTimeAmount, damageOverTimeRate, damageOverTimeToDeath);

    public void removeDamagetTargetOverTimeState() => healthManager.OrNull()?.stopDamageOverTime();

    public void sedateCharacter(
        Vector3 position, float sedateDelay, bool useWeakSpotToReduceDelay, bool sedateUntilReceiveDamage, float sedateDuration) =>
        healthManager.OrNull()?.sedateCharacter(position, sedateDelay, useWeakSpotToReduceDelay, sedateUntilReceiveDamage, sedateDuration);

    public health? getHealthManager() => healthManager.OrNull();

    void IDamageable.heal(float amount) => setHeal(amount);

    void IDamageable.endDamageOverTime() => removeDamagetTargetOverTimeState();

    /// <summary>A body that falls hurts itself, if its health says so.</summary>
    protected override void OnCollisionEnter(Collision collision)
    {
        if (healthManager.IsAlive() && !healthManager.dead && healthManager.canRagdollReceiveDamageOnImpact())
        {
            healthManager.setImpactReceivedInfo(collision.RelativeVelocity, collision.Collider);
        }
    }
}
