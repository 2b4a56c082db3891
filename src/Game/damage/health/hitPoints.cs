namespace Tarnwick.Game;

/// <summary>What is left, and what pickups on their way have been promised to add.</summary>
public sealed class hitPoints : ComponentPart<health>
{
    private bool hasBegun;

    /// <summary>Also the maximum, as the level sets it.</summary>
    public float healthAmount = 100f;

    public float maxhealthAmount { get; private set; }

    /// <summary>What is left and what pickups on their way will add.</summary>
    public float auxHealthAmount { get; private set; }

    public float getCurrentHealthAmount() => healthAmount;

    public float getMaxHealthAmount() => hasBegun ? maxhealthAmount : healthAmount;

    public float getAuxHealthAmount() => hasBegun ? auxHealthAmount : healthAmount;

    public void addAuxHealthAmount(float amount)
    {
        if (float.IsFinite(amount))
        {
            begin();
            auxHealthAmount += amount;
        }
    }

    public float getHealthAmountToLimit() => getMaxHealthAmount() - getAuxHealthAmount();

    /// <summary>Heals up to the maximum. The dead stay dead.</summary>
    public void getHealth(float amount)
    {
        if (!(amount > 0f))
        {
            return;
        }

        begin();
        Owner.damageInScreenManager.OrNull()?.showScreenInfo(amount, damage: false, Vector3.Zero, healthAmount);
        if (!Owner.dead)
        {
            set(MathF.Min(healthAmount + amount, maxhealthAmount));
        }
    }

    /// <summary>The first hit may come before the first frame.</summary>
    internal void begin()
    {
        if (!hasBegun)
        {
            hasBegun = true;
            maxhealthAmount = auxHealthAmount = healthAmount;
        }
    }

    /// <summary>Returns how much was really there to take.</summary>
    internal float take(float amount)
    {
        float taken = MathF.Min(amount, healthAmount);
        set(healthAmount - taken);
        return taken;
    }

    internal void fill() => set(maxhealthAmount);

    private void set(float amount)
    {
        healthAmount = auxHealthAmount = amount;
        Owner.updateSlider(amount);
    }
}
