namespace Tarnwick.Game;

/// <summary>Icons over the things that can be picked up.</summary>
[Outline("pickup icons on the screen")]
public sealed class playerPickupIconManager : Component
{
    public void pauseOrResumeShowIcons(bool state) { }
}
