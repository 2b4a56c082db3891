/*
 * Turns an impulse along one line through a point into changes of speed and spin. Aim works out
 * levers and mass-weighted directions, which SpeedOf and Push then reuse, so it must run first.
 * WheelForces reads SpeedOf, divides the speed it wants to change by Ease and gives the impulse to
 * Push.
 */
using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>One direction in which a wheel pushes its body, and what it stands on the other way.</summary>
internal sealed class WheelAxis
{
    private Vector3 push;
    private Vector3 turn;
    private Vector3 groundPush;
    private Vector3 groundTurn;
    private Vector3 lever;
    private Vector3 groundLever;

    public Vector3 Direction { get; private set; }

    /// <summary>Metres a second for each newton second.</summary>
    public float Ease { get; private set; }

    /// <summary>
    /// Without a carrier the ground fields keep their former values, so SpeedOf and Push need the
    /// same carrier as this call.
    /// </summary>
    public void Aim(Vector3 direction, Vector3 point, in RigidBodyData body, SimBody? carrier)
    {
        Direction = direction;
        lever = Vector3.Cross(point - (Vector3)body.Position, direction);
        push = direction * (Vector3)body.InverseMassVector;
        turn = JVector.Transform(lever, body.InverseInertiaWorld);
        // For a direction of length 1 through the centre of 1000 kg the lever is 0 and this is
        // 0.001: 500 newton seconds change the speed by 0.5.
        Ease = Vector3.Dot(direction, push) + Vector3.Dot(lever, turn);
        if (carrier != null)
        {
            ref RigidBodyData ground = ref carrier.Inner.Data;
            groundLever = Vector3.Cross(point - (Vector3)ground.Position, direction);
            groundPush = direction * (Vector3)ground.InverseMassVector;
            groundTurn = JVector.Transform(groundLever, ground.InverseInertiaWorld);
            // A carrier gives way too, so the same impulse changes the speed between the two by
            // more.
            Ease += Vector3.Dot(direction, groundPush) + Vector3.Dot(groundLever, groundTurn);
        }
    }

    /// <summary>How fast the body leaves the ground along this direction.</summary>
    public float SpeedOf(in RigidBodyData body, SimBody? carrier, Vector3 groundVelocity)
    {
        float speed = Vector3.Dot(Direction, body.Velocity) + Vector3.Dot(lever, body.AngularVelocity);
        if (carrier == null)
        {
            // Only here does groundVelocity count; a carrier's own motion replaces it below.
            return speed - Vector3.Dot(Direction, groundVelocity);
        }

        ref RigidBodyData ground = ref carrier.Inner.Data;
        return speed - Vector3.Dot(Direction, ground.Velocity) - Vector3.Dot(groundLever, ground.AngularVelocity);
    }

    public void Push(float impulse, ref RigidBodyData body, SimBody? carrier)
    {
        // The inverse mass is already in push, so SpeedOf grows by impulse times Ease.
        body.Velocity += (JVector)(push * impulse);
        body.AngularVelocity += (JVector)(turn * impulse);
        if (carrier != null)
        {
            ref RigidBodyData ground = ref carrier.Inner.Data;
            ground.Velocity -= (JVector)(groundPush * impulse);
            ground.AngularVelocity -= (JVector)(groundTurn * impulse);
        }
    }
}
