using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>A convex shape at its place on a body; for triggers, which belong to no body of the simulation, in the world.</summary>
internal sealed class ConvexPart(Collider collider, RigidBodyShape shape) : TransformedShape(shape, JVector.Zero), IColliderPart
{
    public Collider Collider { get; } = collider;

    /// <summary>That of a ball or capsule; 0 for everything with edges.</summary>
    public float Roundness { get; private set; }

    /// <summary>Half the size of a box; zero for other shapes.</summary>
    public Vector3 BoxReach { get; private set; }

    /// <summary>Where it stands on its body.</summary>
    public RigidPose Pose { get; private set; }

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
        BoxReach = OriginalShape is BoxShape box ? box.Size * 0.5f : Vector3.Zero;
    }
}
