namespace Tarnwick.Engine;

/// <summary>The controls of a gamepad that give more than on and off.</summary>
public enum GamepadAxis
{
    /// <summary>Right is positive.</summary>
    LeftX,

    /// <summary>Up is positive, on both sticks.</summary>
    LeftY,
    RightX,
    RightY,

    /// <summary>Right is positive.</summary>
    DPadX,

    /// <summary>Up is negative.</summary>
    DPadY,

    /// <summary>0 at rest, 1 when pulled.</summary>
    LeftTrigger,
    RightTrigger,
}
