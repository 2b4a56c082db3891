namespace Tarnwick.Engine;

/// <summary>Whether the simulation itself is writing transforms just now, and which poses.</summary>
internal enum PoseWrites
{
    None,

    /// <summary>Where bodies really are.</summary>
    Simulated,

    /// <summary>What is shown between two steps.</summary>
    Smoothed,
}
