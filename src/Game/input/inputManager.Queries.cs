namespace Tarnwick.Game;

/// <summary>Whether somebody does an action: asked by every action map, for every action, in every frame.</summary>
public sealed partial class inputManager
{
    private readonly List<int> multiAxesIndexList = [];
    private readonly HashSet<(int Group, int Action)> missingActions = [];

    public bool checkPlayerInputButtonFromMultiAxesList(
        int multiAxesIndex, int axesIndex, buttonType type, int controllerNumber, bool canBeUsedOnPausedGame, bool useOnlyKeyboard)
    {
        announce(multiAxesIndex, axesIndex);
        if (!canAskFor(canBeUsedOnPausedGame))
        {
            return false;
        }

        if (usingTouchControls)
        {
            if (getTouchButtonFromMultiAxesList(multiAxesIndex, axesIndex, type))
            {
                return true;
            }

            if (!allowGamepadInTouchDevice)
            {
                return false;
            }
        }

        if (useOnlyKeyboard || (usingKeyBoard && !allowKeyboardAndGamepad))
        {
            return getKeyboardButtonFromMultiAxesList(multiAxesIndex, axesIndex, type, canBeUsedOnPausedGame);
        }

        if (usingGamepad && getJoystickButtonFromMultiAxesList(multiAxesIndex, axesIndex, type, controllerNumber, canBeUsedOnPausedGame))
        {
            return true;
        }

        return (usingKeyBoard || allowKeyboardAndGamepad)
            && getKeyboardButtonFromMultiAxesList(multiAxesIndex, axesIndex, type, canBeUsedOnPausedGame);
    }

    /// <summary>False while others read the keys, or the game is paused and the action doesn't count then: an answer would say nothing.</summary>
    public bool canAskFor(bool canBeUsedOnPausedGame) => !editingInput && !isTakenHeld && (!gameManagerPaused || canBeUsedOnPausedGame);

    /// <summary>Whether the key or button is down, also in a paused game. Directions of the pad count once a push, and so are never held.</summary>
    public bool isActionHeld(int multiAxesIndex, int axesIndex, int controllerNumber, bool useOnlyKeyboard)
    {
        if (findAction(multiAxesIndex, axesIndex) is not { } action)
        {
            return false;
        }

        if (usingTouchControls && touchButtonList.ElementAtOrDefault(action.touchButtonIndex - 1).OrNull()?.pressed == true)
        {
            return true;
        }

        return (!usingTouchControls || allowGamepadInTouchDevice)
            && ((usingKeyBoard || allowKeyboardAndGamepad || useOnlyKeyboard) && Scene.Input.IsHeld(action.key)
                || (usingGamepad && !useOnlyKeyboard && action.joystickButton is not (>= joystickButtons.LeftDPadX and <= joystickButtons.BottomDPadY)
                    && getJoystickButtonFromMultiAxesList(multiAxesIndex, axesIndex, buttonType.getKey, controllerNumber, true)));
    }

    /// <summary>Somebody answers this action, though it can't be done yet.</summary>
    internal void announce(int multiAxesIndex, int axesIndex)
    {
        if (usingTouchControls && findAction(multiAxesIndex, axesIndex) is { } action)
        {
            action.lastAsked = Time.FrameCount;
        }
    }

    /// <summary>Answers by the finger that pressed the button: another one that comes down right after it presses nothing again.</summary>
    public bool getTouchButtonFromMultiAxesList(int multiAxesIndex, int axesIndex, buttonType type)
    {
        if (gameManagerPaused || !usingTouchControls || findAction(multiAxesIndex, axesIndex) is not { actionEnabled: true } action)
        {
            return false;
        }

        int index = action.touchButtonIndex - 1;
        if (index < 0 || index >= touchButtonList.Count || !touchButtonList[index].IsAlive())
        {
            return false;
        }

        touchButtonListener button = touchButtonList[index];
        return type switch
        {
            buttonType.getKey => button.pressed && getPhase(button.fingerId) is TouchPhase.Stationary or TouchPhase.Moved,
            buttonType.getKeyDown => button.pressedDown && getPhase(button.fingerId) == TouchPhase.Began,
            buttonType.getKeyUp => button.pressedUp && getPhase(button.fingerId) == TouchPhase.Ended,
            _ => false,
        };
    }

    public bool getKeyboardButtonFromMultiAxesList(int multiAxesIndex, int axesIndex, buttonType type, bool canBeUsedOnPausedGame)
    {
        if (!takesKeys(canBeUsedOnPausedGame) || findAction(multiAxesIndex, axesIndex) is not { } action)
        {
            return false;
        }

        if (type is buttonType.negMouseWheel or buttonType.posMouseWheel)
        {
            float turn = Scene.Input.Axis("Mouse ScrollWheel");
            return type == buttonType.negMouseWheel ? turn < 0f : turn > 0f;
        }

        if (!isKeyPressed(action.key, type))
        {
            return false;
        }

        if (showKeyboardPressed)
        {
            Print(describe(type) + action.keyButton);
        }

        return action.actionEnabled;
    }

    /// <summary>The name of the first key that is held, went down or went up in this frame; empty when none.</summary>
    public string getKeyPressed(buttonType type, bool canBeUsedOnGamePaused)
    {
        if (!takesKeys(canBeUsedOnGamePaused))
        {
            return "";
        }

        foreach (KeyCode key in ValidKeyCodes)
        {
            if (isKeyPressed(key, type))
            {
                return key.ToString();
            }
        }

        return "";
    }

    /// <summary>All keys that went down in this frame, in the order in which they were pressed: for reading words.</summary>
    public IReadOnlyList<KeyCode> getPressedKeys(bool canBeUsedOnGamePaused) =>
        takesKeys(canBeUsedOnGamePaused) ? Scene.Input.PressedKeys : [];

    /// <summary>What a prompt calls the key or button of this action.</summary>
    public string getButtonKey(string actionName) => getButtonKey(actionName, gamepadInHand);

    internal string getButtonKey(string actionName, bool forGamepad)
    {
        foreach (multiAxes group in multiAxesList)
        {
            foreach (Axes action in group.axes)
            {
                if (action.Name == actionName)
                {
                    return forGamepad && action.joystickButton != joystickButtons.None ? action.joystickButton.ToString() : action.keyButton;
                }
            }
        }

        return "";
    }

    /// <summary>-1 when there is no such group.</summary>
    public int getAxesListIndexByName(string axesName) => multiAxesList.FindIndex(group => group.axesName == axesName);

    private static string describe(buttonType type) => type switch
    {
        buttonType.getKeyUp => "Get Key Up: ",
        buttonType.getKeyDown => "Get Key Down: ",
        _ => "Get Key: ",
    };

    private bool takesKeys(bool canBeUsedOnPausedGame) =>
        (!gameManagerPaused || canBeUsedOnPausedGame) && (!usingTouchControls || allowGamepadInTouchDevice);

    private bool isKeyPressed(KeyCode key, buttonType type) => type switch
    {
        buttonType.getKey => Scene.Input.IsHeld(key),
        buttonType.getKeyDown => Scene.Input.WentDown(key),
        buttonType.getKeyUp => Scene.Input.WentUp(key),
        _ => false,
    };

    private TouchPhase? getPhase(int fingerId)
    {
        for (int i = 0; i < touchJoystick.countTouches(Scene.Input, touchPlatform); i++)
        {
            if (touchJoystick.touchAt(Scene.Input, i) is var touch && touch.FingerId == fingerId)
            {
                return touch.Phase;
            }
        }

        return null;
    }

    /// <summary>Null, with a warning the first time, for places outside the table as it was loaded.</summary>
    private Axes? findAction(int group, int action)
    {
        if (group < 0 || group >= numberOfMultiAxes || group >= multiAxesList.Count)
        {
            if (missingActions.Add((group, -1)))
            {
                Print("WARNING: The input manager is trying to access to an action which has changed or has been removed");
            }

            return null;
        }

        if (action < 0 || action >= multiAxesIndexList[group] || action >= multiAxesList[group].axes.Count)
        {
            if (missingActions.Add((group, action)))
            {
                Print("WARNING: The input manager is trying to access to an action which has changed or has been removed in the Group of "
                    + $"actions called {multiAxesList[group].axesName} \n Please, check the Player Input Manager to configure properly this "
                    + "group of actions according to the settings in the main customm Input Manager of Tarnwick");
            }

            return null;
        }

        return multiAxesList[group].axes[action];
    }
}
