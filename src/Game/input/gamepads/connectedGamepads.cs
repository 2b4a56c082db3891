/*
 * Keeps track of the connected gamepads and answers whether a button on one is held, went down or
 * went up. refresh compares the platform's list of names with the one it holds, and setGamePadList
 * derives the list, the count and the usingGamepad and usingKeyBoard flags from it. Questions
 * about an action go through getJoystickButtonFromMultiAxesList, which turns the button kind into
 * a platform name by way of the register and leaves directional pad, triggers and shift taps to
 * Owner.presses. Until a first refresh or setGamePadList no gamepad counts as in use, so
 * checkJoystickButton answers false.
 */
using System.Collections.Frozen;
using static Tarnwick.Game.inputManager;

namespace Tarnwick.Game;

/// <summary>The gamepads: which are connected, and their analogue controls read as buttons.</summary>
public sealed class connectedGamepads : ComponentPart<inputManager>
{
    /// <summary>Built once, since every action asks in every frame. By gamepad, then by kind.</summary>
    private static readonly string[][] KeyStrings = [.. Enumerable.Range(1, InputState.GamepadSlots).Select(number =>
        JoystickData.joystick_default.Values.Order().Select(button => $"joystick {number} button {button}").ToArray())];

    /// <summary>
    /// The number is joined on directly, so the spaces at the end of the trigger names matter:
    /// "DPad X1", but "Left Trigger 1".
    /// </summary>
    internal static readonly string[][] AxisStrings = [.. Enumerable.Range(1, InputState.GamepadSlots).Select(number =>
        new[] { "DPad X", "DPad Y", "Left Trigger ", "Right Trigger " }.Select(axis => axis + number).ToArray())];

    /// <summary>Seconds between looks at what is connected; 0 looks in every frame.</summary>
    public float checkConnectedGamepadRate;
    public bool showGamepadPressedAction;

    private FrozenDictionary<string, FrozenDictionary<JoystickData.ButtonTypes, int>> register = JoystickData.register_default;
    /// <summary>
    /// Compared as an object, not by content, in refresh; null makes the next look read the names
    /// again.
    /// </summary>
    private IReadOnlyList<string>? joystickNames;
    private double lastGamepadUpdateCheckTime;
    /// <summary>
    /// Remembers only whether there was any gamepad at the last look, so a second one joining the
    /// first doesn't count as a change.
    /// </summary>
    private bool previouslyUsingGamepad;

    public bool usingKeyBoard { get; private set; }

    public bool usingGamepad { get; private set; }

    public List<gamepadInfo> gamepadList { get; } = [];

    /// <summary>
    /// Stays at -1 until the first count, which lets the first refresh pass without waiting for the
    /// interval.
    /// </summary>
    public int numberOfGamepads { get; private set; } = -1;

    public bool isUsingGamepad() => usingGamepad;

    public bool isUsingKeyBoard() => usingKeyBoard;

    internal bool gamepadUsedLast { get; private set; }

    /// <summary>Whose names prompts show: that of the device used last, where keyboard and gamepad both count.</summary>
    public bool gamepadInHand => usingGamepad && (gamepadUsedLast || !Owner.allowKeyboardAndGamepad);

    public bool getJoystickButtonFromMultiAxesList(
        int multiAxesIndex, int axesIndex, buttonType type, int controllerNumber, bool canBeUsedOnPausedGame)
    {
        if (!Owner.pressed.takesKeys(canBeUsedOnPausedGame) || Owner.actions.find(multiAxesIndex, axesIndex) is not { } action
            || action.joystickButton == joystickButtons.None)
        {
            return false;
        }

        // Noted on the action even when isMeant then refuses the press, so the action's key string
        // follows the gamepad asked about last.
        string key = getKeyString(controllerNumber, (int)action.joystickButton);
        action.joystickButtonKeyString = key;
        action.joystickButtonKeyAssigned = true;
        if (key.Length == 0 || !Owner.presses.isMeant(controllerNumber, action))
        {
            return false;
        }

        // Shift answers "went down" by a tap that presses works out; held and released go on to
        // the usual ways below.
        if (action.joystickButton == gamepadPresses.Shift && type == buttonType.getKeyDown)
        {
            return Owner.presses.wasShiftTapped(controllerNumber);
        }

        // From LeftDPadX upwards the controls are read as axes, so the order of joystickButtons
        // decides which way a button is read.
        if (action.joystickButton >= joystickButtons.LeftDPadX)
        {
            return Owner.presses.getAxisValue(controllerNumber, (int)action.joystickButton, multiAxesIndex, axesIndex, type);
        }

        bool answer = type switch
        {
            buttonType.getKey => Scene.Input.IsHeld(key),
            buttonType.getKeyDown => Scene.Input.WentDown(key),
            buttonType.getKeyUp => Scene.Input.WentUp(key),
            _ => false,
        };
        if (answer && showGamepadPressedAction)
        {
            Scene.Log.Info($"{controllerNumber} {pressedActions.describe(type)}{key}");
        }

        return answer;
    }

    /// <summary>The platform's name of a button kind on one gamepad; empty when there is none.</summary>
    public string getKeyString(int joystickNumber, int keyIndex)
    {
        // A gamepad whose name isn't in the register gets the default numbers. Gamepad 2 with kind
        // 3 then yields "joystick 2 button 3"; a kind that the table lacks yields an empty string.
        IReadOnlyList<string> names = Scene.Input.GamepadNames;
        if (joystickNumber < 1 || joystickNumber > names.Count
            || !(register.GetValueOrDefault(names[joystickNumber - 1]) ?? register["default"])
                .TryGetValue((JoystickData.ButtonTypes)keyIndex, out int button))
        {
            return "";
        }

        return KeyStrings[joystickNumber - 1][button];
    }

    /// <summary>Notes anew which gamepads are connected. A trigger that is held counts as a new pull.</summary>
    public void setGamePadList()
    {
        gamepadList.Clear();
        // With no names the comparison with null is false, and the list stays empty. An empty name
        // is a slot without a gamepad: it is skipped but still counted, so "" followed by one name
        // gives a single entry with number 2.
        for (int slot = 1; slot <= joystickNames?.Count; slot++)
        {
            string name = joystickNames[slot - 1];
            if (name.Length == 0)
            {
                continue;
            }

            gamepadList.Add(new gamepadInfo { gamepadNumber = slot, gamepadName = name });
            Scene.Log.Info(name);
        }

        numberOfGamepads = gamepadList.Count;
        usingGamepad = numberOfGamepads > 0;
        gamepadUsedLast = usingGamepad && Scene.Input.IsGamepadInHand;
        // Overwrites what useKeyboard set; refresh turns it on again where keyboard and gamepad
        // both count.
        usingKeyBoard = !usingGamepad;
    }

    public void setRegister() => register = JoystickData.register_default;

    /// <summary>Asks for a button by its number on the gamepad.</summary>
    public bool checkJoystickButton(int controllerNumber, int buttonIndex, buttonType type)
    {
        // Takes the gamepad's own button number, not a kind, and so bypasses the register. Only
        // getKeyDown and getKeyUp can be answered with true here.
        if ((Owner.usingTouchControls && !Owner.allowGamepadInTouchDevice)
            || (usingKeyBoard && !Owner.allowKeyboardAndGamepad) || !usingGamepad
            || controllerNumber is < 1 or > InputState.GamepadSlots || buttonIndex < 0 || buttonIndex >= KeyStrings[0].Length)
        {
            return false;
        }

        string key = KeyStrings[controllerNumber - 1][buttonIndex];
        bool answer = (type == buttonType.getKeyUp && Scene.Input.WentUp(key))
            || (type == buttonType.getKeyDown && Scene.Input.WentDown(key));
        if (answer && showGamepadPressedAction)
        {
            Scene.Log.Info($"{controllerNumber} {pressedActions.describe(type)}{key}");
        }

        return answer;
    }

    /// <summary>The gamepad that somebody takes up who has none or wants another; 0 when there is none.</summary>
    /// <param name="who">What the other players have isn't his.</param>
    /// <param name="onlyUsed">Leaves out those that just lie there.</param>
    internal int findFree(playerInputManager who, bool onlyUsed)
    {
        // The lowest slot that fits wins.
        for (int slot = 1; slot <= InputState.GamepadSlots; slot++)
        {
            if (Scene.Input.HasGamepad(slot) && (!onlyUsed || Scene.Input.IsGamepadUsed(slot)) && !isOfAnother(who, slot))
            {
                return slot;
            }
        }

        return 0;
    }

    internal bool isOfAnother(playerInputManager who, int slot)
    {
        List<playerCharactersManager.playerInfo>? players = Owner.charactersManager.OrNull()?.playerList;
        for (int i = 0; i < players?.Count; i++)
        {
            // Only players on stage keep their gamepad from others; without a characters manager
            // nobody does.
            if (players[i].isOnStage && players[i].playerInput.OrNull() is { } other && other != who && other.playerID == slot)
            {
                return true;
            }
        }

        return false;
    }

    internal void useKeyboard() => usingKeyBoard = true;

    internal void refresh()
    {
        double now = Scene.Interface.Now;
        // With a rate of 2 and a last look at 10, calls up to and including 12 return here. While
        // the game is paused the interval is ignored.
        if (numberOfGamepads >= 0 && !Owner.gameManagerPaused && now <= lastGamepadUpdateCheckTime + checkConnectedGamepadRate)
        {
            return;
        }

        lastGamepadUpdateCheckTime = now;
        // Must be read before setGamePadList, which sets gamepadUsedLast to false once no gamepad
        // is left; the check for a lost gamepad below would then never hold.
        bool wasInHand = gamepadUsedLast;
        if (joystickNames != Scene.Input.GamepadNames)
        {
            joystickNames = Scene.Input.GamepadNames;
            setGamePadList();
        }

        usingKeyBoard |= Owner.allowKeyboardAndGamepad;
        if (usingGamepad == previouslyUsingGamepad)
        {
            return;
        }

        Scene.Log.Info(usingGamepad ? "Gamepad added" : "Gamepad removed");
        previouslyUsingGamepad = usingGamepad;
        if (Owner.menu.editInputMenuOpened)
        {
            Owner.menu.reloadInputMenu();
        }

        // Waits only if the lost gamepad was the device in use, and not where players share the
        // game. A scene without a characters manager counts as playing alone.
        if (wasInHand && !usingGamepad && Scene.Find<playerCharactersManager>() is not { isShared: true })
        {
            waitForDevice();
        }
    }

    /// <summary>Nothing happens to somebody who plays alone and lost his gamepad.</summary>
    private void waitForDevice()
    {
        Scene.Toasts.Show("Gamepad lost. Connect it again, or go on with the keyboard", isLong: true);
        Owner.pauseManager.OrNull()?.pausing.waitForHands();
    }

    internal void findDeviceInHand()
    {
        bool isGamepad = usingGamepad && Scene.Input.IsGamepadInHand;
        // The rows of the menu are written anew only when the device changes, not at each call.
        if (isGamepad != gamepadUsedLast)
        {
            gamepadUsedLast = isGamepad;
            Owner.menu.setKeyNamesInActionsList();
        }
    }

    internal void forget()
    {
        // Empties the list and leaves the keyboard in use until a later refresh reads the names.
        // previouslyUsingGamepad is kept, so a gamepad found again by then is not announced as
        // added.
        joystickNames = null;
        setGamePadList();
    }
}
