using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A body that is seen elsewhere than where the simulation has it.</summary>
/// <param name="Sim">The body.</param>
/// <param name="Way">From where the simulation has it to where it is seen.</param>
/// <param name="Centre">That of a ball around it, where it is seen.</param>
/// <param name="Radius">That of the ball.</param>
internal readonly record struct Glide(SimBody Sim, RigidPose Way, Vector3 Centre, float Radius)
{
    public bool MayBeMet(Vector3 origin, Vector3 direction, float reach, float width)
    {
        Vector3 way = Centre - origin;
        way -= direction * Math.Clamp(Vector3.Dot(way, direction), 0f, reach);
        return way.LengthSquared() <= (Radius + width) * (Radius + width);
    }

    public RayHit Carry(in RayHit hit) =>
        hit with { Point = Way.ToWorld(hit.Point), Normal = Vector3.Transform(hit.Normal, Way.Rotation) };
}
