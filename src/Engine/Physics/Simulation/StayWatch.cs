/*
 * Repeats stay messages to components that asked for them, once per Deliver. For each live
 * component, Deliver walks the colliders of its physical object and then the other colliders on
 * the same body. Triggers take their partners from the trigger watch, while solid colliders read
 * the contacts of their simulated body. The scratch lists and the one Collision are reused between
 * calls, so their contents hold only until the next collider or contact is handled.
 */
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>
/// Tells those who ask what touches them and what is in their triggers: in each step, also while all of it sleeps. Others cost nothing.
/// </summary>
internal sealed class StayWatch(PhysicsWorld world)
{
    private readonly List<Component> asking = [];
    private readonly List<Collider> partners = [];
    private readonly List<ContactNotice> contacts = [];
    private readonly Collision told = new();

    public void Ask(Component component) => asking.Add(component);

    /// <summary>Empties what is only kept to save memory, and would hold the level before.</summary>
    public void ForgetFound()
    {
        partners.Clear();
        contacts.Clear();
        told.Forget();
    }

    public void Deliver()
    {
        // Backwards, so that RemoveAt skips nobody, and a component that asks during a callback is
        // appended behind the index and waits for the next Deliver.
        for (int i = asking.Count - 1; i >= 0; i--)
        {
            Component component = asking[i];
            if (!component.IsAlive())
            {
                asking.RemoveAt(i);
            }
            else if (!component.IsLeaving && PhysicalObject.Find(component.Transform) is { } home)
            {
                component.Scene.Call(component, static told => told.EnsureStarted());
                TellAll(component, home);
            }
        }
    }

    private void TellAll(Component component, PhysicalObject home)
    {
        for (int i = 0; i < home.Colliders.Count; i++)
        {
            Tell(component, home.Colliders[i]);
        }

        // Without a Sim the count is null and the comparison false, so the loop ends. Triggers
        // with listeners on their own object are left out, since those are told instead of the
        // body.
        for (int i = 0; home.Body != null && i < home.Sim?.Colliders.Count; i++)
        {
            Collider part = home.Sim.Colliders[i];
            if (part.Home != home && !(part.IsZone && TriggerListeners.AreOn(part.Object)))
            {
                Tell(component, part);
            }
        }
    }

    private void Tell(Component component, Collider own)
    {
        if (own.IsZone && component.Kind.HasTriggerStay)
        {
            partners.Clear();
            // Copied first, because a callback may change the pairs while this loop runs.
            partners.AddRange(world.Triggers.PartnersOf(own));
            for (int i = 0; i < partners.Count; i++)
            {
                // Checked anew for each partner: an earlier callback may have switched off either
                // collider or the component itself.
                if (own.Home != null && partners[i].Home != null && !component.IsLeaving)
                {
                    component.Scene.Call(component, partners[i], static (told, inside) => told.OnTriggerStay(inside));
                }
            }
        }
        else if (!own.IsZone && component.Kind.HasCollisionStay && own.Sim is { } sim)
        {
            CollectContacts(own, sim);
            for (int i = 0; i < contacts.Count; i++)
            {
                if (contacts[i].One.Home != null && contacts[i].Other.Home != null && !component.IsLeaving)
                {
                    // The same instance is refilled for each contact, so a component that keeps it
                    // will see it change.
                    contacts[i].Fill(told, own);
                    component.Scene.Call(component, told, static (told, contact) => told.OnCollisionStay(contact));
                }
            }
        }
    }

    /// <summary>One for each collider, however many triangles of it are touched.</summary>
    private void CollectContacts(Collider own, SimBody sim)
    {
        contacts.Clear();
        partners.Clear();
        // The body's contacts cover all its colliders, hence the filter on own. The first arbiter
        // of a partner is the one described: three touched triangles of one floor give one notice.
        foreach (Arbiter arbiter in sim.Inner.Contacts)
        {
            if (ContactWatch.TryFind(arbiter, out Collider one, out Collider other) && (one == own || other == own))
            {
                Collider partner = one == own ? other : one;
                if (!partners.Contains(partner))
                {
                    partners.Add(partner);
                    contacts.Add(ContactWatch.Describe(arbiter, one, other));
                }
            }
        }
    }
}
