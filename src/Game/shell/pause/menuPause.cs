namespace Tarnwick.Game;

/// <summary>One player's pause menu. It also owns the cursor, the death screen and the way in which all its menus open and close.</summary>
[Order(-80)]
public sealed partial class menuPause : Component, IAnswersKeys
{
    /// <summary>While false, pause requests do nothing.</summary>
    public bool menuPauseEnabled;
    public Transform? pauseMenuParent;

    /// <summary>A pause request while a player menu is open only closes that menu.</summary>
    public bool closeOnlySubMenuIfOpenOnEscape;
    public bool useBlurUIPanelOnPause;
    public ScrollBar? accelerometerSwitchScrollbar;
    public gameManager? mainGameManager;
    public inputManager? input;
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public playerWeaponsManager? mainWeaponsManager { get => field.OrNull(); set; }
    [Partner] public timeBullet? timeManager { get => field.OrNull(); set; }
    [Partner] public editControlPosition? editControlPositionManager { get => field.OrNull(); set; }
    [Partner] public mouseCursorController? mouseCursorControllerManager { get => field.OrNull(); set; }

    [Part] internal readonly pauseState pausing = new();
    [Part] internal readonly ingameMenus menus = new();
    [Part] internal readonly menuBlur blur = new();
    [Part] internal readonly screenShade shade = new();
    [Part] internal readonly helpPanels help = new();
    [Part] internal readonly waysOut exits = new();
    [Part] internal readonly playerHud hud = new();
    [Part] internal readonly playerOptions options = new();
    [Part] internal readonly menuTime speed = new();

    public bool useTouchControls { get; private set; }

    public void enableOrDisableTouchControls(bool state) => input.OrNull()?.setKeyboardControls(!state);

    public void setUseTouchControlsState(bool state)
    {
        useTouchControls = state;
        refreshClaims();
    }

    bool IAnswersKeys.answers(string operation) => operation switch
    {
        nameof(openOrClosePlayerMenu) => playerMenuActive || canOpenMenuInSeat,
        nameof(inputLeaveDevice) => pausing.leadsPauseOut,
        _ => true,
    };

    public bool isUsingTouchControls() => useTouchControls;

    /// <summary>Swaps touch controls with keyboard and gamepad, and resumes the game.</summary>
    [ActsOnce]
    public void switchControls()
    {
        setTouchControls(!useTouchControls);
        pausing.pause();
    }

    /// <summary>There is one set of them for all players: whoever can't have it leaves it alone.</summary>
    internal void setTouchControls(bool state)
    {
        if (options.playerInput is { hasFingers: false })
        {
            return;
        }

        useTouchControls = state;
        enableOrDisableTouchControls(state);
        mainGameManager.OrNull()?.setUseTouchControlsState(state);
        input.OrNull()?.setUseTouchControlsState(state);
    }

    /// <summary>Runs the steps of the first frame again.</summary>
    public void reloadStart() => OnStart();

    protected override void OnCreate() => joinCharacter();

    protected override void OnStart()
    {
        mainGameManager = mainGameManager.OrNull() ?? Scene.Find<gameManager>();
        input = input.OrNull() ?? Scene.Find<inputManager>();
        worldSpeed.begin(Scene);
        if (mainGameManager.OrNull()?.useTouchControls == true)
        {
            enableOrDisableTouchControls(true);
        }

        refreshCursor();
        editControlPositionManager?.getTouchButtons(useTouchControls);
        shade.paint(shade.fadeScreenActive ? 1f : 0f);
        pausing.pauseMenu.OrNull()?.SetActive(false);
        pausing.closeSubMenus();
        if (accelerometerSwitchScrollbar.IsAlive() && playerCameraManager?.settings.useAcelerometer == false)
        {
            accelerometerSwitchScrollbar.Value = 0f;
        }

        blur.prepare();
    }

    protected override void OnFrame()
    {
        shade.fade();
        activity.removeLost();
        exits.closeForTheFallen();
        pausing.waitForReturn();
        pausing.followFriend();
        pausing.showFirstKey();
        if (isClickedBack())
        {
            cursorState.forgetShows();
            refreshClaims();
            refreshCursor();
        }

        help.readKeys();
    }

    protected override void OnEnable() => refreshCursor();

    /// <summary>The world waits for nobody who is gone.</summary>
    protected override void OnDestroy() => worldSpeed.letGo(this);

    protected override void OnDisable()
    {
        Scene.Input.Cursor.LetGo(this);
        if (blur.blurUIPanelActive)
        {
            blur.clear();
        }
    }

    /// <summary>A click into the game takes back a cursor that no window needs.</summary>
    private bool isClickedBack()
    {
        bool isPlaying = !pausing.gamePaused && !useTouchControls && !exits.dead;
        bool isLoose = Scene.Input.Cursor is { IsVisible: true } or { Lock: CursorLock.None };
        playerInputManager? hands = options.playerInput.OrNull();
        bool isClicked = hands?.wentDown(KeyCode.Mouse0) ?? Scene.Input.WentDown(KeyCode.Mouse0);
        isClicked |= hands?.wentDown(KeyCode.Mouse1) ?? Scene.Input.WentDown(KeyCode.Mouse1);
        return isPlaying && isLoose && isClicked && menus.inGameWindowOpened();
    }
}
