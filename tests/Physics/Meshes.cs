using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

internal static class Meshes
{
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
                    int a = (z * (cells + 1)) + x, b = a + cells + 1;
                    triangles.AddRange([a, b, a + 1, a + 1, b, b + 1]);
                }
            }
        }

        collider.Mesh = new Mesh { Name = "Grid", Vertices = [.. corners], Triangles = [.. triangles] };
    }
}
