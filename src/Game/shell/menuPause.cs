/*
 * Keeps one player's paused, dead and touch control states and drives what depends on them at
 * start and in each frame. OnStart finds the managers, lets time and sound run and hides the
 * menus; OnFrame fades the cover, drops lost holders, locks the cursor again after a click and
 * switches the help pages. What the player loses meanwhile is worked out in ownHold from these
 * states and the cursor requests, so a change to one of them has to be followed by
 * holders.refresh.
 */
namespace Tarnwick.Game;

/// <summary>One player's pause menu. It also owns the cursor, the death screen and the way in which all its menus open and close.</summary>
[Order(-80)]
public sealed partial class menuPause : Component
{
    /// <summary>While false, pause requests do nothing.</summary>
    public bool menuPauseEnabled;
    public bool fadeScreenActive = true;
    /// <summary>
    /// Seconds for a full fade, so a larger value is slower: at 2, a frame of 0.02 s takes 0.01 off
    /// the strength, which makes 100 frames. Zero or less clears the screen at once.
    /// </summary>
    public float fadeScreenSpeed = 2f;
    public Image? blackBottomImage;
    /// <summary>
    /// The cover's whole colour. Its A is also the progress of the fade, which OnFrame reads back.
    /// </summary>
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
    [Partner] public playerController? playerControllerManager;
    [Partner] public playerCamera? playerCameraManager;
    [Partner] public playerWeaponsManager? mainWeaponsManager;
    [Partner] public timeBullet? timeManager;
    [Partner] public editControlPosition? editControlPositionManager;
    [Partner] public mouseCursorController? mouseCursorControllerManager;

    private bool inputHelpMenuEnabledState;
    private bool mechanicsHelpMenuEnabledState;

    /// <summary>
    /// The pause method flips this, which is why setMenuPausedState first sets the opposite of what
    /// it wants.
    /// </summary>
    public bool gamePaused { get; private set; }

    /// <summary>
    /// While true, pauseGame goes back to the pause menu instead of resuming.
    /// </summary>
    public bool subMenuActive { get; private set; }

    public bool useTouchControls { get; private set; }

    public bool usingPointAndClick { get; private set; }

    /// <summary>
    /// While true, pause requests are ignored, no menu may open, and the cursor is free while the
    /// camera is held.
    /// </summary>
    public bool dead { get; private set; }

    /// <summary>
    /// Only tells the input manager; useTouchControls stays as it is.
    /// </summary>
    public void enableOrDisableTouchControls(bool state) => input.OrNull()?.setKeyboardControls(!state);

    public void setUseTouchControlsState(bool state)
    {
        useTouchControls = state;
        holders.refresh();
    }

    public bool isUsingTouchControls() => useTouchControls;

    /// <summary>Swaps touch controls with keyboard and gamepad, and resumes the game.</summary>
    public void switchControls()
    {
        useTouchControls = !useTouchControls;
        enableOrDisableTouchControls(useTouchControls);
        // Has to come after the flip, since pause refreshes the holders and touch controls are one
        // of the reasons for a free cursor. It toggles, so the game resumes only if it was paused.
        pause();
        mainGameManager.OrNull()?.setUseTouchControlsState(useTouchControls);
        input.OrNull()?.setUseTouchControlsState(useTouchControls);
    }

    public void enterSubMenu() => subMenuActive = true;

    public void exitSubMenu() => subMenuActive = false;

    /// <summary>Runs the steps of the first frame again.</summary>
    public void reloadStart() => OnStart();

    protected override void OnStart()
    {
        mainGameManager = mainGameManager.OrNull() ?? Scene.Find<gameManager>();
        input = input.OrNull() ?? Scene.Find<inputManager>();
        Scene.Audio.IsPaused = false;
        // The time scale is static and outlasts this component, so a pause that was never ended
        // would otherwise still hold the game at 0.
        Time.Scale = 1f;
        if (mainGameManager.OrNull()?.isUsingTouchControls() == true)
        {
            enableOrDisableTouchControls(true);
        }

        refreshCursor();
        editControlPositionManager.OrNull()?.getTouchButtons(useTouchControls);
        paintScreen(fadeScreenActive ? 1f : 0f);
        pauseMenu.OrNull()?.SetActive(false);
        disableMenuList();
        if (accelerometerSwitchScrollbar.IsAlive() && playerCameraManager.OrNull()?.settings.useAcelerometer == false)
        {
            accelerometerSwitchScrollbar.Value = 0f;
        }

        blurUIPanelMaterial?.SetFloat(BlurSize, 0f);
        if (blurUIPanelImage.IsAlive())
        {
            // An image that already has a material keeps it.
            blurUIPanelImage.Material ??= blurUIPanelMaterial;
        }
    }

    protected override void OnFrame()
    {
        if (fadeScreenActive)
        {
            paintScreen(fadeScreenSpeed > 0f ? alpha.A - (Time.Delta / fadeScreenSpeed) : 0f);
            fadeScreenActive = alpha.A > 0f;
        }

        // Comes before the click is judged, so that a holder that is gone can't keep the cursor
        // free.
        holders.removeLost();
        Cursor cursor = Scene.Input.Cursor;
        // A click into the game locks a free cursor again, unless touch controls, a pause, death
        // or an open window needs it.
        if (!gamePaused && !useTouchControls && !dead && (cursor.IsVisible || cursor.Lock == CursorLock.None)
            && (Scene.Input.WentDown(KeyCode.Mouse0) || Scene.Input.WentDown(KeyCode.Mouse1)) && inGameWindowOpened())
        {
            // Drops only the nameless request; named holders keep theirs.
            cursorState.currentVisible = false;
            holders.refresh();
            refreshCursor();
        }

        if (inputHelpMenuEnabled && inputHelpMenuGameObject.IsAlive() && Scene.Input.WentDown(KeyCode.F1))
        {
            inputHelpMenuGameObject.SetActive(inputHelpMenuEnabledState = !inputHelpMenuEnabledState);
        }

        if (mechanicsHelpMenuEnabled && mechanicsHelpMenuGameObject.IsAlive() && Scene.Input.WentDown(KeyCode.F2))
        {
            mechanicsHelpMenuGameObject.SetActive(mechanicsHelpMenuEnabledState = !mechanicsHelpMenuEnabledState);
        }
    }

    protected override void OnEnable() => refreshCursor();

    protected override void OnDisable()
    {
        // OnEnable takes the cursor again if somebody still holds it then.
        Scene.Input.Cursor.LetGo(this);

        // The blur's strength lies in a material that others may share.
        if (blurUIPanelActive)
        {
            blurUIPanelMaterial?.SetFloat(BlurSize, 0f);
        }
    }

    /// <summary>
    /// Doesn't ask which page was open, so listeners of menuEvent have to bear being told to close
    /// when theirs is closed already, as happens at start.
    /// </summary>
    private void disableMenuList()
    {
        foreach (submenuInfo menu in submeneInfoList)
        {
            menu.menuGameObject.OrNull()?.SetActive(false);
            if (menu.useEventOnClose && menu.menuEvent.ListenerCount > 0)
            {
                menu.menuEvent.Raise();
            }
        }
    }

    /// <summary>Covers the game with the level's colour; 0 shows it clearly.</summary>
    private void paintScreen(float strength)
    {
        // The last step of a fade may fall below zero, such as 0.004 - 0.01; it becomes 0, which
        // switches the image off and lets OnFrame end the fade.
        alpha = alpha.WithAlpha(MathF.Max(strength, 0f));
        if (blackBottomImage.IsAlive())
        {
            blackBottomImage.Colour = alpha;
            blackBottomImage.Enabled = alpha.A > 0f;
        }
    }

    public sealed class submenuInfo
    {
        public string Name = "";
        public SceneObject? menuGameObject;
        public bool useEventOnClose;
        public SceneEvent menuEvent = new();
    }
}
