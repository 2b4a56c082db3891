using System.Numerics;
using System.Runtime.InteropServices;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Many resting meshes in one, each at its place in the world and in its colour.</summary>
internal sealed class MergedMesh : IDisposable
{
    private readonly List<Vertex> vertices = [];
    private readonly List<int> triangles = [];
    private GpuMesh? mesh;

    public GpuMesh Mesh => mesh ?? throw new InvalidOperationException("The mesh is still being built.");

    public bool IsFinished => mesh != null;

    public bool HasRoomFor(Mesh added) => vertices.Count + added.Vertices.Length <= GpuMesh.MostNarrow;

    /// <summary>Returns the run of triangle entries that the addition takes.</summary>
    public MeshPart Add(in Instance place, Mesh added, MeshPart part, Vector4 colour)
    {
        int firstVertex = vertices.Count, firstEntry = triangles.Count;
        for (int i = 0; i < added.Vertices.Length; i++)
        {
            Vertex corner = GpuMesh.Corner(added, i);
            vertices.Add(new Vertex(place.ToWorld(corner.Position), place.TurnNormal(corner.Normal), corner.Texture, corner.Colour * colour));
        }

        for (int i = part.Start; i < part.Start + part.Count; i++)
        {
            triangles.Add(firstVertex + added.Triangles[i]);
        }

        return new MeshPart(firstEntry, part.Count);
    }

    /// <summary>Sends the mesh to the graphics card; nothing can be added from then on.</summary>
    public void Finish()
    {
        mesh = new GpuMesh(vertices.ToArray(), triangles.ToArray());
        vertices.Clear();
        vertices.TrimExcess();
        triangles.TrimExcess();
    }

    /// <summary>Turns an addition into triangles without surface.</summary>
    public void Hide(MeshPart part) => Mesh.RefillTriangles(part.Start, new int[part.Count]);

    public void Show(MeshPart part) => Mesh.RefillTriangles(part.Start, CollectionsMarshal.AsSpan(triangles).Slice(part.Start, part.Count));

    public void Dispose() => mesh?.Dispose();
}
