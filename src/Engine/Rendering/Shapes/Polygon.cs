using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A flat outline, counter-clockwise, whose edges never cross.</summary>
public static class Polygon
{
    public static float Cross(Vector2 a, Vector2 b) => (a.X * b.Y) - (a.Y * b.X);

    /// <summary>Whether a point lies inside the outline, whichever way its corners run.</summary>
    public static bool Contains(ReadOnlySpan<Vector2> outline, Vector2 point)
    {
        bool isInside = false;
        for (int i = 0, before = outline.Length - 1; i < outline.Length; before = i++)
        {
            Vector2 a = outline[i], b = outline[before];
            if ((a.Y > point.Y) != (b.Y > point.Y) && point.X < ((b.X - a.X) * (point.Y - a.Y) / (b.Y - a.Y)) + a.X)
            {
                isInside = !isInside;
            }
        }

        return isInside;
    }

    /// <summary>The part of the outline within a rectangle. Pieces that it falls into stay joined by edges along the rectangle.</summary>
    public static Vector2[] Cut(ReadOnlySpan<Vector2> outline, Vector2 low, Vector2 high)
    {
        Vector2[] left = Keep(outline, Vector2.UnitX, low.X);
        left = Keep(left, -Vector2.UnitX, -high.X);
        left = Keep(left, Vector2.UnitY, low.Y);
        return Keep(left, -Vector2.UnitY, -high.Y);
    }

    /// <summary>Cuts the outline into triangles and adds their corner numbers: one ear after the other.</summary>
    public static void Triangulate(ReadOnlySpan<Vector2> outline, List<int> triangles)
    {
        var left = new List<int>(outline.Length);
        for (int i = 0; i < outline.Length; i++)
        {
            left.Add(i);
        }

        while (left.Count > 2)
        {
            int ear = FindEar(outline, left);
            triangles.AddRange([left[(ear + left.Count - 1) % left.Count], left[ear], left[(ear + 1) % left.Count]]);
            left.RemoveAt(ear);
        }
    }

    /// <summary>What lies at least so far along a direction.</summary>
    private static Vector2[] Keep(ReadOnlySpan<Vector2> outline, Vector2 direction, float least)
    {
        var kept = new List<Vector2>(outline.Length + 4);
        for (int i = 0; i < outline.Length; i++)
        {
            Vector2 here = outline[i], next = outline[(i + 1) % outline.Length];
            float from = Vector2.Dot(here, direction) - least, to = Vector2.Dot(next, direction) - least;
            if (from >= 0f)
            {
                kept.Add(here);
            }

            if ((from >= 0f) != (to >= 0f))
            {
                kept.Add(Vector2.Lerp(here, next, from / (from - to)));
            }
        }

        return [.. kept];
    }

    private static int FindEar(ReadOnlySpan<Vector2> outline, List<int> left)
    {
        for (int i = 0; i < left.Count; i++)
        {
            int before = left[(i + left.Count - 1) % left.Count], after = left[(i + 1) % left.Count];
            Vector2 a = outline[before], b = outline[left[i]], c = outline[after];
            if (Cross(b - a, c - b) <= 0f)
            {
                continue;
            }

            bool isFree = true;
            foreach (int other in left)
            {
                isFree &= other == before || other == left[i] || other == after || !Holds(a, b, c, outline[other]);
            }

            if (isFree)
            {
                return i;
            }
        }

        // Only rounding can lead here: any corner will do.
        return 0;
    }

    private static bool Holds(Vector2 a, Vector2 b, Vector2 c, Vector2 point) =>
        Cross(b - a, point - a) >= 0f && Cross(c - b, point - b) >= 0f && Cross(a - c, point - c) >= 0f;
}
