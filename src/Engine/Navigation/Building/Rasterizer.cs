/*
 * Fills a SolidGrid with solid things, one piece at a time. Add moves the vertices of a piece into
 * the world and cuts each triangle first into rows along z, then into squares along x; what is
 * left in a square gives a bottom and a top. Extend gathers these for each column, and Flush hands
 * them to the grid. The moment of the Flush decides what counts as one solid: the whole piece if
 * it is convex, a single triangle otherwise. The buffers are shared between calls, so two threads
 * must not use one instance together.
 */
using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Cuts the triangles of solid things into the columns of a grid.</summary>
internal sealed class Rasterizer(SolidGrid grid, float steepest)
{
    /// <summary>Meshes of more triangles are ground or buildings, not simple forms.</summary>
    private const int MostFormTriangles = 200;

    /// <summary>
    /// The least upward part of a normal that still counts as ground. For 45 degrees it is 0.707
    /// less 0.001, so that a slope right at the limit is not lost to rounding.
    /// </summary>
    private readonly float flattest = MathF.Cos(steepest * Maths.DegreesToRadians) - 1e-3f;
    private readonly Dictionary<Mesh, bool> convex = [];
    /// <summary>
    /// The columns in use since the last Flush, each listed once, so that Flush need not walk the
    /// whole grid.
    /// </summary>
    private readonly List<int> touched = [];
    /// <summary>
    /// One for each column of the grid. All are untouched again after a Flush.
    /// </summary>
    private readonly Reach[] reaches = new Reach[grid.Width * grid.Depth];
    /// <summary>
    /// Grows with the largest mesh so far and is reused; entries beyond the current mesh's vertices
    /// are left from earlier ones.
    /// </summary>
    private Vector3[] corners = [];

    public void Add(in SolidPiece piece)
    {
        Vector3[] own = piece.Mesh.Vertices;
        if (corners.Length < own.Length)
        {
            corners = new Vector3[own.Length];
        }

        for (int i = 0; i < own.Length; i++)
        {
            corners[i] = piece.ToWorld(own[i]);
        }

        // An odd number of negative factors turns the triangles inside out. Swapping two corners
        // of each makes the normals point outwards again; with (-1, 1, -1) nothing needs swapping.
        bool isMirrored = piece.Scale.X * piece.Scale.Y * piece.Scale.Z < 0f;
        bool isFull = IsConvex(piece.Mesh);
        int[] order = piece.Mesh.Triangles;
        for (int i = 0; i + 2 < order.Length; i += 3)
        {
            Vector3 a = corners[order[i]], b = corners[order[i + 1]], c = corners[order[i + 2]];
            Add(a, isMirrored ? c : b, isMirrored ? b : c, piece.Area, isFull);
            if (!isFull)
            {
                // Without this, the floor and the roof of a building would merge into one block
                // with no room between.
                Flush();
            }
        }

        Flush();
    }

    /// <summary>A convex thing is solid between its lowest and highest face; of others each triangle counts by itself.</summary>
    private bool IsConvex(Mesh mesh)
    {
        if (!convex.TryGetValue(mesh, out bool answer))
        {
            // The count is tested first, as the other test compares every triangle with every
            // vertex. It uses the mesh's own coordinates, so one answer serves all pieces that
            // share the mesh.
            convex[mesh] = answer = mesh.Triangles.Length <= MostFormTriangles * 3 && HasNothingBefore(mesh);
        }

        return answer;
    }

    /// <summary>
    /// Convex means that no vertex lies in front of the plane of any triangle. The tolerance grows
    /// with the mesh: a cube of side 1 has a diagonal of 1.73 and is allowed 0.0017.
    /// </summary>
    private static bool HasNothingBefore(Mesh mesh)
    {
        float tolerance = mesh.Bounds.Size.Length() * 1e-3f;
        for (int i = 0; i + 2 < mesh.Triangles.Length; i += 3)
        {
            Vector3 a = mesh.Vertices[mesh.Triangles[i]];
            Vector3 normal = Vector3.Cross(mesh.Vertices[mesh.Triangles[i + 1]] - a, mesh.Vertices[mesh.Triangles[i + 2]] - a).Normalized();
            foreach (Vector3 corner in mesh.Vertices)
            {
                if (Vector3.Dot(corner - a, normal) > tolerance)
                {
                    return false;
                }
            }
        }

        return true;
    }

    /// <param name="isSide">
    /// Of something full, which would be there without it, too. Any other wall right between two squares must not be lost to rounding.
    /// </param>
    private void Add(Vector3 a, Vector3 b, Vector3 c, sbyte area, bool isSide)
    {
        // Steep faces and undersides both fall short of the limit, the latter because their
        // normals point down. They still fill the column, but nobody may stand on them.
        Vector3 normal = Vector3.Cross(b - a, c - a).Normalized();
        bool isGround = normal.Y >= flattest;
        area = isGround ? area : SolidPiece.Forbidden;
        // Each of the four cuts adds at most one corner to a triangle, so at most 7 arise and 8
        // places suffice.
        Span<Vector3> triangle = [a, b, c], row = stackalloc Vector3[8], square = stackalloc Vector3[8];
        float near = MathF.Min(a.Z, MathF.Min(b.Z, c.Z)), far = MathF.Max(a.Z, MathF.Max(b.Z, c.Z));
        int first = Math.Max(RowAt(near), 0), last = Math.Min(RowAt(far), grid.Depth - 1);
        for (int z = first; z <= last; z++)
        {
            float edge = grid.Corner.Y + (z * grid.Cell);
            // A triangle within one row is cut at its own ends instead of the row's, so a wall
            // exactly on the line between two rows cannot fall out of both. The same is done for
            // columns below.
            bool isWhole = first == last && !isSide;
            int corners = Cut(triangle, row, 2, isWhole ? near : edge, isWhole ? far : edge + grid.Cell);
            if (corners == 0)
            {
                continue;
            }

            (float left, float right) = Ends(row[..corners], 0);
            int firstColumn = Math.Max(ColumnAt(left), 0), lastColumn = Math.Min(ColumnAt(right), grid.Width - 1);
            isWhole = firstColumn == lastColumn && !isSide;
            for (int x = firstColumn; x <= lastColumn; x++)
            {
                float side = grid.Corner.X + (x * grid.Cell);
                int kept = Cut(row[..corners], square, 0, isWhole ? left : side, isWhole ? right : side + grid.Cell);
                if (kept == 0)
                {
                    continue;
                }

                (float bottom, float top) = Ends(square[..kept], 1);
                if (isGround)
                {
                    // One stands at the middle of a square, not at its highest corner.
                    float middleX = side + (grid.Cell * 0.5f) - a.X, middleZ = edge + (grid.Cell * 0.5f) - a.Z;
                    // The height of the triangle's plane at the middle of the square. At 45
                    // degrees and a cell of 0.2 that is 0.1 above the lower side. The middle may
                    // lie beyond the triangle, hence the clamp to what was really cut.
                    top = Math.Clamp(a.Y - (((normal.X * middleX) + (normal.Z * middleZ)) / normal.Y), bottom, top);
                }

                Extend((z * grid.Width) + x, bottom, top, area);
            }
        }
    }

    /// <summary>
    /// Rounds down rather than towards zero, so -0.5 gives row -1 and not 0. The result may lie
    /// outside the grid; the caller limits it. The grid's Corner.Y is a z.
    /// </summary>
    private int RowAt(float z) => (int)MathF.Floor((z - grid.Corner.Y) / grid.Cell);

    private int ColumnAt(float x) => (int)MathF.Floor((x - grid.Corner.X) / grid.Cell);

    /// <summary>
    /// Joins a slice with what the same thing already fills here, gaps included. The area follows
    /// the higher top: 1.2 beats 1.0. Tops within 0.001 count as equal, and then the greater area
    /// number stays.
    /// </summary>
    private void Extend(int column, float bottom, float top, sbyte area)
    {
        ref Reach reach = ref reaches[column];
        if (!reach.IsTouched)
        {
            reach = new Reach(bottom, top, area, true);
            touched.Add(column);
            return;
        }

        reach = new Reach(
            MathF.Min(reach.Bottom, bottom), MathF.Max(reach.Top, top),
            top > reach.Top + 1e-3f ? area : top < reach.Top - 1e-3f ? reach.Area : Math.Max(area, reach.Area), true);
    }

    private void Flush()
    {
        foreach (int column in touched)
        {
            ref Reach reach = ref reaches[column];
            grid.Add(column, reach.Bottom, reach.Top, reach.Area);
            // Clears the touched mark; otherwise the next solid would be joined to this one.
            reach = default;
        }

        touched.Clear();
    }

    /// <summary>Keeps what lies between two values of an axis. Returns the number of corners left.</summary>
    private static int Cut(ReadOnlySpan<Vector3> shape, Span<Vector3> kept, int axis, float min, float max)
    {
        Span<Vector3> half = stackalloc Vector3[8];
        int count = CutOff(shape, half, axis, min, 1f);
        // Stops at zero because CutOff reads the last corner, which an empty shape does not have.
        return count == 0 ? 0 : CutOff(half[..count], kept, axis, max, -1f);
    }

    /// <summary>
    /// Walks round the shape, starting with the edge from the last corner to the first, and keeps
    /// the side where the distance times sign is not negative. The order of corners is preserved,
    /// so the result can be cut again.
    /// </summary>
    private static int CutOff(ReadOnlySpan<Vector3> shape, Span<Vector3> kept, int axis, float edge, float sign)
    {
        int count = 0;
        Vector3 last = shape[^1];
        float lastInside = (last[axis] - edge) * sign;
        foreach (Vector3 corner in shape)
        {
            float inside = (corner[axis] - edge) * sign;
            if (inside * lastInside < 0f)
            {
                // Where an edge crosses, the point is found by the share of the distances: from -1
                // to 3 it lies at -1 / (-1 - 3), a quarter of the way. A corner right on the line
                // gives a product of 0 and is kept once, by the test below.
                kept[count++] = last + ((corner - last) * (lastInside / (lastInside - inside)));
            }

            if (inside >= 0f)
            {
                kept[count++] = corner;
            }

            (last, lastInside) = (corner, inside);
        }

        return count;
    }

    /// <summary>
    /// Needs at least one corner; callers skip empty cuts before.
    /// </summary>
    private static (float Min, float Max) Ends(ReadOnlySpan<Vector3> shape, int axis)
    {
        float min = shape[0][axis], max = min;
        foreach (Vector3 corner in shape)
        {
            min = MathF.Min(min, corner[axis]);
            max = MathF.Max(max, corner[axis]);
        }

        return (min, max);
    }

    /// <summary>What one thing fills of a column.</summary>
    private readonly record struct Reach(float Bottom, float Top, sbyte Area, bool IsTouched);
}
