namespace Tarnwick.Game;

/// <summary>
/// Fire, acid, a healing pool, a fuel pad: gives or takes at fixed rates while somebody stands in the trigger. It works on one at a time, the
/// last who came; when that one leaves, on whoever still stands there.
/// </summary>
public sealed class damageOrHealTrigger : Zone<Transform>
{
    public bool useWithPlayer;
    public bool useWithVehicles;
    public bool useWithCharacters;

    /// <summary>Vehicles and AI characters count only with one of these tags.</summary>
    public List<string> tagToAffectList = [];
    public bool addAmountEnabled;
    public bool removeAmountEnabled;
    public bool canHeal;

    /// <summary>Seconds from one step to the next.</summary>
    public float healRate;
    public float healtAmount;
    public bool canRefillEnergy;
    public float energyRate;
    public float energyAmount;
    public bool canRefillFuel;
    public float fuelRate;
    public float fuelAmount;

    /// <summary>One step gives or takes everything.</summary>
    public bool applyValueAtOnce;

    public SceneObject? objectWithHealth { get; private set; }

    public bool objectInside { get; private set; }

    public double lastTime { get; private set; }

    /// <summary>Works on that object as if it had come in.</summary>
    public void changeTriggerState(bool inside, SceneObject? obj, double time)
    {
        objectInside = inside;
        objectWithHealth = obj;
        lastTime = time;
    }

    public bool isInTagToAffectList(SceneObject objectToCheck) => tagToAffectList.Contains(objectToCheck.Tag);

    /// <summary>Who lies is felt by his limbs.</summary>
    protected override Transform? Identify(Collider other)
    {
        SceneObject who = applyDamage.getCharacterOrVehicle(other.Object) ?? other.Body?.Object ?? other.Object;
        if (applyDamage.checkIfDead(who))
        {
            return null;
        }

        bool counts = who.Tag == "Player" && useWithPlayer
            ? who.Get<playerController>()?.driving != true
            : isInTagToAffectList(who)
                && ((useWithVehicles && who.Get<vehicleHUDManager>() != null) || (useWithCharacters && who.Get<AINavMesh>() != null));
        return counts ? who.Transform : null;
    }

    protected override void OnEntered(Transform who) => changeTriggerState(true, who.Object, Time.Now);

    protected override void OnLeft(Transform who)
    {
        if (who.Object == objectWithHealth)
        {
            changeTriggerState(!Inside.IsEmpty, Inside.IsEmpty ? null : Inside[^1].Object, Time.Now);
        }
    }

    protected override void OnFrame()
    {
        if (objectInside && objectWithHealth is { } target && target.IsAlive() && ((addAmountEnabled && !give(target)) || (removeAmountEnabled && !take(target))))
        {
            changeTriggerState(false, null, 0f);
        }
    }

    /// <summary>False once there is nothing more to do.</summary>
    private bool give(SceneObject target)
    {
        if (isDue(canHeal, healRate))
        {
            if (applyDamage.checkIfMaxHealth(target))
            {
                return false;
            }

            applyDamage.setHeal(applyValueAtOnce ? applyDamage.getMaxHealthAmount(target) : healtAmount, target);
            lastTime = Time.Now;
        }

        if (isDue(canRefillFuel, fuelRate))
        {
            if (applyDamage.checkIfMaxFuel(target))
            {
                return false;
            }

            applyDamage.setFuel(applyValueAtOnce ? applyDamage.getMaxFuelAmount(target) : fuelAmount, target);
            lastTime = Time.Now;
        }

        if (isDue(canRefillEnergy, energyRate))
        {
            if (applyDamage.checkIfMaxEnergy(target))
            {
                return false;
            }

            applyDamage.setEnergy(applyValueAtOnce ? applyDamage.getMaxEnergyAmount(target) : energyAmount, target);
            lastTime = Time.Now;
        }

        return true;
    }

    /// <inheritdoc cref="give"/>
    private bool take(SceneObject target)
    {
        if (isDue(canHeal, healRate))
        {
            float amount = applyValueAtOnce ? applyDamage.getCurrentHealthAmount(target) : healtAmount;
            applyDamage.checkHealth(
                Object, target, amount, Vector3.Zero, target.Transform.Position + target.Transform.Up, Object, damageConstant: true,
                searchClosestWeakSpot: true);
            lastTime = Time.Now;
            if (applyDamage.checkIfDead(target))
            {
                return false;
            }
        }

        if (isDue(canRefillFuel, fuelRate))
        {
            if (applyDamage.getCurrentFuelAmount(target) <= 0f)
            {
                return false;
            }

            applyDamage.removeFuel(applyValueAtOnce ? applyDamage.getMaxFuelAmount(target) : fuelAmount, target);
            lastTime = Time.Now;
        }

        if (isDue(canRefillEnergy, energyRate))
        {
            if (applyDamage.getCurrentEnergyAmount(target) <= 0f)
            {
                return false;
            }

            applyDamage.removeEnergy(applyValueAtOnce ? applyDamage.getMaxEnergyAmount(target) : energyAmount, target);
            lastTime = Time.Now;
        }

        return true;
    }

    private bool isDue(bool works, float rate) => works && Time.Now > lastTime + rate;
}
