/*
 * Holds the tables that translate the library's keys and gamepad buttons into the game's.
 * DeviceReader goes through Keys each frame, both to find the code of a press and to report what
 * is held, so a key without an entry does nothing. GamepadReader uses the position in
 * GamepadButtons as the button's number: RightFaceDown is 0 and LeftThumb is 8. The direction pad
 * isn't among them, because it is reported as two axes instead.
 */
using Raylib_cs;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Which of the library's keys is which of the game's.</summary>
internal static class KeyMap
{
    /// <summary>
    /// Each code should stand here only once. DeviceReader reports the entries one after the other
    /// as pressed or released, so if two keys shared a code, the later one, not held, would release
    /// what the earlier had just pressed.
    /// </summary>
    public static readonly (KeyboardKey Key, KeyCode Code)[] Keys =
    [
        .. Row(KeyboardKey.A, KeyCode.A, 26),
        .. Row(KeyboardKey.Zero, KeyCode.Alpha0, 10),
        .. Row(KeyboardKey.F1, KeyCode.F1, 12),
        .. Row(KeyboardKey.Kp0, KeyCode.Keypad0, 10),
        (KeyboardKey.Space, KeyCode.Space), (KeyboardKey.Enter, KeyCode.Return), (KeyboardKey.Escape, KeyCode.Escape),
        (KeyboardKey.Tab, KeyCode.Tab), (KeyboardKey.Backspace, KeyCode.Backspace), (KeyboardKey.Delete, KeyCode.Delete),
        (KeyboardKey.Up, KeyCode.UpArrow), (KeyboardKey.Down, KeyCode.DownArrow),
        (KeyboardKey.Left, KeyCode.LeftArrow), (KeyboardKey.Right, KeyCode.RightArrow),
        (KeyboardKey.LeftShift, KeyCode.LeftShift), (KeyboardKey.RightShift, KeyCode.RightShift),
        (KeyboardKey.LeftControl, KeyCode.LeftControl), (KeyboardKey.RightControl, KeyCode.RightControl),
        (KeyboardKey.LeftAlt, KeyCode.LeftAlt), (KeyboardKey.RightAlt, KeyCode.RightAlt),
        (KeyboardKey.LeftSuper, KeyCode.LeftSystem), (KeyboardKey.RightSuper, KeyCode.RightSystem),
        (KeyboardKey.CapsLock, KeyCode.CapsLock), (KeyboardKey.NumLock, KeyCode.NumLock), (KeyboardKey.ScrollLock, KeyCode.ScrollLock),
        (KeyboardKey.Insert, KeyCode.Insert), (KeyboardKey.Home, KeyCode.Home), (KeyboardKey.End, KeyCode.End),
        (KeyboardKey.PageUp, KeyCode.PageUp), (KeyboardKey.PageDown, KeyCode.PageDown),
        (KeyboardKey.Pause, KeyCode.Pause), (KeyboardKey.PrintScreen, KeyCode.Print), (KeyboardKey.KeyboardMenu, KeyCode.Menu),
        (KeyboardKey.Apostrophe, KeyCode.Quote), (KeyboardKey.Comma, KeyCode.Comma), (KeyboardKey.Minus, KeyCode.Minus),
        (KeyboardKey.Period, KeyCode.Period), (KeyboardKey.Slash, KeyCode.Slash), (KeyboardKey.Semicolon, KeyCode.Semicolon),
        (KeyboardKey.Equal, KeyCode.Equals), (KeyboardKey.LeftBracket, KeyCode.LeftBracket), (KeyboardKey.Backslash, KeyCode.Backslash),
        (KeyboardKey.RightBracket, KeyCode.RightBracket), (KeyboardKey.Grave, KeyCode.BackQuote),
        (KeyboardKey.KpDecimal, KeyCode.KeypadPeriod), (KeyboardKey.KpDivide, KeyCode.KeypadDivide),
        (KeyboardKey.KpMultiply, KeyCode.KeypadMultiply), (KeyboardKey.KpSubtract, KeyCode.KeypadMinus),
        (KeyboardKey.KpAdd, KeyCode.KeypadPlus), (KeyboardKey.KpEnter, KeyCode.KeypadEnter), (KeyboardKey.KpEqual, KeyCode.KeypadEquals),
    ];

    /// <summary>In the order of the game's button numbers, from 0 on.</summary>
    public static readonly GamepadButton[] GamepadButtons =
    [
        GamepadButton.RightFaceDown, GamepadButton.RightFaceRight, GamepadButton.RightFaceLeft, GamepadButton.RightFaceUp,
        GamepadButton.LeftTrigger1, GamepadButton.RightTrigger1, GamepadButton.MiddleLeft, GamepadButton.MiddleRight,
        GamepadButton.LeftThumb, GamepadButton.RightThumb,
    ];

    /// <summary>
    /// Pairs up two runs of neighbouring enum values, so both enums must number these members
    /// without gaps and in the same order. Row(KeyboardKey.A, KeyCode.A, 26) gives A with A for i =
    /// 0, C with C for i = 2, and ends with Z for i = 25.
    /// </summary>
    private static IEnumerable<(KeyboardKey Key, KeyCode Code)> Row(KeyboardKey key, KeyCode code, int count) =>
        Enumerable.Range(0, count).Select(i => (key + i, code + i));
}
