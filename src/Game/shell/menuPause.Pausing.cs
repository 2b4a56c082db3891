namespace Tarnwick.Game;

/// <summary>Pausing and resuming, for this player and the others.</summary>
public sealed partial class menuPause
{
    private bool pauseCalledFromGameManager;
    private long frameOfOtherPlayersPause = -1;

    /// <summary>Players who share a keyboard press pause together: what the first one did to all isn't undone by the next.</summary>
    public void inputPauseGame()
    {
        if (frameOfOtherPlayersPause != Time.FrameCount)
        {
            pauseGame();
        }
    }

    /// <summary>Goes back from a sub menu to the pause menu, or else pauses or resumes.</summary>
    public void pauseGame()
    {
        if (!subMenuActive)
        {
            pause();
            return;
        }

        leaveSubMenu();
        pauseMenu.OrNull()?.SetActive(true);
    }

    /// <summary>Pauses or resumes the game for all players. Open player menus close first.</summary>
    public void pause()
    {
        if (dead || !menuPauseEnabled)
        {
            return;
        }

        if (holders.anybodyTakes(playerHold.pauseKey))
        {
            if (!pauseCalledFromGameManager)
            {
                holders.close(playerHold.pauseKey);
            }

            return;
        }

        // Asked before the menus close, since closing them changes the answer.
        bool menuWasOpen = playerMenuActive;
        closeIngameMenus();
        if (menuWasOpen && closeOnlySubMenuIfOpenOnEscape && !pauseCalledFromGameManager)
        {
            return;
        }

        gamePaused = !gamePaused;
        if (!gamePaused && subMenuActive)
        {
            // Another player, or a button on the page itself, lets the game go on.
            leaveSubMenu();
        }

        mainGameManager.OrNull()?.setGamePauseState(gamePaused);
        if (!pauseCalledFromGameManager)
        {
            mainGameManager.OrNull()?.setCharactersManagerPauseState(gamePaused);
        }

        Scene.Audio.IsPaused = gamePaused;
        pauseMenu.OrNull()?.SetActive(gamePaused);
        holders.refresh();
        input.OrNull()?.setPauseState(gamePaused);
        stopOrStartTime();
        fadeScreenActive = false;
        if (useBlurUIPanelOnPause)
        {
            changeBlurUIPanelValue(gamePaused, pauseMenuParent, true);
        }

        playerControllerManager.OrNull()?.setGamePausedState(gamePaused);
        mainWeaponsManager.OrNull()?.setGamePausedState(gamePaused);
        pauseCalledFromGameManager &= gamePaused;
    }

    /// <summary>Brings only this player into that state; the other players are not told.</summary>
    public void setMenuPausedState(bool state)
    {
        if (dead || !menuPauseEnabled || holders.anybodyTakes(playerHold.pauseKey) || Transform.Parent is { Object.IsActive: false })
        {
            return;
        }

        frameOfOtherPlayersPause = Time.FrameCount;
        pauseCalledFromGameManager = true;
        gamePaused = !state;
        pause();
    }

    public bool isMenuPaused() => gamePaused;

    private void leaveSubMenu()
    {
        subMenuActive = false;
        disableMenuList();
        editControlPositionManager.OrNull()?.disableEdit();
    }

    /// <summary>Slow motion sets the time scale too: it has to end before time stands still, and to return after.</summary>
    private void stopOrStartTime()
    {
        if (gamePaused)
        {
            timeManager.OrNull()?.disableTimeBullet();
        }

        Time.Scale = gamePaused ? 0f : 1f;
        paintScreen(gamePaused ? 0.5f : 0f);
        editControlPositionManager.OrNull()?.changeButtonsState(!gamePaused);
        if (!gamePaused)
        {
            timeManager.OrNull()?.reActivateTime();
        }
    }
}
