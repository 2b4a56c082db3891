using System.Numerics;
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>
/// What lies on a mover keeps its place: it starts, stops and turns with it, as if it weighed enough never to slip. Friction alone would
/// let it slide at each start, and creep outward on whatever turns.
/// </summary>
internal sealed class Load(PhysicsWorld world)
{
    /// <summary>Metres a second against the ground; what moves faster isn't lying there.</summary>
    private const float Slow = 0.3f;

    /// <summary>The least upright part of a push that holds something.</summary>
    private const float Upright = 0.7f;

    private readonly List<SimBody> lying = [];

    /// <summary>Before a step: gives everything that lies on a mover what the mover's own motion changes by.</summary>
    public void Take(SimBody floor, Vector3 velocityChange, Vector3 spinChange)
    {
        if (velocityChange.LengthSquared() + spinChange.LengthSquared() < 1e-6f)
        {
            return;
        }

        Find(floor);
        Vector3 centre = floor.Inner.Data.Position;
        foreach (SimBody body in lying)
        {
            body.Velocity += velocityChange + Vector3.Cross(spinChange, (Vector3)body.Inner.Data.Position - centre);
            body.AngularVelocity += spinChange;
        }
    }

    /// <summary>After a step: steps lead straight on, a turn leads round.</summary>
    public void Round(SimBody floor, Vector3 spin, float step)
    {
        if (spin.LengthSquared() < 1e-6f)
        {
            return;
        }

        Find(floor);
        Vector3 centre = floor.Inner.Data.Position;
        foreach (SimBody body in lying)
        {
            ref RigidBodyData data = ref body.Inner.Data;
            Vector3 arm = (Vector3)data.Position - centre;
            data.Position += (Jitter2.LinearMath.JVector)(Vector3.Cross(spin, Vector3.Cross(spin, arm)) * (step * step * 0.5f));
        }
    }

    /// <summary>Finds what rests on the floor, and what rests on or hangs on that.</summary>
    private void Find(SimBody floor)
    {
        lying.Clear();
        Gather(floor);
        for (int i = 0; i < lying.Count; i++)
        {
            Gather(lying[i]);
            foreach (Joint joint in lying[i].Owner!.Joints)
            {
                AddLimb(joint.Owner);
                AddLimb(joint.ConnectedBody);
            }
        }
    }

    private void Gather(SimBody below)
    {
        foreach (Arbiter arbiter in below.Inner.Contacts)
        {
            bool isFirst = arbiter.Body1 == below.Inner;
            if ((isFirst ? arbiter.Body2 : arbiter.Body1).Tag is SimBody { IsFree: true } body && !body.Owner!.StandsFirm
                && arbiter.Handle.Data.UsageMask != 0 && !lying.Contains(body) && Lies(arbiter, isFirst, below, body))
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

    private bool Lies(Arbiter arbiter, bool isFirst, SimBody below, SimBody body)
    {
        ContactNotice contact = ContactWatch.Describe(arbiter, null!, null!);
        float hold = MathF.Abs(Vector3.Dot(contact.Normal, body.Owner!.Up));
        Vector3 place = body.Inner.Data.Position;
        bool isAbove = Vector3.Dot(place - contact.Places[0], body.Owner.Up) > 0f;
        return hold > Upright && isAbove && contact.RelativeVelocity.LengthSquared() < Slow * Slow;
    }
}
