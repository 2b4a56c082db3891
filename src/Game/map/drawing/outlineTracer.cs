namespace Tarnwick.Game;

/// <summary>Draws outlines around squares, and leaves out the points that nobody would miss.</summary>
internal static class outlineTracer
{
    /// <summary>The outer outline of a piece that hangs together, counter-clockwise.</summary>
    /// <param name="piece">What is drawn around.</param>
    /// <param name="tolerance">How far the outline may leave the squares' edges, in metres.</param>
    public static List<Vector2> trace(mapRaster piece, float tolerance)
    {
        (int x, int z) start = findLowest(piece), place = start;
        (int x, int z) way = (1, 0);
        List<Vector2> points = [];
        do
        {
            points.Add(piece.corner + (new Vector2(place.x, place.z) * piece.cell));
            place = (place.x + way.x, place.z + way.z);

            // The piece lies to the left: turn left where it does, go on where it goes on, else turn right.
            (int x, int z) left = (-way.z, way.x);
            bool isAheadLeft = piece[squareAt(place.x, way.x, left.x), squareAt(place.z, way.z, left.z)];
            bool isAheadRight = piece[squareAt(place.x, way.x, -left.x), squareAt(place.z, way.z, -left.z)];
            way = !isAheadLeft ? left : isAheadRight ? (-left.x, -left.z) : way;
        }
        while (place != start);
        return simplifyRing(points, tolerance);
    }

    /// <summary>Each piece of some squares as something that is printed.</summary>
    public static IEnumerable<mapDetail> describe(
        mapRaster squares, mapDetail.kinds kind, float leastArea, float tolerance, Func<mapRaster, float> findHeight)
    {
        // An outline says nothing of a hole: a wall around a yard would fill it. Islands are printed over the water instead, and ponds over
        // them.
        foreach (mapRaster piece in squares.pieces(leastArea)
            .SelectMany(piece => kind is mapDetail.kinds.water or mapDetail.kinds.land ? [piece] : piece.withoutHoles()))
        {
            if (trace(piece, squares.cell * tolerance) is { Count: > 2 } points)
            {
                yield return new mapDetail { kind = kind, points = points, height = findHeight(piece) };
            }
        }
    }

    /// <summary>The same way with fewer points.</summary>
    public static List<Vector2> simplify(IReadOnlyList<Vector2> points, float tolerance)
    {
        List<Vector2> kept = [points[0]];
        keepBetween(points, 0, points.Count - 1, tolerance, kept);
        return kept;
    }

    private static List<Vector2> simplifyRing(List<Vector2> ring, float tolerance)
    {
        // Split at the two points farthest from the middle of the first, which are corners for sure.
        int first = farthestFrom(ring, ring[0]), second = farthestFrom(ring, ring[first]);
        (int low, int high) = first < second ? (first, second) : (second, first);
        List<Vector2> one = simplify(ring[low..(high + 1)], tolerance),
            other = simplify([.. ring[high..], .. ring[..(low + 1)]], tolerance);
        return [.. one.SkipLast(1), .. other.SkipLast(1)];
    }

    private static int farthestFrom(List<Vector2> points, Vector2 place)
    {
        int farthest = 0;
        for (int i = 1; i < points.Count; i++)
        {
            farthest = Vector2.DistanceSquared(points[i], place) > Vector2.DistanceSquared(points[farthest], place) ? i : farthest;
        }

        return farthest;
    }

    private static void keepBetween(IReadOnlyList<Vector2> points, int from, int to, float tolerance, List<Vector2> kept)
    {
        Vector2 way = points[to] - points[from];
        int farthest = from;
        float most = tolerance;
        for (int i = from + 1; i < to; i++)
        {
            float share = Maths.Clamp01(Vector2.Dot(points[i] - points[from], way) / MathF.Max(way.LengthSquared(), 1e-6f));
            float distance = Vector2.Distance(points[i], points[from] + (way * share));
            (farthest, most) = distance > most ? (i, distance) : (farthest, most);
        }

        if (farthest > from)
        {
            keepBetween(points, from, farthest, tolerance, kept);
            keepBetween(points, farthest, to, tolerance, kept);
        }
        else
        {
            kept.Add(points[to]);
        }
    }

    private static (int X, int Z) findLowest(mapRaster piece)
    {
        for (int z = 0; z < piece.depth; z++)
        {
            for (int x = 0; x < piece.width; x++)
            {
                if (piece[x, z])
                {
                    return (x, z);
                }
            }
        }

        throw new ArgumentException("The piece is empty.");
    }

    /// <summary>The number of the square beside a corner, on the side to which both directions point.</summary>
    private static int squareAt(int corner, int ahead, int aside) => ahead + aside > 0 ? corner : corner - 1;
}
