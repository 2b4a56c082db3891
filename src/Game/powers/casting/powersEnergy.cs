namespace Tarnwick.Game;

/// <summary>The energy that all powers of a character share. The component's <c>shootsettings</c> say how much there is.</summary>
[ActsOnce]
public sealed class powersEnergy : ComponentPart<otherPowers>
{
    private supply Pool => Owner.pool;

    /// <summary>Powers cost nothing.</summary>
    public bool infinitePower { get => Pool.isEndless; set => Pool.isEndless = value; }

    public bool regeneratePower { get => Pool.recovers; set => Pool.recovers = value; }

    /// <summary>The energy flows back; else it comes in steps.</summary>
    public bool constantRegenerate { get => Pool.recoversSteadily; set => Pool.recoversSteadily = value; }

    /// <summary>Energy a second, when it flows.</summary>
    public float regenerateSpeed { get => Pool.recoveryPerSecond; set => Pool.recoveryPerSecond = value; }

    /// <summary>Seconds since something was spent, and between steps.</summary>
    public float regenerateTime { get => Pool.restBeforeRecovery; set => Pool.restBeforeRecovery = value; }

    public float regenerateAmount { get => Pool.recoveryStep; set => Pool.recoveryStep = value; }

    public float maxPowerAmount => Pool.limit;

    /// <summary>What there is and what pickups on their way will add.</summary>
    public float auxPowerAmount => Pool.expected;

    /// <summary>Game time at which something was spent last.</summary>
    public double lastTimeUsed => Pool.lastUsed;

    public float getCurrentEnergyAmount() => Pool.amount;

    public float getMaxEnergyAmount() => Pool.limit;

    public float getAuxEnergyAmount() => Pool.expected;

    public void addAuxEnergyAmount(float amount) => Pool.promise(amount);

    public float getEnergyAmountToLimit() => Pool.room;

    public bool isThereEnergy() => !Pool.isEmpty || Pool.isEndless;

    /// <summary>Fills up. The dead get nothing.</summary>
    public void getEnergy(float amount)
    {
        if (Owner.playerControllerManager?.isDead != true)
        {
            Pool.add(amount);
        }
    }

    /// <summary>Spends what a power costs.</summary>
    public void usePowerBar(float amount)
    {
        if (!infinitePower)
        {
            Pool.use(amount);
        }
    }

    /// <summary>A hit takes it away.</summary>
    public void removeEnergy(float amount) => Pool.lose(amount);

    /// <summary>What it costs to go on with a power. False when nothing is left for it.</summary>
    internal bool burn(float perSecond) => infinitePower || Pool.burn(perSecond);

    /// <summary>Whether there is enough for this.</summary>
    internal bool covers(float cost) => Pool.isEndless || Pool.amount >= cost;

    internal void begin()
    {
        Pool.bar = Owner.settings.powerBar;
        Pool.begin(Owner.shootsettings.powerAmount);
    }

    /// <summary>Only for players.</summary>
    internal void recover()
    {
        if (Owner.mode.canMove && !Owner.usedByAI && !infinitePower)
        {
            Pool.recover();
        }
    }
}
