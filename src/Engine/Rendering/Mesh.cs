using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Triangles for drawing and for colliders. Seen from the front a triangle runs clockwise; its normal is cross(b − a, c − a).
/// Assign whole arrays: a change inside one is seen only after <see cref="MarkChanged"/>.
/// </summary>
public sealed class Mesh : IAsset
{
    private (int Version, float Value) girth;

    public string Name { get; set; } = "";

    public Vector3[] Vertices { get; set => Change(field = value); } = [];

    public Vector3[] Normals { get; set => Change(field = value); } = [];

    /// <summary>Direction of the texture's x axis, and in w -1 or 1 for the side of its y axis.</summary>
    public Vector4[] Tangents { get; set => Change(field = value); } = [];

    public Colour[] Colours { get; set => Change(field = value); } = [];

    public Vector2[] TextureCoordinates { get; set => Change(field = value); } = [];

    /// <summary>Three vertex numbers each. Setting them measures the bounds anew.</summary>
    public int[] Triangles
    {
        get;
        set
        {
            field = value;
            MeasureBounds();
            MarkChanged();
        }
    } = [];

    /// <summary>Empty means that one material covers everything.</summary>
    public MeshPart[] Parts { get; set => Change(field = value); } = [];

    /// <summary>The box that holds all vertices.</summary>
    public Bounds Bounds { get; set; }

    /// <summary>For skinned meshes: four numbers of <see cref="SkinnedRenderer.Bones"/> for each vertex.</summary>
    public Vector4[] Joints { get; set => Change(field = value); } = [];

    /// <summary>How much each of the four bones pulls; together 1.</summary>
    public Vector4[] Weights { get; set => Change(field = value); } = [];

    /// <summary>For each bone: from the mesh's space into that of the bone as it was modelled.</summary>
    public Matrix4x4[] BindPoses { get; set => Change(field = value); } = [];

    /// <summary>
    /// The same thing with fewer and fewer triangles, for views from afar and for shadows. The first material covers all of them.
    /// </summary>
    public Mesh[] Simpler { get; set; } = [];

    /// <summary>Counts up with each change.</summary>
    internal int Version { get; private set; }

    public void Clear()
    {
        Vertices = Normals = [];
        Tangents = Joints = Weights = [];
        Colours = [];
        TextureCoordinates = [];
        Parts = [];
        BindPoses = [];
        Triangles = [];
    }

    public void MeasureBounds() => Bounds = Bounds.Of(Vertices);

    /// <summary>Smooth normals: at each vertex the mean of its triangles, larger ones counting more.</summary>
    public void ComputeNormals()
    {
        var normals = new Vector3[Vertices.Length];
        for (int i = 0; i + 2 < Triangles.Length; i += 3)
        {
            int a = Triangles[i], b = Triangles[i + 1], c = Triangles[i + 2];
            Vector3 normal = Vector3.Cross(Vertices[b] - Vertices[a], Vertices[c] - Vertices[a]);
            normals[a] += normal;
            normals[b] += normal;
            normals[c] += normal;
        }

        for (int i = 0; i < normals.Length; i++)
        {
            float length = normals[i].Length();
            normals[i] = length > 0f ? normals[i] / length : Vector3.UnitY;
        }

        Normals = normals;
    }

    public void MarkChanged() => Version++;

    /// <summary>
    /// How far it reaches from the upright axis of its bounds to all sides, in halves of their width: 1 for a cylinder that fills them, and
    /// 1.41 for a box.
    /// </summary>
    public float MeasureGirth()
    {
        if (girth.Version != Version || girth.Value == 0f)
        {
            Vector3 half = Vector3.Max(Bounds.Size * 0.5f, new Vector3(1e-4f));
            float widest = 0f;
            foreach (Vector3 vertex in Vertices)
            {
                Vector3 place = (vertex - Bounds.Centre) / half;
                widest = MathF.Max(widest, (place.X * place.X) + (place.Z * place.Z));
            }

            girth = (Version, MathF.Sqrt(widest));
        }

        return girth.Value;
    }

    private void Change<T>(T _) => MarkChanged();
}
