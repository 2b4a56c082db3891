namespace Tarnwick.Engine;

/// <summary>How a ball meets a triangle of a mesh.</summary>
internal enum TriangleTouch
{
    /// <summary>From behind, or where another triangle carries it.</summary>
    Elsewhere,

    /// <summary>A rim or ridge.</summary>
    Edge,

    Face,
}
