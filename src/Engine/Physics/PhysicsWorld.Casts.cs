using System.Numerics;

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
        Caster.Find(new CastQuery(origin, direction, 0f, distance, layers), out hit);

    /// <inheritdoc cref="RayCast(Vector3, Vector3, out RayHit, float, LayerMask?)"/>
    public bool RayCast(Vector3 origin, Vector3 direction, float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        RayCast(origin, direction, out _, distance, layers);

    /// <summary>Every collider on a straight line, in any order.</summary>
    public void RayCastAll(
        Vector3 origin, Vector3 direction, List<RayHit> hits, float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        Caster.FindAll(new CastQuery(origin, direction, 0f, distance, layers), hits);

    /// <summary>The first collider that a flying ball meets; those it touches at the start are not hit.</summary>
    public bool SphereCast(
        Vector3 origin, float radius, Vector3 direction, out RayHit hit,
        float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        Caster.Find(new CastQuery(origin, direction, radius, distance, layers), out hit);

    /// <summary>Every collider that a flying ball would meet, in any order.</summary>
    public void SphereCastAll(
        Vector3 origin, float radius, Vector3 direction, List<RayHit> hits, float distance = float.PositiveInfinity,
        LayerMask? layers = null) =>
        Caster.FindAll(new CastQuery(origin, direction, radius, distance, layers), hits);

    /// <summary>The nearest collider between two points.</summary>
    public bool SegmentCast(Vector3 from, Vector3 to, out RayHit hit, LayerMask? layers = null) =>
        RayCast(from, to - from, out hit, Vector3.Distance(from, to), layers);

    /// <inheritdoc cref="SegmentCast(Vector3, Vector3, out RayHit, LayerMask?)"/>
    public bool SegmentCast(Vector3 from, Vector3 to, LayerMask? layers = null) => SegmentCast(from, to, out _, layers);

    /// <summary>Every collider that reaches into a ball, each once.</summary>
    public void OverlapSphere(Vector3 centre, float radius, List<Collider> found, LayerMask? layers = null) =>
        OverlapCapsule(centre, centre, radius, found, layers);

    /// <summary>
    /// Every collider that reaches into a capsule, each once. The ends are the centres of its caps; one place gives a ball.
    /// </summary>
    public void OverlapCapsule(Vector3 end, Vector3 otherEnd, float radius, List<Collider> found, LayerMask? layers = null) =>
        Caster.FindWithin(end, otherEnd, radius, found, layers ?? LayerMask.Everything);
}
