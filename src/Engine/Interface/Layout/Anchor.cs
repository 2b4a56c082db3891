namespace Tarnwick.Engine;

/// <summary>Where an element hangs in the one above it.</summary>
public enum Anchor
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

    /// <summary>Fills the whole element above.</summary>
    Stretch,

    /// <summary>Along an edge, as long as it is.</summary>
    StretchTop,
    StretchBottom,
    StretchLeft,
    StretchRight,
}
