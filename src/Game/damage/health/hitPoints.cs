namespace Tarnwick.Game;

/// <summary>How much life is left, and how it comes back after a while without hits.</summary>
public sealed class hitPoints : ComponentPart<health>
{
    private supply Life => Owner.life;

    /// <summary>Also the maximum, as the level sets it.</summary>
    [Within(0, 1000000000.0)] public float healthAmount { get => Life.amount; set => Life.assign(value); }

    public float maxhealthAmount => Life.limit;

    /// <summary>What is left and what pickups on their way will add.</summary>
    public float auxHealthAmount => Life.expected;

    public bool regenerateHealth { get => Life.recovers; set => Life.recovers = value; }

    /// <summary>Flows back; else it comes in steps.</summary>
    public bool constantRegenerate { get => Life.recoversSteadily; set => Life.recoversSteadily = value; }

    /// <summary>Hit points a second, when it flows.</summary>
    public float regenerateSpeed { get => Life.recoveryPerSecond; set => Life.recoveryPerSecond = value; }

    /// <summary>Seconds since the last hit, and between steps.</summary>
    public float regenerateTime { get => Life.restBeforeRecovery; set => Life.restBeforeRecovery = value; }

    public float regenerateAmount { get => Life.recoveryStep; set => Life.recoveryStep = value; }

    /// <summary>Game time of the last hit, or step of regeneration.</summary>
    public double lastDamageTime => Life.lastUsed;

    public float getCurrentHealthAmount() => healthAmount;

    public float getMaxHealthAmount() => maxhealthAmount;

    public float getAuxHealthAmount() => auxHealthAmount;

    [ActsOnce]
    public void addAuxHealthAmount(float amount) => Life.promise(amount);

    public float getHealthAmountToLimit() => Life.room;

    /// <summary>Heals up to the maximum. The dead stay dead.</summary>
    public void getHealth(float amount)
    {
        if (amount > 0f)
        {
            Owner.damageInScreenManager?.showScreenInfo(amount, damage: false, Vector3.Zero, healthAmount);
            if (!Owner.death.dead)
            {
                Life.add(amount);
            }
        }
    }

    internal void recover()
    {
        if (!Owner.death.dead)
        {
            getHealth(Life.takeRecovery());
        }
    }
}
