/*
 * Turns the short name of a key into its code, using a table that is built once and only read
 * afterwards. Collect gets a name from ShortName for every KeyCode and files the code under it;
 * Find then looks names up without regard to case.
 */
using System.Collections.Frozen;

namespace Tarnwick.Engine;

/// <summary>
/// Short names of keys: "a", "1", "up", "space", "left shift", "mouse 0", "joystick 2 button 3" (gamepad 2), "joystick button 3" (any
/// gamepad).
/// </summary>
internal static class KeyNames
{
    private static readonly FrozenDictionary<string, KeyCode> Codes = Collect();

    /// <summary><see cref="KeyCode.None"/> for an unknown name.</summary>
    public static KeyCode Find(string name) => Codes.GetValueOrDefault(name);

    private static FrozenDictionary<string, KeyCode> Collect()
    {
        Dictionary<string, KeyCode> codes = new(StringComparer.OrdinalIgnoreCase);
        foreach (KeyCode key in Enum.GetValues<KeyCode>())
        {
            // Assigning lets a later code replace an earlier one of the same name, where Add would
            // throw.
            codes[ShortName(key)] = key;
        }

        codes.Remove("none");
        return codes.ToFrozenDictionary(StringComparer.OrdinalIgnoreCase);
    }

    private static string ShortName(KeyCode key)
    {
        int number = (int)key;
        if (key is >= KeyCode.Alpha0 and <= KeyCode.Alpha9)
        {
            return ((char)number).ToString();
        }

        // Has to come before the test for GamepadButton0, which the codes of numbered gamepads
        // pass as well. Gamepad2Button3 lies CodesApart + 3 above Gamepad1Button0: the quotient 1
        // gives joystick 2, the remainder button 3.
        if (key >= KeyCode.Gamepad1Button0)
        {
            int button = number - (int)KeyCode.Gamepad1Button0;
            return $"joystick {(button / GamepadState.CodesApart) + 1} button {button % GamepadState.CodesApart}";
        }

        if (key >= KeyCode.GamepadButton0)
        {
            return $"joystick button {number - (int)KeyCode.GamepadButton0}";
        }

        if (key is >= KeyCode.Mouse0 and <= KeyCode.Mouse4)
        {
            return $"mouse {number - (int)KeyCode.Mouse0}";
        }

        string name = key.ToString();
        // UpArrow loses its last five letters and becomes "Up". Keypad0 stays one word, because
        // only capitals get a space.
        return name.EndsWith("Arrow", StringComparison.Ordinal) ? name[..^5] : Spaced(name);
    }

    /// <summary>"LeftShift" becomes "Left Shift"; names are compared without case.</summary>
    private static string Spaced(string name) =>
        string.Concat(name.Select((letter, i) => i > 0 && char.IsUpper(letter) ? $" {letter}" : letter.ToString()));
}
