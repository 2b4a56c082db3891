namespace Tarnwick.Engine;

public enum PathStatus
{
    /// <summary>The path leads to the goal.</summary>
    Complete,

    /// <summary>The goal can't be reached; it ends as near to it as possible.</summary>
    Partial,

    /// <summary>One of its ends isn't on walkable ground, or the mesh isn't ready yet.</summary>
    Invalid,
}
