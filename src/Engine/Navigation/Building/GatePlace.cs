using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A gate as it stood when the level began.</summary>
internal readonly record struct GatePlace(NavigationGate Gate, RigidPose Pose, Vector3 Size)
{
    public bool Contains(Vector3 point)
    {
        Vector3 own = Pose.Inverse().ToWorld(point);
        return MathF.Abs(own.X) <= Size.X * 0.5f && MathF.Abs(own.Z) <= Size.Z * 0.5f && own.Y > -0.5f && own.Y < Size.Y;
    }
}
