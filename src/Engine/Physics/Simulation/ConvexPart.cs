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

    private RigidPose WorldPose => RigidBody is { } body ? new RigidPose(body.Data.Position, body.Data.Orientation) * Pose : Pose;

    /// <summary>True for a box in which the middle of another box, ball or capsule lies. Says nothing of all others.</summary>
    public bool SurelyHolds(ConvexPart other)
    {
        if (BoxReach == Vector3.Zero || (other.BoxReach == Vector3.Zero && other.Roundness == 0f))
        {
            return false;
        }

        RigidPose pose = WorldPose;
        Vector3 away = Vector3.Abs(Vector3.Transform(other.WorldPose.Position - pose.Position, Quaternion.Conjugate(pose.Rotation)));
        return away.X < BoxReach.X && away.Y < BoxReach.Y && away.Z < BoxReach.Z;
    }

    /// <summary>The point of a ball's or capsule's core that is nearest to a point of the world.</summary>
    public Vector3 CoreNear(Vector3 point)
    {
        RigidPose pose = WorldPose;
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

    /// <summary>
    /// Adds balls that lie wholly in this shape: one in its middle, and one at each end or corner of what is long or flat.
    /// </summary>
    /// <param name="origin">Seen from the body's object, the point from which shapes are measured.</param>
    /// <param name="middle">The shape's centre of mass, seen from there.</param>
    /// <param name="reach">Half the thickness of the shape.</param>
    public void AddCores(List<Core> cores, Vector3 origin, Vector3 middle, float reach)
    {
        Vector3 half = BoxReach != Vector3.Zero ? BoxReach : new Vector3(Roundness, Roundness + HalfLength, Roundness);
        float radius = MathF.Min(half.X, MathF.Min(half.Y, half.Z));
        cores.Add(new Core(this, origin + middle, radius > 0f ? radius : reach * 0.5f));
        Vector3 ends = half - new Vector3(radius);
        int sides = (ends.X > radius ? 1 : 0) | (ends.Y > radius ? 2 : 0) | (ends.Z > radius ? 4 : 0);
        for (int corner = 0; corner < 8 && sides > 0; corner++)
        {
            if ((corner & ~sides) == 0)
            {
                var end = new Vector3(End(1, ends.X), End(2, ends.Y), End(4, ends.Z));
                cores.Add(new Core(this, origin + Pose.ToWorld(end), radius));
            }

            float End(int side, float way) => (sides & side) == 0 ? 0f : (corner & side) == 0 ? -way : way;
        }
    }
}
