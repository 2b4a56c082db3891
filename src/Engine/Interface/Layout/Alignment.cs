namespace Tarnwick.Engine;

/// <summary>Where something stands in a rectangle that is larger than it.</summary>
public enum Alignment
{
    Centre,
    TopLeft,
    Top,
    TopRight,
    Left,
    Right,
    BottomLeft,
    Bottom,
    BottomRight,
}
