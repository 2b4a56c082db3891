/*
 * Numbers sixteen gamepad inputs from 0 to 15, counting D-pad directions and triggers as buttons.
 */
namespace Tarnwick.Game;

/// <summary>Which number each button kind has on which gamepad.</summary>
[Outline("not built yet")]
public static class JoystickData
{
    /// <summary>
    /// Each value is explicit, so reordering names changes no number: casting RightBumper to int
    /// gives 5 wherever it stands.
    /// </summary>
    public enum ButtonTypes
    {
        A = 0,
        B = 1,
        X = 2,
        Y = 3,
        LeftBumper = 4,
        RightBumper = 5,
        Back = 6,
        Start = 7,
        LeftStickClick = 8,
        RightStickClick = 9,
        LeftDPadX = 10,
        RightDPadX = 11,
        TopDPadY = 12,
        BottomDPadY = 13,
        LeftTrigger = 14,
        RightTrigger = 15,
    }
}
