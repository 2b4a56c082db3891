using System.Globalization;

namespace Tarnwick.Game;

/// <summary>A slider that says how often the player's beam bounces.</summary>
public sealed class setLaserRefractions : Component
{
    /// <summary>Hears "setValue". Left out, it is whoever uses the desk.</summary>
    public SceneObject? objectToChange;
    public Text? textValue;

    public void getSliderValue(Slider slider)
    {
        int value = (int)slider.Value;
        (objectToChange.OrNull() ?? Get<electronicDevice>()?.getCurrentPlayer())?.Send("setValue", value);
        textValue.OrNull()?.Value = value.ToString(CultureInfo.InvariantCulture);
    }
}
