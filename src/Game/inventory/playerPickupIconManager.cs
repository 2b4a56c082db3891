namespace Tarnwick.Game;

/// <summary>Icons over the things that can be picked up.</summary>
[Outline("pickup icons on the screen")]
public sealed class playerPickupIconManager : Component, IHudPart
{
    public void pauseOrResumeShowIcons(bool state) { }

    public bool isOverlay => true;

    public void showHudPart(bool state) => pauseOrResumeShowIcons(!state);
}
