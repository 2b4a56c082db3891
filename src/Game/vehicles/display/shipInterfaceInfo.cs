namespace Tarnwick.Game;

/// <summary>The instruments in a cockpit.</summary>
[Outline("the instruments of a cockpit")]
public sealed class shipInterfaceInfo : Component
{
    public void enableOrDisableInterface(bool state) { }

    public void shipCanLand(bool state) { }

    public void shipEnginesState(bool state) { }
}
