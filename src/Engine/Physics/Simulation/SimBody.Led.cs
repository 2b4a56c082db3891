using System.Numerics;
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>
/// Bodies and colliders that code moves push and carry what they touch. Free bodies below a moving object ride along with it:
/// in the simulation they move with it, to everyone else their velocity is their own.
/// </summary>
internal sealed partial class SimBody
{
    /// <summary>Follows the object itself, or for a free body the one it hangs on.</summary>
    private MotionTrack? track;

    /// <summary>The same one, also while it isn't needed: what hangs on a falling figure begins anew in each frame.</summary>
    private MotionTrack? ownTrack;
    private double movedAt;
    private RigidPose led;
    private Vector3 rideVelocity;
    private bool isGuided;

    /// <summary>In this step: a mover moves it, and not just any code.</summary>
    private bool isMoversOwn;

    /// <summary>Code moves it or what it hangs on, so that it needs care in each step.</summary>
    public bool IsLed { get; set; }

    /// <summary>What it gets from the moving object that it hangs on.</summary>
    public Vector3 RideVelocity => !IsFree ? Vector3.Zero
        : Home.Transform.Parent is { } parent && world.Movers.Leads(parent) && !HangsOnFreeBody()
            ? world.Movers.WayOf(parent, Inner.Data.Position) / world.Time.StepLength
        : IsLed ? rideVelocity : Vector3.Zero;

    /// <summary>How fast a point of the world moves that is fixed to it.</summary>
    public Vector3 VelocityAt(Vector3 point)
    {
        if (IsFree)
        {
            return Velocity + Vector3.Cross(AngularVelocity, point - (Vector3)Inner.Position) + RideVelocity;
        }

        if (world.Movers.Leads(Home.Transform))
        {
            return (world.Movers.WayOf(Home.Transform, point) / world.Time.StepLength)
                + (FindCarrier() is { IsFree: true } carrier ? carrier.VelocityAt(point) : Vector3.Zero);
        }

        return track == null ? Vector3.Zero : track.Velocity + Vector3.Cross(track.Spin, point - led.Position);
    }

    /// <summary>
    /// What movers add while the simulation runs; until then <see cref="VelocityAt"/> has it. A floor that turns leads the middle of what
    /// stands on it round, and turns the rest about that middle: so no two wheels of a car are led towards each other.
    /// </summary>
    public Vector3 PresentVelocityAt(Vector3 point, Vector3 middle)
    {
        return IsFree ? Vector3.Zero
            : (world.Movers.PresentWayOf(Home.Transform, middle) / world.Time.StepLength) + Vector3.Cross(PresentSpin, point - middle);
    }

    /// <summary>Radians a second that movers turn it while the simulation runs.</summary>
    public Vector3 PresentSpin => !IsFree && track != null && world.Movers.Leads(Home.Transform) ? track.Spin : Vector3.Zero;

    /// <summary>
    /// The velocity that takes something along which stands on it at this point: what turns leads it round in a curve, and not straight on.
    /// </summary>
    public Vector3 WayInStep(Vector3 point, float step)
    {
        if (!IsFree)
        {
            return VelocityAt(point);
        }

        Vector3 arm = point - (Vector3)Inner.Position;
        return Velocity + RideVelocity + ((Vector3.Transform(arm, TurnInStep(step)) - arm) / step);
    }

    /// <summary>How it turns in the coming step.</summary>
    public Quaternion TurnInStep(float step) =>
        IsFree ? MotionTrack.Advance(Quaternion.Identity, AngularVelocity * step)
        : world.Movers.Leads(Home.Transform)
            ? Rotation.Normalize(world.Movers.TurnOf(Home.Transform)
                * (FindCarrier() is { IsFree: true } carrier ? carrier.TurnInStep(step) : Quaternion.Identity))
        : track == null ? Quaternion.Identity : MotionTrack.Advance(Quaternion.Identity, track.Spin * step);

    /// <summary>Looks at what code did to the transform.</summary>
    public void ReadPlace()
    {
        if (IsFree)
        {
            ReadFreePose();
            return;
        }

        var pose = RigidPose.Of(Home.Transform);
        if (!pose.IsNear(led))
        {
            if (Inner.MotionType == MotionType.Static)
            {
                Inner.MotionType = MotionType.Kinematic;
            }

            BeLed(led);
            led = pose;
            MoveInner(pose);
            TellTriggers();
        }
    }

    /// <summary>Before a step: starts the move that the simulation sees. False when it has come to rest.</summary>
    public bool BeginLeading(float step, double lastFrame)
    {
        if (IsFree && HangsOnFreeBody())
        {
            track = null;
        }

        if (track == null)
        {
            return false;
        }

        RigidPose aim = IsFree ? shownParent : led;
        var before = new FloorMotion(track.End.Position, track.Velocity, track.Spin);
        bool moves = track.Plan(aim, movedAt, world.Time.Elapsed, lastFrame, step);
        ref RigidBodyData data = ref Inner.Data;
        if (IsFree)
        {
            RigidPose back = aim.Inverse();
            Vector3 from = track.Start.ToWorld(back.ToWorld(data.Position));
            rideVelocity = (track.End.ToWorld(back.ToWorld(data.Position)) - from) / step;
            data.Position = from;
            data.Velocity += rideVelocity;
            return moves;
        }

        // What touches nothing stays where code put it; that spares animated bones half of their cost. But what
        // lands on a ferry meets it at its speed, also where nothing lay before.
        Vector3 aside = track.Velocity with { Y = 0f };
        bool isTouched = Inner.Contacts.Count > 0;
        isMoversOwn = (isTouched || aside != Vector3.Zero) && world.Movers.Leads(Home.Transform);
        isGuided = isTouched || isMoversOwn;
        if (!isGuided)
        {
            return moves;
        }

        data.Position = track.Start.Position;
        data.Orientation = track.Start.Rotation;
        Inner.Velocity = track.Velocity;
        Inner.AngularVelocity = track.Spin;
        if (isMoversOwn)
        {
            world.Movers.Load.Take(this, before, new FloorMotion(track.Start.Position, track.Velocity, track.Spin));
        }

        return moves;
    }

    /// <summary>After a step: goes back to where code put it, which is what everyone else must see.</summary>
    public void EndLeading()
    {
        if (track == null)
        {
            return;
        }

        if (IsFree)
        {
            ref RigidBodyData data = ref Inner.Data;
            Vector3 position = shownParent.ToWorld(track.End.Inverse().ToWorld(data.Position));
            data.Velocity -= rideVelocity;
            MoveInner(new RigidPose(position - Vector3.Transform(Centre, data.Orientation), data.Orientation));
            return;
        }

        if (isGuided)
        {
            if (isMoversOwn)
            {
                world.Movers.Load.Round(this, new FloorMotion(Inner.Data.Position, track.Velocity, track.Spin), world.Time.StepLength);
            }

            Inner.Velocity = Vector3.Zero;
            Inner.AngularVelocity = Vector3.Zero;
            MoveInner(led);
        }
    }

    /// <summary>Bones hang below each other, but none rides on the next: the simulation moves them all.</summary>
    private bool HangsOnFreeBody() => FindCarrier() is { IsFree: true };

    /// <summary>The next body above in the tree.</summary>
    private SimBody? FindCarrier()
    {
        for (Transform? transform = Home.Transform.Parent; transform != null; transform = transform.Parent)
        {
            if (PhysicalObject.Find(transform)?.Sim is { } carrier)
            {
                return carrier;
            }
        }

        return null;
    }

    private void StopLeading() => track = null;

    /// <summary>Code has put it here; nothing is between the last place and this one.</summary>
    private void StopLeading(in RigidPose pose)
    {
        led = pose;
        track = null;
    }

    private void BeLed(in RigidPose from)
    {
        if (track == null)
        {
            track = ownTrack ??= new MotionTrack();
            track.Begin(from);
        }

        movedAt = Home.MovedAt;
        world.Lead(this);
    }
}
