using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>A convex shape at its place on a body; for triggers, which belong to no body of the simulation, in the world.</summary>
internal sealed class ConvexPart(Collider collider, RigidBodyShape shape) : TransformedShape(shape, JVector.Zero), IColliderPart
{
    public Collider Collider { get; } = collider;

    /// <summary>That of a ball or capsule; 0 for everything with edges.</summary>
    public float Roundness { get; private set; }

    /// <summary>Half the way between the centres of a capsule's caps.</summary>
    public float HalfLength { get; private set; }

    /// <summary>Half the size of a box; zero for other shapes.</summary>
    public Vector3 BoxReach { get; private set; }

    /// <summary>Where it stands on its body.</summary>
    public RigidPose Pose { get; private set; }

    /// <summary>The point of a ball's or capsule's core that is nearest to a point of the world.</summary>
    public Vector3 CoreNear(Vector3 point)
    {
        RigidPose pose = RigidBody is { } body ? new RigidPose(body.Data.Position, body.Data.Orientation) * Pose : Pose;
        if (HalfLength == 0f)
        {
            return pose.Position;
        }

        Vector3 axis = Vector3.Transform(Vector3.UnitY, pose.Rotation);
        return pose.Position + (axis * Math.Clamp(Vector3.Dot(point - pose.Position, axis), -HalfLength, HalfLength));
    }

    public void Place(in RigidPose pose)
    {
        Pose = pose;
        Translation = pose.Position;
        Transformation = pose.Rotation == Quaternion.Identity ? JMatrix.Identity : JMatrix.CreateFromQuaternion(pose.Rotation);
        Roundness = OriginalShape switch
        {
            SphereShape sphere => sphere.Radius,
            CapsuleShape capsule => capsule.Radius,
            _ => 0f,
        };
        HalfLength = OriginalShape is CapsuleShape { Length: var length } ? length * 0.5f : 0f;
        BoxReach = OriginalShape is BoxShape box ? box.Size * 0.5f : Vector3.Zero;
    }
}
