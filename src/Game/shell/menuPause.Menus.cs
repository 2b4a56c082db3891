/*
 * Keeps track of which full-screen menus are open, steps through them and closes them before a
 * pause. A menu reports its state through openOrClosePlayerMenu and setIngameMenuOpenedState; the
 * first records the hold that playerMenuActive reads back, the second the flag and the index used
 * for stepping. Opening and closing by input works the other way round: an event is raised, and
 * the menu that listens does the work and reports.
 */
namespace Tarnwick.Game;

/// <summary>How the player's full-screen menus open and close.</summary>
public sealed partial class menuPause
{
    public List<ingameMenuInfo> ingameMenuInfoList = [];

    /// <summary>The menus that "next" and "previous" go through.</summary>
    public List<playerMenuInfo> playerMenuInfoList = [];

    public int currentPlayerMenuInfoIndex { get; private set; }

    /// <summary>A menu tells that it opens or closes, and whether the world behind it shall blur.</summary>
    public void openOrClosePlayerMenu(bool state, Transform? blurUIParent, bool useBlurUIPanel)
    {
        playerControllerManager.OrNull()?.setLastTimeMoved();
        holders.request(playerHold.playerMenu, state);
        changeBlurUIPanelValue(state, blurUIParent, useBlurUIPanelOnPlayerMenu && useBlurUIPanel);
    }

    public void openPlayerMenuWithBlurPanel(Transform? blurUIParent)
    {
        playerControllerManager.OrNull()?.setLastTimeMoved();
        // Follows the hold as it is now, so a menu has to take or release the player before this
        // call.
        changeBlurUIPanelValue(playerMenuActive, blurUIParent, useBlurUIPanelOnPlayerMenu);
    }

    public void setIngameMenuOpenedState(string ingameMenuName, bool state)
    {
        foreach (ingameMenuInfo menu in ingameMenuInfoList)
        {
            if (menu.Name == ingameMenuName)
            {
                menu.menuOpened = state;
            }
        }

        int index = playerMenuInfoList.FindIndex(menu => menu.Name == ingameMenuName);
        // A menu that isn't in the list of player menus gives -1 and leaves the index where it
        // was.
        currentPlayerMenuInfoIndex = index >= 0 ? index : currentPlayerMenuInfoIndex;
    }

    /// <summary>False while a window holds the cursor.</summary>
    public bool inGameWindowOpened()
    {
        bool isDriving = playerControllerManager.OrNull()?.isPlayerDriving() == true;
        // A device counts as a window, except a vehicle being driven with no player menu over it.
        if (usingPointAndClick || holders.anybodyTakes(playerHold.cursor) || (usingDevice && (!isDriving || playerMenuActive)))
        {
            return false;
        }

        foreach (ingameMenuInfo menu in ingameMenuInfoList)
        {
            if (menu.menuOpened)
            {
                return false;
            }
        }

        return true;
    }

    public void usingPointAndClickState(bool state) => usingPointAndClick = state;

    /// <summary>Opens the first player menu, or closes the open one.</summary>
    public void openOrClosePlayerMenu()
    {
        // The index stays while a menu is open, because raising the same event again is what
        // closes it.
        currentPlayerMenuInfoIndex = playerMenuActive ? currentPlayerMenuInfoIndex : 0;
        raisePlayerMenuEvent();
    }

    public void openNextPlayerOpenMenu() => changePlayerMenu(1);

    public void openPreviousPlayerOpenMenu() => changePlayerMenu(-1);

    /// <summary>
    /// Adding the count before the remainder keeps the index in range: with three menus, -1 from 0
    /// gives (0 - 1 + 3) % 3 = 2, and 1 from 2 gives 0.
    /// </summary>
    private void changePlayerMenu(int step)
    {
        if (!playerMenuActive || playerMenuInfoList.Count == 0)
        {
            return;
        }

        // Menus that open or close set the index to themselves.
        int next = (currentPlayerMenuInfoIndex + step + playerMenuInfoList.Count) % playerMenuInfoList.Count;
        raisePlayerMenuEvent();
        currentPlayerMenuInfoIndex = next;
        raisePlayerMenuEvent();
    }

    private void raisePlayerMenuEvent()
    {
        // With an empty list the index is still 0, and nothing is raised.
        if (currentPlayerMenuInfoIndex < playerMenuInfoList.Count)
        {
            playerMenuInfoList[currentPlayerMenuInfoIndex].currentMenuEvent.Raise();
        }
    }

    private void closeIngameMenus()
    {
        foreach (ingameMenuInfo menu in ingameMenuInfoList)
        {
            if (menu.menuOpened)
            {
                menu.closeMenuEvent.Raise();
            }
        }

        // Comes after the events, for holders of the player menu that still hold the player.
        holders.close(playerHold.playerMenu);
    }

    public sealed class ingameMenuInfo
    {
        public string Name = "";
        public bool menuOpened;
        public SceneEvent closeMenuEvent = new();
    }

    public sealed class playerMenuInfo
    {
        public string Name = "";
        public SceneEvent currentMenuEvent = new();
    }
}
