namespace Tarnwick.Game;

/// <summary>
/// The scene's table of named actions and what they are bound to. Answers, for one player, whether an action is held or
/// went down or up in this frame, from touch buttons, keyboard or gamepad.
/// </summary>
[Order(-70)]
public sealed partial class inputManager : Component
{
    private static readonly KeyCode[] ValidKeyCodes = Enum.GetValues<KeyCode>();

    /// <summary>The action groups; an action is addressed by the group's place here and its place in the group.</summary>
    public List<multiAxes> multiAxesList = [];

    /// <summary>An action's <see cref="Axes.touchButtonIndex"/> 1 means the first of these. Left empty, all below the touch panel.</summary>
    public List<touchButtonListener> touchButtonList = [];

    /// <summary>Left empty, that of the first player.</summary>
    public SceneObject? touchPanel;
    public List<SceneObject> buttonsDisabledAtStart = [];
    public bool ignoreGamepad;
    public bool allowKeyboardAndGamepad;

    /// <summary>Gamepad and keyboard stay usable while touch controls are on.</summary>
    public bool allowGamepadInTouchDevice;
    public bool showKeyboardPressed;
    public gameManager? mainGameManager;
    public playerCharactersManager? charactersManager;

    /// <summary>The first player's.</summary>
    public menuPause? pauseManager;

    /// <summary>The players whose touch controls come and go with <see cref="setKeyboardControls"/>. Left empty, all of the scene.</summary>
    public List<playerInputManager> playerInputManagerList = [];

    [Part] internal readonly unansweredButtons unanswered = new();

    public bool touchPlatform { get; private set; }

    public bool usingTouchControls { get; private set; }

    public bool useTouchControls { get; private set; }

    public bool gameManagerPaused { get; private set; }

    public bool gameCurrentlyPaused { get; private set; }

    /// <summary>How an action has to be pressed to count.</summary>
    public enum buttonType
    {
        getKey = 0,
        getKeyDown = 1,
        getKeyUp = 2,
        negMouseWheel = 3,
        posMouseWheel = 4,
    }

    public enum joystickButtons
    {
        None = -1,
        A = 0,
        B = 1,
        X = 2,
        Y = 3,
        LeftBumper = 4,
        RightBumper = 5,
        Back = 6,
        Start = 7,
        LeftStickClick = 8,
        RightStickClick = 9,
        LeftDPadX = 10,
        RightDPadX = 11,
        TopDPadY = 12,
        BottomDPadY = 13,
        LeftTrigger = 14,
        RightTrigger = 15,
    }

    public bool isUsingGamepad() => usingGamepad;

    public bool isUsingKeyBoard() => usingKeyBoard;

    public bool isUsingTouchControls() => usingTouchControls;

    public bool isGameManagerPaused() => gameManagerPaused;

    public bool isAllowKeyboardAndGamepad() => allowKeyboardAndGamepad;

    public bool isAllowGamepadInTouchDevice() => allowGamepadInTouchDevice;

    public bool isInTouchButtonToDisableList(SceneObject touchButton) => buttonsDisabledAtStart.Contains(touchButton);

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

    public void enableOrDisableTouchButtonByName(bool state, string touchButtonName)
    {
        foreach (touchButtonListener button in touchButtonList)
        {
            if (button.IsAlive() && button.Name == touchButtonName)
            {
                button.Object.SetActive(state);
            }
        }
    }

    public void enableTouchButtonByName(string touchButtonName) => enableOrDisableTouchButtonByName(true, touchButtonName);

    public void disableTouchButtonByName(string touchButtonName) => enableOrDisableTouchButtonByName(false, touchButtonName);

    protected override void OnStart()
    {
        touchPlatform = touchJoystick.checkTouchPlatform();
        findPartners();
        getGameManagerSettings();
        copyGameState();
        if (touchButtonList.Count == 0)
        {
            getTouchButtonList();
        }

        loadButtonsInput();
        if (touchPlatform && !usingTouchControls)
        {
            startWithTouch();
        }

        if (ignoreGamepad)
        {
            forgetGamepads();
        }
    }

    protected override void OnFrame()
    {
        copyGameState();
        if (!ignoreGamepad)
        {
            refreshGamepads();
        }
        else if (usingGamepad)
        {
            forgetGamepads();
        }

        readGamepadAxes();
        findDeviceInHand();
        if (usingTouchControls && !gameManagerPaused)
        {
            unanswered.refresh();
        }

        if (editingInput)
        {
            captureKey();
        }
        else if (isTakenHeld && !Scene.Input.IsHeld(takenKey) && Scene.Input.Axis(takenAxis) == 0f)
        {
            giveKeysBack();
        }
    }

    /// <summary>Rooms may do without a game manager: then the own copy of the flag counts.</summary>
    private void copyGameState()
    {
        usingTouchControls = mainGameManager.OrNull()?.isUsingTouchControls() ?? useTouchControls;
        gameManagerPaused = mainGameManager.OrNull()?.isGamePaused() == true;
    }

    private void startWithTouch()
    {
        setKeyboardControls(false);
        pauseManager.OrNull()?.reloadStart();
        useKeyboard();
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
        touchPanel = touchPanel.OrNull() ?? first?.touchPanel;
    }

    /// <summary>A group of actions.</summary>
    public sealed class multiAxes
    {
        public string axesName = "";

        /// <summary>The group has a page in the rebinding menu.</summary>
        public bool currentlyActive = true;
        public List<Axes> axes = [];
    }

    /// <summary>One action and what it is bound to.</summary>
    public sealed class Axes
    {
        public string Name = "";
        public bool actionEnabled = true;

        /// <summary>The key's name as players see it.</summary>
        public string keyButton = "";
        public joystickButtons joystickButton;

        /// <summary>0 is none; else the place among the touch buttons, counted from 1.</summary>
        public int touchButtonIndex;

        /// <summary>The name of the touch button's object; finds its place by itself.</summary>
        public string touchButtonName = "";
        public KeyCode key = KeyCode.A;
        public string? joystickButtonKeyString;
        public bool joystickButtonKeyAssigned;

        /// <summary>The last frame in which somebody would have answered it.</summary>
        internal long lastAsked = -10;
    }
}
