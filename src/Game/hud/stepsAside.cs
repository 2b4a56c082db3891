namespace Tarnwick.Game;

/// <summary>An element of a player's HUD that nobody sees while something else, such as a conversation, needs the whole picture.</summary>
public sealed class stepsAside : Component, IHudPart
{
    /// <summary>It tells about a device, for which it stays though that has the whole picture. A film begins over both.</summary>
    public bool isOfDevice;
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    bool IHudPart.isOverlay => false;

    void IHudPart.showHudPart(bool state)
    {
        if (!isOfDevice)
        {
            show(state);
        }
    }

    protected override void OnFrame()
    {
        if (isOfDevice)
        {
            show(pauseManager?.activity.isTakenBeside(claims.hud, claims.atDevice) != true);
        }
    }

    private void show(bool state) => Object.Get<Element>()?.Opacity = state ? 1f : 0f;
}
