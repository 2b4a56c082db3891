/*
 * Polls the gamepads once per Read and passes their state on to the scene's input. For each index
 * it first reports a pad that has come or gone, then, if one is there, its buttons and axes. The
 * library counts pads from 0 and the input from 1, hence the index + 1 throughout.
 */
using Raylib_cs;
using Tarnwick.Engine;
using Axis = Tarnwick.Engine.GamepadAxis;
using LibraryAxis = Raylib_cs.GamepadAxis;

namespace Tarnwick.Desktop;

/// <summary>Up to four gamepads, which may come and go at any time.</summary>
internal sealed class GamepadReader(InputState input)
{
    /// <summary>
    /// What the last Read saw. It starts all false, so a pad that is plugged in before the program
    /// starts is announced by the first Read.
    /// </summary>
    private readonly bool[] isPlugged = new bool[InputState.GamepadSlots];

    public void Read()
    {
        for (int index = 0; index < isPlugged.Length; index++)
        {
            bool isThere = Raylib.IsGamepadAvailable(index);
            if (isThere != isPlugged[index])
            {
                // Announced before its buttons and axes are read, so the input knows of the pad
                // before it gets values from it. Once a pad is gone, nothing more is read from it.
                isPlugged[index] = isThere;
                Announce(index, isThere);
            }

            if (isThere)
            {
                ReadButtons(index);
                ReadAxes(index);
            }
        }
    }

    private void Announce(int index, bool isThere)
    {
        if (isThere)
        {
            string name = Raylib.GetGamepadName_(index);
            input.PlugGamepad(index + 1, name.Length > 0 ? name : "Gamepad");
        }
        else
        {
            input.UnplugGamepad(index + 1);
        }
    }

    private void ReadButtons(int index)
    {
        for (int button = 0; button < KeyMap.GamepadButtons.Length; button++)
        {
            // The button's number is its position in KeyMap.GamepadButtons, so reordering that
            // array changes what each button does.
            KeyCode code = InputState.GamepadButton(index + 1, button);
            if (Raylib.IsGamepadButtonDown(index, KeyMap.GamepadButtons[button]))
            {
                input.Press(code);
            }
            else
            {
                input.Release(code);
            }
        }
    }

    private void ReadAxes(int index)
    {
        int slot = index + 1;
        input.MoveGamepad(slot, Axis.LeftX, Raylib.GetGamepadAxisMovement(index, LibraryAxis.LeftX));
        // The library counts a stick pushed down as positive; the sign is turned so that up is
        // positive.
        input.MoveGamepad(slot, Axis.LeftY, -Raylib.GetGamepadAxisMovement(index, LibraryAxis.LeftY));
        input.MoveGamepad(slot, Axis.RightX, Raylib.GetGamepadAxisMovement(index, LibraryAxis.RightX));
        input.MoveGamepad(slot, Axis.RightY, -Raylib.GetGamepadAxisMovement(index, LibraryAxis.RightY));

        // The library's triggers rest at -1.
        input.MoveGamepad(slot, Axis.LeftTrigger, (Raylib.GetGamepadAxisMovement(index, LibraryAxis.LeftTrigger) + 1f) * 0.5f);
        // Maps -1 to 1 onto 0 to 1: at rest (-1 + 1) * 0.5 = 0, half pulled 0.5, fully pulled 1.
        input.MoveGamepad(slot, Axis.RightTrigger, (Raylib.GetGamepadAxisMovement(index, LibraryAxis.RightTrigger) + 1f) * 0.5f);
        input.MoveGamepad(slot, Axis.DPadX, Pair(index, GamepadButton.LeftFaceRight, GamepadButton.LeftFaceLeft));
        input.MoveGamepad(slot, Axis.DPadY, Pair(index, GamepadButton.LeftFaceDown, GamepadButton.LeftFaceUp));
    }

    /// <summary>
    /// Makes an axis of two buttons: 1 or -1 for one of them, 0 for none or for both at once.
    /// </summary>
    private static float Pair(int index, GamepadButton plus, GamepadButton minus) =>
        (Raylib.IsGamepadButtonDown(index, plus) ? 1f : 0f) - (Raylib.IsGamepadButtonDown(index, minus) ? 1f : 0f);
}
