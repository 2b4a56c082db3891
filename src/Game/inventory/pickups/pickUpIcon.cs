namespace Tarnwick.Game;

/// <summary>On the template of the icons over pickups: names its parts.</summary>
[BeginsAnew("a word about what was just taken fades", Reach = AnewReach.All)]
public sealed class pickUpIcon : Component
{
    public pickUpIconInfo pickUpElementInfo = new();
}
