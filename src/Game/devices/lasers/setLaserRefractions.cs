using System.Globalization;

namespace Tarnwick.Game;

/// <summary>A slider that says how often the player's beam bounces.</summary>
public sealed class setLaserRefractions : Component, ISavedProgress
{
    /// <summary>Hears "setValue". Left out, it is whoever uses the desk.</summary>
    public SceneObject? objectToChange;
    public Text? textValue;

    private Slider? used;

    public void getSliderValue(Slider slider)
    {
        used = slider;
        int value = (int)slider.Value;
        (objectToChange.OrNull() ?? Get<electronicDevice>()?.getCurrentPlayer())?.Send("setValue", value);
        textValue.OrNull()?.Value = value.ToString(CultureInfo.InvariantCulture);
    }

    void ISavedProgress.write(savedValues kept)
    {
        if (used.IsAlive())
        {
            kept.put("value", used.Value);
        }
    }

    /// <summary>Whose beam it was knows so by itself.</summary>
    void ISavedProgress.tellAgain(savedValues kept)
    {
        used = Object.GetInChildren<Slider>();
        used.OrNull()?.Value = kept.number("value");
    }

    protected override void OnCreate() => savedProgress.restore(this);
}
