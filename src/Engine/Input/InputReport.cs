/*
 * Rewrites a plain-text picture of the input every frame and hands it to the Text on the same
 * object, if there is one. OnFrame asks the scene's InputState for mouse, held keys and touches,
 * and ReportGamepad adds a line for each connected gamepad. Both append to one shared builder, so
 * the order of calls is the order of the lines.
 */
using System.Globalization;
using System.Text;

namespace Tarnwick.Engine;

/// <summary>Writes into the text on its object what the devices do right now: for trying out gamepads and keyboards.</summary>
public sealed class InputReport : Component
{
    private static readonly KeyCode[] Keys = Enum.GetValues<KeyCode>();

    private readonly StringBuilder lines = new();

    protected internal override void OnFrame()
    {
        InputState input = Scene.Input;
        lines.Clear().Append(CultureInfo.InvariantCulture, $"Mouse at {input.MousePosition.X:0}, {input.MousePosition.Y:0}\nHeld:");
        foreach (KeyCode key in Keys)
        {
            // A gamepad button is listed twice, since its press also holds the code that stands
            // for any gamepad: GamepadButton0 and Gamepad1Button0.
            if (input.IsHeld(key))
            {
                lines.Append(' ').Append(key);
            }
        }

        for (int i = 0; i < input.Touches.Count; i++)
        {
            Touch touch = input.Touches[i];
            lines.Append(CultureInfo.InvariantCulture, $"\nFinger {touch.FingerId} at {touch.Position.X:0}, {touch.Position.Y:0}");
        }

        for (int slot = 1; slot <= input.GamepadNames.Count; slot++)
        {
            // An empty slot before the last gamepad still has an entry in the list: with only
            // gamepad 2 connected, slot 1 is skipped here.
            if (input.HasGamepad(slot))
            {
                ReportGamepad(slot);
            }
        }

        if (Get<Text>() is { } text)
        {
            text.Value = lines.ToString();
        }
    }

    private void ReportGamepad(int slot)
    {
        lines.Append(CultureInfo.InvariantCulture, $"\nGamepad {slot}, {Scene.Input.GamepadNames[slot - 1]}:");
        for (GamepadAxis axis = GamepadAxis.LeftX; axis <= GamepadAxis.RightTrigger; axis++)
        {
            float value = Scene.Input.GamepadValue(slot, axis);
            // Rest zones bring sticks and triggers to exactly 0, so a plain comparison is enough;
            // a slight push can still print as 0.0.
            if (value != 0f)
            {
                lines.Append(CultureInfo.InvariantCulture, $" {axis} {value:0.0}");
            }
        }
    }
}
