namespace Tarnwick.Engine;

/// <summary>A run of a mesh's triangle list that shows one material.</summary>
/// <param name="Start">The first entry of <see cref="Mesh.Triangles"/>.</param>
/// <param name="Count">The number of entries, three for each triangle.</param>
public readonly record struct MeshPart(int Start, int Count);
