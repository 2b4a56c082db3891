using System.Collections.Frozen;

namespace Tarnwick.Engine;

/// <summary>
/// The named axes: two made of keys, three of the mouse, and eight for each gamepad, whose number ends the name ("Left Trigger 2").
/// </summary>
internal sealed class InputAxes(InputState input)
{
    /// <summary>Change of a key axis in a second: from rest to full in a twelfth of one. What moves has a softness of its own.</summary>
    private const float KeySpeed = 12f;

    private static readonly FrozenDictionary<string, (GamepadAxis Axis, int Slot)> GamepadNames = CollectGamepadNames();

    private float horizontal;
    private float vertical;

    private float RawHorizontal => Pair(KeyCode.D, KeyCode.RightArrow) - Pair(KeyCode.A, KeyCode.LeftArrow);

    private float RawVertical => Pair(KeyCode.W, KeyCode.UpArrow) - Pair(KeyCode.S, KeyCode.DownArrow);

    public float Smooth(string name) => name switch
    {
        "Horizontal" => horizontal,
        "Vertical" => vertical,
        _ => Raw(name),
    };

    public float Raw(string name) => name switch
    {
        "Horizontal" => RawHorizontal,
        "Vertical" => RawVertical,
        "Mouse X" => input.MouseMovement.X * InputState.MouseAxisPerPixel,
        "Mouse Y" => input.MouseMovement.Y * InputState.MouseAxisPerPixel,
        "Mouse ScrollWheel" => input.MouseWheel * InputState.WheelAxisPerNotch,
        _ => GamepadNames.TryGetValue(name, out (GamepadAxis Axis, int Slot) found) ? input.GamepadValue(found.Slot, found.Axis) : 0f,
    };

    public void Sample(float seconds)
    {
        horizontal = Approach(horizontal, RawHorizontal, seconds);
        vertical = Approach(vertical, RawVertical, seconds);
    }

    /// <summary>Turning round starts from rest, so that the character obeys at once.</summary>
    private static float Approach(float value, float target, float seconds) =>
        Maths.MoveTowards(value * target < 0f ? 0f : value, target, KeySpeed * seconds);

    private static FrozenDictionary<string, (GamepadAxis Axis, int Slot)> CollectGamepadNames()
    {
        Dictionary<string, (GamepadAxis Axis, int Slot)> names = [];
        for (int slot = 1; slot <= InputState.GamepadSlots; slot++)
        {
            names[$"Horizontal X{slot}"] = (GamepadAxis.LeftX, slot);
            names[$"Vertical Y{slot}"] = (GamepadAxis.LeftY, slot);
            names[$"Mouse X{slot}"] = (GamepadAxis.RightX, slot);
            names[$"Mouse Y{slot}"] = (GamepadAxis.RightY, slot);
            names[$"DPad X{slot}"] = (GamepadAxis.DPadX, slot);
            names[$"DPad Y{slot}"] = (GamepadAxis.DPadY, slot);
            names[$"Left Trigger {slot}"] = (GamepadAxis.LeftTrigger, slot);
            names[$"Right Trigger {slot}"] = (GamepadAxis.RightTrigger, slot);
        }

        return names.ToFrozenDictionary();
    }

    private float Pair(KeyCode first, KeyCode second) => input.IsHeld(first) || input.IsHeld(second) ? 1f : 0f;
}
