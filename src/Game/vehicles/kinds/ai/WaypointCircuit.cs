namespace Tarnwick.Game;

/// <summary>A closed way through a row of points: a race track, or the round of a bus.</summary>
public sealed class WaypointCircuit : Component
{
    /// <summary>Where no points are named, the circuit takes its children in their order.</summary>
    public List<Transform> waypointList = [];

    /// <summary>A soft curve through the points; else straight lines.</summary>
    public bool smoothRoute = true;

    private Vector3[] points = [];
    private float[] distances = [];

    /// <summary>Metres once round; 0 while there is no way.</summary>
    public float Length => distances.Length > 0 ? distances[^1] : 0f;

    public static Vector3 CatmullRom(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float i) => 0.5f
        * ((2f * p1) + ((p2 - p0) * i) + (((2f * p0) - (5f * p1) + (4f * p2) - p3) * (i * i))
            + (((3f * p1) - p0 - (3f * p2) + p3) * (i * i * i)));

    /// <summary>Points that move later don't change the way until this is called again.</summary>
    public void CachePositionsAndDistances()
    {
        List<Transform> alive = waypointList.FindAll(static point => point.IsAlive());
        if (alive.Count < 2)
        {
            (points, distances) = ([], []);
            return;
        }

        points = [.. alive.Select(static point => point.Position), alive[0].Position];
        distances = new float[points.Length];
        for (int i = 1; i < points.Length; i++)
        {
            distances[i] = distances[i - 1] + Vector3.Distance(points[i - 1], points[i]);
        }
    }

    /// <summary>Where one is after so many metres; more than a round goes on.</summary>
    public Vector3 GetRoutePosition(float dist)
    {
        if (Length <= 0f)
        {
            return Transform.Position;
        }

        dist = Maths.Repeat(dist, Length);
        int next = 1;
        while (next < distances.Length - 1 && distances[next] < dist)
        {
            next++;
        }

        float part = Maths.InverseLerp(distances[next - 1], distances[next], dist);
        int count = points.Length - 1;
        return smoothRoute
            ? CatmullRom(points[(next - 2 + count) % count], points[next - 1], points[next], points[(next + 1) % count], part)
            : Vector3.Lerp(points[next - 1], points[next], part);
    }

    public RoutePoint GetRoutePoint(float dist)
    {
        // After hours a tenth of a metre would be lost in the sum.
        dist = Length > 0f ? Maths.Repeat(dist, Length) : 0f;
        Vector3 position = GetRoutePosition(dist);
        return new RoutePoint(position, (GetRoutePosition(dist + 0.1f) - position).Normalized());
    }

    protected override void OnCreate()
    {
        if (waypointList.Count == 0)
        {
            for (int i = 0; i < Transform.ChildCount; i++)
            {
                waypointList.Add(Transform.Child(i));
            }
        }

        CachePositionsAndDistances();
    }

    public readonly record struct RoutePoint(Vector3 position, Vector3 direction);
}
