using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>
/// Cuts large triangles along the squares of the world. What two of them share is cut at the very same points, so that no gap shows.
/// </summary>
internal sealed class SquareCutter
{
    /// <summary>Nothing narrower is cut off, in metres.</summary>
    private const float Least = 0.01f;

    private readonly float side;
    private readonly List<Corner> corners = [];
    private readonly List<int> triangles = [];

    private SquareCutter(float side) => this.side = side;

    /// <summary>The same surface, with no triangle that reaches into two squares.</summary>
    public static Mesh Cut(Mesh mesh, MeshPart part, Instance place, float side)
    {
        var cutter = new SquareCutter(side);
        foreach (int[] triangle in mesh.Triangles.AsSpan(part.Start, part.Count).ToArray().Chunk(3))
        {
            cutter.Add([.. triangle.Select(index => new Corner(GpuMesh.Corner(mesh, index), place.ToWorld(mesh.Vertices[index])))]);
        }

        return new Mesh
        {
            Vertices = [.. cutter.corners.Select(static corner => corner.Own.Position)],
            Normals = [.. cutter.corners.Select(static corner => corner.Own.Normal)],
            TextureCoordinates = [.. cutter.corners.Select(static corner => corner.Own.Texture)],
            Colours = mesh.Colours.Length == 0 ? [] : [.. cutter.corners.Select(static corner => Colour.FromLinear(corner.Own.Colour))],
            Triangles = [.. cutter.triangles],
        };
    }

    private void Add(Corner[] shape)
    {
        for (int axis = 0; axis < 3; axis += 2)
        {
            float low = shape.Min(corner => corner.World[axis]), high = shape.Max(corner => corner.World[axis]);
            float border = (MathF.Floor((low + Least) / side) + 1f) * side;
            if (border < high - Least)
            {
                Add(Half(shape, axis, border, 1f));
                Add(Half(shape, axis, border, -1f));
                return;
            }
        }

        for (int i = 2; i < shape.Length; i++)
        {
            triangles.AddRange(corners.Count, corners.Count + i - 1, corners.Count + i);
        }

        corners.AddRange(shape);
    }

    /// <summary>What of a shape lies below a border, or with -1 above it.</summary>
    private static Corner[] Half(Corner[] shape, int axis, float border, float sign)
    {
        List<Corner> half = [];
        for (int i = 0; i < shape.Length; i++)
        {
            Corner from = shape[i], to = shape[(i + 1) % shape.Length];
            float before = (border - from.World[axis]) * sign, after = (border - to.World[axis]) * sign;
            if (before >= 0f)
            {
                half.Add(from);
            }

            if (before * after < 0f)
            {
                // Always from the lower end, whichever way round a triangle runs.
                (Corner low, Corner high) = from.World[axis] < to.World[axis] ? (from, to) : (to, from);
                half.Add(Corner.Between(low, high, (border - low.World[axis]) / (high.World[axis] - low.World[axis])));
            }
        }

        return [.. half];
    }

    private readonly record struct Corner(Vertex Own, Vector3 World)
    {
        public static Corner Between(in Corner low, in Corner high, float share) => new(
            new Vertex(
                Vector3.Lerp(low.Own.Position, high.Own.Position, share),
                Vector3.Lerp(low.Own.Normal, high.Own.Normal, share),
                Vector2.Lerp(low.Own.Texture, high.Own.Texture, share),
                Vector4.Lerp(low.Own.Colour, high.Own.Colour, share)),
            Vector3.Lerp(low.World, high.World, share));
    }
}
