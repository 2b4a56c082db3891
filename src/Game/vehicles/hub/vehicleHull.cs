namespace Tarnwick.Game;

/// <summary>How much a vehicle can bear, and what each hit takes.</summary>
public sealed class vehicleHull : ComponentPart<vehicleHUDManager>
{
    private readonly recentHits recent = new(memory: 3f);

    private double shelteredUntil;

    public bool invincible;

    private supply Life => Owner.life;

    /// <summary>Also the maximum, as the level sets it.</summary>
    public float healthAmount { get => Life.amount; set => Life.assign(value); }

    public float maxhealthAmount => Life.limit;

    /// <summary>What is left and what pickups on their way will add.</summary>
    public float auxHealthAmount => Life.expected;

    /// <summary>Comes back by itself while somebody drives.</summary>
    public bool regenerateHealth { get => Life.recovers; set => Life.recovers = value; }

    public bool constantHealthRegenerate { get => Life.recoversSteadily; set => Life.recoversSteadily = value; }

    public float regenerateHealthSpeed { get => Life.recoveryPerSecond; set => Life.recoveryPerSecond = value; }

    /// <summary>Seconds since the last hit, and between steps.</summary>
    public float regenerateHealthTime { get => Life.restBeforeRecovery; set => Life.restBeforeRecovery = value; }

    public float regenerateHealthAmount { get => Life.recoveryStep; set => Life.recoveryStep = value; }

    /// <summary>The vehicle has burst; nothing brings it back.</summary>
    public bool destroyed { get; private set; }

    /// <summary>Who or what made it burst.</summary>
    internal SceneObject? breaker { get; private set; }

    public float getCurrentHealthAmount() => healthAmount;

    public float getMaxHealthAmount() => maxhealthAmount;

    public float getAuxHealthAmount() => auxHealthAmount;

    [ActsOnce]
    public void addAuxHealthAmount(float amount) => Life.promise(amount);

    public float getHealthAmountToLimit() => Life.room;

    public bool vehicleIsDestroyed() => destroyed;

    public void setInvencibleState(bool state) => invincible = state;

    /// <summary>So many seconds nothing hurts it.</summary>
    internal void shelter(float seconds) => shelteredUntil = Time.Now + seconds;

    public void setDamage(
        float amount, Vector3 fromDirection, Vector3 damagePos, SceneObject? attacker, SceneObject? projectile, bool damageConstant,
        bool searchClosestWeakSpot)
    {
        if (invincible || Time.Now < shelteredUntil || destroyed || !(amount > 0f)
            || !recent.accept(damageConstant ? null : projectile, Time.Now))
        {
            return;
        }

        vehicleHUDManager.damageReceiverInfo? struck = searchClosestWeakSpot ? Owner.spots.findStruck(damagePos) : null;
        amount = friendlyFire.soften(Owner.spots.weigh(struck, amount), healthAmount, attacker, Object);
        if (amount <= 0f)
        {
            return;
        }

        Life.rest();
        float taken = Life.lose(amount);
        Owner.damageInScreenManager?.showScreenInfo(taken, damage: true, fromDirection, healthAmount, attacker);
        Owner.smoke.follow();
        Owner.vehicleCameraManager?.setDamageCameraShake();
        Owner.IKDrivingManager?.fright.feelHit(
            new hitNews(taken, taken / MathF.Max(maxhealthAmount, 1f), fromDirection, damagePos, attacker.OrNull()));

        if (Life.isEmpty)
        {
            destroyed = true;
            breaker = attacker;
            Owner.wreck.burst(damagePos);
        }

        Owner.spots.tell(struck);
    }

    public void getHealth(float amount)
    {
        if (destroyed || !(amount > 0f))
        {
            return;
        }

        Life.add(amount);
        Owner.damageInScreenManager?.showScreenInfo(amount, damage: false, Vector3.Zero, healthAmount);
        Owner.smoke.follow();
    }

    /// <summary>Takes all that is left, however often it hurt itself before.</summary>
    public void destroyVehicle() => hurtItself(healthAmount, damageConstant: true);

    public void killByButton() => destroyVehicle();

    /// <summary>Hurts itself. Two of these in a short time count as one hit.</summary>
    [ActsOnce]
    public void damageVehicle(float amount) => hurtItself(amount, damageConstant: false);

    internal void hurtItself(float amount, bool damageConstant) => setDamage(
        amount, Transform.Forward, Transform.Position + (Transform.Up * 1.5f),
        Object, Object, damageConstant, searchClosestWeakSpot: false);

    internal void recover()
    {
        if (Owner.boarding.isVehicleBeingDriven())
        {
            getHealth(Life.takeRecovery());
        }
    }
}
