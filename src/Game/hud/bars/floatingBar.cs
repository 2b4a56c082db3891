namespace Tarnwick.Game;

/// <summary>One bar on one player's screen.</summary>
internal sealed class floatingBar
{
    /// <summary>Farther from a head nobody knows whose it is.</summary>
    private const float Near = 90f;

    private static readonly Colour PlateOfDarkNames = new(1f, 1f, 1f, 0.75f);

    private readonly AIHealtSliderInfo parts;
    private readonly Colour plateColour;
    private readonly placedSign sign;

    private floatingBar(healthSliderInfo info, AIHealtSliderInfo parts)
    {
        this.info = info;
        this.parts = parts;
        plateColour = parts.namePlate.OrNull()?.Get<Image>()?.Colour ?? default;
        sign = new placedSign(parts.Object.GetOrAdd<Element>(), placedSign.ranks.bar);
    }

    public healthSliderInfo info { get; }

    public float amount { get; private set; }

    /// <summary>This player has noticed the owner. Until then the bar stays hidden.</summary>
    public bool sliderOwnerLocated { get; set; }

    /// <summary>When this player last aimed at the owner, or saw him hurt.</summary>
    public double heededAt { get; set; } = double.NegativeInfinity;

    /// <summary>The owner shows it: not while he lies on the ground.</summary>
    public bool sliderCanBeShown { get; set; } = true;

    /// <summary>The owner shows it to this player: not to the one who controls him.</summary>
    public bool isForThisPlayer { get; set; } = true;

    /// <summary>Logs and gives nothing when the template has no <see cref="AIHealtSliderInfo"/>.</summary>
    public static floatingBar? Create(healthSliderInfo info, Element parent)
    {
        SceneObject copy = parent.Scene.Copy(info.sliderPrefab, parent.Transform);
        if (copy.Get<AIHealtSliderInfo>() is not { } parts)
        {
            parent.Scene.Log.Error($"{info.sliderOwner.Path}: the template of its health bar has no AIHealtSliderInfo");
            copy.DestroyNow();
            return null;
        }

        var bar = new floatingBar(info, parts);
        parts.healthSlider.OrNull()?.Max = info.maxAmount;
        bar.setAmount(info.amount);
        bar.describe(info.Name, info.textColor, info.sliderColor);
        bar.show(false);
        return bar;
    }

    public void setAmount(float value)
    {
        amount = value;
        parts.healthSlider.OrNull()?.Value = value;
    }

    public void describe(string name, Colour textColour, Colour barColour)
    {
        if (parts.nameText.OrNull() is { } text)
        {
            text.Value = name;
            text.Colour = textColour;
        }

        parts.namePlate.OrNull()?.SetActive(name.Length > 0);
        parts.namePlate.OrNull()?.Get<Image>()?.Colour =
            MathF.Max(textColour.R, MathF.Max(textColour.G, textColour.B)) < 0.5f ? PlateOfDarkNames : plateColour;
        parts.sliderBackground.OrNull()?.Colour = barColour;
    }

    /// <summary>False where something else leaves no room near it.</summary>
    public bool moveTo(Vector2 offset)
    {
        Rectangle bar = sign.element.Area;
        if (parts.namePlate.OrNull() is { IsActiveSelf: true } plate && plate.Get<Element>() is { } name)
        {
            float width = MathF.Max(bar.Width, name.ActualSize.X);
            bar = new Rectangle(width * -0.5f, bar.Y, width, name.Offset.Y + name.ActualSize.Y);
        }

        return sign.settle(offset, bar) < Near;
    }

    public void show(bool state) => parts.OrNull()?.Object.SetActive(state);

    public void remove() => parts.OrNull()?.Object.Destroy();
}
