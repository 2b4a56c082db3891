namespace Tarnwick.Game;

/// <summary>Cuts a flat outline whose edges never cross into triangles, one ear after the other.</summary>
public sealed class Triangulator(IEnumerable<Vector2> points)
{
    private readonly Vector2[] outline = [.. points];

    /// <summary>
    /// Three point numbers for each triangle, seen clockwise. An outline that crosses itself is cut as far as it goes.
    /// </summary>
    public int[] Triangulate()
    {
        int n = outline.Length;
        if (n < 3)
        {
            return [];
        }

        int[] left = new int[n];
        bool isCounterClockwise = Area() > 0f;
        for (int i = 0; i < n; i++)
        {
            left[i] = isCounterClockwise ? i : n - 1 - i;
        }

        List<int> found = new((n - 2) * 3);
        int tries = 2 * n, v = n - 1;
        while (n > 2)
        {
            if (tries-- <= 0)
            {
                return [.. found];
            }

            int u = v >= n ? 0 : v;
            v = u + 1 >= n ? 0 : u + 1;
            int w = v + 1 >= n ? 0 : v + 1;
            if (Snip(u, v, w, n, left))
            {
                found.AddRange([left[u], left[v], left[w]]);
                Array.Copy(left, v + 1, left, v, n - v - 1);
                n--;
                tries = 2 * n;
            }
        }

        found.Reverse();
        return [.. found];
    }

    /// <summary>Below 0 for an outline that runs clockwise.</summary>
    public float Area()
    {
        float area = 0f;
        for (int q = 0, p = outline.Length - 1; q < outline.Length; p = q++)
        {
            area += Polygon.Cross(outline[p], outline[q]);
        }

        return area * 0.5f;
    }

    /// <summary>Whether the corner v between u and w can be cut off.</summary>
    private bool Snip(int u, int v, int w, int n, int[] left)
    {
        Vector2 a = outline[left[u]], b = outline[left[v]], c = outline[left[w]];
        if (Polygon.Cross(b - a, c - a) < float.Epsilon)
        {
            return false;
        }

        for (int p = 0; p < n; p++)
        {
            if (p != u && p != v && p != w && InsideTriangle(a, b, c, outline[left[p]]))
            {
                return false;
            }
        }

        return true;
    }

    private static bool InsideTriangle(Vector2 a, Vector2 b, Vector2 c, Vector2 p) =>
        Polygon.Cross(c - b, p - b) >= 0f && Polygon.Cross(b - a, p - a) >= 0f && Polygon.Cross(a - c, p - c) >= 0f;
}
