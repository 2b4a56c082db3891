using System.Numerics;
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>Solid things that a mesh doesn't know, since they can be driven or pushed away: where somebody left them, they are in the way.</summary>
internal sealed class LooseThings(Scene scene)
{
    /// <summary>Seconds between two looks at the whole level.</summary>
    private const float Interval = 0.25f;

    /// <summary>What is lower is stepped over or kicked aside.</summary>
    private const float Knee = 0.3f;
    private const float Head = 1.5f;

    /// <summary>Half of somebody's width, and a little.</summary>
    private const float Room = 0.35f;

    private readonly List<(Collider Collider, Bounds Bounds)> all = [];
    private readonly List<(Collider Collider, Bounds Bounds)> near = [];
    private readonly List<Collider> touched = [];
    private double lookedAt = double.NegativeInfinity;

    /// <summary>Gets ready to say what lies around a place. False if there is nothing at all.</summary>
    public bool LookAround(Vector3 place, float reach, LayerMask layers)
    {
        near.Clear();
        if (layers == LayerMask.Nothing)
        {
            return false;
        }

        Refresh();
        foreach ((Collider Collider, Bounds Bounds) thing in all)
        {
            if (IsNear(thing, place, reach, layers))
            {
                near.Add(thing);
            }
        }

        return near.Count > 0;
    }

    /// <summary>Whether something near rolls, slides or drives.</summary>
    public bool AnyMoves(Vector3 place, float reach, LayerMask layers)
    {
        Refresh();
        foreach ((Collider Collider, Bounds Bounds) thing in all)
        {
            if (IsNear(thing, place, reach, layers) && thing.Collider.Body is { } body && body.Velocity.LengthSquared() > 1f)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Whether somebody who stood here would touch one of them.</summary>
    public bool Cover(Vector3 foot, Vector3 up)
    {
        Vector3 low = foot + (up * (Knee + Room)), high = foot + (up * (Head - Room));
        foreach ((Collider collider, Bounds bounds) in near)
        {
            if (bounds.DistanceSquared(Vector3.Clamp(bounds.Centre, Vector3.Min(low, high), Vector3.Max(low, high))) < Room * Room && collider.IsAlive())
            {
                scene.Physics.OverlapCapsule(low, high, Room, touched, LayerMask.Of(collider.Object.Layer));
                if (touched.Contains(collider))
                {
                    return true;
                }
            }
        }

        return false;
    }

    /// <summary>Nobody may look for a way in the next level, and what lay in this one would keep all of it in memory.</summary>
    public void Forget()
    {
        all.Clear();
        near.Clear();
        touched.Clear();
        lookedAt = double.NegativeInfinity;
    }

    private static bool IsNear((Collider Collider, Bounds Bounds) thing, Vector3 place, float reach, LayerMask layers) =>
        thing.Bounds.DistanceSquared(place) < reach * reach && thing.Collider.IsAlive() && layers.Contains(thing.Collider.Object.Layer);

    private void Refresh()
    {
        if (scene.Time.Now < lookedAt + Interval && scene.Time.Now >= lookedAt)
        {
            return;
        }

        lookedAt = scene.Time.Now;
        all.Clear();

        // Measuring would do so in the midst of the bodies.
        scene.Physics.CatchUpWithZones();
        foreach (RigidBody body in scene.Physics.Library.RigidBodies.Elements)
        {
            if (body.Tag is SimBody { IsFree: true } sim)
            {
                foreach (Collider collider in sim.Colliders)
                {
                    Add(collider);
                }
            }
        }
    }

    private void Add(Collider collider)
    {
        if (!collider.IsTrigger && collider.Bounds is var bounds && MathF.Max(bounds.Size.X, MathF.Max(bounds.Size.Y, bounds.Size.Z)) > Knee)
        {
            all.Add((collider, bounds));
        }
    }
}
