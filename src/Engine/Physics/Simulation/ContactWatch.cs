/*
 * Turns the begin and end callbacks of the simulation into collision events for components. Begin
 * and End only queue notices; Deliver works through the queue later and calls OnCollisionEnter or
 * OnCollisionExit by way of Tell. The pairs in touching join both halves: a pair enters once, when
 * it is added, and exits once, when Deliver removes it. An end notice is therefore only a
 * suspicion, which Deliver checks against the contacts that exist by then. Begin also sets
 * friction, reports knocks to the world and leaves contacts that are not yet real to FastContacts.
 */
using System.Numerics;
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>Gives contacts their friction, and tells components which colliders began or ceased to touch.</summary>
internal sealed class ContactWatch
{
    private readonly PhysicsWorld world;
    /// <summary>
    /// Pairs whose enter has been queued or told. A pair must stay here until Deliver confirms its
    /// end, or a contact that merely changed its arbiter would enter twice.
    /// </summary>
    private readonly Pairing touching = new();
    private readonly List<ContactNotice> notices = [];

    /// <summary>What components are told, one after the other: a fight drops empty shells by the hundred.</summary>
    private readonly Collision told = new();

    public ContactWatch(PhysicsWorld world)
    {
        this.world = world;
        Began = Begin;
        Ended = End;
        Fast = new FastContacts(world);
    }

    public FastContacts Fast { get; }

    /// <summary>Called by the simulation, for each pair of shapes.</summary>
    public Action<Arbiter> Began { get; }

    public Action<Arbiter> Ended { get; }

    public void ApplySurfaces(Arbiter arbiter)
    {
        if (TryFind(arbiter, out Collider one, out Collider other))
        {
            // Taken by reference, so that the values land in the simulation's own contact and not
            // in a copy.
            ref ContactData data = ref arbiter.Handle.Data;
            (data.Friction, data.Restitution) = SurfaceMaterial.Between(one.Material, other.Material);
        }
    }

    /// <summary>Empties what is only kept to save memory, and would hold the level before.</summary>
    public void ForgetFound() => told.Forget();

    /// <summary>A collider that is switched off or gone raises no exit.</summary>
    public void Forget(Collider collider) => touching.Forget(collider);

    /// <summary>The collider's contacts start anew; what doesn't touch after the next step has parted.</summary>
    public void Doubt(Collider collider)
    {
        // The pairs stay in touching here. If an arbiter for the pair is found when Deliver runs,
        // the notice is dropped and nobody hears of an exit.
        foreach (Collider partner in touching.PartnersOf(collider))
        {
            notices.Add(new ContactNotice { One = collider, Other = partner, IsEnd = true });
        }
    }

    /// <summary>Takes two colliders apart that shall ignore each other from now on.</summary>
    public void Part(Collider one, Collider other)
    {
        // Colliders of several parts can share several arbiters, one for each pair of parts, so
        // the search is repeated until none is left.
        while (FindArbiter(one, other) is { } arbiter)
        {
            world.Library.Remove(arbiter);
        }

        // A second end notice for the same pair does no harm: Deliver raises an exit only for the
        // one that still finds the pair in touching.
        if (touching.Contains(one, other))
        {
            notices.Add(new ContactNotice { One = one, Other = other, IsEnd = true });
        }
    }

    /// <summary>Feet or a head touch something. Whoever leaned on it already is no news.</summary>
    public void BeginTread(in ContactNotice notice)
    {
        if (touching.Add(notice.One, notice.Other))
        {
            notices.Add(notice);
        }
    }

    public void EndTread(Collider body, Collider thing) =>
        notices.Add(new ContactNotice { One = body, Other = thing, IsEnd = true, IsOneSided = true });

    /// <summary>How the two touch just now.</summary>
    public static ContactNotice Describe(Arbiter arbiter, Collider one, Collider other)
    {
        // The one has to be the collider on Body1 and the other that on Body2, as TryFind returns
        // them; swapped, the normal and the velocities would be credited to the wrong side.
        ref ContactData data = ref arbiter.Handle.Data;
        ref RigidBodyData first = ref arbiter.Body1.Data;
        ref RigidBodyData second = ref arbiter.Body2.Data;
        ref ContactData.Contact contact = ref FirstOf(ref data);

        return new ContactNotice
        {
            One = one,
            Other = other,
            Normal = contact.Normal,
            VelocityOfOne = first.Velocity,
            VelocityOfOther = second.Velocity,
            RelativeVelocity = VelocityAt(second, contact.RelativePosition2) - VelocityAt(first, contact.RelativePosition1),
            Points = new ContactPoints(data, first.Position),
        };
    }

    /// <summary>Which way the first body pushes the second.</summary>
    public static Vector3 NormalOf(ref ContactData data) => FirstOf(ref data).Normal;

    /// <summary>What the second body got from the first in the last step.</summary>
    public static Vector3 ImpulseOf(in ContactData data) =>
        Count(data, data.Contact0, ContactData.MaskContact0) + Count(data, data.Contact1, ContactData.MaskContact1)
        + Count(data, data.Contact2, ContactData.MaskContact2) + Count(data, data.Contact3, ContactData.MaskContact3);

    /// <summary>The same, of a single point.</summary>
    public static Vector3 ImpulseOf(in ContactData.Contact contact) =>
        (contact.Impulse * contact.Normal) + (contact.TangentImpulse1 * contact.Tangent1) + (contact.TangentImpulse2 * contact.Tangent2);

    public static bool TryFind(Arbiter arbiter, out Collider one, out Collider other)
    {
        ref ContactData data = ref arbiter.Handle.Data;
        // Either result is null when the body's tag is no SimBody or the key leads to no collider,
        // whatever the types say. Use them only after a true result.
        one = (arbiter.Body1.Tag as SimBody)?.ColliderOf(data.Key.Key1)!;
        other = (arbiter.Body2.Tag as SimBody)?.ColliderOf(data.Key.Key2)!;
        return one != null && other != null;
    }

    public void Deliver()
    {
        // The count is read anew on each pass, so notices queued by listeners meanwhile are still
        // delivered in this run. A foreach would throw as soon as the list grew.
        for (int i = 0; i < notices.Count; i++)
        {
            ContactNotice notice = notices[i];
            // The removal has to come last, since it changes touching. When a box slides from one
            // part of a floor to the next, one arbiter ends while another remains: the notice is
            // skipped, the pair is kept, and neither exit nor enter is raised.
            if (notice.IsEnd && (FindArbiter(notice.One, notice.Other) != null || world.Treads.Last(notice.One, notice.Other)
                || !touching.Remove(notice.One, notice.Other)))
            {
                continue;
            }

            if (!notice.IsOneSided)
            {
                Tell(notice, notice.One);
            }

            Tell(notice, notice.Other);
        }

        notices.Clear();
    }

    private void Tell(in ContactNotice notice, Collider receiver)
    {
        SceneObject item = receiver.Object;
        Tell(notice, receiver, item);
        // The body's own object hears of it too if the collider sits on another object. Home is
        // looked at again because the first round of listeners may have switched the collider off.
        if (receiver.Home != null && receiver.Sim?.Owner is { } body && body.Object != item)
        {
            Tell(notice, receiver, body.Object);
        }
    }

    private void Tell(in ContactNotice notice, Collider receiver, SceneObject item)
    {
        // Components may be added or destroyed, and colliders switched off, by those who are told first.
        for (int i = 0; i < item.Components.Count && notice.One.Home != null && notice.Other.Home != null; i++)
        {
            Component component = item.Components[i];
            if (component.Kind.HasCollision && !component.IsLeaving)
            {
                // Filled again for each component, because the one shared Collision may have been
                // changed by the listener before or by events raised within its call.
                notice.Fill(told, receiver);
                item.Scene.Call(component, static listener => listener.EnsureStarted());
                if (notice.IsEnd)
                {
                    item.Scene.Call(component, told, static (listener, ended) => listener.OnCollisionExit(ended));
                }
                else
                {
                    item.Scene.Call(component, told, static (listener, begun) => listener.OnCollisionEnter(begun));
                }
            }
        }
    }

    /// <summary>
    /// Looks at the same two objects that Tell addresses, so a change to who is told has to be made
    /// in both.
    /// </summary>
    public static bool HasListener(Collider collider) =>
        HasListener(collider.Object)
        || (collider.Sim?.Owner is { } body && body.Object != collider.Object && HasListener(body.Object));

    private static bool HasListener(SceneObject item)
    {
        IReadOnlyList<Component> components = item.Components;
        for (int i = 0; i < components.Count; i++)
        {
            if (components[i].Kind.HasCollision)
            {
                return true;
            }
        }

        return false;
    }

    private Arbiter? FindArbiter(Collider one, Collider other)
    {
        if (one.Sim is not { } sim || other.Sim is not { } otherSim)
        {
            return null;
        }

        if (one.Parts is [var part] && other.Parts is [var otherPart])
        {
            // The library is asked with the smaller id first: parts 9 and 4 are looked up as 4, 9,
            // whichever collider was named first.
            ulong first = Math.Min(part.ShapeId, otherPart.ShapeId), second = Math.Max(part.ShapeId, otherPart.ShapeId);
            return world.Library.GetArbiter(first, second, out Arbiter? found) ? found : null;
        }

        // Floors touch many; ask the body.
        foreach (Arbiter arbiter in (sim.Owner != null ? sim : otherSim).Inner.Contacts)
        {
            // Either collider may be on the arbiter's first body, so both orders count as a match.
            if (TryFind(arbiter, out Collider first, out Collider second)
                && ((first == one && second == other) || (first == other && second == one)))
            {
                return arbiter;
            }
        }

        return null;
    }

    /// <summary>
    /// Returns the lowest contact in use. Contact3 is the fallback without a test of its own, so
    /// the result means something only while at least one contact is in use.
    /// </summary>
    private static ref ContactData.Contact FirstOf(ref ContactData data)
    {
        if ((data.UsageMask & ContactData.MaskContact0) != 0)
        {
            return ref data.Contact0;
        }

        return ref (data.UsageMask & ContactData.MaskContact1) != 0 ? ref data.Contact1
            : ref (data.UsageMask & ContactData.MaskContact2) != 0 ? ref data.Contact2 : ref data.Contact3;
    }

    /// <summary>
    /// Tests the bit four places above the contact's own mask, unlike FirstOf, which tests the mask
    /// itself. A contact without that bit adds zero.
    /// </summary>
    private static Vector3 Count(in ContactData data, in ContactData.Contact contact, uint mask) =>
        (data.UsageMask & (mask << 4)) != 0 ? ImpulseOf(contact) : Vector3.Zero;

    /// <summary>
    /// Adds what spin contributes at the end of the arm: turning at 2 rad/s about Y, a point 1 m
    /// along X gains (0, 0, -2) m/s.
    /// </summary>
    private static Vector3 VelocityAt(in RigidBodyData data, Vector3 arm) =>
        (Vector3)data.Velocity + Vector3.Cross(data.AngularVelocity, arm);

    private void Begin(Arbiter arbiter)
    {
        // Comes before the early returns, so that foreseen contacts and those without listeners
        // get their friction as well.
        ApplySurfaces(arbiter);
        if (Fast.IsForeseen(arbiter))
        {
            return;
        }

        if (!TryFind(arbiter, out Collider one, out Collider other))
        {
            return;
        }

        // Knocks are noticed whether or not a component listens. The pair is added to touching
        // only after the listener check, so an unheard contact has no exit either.
        NoticeKnock(arbiter, one, other);
        if ((!HasListener(one) && !HasListener(other)) || !touching.Add(one, other))
        {
            return;
        }

        notices.Add(Describe(arbiter, one, other));
    }

    private void NoticeKnock(Arbiter arbiter, Collider one, Collider other)
    {
        ref RigidBodyData first = ref arbiter.Body1.Data;
        ref RigidBodyData second = ref arbiter.Body2.Data;
        // A cheap test on the bodies' linear velocities, squared to spare the root. The exact
        // speed follows below: with a LeastKnock of 2, sliding along a floor at 3 passes here (9
        // against 4) but has no speed along the normal and makes no knock.
        if (((Vector3)(first.Velocity - second.Velocity)).LengthSquared() < world.LeastKnock * world.LeastKnock)
        {
            return;
        }

        ref ContactData.Contact contact = ref FirstOf(ref arbiter.Handle.Data);
        Vector3 place = first.Position + contact.RelativePosition1;
        float speed = MathF.Abs(Vector3.Dot(
            VelocityAt(second, contact.RelativePosition2) - VelocityAt(first, contact.RelativePosition1), contact.Normal));
        if (speed >= world.LeastKnock)
        {
            world.AddKnock(new Knock(one, other, place, speed));
        }
    }

    private void End(Arbiter arbiter)
    {
        // Has to happen for every arbiter that ends, before any other check, because the
        // simulation reuses them and FastContacts would otherwise hold on to one that now stands
        // for another pair.
        Fast.Forget(arbiter);
        // Contains rather than Remove: another arbiter may still join the two, which Deliver finds
        // out.
        if (!touching.IsEmpty && TryFind(arbiter, out Collider one, out Collider other) && touching.Contains(one, other))
        {
            notices.Add(new ContactNotice { One = one, Other = other, IsEnd = true });
        }
    }
}
