using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A box along the axes, by its lowest and highest corner.</summary>
public readonly record struct Bounds(Vector3 Min, Vector3 Max)
{
    public Vector3 Centre => (Min + Max) * 0.5f;

    public Vector3 Size => Max - Min;

    /// <summary>Half the size.</summary>
    public Vector3 Extents => (Max - Min) * 0.5f;

    public static Bounds Of(ReadOnlySpan<Vector3> points)
    {
        if (points.IsEmpty)
        {
            return default;
        }

        Vector3 min = points[0], max = points[0];
        foreach (Vector3 point in points)
        {
            min = Vector3.Min(min, point);
            max = Vector3.Max(max, point);
        }

        return new Bounds(min, max);
    }

    public Bounds Including(Bounds other) => new(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public bool Overlaps(Bounds other) => Vector3.Max(Min, other.Min) is var low && Vector3.Min(Max, other.Max) is var high
        && low.X < high.X && low.Y < high.Y && low.Z < high.Z;

    /// <summary>From the middle to the outermost corner that way.</summary>
    public float ReachAlong(Vector3 direction) => Vector3.Dot(Extents, Vector3.Abs(direction));

    /// <summary>0 inside.</summary>
    public float DistanceSquared(Vector3 point) => Vector3.DistanceSquared(point, Vector3.Clamp(point, Min, Max));

    /// <summary>The smallest upright box around this one after it was scaled, turned and moved.</summary>
    public Bounds At(Vector3 position, Quaternion rotation, Vector3 scale)
    {
        Vector3 centre = position + Vector3.Transform(Centre * scale, rotation);
        Vector3 half = Extents * Vector3.Abs(scale);
        Vector3 reach = Vector3.Abs(Vector3.Transform(new Vector3(half.X, 0f, 0f), rotation))
            + Vector3.Abs(Vector3.Transform(new Vector3(0f, half.Y, 0f), rotation))
            + Vector3.Abs(Vector3.Transform(new Vector3(0f, 0f, half.Z), rotation));
        return new Bounds(centre - reach, centre + reach);
    }
}
