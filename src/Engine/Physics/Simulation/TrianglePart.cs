using System.Numerics;
using Jitter2.Collision.Shapes;

namespace Tarnwick.Engine;

/// <summary>One triangle of a floor or wall, solid from its front.</summary>
internal sealed class TrianglePart(Collider collider, TriangleMesh mesh, int index) : TriangleShape(mesh, index), IColliderPart
{
    /// <summary>Metres by which the next triangle may fall away and still be a continuation of this one, for each metre of its size.</summary>
    private const float Flat = 0.01f;

    public Collider Collider { get; } = collider;

    /// <summary>Points away from the solid side.</summary>
    public Vector3 WorldNormal() => Vector3.Transform(Mesh.Indices[Index].Normal, RigidBody!.Data.Orientation);

    /// <summary>
    /// Whether a ball around this point of the mesh's space touches this very triangle, and not rather one of its neighbours
    /// whose face is nearer.
    /// </summary>
    public bool IsTouchedBy(Vector3 centre)
    {
        ref readonly TriangleMesh.Triangle own = ref Mesh.Indices[Index];
        Vector3 a = Mesh.Vertices[own.IndexA], b = Mesh.Vertices[own.IndexB], c = Mesh.Vertices[own.IndexC];
        Vector3 normal = own.Normal;
        if (Vector3.Dot(centre - a, normal) <= 0f)
        {
            return false;
        }

        return (!IsBeyond(a, b, c) || IsEdgeReal(own.NeighborC, a))
            && (!IsBeyond(b, c, a) || IsEdgeReal(own.NeighborA, b))
            && (!IsBeyond(c, a, b) || IsEdgeReal(own.NeighborB, c));

        // On the far side of the edge from one corner to the next, as seen from the third.
        bool IsBeyond(Vector3 from, Vector3 to, Vector3 third)
        {
            Vector3 outward = Vector3.Cross(to - from, normal);
            outward = Vector3.Dot(outward, third - from) > 0f ? -outward : outward;
            return Vector3.Dot(centre - from, outward) > 0f;
        }

        // A rim, or a ridge that the ball stands over. A neighbour that goes on level or rises takes the contact itself.
        bool IsEdgeReal(int neighbor, Vector3 edge)
        {
            if (neighbor < 0)
            {
                return true;
            }

            ref readonly TriangleMesh.Triangle next = ref Mesh.Indices[neighbor];
            Vector3 middle = ((Vector3)Mesh.Vertices[next.IndexA] + Mesh.Vertices[next.IndexB] + Mesh.Vertices[next.IndexC]) / 3f;
            Vector3 way = middle - edge;
            return Vector3.Dot(way, normal) < -Flat * way.Length() && !IsOver(next);
        }

        bool IsOver(in TriangleMesh.Triangle next)
        {
            Vector3 d = Mesh.Vertices[next.IndexA], e = Mesh.Vertices[next.IndexB], f = Mesh.Vertices[next.IndexC];
            Vector3 up = next.Normal;
            return IsInside(d, e, up) && IsInside(e, f, up) && IsInside(f, d, up);
        }

        bool IsInside(Vector3 from, Vector3 to, Vector3 up) => Vector3.Dot(Vector3.Cross(up, to - from), centre - from) >= 0f;
    }
}
