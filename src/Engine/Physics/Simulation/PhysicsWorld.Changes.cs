/*
 * Gathers what code did to colliders, bodies and the transform tree, and applies it in one round.
 * Enter, Leave and ParentChanged update the links on each PhysicalObject at once but only mark its
 * owner as doubtful. CatchUp then settles which SimBody owns which colliders, reads places,
 * weighs, removes abandoned sims and ties joints, in that order. Simulate calls it before bodies
 * move, and CatchUpWithZones after.
 */
namespace Tarnwick.Engine;

/// <summary>What code changes is collected, and taken over before the next step or cast.</summary>
public sealed partial class PhysicsWorld
{
    private readonly List<PhysicalObject> changed = [];
    /// <summary>
    /// CatchUp leaves this list alone; only CatchUpWithZones empties it, so in a step these
    /// triggers are placed after the bodies have moved.
    /// </summary>
    private readonly List<PhysicalObject> changedZones = [];
    private readonly List<SimBody> unweighed = [];
    /// <summary>
    /// Sims that are no longer the Sim of their object, but may still hold colliders until owners
    /// are settled.
    /// </summary>
    private readonly List<SimBody> abandoned = [];

    /// <summary>Brings the simulation up to date with everything that code did.</summary>
    internal void CatchUp()
    {
        if (changed.Count == 0 && unweighed.Count == 0 && Joints.IsUpToDate)
        {
            return;
        }

        // Even if all bodies sleep, the next Simulate must run MoveBodies for these changes.
        Stir();
        // All owners are settled before any place is read, since the next loop works on the sims
        // chosen here. Counting by index lets the list grow meanwhile, where foreach would throw.
        for (int i = 0; i < changed.Count; i++)
        {
            if (changed[i].IsOwnerUnsure)
            {
                SettleOwner(changed[i]);
            }
        }

        for (int i = 0; i < changed.Count; i++)
        {
            PhysicalObject item = changed[i];
            item.Dequeue();
            item.Sim?.ReadPlace();
            foreach (Collider collider in item.Colliders)
            {
                collider.Follow();
            }
        }

        changed.Clear();
        foreach (SimBody sim in unweighed)
        {
            // A sim can be removed between WeighLater and this round.
            if (!sim.IsGone)
            {
                sim.Weigh();
            }
        }

        unweighed.Clear();
        // Removal waits until the colliders have been handed to their new sims and those have been
        // weighed.
        foreach (SimBody sim in abandoned)
        {
            sim.Remove();
        }

        abandoned.Clear();
        Joints.TieStale();
    }

    /// <summary>As <see cref="CatchUp"/>, and puts the triggers that bodies carry where they belong, too.</summary>
    internal void CatchUpWithZones()
    {
        CatchUp();
        for (int i = 0; i < changedZones.Count; i++)
        {
            changedZones[i].DequeueZones();
            foreach (Collider collider in changedZones[i].Colliders)
            {
                collider.Follow();
            }
        }

        changedZones.Clear();
    }

    internal void EnqueueZones(PhysicalObject item) => changedZones.Add(item);

    internal void Enqueue(PhysicalObject item) => changed.Add(item);

    internal void WeighLater(SimBody sim) => unweighed.Add(sim);

    internal void Enter(Collider collider)
    {
        // Calling this twice adds the collider once, as Home is set by the first call.
        if (collider.Home == null && !collider.IsLeaving)
        {
            PhysicalObject home = HomeOf(collider.Transform);
            collider.Home = home;
            home.Colliders.Add(collider);
            home.DoubtOwner();
        }
    }

    internal void Leave(Collider collider)
    {
        if (collider.Home is { } home)
        {
            // Triggers and contacts are told while the collider still has its sim and home.
            Triggers.Forget(collider);
            Contacts.Forget(collider);
            collider.HandTo(null);
            collider.Home = null;
            home.Colliders.Remove(collider);
            home.DoubtOwner();
        }
    }

    internal void Enter(Rigidbody body)
    {
        PhysicalObject home = HomeOf(body.Transform);
        // The first body on an object counts; a second changes nothing while the first is there.
        if (home.Body == null && !body.IsLeaving)
        {
            home.Body = body;
            // Colliders further down may have belonged to a body higher up, and this one is nearer
            // now.
            DoubtOwners(body.Transform);
        }
    }

    internal void Leave(Rigidbody body)
    {
        // A body that Enter passed over isn't home.Body, so its leaving must not take away the sim
        // of the one that counts.
        if (PhysicalObject.Find(body.Transform) is { } home && home.Body == body)
        {
            home.Body = null;
            body.Sim = null;
            body.DoubtJoints();
            Abandon(home);
            DoubtOwners(body.Transform);
        }
    }

    /// <summary>A body that is about to hang elsewhere goes on from where it is. Most of what moves in the tree is none.</summary>
    internal void ParentChanging(Transform moving)
    {
        if (HasBodies(moving))
        {
            CatchUp();
        }
    }

    /// <summary>A part of the tree hangs elsewhere now: its colliders may belong to another body.</summary>
    internal void ParentChanged(Transform moved)
    {
        PhysicalObject.Find(moved)?.Sim?.Rehang();
        DoubtOwners(moved);
    }

    /// <summary>The sim of the nearest body at or above this object, made if it is new; null if there is none.</summary>
    private SimBody? FindOwner(PhysicalObject item)
    {
        for (Transform? transform = item.Transform; transform != null; transform = transform.Parent)
        {
            if (PhysicalObject.Find(transform) is { Body: { } body } home)
            {
                // True for a missing sim and also for one made without a body, whose Owner is
                // null.
                if (home.Sim?.Owner != body)
                {
                    Abandon(home);
                    home.Sim = new SimBody(this, home, body);
                    body.Begin(home.Sim);
                }

                return home.Sim;
            }
        }

        return null;
    }

    /// <summary>
    /// Three outcomes: a body at or above gives its sim; without one, an object with colliders
    /// keeps or gets a sim of its own with no owner; without colliders either, it has none. If a
    /// crate with a body becomes the parent of a lone wall, the wall's collider goes to the crate's
    /// sim and the wall's own sim is abandoned.
    /// </summary>
    private void SettleOwner(PhysicalObject item)
    {
        item.OwnerIsSure();
        SimBody? owner = FindOwner(item);
        if (owner == null && item.Colliders.Count > 0)
        {
            // This sim was made for a body that no longer owns it, so it can't serve as one
            // without an owner.
            if (item.Sim?.Owner != null)
            {
                Abandon(item);
            }

            owner = item.Sim ??= new SimBody(this, item, null);
        }

        foreach (Collider collider in item.Colliders)
        {
            if (collider.Sim != owner)
            {
                collider.HandTo(owner);
            }
        }

        if (item.Sim != null && item.Sim != owner)
        {
            Abandon(item);
        }
        else if (owner == null)
        {
            Abandon(item);
        }
    }

    /// <summary>The colliders of an abandoned body leave it in the same round.</summary>
    private void Abandon(PhysicalObject item)
    {
        if (item.Sim != null)
        {
            abandoned.Add(item.Sim);
            item.Sim = null;
        }
    }

    internal PhysicalObject HomeOf(Transform transform)
    {
        if (PhysicalObject.Find(transform) is not { } home)
        {
            transform.Watcher = home = new PhysicalObject(this, transform);
        }

        return home;
    }

    private static bool HasBodies(Transform transform)
    {
        if (PhysicalObject.Find(transform) is { Body: not null })
        {
            return true;
        }

        foreach (Transform child in transform.Children)
        {
            if (HasBodies(child))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>
    /// Goes on below nearer bodies and through transforms without a PhysicalObject. Where the owner
    /// turns out the same, SettleOwner hands nothing over.
    /// </summary>
    private static void DoubtOwners(Transform transform)
    {
        PhysicalObject.Find(transform)?.DoubtOwner();
        foreach (Transform child in transform.Children)
        {
            DoubtOwners(child);
        }
    }
}
