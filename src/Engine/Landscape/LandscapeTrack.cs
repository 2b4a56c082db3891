using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>The course of a path, in short straight pieces.</summary>
internal sealed class LandscapeTrack
{
    private const int PiecesBetweenPoints = 8;

    /// <summary>Only people walk on what is narrower.</summary>
    private const float LeastForWheels = 4f;

    private readonly List<Vector3> course = [];
    private readonly float half;
    private readonly Vector2 low;
    private readonly Vector2 high;

    public LandscapeTrack(Landscape.Way way)
    {
        half = way.Width * 0.5f;
        Slope = MathF.Max(way.Slope, 0.01f);
        List<Vector3> points = way.Points;
        for (int i = 0; i + 1 < points.Count; i++)
        {
            Vector3 before = points[Math.Max(i - 1, 0)], from = points[i],
                to = points[i + 1], after = points[Math.Min(i + 2, points.Count - 1)];
            for (int piece = 0; piece < PiecesBetweenPoints; piece++)
            {
                course.Add(Between(before, from, to, after, (float)piece / PiecesBetweenPoints));
            }
        }

        course.AddRange(points.TakeLast(1));
        Bounds bounds = Bounds.Of([.. course]);
        Vector2 reach = new(half + MathF.Max(Slope, Roadway.Far));
        low = new Vector2(bounds.Min.X, bounds.Min.Z) - reach;
        high = new Vector2(bounds.Max.X, bounds.Max.Z) + reach;
        HasRuts = course.Count > 1 && way.Width >= LeastForWheels && Vector3.Distance(course[0], course[^1]) > way.Width * 2f;
    }

    public float Slope { get; }

    public float Width => half * 2f;

    /// <summary>Wheels roll on it: it is wide enough, and leads somewhere.</summary>
    public bool HasRuts { get; }

    public IReadOnlyList<Vector3> Course => course;

    /// <summary>Whether the path shapes the ground here; how far beyond its edge that is, and how high the path lies there.</summary>
    public bool Find(Vector2 point, out float beyond, out float height)
    {
        bool isNear = FindNearest(point, out float across, out Vector3 nearest);
        height = nearest.Y;
        beyond = MathF.Max(MathF.Abs(across) - half, 0f);
        return isNear && beyond < Slope;
    }

    /// <summary>How far a point lies to the right of the path's middle, beyond its edge and from its nearer end; false far away.</summary>
    public bool Follow(Vector2 point, out float across, out float beyond, out float toEnd)
    {
        bool isNear = FindNearest(point, out across, out Vector3 nearest);
        beyond = MathF.Abs(across) - half;
        toEnd = MathF.Min(Vector3.Distance(nearest, course[0]), Vector3.Distance(nearest, course[^1]));
        return isNear && beyond < Roadway.Far;
    }

    private bool FindNearest(Vector2 point, out float across, out Vector3 place)
    {
        across = float.MaxValue;
        place = default;
        if (point.X < low.X || point.Y < low.Y || point.X > high.X || point.Y > high.Y)
        {
            return false;
        }

        float nearest = float.MaxValue;
        bool isLeft = false;
        for (int i = 0; i + 1 < course.Count; i++)
        {
            Vector2 from = new(course[i].X, course[i].Z), way = new Vector2(course[i + 1].X, course[i + 1].Z) - from;
            float share = Maths.Clamp01(Vector2.Dot(point - from, way) / MathF.Max(way.LengthSquared(), 1e-6f));
            Vector2 aside = point - from - (way * share);
            float squared = aside.LengthSquared();
            if (squared < nearest)
            {
                nearest = squared;
                place = Vector3.Lerp(course[i], course[i + 1], share);
                isLeft = (way.Y * aside.X) - (way.X * aside.Y) < 0f;
            }
        }

        across = MathF.Sqrt(nearest) * (isLeft ? -1f : 1f);
        return true;
    }

    /// <summary>A soft curve through the two inner points.</summary>
    private static Vector3 Between(Vector3 before, Vector3 from, Vector3 to, Vector3 after, float part)
    {
        Vector3 leave = (to - before) * 0.5f, arrive = (after - from) * 0.5f;
        float square = part * part, cube = square * part;
        return (from * ((2f * cube) - (3f * square) + 1f)) + (leave * (cube - (2f * square) + part))
            + (to * ((3f * square) - (2f * cube))) + (arrive * (cube - square));
    }
}
