using static Tarnwick.Game.inputManager;

namespace Tarnwick.Game;

/// <summary>Whether somebody does an action: asked by every action map, for every action, in every frame.</summary>
public sealed class pressedActions : ComponentPart<inputManager>
{
    internal static readonly KeyCode[] ValidKeyCodes = Enum.GetValues<KeyCode>();

    public bool showKeyboardPressed;

    /// <summary>
    /// Whether this player does that action in this frame. Who let go while nobody could ask is heard as soon as somebody can.
    /// </summary>
    internal bool isDone(playerInputManager player, int group, mappedAction action)
    {
        if (!canAskFor(action.canBeUsedOnPausedGame))
        {
            return false;
        }

        if (Owner.usingTouchControls && Owner.buttons.isFor(player.playerID, player.useOnlyKeyboard) && action.isAnswered)
        {
            announce(group, action.axesStringIndex, action.isOn, action.words);
        }

        if (Owner.actions.find(group, action.axesStringIndex) is { } known && player.isClick(known))
        {
            bool isLetGo = action.wasHeld;
            action.wasHeld = false;
            return isLetGo;
        }

        bool answer = isPressed(
            group, action.axesStringIndex, action.buttonPressType, player.playerID, action.canBeUsedOnPausedGame, player.useOnlyKeyboard);
        if (action.buttonPressType == buttonType.getKeyUp)
        {
            bool isHeld = isActionHeld(group, action.axesStringIndex, player.playerID, player.useOnlyKeyboard);
            if (action.tapLasts && isKeptByTap(player, group, action))
            {
                isHeld = true;
                answer = false;
            }

            answer |= action.wasHeld && !isHeld;
            action.wasHeld = isHeld;
        }

        return answer;
    }

    public bool checkPlayerInputButtonFromMultiAxesList(
        int multiAxesIndex, int axesIndex, buttonType type, int controllerNumber, bool canBeUsedOnPausedGame, bool useOnlyKeyboard)
    {
        if (Owner.buttons.isFor(controllerNumber, useOnlyKeyboard))
        {
            announce(multiAxesIndex, axesIndex);
        }

        return isPressed(multiAxesIndex, axesIndex, type, controllerNumber, canBeUsedOnPausedGame, useOnlyKeyboard);
    }

    private bool isPressed(
        int multiAxesIndex, int axesIndex, buttonType type, int controllerNumber, bool canBeUsedOnPausedGame, bool useOnlyKeyboard)
    {
        if (!canAskFor(canBeUsedOnPausedGame))
        {
            return false;
        }

        if (Owner.usingTouchControls)
        {
            if (Owner.buttons.isFor(controllerNumber, useOnlyKeyboard)
                && getTouchButtonFromMultiAxesList(multiAxesIndex, axesIndex, type))
            {
                return true;
            }

            if (!Owner.allowGamepadInTouchDevice)
            {
                return false;
            }
        }

        if (useOnlyKeyboard || (Owner.gamepads.usingKeyBoard && !Owner.allowKeyboardAndGamepad))
        {
            return getKeyboardButtonFromMultiAxesList(multiAxesIndex, axesIndex, type, canBeUsedOnPausedGame);
        }

        if (Owner.gamepads.usingGamepad
            && Owner.gamepads.getJoystickButtonFromMultiAxesList(multiAxesIndex, axesIndex, type, controllerNumber, canBeUsedOnPausedGame))
        {
            return true;
        }

        return (Owner.gamepads.usingKeyBoard || Owner.allowKeyboardAndGamepad)
            && getKeyboardButtonFromMultiAxesList(multiAxesIndex, axesIndex, type, canBeUsedOnPausedGame);
    }

    /// <summary>
    /// False while others read the keys, or the game is paused and the action doesn't count then: an answer would say nothing.
    /// </summary>
    private bool canAskFor(bool canBeUsedOnPausedGame) =>
        !Owner.capture.editingInput && !Owner.capture.isTakenHeld && (!Owner.gameManagerPaused || canBeUsedOnPausedGame);

    /// <summary>
    /// Whether the key or button is down, also in a paused game. Directions of the pad count once a push, and so are never held.
    /// </summary>
    private bool isActionHeld(int multiAxesIndex, int axesIndex, int controllerNumber, bool useOnlyKeyboard)
    {
        if (Owner.actions.find(multiAxesIndex, axesIndex) is not { } action)
        {
            return false;
        }

        if (Owner.usingTouchControls && Owner.buttons.isFor(controllerNumber, useOnlyKeyboard) && Owner.buttons.of(action)?.pressed == true)
        {
            return true;
        }

        return (!Owner.usingTouchControls || Owner.allowGamepadInTouchDevice)
            && ((Owner.gamepads.usingKeyBoard || Owner.allowKeyboardAndGamepad || useOnlyKeyboard)
                && !isFinger(action.key) && Scene.Input.IsHeld(action.key)
                || (Owner.gamepads.usingGamepad && !useOnlyKeyboard
                    && action.joystickButton is not (>= joystickButtons.LeftDPadX and <= joystickButtons.BottomDPadY)
                    && Owner.gamepads.getJoystickButtonFromMultiAxesList(
                        multiAxesIndex, axesIndex, buttonType.getKey, controllerNumber, true)));
    }

    private bool isKeptByTap(playerInputManager player, int group, mappedAction action) =>
        Owner.usingTouchControls && Owner.buttons.isFor(player.playerID, player.useOnlyKeyboard)
        && Owner.actions.find(group, action.axesStringIndex) is { } known && Owner.buttons.of(known) is { } button
        && action.tap.holds(Time, button.pressed, action.isOn);

    /// <summary>Somebody answers this action, though it can't be done yet.</summary>
    /// <param name="words">Where the usual ones don't fit.</param>
    internal void announce(int multiAxesIndex, int axesIndex, bool isOn = false, string words = "")
    {
        if (Owner.usingTouchControls && Owner.actions.find(multiAxesIndex, axesIndex) is { } action)
        {
            action.lastAsked = Time.FrameCount;
            action.wordsForNow = words;
            action.lastOn = isOn ? Time.FrameCount : action.lastOn;
        }
    }

    /// <summary>Answers by the finger that pressed the button: another one that comes down right after it presses nothing again.</summary>
    public bool getTouchButtonFromMultiAxesList(int multiAxesIndex, int axesIndex, buttonType type)
    {
        if (Owner.gameManagerPaused || !Owner.usingTouchControls
            || Owner.actions.find(multiAxesIndex, axesIndex) is not { actionEnabled: true } action
            || Owner.buttons.of(action) is not { } button)
        {
            return false;
        }

        return type switch
        {
            buttonType.getKey => button.pressed && fingers.find(Scene, button.fingerId)?.Phase is TouchPhase.Stationary or TouchPhase.Moved,
            buttonType.getKeyDown => button.isTapped
                || (button.pressedDown && fingers.find(Scene, button.fingerId)?.Phase == TouchPhase.Began),
            buttonType.getKeyUp => button.isTapOver
                || (button.pressedUp && fingers.find(Scene, button.fingerId)?.Phase == TouchPhase.Ended),
            _ => false,
        };
    }

    public bool getKeyboardButtonFromMultiAxesList(int multiAxesIndex, int axesIndex, buttonType type, bool canBeUsedOnPausedGame)
    {
        if (!takesKeys(canBeUsedOnPausedGame) || Owner.actions.find(multiAxesIndex, axesIndex) is not { } action || isFinger(action.key))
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
            Scene.Log.Info(describe(type) + action.keyButton);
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

    /// <summary>
    /// All keys that went down in this frame, in the order in which they were pressed, as this keyboard writes them: for reading words.
    /// </summary>
    public IReadOnlyList<KeyCode> getPressedKeys(bool canBeUsedOnGamePaused) =>
        takesKeys(canBeUsedOnGamePaused) ? Scene.Input.WrittenKeys : [];

    internal static string describe(buttonType type) => type switch
    {
        buttonType.getKeyUp => "Get Key Up: ",
        buttonType.getKeyDown => "Get Key Down: ",
        _ => "Get Key: ",
    };

    internal bool takesKeys(bool canBeUsedOnPausedGame) =>
        (!Owner.gameManagerPaused || canBeUsedOnPausedGame) && (!Owner.usingTouchControls || Owner.allowGamepadInTouchDevice);

    /// <summary>The mouse stands in for a finger, and its button presses what it is on.</summary>
    private bool isFinger(KeyCode key) => Owner.usingTouchControls && key == KeyCode.Mouse0;

    private bool isKeyPressed(KeyCode key, buttonType type) => type switch
    {
        buttonType.getKey => Scene.Input.IsHeld(key),
        buttonType.getKeyDown => Scene.Input.WentDown(key),
        buttonType.getKeyUp => Scene.Input.WentUp(key),
        _ => false,
    };
}
