using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A place that can be closed while the game runs, such as a doorway: those who look for ways then look for others.</summary>
public sealed class NavigationGate : Component
{
    /// <summary>Metres along the object's own axes. It stands on the object's place.</summary>
    public Vector3 Size { get; set; } = new(1.4f, 2f, 0.6f);

    /// <summary>No way leads through.</summary>
    public bool IsClosed { get; set; }

    /// <summary>Whether a straight walk from here to there leads through.</summary>
    public bool IsCrossedBy(Vector3 from, Vector3 to)
    {
        Vector3 start = Transform.ToLocalPoint(from) * Transform.Scale, end = Transform.ToLocalPoint(to) * Transform.Scale;
        if (start.Z * end.Z > 0f || start.Z == end.Z)
        {
            return false;
        }

        Vector3 crossing = Vector3.Lerp(start, end, start.Z / (start.Z - end.Z));
        return MathF.Abs(crossing.X) < Size.X * 0.5f && crossing.Y > -0.5f && crossing.Y < Size.Y;
    }
}
