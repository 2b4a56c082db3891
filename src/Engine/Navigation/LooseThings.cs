using System.Numerics;
using Jitter2.Dynamics;

namespace Tarnwick.Engine;

/// <summary>
/// Solid things that a mesh doesn't know, whoever moves them: what can be driven or pushed away, turrets, platforms, closed gates, and what
/// came later. Where they stand, they are in the way.
/// </summary>
internal sealed class LooseThings(Scene scene)
{
    /// <summary>Seconds between two looks at the whole level.</summary>
    private const float Interval = 0.25f;

    /// <summary>What is lower is stepped over or kicked aside.</summary>
    private const float Knee = 0.3f;
    private const float Head = 1.5f;

    /// <summary>Metres a second: slower things are walked round.</summary>
    private const float Slow = 1f;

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
            if (IsNear(thing, place, reach, layers) && IsQuick(thing.Collider, thing.Bounds.Centre))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Whether this is one of them, and moves.</summary>
    public static bool Moves(Collider collider, Vector3 point) => IsQuick(collider, point) && IsLoose(collider);

    /// <summary>Whether somebody who stood here would touch one of them.</summary>
    public bool Cover(Vector3 foot, Vector3 up)
    {
        Vector3 low = foot + (up * (Knee + Room)), high = foot + (up * (Head - Room));
        foreach ((Collider collider, Bounds bounds) in near)
        {
            if (bounds.DistanceSquared(Vector3.Clamp(bounds.Centre, Vector3.Min(low, high), Vector3.Max(low, high))) < Room * Room
                && collider.IsAlive())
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

    private static bool IsQuick(Collider collider, Vector3 point) =>
        collider.Sim is { } sim && sim.VelocityAt(point).LengthSquared() > Slow * Slow;

    /// <summary>Walkers mind each other by themselves, and a door that somebody can open has its gate.</summary>
    internal static bool IsLoose(Collider collider) =>
        !collider.IsTrigger && !collider.IsOnMesh && collider.Sim is { } sim
        && !IsWalker(sim.Owner) && collider.Object.GetInParents<NavigationGate>() == null;

    /// <summary>Holds itself upright, and carries its own weight.</summary>
    private static bool IsWalker(Rigidbody? body) =>
        body is { UseGravity: false } && (body.Constraints & BodyConstraints.FreezeRotation) == BodyConstraints.FreezeRotation;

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
            // Until somebody has looked at the level, nobody knows what stands there for good.
            if (body.Tag is SimBody sim && (sim.Owner != null || scene.Navigation.Grounds.Count > 0))
            {
                foreach (Collider collider in sim.Colliders)
                {
                    if (IsLoose(collider))
                    {
                        Add(collider);
                    }
                }
            }
        }
    }

    private void Add(Collider collider)
    {
        if (collider.Bounds is var bounds && MathF.Max(bounds.Size.X, MathF.Max(bounds.Size.Y, bounds.Size.Z)) > Knee)
        {
            all.Add((collider, bounds));
        }
    }
}
