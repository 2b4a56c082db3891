using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A ribbon that the moving object draws behind itself.</summary>
[BeginsAnew("a trail fades")]
public sealed class TrailRenderer : Renderer
{
    private TrailPoint[] points = new TrailPoint[32];
    private int first;
    private int count;

    /// <summary>Seconds until a piece of the trail is gone. Shortening eats the tail; 0 leaves none.</summary>
    public float Lifetime { get; set; } = 1f;

    public float StartWidth { get; set; } = 0.2f;

    public float EndWidth { get; set; }

    public Colour StartColour { get; set; } = Colour.White;

    public Colour EndColour { get; set; } = new(1f, 1f, 1f, 0f);

    /// <summary>Metres between two kept points: fewer make a smoother curve.</summary>
    public float Step { get; set; } = 0.1f;

    public override Bounds Bounds
    {
        get
        {
            if (count == 0)
            {
                return new Bounds(Transform.Position, Transform.Position);
            }

            var reach = new Vector3(MathF.Max(StartWidth, EndWidth));
            Vector3 min = Transform.Position, max = min;
            foreach (TrailPoint point in Points)
            {
                min = Vector3.Min(min, point.Position);
                max = Vector3.Max(max, point.Position);
            }

            return new Bounds(min - reach, max + reach);
        }
    }

    /// <summary>The oldest first. The ribbon goes on from the last one to the object.</summary>
    internal ReadOnlySpan<TrailPoint> Points => points.AsSpan(first, count);

    private protected override Material DefaultMaterial => Ribbon;

    /// <summary>Forgets the trail so far, as after a teleport.</summary>
    public void Clear() => first = count = 0;

    protected internal override void OnDisable()
    {
        base.OnDisable();
        Clear();
    }

    protected internal override void OnAfterFrame()
    {
        double now = Time.Elapsed;
        while (count > 0 && now - points[first].Time > Lifetime)
        {
            first++;
            count--;
        }

        Vector3 position = Transform.Position;
        if (Lifetime > 0f && (count == 0 || Vector3.DistanceSquared(points[first + count - 1].Position, position) >= Step * Step))
        {
            Add(new TrailPoint(position, now));
        }
    }

    private void Add(TrailPoint point)
    {
        if (first + count == points.Length)
        {
            TrailPoint[] longer = count > points.Length / 2 ? new TrailPoint[points.Length * 2] : points;
            points.AsSpan(first, count).CopyTo(longer);
            points = longer;
            first = 0;
        }

        points[first + count++] = point;
    }
}

/// <summary>Where the trail's object was, and when.</summary>
internal readonly record struct TrailPoint(Vector3 Position, double Time);
