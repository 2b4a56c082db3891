namespace Tarnwick.Game;

/// <summary>
/// Fire, acid, a healing pool, a fuel pad, a beam that passes: gives or takes as soon as somebody is in the trigger, and then at fixed
/// rates. Each who stands there counts for himself; whoever has all that it gives, or nothing that it takes, counts again when he comes
/// back.
/// </summary>
public sealed class damageOrHealTrigger : Zone<Transform>
{
    public bool useWithPlayer;
    public bool useWithVehicles;
    public bool useWithCharacters;

    /// <summary>Vehicles and AI characters count only with one of these tags.</summary>
    [NameOf<TagName>] public List<string> tagToAffectList = [];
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

    private readonly List<target> targets = [];

    /// <summary>Left a moment ago: whoever steps out and in again gets no more than whoever stays.</summary>
    private readonly List<target> gone = [];

    /// <summary>The last of those on whom it works.</summary>
    public SceneObject? objectWithHealth => targets.FindLast(static one => !applyDamage.checkIfDead(one.thing))?.thing;

    public bool objectInside => objectWithHealth != null;

    /// <summary>Works on that object as if it had come in, or not any more; without one, on nobody.</summary>
    public void changeTriggerState(bool inside, SceneObject? obj, double time)
    {
        targets.RemoveAll(one => obj == null || one.thing == obj);
        if (inside && obj.IsAlive())
        {
            targets.Add(new target(obj, time));
        }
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

        bool counts = (who.Tag == "Player" && useWithPlayer) || (isInTagToAffectList(who)
            && ((useWithVehicles && who.Get<vehicleHUDManager>() != null) || (useWithCharacters && who.Get<AINavMesh>() != null)));
        return counts ? who.Transform : null;
    }

    protected override void OnEntered(Transform who)
    {
        target? before = gone.Find(one => one.thing == who.Object);
        changeTriggerState(true, who.Object, before?.lastTime ?? double.NegativeInfinity);
    }

    protected override void OnLeft(Transform who)
    {
        double start = Time.Now - MathF.Max(healRate, MathF.Max(fuelRate, energyRate));
        gone.RemoveAll(one => one.lastTime < start || one.thing == who.Object);
        gone.AddRange(targets.Where(one => one.lastTime >= start && one.thing == who.Object));
        changeTriggerState(false, who.Object, Time.Now);
    }

    protected override void OnFrame()
    {
        // Whoever dies of it may leave, and take others along.
        for (int i = targets.Count - 1; i >= 0; i = Math.Min(i, targets.Count) - 1)
        {
            target one = targets[i];
            if (isDriving(one.thing) || applyDamage.checkIfDead(one.thing))
            {
                // Until he gets out, nothing reaches him, and what isn't for vehicles doesn't reach that. Who gets up here burns on.
                continue;
            }

            if (!one.thing.IsAlive() || (addAmountEnabled && !give(one)) || (removeAmountEnabled && !take(one)))
            {
                targets.Remove(one);
            }
        }
    }

    /// <summary>False once there is nothing more to do.</summary>
    private bool give(target one)
    {
        SceneObject target = one.thing;
        if (isDue(one, canHeal, healRate))
        {
            if (applyDamage.checkIfMaxHealth(target))
            {
                return false;
            }

            applyDamage.setHeal(applyValueAtOnce ? applyDamage.getMaxHealthAmount(target) : healtAmount, target);
            one.lastTime = Time.Now;
        }

        if (isDue(one, canRefillFuel, fuelRate))
        {
            if (applyDamage.checkIfMaxFuel(target))
            {
                return false;
            }

            applyDamage.setFuel(applyValueAtOnce ? applyDamage.getMaxFuelAmount(target) : fuelAmount, target);
            one.lastTime = Time.Now;
        }

        if (isDue(one, canRefillEnergy, energyRate))
        {
            if (applyDamage.checkIfMaxEnergy(target))
            {
                return false;
            }

            applyDamage.setEnergy(applyValueAtOnce ? applyDamage.getMaxEnergyAmount(target) : energyAmount, target);
            one.lastTime = Time.Now;
        }

        return true;
    }

    /// <inheritdoc cref="give"/>
    private bool take(target one)
    {
        SceneObject target = one.thing;
        if (isDue(one, canHeal, healRate))
        {
            float amount = applyValueAtOnce ? applyDamage.getCurrentHealthAmount(target) : healtAmount;
            applyDamage.checkHealth(
                Object, target, amount, Vector3.Zero, target.Transform.Position + target.Transform.Up, Object, damageConstant: true,
                searchClosestWeakSpot: true);
            one.lastTime = Time.Now;
        }

        if (isDue(one, canRefillFuel, fuelRate))
        {
            if (applyDamage.getCurrentFuelAmount(target) <= 0f)
            {
                return false;
            }

            applyDamage.removeFuel(applyValueAtOnce ? applyDamage.getMaxFuelAmount(target) : fuelAmount, target);
            one.lastTime = Time.Now;
        }

        if (isDue(one, canRefillEnergy, energyRate))
        {
            if (applyDamage.getCurrentEnergyAmount(target) <= 0f)
            {
                return false;
            }

            applyDamage.removeEnergy(applyValueAtOnce ? applyDamage.getMaxEnergyAmount(target) : energyAmount, target);
            one.lastTime = Time.Now;
        }

        return true;
    }

    /// <summary>Who drives from afar stands there himself.</summary>
    private static bool isDriving(SceneObject who) =>
        who.IsAlive() && who.Get<playerController>() is { driving: true, drivingRemotely: false };

    private bool isDue(target one, bool works, float rate) => works && Time.Now > one.lastTime + rate;

    /// <summary>Somebody on whom it works, and since when it waits for the next step.</summary>
    private sealed class target(SceneObject thing, double lastTime)
    {
        public SceneObject thing { get; } = thing;

        public double lastTime { get; set; } = lastTime;
    }
}
