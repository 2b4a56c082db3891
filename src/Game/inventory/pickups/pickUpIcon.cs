namespace Tarnwick.Game;

/// <summary>On the template of the icons over pickups: names its parts.</summary>
public sealed class pickUpIcon : Component
{
    public pickUpIconInfo pickUpElementInfo = new();
}
