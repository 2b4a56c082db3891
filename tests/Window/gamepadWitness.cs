using System.Globalization;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

/// <summary>Writes down what the first gamepad does as soon as its first button is held, and ends the game.</summary>
public sealed class gamepadWitness : Component
{
    public const string File = "heard.txt";

    protected internal override void OnFrame()
    {
        InputState input = Scene.Input;
        if (input.IsHeld(KeyCode.Gamepad1Button0))
        {
            string[] axes = ["Horizontal X1", "Vertical Y1", "Mouse X1", "Mouse Y1", "DPad X1", "DPad Y1", "Left Trigger 1", "Right Trigger 1"];
            string pushed = string.Join(", ", axes.Where(axis => input.Axis(axis) != 0f)
                .Select(axis => string.Create(CultureInfo.InvariantCulture, $"{axis} {input.Axis(axis):0.0}")));
            Scene.Folder.Write(File, System.Text.Encoding.UTF8.GetBytes($"{input.GamepadNames[0]}: {pushed}"));
            Scene.Quit();
        }
    }
}
