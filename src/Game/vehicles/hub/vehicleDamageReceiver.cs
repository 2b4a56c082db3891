/*
 * Passes damage, healing, boost and fuel calls made on one collider to the vehicle's hub, which
 * holds the amounts. Only direct hits are changed on the way, by this collider's multiplier.
 * setVehicle links the part to its hub; without one, actions do nothing and queries return fixed
 * fallbacks.
 */
namespace Tarnwick.Game;

/// <summary>On a collider of a vehicle: what hits it, hits the vehicle.</summary>
public sealed class vehicleDamageReceiver : Component, IDamageable, IEnergyUser
{
    public float damageMultiplier = 1f;

    /// <summary>The vehicle's topmost object.</summary>
    public SceneObject? vehicle;
    [Partner] public vehicleHUDManager? hudManager { get => field.OrNull(); set; }

    private vehicleHUDManager? hub => hudManager;

    public void setVehicle(SceneObject vehicleGameObject)
    {
        vehicle = vehicleGameObject;
        // Both fields change together, so that the hub belongs to the object in vehicle.
        hudManager = vehicleGameObject.Get<vehicleHUDManager>();
    }

    public vehicleHUDManager? getHUDManager() => hub;

    public void destroyVehicle() => hub.OrNull()?.destroyVehicle();

    /// <summary>
    /// Without a hub it counts as destroyed, so callers don't take it for a working vehicle.
    /// </summary>
    public bool isVehicleDestroyed() => hub.OrNull()?.destroyed ?? true;

    /// <summary>The kind of surface that shots find here.</summary>
    public int getDecalImpactIndex() => hub.OrNull()?.impactDecalIndex ?? -1;

    /// <summary>
    /// With a multiplier of 2, a hit of 15 reaches the hub as 30; the other arguments pass
    /// unchanged.
    /// </summary>
    public void setDamage(
        float amount, Vector3 fromDirection, Vector3 damagePos, SceneObject? attacker, SceneObject? projectile, bool damageConstant,
        bool searchClosestWeakSpot) =>
        hub.OrNull()?.setDamage(
            amount * damageMultiplier, fromDirection, damagePos, attacker, projectile, damageConstant, searchClosestWeakSpot);

    [ActsOnce]
    public void setHeal(float amount) => hub.OrNull()?.getHealth(amount);

    public float getCurrentHealthAmount() => hub.OrNull()?.healthAmount ?? 0f;

    public float getMaxHealthAmount() => hub.OrNull()?.maxhealthAmount ?? 0f;

    public float getAuxHealthAmount() => hub.OrNull()?.auxHealthAmount ?? 0f;

    [ActsOnce]
    public void addAuxHealthAmount(float amount) => hub.OrNull()?.addAuxHealthAmount(amount);

    /// <summary>
    /// The multiplier isn't applied here: the same amount arrives whichever collider was hit.
    /// </summary>
    public void setDamageTargetOverTimeState(
        float damageOverTimeDelay, float damageOverTimeDuration,
        float damageOverTimeAmount, float damageOverTimeRate, bool damageOverTimeToDeath) =>
        hub.OrNull()?.setDamageTargetOverTimeState(
            damageOverTimeDelay, damageOverTimeDuration, damageOverTimeAmount, damageOverTimeRate, damageOverTimeToDeath);

    public void removeDamagetTargetOverTimeState() => hub.OrNull()?.stopDamageOverTime();

    /// <summary>
    /// Hands the amount to the hub and returns nothing; to read the level, use
    /// getCurrentEnergyAmount.
    /// </summary>
    public void getEnergy(float amount) => hub.OrNull()?.getEnergy(amount);

    [ActsOnce]
    public void removeEnergy(float amount) => hub.OrNull()?.removeEnergy(amount);

    /// <summary>
    /// Energy is the vehicle's boost here, so this reads boostAmount.
    /// </summary>
    public float getCurrentEnergyAmount() => hub.OrNull()?.boostAmount ?? 0f;

    public float getMaxEnergyAmount() => hub.OrNull()?.maxBoostAmount ?? 0f;

    public float getAuxEnergyAmount() => hub.OrNull()?.auxPowerAmount ?? 0f;

    [ActsOnce]
    public void addAuxEnergyAmount(float amount) => hub.OrNull()?.addAuxEnergyAmount(amount);

    public void getFuel(float amount) => hub.OrNull()?.getFuel(amount);

    [ActsOnce]
    public void removeFuel(float amount) => hub.OrNull()?.removeFuel(amount);

    public float getCurrentFuelAmount() => hub.OrNull()?.fuelAmount ?? 0f;

    /// <summary>
    /// Gives 0 without a hub, as the current amount does, so check it before dividing by it.
    /// </summary>
    public float getMaxFuelAmount() => hub.OrNull()?.maxFuelAmount ?? 0f;

    /// <summary>
    /// Reachable only through IDamageable; it goes through setHeal, so both ways heal alike.
    /// </summary>
    void IDamageable.heal(float amount) => setHeal(amount);

    void IDamageable.endDamageOverTime() => removeDamagetTargetOverTimeState();
}
