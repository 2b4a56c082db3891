namespace Tarnwick.Game;

/// <summary>
/// One player's actions and axes. Raises the event of each action that the player does, and gathers movement and look
/// from whatever device is in hand.
/// </summary>
[Order(-60)]
public sealed partial class playerInputManager : Component
{
    public List<screenActionInfo> screenActionInfoList = [];
    public inputManager? input;
    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }
    public bool inputEnabled = true;

    /// <summary>While false, only actions marked for a paused game are asked for.</summary>
    public bool inputCurrentlyActive = true;
    public bool showDebugActions;
    public bool useOnlyKeyboard;

    private readonly actionMap<multiAxes, Axes> actions = new();

    /// <summary>Things in the world whose keys are shown.</summary>
    private readonly List<(string Hint, Component Thing)> explained = [];

    /// <summary>When he did each action last, by its name.</summary>
    private readonly Dictionary<string, double> done = [];
    private bool checkKeyUp;
    private bool usingKeyBoard;
    private bool allowKeyboardAndGamepad;
    private bool allowGamepadInTouchDevice;

    /// <summary>Whose devices count here, while he steers this character from afar.</summary>
    private playerInputManager? leader;

    [BeginsAnew("keys and pads as they are now")]
    public List<multiAxes> multiAxesList
    {
        get => actions.groups;
        set => actions.groups = value;
    }

    public int playerID { get; private set; }

    public bool playerIsDead => playerControllerManager?.isDead == true;

    public bool usingTouchControls { get; private set; }

    public bool usingGamepad { get; private set; }

    public bool checkPlayerInputButtonFromMultiAxesList(
        int multiAxesIndex, int axesIndex, inputManager.buttonType type, bool canBeUsedOnPausedGame) =>
        inputEnabled && !playerIsDead && input.IsAlive() && input.checkPlayerInputButtonFromMultiAxesList(
            multiAxesIndex, axesIndex, type, playerID, canBeUsedOnPausedGame, useOnlyKeyboard);

    public bool checkPlayerInputButtonWithoutEvents(int multiAxesStringIndex, int axesStringIndex, inputManager.buttonType buttonType) =>
        checkPlayerInputButtonFromMultiAxesList(multiAxesStringIndex, axesStringIndex, buttonType, false);

    public void setPlayerInputEnabledState(bool state) => inputEnabled = state;

    public void setInputCurrentlyActiveState(bool state) => inputCurrentlyActive = state;

    public void setPlayerID(int newID)
    {
        playerID = newID;
        nameGamepadAxes();
    }

    internal bool hasAction(string groupName, string name) => actions.has(groupName, name);

    public void setPlayerInputActionState(bool playerInputActionState, string multiAxesInputName, string axesInputName) =>
        actions.setActionEnabled(playerInputActionState, multiAxesInputName, axesInputName);

    public void setPlayerInputMultiAxesState(bool state, string multiAxesInputName) => actions.setGroupsActive(state, multiAxesInputName);

    public void enablePlayerInputMultiAxes(string multiAxesInputName) => setPlayerInputMultiAxesState(true, multiAxesInputName);

    public void disablePlayerInputMultiAxes(string multiAxesInputName) => setPlayerInputMultiAxesState(false, multiAxesInputName);

    public void setMultiAxesEnabledState(bool state) => actions.setGroupsActive(state);

    public void setAllActionsEnabledState(int multiAxesListIndex, bool state) => actions.setActionsEnabled(state, multiAxesListIndex);

    /// <summary>Shows an on-screen hint or hides it. While touch controls are in use nobody sees it: they say what they do.</summary>
    public void enableOrDisableActionScreen(string actionScreenName, bool state)
    {
        foreach (screenActionInfo hint in screenActionInfoList)
        {
            if (hint.screenActionName == actionScreenName)
            {
                hint.isWanted = state;
                hint.screenActionsGameObject.OrNull()?.SetActive(state && !usingTouchControls);
            }
        }
    }

    /// <summary>For something in the world: the hint goes with it, if it is destroyed while it is used.</summary>
    internal void explain(Component thing, string actionScreenName, bool state)
    {
        explained.RemoveAll(one => one.Hint == actionScreenName);
        if (state)
        {
            explained.Add((actionScreenName, thing));
        }

        enableOrDisableActionScreen(actionScreenName, state);
    }

    internal void noteDone(string action) => done[action] = Time.Now;

    internal bool hasDone(string action, double since) => done.TryGetValue(action, out double last) && last >= since;

    public inputManager? getInputManager() => input;

    /// <summary>Shows a touch button while there is a use for it. Only a change counts: others may show or hide it, too.</summary>
    internal void offerTouchButton(string name, ref bool isOffered, bool state)
    {
        if (isOffered != state && input.IsAlive() && hasFingers)
        {
            isOffered = state;
            input.enableOrDisableTouchButtonByName(state, name);
        }
    }

    public bool isUsingTouchControls() => usingTouchControls;

    /// <summary>Whoever has no keys to play with reads of a gamepad's, also while he has to find one.</summary>
    internal bool hasGamepadInHand => !useOnlyKeyboard
        && (((playerID > 1 || isKeyboardTaken) && !isAlone) || input.OrNull()?.gamepadInHand == true);

    /// <summary>Another player has the keyboard for himself.</summary>
    internal bool isKeyboardTaken => !useOnlyKeyboard && input.OrNull()?.keyboardOwner.OrNull() is { useOnlyKeyboard: true };

    /// <summary>The keys of the keyboard are this player's.</summary>
    public bool hasKeyboard() => keyboardActive;

    public string getButtonKey(string actionName) => !input.IsAlive() ? ""
        : input.actions.getButtonKey(actionName, hasGamepadInHand);

    public menuPause? getPauseManager() => pauseManager;

    /// <summary>The player's own gamepad is connected.</summary>
    internal bool hasGamepad => Scene.Input.HasGamepad(playerID);

    /// <summary>Whoever has lost his gamepad does nothing, and nobody should wait for him.</summary>
    internal bool isInHands => hasGamepad || devices.HasKeyboard;

    internal void takeKeyboard() => take(gamepad: 0);

    /// <summary>Instead of the keyboard, which is nobody's from then on.</summary>
    internal void takeGamepad(int number) => take(number);

    /// <summary>Nobody else plays here, so every gamepad is his.</summary>
    internal bool isAlone => input.OrNull()?.charactersManager.OrNull() is not { isShared: true };

    protected override string? FindGap(NameScope level) => base.FindGap(level) ?? actions.findMisplaced(level.Find<inputManager>());

    protected override void OnStart()
    {
        input = input.OrNull() ?? Scene.Find<inputManager>();
        if (playerControllerManager.IsAlive())
        {
            // Whom nobody numbered plays alone, with the first gamepad.
            playerControllerManager.playerID = useOnlyKeyboard ? 0 : Math.Max(playerControllerManager.playerID, 1);
            playerID = playerControllerManager.playerID;
        }

        nameGamepadAxes();
        beginTouch();
        if (input != null)
        {
            actions.bind(input, this);
        }
    }

    protected override void OnFrame()
    {
        forgetLost();
        followLeader(leader.OrNull());
        bool mayChange = isAlone && !leader.IsAlive() && !useOnlyKeyboard;
        if (mayChange && !Scene.Input.IsGamepadUsed(playerID)
            && input.OrNull()?.gamepads.findFree(this, onlyUsed: true) is > 0 and var used)
        {
            take(used);
        }

        if (inputEnabled)
        {
            // Nothing happens before the player touches anything: what a level starts with isn't a press.
            checkKeyUp |= Scene.Input.IsAnythingHeld || Scene.Input.MouseWheel != 0f || input.OrNull()?.gamepadInHand == true;

            // With the keyboard in other hands there may be nothing to play with until a gamepad is connected.
            bool hasDevice = !isKeyboardTaken || usingGamepad || usingTouchControls;
            if (hasDevice && checkKeyUp)
            {
                // The dead still act: they open menus and the console.
                actions.raise(this, onlyOnPausedGame: !inputCurrentlyActive, showDebugActions);
            }
            else if (hasDevice && hasFingers && input.IsAlive())
            {
                actions.announce(input, playerControllerManager);
            }

            copyDevices();
            readAxes();
        }
        else
        {
            actions.letGo(this);
        }

        replaceAxes();
    }

    /// <summary>This character moves by what somebody else's player has in hand, until it rests again.</summary>
    internal void followPlayer(playerInputManager? player, bool state)
    {
        leader = state ? player : null;
        followLeader(player);
        setPlayerInputEnabledState(state);
    }

    private void followLeader(playerInputManager? player)
    {
        if (player != null && (player.playerID, player.useOnlyKeyboard) != (playerID, useOnlyKeyboard))
        {
            takeDevicesOf(player);
        }
    }

    internal void takeDevicesOf(playerInputManager player)
    {
        useOnlyKeyboard = player.useOnlyKeyboard;
        setPlayerID(player.playerID);
    }

    private void take(int gamepad)
    {
        useOnlyKeyboard = gamepad == 0;
        setPlayerID(gamepad);

        // An open menu goes on with the other device.
        pauseManager?.refreshCursor();
    }

    private void forgetLost()
    {
        for (int i = explained.Count - 1; i >= 0; i--)
        {
            if (!explained[i].Thing.IsAlive())
            {
                explain(explained[i].Thing, explained[i].Hint, false);
            }
        }
    }

    /// <summary>The player took up another device while hints were on the screen.</summary>
    private void showHints()
    {
        foreach (screenActionInfo hint in screenActionInfoList)
        {
            if (hint.isWanted)
            {
                hint.screenActionsGameObject.OrNull()?.SetActive(!usingTouchControls);
            }
        }
    }

    private void copyDevices()
    {
        // Rooms may do without the scene's table; the keyboard works all the same.
        bool touches = input.OrNull()?.usingTouchControls == true && hasFingers;
        if (usingTouchControls != touches)
        {
            usingTouchControls = touches;
            showHints();
        }

        if (useOnlyKeyboard)
        {
            input.OrNull()?.keyboardOwner = this;
        }

        usingKeyBoard = (input.OrNull()?.usingKeyBoard ?? true) && !isKeyboardTaken;
        usingGamepad = input.OrNull()?.usingGamepad == true;
        allowKeyboardAndGamepad = input.OrNull()?.allowKeyboardAndGamepad == true;
        allowGamepadInTouchDevice = input.OrNull()?.allowGamepadInTouchDevice == true;
    }

    /// <summary>A group of the player's actions.</summary>
    public sealed class multiAxes : mappedGroup<Axes>;

    /// <summary>One action of the player, and what it calls.</summary>
    public sealed class Axes : mappedAction;

    /// <summary>A hint panel by name.</summary>
    public sealed class screenActionInfo
    {
        [EntryName] public string screenActionName = "";
        [BeginsAnew("whoever comes back is told his keys", Reach = AnewReach.All)] public SceneObject? screenActionsGameObject;

        internal bool isWanted { get; set; }
    }
}
