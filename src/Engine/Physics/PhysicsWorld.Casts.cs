using System.Numerics;
using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>
/// Questions answered at once, with all poses, layers and flags as they are now. Triggers are hit like everything else; what contains
/// the start is not. Directions may have any length, distances may be infinite. Without a mask all layers count; lists are emptied first.
/// </summary>
public sealed partial class PhysicsWorld
{
    /// <summary>The nearest collider on a straight line.</summary>
    public bool RayCast(
        Vector3 origin, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        Cast(new CastQuery(origin, direction, 0f, distance, layers), out hit);

    /// <inheritdoc cref="RayCast(Vector3, Vector3, out RayHit, float, LayerMask?)"/>
    public bool RayCast(Vector3 origin, Vector3 direction, float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        RayCast(origin, direction, out _, distance, layers);

    /// <summary>Every collider on a straight line, in any order.</summary>
    public void RayCastAll(
        Vector3 origin, Vector3 direction, List<RayHit> hits, float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        CastAll(new CastQuery(origin, direction, 0f, distance, layers), hits);

    /// <summary>The first collider that a flying ball meets; those it touches at the start are not hit.</summary>
    public bool SphereCast(
        Vector3 origin, float radius, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        Cast(new CastQuery(origin, direction, radius, distance, layers), out hit);

    /// <summary>Every collider that a flying ball would meet, in any order.</summary>
    public void SphereCastAll(
        Vector3 origin, float radius, Vector3 direction, List<RayHit> hits, float distance = float.PositiveInfinity,
        LayerMask? layers = null) =>
        CastAll(new CastQuery(origin, direction, radius, distance, layers), hits);

    /// <summary>The nearest collider between two points.</summary>
    public bool SegmentCast(Vector3 from, Vector3 to, out RayHit hit, LayerMask? layers = null) =>
        RayCast(from, to - from, out hit, Vector3.Distance(from, to), layers);

    /// <inheritdoc cref="SegmentCast(Vector3, Vector3, out RayHit, LayerMask?)"/>
    public bool SegmentCast(Vector3 from, Vector3 to, LayerMask? layers = null) => SegmentCast(from, to, out _, layers);

    /// <summary>Every collider that reaches into a ball, each once.</summary>
    public void OverlapSphere(Vector3 centre, float radius, List<Collider> found, LayerMask? layers = null) =>
        OverlapCapsule(centre, centre, radius, found, layers);

    /// <summary>Every collider that reaches into a capsule, each once. The ends are the centres of its caps; one place gives a ball.</summary>
    public void OverlapCapsule(Vector3 end, Vector3 otherEnd, float radius, List<Collider> found, LayerMask? layers = null)
    {
        found.Clear();
        if (!(radius > 0f) || !float.IsFinite(radius) || !Maths.IsFinite(end) || !Maths.IsFinite(otherEnd))
        {
            return;
        }

        CatchUpWithZones();
        CatchUpWithGlides();
        LayerMask mask = layers ?? LayerMask.Everything;
        Overlap(end, otherEnd, radius, found, mask, null);
        Vector3 axis = otherEnd - end;
        for (int i = 0; i < glides.Count; i++)
        {
            Glide glide = glides[i];
            if (glide.Sim.GlideNumber == i && glide.MayBeMet(end, axis.Normalized(), axis.Length(), radius))
            {
                RigidPose back = glide.Way.Inverse();
                Overlap(back.ToWorld(end), back.ToWorld(otherEnd), radius, found, mask, glide.Sim);
            }
        }
    }

    /// <summary>Adds what stands where it is seen or, for one that glides, only what belongs to it.</summary>
    private void Overlap(Vector3 end, Vector3 otherEnd, float radius, List<Collider> found, LayerMask mask, SimBody? gliding)
    {
        Vector3 axis = otherEnd - end;
        SupportPrimitives.Capsule capsule = SupportPrimitives.CreateCapsule(radius, axis.Length() * 0.5f);
        JVector centre = (end + otherEnd) * 0.5f;
        JQuaternion rotation = Rotation.FromTo(Vector3.UnitY, axis);
        var reach = new Vector3(radius);
        var box = new JBoundingBox(Vector3.Min(end, otherEnd) - reach, Vector3.Max(end, otherEnd) + reach);
        near.Clear();
        Library.DynamicTree.Query(near, box);
        Triggers.Zones.Query(near, box);
        foreach (IDynamicTreeProxy proxy in near)
        {
            Collider collider = ((IColliderPart)proxy).Collider;
            SimBody? elsewhere = collider is { IsAir: false, Sim.GlideNumber: >= 0 } ? collider.Sim : null;
            if (elsewhere == gliding && mask.Contains(collider.Object.Layer) && (collider.Parts.Length == 1 || !found.Contains(collider))
                && !((RigidBodyShape)proxy).Distance(capsule, rotation, centre, out _, out _, out _, out _))
            {
                found.Add(collider);
            }
        }
    }
}
