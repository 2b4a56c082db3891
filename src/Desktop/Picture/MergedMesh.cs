using System.Numerics;
using System.Runtime.InteropServices;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Many resting meshes in one, each at its place in the world and in its colour.</summary>
internal sealed class MergedMesh : IDisposable
{
    private static int[] taken = [];

    private readonly List<Vertex> vertices = [];
    private readonly List<int> triangles = [];
    private readonly List<GroundPatch> patches = [];
    private GpuMesh? mesh;

    public GpuMesh Mesh => mesh ?? throw new InvalidOperationException("The mesh is still being built.");

    public bool IsFinished => mesh != null;

    /// <summary>The box around all of it.</summary>
    public Bounds Bounds { get; private set; }

    /// <summary>Of ground, each with its run of triangle entries, in their order.</summary>
    public ReadOnlySpan<GroundPatch> Patches => CollectionsMarshal.AsSpan(patches);

    public bool HasRoomFor(int added) => vertices.Count + added <= GpuMesh.MostNarrow;

    /// <summary>Returns the run of triangle entries that the addition takes.</summary>
    /// <param name="corners">Three vertex numbers for each triangle to add.</param>
    public MeshPart Add(in Instance place, Mesh added, ReadOnlySpan<int> corners, Vector4 colour)
    {
        int firstEntry = triangles.Count;
        Span<int> places = PlacesFor(added.Vertices.Length);
        foreach (int corner in corners)
        {
            if (places[corner] == 0)
            {
                Vertex own = GpuMesh.Corner(added, corner);
                Vector3 position = place.ToWorld(own.Position);
                Bounds = vertices.Count == 0 ? new Bounds(position, position) : Bounds.Including(new Bounds(position, position));
                vertices.Add(new Vertex(position, place.TurnNormal(own.Normal), own.Texture, own.Colour * colour));
                places[corner] = vertices.Count;
            }

            triangles.Add(places[corner] - 1);
        }

        return new MeshPart(firstEntry, corners.Length);
    }

    /// <summary>As <see cref="Add"/>, in patches.</summary>
    public MeshPart AddGround(in Instance place, Mesh added, ReadOnlySpan<int> corners, Vector4 colour) =>
        Add(place, added, GroundPatch.Arrange(added, corners, place, triangles.Count, patches), colour);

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

    /// <summary>For each vertex of an addition, the number that it gets here; 0 for those that have none yet.</summary>
    private static Span<int> PlacesFor(int count)
    {
        if (taken.Length < count)
        {
            taken = new int[count * 2];
        }

        Span<int> places = taken.AsSpan(0, count);
        places.Clear();
        return places;
    }
}
