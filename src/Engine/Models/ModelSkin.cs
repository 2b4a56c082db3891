using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Ties a mesh to the bones that bend it.</summary>
public sealed class ModelSkin
{
    /// <summary>Places in <see cref="Model.Nodes"/>.</summary>
    public required IReadOnlyList<int> Joints { get; init; }

    /// <summary>For each joint: from the mesh's space into the joint's own at rest. A corner's vector stands to the left of the matrix.</summary>
    public required IReadOnlyList<Matrix4x4> InverseBind { get; init; }
}
