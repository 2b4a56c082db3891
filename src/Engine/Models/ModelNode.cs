using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>One named place in a model's tree, at rest.</summary>
public sealed class ModelNode
{
    public required string Name { get; init; }

    /// <summary>The place of the node above in <see cref="Model.Nodes"/>, always smaller than the own; -1 at the top.</summary>
    public required int Parent { get; init; }

    public Vector3 Position { get; init; }

    public Quaternion Rotation { get; init; } = Quaternion.Identity;

    public Vector3 Scale { get; init; } = Vector3.One;

    /// <summary>Empty for a plain node or bone.</summary>
    public IReadOnlyList<ModelPart> Parts { get; init; } = [];

    /// <summary>The bones that bend the parts, or null for rigid ones.</summary>
    public ModelSkin? Skin { get; init; }
}
