using System.Numerics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>The convex hull of a mesh, made once and shared by all who have it at the same scale.</summary>
internal sealed class Hull
{
    /// <summary>More corners cost more than they show.</summary>
    private const int MostCorners = 100;

    /// <summary>What grows or breathes has another scale in each step.</summary>
    private const int MostScales = 100;

    private static readonly ConditionalWeakTable<Mesh, Hull> Known = [];

    private readonly Dictionary<Vector3, RigidBodyShape> shapes = [];
    private int version = -1;

    public static RigidBodyShape Of(Mesh mesh, Vector3 scale)
    {
        Hull hull = Known.GetOrCreateValue(mesh);
        lock (hull)
        {
            if (hull.version != mesh.Version || hull.shapes.Count == MostScales)
            {
                hull.version = mesh.Version;
                hull.shapes.Clear();
            }

            if (!hull.shapes.TryGetValue(scale, out RigidBodyShape? shape))
            {
                hull.shapes[scale] = shape = Make(mesh, scale);
            }

            return shape;
        }
    }

    private static PointCloudShape Make(Mesh mesh, Vector3 scale)
    {
        var corners = new HashSet<JVector>();
        foreach (Vector3 corner in mesh.Vertices)
        {
            corners.Add(corner * scale);
        }

        return corners.Count <= MostCorners
            ? new PointCloudShape(corners)
            : new PointCloudShape(CollectionsMarshal.AsSpan(ShapeHelper.SampleHull([.. corners], 2)));
    }
}
