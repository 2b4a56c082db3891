namespace Tarnwick.Engine;

/// <summary>From where an image fills up.</summary>
public enum FillDirection
{
    FromLeft,
    FromRight,
    FromBottom,
    FromTop,

    /// <summary>Like the hand of a clock, from the top.</summary>
    Clockwise,
}
