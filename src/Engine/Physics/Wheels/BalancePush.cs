using System.Numerics;
using Jitter2.Dynamics;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>
/// What a <see cref="Balance"/> does in one step: turns it about the way forward, solved with the wheels, else the body trembles.
/// </summary>
internal readonly struct BalancePush
{
    private readonly Vector3 axis;
    private readonly Vector3 turn;
    private readonly float ease;
    private readonly float speed;
    private readonly float most;

    public BalancePush(Balance balance, in RigidBodyData body, float step)
    {
        Vector3 up = balance.Up ?? balance.Body!.Up;
        Vector3 forward = Vector3.Transform(Vector3.UnitZ, body.Orientation), top = Vector3.Transform(Vector3.UnitY, body.Orientation);
        axis = forward;
        up -= axis * Vector3.Dot(up, axis);
        if (up.LengthSquared() < 0.01f)
        {
            // It stands on end: there is no side to fall to.
            axis = Vector3.Zero;
            return;
        }

        Vector3 aim = Vector3.Transform(up.Normalized(), Quaternion.CreateFromAxisAngle(axis, -balance.Lean * Maths.DegreesToRadians));
        float angle = MathF.Atan2(Vector3.Dot(Vector3.Cross(aim, top), axis), Vector3.Dot(aim, top));
        turn = JVector.Transform(axis, body.InverseInertiaWorld);
        ease = Vector3.Dot(axis, turn);
        speed = -angle * MathF.Min(balance.Quickness, 0.5f / step);
        most = balance.Strength * step / ease;
    }

    /// <summary>Begins with what held in the last step.</summary>
    public void Begin(ref RigidBodyData body, ref float push)
    {
        push = Maths.Clamp(push, -most, most);
        body.AngularVelocity += (JVector)(turn * push);
    }

    public void Push(ref RigidBodyData body, ref float push)
    {
        if (ease > 0f)
        {
            float next = Maths.Clamp(push + ((speed - Vector3.Dot(axis, body.AngularVelocity)) / ease), -most, most);
            body.AngularVelocity += (JVector)(turn * (next - push));
            push = next;
        }
    }
}
