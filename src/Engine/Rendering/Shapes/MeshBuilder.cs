using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Collects vertices and triangles; each triangle is turned so that it faces where its normals point.</summary>
internal sealed class MeshBuilder
{
    private readonly List<Vector3> vertices = [];
    private readonly List<Vector3> normals = [];
    private readonly List<Vector2> coordinates = [];
    private readonly List<int> triangles = [];

    /// <param name="coordinate">Where the texture is read: x right, y down from its top left corner.</param>
    public int Add(Vector3 vertex, Vector3 normal, Vector2 coordinate)
    {
        vertices.Add(vertex);
        normals.Add(normal);
        coordinates.Add(coordinate);
        return vertices.Count - 1;
    }

    public void Triangle(int a, int b, int c)
    {
        Vector3 face = Vector3.Cross(vertices[b] - vertices[a], vertices[c] - vertices[a]);
        if (face.LengthSquared() < 1e-14f)
        {
            return;
        }

        bool isBack = Vector3.Dot(face, normals[a] + normals[b] + normals[c]) < 0f;
        triangles.AddRange([a, isBack ? c : b, isBack ? b : c]);
    }

    /// <summary>Four corners in a round.</summary>
    public void Quad(int a, int b, int c, int d)
    {
        Triangle(a, b, c);
        Triangle(a, c, d);
    }

    public Mesh ToMesh(string name) => new()
    {
        Name = name,
        Vertices = [.. vertices],
        Normals = [.. normals],
        TextureCoordinates = [.. coordinates],
        Triangles = [.. triangles],
    };
}
