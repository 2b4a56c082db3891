using System.Numerics;
using System.Runtime.InteropServices;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>The triangles of a resting thing that stand in one square of the world.</summary>
/// <param name="Square">Counted from the world's origin, x and z.</param>
/// <param name="Corners">Three vertex numbers for each triangle.</param>
internal readonly record struct SceneryPiece((int X, int Z) Square, ReadOnlyMemory<int> Corners)
{
    private const float SquareSize = 32f;

    /// <summary>A thing of fewer triangles stays whole: to draw it in many pieces would cost more than what they spare.</summary>
    private const int WorthCutting = 2000;

    /// <summary>
    /// Mostly all in one piece. What reaches over many squares with many triangles, as a printed map does, is cut along them, so that
    /// only those in sight are drawn.
    /// </summary>
    /// <param name="isWhole">Never cut it.</param>
    public static IEnumerable<SceneryPiece> Of(Mesh mesh, MeshPart part, Bounds bounds, Instance place, bool isWhole)
    {
        ReadOnlyMemory<int> all = mesh.Triangles.AsMemory(part.Start, part.Count);
        if (isWhole || part.Count / 3 < WorthCutting || MathF.Max(bounds.Size.X, bounds.Size.Z) < SquareSize * 3f)
        {
            return [new SceneryPiece(SquareOf(bounds.Centre), all)];
        }

        Dictionary<(int, int), List<int>> squares = [];
        for (int i = 0; i < all.Length; i += 3)
        {
            ReadOnlySpan<int> triangle = all.Span.Slice(i, 3);
            Vector3 middle = (mesh.Vertices[triangle[0]] + mesh.Vertices[triangle[1]] + mesh.Vertices[triangle[2]]) / 3f;
            ref List<int>? square = ref CollectionsMarshal.GetValueRefOrAddDefault(squares, SquareOf(place.ToWorld(middle)), out _);
            (square ??= []).AddRange(triangle);
        }

        return squares.Select(static square => new SceneryPiece(square.Key, square.Value.ToArray()));
    }

    private static (int X, int Z) SquareOf(Vector3 place) => ((int)MathF.Floor(place.X / SquareSize), (int)MathF.Floor(place.Z / SquareSize));
}
