namespace Tarnwick.Game;

/// <summary>How the two handles of a joint keep together.</summary>
public enum BezierControlPointMode
{
    /// <summary>On one line, each as long as it was.</summary>
    Aligned = 0,
    Free = 1,

    /// <summary>Equally long too.</summary>
    Mirrored = 2,
}
