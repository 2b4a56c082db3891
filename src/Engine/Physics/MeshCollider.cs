using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Triangles for floors and walls that never tumble, or the convex hull of a mesh, which may.</summary>
public sealed class MeshCollider : Collider
{
    /// <summary>Wraps the mesh in its convex hull: what a moving body needs.</summary>
    public bool IsConvex { get; set; }

    /// <summary>Takes the shape from corners and triangles; seen from the front, a triangle's corners run clockwise.</summary>
    public void SetTriangles(Vector3[] positions, int[] triangles) { }
}
