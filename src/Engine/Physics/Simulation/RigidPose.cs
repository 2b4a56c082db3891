using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A place and a rotation without scale; a product applies the right one first.</summary>
internal readonly record struct RigidPose(Vector3 Position, Quaternion Rotation)
{
    /// <summary>As a motion: none.</summary>
    public static RigidPose Still { get; } = new(Vector3.Zero, Quaternion.Identity);

    public static RigidPose Of(Transform transform) => new(transform.Position, transform.Rotation);

    public static RigidPose operator *(in RigidPose outer, in RigidPose inner) =>
        new(outer.ToWorld(inner.Position), Engine.Rotation.Normalize(outer.Rotation * inner.Rotation));

    public static RigidPose Lerp(in RigidPose from, in RigidPose to, float factor) =>
        new(Vector3.Lerp(from.Position, to.Position, factor), Quaternion.Lerp(from.Rotation, to.Rotation, factor));

    public RigidPose Inverse()
    {
        Quaternion back = Rotation.Inverse();
        return new RigidPose(Vector3.Transform(-Position, back), back);
    }

    public Vector3 ToWorld(Vector3 own) => Position + Vector3.Transform(own, Rotation);

    /// <summary>True when a person could not tell the two apart: what rounding leaves of a pose that nobody changed.</summary>
    public bool IsNear(in RigidPose other) =>
        (Position - other.Position).LengthSquared() < 1e-8f && MathF.Abs(Quaternion.Dot(Rotation, other.Rotation)) > 0.9999999f;

    /// <summary>
    /// Within a millimetre, and so little turned that the end of a long zone moves no further: who stands still quivers that much.
    /// </summary>
    public bool IsAbout(in RigidPose other) =>
        (Position - other.Position).LengthSquared() < 1e-6f && MathF.Abs(Quaternion.Dot(Rotation, other.Rotation)) > 0.9999999f;

    public bool IsFinite() => Maths.IsFinite(Position) && Maths.IsFinite(Rotation);
}
