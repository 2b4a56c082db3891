using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Where exactly a landscape's triangles lie, which is up to a few decimetres off the heights that they follow.</summary>
/// <param name="ground">The ground's corners in rows, from the lowest x and z on, and two triangles for each cell.</param>
/// <param name="columns">Cells in a row.</param>
internal sealed class GroundSurface(Mesh ground, int columns, int rows)
{
    private readonly Vector2 corner = new(ground.Bounds.Min.X, ground.Bounds.Min.Z);
    private readonly Vector2 cell = new(ground.Bounds.Size.X / columns, ground.Bounds.Size.Z / rows);

    public Mesh Ground => ground;

    public int Columns => columns;

    public int Rows => rows;

    /// <summary>The triangle above or below a place, in the landscape's own metres; false beyond its edge.</summary>
    public bool Find(Vector3 place, out Vector3 a, out Vector3 b, out Vector3 c)
    {
        Vector2 at = (new Vector2(place.X, place.Z) - corner) / cell;
        a = b = c = default;
        if (!(at.X >= 0f && at.Y >= 0f && at.X < columns && at.Y < rows))
        {
            return false;
        }

        ReadOnlySpan<int> quad = ground.Triangles.AsSpan((((int)at.Y * columns) + (int)at.X) * 6, 6);
        for (int i = 0; i < 6; i += 3)
        {
            (a, b, c) = (ground.Vertices[quad[i]], ground.Vertices[quad[i + 1]], ground.Vertices[quad[i + 2]]);
            if (IsInside(a, b, place) && IsInside(b, c, place) && IsInside(c, a, place))
            {
                break;
            }
        }

        return true;
    }

    /// <summary>Seen from above, whether a place lies on the triangle's side of an edge.</summary>
    private static bool IsInside(Vector3 from, Vector3 to, Vector3 place) =>
        ((to.Z - from.Z) * (place.X - from.X)) - ((to.X - from.X) * (place.Z - from.Z)) >= 0f;
}
