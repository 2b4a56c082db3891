using System.Numerics;
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>
/// What lies on a mover keeps its place: it starts, stops and turns with it, as if it weighed enough never to slip. Friction alone would
/// let it slide at each start, and creep outward on whatever turns.
/// </summary>
internal sealed class Load
{
    /// <summary>Metres a second against the floor; what moves faster isn't lying there.</summary>
    private const float Slow = 0.3f;

    /// <summary>The least upright part of a push that holds something.</summary>
    private const float Upright = 0.7f;

    private readonly List<SimBody> lying = [];

    /// <summary>Before a step: gives everything that lies on a floor the change of the floor's own motion.</summary>
    public void Take(SimBody floor, in FloorMotion before, in FloorMotion now)
    {
        Vector3 turn = now.Spin - before.Spin;
        if ((now.Velocity - before.Velocity).LengthSquared() + turn.LengthSquared() < 1e-6f)
        {
            return;
        }

        Find(floor, before);
        foreach (SimBody body in lying)
        {
            Vector3 place = body.Inner.Data.Position;
            body.Wake();
            body.Velocity += now.At(place) - before.At(place);
            body.AngularVelocity += turn;
        }
    }

    /// <summary>After a step: the simulation leads straight on, a turning floor leads round.</summary>
    public void Round(SimBody floor, in FloorMotion motion, float step)
    {
        if (motion.Spin.LengthSquared() < 1e-6f)
        {
            return;
        }

        Find(floor, motion);
        foreach (SimBody body in lying)
        {
            ref RigidBodyData data = ref body.Inner.Data;
            Vector3 place = data.Position, arm = place - motion.Centre;
            data.Position = place + (Vector3.Cross(motion.Spin, Vector3.Cross(motion.Spin, arm)) * (step * step * 0.5f));
        }
    }

    /// <summary>Finds what rests on the floor and moves with it, and what rests on or hangs on that.</summary>
    private void Find(SimBody floor, in FloorMotion motion)
    {
        lying.Clear();
        Gather(floor, motion);
        for (int i = 0; i < lying.Count; i++)
        {
            Gather(lying[i], motion);
            foreach (Joint joint in lying[i].Owner!.Joints)
            {
                AddLimb(joint.Owner);
                AddLimb(joint.ConnectedBody);
            }
        }
    }

    private void Gather(SimBody below, in FloorMotion motion)
    {
        foreach (Arbiter arbiter in below.Inner.Contacts)
        {
            bool isFirst = arbiter.Body1 == below.Inner;
            if ((isFirst ? arbiter.Body2 : arbiter.Body1).Tag is SimBody { IsFree: true } body
                && !body.Owner!.StandsFirm && !body.Owner.RidesByItself
                && arbiter.Handle.Data.UsageMask != 0 && !lying.Contains(body)
                && Vector3.Dot(ContactWatch.NormalOf(ref arbiter.Handle.Data), body.Owner.Up) * (isFirst ? 1f : -1f) > Upright
                && (body.Velocity - motion.At(body.Inner.Data.Position)).LengthSquared() < Slow * Slow)
            {
                lying.Add(body);
            }
        }
    }

    private void AddLimb(Rigidbody? limb)
    {
        if (limb?.Sim is { IsFree: true } body && !lying.Contains(body))
        {
            lying.Add(body);
        }
    }
}
