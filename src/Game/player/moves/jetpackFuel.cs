namespace Tarnwick.Game;

/// <summary>The fuel of a jetpack, and how its display shows it.</summary>
public sealed class jetpackFuel : ComponentPart<jetpackSystem>
{
    public SceneObject? jetpackHUDInfo;
    public Slider? jetpackSlider;
    public Text? fuelAmountText;

    /// <summary>The tank and the fuel at the start; without any, none is burnt.</summary>
    public float jetpackFuelAmount;
    public float jetpackFuelRate;

    public float regenerativeSpeed { get => Tank.recoveryPerSecond; set => Tank.recoveryPerSecond = value; }

    /// <summary>Seconds between the end of the thrust and the first new fuel.</summary>
    public float timeToRegenerate { get => Tank.restBeforeRecovery; set => Tank.restBeforeRecovery = value; }

    private (int Tank, int Amount) shown = (-1, -1);

    public bool hudEnabled { get; private set; }

    private supply Tank => Owner.tank;

    public bool canUseJetpack() => !hudEnabled || !Tank.isEmpty;

    /// <summary>Fuel from outside; what doesn't fit makes the tank bigger.</summary>
    [ActsOnce]
    public void getJetpackFuel(float amount)
    {
        if (amount > Tank.limit - Tank.amount)
        {
            Tank.begin(Tank.amount + amount);
        }
        else
        {
            Tank.add(amount);
        }
    }

    internal void fill()
    {
        hudEnabled = jetpackFuelAmount > 0f;
        if (hudEnabled)
        {
            Tank.recovers = Tank.recoversSteadily = true;
            Tank.bar = jetpackSlider;
            Tank.changed += write;
            Tank.begin(jetpackFuelAmount);
        }

        show(Owner.jetPackEquiped);
    }

    internal void show(bool state) => jetpackHUDInfo.OrNull()?.SetActive(state && hudEnabled);

    internal void burn()
    {
        if (hudEnabled && (!Tank.burn(jetpackFuelRate) || Tank.isEmpty))
        {
            Owner.startOrStopJetpack(false);
        }
    }

    private void write()
    {
        (int Tank, int Amount) now = ((int)MathF.Round(Tank.limit), (int)MathF.Round(Tank.amount));
        if (fuelAmountText.IsAlive() && now != shown)
        {
            shown = now;
            fuelAmountText.Value = $"{now.Tank} / {now.Amount}";
        }
    }
}
