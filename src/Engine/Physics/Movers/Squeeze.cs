using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>
/// Finds out before a mover goes whether everybody in its way can give way: between it and a wall, a floor or another body that is stuck
/// itself, there may be no room left.
/// </summary>
internal sealed class Squeeze(PhysicsWorld world)
{
    /// <summary>Metres that things which touch are inside each other anyway.</summary>
    private const float Slack = 0.01f;

    /// <summary>Metres by which a found place may be too tight. Small, for it counts again in each step.</summary>
    private const float Tolerance = 0.0005f;

    /// <summary>
    /// Metres that a slow mover looks ahead for those it lifts. They go with it exactly, so that they would never be found inside it, but
    /// in the ceiling.
    /// </summary>
    private const float Ahead = 0.03f;

    /// <summary>A row of so many bodies is pushed along; a longer one holds.</summary>
    private const int LongestRow = 24;

    private const int Attempts = 8;

    /// <summary>Who slips aside goes so many times as far as he is pushed at most; a place that lies farther off isn't reached.</summary>
    private const float FarthestSlip = 2f;

    /// <summary>A fast mover is looked at in so many places of its way at most.</summary>
    private const int MostGlances = 32;

    private readonly List<SimBody> parts = [];
    private readonly List<IDynamicTreeProxy> near = [];
    private readonly List<(SimBody Body, Vector3 Push, RigidPose Motion)> met = [];
    private readonly List<List<IDynamicTreeProxy>> around = [];

    /// <summary>Who was asked to give way for whom, and whether they can: in a heap the same ones are asked again and again.</summary>
    private readonly List<(SimBody Body, Vector3 Push, bool GivesWay)> asked = [];

    /// <summary>Where those who give way will be, from where they are.</summary>
    private readonly List<(SimBody Body, Vector3 Offset)> places = [];
    private Mover? mover;

    /// <summary>Empties what is only kept to save memory, and would hold the level before.</summary>
    public void ForgetFound()
    {
        mover = null;
        near.Clear();
        around.Clear();
        ForgetPlan();
    }

    /// <summary>The first body that cannot give way to the planned move; null when all can.</summary>
    public Rigidbody? FindObstacle(Mover moving)
    {
        world.CatchUp();
        mover = moving;
        ForgetPlan();
        GatherParts(moving.Transform);
        RigidPose motion = moving.Motion;
        foreach (SimBody part in parts)
        {
            Meet(part, motion);
        }

        foreach ((SimBody body, Vector3 push, RigidPose way) in met)
        {
            if (!IsPushed(body, moving.Strength) || !GivesWay(body, push, way, 0))
            {
                body.Owner!.Press(push);
                Touch(body, push);
                return body.Owner;
            }
        }

        foreach ((SimBody body, Vector3 offset) in places)
        {
            MoveOver(body, offset, motion);
        }

        return null;
    }

    /// <summary>
    /// Holds everybody whom a free body, such as a car, would press into something firm in the coming step: they stop it as a wall would.
    /// </summary>
    public void HoldPinned(SimBody vehicle, float step)
    {
        ForgetPlan();
        parts.Add(vehicle);
        RigidPose now = vehicle.CentrePose, next = now with { Position = now.Position + (vehicle.Velocity * step) };
        foreach (RigidBodyShape shape in vehicle.Inner.Shapes)
        {
            shape.CalculateBoundingBox(next.Rotation, next.Position, out JBoundingBox box);
            near.Clear();
            world.Library.DynamicTree.Query(near, box);
            foreach (IDynamicTreeProxy proxy in near)
            {
                if (proxy is RigidBodyShape { RigidBody.Tag: SimBody { IsFree: true, Owner.StandsFirm: true } body } other
                    && body != vehicle && IgnoredPairs.MayTouch(shape, other)
                    && FindDepth(shape, next, other, body.CentrePose, out Vector3 push) is var depth && depth > 0f
                    && MathF.Abs(Vector3.Dot(push, body.Owner.Up)) < 0.7f && !GivesWay(body, push * depth, RigidPose.Still, 1))
                {
                    body.Hold(push);
                }
            }
        }
    }

    /// <summary>It waits before whoever can't give way, and touches him all the same.</summary>
    private void Touch(SimBody body, Vector3 push)
    {
        foreach (SimBody part in parts)
        {
            if (body.Colliders.Count > 0)
            {
                world.Treads.Note(body.Colliders[0], part.Colliders[0], body.CentrePose.Position, push.Normalized());
            }
        }
    }

    private void ForgetPlan()
    {
        parts.Clear();
        met.Clear();
        asked.Clear();
        places.Clear();
    }

    private static bool IsPushed(SimBody body, float strength) =>
        MathF.Max(body.Owner!.Mass, body.Owner.StandsFirm ? Mover.Standing : 0f) <= strength;

    /// <summary>The mover and the bodies below it that only the tree moves, such as the doors of a cabin.</summary>
    private void GatherParts(Transform at)
    {
        if (PhysicalObject.Find(at)?.Sim is { IsFree: false, Colliders.Count: > 0 } sim)
        {
            parts.Add(sim);
        }

        foreach (Transform child in at.Children)
        {
            GatherParts(child);
        }
    }

    /// <summary>Takes down what a part runs into, and how far it must be pushed for that.</summary>
    private void Meet(SimBody part, in RigidPose motion)
    {
        RigidPose now = part.CentrePose, next = motion * now;
        foreach (RigidBodyShape shape in part.Inner.Shapes)
        {
            shape.CalculateBoundingBox(next.Rotation, next.Position, out JBoundingBox box);
            JBoundingBox.CreateMerged(box, shape.WorldBoundingBox, out box);
            box = new JBoundingBox(box.Min - new JVector(Ahead), box.Max + new JVector(Ahead));
            int glances = 0;
            near.Clear();
            world.Library.DynamicTree.Query(near, box);
            foreach (IDynamicTreeProxy proxy in near)
            {
                if (proxy is RigidBodyShape { RigidBody.Tag: SimBody { IsFree: true } body } other
                    && !body.Home.Transform.IsAtOrBelow(mover!.Transform) && IgnoredPairs.MayTouch(shape, other))
                {
                    RigidPose way = MotionFor(body, motion);
                    glances = glances > 0 ? glances : CountGlances(shape, now, next);
                    Vector3 push = FindPush(shape, now, way * now, glances, other, body.CentrePose);
                    if (push != Vector3.Zero)
                    {
                        Remember(body, push, way);
                    }
                }
            }
        }
    }

    /// <summary>What goes far in one step must not jump over anything: each glance finds it half its own thickness further on.</summary>
    private static int CountGlances(RigidBodyShape shape, in RigidPose from, in RigidPose to)
    {
        shape.CalculateBoundingBox(Quaternion.Identity, JVector.Zero, out JBoundingBox own);
        Vector3 size = own.Max - own.Min;
        float way = Vector3.Distance(from.Position, to.Position) + (Rotation.Angle(from.Rotation, to.Rotation)
            * Maths.DegreesToRadians * Vector3.Max(Vector3.Abs(own.Max), Vector3.Abs(own.Min)).Length());
        float reach = MathF.Min(size.X, MathF.Min(size.Y, size.Z)) * 0.5f;
        return way <= reach ? 1 : Math.Min((int)(way / reach) + 1, MostGlances);
    }

    /// <summary>How far a body is pushed by a shape on its way, zero when it isn't.</summary>
    private static Vector3 FindPush(
        RigidBodyShape shape, in RigidPose from, in RigidPose to, int glances, RigidBodyShape other, in RigidPose place)
    {
        float present = FindDepth(shape, from, other, place, out _);
        Vector3 push = Vector3.Zero;
        for (int i = 1; i <= glances; i++)
        {
            RigidPose there = i == glances ? to : RigidPose.Lerp(from, to, (float)i / glances);
            if (FindDepth(shape, there, other, place with { Position = place.Position + push }, out Vector3 way) is var depth
                && depth > Slack && depth > present + 1e-4f)
            {
                push += way * depth;
            }
        }

        return push;
    }

    /// <summary>
    /// Puts somebody where there is room. The simulation would push straight on, through the wall along which one must slip, and finds
    /// nothing to push when the mover is past already.
    /// </summary>
    private void MoveOver(SimBody body, Vector3 offset, in RigidPose motion)
    {
        Rigidbody owner = body.Owner!;
        float length = offset.Length();
        if (length < Slack || MathF.Abs(Vector3.Dot(offset, owner.Up)) > length * 0.7f
            || (!owner.StandsFirm && length < body.SmallestReach * 0.5f))
        {
            return;
        }

        owner.Transform.Position += offset;
        if (!owner.StandsFirm)
        {
            Vector3 place = body.CentrePose.Position, way = offset / length;
            float speed = Vector3.Dot((motion * body.CentrePose).Position - place, way) / world.Time.StepLength;
            owner.Velocity += way * MathF.Max(0f, speed - Vector3.Dot(owner.Velocity, way));
        }
    }

    /// <summary>The planned move, and further on for who is lifted slowly.</summary>
    private static RigidPose MotionFor(SimBody body, in RigidPose motion)
    {
        if (!body.Owner!.StandsFirm)
        {
            return motion;
        }

        RigidPose place = body.CentrePose;
        Vector3 way = (motion * place).Position - place.Position;
        float length = way.Length();
        return length is > 1e-6f and < Ahead && Vector3.Dot(way, body.Owner.Up) > length * 0.1f
            ? motion with { Position = motion.Position + (way * ((Ahead / length) - 1f)) }
            : motion;
    }

    private void Remember(SimBody body, Vector3 push, in RigidPose motion)
    {
        for (int i = 0; i < met.Count; i++)
        {
            if (met[i].Body == body)
            {
                met[i] = push.LengthSquared() > met[i].Push.LengthSquared() ? (body, push, motion) : met[i];
                return;
            }
        }

        met.Add((body, push, motion));
    }

    /// <summary>Looks for a place near by that is free, first where the push leads and then along what is in the way there.</summary>
    private bool GivesWay(SimBody body, Vector3 push, in RigidPose motion, int row)
    {
        foreach ((SimBody known, Vector3 before, bool gaveWay) in asked)
        {
            // Who gives way gives it for less, too, and who doesn't won't for more.
            (Vector3 less, Vector3 more) = gaveWay ? (push, before) : (before, push);
            if (known == body && Vector3.Dot(less, more) >= less.LengthSquared() * 0.999f
                && Vector3.Dot(less, more) > less.Length() * more.Length() * 0.99f)
            {
                return gaveWay;
            }
        }

        bool givesWay = FindRoom(body, push, motion, row, out Vector3 offset);
        asked.Add((body, push, givesWay));
        if (givesWay)
        {
            PlaceAt(body, offset);
        }

        return givesWay;
    }

    /// <summary>Who was asked more than once goes where he was sent last.</summary>
    private void PlaceAt(SimBody body, Vector3 offset)
    {
        for (int i = places.Count - 1; i >= 0; i--)
        {
            if (places[i].Body == body)
            {
                places.RemoveAt(i);
            }
        }

        places.Add((body, offset));
    }

    private bool FindRoom(SimBody body, Vector3 push, in RigidPose motion, int row, out Vector3 offset)
    {
        offset = push;
        for (int i = 0; i < Attempts; i++)
        {
            float worst = StepOut(body, ref offset, row);
            worst = MathF.Max(worst, row == 0 ? StepAside(body, ref offset, motion) : StepOn(ref offset, push));
            if (worst <= Tolerance)
            {
                return offset.Length() <= (push.Length() * FarthestSlip) + Slack;
            }
        }

        return false;
    }

    /// <summary>Moves the place out of what is firm. Answers how deep it was in there.</summary>
    private float StepOut(SimBody body, ref Vector3 offset, int row)
    {
        RigidPose now = body.CentrePose;
        float worst = 0f;
        foreach (RigidBodyShape shape in body.Inner.Shapes)
        {
            RigidPose there = now with { Position = now.Position + offset };
            shape.CalculateBoundingBox(there.Rotation, there.Position, out JBoundingBox box);
            while (around.Count <= row)
            {
                around.Add([]);
            }

            List<IDynamicTreeProxy> found = around[row];
            found.Clear();
            world.Library.DynamicTree.Query(found, box);
            foreach (IDynamicTreeProxy proxy in found)
            {
                if (proxy is not RigidBodyShape { RigidBody.Tag: SimBody other } wall
                    || other == body || parts.Contains(other) || !IgnoredPairs.MayTouch(shape, wall))
                {
                    continue;
                }

                there = now with { Position = now.Position + offset };
                float depth = FindDepth(wall, other.CentrePose, shape, there, out Vector3 way);
                if (depth <= Slack)
                {
                    continue;
                }

                // Feet stand inside a slope, and some things were put into a wall: deeper than now they can't go.
                depth -= MathF.Max(Slack, FindDepth(wall, other.CentrePose, shape, now, out _));
                if (depth > Tolerance && !(other.IsFree && row + 1 < LongestRow && GivesWay(other, -way * depth, RigidPose.Still, row + 1)))
                {
                    worst = MathF.Max(worst, depth);
                    offset += way * depth;
                }
            }
        }

        return worst;
    }

    /// <summary>Moves the place out of the mover as it will stand. Answers how deep it was in there.</summary>
    private float StepAside(SimBody body, ref Vector3 offset, in RigidPose motion)
    {
        float worst = 0f;
        foreach (SimBody part in parts)
        {
            RigidPose next = motion * part.CentrePose;
            foreach (RigidBodyShape own in part.Inner.Shapes)
            {
                foreach (RigidBodyShape shape in body.Inner.Shapes)
                {
                    RigidPose there = body.CentrePose;
                    there = there with { Position = there.Position + offset };
                    if (IgnoredPairs.MayTouch(own, shape)
                        && FindDepth(own, next, shape, there, out Vector3 way) - Slack is var depth and > 0f)
                    {
                        worst = MathF.Max(worst, depth);
                        offset += way * depth;
                    }
                }
            }
        }

        return worst;
    }

    /// <summary>Moves the place as far as the neighbour in the row needs it. Answers how much was missing.</summary>
    private static float StepOn(ref Vector3 offset, Vector3 push)
    {
        float way = push.Length();
        float missing = MathF.Max(0f, way - (Vector3.Dot(offset, push) / way));
        offset += push * (missing / way);
        return missing;
    }

    /// <summary>How deep the second shape is in the first, and which way leads out. 0 when they don't touch.</summary>
    private static float FindDepth(RigidBodyShape firm, in RigidPose at, RigidBodyShape shape, in RigidPose where, out Vector3 wayOut)
    {
        JQuaternion firmRotation = at.Rotation, rotation = where.Rotation;
        JVector firmPosition = at.Position, position = where.Position;
        bool isInside = NarrowPhase.MprEpa(
            firm, shape, firmRotation, rotation, firmPosition, position, out _, out _, out JVector normal, out float depth);
        wayOut = normal;
        return isInside && !(firm is TrianglePart triangle && Vector3.Dot(triangle.WorldNormal(), wayOut) < 0f) ? depth : 0f;
    }
}
