using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Everything that rests in one square of the world and looks the same but for its colour, merged into one mesh.</summary>
internal sealed class SceneryBlock(MaterialLook look, int layer, bool castsShadow) : IDisposable
{
    private readonly List<Vertex> vertices = [];
    private readonly List<int> triangles = [];
    private GpuMesh? mesh;
    private int entriesLeft;

    public MaterialLook Look { get; } = look;

    public int Layer { get; } = layer;

    public bool CastsShadow { get; } = castsShadow;

    public Bounds Bounds { get; private set; }

    public GpuMesh Mesh => mesh ?? throw new InvalidOperationException("The block is still being built.");

    public bool IsFinished => mesh != null;

    public bool IsEmpty => entriesLeft == 0;

    public bool HasRoomFor(Mesh added) => vertices.Count + added.Vertices.Length <= GpuMesh.MostNarrow;

    public SceneryPart Add(DrawnSurface surface, Mesh added, MeshPart part, Vector4 colour)
    {
        Bounds = vertices.Count == 0 ? surface.Bounds : Bounds.Including(surface.Bounds);
        int firstVertex = vertices.Count, firstEntry = triangles.Count;
        Instance place = surface.Instance;
        for (int i = 0; i < added.Vertices.Length; i++)
        {
            Vertex corner = GpuMesh.Corner(added, i);
            vertices.Add(new Vertex(place.ToWorld(corner.Position), place.TurnNormal(corner.Normal), corner.Texture, corner.Colour * colour));
        }

        for (int i = part.Start; i < part.Start + part.Count; i++)
        {
            triangles.Add(firstVertex + added.Triangles[i]);
        }

        entriesLeft += part.Count;
        return new SceneryPart(this, firstEntry, part.Count);
    }

    /// <summary>Sends the merged mesh to the graphics card; nothing can be added from then on.</summary>
    public void Finish()
    {
        mesh = new GpuMesh(vertices.ToArray(), triangles.ToArray());
        vertices.Clear();
        vertices.TrimExcess();
        triangles.Clear();
        triangles.TrimExcess();
    }

    public void Remove(in SceneryPart part)
    {
        Mesh.Erase(part.FirstEntry, part.Entries);
        entriesLeft -= part.Entries;
    }

    public void Dispose() => mesh?.Dispose();
}
