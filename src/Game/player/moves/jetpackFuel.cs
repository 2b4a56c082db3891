namespace Tarnwick.Game;

/// <summary>The fuel of a jetpack. The slider's value is the fuel, its maximum the size of the tank.</summary>
public sealed class jetpackFuel : ComponentPart<jetpackSystem>
{
    public SceneObject? jetpackHUDInfo;
    public Slider? jetpackSlider;
    public Text? fuelAmountText;

    /// <summary>The tank and the fuel at the start; without any, none is burnt.</summary>
    public float jetpackFuelAmount;
    public float jetpackFuelRate;
    public float regenerativeSpeed;

    /// <summary>Seconds between the end of the thrust and the first new fuel.</summary>
    public float timeToRegenerate;

    private float lastTimeUsed;
    private int shownAmount = -1;
    private int shownTank = -1;

    public bool hudEnabled { get; private set; }

    public bool canUseJetpack() => jetpackSlider is { Value: > 0f };

    /// <summary>Fuel from outside; what doesn't fit makes the tank bigger.</summary>
    public void getJetpackFuel(float amount)
    {
        if (jetpackSlider.IsAlive())
        {
            float value = jetpackSlider.Value + amount;
            jetpackSlider.Max = MathF.Max(jetpackSlider.Max, value);
            set(value);
        }
    }

    internal void fill()
    {
        if (jetpackFuelAmount > 0f && jetpackSlider.IsAlive())
        {
            jetpackSlider.Max = jetpackFuelAmount;
            hudEnabled = true;
            set(jetpackFuelAmount);
        }

        show(Owner.jetPackEquiped);
    }

    internal void show(bool state) => jetpackHUDInfo.OrNull()?.SetActive(state && hudEnabled);

    internal void rest() => lastTimeUsed = Time.Now;

    internal void burn()
    {
        if (!hudEnabled || !jetpackSlider.IsAlive())
        {
            return;
        }

        set(jetpackSlider.Value - (Time.Delta * jetpackFuelRate));
        if (jetpackSlider.Value <= 0f)
        {
            Owner.startOrStopJetpack(false);
        }
    }

    internal void regenerate()
    {
        if (regenerativeSpeed <= 0f || lastTimeUsed == 0f || Time.Now <= lastTimeUsed + timeToRegenerate || !jetpackSlider.IsAlive())
        {
            return;
        }

        set(jetpackSlider.Value + (regenerativeSpeed * Time.Delta));
        if (jetpackSlider.Value >= jetpackSlider.Max)
        {
            lastTimeUsed = 0f;
        }
    }

    private void set(float value)
    {
        jetpackSlider!.Value = value;
        int amount = (int)MathF.Round(jetpackSlider.Value), tank = (int)MathF.Round(jetpackSlider.Max);
        if (fuelAmountText.IsAlive() && (amount != shownAmount || tank != shownTank))
        {
            (shownAmount, shownTank) = (amount, tank);
            fuelAmountText.Value = $"{tank} / {amount}";
        }
    }
}
