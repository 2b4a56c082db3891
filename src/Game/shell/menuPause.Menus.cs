namespace Tarnwick.Game;

/// <summary>How the player's full-screen menus open and close.</summary>
public sealed partial class menuPause
{
    public List<ingameMenuInfo> ingameMenuInfoList = [];

    /// <summary>The menus that "next" and "previous" go through.</summary>
    public List<playerMenuInfo> playerMenuInfoList = [];
    public bool useBlurUIPanelOnPlayerMenu;
    public SceneObject? blurUIPanel;
    public Material? blurUIPanelMaterial;
    public Image? blurUIPanelImage;
    public float blurUIPanelValue = 4.4f;
    public float blurUIPanelSpeed = 10f;

    /// <summary>0 to 255, like its speed.</summary>
    public float blurUIPanelAlphaValue = 120f;
    public float blurUIPanelAlphaSpeed = 10f;
    public Transform? blurUIPanelParent;

    public int currentPlayerMenuInfoIndex { get; private set; }

    public bool blurUIPanelActive { get; private set; }

    /// <summary>A menu tells that it opens or closes, and whether the world behind it shall blur.</summary>
    public void openOrClosePlayerMenu(bool state, Transform? blurUIParent, bool useBlurUIPanel) { }

    public void openPlayerMenuWithBlurPanel(Transform? blurUIParent) { }

    public void setIngameMenuOpenedState(string ingameMenuName, bool state) { }

    /// <summary>False while a window holds the cursor.</summary>
    public bool inGameWindowOpened() => true;

    public void usingDeviceState(bool state) => usingDevice = state;

    public void usingPointAndClickState(bool state) => usingPointAndClick = state;

    public void usingSubMenuState(bool state) => usingSubMenu = state;

    /// <summary>Takes touch controls away while a menu is open (false) and gives them back (true).</summary>
    public void checkTouchControls(bool state) { }

    public void showOrHideMouseCursorController(bool state) { }

    public void setHeadBobPausedState(bool state) { }

    /// <summary>Health bars, objective markers and pickup icons over the world.</summary>
    public void enableOrDisableDynamicElementsOnScreen(bool state) { }

    public void changeBlurUIPanelValue(bool state, Transform? blurUIParent, bool useBlurUIPanel) { }

    public void resetPauseMenuBlurPanel() { }

    /// <summary>Opens the first player menu, or closes the open one.</summary>
    public void openOrClosePlayerMenu() { }

    public void openNextPlayerOpenMenu() { }

    public void openPreviousPlayerOpenMenu() { }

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
