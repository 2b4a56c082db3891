using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>
/// All wheels of one body. They are solved together, with the weight of the coming step, since each one's push changes what the others
/// stand on: so a braked car stands still on a hill, at any length of a step.
/// </summary>
internal sealed class WheelSet(Rigidbody body)
{
    private const int Rounds = 8;

    /// <summary>So many times its own mass something bears; what is lighter gives way, as a plank that spins off below a tyre.</summary>
    private const float Sturdiness = 3f;

    /// <summary>Metres a second over the ground; what is faster drives.</summary>
    private const float Still = 0.1f;

    /// <summary>Metres by which something can lift a wheel in a single step.</summary>
    private const float HighestPush = 0.05f;

    private float balancePush;

    /// <summary>What the parked car stood on in the last step, and how that moved.</summary>
    private SimBody? floor;
    private Vector3 floorVelocity;
    private Vector3 floorSpin;

    public Rigidbody Body { get; } = body;

    public List<Wheel> Wheels { get; } = [];

    public Balance? Balance { get; set; }

    /// <summary>What its wheels stand on, the first one that stands firmly.</summary>
    public SimBody? FindBearer()
    {
        foreach (Wheel wheel in Wheels)
        {
            if (wheel.Ground?.Sim is { } below && (!below.IsFree || below.Owner!.Mass * Sturdiness >= Body.Mass))
            {
                return below;
            }
        }

        return null;
    }

    public void WakeIfMoved()
    {
        if (Body.Sim is not { IsFree: true, Inner.IsActive: false } sim)
        {
            return;
        }

        foreach (Wheel wheel in Wheels)
        {
            if (wheel.MotorTorque != 0f
                || (wheel.Ground is { } ground && (ground.Sim is not { } below || below.CentrePose != wheel.Touch.GroundPose)))
            {
                sim.StayAwake();
                return;
            }
        }
    }

    public void Push(WheelCast cast, float step)
    {
        foreach (Wheel wheel in Wheels)
        {
            wheel.BeginStep();
        }

        if (Body.Sim is not { IsFree: true, Inner.IsActive: true } sim)
        {
            return;
        }

        ref RigidBodyData data = ref sim.Inner.Data;
        RigidPose back = RigidPose.Of(Body.Transform).Inverse();
        foreach (Wheel wheel in Wheels)
        {
            Stand(wheel, cast, sim, data, sim.Pose * (back * RigidPose.Of(wheel.Transform)), step);
        }

        RideAlong(ref data);
        var balance = default(BalancePush);
        if (Balance is { } rider)
        {
            balance = new BalancePush(rider, data, step);
        }

        // Begins with what held in the last step, so that the rounds come to rest.
        balance.Begin(ref data, ref balancePush);
        foreach (Wheel wheel in Wheels)
        {
            WheelForces.Begin(wheel.Touch, ref data);
        }

        foreach (Wheel wheel in Wheels)
        {
            if (wheel.Ground is { } ground)
            {
                WheelForces.PrepareSpring(wheel, data, step);
                WheelForces.PrepareGrip(wheel, data, ground);
            }
        }

        for (int round = 0; round < Rounds; round++)
        {
            if (Balance != null)
            {
                balance.Push(ref data, ref balancePush);
            }

            foreach (Wheel wheel in Wheels)
            {
                if (wheel.Ground != null)
                {
                    WheelForces.Carry(wheel.Touch, ref data);
                    WheelForces.Roll(wheel, ref data, step);
                }
            }
        }

        foreach (Wheel wheel in Wheels)
        {
            WheelForces.Finish(wheel, sim, ref data, step);
        }
    }

    /// <summary>
    /// A parked car starts, stops and turns with the floor that a mover takes along, as everything does that lies there: at a sudden start
    /// tyres alone would slip a little each time.
    /// </summary>
    private void RideAlong(ref RigidBodyData data)
    {
        SimBody? below = FindFloor();
        Vector3 velocity = below?.PresentVelocityAt(data.Position, data.Position) ?? Vector3.Zero,
            spin = below?.PresentSpin ?? Vector3.Zero;
        if (below != null && below == floor)
        {
            data.Velocity += velocity - floorVelocity;
            data.AngularVelocity += spin - floorSpin;
        }

        (floor, floorVelocity, floorSpin) = (below, velocity, spin);
    }

    /// <summary>Null unless all wheels stand still on the same one.</summary>
    private SimBody? FindFloor()
    {
        SimBody? found = null;
        foreach (Wheel wheel in Wheels)
        {
            if (wheel.Ground?.Sim is not { IsFree: false } below || (found != null && below != found) || wheel.Touch.Speed > Still)
            {
                return null;
            }

            found = below;
        }

        return found;
    }

    /// <summary>Finds what a wheel stands on and how it grips there.</summary>
    private static void Stand(Wheel wheel, WheelCast cast, SimBody sim, in RigidBodyData data, in RigidPose place, float step)
    {
        // Looks where it will be after this step, as the ground sees it: a low bump at full speed isn't the ramp that it looks from the
        // front. Lifts and ferries have made their way in this step already.
        WheelTouch touch = wheel.Touch;
        Collider? before = wheel.Ground;
        Vector3 way = ((Vector3)data.Velocity
            + Vector3.Cross(data.AngularVelocity, place.Position - (Vector3)data.Position) - touch.GroundAhead) * step;

        // What is pushed against the side of a wheel that stands still doesn't come below it.
        bool stands = before != null && touch.Speed < Still;
        float least = stands ? touch.Sunk - way.Length() - HighestPush : float.NegativeInfinity;
        if (!cast.Find(wheel, sim, place with { Position = place.Position + way }, least,
            out Collider ground, out Vector3 point, out Vector3 normal, out float drop))
        {
            wheel.Ground = null;
            wheel.Drop = Maths.MoveTowards(wheel.Drop, wheel.WorldTravel, step * 3f);
            touch.Forget();
            return;
        }

        if (ground != before)
        {
            touch.Forget();
        }

        SimBody below = ground.Sim!;
        if (below is { IsFree: true, Inner.IsActive: false } && (ground != before || data.Velocity.LengthSquared() > 0.01f))
        {
            below.Wake();
        }

        // What lies loose carries the car only as long as it is awake; then neither falls asleep before the other.
        touch.Carrier = below is { IsFree: true, Inner.IsActive: true } ? below : null;
        if (touch.Carrier != null || wheel.MotorTorque != 0f)
        {
            sim.StayAwake();
        }

        point -= way;
        wheel.Ground = ground;
        wheel.ContactPoint = point;
        wheel.ContactNormal = normal;
        touch.Sunk = drop;
        touch.GroundPose = below.CentrePose;
        touch.GroundAhead = below.VelocityAt(point);
        touch.GroundVelocity = touch.GroundAhead + below.PresentVelocityAt(point, data.Position);
        Vector3 up = Vector3.Transform(Vector3.UnitY, place.Rotation);
        Vector3 right = Vector3.Transform(
            Vector3.UnitX, place.Rotation * Quaternion.CreateFromAxisAngle(Vector3.UnitY, wheel.SteerAngle * Maths.DegreesToRadians));
        Vector3 forward = Vector3.Cross(right, normal).Normalized();
        touch.Normal.Aim(normal, point, data, touch.Carrier);
        touch.Forward.Aim(forward, point, data, touch.Carrier);
        touch.Side.Aim(Vector3.Cross(normal, forward), point, data, touch.Carrier);
        touch.Upright = MathF.Max(Vector3.Dot(normal, up), 0.4f);

        // What the spring would be pressed in if the body stood still, and from there less with each metre a second away from the ground.
        touch.Pressed = wheel.WorldTravel - drop + (touch.Normal.SpeedOf(data, touch.Carrier, touch.GroundVelocity) * step / touch.Upright);
    }
}
