using System.Collections.Frozen;

namespace Tarnwick.Game;

/// <summary>Which number each button kind has on which gamepad.</summary>
public static class JoystickData
{
    /// <summary>The numbers of a gamepad that isn't known by name: each kind has its own.</summary>
    public static readonly FrozenDictionary<ButtonTypes, int> joystick_default =
        Enum.GetValues<ButtonTypes>().ToFrozenDictionary(static kind => kind, static kind => (int)kind);

    /// <summary>The numbers by the gamepad's name.</summary>
    public static readonly FrozenDictionary<string, FrozenDictionary<ButtonTypes, int>> register_default =
        new Dictionary<string, FrozenDictionary<ButtonTypes, int>> { ["default"] = joystick_default }.ToFrozenDictionary();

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
