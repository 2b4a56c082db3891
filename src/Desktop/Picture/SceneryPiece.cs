using System.Numerics;
using System.Runtime.InteropServices;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>The triangles of a resting thing that stand in one square of the world.</summary>
/// <param name="Square">Counted from the world's origin, x and z.</param>
/// <param name="Side">Of the square.</param>
/// <param name="Mesh">The thing's own, or one that was cut along the squares.</param>
/// <param name="Corners">Three vertex numbers for each triangle.</param>
internal readonly record struct SceneryPiece((int X, int Z) Square, float Side, Mesh Mesh, ReadOnlyMemory<int> Corners)
{
    private const float UsualSide = 32f;

    /// <summary>Each square is painted with all lamps that reach any part of it, so among many lamps it should be small.</summary>
    private const float SideAmongLamps = 8f;

    /// <summary>A thing of fewer triangles stays whole: to draw it in many pieces would cost more than what they spare.</summary>
    private const int WorthCutting = 2000;

    /// <summary>
    /// Floors and walls have fewer triangles than this. Ground has more: to draw it in small squares would cost more than lamps do.
    /// </summary>
    private const int FewTriangles = 100;

    /// <summary>
    /// Mostly all in one piece. What reaches over many squares with many triangles, as a printed map does, is cut along them, so that
    /// only those in sight are drawn.
    /// </summary>
    /// <param name="isWhole">It has simpler forms, which can't be cut.</param>
    /// <param name="isAmongLamps">Many of them reach it.</param>
    public static IEnumerable<SceneryPiece> Of(Mesh mesh, MeshPart part, Bounds bounds, Instance place, bool isWhole, bool isAmongLamps)
    {
        ReadOnlyMemory<int> all = mesh.Triangles.AsMemory(part.Start, part.Count);
        float longest = MathF.Max(bounds.Size.X, bounds.Size.Z), side = UsualSide;
        if (isAmongLamps && part.Count / 3 < FewTriangles && longest > SideAmongLamps * 0.5f)
        {
            side = SideAmongLamps;
            mesh = SquareCutter.Cut(mesh, part, place, side);
            all = mesh.Triangles;
        }
        else if (isWhole || part.Count / 3 < WorthCutting || longest < side * 3f)
        {
            return [new SceneryPiece(SquareOf(bounds.Centre, side), side, mesh, all)];
        }

        return GroupBySquares(mesh, all.Span, place, side)
            .Select(square => new SceneryPiece(square.Key, side, mesh, square.Value.ToArray()));
    }

    /// <param name="corners">Three vertex numbers for each triangle, as in each square's list.</param>
    public static Dictionary<(int X, int Z), List<int>> GroupBySquares(Mesh mesh, ReadOnlySpan<int> corners, Instance place, float side)
    {
        Dictionary<(int, int), List<int>> squares = [];
        for (int i = 0; i < corners.Length; i += 3)
        {
            ReadOnlySpan<int> triangle = corners.Slice(i, 3);
            Vector3 middle = (mesh.Vertices[triangle[0]] + mesh.Vertices[triangle[1]] + mesh.Vertices[triangle[2]]) / 3f;
            ref List<int>? square = ref CollectionsMarshal.GetValueRefOrAddDefault(squares, SquareOf(place.ToWorld(middle), side), out _);
            (square ??= []).AddRange(triangle);
        }

        return squares;
    }

    private static (int X, int Z) SquareOf(Vector3 place, float side) =>
        ((int)MathF.Floor(place.X / side), (int)MathF.Floor(place.Z / side));
}
