namespace Tarnwick.Game;

/// <summary>On a collider of a vehicle: what hits it, hits the vehicle.</summary>
[Outline("damage to the parts of a vehicle")]
public sealed class vehicleDamageReceiver : Component, IDamageable, IEnergyUser
{
    public float damageMultiplier = 1f;

    /// <summary>The vehicle's topmost object.</summary>
    public SceneObject? vehicle;
    public vehicleHUDManager? hudManager;

    public vehicleHUDManager? getHUDManager() => hudManager.OrNull();

    public void destroyVehicle() { }

    /// <summary>The kind of surface that shots find here.</summary>
    public int getDecalImpactIndex() => -1;

    public void setDamage(
        float amount, Vector3 fromDirection, Vector3 damagePos, SceneObject? attacker, SceneObject? projectile, bool damageConstant,
        bool searchClosestWeakSpot)
    {
    }

    public void setHeal(float amount) { }

    public float getCurrentHealthAmount() => 100f;

    public float getMaxHealthAmount() => 100f;

    public void setDamageTargetOverTimeState(
        float damageOverTimeDelay, float damageOverTimeDuration, float damageOverTimeAmount, float damageOverTimeRate, bool damageOverTimeToDeath)
    {
    }

    public void removeDamagetTargetOverTimeState() { }

    public void getEnergy(float amount) { }

    public void removeEnergy(float amount) { }

    public float getCurrentEnergyAmount() => 100f;

    public float getMaxEnergyAmount() => 100f;

    public void getFuel(float amount) { }

    public void removeFuel(float amount) { }

    public float getCurrentFuelAmount() => 100f;

    public float getMaxFuelAmount() => 100f;

    void IDamageable.heal(float amount) => setHeal(amount);

    void IDamageable.endDamageOverTime() => removeDamagetTargetOverTimeState();
}
