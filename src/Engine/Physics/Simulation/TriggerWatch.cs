using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>
/// Finds out what enters and leaves triggers. They stand outside the simulation, in a tree of their own, and only what moved
/// or changed in a step is looked at.
/// </summary>
internal sealed class TriggerWatch(PhysicsWorld world)
{
    private readonly Pairing together = new();
    private readonly List<Collider> changed = [];
    private readonly List<TriggerNotice> notices = [];
    private readonly List<IDynamicTreeProxy> near = [];
    private readonly List<IDynamicTreeProxy> nearParts = [];

    /// <summary>The zones that lost somebody since the last step.</summary>
    private readonly List<Component> losers = [];

    /// <summary>Who vanished inside a trigger since the last step, and who there has to hear of it.</summary>
    private readonly List<(Component Told, Collider Trigger, Collider Lost)> vanished = [];
    private int round;
    private int looks;

    /// <summary>The shapes of all triggers.</summary>
    public DynamicTree Zones { get; } = new(static (_, _) => false);

    /// <summary>How many of them looks and shots meet all the same.</summary>
    public int SeenCount { get; set; }

    /// <summary>The collider is new, or changed its size or place.</summary>
    public void Notice(Collider collider) => changed.Add(collider);

    public void Notice(SimBody moved)
    {
        if (Zones.Proxies.Count > 0)
        {
            changed.AddRange(moved.Colliders);
        }
    }

    /// <summary>Whoever is switched off or destroyed has left, as soon as the step is over.</summary>
    public void Forget(Collider collider)
    {
        foreach (Collider partner in together.PartnersOf(collider))
        {
            TellLoss(collider, partner);
            TellLoss(partner, collider);
        }

        together.Forget(collider);
    }

    /// <summary>Empties what is only kept to save memory, and would hold the level before.</summary>
    public void ForgetFound()
    {
        near.Clear();
        nearParts.Clear();
        vanished.Clear();
    }

    public ReadOnlySpan<Collider> PartnersOf(Collider collider) => together.PartnersOf(collider);

    /// <summary>After a step: compares what is together with what was.</summary>
    public void Look()
    {
        round++;
        if (Zones.Proxies.Count > 0 || !together.IsEmpty)
        {
            foreach (Collider collider in changed)
            {
                if (collider.Home != null && collider.LookedAt != round)
                {
                    collider.LookedAt = round;
                    FindParted(collider);
                    TellSolid(collider);
                    FindNew(collider);
                }
            }
        }

        changed.Clear();
    }

    public void Deliver()
    {
        for (int i = 0; i < notices.Count; i++)
        {
            TriggerNotice notice = notices[i];
            Tell(notice, notice.One, notice.Other);
            Tell(notice, notice.Other, notice.One);
        }

        notices.Clear();
        for (int i = 0; i < losers.Count; i++)
        {
            if (!losers[i].IsLeaving)
            {
                losers[i].Scene.Call(losers[i], static zone => ((IZone)zone).Settle());
            }
        }

        losers.Clear();
        for (int i = 0; i < vanished.Count; i++)
        {
            // A trigger that is gone itself has nothing to tell, and who is back already never left.
            (Component told, Collider trigger, Collider lost) = vanished[i];
            if (!told.IsLeaving && trigger.Home != null && !together.Contains(trigger, lost))
            {
                told.Scene.Call(told, lost, static (component, left) => component.OnTriggerExit(left));
            }
        }

        vanished.Clear();
    }

    /// <summary>Whether the two shapes overlap where they are now.</summary>
    public static bool Overlap(RigidBodyShape one, RigidBodyShape other)
    {
        // Most triggers are balls, and so is much that flies through them: no search is needed for those.
        if (one is ConvexPart { Roundness: > 0f } round && other is ConvexPart { Roundness: > 0f } otherRound
            && (round.HalfLength == 0f || otherRound.HalfLength == 0f))
        {
            (ConvexPart ball, ConvexPart partner) = round.HalfLength == 0f ? (round, otherRound) : (otherRound, round);
            Vector3 centre = ball.CoreNear(Vector3.Zero);
            float reach = ball.Roundness + partner.Roundness;
            return Vector3.DistanceSquared(centre, partner.CoreNear(centre)) < reach * reach;
        }

        // Whoever stands in a trigger mostly stands well in it.
        if (one is ConvexPart convex && other is ConvexPart otherConvex
            && (convex.SurelyHolds(otherConvex) || otherConvex.SurelyHolds(convex)))
        {
            return true;
        }

        Locate(one, out JQuaternion rotation, out JVector position);
        Locate(other, out JQuaternion otherRotation, out JVector otherPosition);
        return NarrowPhase.Overlap(one, other, rotation, otherRotation, position, otherPosition);
    }

    private static void Locate(RigidBodyShape shape, out JQuaternion rotation, out JVector position)
    {
        if (shape.RigidBody is { } body)
        {
            rotation = body.Data.Orientation;
            position = body.Data.Position;
        }
        else
        {
            rotation = Quaternion.Identity;
            position = JVector.Zero;
        }
    }

    private bool MayMeet(Collider one, Collider other) =>
        MayNotice(one, other) && MayNotice(other, one)
        && (!one.IsZone || !other.IsZone || AdmitTriggers(one) || AdmitTriggers(other))
        && one.Sim is { } sim && other.Sim is { } otherSim && sim != otherSim
        && (sim.Owner != null || otherSim.Owner != null) && !one.Ignores(other)
        && (!one.LetsPass(other) || (sim.Owner != null && otherSim.Owner != null));

    private static bool MayNotice(Collider one, Collider other) => !one.IsZone || one.Notices.Contains(other.Object.Layer);

    /// <summary>
    /// Whether somebody cares that this trigger meets others. The senses of a crowd overlap by the thousand, and hardly anybody wants to
    /// know, so this is found out once a round.
    /// </summary>
    private bool AdmitTriggers(Collider trigger)
    {
        if (trigger.AskedAt != round)
        {
            trigger.AskedAt = round;
            trigger.AdmitsTriggers = TriggerListeners.AdmitTriggers(trigger);
        }

        return trigger.AdmitsTriggers;
    }

    /// <summary>Only the trigger's side is told: its own object, or else that of its body.</summary>
    private static void Tell(in TriggerNotice notice, Collider trigger, Collider other)
    {
        if (trigger.IsZone && !TellObject(notice, trigger.Object, trigger, other) && trigger.Sim?.Owner is { } body)
        {
            TellObject(notice, body.Object, trigger, other);
        }
    }

    private static bool TellObject(in TriggerNotice notice, SceneObject item, Collider trigger, Collider other)
    {
        bool isHandled = false;
        for (int i = 0; i < item.Components.Count; i++)
        {
            Component component = item.Components[i];
            if (component.Kind.HasTrigger && !component.IsLeaving
                && (!notice.IsForZones || component is IZone) && Concerns(notice, component, trigger, other))
            {
                isHandled = true;
                item.Scene.Call(component, static told => told.EnsureStarted());
                if (notice.IsEnd)
                {
                    item.Scene.Call(component, other, static (told, left) => told.OnTriggerExit(left));
                }
                else
                {
                    item.Scene.Call(component, other, static (told, entered) => told.OnTriggerEnter(entered));
                }
            }
        }

        return isHandled;
    }

    /// <summary>
    /// Whoever heard of it first may have switched one of the two off. Nobody comes in then; but who left has left, and would stay inside
    /// for ever if nobody said so.
    /// </summary>
    private static bool Concerns(in TriggerNotice notice, Component told, Collider trigger, Collider other) =>
        notice.IsEnd ? trigger.Home != null || told is IZone : trigger.Home != null && other.Home != null;

    private void TellLoss(Collider trigger, Collider other)
    {
        if (trigger.IsZone && !FindLosers(trigger.Object, trigger, other) && trigger.Sim?.Owner is { } body)
        {
            FindLosers(body.Object, trigger, other);
        }
    }

    private bool FindLosers(SceneObject item, Collider trigger, Collider other)
    {
        bool isHandled = false;
        for (int i = 0; i < item.Components.Count; i++)
        {
            Component component = item.Components[i];
            isHandled |= component.Kind.HasTrigger;
            if (component is IZone zone)
            {
                zone.Lose(other);
                losers.Add(component);
            }
            else if (component.Kind.HasTrigger)
            {
                vanished.Add((component, trigger, other));
            }
        }

        return isHandled;
    }

    private void FindParted(Collider collider)
    {
        ReadOnlySpan<Collider> partners = together.PartnersOf(collider);
        for (int i = partners.Length - 1; i >= 0; i--)
        {
            Collider partner = partners[i];
            if (collider.Ignores(partner) || !AreTogether(collider, partner))
            {
                together.Remove(collider, partner);
                notices.Add(new TriggerNotice(collider, partner, IsEnd: true));
                partners = together.PartnersOf(collider);
            }
        }
    }

    /// <summary>Those who came in as a trigger are visitors from the moment in which they are solid.</summary>
    private void TellSolid(Collider collider)
    {
        if (collider.WasZone && !collider.IsZone)
        {
            foreach (Collider partner in together.PartnersOf(collider))
            {
                notices.Add(new TriggerNotice(collider, partner, IsEnd: false, IsForZones: true));
            }
        }

        collider.WasZone = collider.IsZone;
    }

    private void FindNew(Collider collider)
    {
        looks++;
        foreach (Collider partner in together.PartnersOf(collider))
        {
            partner.MetIn = looks;
        }

        foreach (RigidBodyShape part in collider.Parts)
        {
            near.Clear();
            Zones.Query(near, part.WorldBoundingBox);
            if (collider.IsZone && collider.Notices == LayerMask.Everything)
            {
                world.Library.DynamicTree.Query(near, part.WorldBoundingBox);
            }
            else if (collider.IsZone)
            {
                (collider.Surroundings ??= new Surroundings()).AddTo(near, collider, part.WorldBoundingBox, world.Library.DynamicTree);
            }

            foreach (IDynamicTreeProxy proxy in near)
            {
                Collider other = ((IColliderPart)proxy).Collider;

                // Who was looked at in this round has found this one already, unless it only remembered what stood around it.
                if ((other.LookedAt != round || other.Surroundings != null) && other.MetIn != looks
                    && MayMeet(collider, other) && Overlap(part, (RigidBodyShape)proxy))
                {
                    other.MetIn = looks;
                    together.Join(collider, other);
                    notices.Add(new TriggerNotice(collider, other, IsEnd: false));
                }
            }
        }
    }

    private bool AreTogether(Collider one, Collider other)
    {
        if (one.Parts is [var part] && other.Parts is [var otherPart])
        {
            return Overlap(part, otherPart);
        }

        (Collider single, Collider many) = one.Parts.Length == 1 ? (one, other) : (other, one);
        if (single.Parts is not [var lone])
        {
            return false;
        }

        nearParts.Clear();
        world.Library.DynamicTree.Query(nearParts, lone.WorldBoundingBox);
        foreach (IDynamicTreeProxy proxy in nearParts)
        {
            if (((IColliderPart)proxy).Collider == many && Overlap(lone, (RigidBodyShape)proxy))
            {
                return true;
            }
        }

        return false;
    }
}
