namespace Tarnwick.Game;

/// <summary>Collects coloured areas and lines that lie flat, x and z, into one mesh.</summary>
internal sealed class mapPrint
{
    /// <summary>Corners sharper than this are not drawn out to their tips.</summary>
    private const float LongestTip = 2.5f;
    private const int DotCorners = 14;

    private static readonly Vector2 LightFrom = new(-0.6f, 0.8f);

    private readonly List<Vector3> vertices = [];
    private readonly List<Colour> colours = [];
    private readonly List<int> triangles = [];

    public void area(ReadOnlySpan<Vector2> outline, Colour colour, float height)
    {
        int first = vertices.Count;
        foreach (Vector2 point in outline)
        {
            add(point, height, colour);
        }

        foreach (int corner in new Triangulator(outline.ToArray()).Triangulate())
        {
            triangles.Add(first + corner);
        }
    }

    /// <summary>A band along a way; a closed one runs inside the outline, so that neighbours each keep theirs.</summary>
    public void line(ReadOnlySpan<Vector2> points, float width, bool isClosed, Colour colour, float height)
    {
        int count = points.Length, first = vertices.Count;
        if (count < 2)
        {
            return;
        }

        Vector2[] other = isClosed ? inset(points, width) : beside(points, width * 0.5f, isClosed: false),
            own = isClosed ? points.ToArray() : beside(points, width * -0.5f, isClosed: false);
        for (int i = 0; i < count; i++)
        {
            add(own[i], height, colour);
            add(other[i], height, colour);
        }

        for (int i = 0; i < (isClosed ? count : count - 1); i++)
        {
            int here = first + (i * 2), next = first + ((i + 1) % count * 2);
            triangle(here, here + 1, next + 1);
            triangle(here, next + 1, next);
        }
    }

    /// <summary>A line with round ends, which also join it to the way that it leads to.</summary>
    public void way(ReadOnlySpan<Vector2> points, float width, Colour colour, float height)
    {
        line(points, width, isClosed: false, colour, height);
        if (points.Length > 1)
        {
            dot(points[0], width * 0.5f, colour, height);
            dot(points[^1], width * 0.5f, colour, height);
        }
    }

    /// <summary>The same outline, this much smaller all around.</summary>
    public static Vector2[] inset(ReadOnlySpan<Vector2> outline, float by) =>
        beside(outline, new Triangulator(outline.ToArray()).Area() < 0f ? -by : by, isClosed: true);

    public void dot(Vector2 middle, float radius, Colour colour, float height)
    {
        int first = vertices.Count;
        add(middle, height, colour);
        for (int i = 0; i < DotCorners; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / DotCorners);
            add(middle + (new Vector2(cos, sin) * radius), height, colour);
        }

        for (int i = 0; i < DotCorners; i++)
        {
            triangle(first, first + 1 + i, first + 1 + ((i + 1) % DotCorners));
        }
    }

    /// <summary>
    /// Four corners of hilly ground. It is folded between those that look most alike, or the border of a road would have teeth.
    /// </summary>
    public void slope((Vector3 place, Colour colour) a, (Vector3 place, Colour colour) b,
        (Vector3 place, Colour colour) c, (Vector3 place, Colour colour) d)
    {
        int first = vertices.Count;
        foreach ((Vector3 place, Colour colour) in new[] { a, b, c, d })
        {
            vertices.Add(place);
            colours.Add(colour);
        }

        bool isFoldedBetweenAAndD = MathF.Abs(a.colour.G - d.colour.G) < MathF.Abs(b.colour.G - c.colour.G);
        triangle(first, first + 1, isFoldedBetweenAAndD ? first + 3 : first + 2);
        triangle(isFoldedBetweenAAndD ? first : first + 1, first + 3, first + 2);
    }

    /// <summary>A piece of hilly ground of any outline.</summary>
    public void slope(ReadOnlySpan<Vector2> outline, Func<Vector2, (float height, Colour colour)> ground)
    {
        int first = vertices.Count;
        foreach (Vector2 point in outline)
        {
            (float height, Colour colour) = ground(point);
            add(point, height, colour);
        }

        foreach (int corner in new Triangulator(outline.ToArray()).Triangulate())
        {
            triangles.Add(first + corner);
        }
    }

    public void cone(Vector2 middle, float radius, float foot, float tip, Colour colour)
    {
        const int Sides = 7;
        for (int i = 0; i < Sides; i++)
        {
            (float sin, float cos) = MathF.SinCos(i * MathF.Tau / Sides);
            (float nextSin, float nextCos) = MathF.SinCos((i + 1) * MathF.Tau / Sides);
            int first = vertices.Count;
            Colour lit = Maths.Lerp(mapPalette.ink, colour, 0.75f + (0.3f * Vector2.Dot(new Vector2(cos, sin), LightFrom)));
            add(middle, tip, lit);
            add(middle + (new Vector2(cos, sin) * radius), foot, lit);
            add(middle + (new Vector2(nextCos, nextSin) * radius), foot, lit);
            triangle(first, first + 1, first + 2);
        }
    }

    /// <summary>Walls along an outline; those that face the light are brighter.</summary>
    public void walls(ReadOnlySpan<Vector2> outline, float bottom, float top, Colour colour)
    {
        for (int i = 0; i < outline.Length; i++)
        {
            Vector2 from = outline[i], to = outline[(i + 1) % outline.Length];
            wall(from, to, bottom, top,
                Maths.Lerp(mapPalette.ink, colour, 0.55f + (0.25f * MathF.Abs(Vector2.Dot(leftOf(to - from), LightFrom)))));
        }
    }

    /// <summary>A wall between two points, to be seen from both sides.</summary>
    private void wall(Vector2 from, Vector2 to, float bottom, float top, Colour colour)
    {
        int first = vertices.Count;
        add(from, bottom, colour);
        add(from, top, colour);
        add(to, top, colour);
        add(to, bottom, colour);
        triangles.AddRange([first, first + 1, first + 2, first, first + 2, first + 3]);
        triangles.AddRange([first, first + 2, first + 1, first, first + 3, first + 2]);
    }

    public Mesh toMesh(string name)
    {
        var mesh = new Mesh { Name = name, Vertices = [.. vertices], Colours = [.. colours], Triangles = [.. triangles] };
        mesh.ComputeNormals();
        return mesh;
    }

    /// <summary>A way that runs so far to the left of another.</summary>
    private static Vector2[] beside(ReadOnlySpan<Vector2> points, float distance, bool isClosed)
    {
        int count = points.Length;
        Vector2[] moved = new Vector2[count];
        for (int i = 0; i < count; i++)
        {
            Vector2 entering = i > 0 ? points[i] - points[i - 1] : isClosed ? points[0] - points[^1] : points[1] - points[0];
            Vector2 leaving = i < count - 1 ? points[i + 1] - points[i] : isClosed ? points[0] - points[^1] : entering;
            Vector2 a = leftOf(entering), b = leftOf(leaving);
            moved[i] = points[i] + ((a + b) * (distance / MathF.Max(1f + Vector2.Dot(a, b), 1f / LongestTip)));
        }

        return moved;
    }

    private static Vector2 leftOf(Vector2 way) => new Vector2(-way.Y, way.X).Normalized();

    /// <summary>Faces up, whichever way its corners run.</summary>
    private void triangle(int a, int b, int c)
    {
        Vector3 one = vertices[b] - vertices[a], other = vertices[c] - vertices[a];
        bool isClockwise = (one.X * other.Z) - (one.Z * other.X) < 0f;
        triangles.AddRange([a, isClockwise ? b : c, isClockwise ? c : b]);
    }

    private void add(Vector2 point, float height, Colour colour)
    {
        vertices.Add(new Vector3(point.X, height, point.Y));
        colours.Add(colour);
    }
}
