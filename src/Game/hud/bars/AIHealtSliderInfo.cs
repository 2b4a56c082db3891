namespace Tarnwick.Game;

/// <summary>On the template of a floating health bar: names its parts.</summary>
public sealed class AIHealtSliderInfo : Component
{
    public Slider? healthSlider;
    public Text? nameText;

    /// <summary>What the name stands on. Hidden where there is no name.</summary>
    public SceneObject? namePlate;

    /// <summary>Takes the colour of friend or enemy.</summary>
    public Image? sliderBackground;
}
