using System.Globalization;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

/// <summary>
/// Writes down what the first gamepad does as soon as its first button is held, and whether the mouse button that this then holds for the
/// player stays down. Then it ends the game.
/// </summary>
public sealed class gamepadWitness : Component
{
    public const string File = "heard.txt";

    private int framesHeld;

    protected internal override void OnFrame()
    {
        InputState input = Scene.Input;
        if (!input.IsHeld(KeyCode.Gamepad1Button0))
        {
            return;
        }

        if (++framesHeld == 1)
        {
            input.Press(KeyCode.Mouse0);
        }
        else if (framesHeld == 4)
        {
            string[] axes = ["Horizontal X1", "Vertical Y1", "Mouse X1", "Mouse Y1",
                "DPad X1", "DPad Y1", "Left Trigger 1", "Right Trigger 1"];
            string pushed = string.Join(", ", axes.Where(axis => input.Axis(axis) != 0f)
                .Select(axis => string.Create(CultureInfo.InvariantCulture, $"{axis} {input.Axis(axis):0.0}")));
            string mouse = input.IsHeld(KeyCode.Mouse0) ? "held" : "let go";
            Scene.Folder.Write(File, System.Text.Encoding.UTF8.GetBytes($"{input.GamepadNames[0]}: {pushed}, mouse {mouse}"));
            Scene.Quit();
        }
    }
}
