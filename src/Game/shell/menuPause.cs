namespace Tarnwick.Game;

/// <summary>One player's pause menu. It also owns the cursor, the death screen and the way in which all its menus open and close.</summary>
[Order(-80)]
[Outline("not built yet")]
public sealed partial class menuPause : Component
{
    /// <summary>While false, pause requests do nothing.</summary>
    public bool menuPauseEnabled;
    public bool fadeScreenActive = true;
    public float fadeScreenSpeed = 2f;
    public Image? blackBottomImage;
    public Colour alpha;
    public SceneObject? pauseMenu;
    public Transform? pauseMenuParent;
    public SceneObject? dieMenu;
    public List<submenuInfo> submeneInfoList = [];

    /// <summary>A pause request while a player menu is open only closes that menu.</summary>
    public bool closeOnlySubMenuIfOpenOnEscape;
    public bool useBlurUIPanelOnPause;
    public bool inputHelpMenuEnabled;
    public SceneObject? inputHelpMenuGameObject;
    public bool mechanicsHelpMenuEnabled;
    public SceneObject? mechanicsHelpMenuGameObject;
    public ScrollBar? accelerometerSwitchScrollbar;
    public gameManager? mainGameManager;
    public inputManager? input;
    public playerController? playerControllerManager;
    public playerCamera? playerCameraManager;
    public playerWeaponsManager? mainWeaponsManager;
    public timeBullet? timeManager;
    public editControlPosition? editControlPositionManager;
    public mouseCursorController? mouseCursorControllerManager;

    public bool gamePaused { get; private set; }

    public bool subMenuActive { get; private set; }

    public bool playerMenuActive { get; private set; }

    public bool useTouchControls { get; private set; }

    public bool usingDevice { get; private set; }

    public bool usingPointAndClick { get; private set; }

    public bool usingSubMenu { get; private set; }

    public bool dead { get; private set; }

    public cursorStateInfo cursorState { get; } = new();

    public void inputPauseGame() => pauseGame();

    /// <summary>Goes back from a sub menu to the pause menu, or else pauses or resumes.</summary>
    public void pauseGame() { }

    public void pause() { }

    /// <summary>Brings only this player into that state; the other players are not told.</summary>
    public void setMenuPausedState(bool state) { }

    public bool isMenuPaused() => gamePaused;

    /// <summary>Frees or locks the cursor. Two requests to show need two to hide.</summary>
    public void showOrHideCursor(bool value) { }

    public void setCurrentCursorState(bool state) => cursorState.currentVisible = state;

    public void setPreviousCursorState(bool state) => cursorState.previousVisible = state;

    public void setCurrentCameraState(bool state) => cursorState.currentCameraEnabled = state;

    public void setPreviousCameraState(bool state) => cursorState.previousCameraEnabled = state;

    /// <summary>True lets the player's camera turn.</summary>
    public void changeCameraState(bool state) { }

    /// <summary>Notes a camera that was frozen (true) or released by others, without touching it.</summary>
    public void changeCursorState(bool state) { }

    public void enableOrDisableTouchControls(bool state) { }

    public void setUseTouchControlsState(bool state) => useTouchControls = state;

    public bool isUsingTouchControls() => useTouchControls;

    public void switchControls() { }

    public void enterSubMenu() => subMenuActive = true;

    public void exitSubMenu() => subMenuActive = false;

    public void death() { }

    public void getUp() { }

    public void restart() { }

    public void confirmGoToHomeMenu() { }

    public void confirmExit() => Scene.Quit();

    /// <summary>Runs the steps of the first frame again.</summary>
    public void reloadStart() { }

    public sealed class cursorStateInfo
    {
        public bool currentVisible;
        public bool previousVisible;
        public bool currentCameraEnabled;
        public bool previousCameraEnabled;
    }

    public sealed class submenuInfo
    {
        public string Name = "";
        public SceneObject? menuGameObject;
        public bool useEventOnClose;
        public SceneEvent menuEvent = new();
    }
}
