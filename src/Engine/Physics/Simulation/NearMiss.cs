using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>
/// The library widens the box of what is fast by its speed, to all sides: it would look in each step how a car meets the road on which it
/// drives along. Here only the way that it really goes counts.
/// </summary>
internal static class NearMiss
{
    /// <summary>Metres that are too close to call.</summary>
    private const float Slack = 0.05f;

    /// <summary>One of the two is fast, and they can't meet in the coming step.</summary>
    public static bool IsSure(IDynamicTreeProxy one, IDynamicTreeProxy other, float step)
    {
        if (one is not RigidBodyShape { RigidBody: { } first } part || other is not RigidBodyShape { RigidBody: { } second } otherPart
            || !(first.EnableCcd || second.EnableCcd))
        {
            return false;
        }

        JBoundingBox box = Reach(part, first, step), otherBox = Reach(otherPart, second, step);
        return JBoundingBox.Disjoint(box, otherBox);
    }

    private static JBoundingBox Reach(RigidBodyShape part, RigidBody body, float step)
    {
        ref RigidBodyData data = ref body.Data;
        part.CalculateBoundingBox(data.Orientation, data.Position, out JBoundingBox box);
        if (body.MotionType == MotionType.Static)
        {
            return box;
        }

        Vector3 min = box.Min, max = box.Max, centre = data.Position, way = (Vector3)data.Velocity * step;
        float arm = Vector3.Max(max - centre, centre - min).Length();
        var spare = new Vector3(Slack + (((Vector3)data.AngularVelocity).Length() * step * arm));
        return new JBoundingBox(min + Vector3.Min(way, Vector3.Zero) - spare, max + Vector3.Max(way, Vector3.Zero) + spare);
    }
}
