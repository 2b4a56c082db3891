namespace Tarnwick.Game;

/// <summary>One bar on one player's screen.</summary>
internal sealed class floatingBar
{
    private readonly AIHealtSliderInfo parts;
    private readonly Element place;

    private floatingBar(healthSliderInfo info, AIHealtSliderInfo parts)
    {
        this.info = info;
        this.parts = parts;
        place = parts.Object.GetOrAdd<Element>();
    }

    public healthSliderInfo info { get; }

    /// <summary>This player has noticed the owner. Until then the bar stays hidden.</summary>
    public bool sliderOwnerLocated { get; set; }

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

    public void setAmount(float value) => parts.healthSlider.OrNull()?.Value = value;

    public void describe(string name, Colour textColour, Colour barColour)
    {
        if (parts.nameText.OrNull() is { } text)
        {
            text.Value = name;
            text.Colour = textColour;
        }

        parts.namePlate.OrNull()?.SetActive(name.Length > 0);
        parts.sliderBackground.OrNull()?.Colour = barColour;
    }

    public void moveTo(Vector2 offset) => place.Offset = offset;

    public void show(bool state) => parts.OrNull()?.Object.SetActive(state);

    public void remove() => parts.OrNull()?.Object.Destroy();
}
