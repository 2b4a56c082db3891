/*
 * Turns a field, negative inside the solid, into a triangle mesh. Of samples the field on a grid,
 * puts one point into each cell where the sign changes, and joins the four cells around each grid
 * edge that crosses the surface. Settle then spreads the points evenly, pulls them onto the
 * surface and fills in the normals, so Normals matches Points only once Of has returned. Slope
 * gives the direction in which the field rises, which is outward, and Simplifier uses it too.
 */
using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>Triangles on the surface of a solid, in rows along the axes: around a straight limb they form its rings.</summary>
internal sealed class Surface
{
    public readonly List<Vector3> Points = [];
    public readonly List<Vector3> Normals = [];
    public readonly List<int> Indices = [];

    /// <summary>
    /// One point in each cell that the surface passes, joined to those of the neighbour cells, then drawn onto
    /// the surface itself.
    /// </summary>
    public static Surface Of(Field field, Vector3 min, Vector3 max, Vector3 cell)
    {
        // Symmetrical bodies stay symmetrical when the middle lies on a border of cells.
        if (min.X < 0 && max.X > 0)
        {
            // Moves the border outward to a whole number of cells from zero: -0.25 with cells of
            // 0.1 becomes -0.3. The size below must be taken after this.
            min.X = -MathF.Ceiling(-min.X / cell.X) * cell.X;
        }

        var surface = new Surface();
        Vector3 size = (max - min) / cell;
        int nx = (int)MathF.Ceiling(size.X) + 1, ny = (int)MathF.Ceiling(size.Y) + 1, nz = (int)MathF.Ceiling(size.Z) + 1;
        float[] values = new float[nx * ny * nz];
        // Each z writes its own slice of the array, so the threads need no lock, but the field is
        // called from several at once.
        Parallel.For(0, nz, new ParallelOptions { MaxDegreeOfParallelism = 3 }, z =>
        {
            for (int y = 0; y < ny; y++)
            {
                for (int x = 0; x < nx; x++)
                {
                    values[At(x, y, z)] = field(min + (cell * new Vector3(x, y, z)));
                }
            }
        });

        // Maps a cell, named by its lowest corner, to its point. Cells without a crossing keep 0,
        // which is never read, because a quad only joins cells around an edge that crosses.
        int[] points = new int[values.Length];
        for (int z = 0; z < nz - 1; z++)
        {
            for (int y = 0; y < ny - 1; y++)
            {
                for (int x = 0; x < nx - 1; x++)
                {
                    if (Crossing(x, y, z) is { } offset)
                    {
                        points[At(x, y, z)] = surface.Points.Count;
                        surface.Points.Add(min + (cell * (new Vector3(x, y, z) + offset)));
                    }
                }
            }
        }

        // A quad needs the cells before and the sample after, so edges on the rim of the grid get
        // none. The box must leave room around the solid, or the surface stays open there.
        for (int z = 1; z < nz - 1; z++)
        {
            for (int y = 1; y < ny - 1; y++)
            {
                for (int x = 1; x < nx - 1; x++)
                {
                    bool inside = values[At(x, y, z)] < 0;
                    Quad(inside, values[At(x + 1, y, z)] < 0, At(x, y, z), At(x, y - 1, z), At(x, y - 1, z - 1), At(x, y, z - 1));
                    Quad(inside, values[At(x, y + 1, z)] < 0, At(x, y, z), At(x, y, z - 1), At(x - 1, y, z - 1), At(x - 1, y, z));
                    Quad(inside, values[At(x, y, z + 1)] < 0, At(x, y, z), At(x - 1, y, z), At(x - 1, y - 1, z), At(x, y - 1, z));
                }
            }
        }

        surface.Settle(field, cell);
        return surface;

        int At(int x, int y, int z) => x + (nx * (y + (ny * z)));

        Vector3? Crossing(int x, int y, int z)
        {
            Vector3 sum = Vector3.Zero;
            int count = 0;
            for (int corner = 0; corner < 8; corner++)
            {
                for (int axis = 1; axis < 8; axis <<= 1)
                {
                    // Starting only from corners where the axis bit is clear visits each of the
                    // cell's 12 edges once.
                    if ((corner & axis) != 0)
                    {
                        continue;
                    }

                    float a = Corner(corner), b = Corner(corner | axis);
                    if (a < 0 != b < 0)
                    {
                        var from = new Vector3(corner & 1, (corner >> 1) & 1, corner >> 2);
                        var way = new Vector3(axis & 1, (axis >> 1) & 1, axis >> 2);
                        // Where the value would reach zero on a straight line: -1 and 3 cross at
                        // 0.25 of the edge. The average of these crossings is the cell's point.
                        sum += from + (way * (a / (a - b)));
                        count++;
                    }
                }
            }

            return count == 0 ? null : sum / count;

            float Corner(int c) => values[At(x + (c & 1), y + ((c >> 1) & 1), z + (c >> 2))];
        }

        void Quad(bool inside, bool next, int a, int b, int c, int d)
        {
            if (inside != next)
            {
                // The corners come in counter-clockwise order seen from the higher side. When that
                // side is the inside, swapping b and d turns the quad round, so that triangles
                // always face outward.
                if (next)
                {
                    (b, d) = (d, b);
                }

                surface.AddQuad(points[a], points[b], points[c], points[d]);
            }
        }
    }

    private void AddQuad(int a, int b, int c, int d)
    {
        // The shorter diagonal follows the form better.
        if ((Points[a] - Points[c]).LengthSquared() <= (Points[b] - Points[d]).LengthSquared())
        {
            Indices.AddRange([a, b, c, a, c, d]);
        }
        else
        {
            Indices.AddRange([b, c, d, b, d, a]);
        }
    }

    /// <summary>Evens out the points, draws them onto the surface and takes its normals there.</summary>
    private void Settle(Field field, Vector3 cell)
    {
        float step = MathF.Min(cell.X, MathF.Min(cell.Y, cell.Z)) * 0.25f;
        var sums = new Vector3[Points.Count];
        int[] counts = new int[Points.Count];
        for (int round = 0; round < 6; round++)
        {
            Array.Clear(sums);
            Array.Clear(counts);
            for (int i = 0; i < Indices.Count; i++)
            {
                // The next corner of the same triangle: 3 leads to 4, 4 to 5 and 5 back to 3.
                int a = Indices[i], b = Indices[i % 3 == 2 ? i - 2 : i + 1];
                sums[a] += Points[b];
                sums[b] += Points[a];
                counts[a]++;
                counts[b]++;
            }

            for (int i = 0; i < Points.Count; i++)
            {
                // All sums were taken before any point moved, so the order of points does not
                // matter. Points that no triangle uses have no neighbours to average and are only
                // pulled.
                Vector3 point = counts[i] == 0 ? Points[i] : Vector3.Lerp(Points[i], sums[i] / counts[i], 0.45f);
                for (int pull = 0; pull < 3; pull++)
                {
                    Vector3 slope = Slope(field, point, step);
                    // Dividing by the squared slope corrects fields that are not true distances: a
                    // value of 0.01 with slope 2 moves the point by 0.005. The two limits keep a
                    // pull within 0.04 where the slope is weak.
                    point -= slope * (Math.Clamp(field(point), -0.02f, 0.02f) / MathF.Max(slope.LengthSquared(), 0.25f));
                }

                Points[i] = point;
            }
        }

        Normals.AddRange(Points.Select(p => Vector3.Normalize(Slope(field, p, step))));
    }

    /// <summary>
    /// Central differences, at six field calls each. A larger step smooths over fine creases, a
    /// smaller one follows them.
    /// </summary>
    public static Vector3 Slope(Field field, Vector3 p, float step) => new Vector3(
        field(p + new Vector3(step, 0, 0)) - field(p - new Vector3(step, 0, 0)),
        field(p + new Vector3(0, step, 0)) - field(p - new Vector3(0, step, 0)),
        field(p + new Vector3(0, 0, step)) - field(p - new Vector3(0, 0, step))) / (2 * step);
}
