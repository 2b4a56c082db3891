namespace Tarnwick.Game;

/// <summary>An element of a player's HUD that nobody sees while something else, such as a conversation, needs the whole picture.</summary>
public sealed class stepsAside : Component, IHudPart
{
    /// <summary>It tells about a device, for which it stays though that has the whole picture. A film begins over both.</summary>
    public bool isOfDevice;

    /// <summary>It tells what just happened, also in a menu, over which it lies. A menu that opens later is read without it.</summary>
    public bool isNews;
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    private bool isAside;

    /// <summary>What was open as it appeared.</summary>
    private SceneObject? ownMenu;

    bool IHudPart.isOverlay => false;

    void IHudPart.showHudPart(bool state)
    {
        isAside = !state;
        if (!isOfDevice)
        {
            refresh();
        }
    }

    protected override void OnEnable()
    {
        ownMenu = pauseManager?.openMenu;
        if (isNews)
        {
            refresh();
        }
    }

    protected override void OnFrame()
    {
        if (isOfDevice || isNews)
        {
            refresh();
        }
    }

    private void refresh()
    {
        bool isSeen = isOfDevice ? pauseManager?.activity.isTakenBeside(claims.hud, claims.atDevice) != true : !isAside;
        isSeen &= !isNews || pauseManager?.openMenu is not { } menu || menu == ownMenu;
        Object.Get<Element>()?.Opacity = isSeen ? 1f : 0f;
    }
}
