using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// What a large mark really covers: the part of all triangles around it that look its way. So it bends round a trunk, lies on every stone,
/// and ends where its surface does.
/// </summary>
internal sealed class MarkPatch
{
    /// <summary>Triangles turned further away than that get nothing: the cosine.</summary>
    private const float Turned = 0.25f;

    /// <summary>How far before and behind its middle a mark reaches, as a part of its size.</summary>
    private const float Depth = 0.25f;

    /// <summary>Metres above the triangles, so that nothing flickers.</summary>
    private const float Lift = 0.006f;

    /// <summary>No mark may take the time or the place of all others.</summary>
    private const int MostTriangles = 700;

    /// <summary>Six cuts add a corner each at most.</summary>
    private const int MostCorners = 9;

    private readonly List<Corner> corners = [];
    private readonly Vector3 half;

    private MarkPatch(Vector2 size) => half = new Vector3(size.X * 0.5f, MathF.Min(size.X, size.Y) * Depth, size.Y * 0.5f);

    /// <summary>Three for each triangle.</summary>
    public IReadOnlyList<Corner> Corners => corners;

    /// <param name="carrier">What moves by itself only shares marks with its own parts, and what stands with what stands.</param>
    /// <returns>Null where nothing is seen that it could lie on.</returns>
    public static MarkPatch? Cut(Scene scene, Vector3 position, Quaternion rotation, Vector2 size, Transform? carrier)
    {
        var patch = new MarkPatch(size);
        Bounds box = new Bounds(-patch.half, patch.half).At(position, rotation, Vector3.One);
        Rigidbody? body = carrier?.Object.GetInParents<Rigidbody>();
        foreach (Renderer renderer in scene.Rendering.RendererSpan)
        {
            if (renderer is MeshRenderer { Mesh: { } mesh }
                && !renderer.SharedMaterials[0].Shader.IsTransparent && Touch(renderer.Bounds, box)
                && renderer.Object.GetInParents<Rigidbody>() == body)
            {
                patch.Take(mesh, renderer.Transform, position, rotation.Inverse());
            }
        }

        return patch.corners.Count > 0 ? patch : null;
    }

    private static bool Touch(in Bounds one, in Bounds other) =>
        one.Min.X <= other.Max.X && other.Min.X <= one.Max.X && one.Min.Y <= other.Max.Y && other.Min.Y <= one.Max.Y
        && one.Min.Z <= other.Max.Z && other.Min.Z <= one.Max.Z;

    private void Take(Mesh mesh, Transform place, Vector3 position, Quaternion intoMark)
    {
        Vector3[] points = Array.ConvertAll(mesh.Vertices, point => Vector3.Transform(place.ToWorldPoint(point) - position, intoMark));
        Span<Vector3> piece = stackalloc Vector3[MostCorners], cut = stackalloc Vector3[MostCorners];
        for (int i = 0; i + 2 < mesh.Triangles.Length && corners.Count < MostTriangles * 3; i += 3)
        {
            (piece[0], piece[1], piece[2]) = (points[mesh.Triangles[i]], points[mesh.Triangles[i + 1]], points[mesh.Triangles[i + 2]]);
            Vector3 normal = Vector3.Cross(piece[1] - piece[0], piece[2] - piece[0]).Normalized();
            if (normal.Y < Turned)
            {
                continue;
            }

            int count = 3;
            for (int side = 0; side < 6 && count > 0; side++)
            {
                count = CutOff(piece[..count], cut, side % 3, side < 3 ? 1f : -1f);
                cut[..count].CopyTo(piece);
            }

            for (int corner = 2; corner < count; corner++)
            {
                Add(piece[0], normal);
                Add(piece[corner - 1], normal);
                Add(piece[corner], normal);
            }
        }
    }

    /// <summary>Leaves what lies on this side of one face of the mark's box.</summary>
    private int CutOff(ReadOnlySpan<Vector3> piece, Span<Vector3> left, int axis, float sign)
    {
        int count = 0;
        float most = half[axis];
        Vector3 before = piece[^1];
        float over = (before[axis] * sign) - most;
        foreach (Vector3 corner in piece)
        {
            float next = (corner[axis] * sign) - most;
            if (next > 0f != over > 0f)
            {
                left[count++] = Vector3.Lerp(before, corner, over / (over - next));
            }

            if (next <= 0f)
            {
                left[count++] = corner;
            }

            (before, over) = (corner, next);
        }

        return count;
    }

    private void Add(Vector3 corner, Vector3 normal) => corners.Add(new Corner(
        corner + (normal * Lift), normal, new Vector2(0.5f + (corner.X / (half.X * 2f)), 0.5f - (corner.Z / (half.Z * 2f)))));

    /// <summary>In the mark's own space: x to its right, y away from the surface, z to its upper edge.</summary>
    /// <param name="Picture">The place in its picture.</param>
    public readonly record struct Corner(Vector3 Position, Vector3 Normal, Vector2 Picture);
}
