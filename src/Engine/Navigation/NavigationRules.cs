namespace Tarnwick.Engine;

/// <summary>
/// What counts as walkable in this level. Put it on any object; without one the values below hold, which fit a grown-up.
/// </summary>
public sealed class NavigationRules : Component
{
    /// <summary>
    /// Width of the squares into which the level is cut, in metres. Half of it halves the finest gap, and takes four times as long.
    /// </summary>
    public float Cell { get; set; } = 0.2f;

    /// <summary>Ways keep this far from walls and edges.</summary>
    public float Radius { get; set; } = 0.3f;

    /// <summary>Room that is needed above the ground.</summary>
    public float Height { get; set; } = 1.8f;

    /// <summary>The highest stair.</summary>
    public float Step { get; set; } = 0.27f;

    /// <summary>The steepest ground, in degrees.</summary>
    public float Slope { get; set; } = 45f;
}
