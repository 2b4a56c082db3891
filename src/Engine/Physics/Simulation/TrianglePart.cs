using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>One triangle of a floor or wall, solid from its front.</summary>
internal sealed class TrianglePart(Collider collider, TriangleMesh mesh, int index) : TriangleShape(mesh, index), IColliderPart
{
    /// <summary>
    /// Metres by which the next triangle may fall away and still be a continuation of this one, for each metre from their edge.
    /// </summary>
    private const float Flat = 0.02f;

    /// <summary>Metres by which a face reaches over its edges, so that no ball or ray slips through between two.</summary>
    private const float Margin = 0.001f;

    public Collider Collider { get; } = collider;

    /// <summary>Points away from the solid side.</summary>
    public Vector3 WorldNormal() => Vector3.Transform(Mesh.Indices[Index].Normal, RigidBody!.Data.Orientation);

    public override void CalculateBoundingBox(in JQuaternion orientation, in JVector position, out JBoundingBox box)
    {
        base.CalculateBoundingBox(orientation, position, out box);
        var margin = new JVector(Margin);
        box = new JBoundingBox(box.Min - margin, box.Max + margin);
    }

    public override bool LocalRayCast(in JVector origin, in JVector direction, out JVector normal, out float lambda)
    {
        ref readonly TriangleMesh.Triangle own = ref Mesh.Indices[Index];
        Vector3 a = Mesh.Vertices[own.IndexA], b = Mesh.Vertices[own.IndexB], c = Mesh.Vertices[own.IndexC];
        Vector3 up = own.Normal, from = origin, way = direction;
        float fall = Vector3.Dot(way, up);
        lambda = fall < 0f ? Vector3.Dot(a - from, up) / fall : -1f;
        Vector3 point = from + (way * lambda);
        normal = own.Normal;
        return lambda >= 0f && !IsBeyond(a, b, up, point) && !IsBeyond(b, c, up, point) && !IsBeyond(c, a, up, point);
    }

    /// <summary>
    /// Whether a ball around this point of the mesh's space touches this very triangle, and not rather a neighbour whose face is nearer.
    /// On the face, also tells its direction and how high the point is above it.
    /// </summary>
    public TriangleTouch FindTouch(Vector3 centre, out Vector3 normal, out float height)
    {
        ref readonly TriangleMesh.Triangle own = ref Mesh.Indices[Index];
        Vector3 a = Mesh.Vertices[own.IndexA], b = Mesh.Vertices[own.IndexB], c = Mesh.Vertices[own.IndexC];
        Vector3 up = normal = own.Normal;
        height = Vector3.Dot(centre - a, up);
        if (height <= 0f)
        {
            return TriangleTouch.Elsewhere;
        }

        bool isBeyondAB = IsBeyond(a, b, up, centre), isBeyondBC = IsBeyond(b, c, up, centre), isBeyondCA = IsBeyond(c, a, up, centre);
        if (!isBeyondAB && !isBeyondBC && !isBeyondCA)
        {
            return TriangleTouch.Face;
        }

        return (!isBeyondAB || IsEdgeReal(own.NeighborC, a, b))
            && (!isBeyondBC || IsEdgeReal(own.NeighborA, b, c))
            && (!isBeyondCA || IsEdgeReal(own.NeighborB, c, a)) ? TriangleTouch.Edge : TriangleTouch.Elsewhere;

        // A rim, or a ridge that the ball stands over. A neighbour that goes on level or rises takes the contact itself.
        bool IsEdgeReal(int neighbor, Vector3 from, Vector3 to)
        {
            if (neighbor < 0)
            {
                return true;
            }

            ref readonly TriangleMesh.Triangle next = ref Mesh.Indices[neighbor];
            Vector3 middle = ((Vector3)Mesh.Vertices[next.IndexA] + Mesh.Vertices[next.IndexB] + Mesh.Vertices[next.IndexC]) / 3f;

            // Straight away from the edge: a long triangle, as of a pipe, would seem flat along it.
            Vector3 edge = to - from, way = middle - from;
            way -= edge * (Vector3.Dot(way, edge) / edge.LengthSquared());
            return Vector3.Dot(way, up) < -Flat * way.Length() && !IsOver(next);
        }

        bool IsOver(in TriangleMesh.Triangle next)
        {
            Vector3 d = Mesh.Vertices[next.IndexA], e = Mesh.Vertices[next.IndexB], f = Mesh.Vertices[next.IndexC];
            return IsInside(d, e, next.Normal) && IsInside(e, f, next.Normal) && IsInside(f, d, next.Normal);
        }

        bool IsInside(Vector3 from, Vector3 to, Vector3 face) => Vector3.Dot(Vector3.Cross(face, to - from), centre - from) >= 0f;
    }

    private static bool IsBeyond(Vector3 from, Vector3 to, Vector3 up, Vector3 point)
    {
        Vector3 inward = Vector3.Cross(up, to - from);
        return Vector3.Dot(point - from, inward) < -Margin * inward.Length();
    }
}
