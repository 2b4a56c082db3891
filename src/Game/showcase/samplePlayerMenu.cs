namespace Tarnwick.Game;

/// <summary>The least that a full-screen menu of a player has to do: the pattern for all of them.</summary>
public sealed class samplePlayerMenu : Component
{
    /// <summary>As the player's pause menu lists it.</summary>
    public string menuName = "";
    public SceneObject? window;
    public menuPause? pauseManager;
    public playerController? playerControllerManager;

    private bool opened;

    public void openOrClose()
    {
        if (!pauseManager.IsAlive() || (!opened && (pauseManager.playerMenuActive || pauseManager.usingDevice || pauseManager.gamePaused)))
        {
            return;
        }

        opened = !opened;
        pauseManager.openOrClosePlayerMenu(opened, window.OrNull()?.Transform, true);
        pauseManager.setIngameMenuOpenedState(menuName, opened);
        window.OrNull()?.SetActive(opened);
        pauseManager.showOrHideCursor(opened);
        pauseManager.checkTouchControls(!opened);
        pauseManager.changeCameraState(!opened);
        playerControllerManager.OrNull()?.changeScriptState(!opened);
        pauseManager.usingSubMenuState(opened);
        pauseManager.enableOrDisableDynamicElementsOnScreen(!opened);
        pauseManager.showOrHideMouseCursorController(opened);
    }
}
