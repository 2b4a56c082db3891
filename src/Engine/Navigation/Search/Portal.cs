using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Where one patch of the mesh passes into another: an edge that both share, or a link.</summary>
/// <param name="Left">The end on the left of who walks through. For a link both ends are where it begins.</param>
/// <param name="Exit">Where one arrives: for a link its far end.</param>
internal readonly record struct Portal(int To, Vector3 Left, Vector3 Right, Vector3 Exit, NavigationLink? Link)
{
    /// <summary>The point of the edge at which a straight walk from here to there crosses it, or comes nearest to it.</summary>
    public Vector3 CrossedBy(Vector3 from, Vector3 to)
    {
        Vector3 edge = Right - Left, way = to - from, start = Left - from;
        float across = (way.X * edge.Z) - (way.Z * edge.X);
        if (MathF.Abs(across) < 1e-6f)
        {
            float length = edge.LengthSquared();
            return length == 0f ? Left : Left + (edge * Maths.Clamp01(-Vector3.Dot(start, edge) / length));
        }

        return Left + (edge * Maths.Clamp01(((start.X * way.Z) - (start.Z * way.X)) / across));
    }
}
