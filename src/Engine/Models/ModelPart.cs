namespace Tarnwick.Engine;

/// <summary>One surface of a node with its material.</summary>
public sealed record ModelPart(MeshData Mesh, ModelMaterial Material);
