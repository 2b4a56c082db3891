using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>
/// Finds what lies on a way or in a place. It looks through two trees, that of what is solid and that of triggers, and then once more for
/// each <see cref="Glide"/>. One search goes on at a time; the filters that the library calls back read it from here.
/// </summary>
internal sealed class Caster
{
    /// <summary>Metres; as good as endless, and safe to calculate with.</summary>
    private const float Endless = 1e5f;

    /// <summary>A ball that starts nearer to something than this touches it.</summary>
    private const float Touch = 1e-4f;

    private readonly PhysicsWorld world;
    private readonly List<IDynamicTreeProxy> near = [];

    /// <summary>Colliders that the ball touches at its start: none of their triangles can be hit.</summary>
    private readonly List<Collider> touched = [];

    // Made once, so that a cast allocates nothing.
    private readonly DynamicTree.RayCastFilterPre isAsked;
    private readonly DynamicTree.RayCastFilterPost isRayHit;
    private readonly DynamicTree.SweepCastFilterPre isAskedOfBall;
    private readonly DynamicTree.SweepCastFilterPost isBallHit;

    private CastQuery query;
    private Vector3 origin;
    private Vector3 direction;

    /// <summary>Takes down every hit; null while only the nearest is wanted.</summary>
    private List<RayHit>? allHits;

    /// <summary>The one that is looked for just now.</summary>
    private Glide? sought;
    private bool seenTriggersOnly;

    public Caster(PhysicsWorld world)
    {
        this.world = world;
        isAsked = IsAsked;
        isAskedOfBall = IsAsked;
        isRayHit = IsRayHit;
        isBallHit = IsBallHit;
    }

    /// <summary>The nearest hit.</summary>
    public bool Find(in CastQuery asked, out RayHit hit)
    {
        hit = default;
        touched.Clear();
        bool isHit;
        do
        {
            if (!Begin(asked, out float reach))
            {
                return false;
            }

            hit = default;
            isHit = FindEverywhere(ref reach, ref hit);
        }
        while (isHit && touched.Contains(hit.Collider));
        return isHit;
    }

    /// <summary>The nearest hit on each collider, in any order.</summary>
    public void FindAll(in CastQuery asked, List<RayHit> hits)
    {
        hits.Clear();
        touched.Clear();
        if (!Begin(asked, out float reach))
        {
            return;
        }

        allHits = hits;
        RayHit none = default;
        FindEverywhere(ref reach, ref none);
        allHits = null;
        for (int i = hits.Count - 1; i >= 0 && touched.Count > 0; i--)
        {
            if (touched.Contains(hits[i].Collider))
            {
                hits.RemoveAt(i);
            }
        }
    }

    /// <summary>Every collider that reaches into a capsule, each once.</summary>
    public void FindWithin(Vector3 end, Vector3 otherEnd, float radius, List<Collider> found, LayerMask layers)
    {
        found.Clear();
        if (!(radius > 0f) || !float.IsFinite(radius) || !Maths.IsFinite(end) || !Maths.IsFinite(otherEnd))
        {
            return;
        }

        world.CatchUpWithZones();
        world.Glides.CatchUp();
        AddWithin(end, otherEnd, radius, found, layers, null);
        Vector3 axis = otherEnd - end;
        ReadOnlySpan<Glide> glides = world.Glides.All;
        for (int i = 0; i < glides.Length; i++)
        {
            ref readonly Glide glide = ref glides[i];
            if (glide.Sim.GlideNumber == i && glide.MayBeMet(end, axis.Normalized(), axis.Length(), radius))
            {
                RigidPose back = glide.Way.Inverse();
                AddWithin(back.ToWorld(end), back.ToWorld(otherEnd), radius, found, layers, glide.Sim);
            }
        }
    }

    /// <summary>Lists that are kept for the next question hold what they found, and with it the whole level.</summary>
    public void ForgetFound()
    {
        near.Clear();
        touched.Clear();
        query = default;
    }

    private bool Begin(in CastQuery asked, out float reach)
    {
        query = asked;
        origin = asked.Origin;
        direction = asked.Direction.Normalized();
        reach = MathF.Min(asked.Distance, Endless);
        if (!(reach > 0f) || direction == Vector3.Zero || asked.Layers == LayerMask.Nothing
            || !Maths.IsFinite(direction) || !Maths.IsFinite(origin))
        {
            return false;
        }

        if (asked.PassesTriggers)
        {
            world.CatchUp();
        }
        else
        {
            world.CatchUpWithZones();
        }

        world.Glides.CatchUp();
        return true;
    }

    private bool FindEverywhere(ref float reach, ref RayHit hit)
    {
        bool isHit = FindInTrees(query.PassesTriggers, ref reach, ref hit);
        return (!world.Glides.IsEmpty && FindGliding(ref reach, ref hit)) || isHit;
    }

    /// <summary>Finds the nearest hit within reach, as if the start had moved instead of what glides.</summary>
    private bool FindGliding(ref float reach, ref RayHit hit)
    {
        bool isHit = false;
        (Vector3 seenOrigin, Vector3 seenDirection) = (origin, direction);
        ReadOnlySpan<Glide> glides = world.Glides.All;
        for (int i = 0; i < glides.Length; i++)
        {
            Glide glide = glides[i];
            if (glide.Sim.GlideNumber != i || !glide.MayBeMet(seenOrigin, seenDirection, reach, query.Radius))
            {
                continue;
            }

            RigidPose back = glide.Way.Inverse();
            (origin, direction) = (back.ToWorld(seenOrigin), Vector3.Transform(seenDirection, back.Rotation));
            sought = glide;
            isHit |= FindInTrees(onlySeenTriggers: true, ref reach, ref hit);
            sought = null;
        }

        (origin, direction) = (seenOrigin, seenDirection);
        return isHit;
    }

    private bool FindInTrees(bool onlySeenTriggers, ref float reach, ref RayHit hit)
    {
        bool isHit = FindIn(world.Library.DynamicTree, ref reach, ref hit);
        if (onlySeenTriggers && world.Triggers.SeenCount == 0)
        {
            return isHit;
        }

        seenTriggersOnly = onlySeenTriggers;
        isHit |= FindIn(world.Triggers.Zones, ref reach, ref hit);
        seenTriggersOnly = false;
        return isHit;
    }

    /// <summary>Finds the nearest hit within reach, and shortens the reach to it.</summary>
    private bool FindIn(DynamicTree tree, ref float reach, ref RayHit hit)
    {
        if (tree.Root == DynamicTree.NullNode)
        {
            return false;
        }

        bool isAnythingAsked = query.Layers == LayerMask.Everything && !seenTriggersOnly && query.Except == null && query.Feeler == null
            && sought == null;
        IDynamicTreeProxy? found;
        JVector normal;
        float distance;
        Vector3 point;
        if (query.Radius > 0f)
        {
            if (!tree.SweepCastSphere(
                query.Radius, origin, direction, reach, isAnythingAsked ? null : isAskedOfBall, isBallHit,
                out found, out _, out JVector place, out normal, out distance))
            {
                return false;
            }

            point = place;
            normal = -normal;
        }
        else
        {
            if (!tree.RayCast(origin, direction, reach, isAnythingAsked ? null : isAsked, isRayHit, out found, out normal, out distance))
            {
                return false;
            }

            point = origin + (direction * distance);
        }

        reach = distance;
        hit = HitOn(((IColliderPart)found!).Collider, point, normal, distance);
        return true;
    }

    private RayHit HitOn(Collider collider, Vector3 point, Vector3 normal, float distance)
    {
        var hit = new RayHit { Collider = collider, Point = point, Normal = normal, Distance = distance };
        return sought?.Carry(hit) ?? hit;
    }

    private bool IsAsked(IDynamicTreeProxy proxy) => ((IColliderPart)proxy).Collider is var collider
        && query.Layers.Contains(collider.Object.Layer)
        && (!seenTriggersOnly || collider.IsAlwaysSeen)
        && (query.Except == null || !collider.Transform.IsAtOrBelow(query.Except))
        && (query.Feeler == null || (query.Feeler != collider && !query.Feeler.Ignores(collider)))
        && (sought == null || collider.Sim == sought.Value.Sim);

    /// <summary>The search through the whole tree meets it where it isn't seen.</summary>
    private bool IsSeenElsewhere(Collider collider) => sought == null && collider.Sim!.GlideNumber >= 0 && !collider.IsAir;

    private bool IsRayHit(DynamicTree.RayCastResult result)
    {
        // Without a normal the ray starts inside.
        if (result.Normal == JVector.Zero || IsSeenElsewhere(((IColliderPart)result.Entity!).Collider))
        {
            return false;
        }

        return allHits == null || TakeDown(result.Entity!, origin + (direction * result.Lambda), result.Normal, result.Lambda);
    }

    private bool IsBallHit(DynamicTree.SweepCastResult result)
    {
        Collider collider = ((IColliderPart)result.Entity!).Collider;
        if (IsSeenElsewhere(collider))
        {
            return false;
        }

        if (result.Normal == JVector.Zero || result.Lambda < Touch)
        {
            touched.Add(collider);
            return false;
        }

        if (touched.Contains(collider)
            || (result.Entity is TrianglePart triangle && Vector3.Dot(triangle.WorldNormal(), direction) >= 0f))
        {
            return false;
        }

        return allHits == null || TakeDown(result.Entity!, result.PointB, -result.Normal, result.Lambda);
    }

    /// <summary>Keeps the nearest hit of each collider. Always false: the search goes on.</summary>
    private bool TakeDown(IDynamicTreeProxy entity, Vector3 point, Vector3 normal, float distance)
    {
        List<RayHit> hits = allHits!;
        Collider collider = ((IColliderPart)entity).Collider;
        RayHit hit = HitOn(collider, point, normal, distance);
        if (collider.Parts.Length > 1)
        {
            for (int i = 0; i < hits.Count; i++)
            {
                if (hits[i].Collider == collider)
                {
                    hits[i] = distance < hits[i].Distance ? hit : hits[i];
                    return false;
                }
            }
        }

        hits.Add(hit);
        return false;
    }

    /// <summary>Adds what stands where it is seen or, for one that glides, only what belongs to it.</summary>
    private void AddWithin(Vector3 end, Vector3 otherEnd, float radius, List<Collider> found, LayerMask layers, SimBody? gliding)
    {
        Vector3 axis = otherEnd - end;
        SupportPrimitives.Capsule capsule = SupportPrimitives.CreateCapsule(radius, axis.Length() * 0.5f);
        JVector centre = (end + otherEnd) * 0.5f;
        JQuaternion rotation = Rotation.FromTo(Vector3.UnitY, axis);
        var reach = new Vector3(radius);
        var box = new JBoundingBox(Vector3.Min(end, otherEnd) - reach, Vector3.Max(end, otherEnd) + reach);
        near.Clear();
        world.Library.DynamicTree.Query(near, box);
        world.Triggers.Zones.Query(near, box);
        foreach (IDynamicTreeProxy proxy in near)
        {
            Collider collider = ((IColliderPart)proxy).Collider;
            SimBody? elsewhere = collider is { IsAir: false, Sim.GlideNumber: >= 0 } ? collider.Sim : null;
            if (elsewhere == gliding && layers.Contains(collider.Object.Layer) && (collider.Parts.Length == 1 || !found.Contains(collider))
                && !((RigidBodyShape)proxy).Distance(capsule, rotation, centre, out _, out _, out _, out _))
            {
                found.Add(collider);
            }
        }
    }
}
