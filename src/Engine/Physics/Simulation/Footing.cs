using System.Numerics;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>
/// How a capsule touches the world while it keeps itself on the ground (<see cref="CapsuleCollider.StepHeight"/>): floors and steps
/// don't push it, and what is too high or too steep stops it like a wall, so that nothing ever lifts it or lets it hop.
/// </summary>
internal static class Footing
{
    /// <summary>Less than this part of a push across the capsule: it comes from above or below, not from a side.</summary>
    private const float Upright = 0.2f;

    /// <summary>More than this part of it comes from a floor, and not from its edge.</summary>
    private const float Flat = 0.95f;

    /// <summary>Metres over the feet up to which somebody who lies there is stepped over.</summary>
    private const float Lying = 0.7f;

    /// <summary>Metres from the middle of the feet: nearer to it, nothing can be pushed aside any more.</summary>
    private const float UnderFoot = 0.1f;

    /// <summary>Metres by which small things seem to be in the way at most, so that they roll off and don't shoot away.</summary>
    private const float Nudge = 0.03f;

    /// <summary>False for a contact that doesn't count. <paramref name="sign"/> is 1 when the normal pushes the capsule, else -1.</summary>
    public static bool Touches(
        CapsuleCollider capsule, ConvexPart walker, RigidBodyShape ground, ref JVector ownPoint, ref JVector groundPoint,
        ref JVector normal, float sign, ref float penetration)
    {
        Vector3 up = UpOf(walker), push = (Vector3)normal * sign;
        float lift = Vector3.Dot(push, up);
        if (lift > Upright && ground.RigidBody!.Tag is SimBody { IsSmall: true, IsFree: true } && ground.RigidBody.Constraints.Count == 0)
        {
            return PushAside(walker, up, ground, ref ownPoint, ref groundPoint, ref normal, sign, ref penetration);
        }

        // Feet stand a little inside a slope, where the push may come from a seam: the face itself tells what it is.
        float level = ground is TrianglePart triangle ? Vector3.Dot(triangle.WorldNormal(), up) : lift;
        if (level > MathF.Cos(capsule.StepSlope * Maths.DegreesToRadians))
        {
            // Loose things still feel who stands on them.
            return ground.RigidBody!.MotionType == MotionType.Dynamic && (lift > Flat || !IsStep());
        }

        if (IsStep())
        {
            return false;
        }

        // Whoever pushes against a slope slides along it: only its face stops him, never the seam to the next triangle, like a post.
        if (ground is TrianglePart)
        {
            if (SeamFilter.Glide(walker, ground, ref ownPoint, ref groundPoint, ref normal, sign, ref penetration) == false)
            {
                return false;
            }

            push = (Vector3)normal * sign;
            lift = Vector3.Dot(push, up);
        }

        Vector3 across = push - (up * lift);
        float share = across.Length();
        if (share < Upright)
        {
            return true;
        }

        across /= share;
        penetration /= share;
        normal = across * sign;
        groundPoint = (Vector3)ownPoint + (across * penetration);
        return true;

        // What hangs on a joint, such as a pressure plate, can't be pushed out of the way either.
        bool IsStep() => (ground.RigidBody!.MotionType != MotionType.Dynamic || ground.RigidBody.Constraints.Count > 0)
            && HeightOverFeet(walker, up, ground) <= capsule.StepHeight;
    }

    /// <summary>
    /// Legs and arms of somebody who lies there would get wedged before the feet, and hold whoever walks there like a wall. Whoever leaps
    /// up from among them passes them until he is out: they would hold him, or throw him off.
    /// </summary>
    public static bool Passes(RigidBodyShape one, RigidBodyShape limb)
    {
        if (one is not ConvexPart { Collider: CapsuleCollider capsule } walker || limb.RigidBody!.Tag is not SimBody { IsLimb: true })
        {
            return false;
        }

        bool passes = capsule.StepHeight > 0f ? HeightOverFeet(walker, UpOf(walker), limb) <= Lying : capsule.IsAmongLimbs;
        if (passes)
        {
            capsule.PassLimb();
        }

        return passes;
    }

    /// <summary>Feet would tread what is small into the ground. What lies right below them is stepped over, and feels nothing.</summary>
    private static bool PushAside(
        ConvexPart walker, Vector3 up, RigidBodyShape thing, ref JVector ownPoint, ref JVector groundPoint, ref JVector normal, float sign,
        ref float penetration)
    {
        ref RigidBodyData feet = ref walker.RigidBody!.Data;
        Vector3 way = ((Vector3)thing.RigidBody!.Data.Position - (Vector3)feet.Position).OnPlane(up);
        if (way.LengthSquared() < UnderFoot * UnderFoot)
        {
            return false;
        }

        // Straight ahead it would roll along before him.
        Vector3 side = Vector3.Cross(up, feet.Velocity).Normalized();
        way = (way.Normalized() + (Vector3.Dot(way, side) < 0f ? -side : side)).Normalized();
        penetration = MathF.Min(penetration, Nudge);
        normal = way * -sign;
        ownPoint = (Vector3)groundPoint + (way * penetration);
        return true;
    }

    private static Vector3 UpOf(ConvexPart walker) =>
        Vector3.Transform(Vector3.UnitY, walker.RigidBody!.Data.Orientation * (JQuaternion)walker.Pose.Rotation);

    /// <summary>How far the shape stands out above the lowest point of the feet.</summary>
    private static float HeightOverFeet(ConvexPart walker, Vector3 up, RigidBodyShape shape)
    {
        Vector3 feet = walker.CoreNear((Vector3)walker.RigidBody!.Data.Position - (up * 1000f)) - (up * walker.Roundness);
        ref RigidBodyData body = ref shape.RigidBody!.Data;
        Quaternion rotation = body.Orientation;
        shape.SupportMap((JVector)Vector3.Transform(up, rotation.Inverse()), out JVector highest);
        return Vector3.Dot((Vector3)body.Position + Vector3.Transform(highest, rotation) - feet, up);
    }
}
