namespace Tarnwick.Game;

/// <summary>How the player's full-screen menus open and close.</summary>
[ActsOnce]
public sealed class ingameMenus : ComponentPart<menuPause>
{
    /// <summary>Tells how to reach the other menus.</summary>
    private const string KeysName = "Player Menu";

    public List<menuPause.ingameMenuInfo> ingameMenuInfoList = [];

    /// <summary>The menus that "next" and "previous" go through.</summary>
    public List<menuPause.playerMenuInfo> playerMenuInfoList = [];

    /// <summary>Buttons to the other menus, for those who have no keys.</summary>
    public SceneObject? pagesForFingers;

    public int currentPlayerMenuInfoIndex { get; private set; }

    public bool usingPointAndClick { get; private set; }

    /// <summary>A menu tells that it opens or closes, and whether the world behind it shall blur.</summary>
    public void openOrClosePlayerMenu(bool state, Transform? blurUIParent, bool useBlurUIPanel)
    {
        Owner.playerControllerManager?.setLastTimeMoved();
        Owner.request(nameof(openOrClosePlayerMenu), claims.smallMenu, state);
        Owner.blur.changeBlurUIPanelValue(state, blurUIParent, Owner.blur.useBlurUIPanelOnPlayerMenu && useBlurUIPanel);
    }

    public void openPlayerMenuWithBlurPanel(Transform? blurUIParent)
    {
        Owner.playerControllerManager?.setLastTimeMoved();
        Owner.blur.changeBlurUIPanelValue(Owner.playerMenuActive, blurUIParent, Owner.blur.useBlurUIPanelOnPlayerMenu);
    }

    public void setIngameMenuOpenedState(string ingameMenuName, bool state)
    {
        foreach (menuPause.ingameMenuInfo menu in ingameMenuInfoList)
        {
            if (menu.Name == ingameMenuName)
            {
                menu.menuOpened = state;
            }
        }

        int index = playerMenuInfoList.FindIndex(menu => menu.Name == ingameMenuName);
        if (index >= 0)
        {
            currentPlayerMenuInfoIndex = index;
            Owner.options.playerInput?.enableOrDisableActionScreen(KeysName, state);
            pagesForFingers.OrNull()?.SetActive(state && Owner.useTouchControls);
        }
    }

    /// <summary>False while a window holds the cursor.</summary>
    public bool inGameWindowOpened()
    {
        bool isAtWheel = Owner.playerControllerManager?.occupation.isAtWheel == true;
        if (usingPointAndClick || Owner.activity.anybodyClaims(claims.cursor) || (Owner.usingDevice && !isAtWheel))
        {
            return false;
        }

        foreach (menuPause.ingameMenuInfo menu in ingameMenuInfoList)
        {
            if (menu.menuOpened)
            {
                return false;
            }
        }

        return true;
    }

    public void usingPointAndClickState(bool state) => usingPointAndClick = state;

    /// <summary>Opens the first player menu that can be opened now, or closes the open one.</summary>
    public void openOrClosePlayerMenu()
    {
        if (Owner.playerMenuActive)
        {
            raisePlayerMenuEvent();
        }
        else
        {
            openFrom(playerMenuInfoList.Count, 1);
        }
    }

    public void openNextPlayerOpenMenu() => changePlayerMenu(1);

    public void openPreviousPlayerOpenMenu() => changePlayerMenu(-1);

    private void changePlayerMenu(int step)
    {
        if (!Owner.playerMenuActive || playerMenuInfoList.Count == 0)
        {
            return;
        }

        // Menus that open or close set the index to themselves.
        int next = currentPlayerMenuInfoIndex;
        raisePlayerMenuEvent();
        openFrom(next + step, step);
    }

    /// <summary>Passes over those that can't open now, such as that of a weapon without a weapon.</summary>
    private void openFrom(int first, int step)
    {
        for (int i = 0; i < playerMenuInfoList.Count && !Owner.playerMenuActive; i++)
        {
            currentPlayerMenuInfoIndex = (first + (i * step) + playerMenuInfoList.Count) % playerMenuInfoList.Count;
            raisePlayerMenuEvent();
        }
    }

    private void raisePlayerMenuEvent()
    {
        if (currentPlayerMenuInfoIndex < playerMenuInfoList.Count)
        {
            playerMenuInfoList[currentPlayerMenuInfoIndex].currentMenuEvent.Raise();
        }
    }

    internal void closeAll()
    {
        foreach (menuPause.ingameMenuInfo menu in ingameMenuInfoList)
        {
            if (menu.menuOpened)
            {
                menu.closeMenuEvent.Raise();
            }
        }

        Owner.activity.interrupt(claims.playerMenu);
    }
}
