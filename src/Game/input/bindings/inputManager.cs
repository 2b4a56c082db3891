namespace Tarnwick.Game;

/// <summary>
/// The scene's table of named actions and what they are bound to. Answers, for one player, whether an action is held or
/// went down or up in this frame, from touch buttons, keyboard or gamepad.
/// </summary>
[Order(-70)]
public sealed partial class inputManager : Component
{
    public bool ignoreGamepad;
    public bool allowKeyboardAndGamepad;

    /// <summary>Gamepad and keyboard stay usable while touch controls are on.</summary>
    public bool allowGamepadInTouchDevice;
    public gameManager? mainGameManager;
    public playerCharactersManager? charactersManager;

    /// <summary>The first player's.</summary>
    public menuPause? pauseManager;

    /// <summary>
    /// The players whose touch controls come and go with <see cref="setKeyboardControls"/>. Left empty, all of the scene.
    /// </summary>
    public List<playerInputManager> playerInputManagerList = [];

    [Part] internal readonly actionTable actions = new();
    [Part] internal readonly pressedActions pressed = new();
    [Part] internal readonly connectedGamepads gamepads = new();
    [Part] internal readonly gamepadPresses presses = new();
    [Part] internal readonly touchButtons buttons = new();
    [Part] internal readonly unansweredButtons unanswered = new();
    [Part] internal readonly bindingsFile bindings = new();
    [Part] internal readonly rebindingMenu menu = new();
    [Part] internal readonly keyCapture capture = new();

    /// <summary>Who plays with the keyboard alone; then it is nobody else's, even if no gamepad is there for the others.</summary>
    internal playerInputManager? keyboardOwner { get; set; }

    public bool touchPlatform { get; private set; }

    public bool usingTouchControls { get; private set; }

    public bool useTouchControls { get; private set; }

    public bool gameManagerPaused { get; private set; }

    public bool gameCurrentlyPaused { get; private set; }

    public bool isUsingTouchControls() => usingTouchControls;

    public bool isGameManagerPaused() => gameManagerPaused;

    public bool isAllowKeyboardAndGamepad() => allowKeyboardAndGamepad;

    public bool isAllowGamepadInTouchDevice() => allowGamepadInTouchDevice;

    /// <summary>Switches the whole scene to keyboard and gamepad (true) or to touch controls.</summary>
    public void setKeyboardControls(bool state)
    {
        findPartners();
        bool touch = !state;
        mainGameManager.OrNull()?.setUseTouchControlsState(touch);
        pauseManager.OrNull()?.setUseTouchControlsState(touch);
        useTouchControls = touch;
        foreach (playerInputManager player in playerInputManagerList)
        {
            player.OrNull()?.changeControlsType(touch);
        }
    }

    public void setUseTouchControlsState(bool state) => useTouchControls = state;

    public void setPauseState(bool state) => gameCurrentlyPaused = state;

    /// <summary>Whoever played one character plays another from now on: with the same keys, gamepad or fingers.</summary>
    internal void handOver(playerInputManager from, playerInputManager to)
    {
        bool hasFingers = from.hasFingers;
        to.takeDevicesOf(from);
        if (hasFingers && to.touchPanel.IsAlive())
        {
            buttons.goOnAt(to.touchPanel);
            to.changeControlsType(usingTouchControls);
            pauseManager = to.pauseManager.OrNull() ?? pauseManager;
            pauseManager.OrNull()?.setUseTouchControlsState(usingTouchControls);
        }
    }

    protected override void OnStart()
    {
        touchPlatform = touchJoystick.checkTouchPlatform();
        findPartners();
        bindings.getGameManagerSettings();
        copyGameState();
        if (buttons.touchButtonList.Count == 0)
        {
            buttons.getTouchButtonList();
        }

        bindings.loadButtonsInput();
        if (touchPlatform && !usingTouchControls)
        {
            startWithTouch();
        }

        if (ignoreGamepad)
        {
            gamepads.forget();
        }
    }

    protected override void OnFrame()
    {
        copyGameState();
        if (!ignoreGamepad)
        {
            gamepads.refresh();
        }
        else if (gamepads.usingGamepad)
        {
            gamepads.forget();
        }

        presses.read();
        gamepads.findDeviceInHand();
        if (usingTouchControls && !gameManagerPaused)
        {
            unanswered.refresh();
            if (!touchPlatform && isWalking())
            {
                setKeyboardControls(true);
                pauseManager.OrNull()?.Get<gameOptions>()?.keepControls();
            }
        }
        else if (touchPlatform && !gameManagerPaused && !gamepads.usingGamepad && isTouched())
        {
            // Whoever has nothing but his fingers can't do without them, whatever he once chose.
            setKeyboardControls(false);
        }

        capture.refresh();
    }

    /// <summary>The interface outlives this table and must get its keys back.</summary>
    protected override void OnDisable() => capture.giveKeysBack();

    /// <summary>Whoever tried the touch controls at a computer has keyboard or gamepad back by walking with it.</summary>
    private bool isWalking() => Scene.Input.RawAxis("Horizontal") != 0f || Scene.Input.RawAxis("Vertical") != 0f
        || (playerInputManagerList.Count > 0 && gamepads.findFree(playerInputManagerList[0], onlyUsed: true) > 0);

    private bool isTouched()
    {
        IReadOnlyList<Touch> touches = Scene.Input.Touches;
        for (int i = 0; i < touches.Count; i++)
        {
            if (touches[i] is { Phase: TouchPhase.Began, FingerId: < InputState.GamepadFinger })
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Rooms may do without a game manager: then the own copy of the flag counts.</summary>
    private void copyGameState()
    {
        usingTouchControls = mainGameManager.OrNull()?.useTouchControls ?? useTouchControls;
        gameManagerPaused = mainGameManager.OrNull()?.gamePaused == true;
    }

    private void startWithTouch()
    {
        setKeyboardControls(false);
        pauseManager.OrNull()?.reloadStart();
        gamepads.useKeyboard();
        copyGameState();
    }

    private void findPartners()
    {
        mainGameManager = mainGameManager.OrNull() ?? Scene.Find<gameManager>();
        charactersManager = charactersManager.OrNull() ?? Scene.Find<playerCharactersManager>();
        if (playerInputManagerList.Count == 0)
        {
            Scene.FindAll(playerInputManagerList);
        }

        playerInputManager? first = playerInputManagerList.Count > 0 ? playerInputManagerList[0].OrNull() : null;
        pauseManager = pauseManager.OrNull() ?? charactersManager.OrNull()?.getPauseManagerFromPlayerByIndex(0) ?? first?.pauseManager;
        buttons.touchPanel = buttons.touchPanel.OrNull() ?? first?.touchPanel;
    }
}
