/*
 * Builds meshes in code for tests: a closed box returned as a mesh, and a square grid, flat or
 * uneven, put straight into a collider. Both list their corners first and then join them into
 * triangles by index.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

internal static class Meshes
{
    public static Mesh Box(Vector3 size)
    {
        var corners = new Vector3[8];
        for (int i = 0; i < 8; i++)
        {
            // The bits of the index choose the side on X, Y and Z: 6 is 110 in binary, thus low X,
            // high Y, high Z.
            corners[i] = size * new Vector3((i & 1) - 0.5f, ((i >> 1) & 1) - 0.5f, (i >> 2) - 0.5f);
        }

        return new Mesh
        {
            Name = "Box",
            Vertices = corners,
            Triangles =
            [
                0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6, 0, 4, 2, 4, 6, 2,
                1, 3, 5, 3, 7, 5, 0, 1, 4, 1, 5, 4, 2, 6, 3, 3, 6, 7,
            ],
        };
    }

    /// <summary>A square floor of many triangles around the origin; the height at each corner may differ.</summary>
    public static void Grid(MeshCollider collider, int cells, float cell, Func<float, float, float>? height = null)
    {
        var corners = new List<Vector3>();
        var triangles = new List<int>();
        for (int z = 0; z <= cells; z++)
        {
            for (int x = 0; x <= cells; x++)
            {
                float px = (x - (cells * 0.5f)) * cell, pz = (z - (cells * 0.5f)) * cell;
                corners.Add(new Vector3(px, height?.Invoke(px, pz) ?? 0f, pz));
                if (x < cells && z < cells)
                {
                    // The last row and column start no cell. With 2 cells a row has 3 corners, so
                    // the cell at (1, 1) has a = 4, b = 7 and the triangles 4, 7, 5 and 5, 7, 8.
                    int a = (z * (cells + 1)) + x, b = a + cells + 1;
                    triangles.AddRange([a, b, a + 1, a + 1, b, b + 1]);
                }
            }
        }

        collider.Mesh = new Mesh { Name = "Grid", Vertices = [.. corners], Triangles = [.. triangles] };
    }
}
