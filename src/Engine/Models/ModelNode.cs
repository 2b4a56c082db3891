using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>One named place in a model's tree, at rest.</summary>
public sealed class ModelNode
{
    public required string Name { get; init; }

    /// <summary>The number of the node above, always smaller than the own; -1 at the top.</summary>
    public required int Parent { get; init; }

    public Vector3 Position { get; init; }

    public Quaternion Rotation { get; init; } = Quaternion.Identity;

    public Vector3 Scale { get; init; } = Vector3.One;

    /// <summary>Null for a plain place or bone.</summary>
    public Mesh? Mesh { get; init; }

    /// <summary>One for each part of the mesh.</summary>
    public IReadOnlyList<Material> Materials { get; init; } = [];

    /// <summary>The numbers of the nodes that bend the mesh; empty for a rigid one.</summary>
    public IReadOnlyList<int> Bones { get; init; } = [];
}
