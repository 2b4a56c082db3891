using static Tarnwick.Game.inputManager;

namespace Tarnwick.Game;

/// <summary>
/// Triggers and the direction pad of each gamepad as presses. Each is looked at once a frame, so that a pull counts once for everybody who
/// asks.
/// </summary>
public sealed class gamepadPresses : ComponentPart<inputManager>
{
    /// <summary>
    /// Held, it gives the other buttons a second meaning, since players can do more than a gamepad has buttons. Its own action is done when
    /// it is let go alone.
    /// </summary>
    internal const joystickButtons Shift = joystickButtons.Back;

    private static readonly string[] Names =
        [.. Enumerable.Range(0, (int)joystickButtons.RightTrigger + 1).Select(static button => $"{(joystickButtons)button}")];
    private static readonly string[] ShiftedNames = Array.ConvertAll(Names, static name => $"{Shift} + {name}");

    /// <summary>Signs ask for it in each frame.</summary>
    internal static string nameOf(Axes action) => (action.withShift ? ShiftedNames : Names)[(int)action.joystickButton];

    /// <summary>Triggers and the direction pad, answered as presses.</summary>
    public bool getAxisValue(int numberPlayer, int keyPressed, int multiAxesIndex, int axesIndex, buttonType type)
    {
        if (findGamepad(numberPlayer)?.axes is not { } flags)
        {
            return false;
        }

        bool answer = (joystickButtons)keyPressed switch
        {
            joystickButtons.LeftDPadX => wasPushed(flags.usingDPadX, flags.previousDPad.X, flags.dPad.X, -1f, type),
            joystickButtons.RightDPadX => wasPushed(flags.usingDPadX, flags.previousDPad.X, flags.dPad.X, 1f, type),
            joystickButtons.TopDPadY => wasPushed(flags.usingDPadY, flags.previousDPad.Y, flags.dPad.Y, -1f, type),
            joystickButtons.BottomDPadY => wasPushed(flags.usingDPadY, flags.previousDPad.Y, flags.dPad.Y, 1f, type),
            joystickButtons.LeftTrigger => wasPulled(flags.usingLeftTrigger, flags.leftTriggerDown, type),
            joystickButtons.RightTrigger => wasPulled(flags.usingRightTrigger, flags.rightTriggerDown, type),
            _ => false,
        };
        if (answer && Owner.gamepads.showGamepadPressedAction && type != buttonType.getKeyUp)
        {
            Scene.Log.Info($"{keyPressed}-{numberPlayer}");
        }

        return answer;
    }

    /// <summary>
    /// Once for each push out of the middle, and once for its release. What answers a key and the mouse wheel alike hears of the push only
    /// as of a key: told twice, it would step past every second weapon.
    /// </summary>
    private static bool wasPushed(bool wasInUse, float before, float now, float direction, buttonType type) => type switch
    {
        buttonType.getKey or buttonType.getKeyDown => !wasInUse && now * direction > 0f,
        buttonType.getKeyUp => before * direction > 0f && now * direction <= 0f,
        _ => false,
    };

    private static bool wasPulled(bool wasInUse, bool isDown, buttonType type) => type switch
    {
        buttonType.getKey => isDown,
        buttonType.getKeyDown => isDown && !wasInUse,
        buttonType.getKeyUp => !isDown && wasInUse,
        _ => false,
    };

    internal void read()
    {
        foreach (gamepadInfo gamepad in Owner.gamepads.gamepadList)
        {
            string[] axes = connectedGamepads.AxisStrings[gamepad.gamepadNumber - 1];
            InputState input = Scene.Input;
            gamepad.axes.read(
                new Vector2(input.Axis(axes[0]), input.Axis(axes[1])), input.Axis(axes[2]) > 0f, input.Axis(axes[3]) > 0f);
            noteShift(gamepad);
        }
    }

    /// <summary>The press of this button belongs to that action, and not to the other one on the same button.</summary>
    internal bool isMeant(int gamepadNumber, Axes action) =>
        findGamepad(gamepadNumber) is not { } gamepad || (gamepad.shifted >> (int)action.joystickButton & 1) == (action.withShift ? 1 : 0);

    internal bool wasShiftTapped(int gamepadNumber) =>
        findGamepad(gamepadNumber) is { isShiftSpent: false } && Scene.Input.WentUp(InputState.GamepadButton(gamepadNumber, (int)Shift));

    private void noteShift(gamepadInfo gamepad)
    {
        KeyCode shift = InputState.GamepadButton(gamepad.gamepadNumber, (int)Shift);
        gamepad.isShiftSpent &= !Scene.Input.WentDown(shift);
        for (joystickButtons button = joystickButtons.A; button <= joystickButtons.RightTrigger; button++)
        {
            bool wentDown = button >= joystickButtons.LeftDPadX
                ? getAxisValue(gamepad.gamepadNumber, (int)button, 0, 0, buttonType.getKeyDown)
                : Scene.Input.WentDown(InputState.GamepadButton(gamepad.gamepadNumber, (int)button));
            if (!wentDown || button == Shift)
            {
                continue;
            }

            bool isShifted = Scene.Input.IsHeld(shift);
            gamepad.isShiftSpent |= isShifted;
            gamepad.shifted = isShifted ? gamepad.shifted | (1 << (int)button) : gamepad.shifted & ~(1 << (int)button);
        }
    }

    private gamepadInfo? findGamepad(int gamepadNumber)
    {
        foreach (gamepadInfo gamepad in Owner.gamepads.gamepadList)
        {
            if (gamepad.gamepadNumber == gamepadNumber)
            {
                return gamepad;
            }
        }

        return null;
    }
}
