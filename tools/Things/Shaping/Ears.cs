/*
 * Splits a polygon into triangles by ear clipping, which Solid.Cut uses to close the flat sides of
 * a plate. Of keeps the indices still in play, asks IsFree for a corner that can go, yields it
 * with its two neighbours and removes it. The outline must run anticlockwise, since Side counts a
 * left turn as positive, and it needs at least three points.
 */
using System.Numerics;

namespace Tarnwick.Things;

/// <summary>Cuts an outline, however bent, into triangles: one free corner after the other.</summary>
internal static class Ears
{
    public static IEnumerable<(int A, int B, int C)> Of(Vector2[] outline)
    {
        List<int> left = [.. Enumerable.Range(0, outline.Length)];
        while (left.Count > 3)
        {
            // When no corner is free, FirstOrDefault gives 0 and that corner is cut anyway, so the
            // loop still ends: n points give n - 2 triangles.
            int ear = Enumerable.Range(0, left.Count).FirstOrDefault(i => IsFree(outline, left, i));
            yield return (left[(ear + left.Count - 1) % left.Count], left[ear], left[(ear + 1) % left.Count]);
            left.RemoveAt(ear);
        }

        yield return (left[0], left[1], left[2]);
    }

    private static bool IsFree(Vector2[] outline, List<int> left, int at)
    {
        Vector2 a = outline[left[(at + left.Count - 1) % left.Count]], b = outline[left[at]], c = outline[left[(at + 1) % left.Count]];
        // Points are compared by value, so a second point on the same spot as a corner does not
        // block it. A point on the triangle's border does, because IsInside counts zero as inside.
        return Side(a, b, c) > 0f && !left.Any(i => outline[i] != a && outline[i] != b && outline[i] != c && IsInside(outline[i], a, b, c));
    }

    private static bool IsInside(Vector2 point, Vector2 a, Vector2 b, Vector2 c) =>
        Side(a, b, point) >= 0f && Side(b, c, point) >= 0f && Side(c, a, point) >= 0f;

    private static float Side(Vector2 a, Vector2 b, Vector2 point) => ((b.X - a.X) * (point.Y - a.Y)) - ((b.Y - a.Y) * (point.X - a.X));
}
