using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>
/// Keeps what glides over a floor from catching on the seams between its triangles and boxes. A ball or capsule sinks into the floor
/// by a hair, so that it would stumble over the edge of each next piece.
/// </summary>
internal sealed class SeamFilter : INarrowPhaseFilter
{
    /// <summary>Metres; edges that stand out less are glided over. Never more than a tenth of the radius.</summary>
    private const float LowestStep = 0.025f;

    /// <summary>Metres from the axis at which a push can still turn something.</summary>
    private const float ShortestLever = 0.05f;

    private readonly TriangleEdgeCollisionFilter others = new();

    public bool Filter(
        RigidBodyShape shapeA, RigidBodyShape shapeB, ref JVector pointA, ref JVector pointB, ref JVector normal, ref float penetration)
    {
        if (!CanGiveWay(shapeA.RigidBody!.Data, shapeB.RigidBody!.Data, pointA, normal)
            || Footing.Passes(shapeA, shapeB) || Footing.Passes(shapeB, shapeA))
        {
            return false;
        }

        if (shapeB is ConvexPart { Collider: CapsuleCollider { StepHeight: > 0f } secondFeet } secondWalker)
        {
            return Footing.Touches(secondFeet, secondWalker, shapeA, ref pointB, ref pointA, ref normal, 1f, ref penetration);
        }

        if (shapeA is ConvexPart { Collider: CapsuleCollider { StepHeight: > 0f } firstFeet } firstWalker)
        {
            return Footing.Touches(firstFeet, firstWalker, shapeB, ref pointA, ref pointB, ref normal, -1f, ref penetration);
        }

        if (shapeB is ConvexPart { Roundness: > 0f } second)
        {
            // The normal pushes the second shape away from the first.
            return Glide(second, shapeA, ref pointB, ref pointA, ref normal, 1f, ref penetration)
                ?? others.Filter(shapeA, shapeB, ref pointA, ref pointB, ref normal, ref penetration);
        }

        if (shapeA is ConvexPart { Roundness: > 0f } first)
        {
            return Glide(first, shapeB, ref pointA, ref pointB, ref normal, -1f, ref penetration)
                ?? others.Filter(shapeA, shapeB, ref pointA, ref pointB, ref normal, ref penetration);
        }

        return shapeA is ConvexPart && shapeB is ConvexPart
            || others.Filter(shapeA, shapeB, ref pointA, ref pointB, ref normal, ref penetration);
    }

    /// <summary>
    /// False when constraints leave the two no way to part, or only by a wild spin around a point next to them:
    /// the simulation would blow up over it.
    /// </summary>
    private static bool CanGiveWay(in RigidBodyData one, in RigidBodyData other, Vector3 point, Vector3 normal)
    {
        Vector3 ease = (Vector3)one.InverseMassVector + (Vector3)other.InverseMassVector;
        return ease is { X: > 0f, Y: > 0f, Z: > 0f }
            || Vector3.Dot(normal * normal, ease) > 0.05f * MathF.Max(ease.X, MathF.Max(ease.Y, ease.Z))
            || CanTurn(one, point, normal) || CanTurn(other, point, normal);
    }

    private static bool CanTurn(in RigidBodyData body, Vector3 point, Vector3 normal)
    {
        JVector lever = Vector3.Cross(point - (Vector3)body.Position, normal);
        return Vector3.Dot(lever, JVector.Transform(lever, body.InverseInertiaWorld))
            > ShortestLever * ShortestLever * body.InverseInertiaWorld.Trace();
    }

    /// <summary>
    /// Lets the face itself carry or stop what is round, as if there were no seams. False where another piece does, null when this contact
    /// is none of its business.
    /// </summary>
    internal static bool? Glide(
        ConvexPart round, RigidBodyShape ground, ref JVector ownPoint, ref JVector groundPoint, ref JVector normal, float sign,
        ref float penetration)
    {
        Vector3 centre = round.CoreNear((Vector3)ownPoint + ((Vector3)normal * (sign * round.Roundness)));
        ref RigidBodyData body = ref ground.RigidBody!.Data;
        var pose = new RigidPose(body.Position, body.Orientation);
        Vector3 face;
        float depth;
        if (ground is TrianglePart triangle)
        {
            switch (triangle.FindTouch(pose.Inverse().ToWorld(centre), out face, out float height))
            {
                case TriangleTouch.Elsewhere:
                    return false;
                case TriangleTouch.Edge:
                    return true;
                default:
                    depth = round.Roundness - height;
                    break;
            }
        }
        else if (ground is not ConvexPart { BoxReach: var reach } box || reach == Vector3.Zero)
        {
            return true;
        }
        else
        {
            pose *= box.Pose;
            Vector3 own = pose.Inverse().ToWorld(centre);
            Vector3 beyond = Vector3.Abs(own) - reach;
            int sides = (beyond.X > 0f ? 1 : 0) + (beyond.Y > 0f ? 1 : 0) + (beyond.Z > 0f ? 1 : 0);
            if (sides == 0)
            {
                return true;
            }

            // At an edge: the face that is sunk into least would carry it if the next box began there.
            face = beyond.X >= beyond.Y && beyond.X >= beyond.Z ? new Vector3(MathF.CopySign(1f, own.X), 0f, 0f)
                : beyond.Y >= beyond.Z ? new Vector3(0f, MathF.CopySign(1f, own.Y), 0f)
                : new Vector3(0f, 0f, MathF.CopySign(1f, own.Z));
            depth = round.Roundness - MathF.Max(beyond.X, MathF.Max(beyond.Y, beyond.Z));
            if (sides > 1 && depth > MathF.Min(LowestStep, round.Roundness * 0.1f))
            {
                return true;
            }
        }

        Vector3 up = Vector3.Transform(face, pose.Rotation);
        ownPoint = centre - (up * round.Roundness);
        groundPoint = ownPoint + (up * depth);
        normal = up * sign;
        penetration = depth;
        return true;
    }
}
