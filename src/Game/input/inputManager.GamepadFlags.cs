/*
 * Turns analogue gamepad controls into press, hold and release answers by comparing two successive
 * readings. readGamepadAxes stores the new reading in the gamepadAxisInfo of each listed gamepad,
 * which first moves its last reading into the "using" flags and previousDPad. getAxisValue then
 * compares the two without changing them, so the order of askers doesn't matter. A second reading
 * in the same frame would make old and new alike and lose the press. For a number that no listed
 * gamepad has, getters answer false and setters do nothing.
 */
namespace Tarnwick.Game;

/// <summary>
/// Triggers and the direction pad of each gamepad as presses. Each is looked at once a frame, so that a pull counts once for everybody who asks.
/// </summary>
public sealed partial class inputManager
{
    public bool getGamePadLeftTriggersInfo(int numberPlayer, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer)?.usingLeftTrigger == true;

    /// <summary>
    /// Lasts until the next reading, which replaces it with leftTriggerDown.
    /// </summary>
    public void setGamepadLeftTriggersInfo(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer)?.usingLeftTrigger = value;

    public bool getGamePadLeftTriggersInfoDown(int numberPlayer, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer)?.leftTriggerDown == true;

    /// <summary>
    /// The next reading carries this value over into usingLeftTrigger, so it also affects whether a
    /// press or release is seen then.
    /// </summary>
    public void setGamepadLeftTriggersInfoDown(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer)?.leftTriggerDown = value;

    public bool getGamePadRightTriggersInfo(int numberPlayer, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer)?.usingRightTrigger == true;

    public void setGamepadRightTriggersInfo(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer)?.usingRightTrigger = value;

    public bool getGamePadRightTriggersInfoDown(int numberPlayer, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer)?.rightTriggerDown == true;

    public void setGamepadRightTriggersInfoDown(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer)?.rightTriggerDown = value;

    public bool getGamePadDPadXInfo(int numberPlayer, int multiAxesIndex, int axesIndex) => findFlags(numberPlayer)?.usingDPadX == true;

    /// <summary>
    /// Holds back or allows a new push only; a release is judged from previousDPad instead.
    /// </summary>
    public void setGamepadDPadXInfo(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer)?.usingDPadX = value;

    public bool getGamePadDPadYInfo(int numberPlayer, int multiAxesIndex, int axesIndex) => findFlags(numberPlayer)?.usingDPadY == true;

    public void setGamepadDPadYInfo(int numberPlayer, bool value, int multiAxesIndex, int axesIndex) =>
        findFlags(numberPlayer)?.usingDPadY = value;

    /// <summary>Triggers and the direction pad, answered as presses.</summary>
    public bool getAxisValue(int numberPlayer, int keyPressed, int multiAxesIndex, int axesIndex, buttonType type)
    {
        if (findFlags(numberPlayer) is not { } flags)
        {
            return false;
        }

        // Left and top are the negative ends of their axes. If X jumps from -1 to 1 between two
        // readings, LeftDPadX is released, but RightDPadX isn't pressed, as the axis was already
        // in use: the pad must first be read at 0.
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
        // A trigger held down and asked for with getKey is printed at each call, not just once.
        if (answer && showGamepadPressedAction && type != buttonType.getKeyUp)
        {
            Print($"{keyPressed}-{numberPlayer}");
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

    /// <summary>
    /// Readings of up, down, down, up give getKeyDown at the second, getKey at the second and
    /// third, and getKeyUp at the fourth.
    /// </summary>
    private static bool wasPulled(bool wasInUse, bool isDown, buttonType type) => type switch
    {
        buttonType.getKey => isDown,
        buttonType.getKeyDown => isDown && !wasInUse,
        buttonType.getKeyUp => !isDown && wasInUse,
        _ => false,
    };

    private void readGamepadAxes()
    {
        foreach (gamepadInfo gamepad in gamepadList)
        {
            // Gamepads are numbered from 1, the table from 0. Its entries name the pad's X and Y,
            // then the left and the right trigger; a trigger counts as pulled at any value above
            // 0.
            string[] axes = AxisStrings[gamepad.gamepadNumber - 1];
            InputState input = Scene.Input;
            gamepad.axes.read(
                new Vector2(input.Axis(axes[0]), input.Axis(axes[1])), input.Axis(axes[2]) > 0f, input.Axis(axes[3]) > 0f);
        }
    }

    private gamepadAxisInfo? findFlags(int gamepadNumber)
    {
        foreach (gamepadInfo gamepad in gamepadList)
        {
            if (gamepad.gamepadNumber == gamepadNumber)
            {
                return gamepad.axes;
            }
        }

        return null;
    }

    /// <summary>One gamepad's analogue controls in this frame, and which were in use in the frame before.</summary>
    public sealed class gamepadAxisInfo
    {
        public bool usingRightTrigger;
        public bool usingLeftTrigger;
        public bool rightTriggerDown;
        public bool leftTriggerDown;
        public bool usingDPadX;
        public bool usingDPadY;

        /// <summary>
        /// Looks at the newest reading only, so it is already false in the frame of a release.
        /// </summary>
        internal bool isInUse => leftTriggerDown || rightTriggerDown || dPad != Vector2.Zero;

        internal Vector2 dPad { get; private set; }

        internal Vector2 previousDPad { get; private set; }

        internal void read(Vector2 newDPad, bool isLeftPulled, bool isRightPulled)
        {
            // The old values must be saved before the new ones overwrite them, or no press or
            // release would ever show.
            usingLeftTrigger = leftTriggerDown;
            usingRightTrigger = rightTriggerDown;
            leftTriggerDown = isLeftPulled;
            rightTriggerDown = isRightPulled;
            previousDPad = dPad;
            dPad = newDPad;
            // Taken from the reading before, not the new one: when X goes from 0 to -1 this is
            // still false, so the push counts; at the next -1 it is true, and the push isn't
            // counted again.
            usingDPadX = previousDPad.X != 0f;
            usingDPadY = previousDPad.Y != 0f;
        }
    }
}
