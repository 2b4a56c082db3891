using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>How something moves as a whole: metres a second at its centre, and radians a second about it.</summary>
internal readonly record struct FloorMotion(Vector3 Centre, Vector3 Velocity, Vector3 Spin)
{
    public Vector3 At(Vector3 point) => Velocity + Vector3.Cross(Spin, point - Centre);
}
