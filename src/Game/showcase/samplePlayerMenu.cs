namespace Tarnwick.Game;

/// <summary>The least that a full-screen menu of a player has to do: the pattern for all of them.</summary>
[ActsOnce]
public sealed class samplePlayerMenu : Component
{
    /// <summary>As the player's pause menu lists it.</summary>
    public string menuName = "";
    public SceneObject? window;
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    public void openOrClose()
    {
        if (!pauseManager.IsAlive())
        {
            return;
        }

        if (pauseManager.isHeldBy(this))
        {
            pauseManager.letGo(this);
        }
        else if (pauseManager.canOpenMenu())
        {
            pauseManager.hold(this, claims.fullScreenMenu, window, menuName, close: openOrClose);
        }
    }
}
