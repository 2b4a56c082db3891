using static Tarnwick.Game.inputManager;

namespace Tarnwick.Game;

/// <summary>
/// Triggers and the direction pad of each gamepad as presses. Each is looked at once a frame, so that a pull counts once for everybody who asks.
/// </summary>
public sealed class gamepadPresses : ComponentPart<inputManager>
{
    /// <summary>Triggers and the direction pad, answered as presses.</summary>
    public bool getAxisValue(int numberPlayer, int keyPressed, int multiAxesIndex, int axesIndex, buttonType type)
    {
        if (findFlags(numberPlayer) is not { } flags)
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
    /// Once for each push out of the middle, and once for its release. However an action wants to be pressed: the pad also does what the
    /// mouse wheel does.
    /// </summary>
    private static bool wasPushed(bool wasInUse, float before, float now, float direction, buttonType type) => type == buttonType.getKeyUp
        ? before * direction > 0f && now * direction <= 0f
        : !wasInUse && now * direction > 0f;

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
        }
    }

    private gamepadAxisInfo? findFlags(int gamepadNumber)
    {
        foreach (gamepadInfo gamepad in Owner.gamepads.gamepadList)
        {
            if (gamepad.gamepadNumber == gamepadNumber)
            {
                return gamepad.axes;
            }
        }

        return null;
    }
}
