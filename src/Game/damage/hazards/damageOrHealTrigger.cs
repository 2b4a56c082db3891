namespace Tarnwick.Game;

/// <summary>
/// Fire, acid, a healing pool, a fuel pad, a beam that passes: gives or takes as soon as somebody is in the trigger, and then at fixed
/// rates. Each who stands there counts for himself; whoever has all that it gives, or nothing that it takes, counts again when he comes
/// back.
/// </summary>
public sealed class damageOrHealTrigger : Zone<Transform>, ISavedProgress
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

    /// <summary>One step gives or takes everything, once its rate has passed: gas kills who stays in it.</summary>
    public bool applyValueAtOnce;

    private readonly List<target> targets = [];

    /// <summary>Left a moment ago: whoever steps out and in again gets no more than whoever stays.</summary>
    private readonly List<target> gone = [];

    /// <summary>How long those had waited who stood here when the game was saved.</summary>
    private savedValues? loaded;
    private double loadedAt;

    /// <summary>The last of those on whom it works.</summary>
    public SceneObject? objectWithHealth => targets.FindLast(static one => isReached(one.thing))?.thing;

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

    void ISavedProgress.write(savedValues kept)
    {
        foreach (target one in targets)
        {
            if (nameOf(one.thing) is { } name)
            {
                one.write(kept, name);
            }
        }
    }

    void ISavedProgress.read(savedValues kept) => (loaded, loadedAt) = (kept, Time.Now);

    protected override void OnCreate() => savedProgress.restore(this);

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
        changeTriggerState(false, who.Object, Time.Now);
        targets.Add(gone.Find(one => one.thing == who.Object) ?? welcome(who.Object));
    }

    protected override void OnLeft(Transform who)
    {
        double start = Time.Now - MathF.Max(healRate, MathF.Max(fuelRate, energyRate));
        gone.RemoveAll(one => one.latest < start || one.thing == who.Object);
        gone.AddRange(targets.Where(one => one.latest >= start && one.thing == who.Object));
        changeTriggerState(false, who.Object, Time.Now);
    }

    protected override void OnFrame()
    {
        // Whoever dies of it may leave, and take others along.
        for (int i = targets.Count - 1; i >= 0; i = Math.Min(i, targets.Count) - 1)
        {
            target one = targets[i];
            if (!isReached(one.thing))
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

    private target welcome(SceneObject who)
    {
        var newcomer = new target(who, applyValueAtOnce ? Time.Now : double.NegativeInfinity);
        if (loaded != null && nameOf(who) is { } name)
        {
            newcomer.read(loaded, name, loadedAt);
        }

        return newcomer;
    }

    private string? nameOf(SceneObject who) => who.IsAlive() ? Scene.Find<gameManager>()?.names.nameOf(who) : null;

    /// <summary>False once there is nothing more to do. A full tank says nothing about wounds.</summary>
    private bool give(target one)
    {
        SceneObject who = one.thing;
        bool needsHealth = canHeal && !applyDamage.checkIfMaxHealth(who);
        bool needsFuel = canRefillFuel && !supplyRoom.hasFullTank(who), needsEnergy = canRefillEnergy && !supplyRoom.isCharged(who);
        if (needsHealth && one.isDue(kind.health, healRate))
        {
            applyDamage.setHeal(applyValueAtOnce ? applyDamage.getMaxHealthAmount(who) : healtAmount, who);
        }

        if (needsFuel && one.isDue(kind.fuel, fuelRate))
        {
            applyDamage.setFuel(applyValueAtOnce ? applyDamage.getMaxFuelAmount(who) : fuelAmount, who);
        }

        if (needsEnergy && one.isDue(kind.energy, energyRate))
        {
            applyDamage.setEnergy(applyValueAtOnce ? applyDamage.getMaxEnergyAmount(who) : energyAmount, who);
        }

        return needsHealth || needsFuel || needsEnergy;
    }

    /// <inheritdoc cref="give"/>
    private bool take(target one)
    {
        SceneObject who = one.thing;
        bool hasFuel = canRefillFuel && applyDamage.getCurrentFuelAmount(who) > 0f;
        bool hasEnergy = canRefillEnergy && applyDamage.getCurrentEnergyAmount(who) > 0f;
        if (canHeal && one.isDue(kind.health, healRate))
        {
            float amount = applyValueAtOnce ? applyDamage.getCurrentHealthAmount(who) : healtAmount;
            applyDamage.checkHealth(
                Object, who, amount, Vector3.Zero, who.Transform.Position + who.Transform.Up, Object, damageConstant: true,
                searchClosestWeakSpot: true);
        }

        if (hasFuel && one.isDue(kind.fuel, fuelRate))
        {
            applyDamage.removeFuel(applyValueAtOnce ? applyDamage.getCurrentFuelAmount(who) : fuelAmount, who);
        }

        if (hasEnergy && one.isDue(kind.energy, energyRate))
        {
            applyDamage.removeEnergy(applyValueAtOnce ? applyDamage.getCurrentEnergyAmount(who) : energyAmount, who);
        }

        return canHeal || hasFuel || hasEnergy;
    }

    /// <summary>Who drives from afar stands there himself.</summary>
    private static bool isReached(SceneObject who) =>
        !applyDamage.checkIfDead(who) && who.OrNull()?.Get<playerController>() is not { driving: true, drivingRemotely: false };

    /// <summary>What is given or taken, each at its own pace.</summary>
    private enum kind
    {
        health,
        fuel,
        energy,
    }

    /// <summary>Somebody on whom it works, and since when it waits for the next step of each kind.</summary>
    private sealed class target(SceneObject thing, double lastTime)
    {
        private readonly double[] lastTimes = [lastTime, lastTime, lastTime];

        public SceneObject thing { get; } = thing;

        public double latest => lastTimes.Max();

        public bool isDue(kind what, float rate)
        {
            double now = thing.Scene.Time.Now;
            if (now <= lastTimes[(int)what] + rate)
            {
                return false;
            }

            lastTimes[(int)what] = now;
            return true;
        }

        internal void write(savedValues kept, string name)
        {
            foreach (kind what in Enum.GetValues<kind>())
            {
                if (double.IsFinite(lastTimes[(int)what]))
                {
                    kept.put($"{name} {what}", (float)(thing.Scene.Time.Now - lastTimes[(int)what]));
                }
            }
        }

        internal void read(savedValues kept, string name, double now)
        {
            foreach (kind what in Enum.GetValues<kind>())
            {
                if (kept.has($"{name} {what}"))
                {
                    lastTimes[(int)what] = now - MathF.Max(kept.number($"{name} {what}"), 0f);
                }
            }
        }
    }
}
