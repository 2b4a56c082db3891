/*
 * Merges the two ends of an edge into one point, cheapest edge first, until few enough triangles
 * are left. The constructor gives each point the planes of its triangles, Reduce queues the edges
 * with a cost from Offer, and Merge carries out those that keep the surface whole, then offers the
 * edges around the moved point anew. Queue entries are not removed when they go out of date; a
 * stamp tells them apart. Result is called last and builds a new surface, splitting points where
 * the solid has a crease.
 */
using System.Numerics;

namespace Tarnwick.Figures;

/// <summary>
/// Takes triangles away where they matter least: flat cloth ends up with large ones, while edges, fingers and the
/// places where a body bends keep theirs. Points stay on the solid they were taken from.
/// </summary>
internal sealed class Simplifier
{
    /// <summary>Cosine of the angle up to which two faces count as one round surface.</summary>
    private const float SameFace = 0.80f;

    private readonly Field field;
    private readonly Func<Vector3, float> longest;
    /// <summary>
    /// Points and normals are the surface's own lists, not copies, so merging changes the surface
    /// that was passed in; only its indices are copied.
    /// </summary>
    private readonly List<Vector3> points;
    private readonly List<Vector3> normals;
    private readonly int[] corners;
    private readonly bool[] gone;
    /// <summary>
    /// The triangles that still use each point. A point that was merged away has an empty list, and
    /// triangles that are gone stand in none.
    /// </summary>
    private readonly List<int>[] around;
    private readonly Quadric[] quadrics;
    /// <summary>
    /// Goes up whenever a point takes part in a merge. Versions never fall, so the sum of two
    /// equals an edge's stamp only while both ends are unchanged.
    /// </summary>
    private readonly int[] version;
    private readonly PriorityQueue<(int A, int B, int Stamp, Vector3 Place), float> queue = new();
    private int left;

    /// <param name="longest">The longest edge wanted around a point.</param>
    public Simplifier(Surface surface, Field field, Func<Vector3, float> longest)
    {
        this.field = field;
        this.longest = longest;
        points = surface.Points;
        normals = surface.Normals;
        corners = [.. surface.Indices];
        left = corners.Length / 3;
        gone = new bool[left];
        around = [.. points.Select(_ => new List<int>())];
        quadrics = new Quadric[points.Count];
        version = new int[points.Count];
        for (int t = 0; t < left; t++)
        {
            (Vector3 a, Vector3 b, Vector3 c) = (points[corners[t * 3]], points[corners[(t * 3) + 1]], points[corners[(t * 3) + 2]]);
            var cross = Vector3.Cross(b - a, c - a);
            float area = cross.Length();
            for (int i = 0; i < 3; i++)
            {
                around[corners[(t * 3) + i]].Add(t);
                // A triangle without area has no normal to divide out, so it adds no plane but
                // still counts as a neighbour. The weight is twice the triangle's area, which lets
                // large faces hold their plane more firmly.
                if (area > 1e-12f)
                {
                    quadrics[corners[(t * 3) + i]].Add(cross / area, a, area);
                }
            }
        }
    }

    public void Reduce(int triangles)
    {
        for (int t = 0; t < gone.Length; t++)
        {
            for (int i = 0; i < 3; i++)
            {
                int a = corners[(t * 3) + i], b = corners[(t * 3) + ((i + 1) % 3)];
                // Neighbouring triangles of a closed surface run along their common edge in
                // opposite directions, so this takes each edge once.
                if (a < b)
                {
                    Offer(a, b);
                }
            }
        }

        // A merge takes two triangles, so 100 with a limit of 99 ends at 98. The queue may also
        // run dry first and leave more than asked for. An edge that Merge refuses comes back only
        // after a merge at one of its ends.
        while (left > triangles && queue.TryDequeue(out (int A, int B, int Stamp, Vector3 Place) edge, out _))
        {
            if (edge.Stamp == version[edge.A] + version[edge.B] && around[edge.A].Count > 0 && around[edge.B].Count > 0)
            {
                Merge(edge.A, edge.B, edge.Place);
            }
        }
    }

    /// <summary>
    /// What remains. Where the solid has an edge, its faces get points of their own, so that each is shaded as it
    /// lies; anywhere else they share one and look round.
    /// </summary>
    public Surface Result()
    {
        var result = new Surface();
        var found = new List<(int Face, Vector3 Normal, float Area)>();
        // Indexed by triangle corner, not by point, because one old point may become several new
        // ones.
        int[] places = new int[corners.Length];
        for (int point = 0; point < points.Count; point++)
        {
            found.Clear();
            foreach (int t in around[point])
            {
                Vector3 a = points[corners[t * 3]], b = points[corners[(t * 3) + 1]], c = points[corners[(t * 3) + 2]];
                Vector3 inward = ((a + b + c) / 3) - points[point];
                // The slope is taken a little way into the face, 0.003 to 0.008 from the point,
                // since at the point itself a crease would mix the slopes of both its sides.
                Vector3 step = inward * (Math.Clamp(inward.Length() * 0.3f, 0.003f, 0.008f) / inward.Length());
                found.Add((t, Vector3.Normalize(Surface.Slope(field, points[point] + step, 0.002f)), Vector3.Cross(b - a, c - a).Length()));
            }

            // Largest face first, so that it founds the first group and slivers join it. Each face
            // goes to the first group whose summed normal is within about 37 degrees; at the
            // corner of a box the normals are at right angles, which makes three points.
            found.Sort((x, y) => y.Area.CompareTo(x.Area));
            int first = result.Points.Count;
            foreach ((int face, Vector3 normal, float area) in found)
            {
                int at = first;
                while (at < result.Points.Count && Vector3.Dot(Vector3.Normalize(result.Normals[at]), normal) < SameFace)
                {
                    at++;
                }

                if (at == result.Points.Count)
                {
                    result.Points.Add(points[point]);
                    result.Normals.Add(default);
                }

                result.Normals[at] += normal * area;
                places[(face * 3) + Corner(face, point)] = at;
            }
        }

        for (int i = 0; i < result.Normals.Count; i++)
        {
            result.Normals[i] = Vector3.Normalize(result.Normals[i]);
        }

        result.Indices.AddRange(Enumerable.Range(0, corners.Length).Where(i => !gone[i / 3]).Select(i => places[i]));
        return result;

        int Corner(int face, int point) => corners[face * 3] == point ? 0 : corners[(face * 3) + 1] == point ? 1 : 2;
    }

    private void Offer(int a, int b)
    {
        Quadric both = quadrics[a];
        both.Add(quadrics[b]);
        Vector3 middle = (points[a] + points[b]) / 2;
        float best = float.MaxValue;
        Vector3 place = middle;
        // The first of equal costs wins, so on flat ground, where Lowest falls back, the middle is
        // taken. Nearly parallel planes can meet far away, so a place more than two edge lengths
        // from the middle is ruled out.
        foreach (Vector3 candidate in (ReadOnlySpan<Vector3>)[both.Lowest(middle), middle, points[a], points[b]])
        {
            float cost = (candidate - middle).LengthSquared() > 4 * (points[a] - points[b]).LengthSquared()
                ? float.MaxValue : both.At(candidate);
            if (cost < best)
            {
                (best, place) = (cost, candidate);
            }
        }

        // Already squared, so length * length below is the fourth power of the edge. The plane
        // cost, an area times a squared distance, grows the same way, which keeps the terms in
        // proportion at any size.
        float length = (points[a] - points[b]).LengthSquared();
        // Bends in the surface cost extra, so that rounded edges keep a row of points on either side.
        best += length * length * 0.02f * (1 - Vector3.Dot(normals[a], normals[b]));
        // Prefer evenly sized triangles where nothing else decides.
        best += length * length * 0.0004f;
        float wanted = longest(middle);
        if (length > wanted * wanted)
        {
            // Too long an edge is not forbidden, only put off: this weighs 7500 times as much as
            // the term for even sizes.
            best += length * length * 3;
        }

        queue.Enqueue((a, b, version[a] + version[b], place), best);
    }

    private void Merge(int a, int b, Vector3 place)
    {
        // Two triangles share the edge; more common neighbours would fold the surface onto itself.
        int common = Neighbours(a).Intersect(Neighbours(b)).Count();
        // Both ends move to the new place, so the triangles of each are tested, and before
        // anything is changed.
        if (common != 2 || Flips(a, b, place) || Flips(b, a, place))
        {
            return;
        }

        Vector3 slope = Surface.Slope(field, place, 0.0015f);
        // One step along the slope towards the solid, at most 0.008 long, as the cheapest place
        // for the planes may lie off a curved surface.
        place -= slope * (Math.Clamp(field(place), -0.004f, 0.004f) / MathF.Max(slope.LengthSquared(), 0.25f));
        points[a] = place;
        normals[a] = Vector3.Normalize(Surface.Slope(field, place, 0.003f));
        // The point keeps the planes of all points merged into it, so later costs still measure
        // against the surface as it was at the start.
        quadrics[a].Add(quadrics[b]);
        foreach (int t in around[b])
        {
            bool shared = false;
            for (int i = 0; i < 3; i++)
            {
                shared |= corners[(t * 3) + i] == a;
            }

            if (shared)
            {
                gone[t] = true;
                left--;
                for (int i = 0; i < 3; i++)
                {
                    // The list of b is being walked here and must not change; it is cleared after
                    // the loop.
                    if (corners[(t * 3) + i] != b)
                    {
                        around[corners[(t * 3) + i]].Remove(t);
                    }
                }

                continue;
            }

            for (int i = 0; i < 3; i++)
            {
                if (corners[(t * 3) + i] == b)
                {
                    corners[(t * 3) + i] = a;
                }
            }

            around[a].Add(t);
        }

        around[b].Clear();
        version[a]++;
        version[b]++;
        // Raising the version made every queued edge of a stale, so each is offered again with its
        // new cost. Edges between the neighbours themselves stay valid.
        foreach (int neighbour in Neighbours(a).ToArray())
        {
            Offer(Math.Min(a, neighbour), Math.Max(a, neighbour));
        }
    }

    private HashSet<int> Neighbours(int point)
    {
        var found = new HashSet<int>();
        foreach (int t in around[point])
        {
            for (int i = 0; i < 3; i++)
            {
                found.Add(corners[(t * 3) + i]);
            }
        }

        found.Remove(point);
        return found;
    }

    /// <summary>Whether moving a point would turn over or crush one of its triangles that stays.</summary>
    private bool Flips(int point, int other, Vector3 place)
    {
        foreach (int t in around[point])
        {
            int a = corners[t * 3], b = corners[(t * 3) + 1], c = corners[(t * 3) + 2];
            if (a == other || b == other || c == other)
            {
                continue;
            }

            var before = Vector3.Cross(points[b] - points[a], points[c] - points[a]);
            Vector3 p = a == point ? place : points[a], q = b == point ? place : points[b], r = c == point ? place : points[c];
            var after = Vector3.Cross(q - p, r - p);
            float longestSide = MathF.Max((q - p).LengthSquared(), MathF.Max((r - q).LengthSquared(), (p - r).LengthSquared()));
            // Refuses a turn of more than about 70 degrees, or a triangle whose height is below
            // 0.12 of its longest side. The cross product's length is that side times the height:
            // a side of 1 with a height of 0.1 gives 0.1 and is refused.
            if (Vector3.Dot(before, after) < 0.35f * before.Length() * after.Length() || after.Length() < 0.12f * longestSide)
            {
                return true;
            }
        }

        return false;
    }
}
