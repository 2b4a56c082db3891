/*
 * Answers ray and ball casts, either for the nearest hit or for one hit per collider. Prepare
 * copies the query into the cast fields, and the filter delegates read them while CastInto
 * searches a tree. The solid tree comes first, then the triggers, then each gliding body at the
 * place where it is seen. These fields, the touched list and the current glide are shared by every
 * cast on this world, so one cast must end before another begins, and PrepareCasts has to run
 * before the first.
 */
using System.Numerics;
using Jitter2.Collision;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>How casts walk through the two trees: that of what is solid and that of triggers.</summary>
public sealed partial class PhysicsWorld
{
    /// <summary>Metres; as good as endless, and safe to calculate with.</summary>
    private const float Endless = 1e5f;

    /// <summary>A ball that starts nearer to something than this touches it.</summary>
    private const float Touch = 1e-4f;

    private readonly List<IDynamicTreeProxy> near = [];

    /// <summary>Colliders that the ball touches at its start: none of their triangles can be hit.</summary>
    private readonly List<Collider> touched = [];
    private DynamicTree.RayCastFilterPre isRayLayer = null!;
    private DynamicTree.RayCastFilterPost isRayHit = null!;
    private DynamicTree.SweepCastFilterPre isSweepLayer = null!;
    private DynamicTree.SweepCastFilterPost isSweepHit = null!;
    private LayerMask castLayers;
    private Vector3 castOrigin;
    private Vector3 castDirection;
    /// <summary>
    /// Narrows the layer filter to colliders that are always seen. It is set only around a search
    /// of the trigger tree and must be false again before the solid tree is searched.
    /// </summary>
    private bool seenTriggersOnly;
    private Transform? castExcept;
    private Collider? castFeeler;
    /// <summary>
    /// Null while the nearest hit is wanted. Otherwise the hit filters write into this list and
    /// refuse each hit, which keeps the tree searching.
    /// </summary>
    private List<RayHit>? allHits;

    /// <summary>The one that is looked for just now.</summary>
    private Glide? castGlide;

    /// <summary>The usual gravity, and no memory of the level before: lists that are kept for the next question hold what they found.</summary>
    internal void BeginLevel()
    {
        Gravity = UsualGravity;
        near.Clear();
        touched.Clear();
        ForgetGlides();
        Contacts.ForgetFound();
        Triggers.ForgetFound();
        Movers.ForgetFound();
        Stays.ForgetFound();
    }

    /// <summary>Made once, so that a cast allocates nothing.</summary>
    private void PrepareCasts()
    {
        // While a glide is being cast into, only colliders of that one body pass, because the ray
        // has been shifted for it alone.
        isRayLayer = proxy => ((IColliderPart)proxy).Collider is var collider && castLayers.Contains(collider.Object.Layer)
            && (!seenTriggersOnly || collider.IsAlwaysSeen) && (castExcept == null || !collider.Transform.IsAtOrBelow(castExcept))
            && (castFeeler == null || !castFeeler.Ignores(collider)) && (castGlide == null || collider.Sim == castGlide.Value.Sim);
        isSweepLayer = proxy => isRayLayer(proxy);
        isRayHit = IsRayHit;
        isSweepHit = IsSweepHit;
    }

    private bool Cast(in CastQuery query, out RayHit hit)
    {
        hit = default;
        if (!Prepare(query, out float reach))
        {
            return false;
        }

        bool isHit;
        // A ball may hit one triangle of a collider before the search finds that it touches
        // another triangle of it at the start. Such a hit is void, so the search runs again with
        // the touched list kept and the reach restored. The collider is then refused from the
        // outset, so it can't cause a second repeat.
        do
        {
            hit = default;
            isHit = CastInto(Library.DynamicTree, query, ref reach, ref hit);
            seenTriggersOnly = query.PassesTriggers;
            isHit |= CastInto(Triggers.Zones, query, ref reach, ref hit);
            seenTriggersOnly = false;
            isHit |= glides.Count > 0 && CastIntoGlides(query, ref reach, ref hit);
        }
        while (isHit && touched.Count > 0 && touched.Contains(hit.Collider) && Prepare(query, out reach, keepTouched: true));
        return isHit;
    }

    private void CastAll(in CastQuery query, List<RayHit> hits)
    {
        hits.Clear();
        if (!Prepare(query, out float reach))
        {
            return;
        }

        // The filter takes each hit down and sends the search on.
        allHits = hits;
        RayHit none = default;
        CastInto(Library.DynamicTree, query, ref reach, ref none);
        seenTriggersOnly = query.PassesTriggers;
        CastInto(Triggers.Zones, query, ref reach, ref none);
        seenTriggersOnly = false;
        CastIntoGlides(query, ref reach, ref none);
        allHits = null;
        // A collider may have been found touched only after a hit on it was taken down. Going
        // backwards keeps RemoveAt from shifting entries that are still to be checked.
        if (touched.Count > 0)
        {
            for (int i = hits.Count - 1; i >= 0; i--)
            {
                if (touched.Contains(hits[i].Collider))
                {
                    hits.RemoveAt(i);
                }
            }
        }
    }

    private bool Prepare(in CastQuery query, out float reach, bool keepTouched = false)
    {
        reach = MathF.Min(query.Distance, Endless);
        castLayers = query.Layers ?? LayerMask.Everything;
        castExcept = query.Except;
        castFeeler = query.Feeler;
        castOrigin = query.Origin;
        castDirection = query.Direction.Normalized();
        if (!keepTouched)
        {
            touched.Clear();
        }

        // Written as a negation so that a NaN distance fails too, along with zero and negative
        // ones. An infinite distance was already cut down to Endless.
        if (!(reach > 0f) || castDirection == Vector3.Zero || castLayers == LayerMask.Nothing
            || !Maths.IsFinite(castDirection) || !Maths.IsFinite(castOrigin))
        {
            return false;
        }

        if (query.PassesTriggers)
        {
            CatchUp();
        }
        else
        {
            CatchUpWithZones();
        }

        CatchUpWithGlides();
        return true;
    }

    /// <summary>Finds the nearest hit within reach, and shortens the reach to it.</summary>
    private bool CastInto(DynamicTree tree, in CastQuery query, ref float reach, ref RayHit hit)
    {
        if (tree.Root == DynamicTree.NullNode)
        {
            return false;
        }

        // With nothing to filter, the tree gets no layer filter and is spared a call for each
        // proxy.
        bool isEveryLayer = castLayers == LayerMask.Everything && !seenTriggersOnly && castExcept == null && castFeeler == null
            && castGlide == null;
        IDynamicTreeProxy? found;
        JVector normal;
        float distance;
        Vector3 point;
        if (query.Radius > 0f)
        {
            if (!tree.SweepCastSphere(
                query.Radius, castOrigin, castDirection, reach, isEveryLayer ? null : isSweepLayer, isSweepHit,
                out found, out _, out JVector place, out normal, out distance))
            {
                return false;
            }

            point = place;
            // The sweep's normal is turned round here and in IsSweepHit alike, so that single and
            // collected hits agree.
            normal = -normal;
        }
        else
        {
            if (!tree.RayCast(
                castOrigin, castDirection, reach, isEveryLayer ? null : isRayLayer, isRayHit, out found, out normal, out distance))
            {
                return false;
            }

            point = castOrigin + (castDirection * distance);
        }

        // Later searches get the shortened reach, so whatever they find is no farther than this
        // hit and may replace it.
        reach = distance;
        hit = new RayHit { Collider = ((IColliderPart)found!).Collider, Point = point, Normal = normal, Distance = distance };
        hit = castGlide?.Carry(hit) ?? hit;
        return true;
    }

    /// <summary>The search through the whole tree meets it where it isn't seen.</summary>
    private bool IsSeenElsewhere(Collider collider) => castGlide == null && collider.Sim!.GlideNumber >= 0 && !collider.IsAir;

    /// <summary>Finds the nearest hit within reach, as if the start had moved instead of what glides.</summary>
    private bool CastIntoGlides(in CastQuery query, ref float reach, ref RayHit hit)
    {
        bool isHit = false;
        (Vector3 origin, Vector3 direction) = (castOrigin, castDirection);
        for (int i = 0; i < glides.Count; i++)
        {
            Glide glide = glides[i];
            // A number that differs from the index means that code moved the body since the glide
            // was found, so this entry no longer holds.
            if (glide.Sim.GlideNumber != i || !glide.MayBeMet(origin, direction, reach, query.Radius))
            {
                continue;
            }

            // Suppose a wall is simulated at x = 10.4 and seen at x = 10. A ray from x = 0 then
            // starts at 0.4, hits at 10.4 after 10 metres, and Carry puts the point back at 10.
            // The distance needs no change, as a rigid move keeps lengths.
            RigidPose back = glide.Way.Inverse();
            (castOrigin, castDirection) = (back.ToWorld(origin), Vector3.Transform(direction, back.Rotation));
            castGlide = glide;
            isHit |= CastInto(Library.DynamicTree, query, ref reach, ref hit);
            // IsSeenElsewhere lets colliders that are air be met at their simulated place, so here
            // only those always seen are looked for.
            seenTriggersOnly = true;
            isHit |= CastInto(Triggers.Zones, query, ref reach, ref hit);
            seenTriggersOnly = false;
            castGlide = null;
        }

        (castOrigin, castDirection) = (origin, direction);
        return isHit;
    }

    private bool IsRayHit(DynamicTree.RayCastResult result)
    {
        // Without a normal the ray starts inside.
        if (result.Normal == JVector.Zero || (glides.Count > 0 && IsSeenElsewhere(((IColliderPart)result.Entity!).Collider)))
        {
            return false;
        }

        // The direction has length one, so Lambda is the distance in metres.
        return allHits == null
            || TakeDown(result.Entity!, castOrigin + (castDirection * result.Lambda), result.Normal, result.Lambda);
    }

    private bool IsSweepHit(DynamicTree.SweepCastResult result)
    {
        Collider collider = ((IColliderPart)result.Entity!).Collider;
        if (glides.Count > 0 && IsSeenElsewhere(collider))
        {
            return false;
        }

        if (result.Normal == JVector.Zero || result.Lambda < Touch)
        {
            touched.Add(collider);
            return false;
        }

        // A triangle counts only when the ball moves against its normal. Falling along (0, -1, 0)
        // onto a normal of (0, 1, 0) gives -1 and may hit; a wall beside the fall gives 0 and is
        // passed over.
        if ((touched.Count > 0 && touched.Contains(collider))
            || (result.Entity is TrianglePart triangle && Vector3.Dot(triangle.WorldNormal(), castDirection) >= 0f))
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
        var hit = new RayHit { Collider = collider, Point = point, Normal = normal, Distance = distance };
        hit = castGlide?.Carry(hit) ?? hit;
        // Only a collider of several parts can turn up repeatedly, so others skip the scan. With
        // hits at 3.2 and then 2.7, the entry becomes the one at 2.7.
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
}
