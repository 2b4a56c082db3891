using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// The one way to look, aim, shoot and feel one's way: triggers are air, on whatever layer they lie. True when something is there.
/// Otherwise like the casts.
/// </summary>
public sealed partial class PhysicsWorld
{
    /// <summary>The nearest thing on a straight line.</summary>
    public bool Look(
        Vector3 origin, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        Caster.Find(new CastQuery(origin, direction, 0f, distance, layers) { PassesTriggers = true }, out hit);

    /// <inheritdoc cref="Look(Vector3, Vector3, out RayHit, float, LayerMask?)"/>
    public bool Look(Vector3 origin, Vector3 direction, float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        Look(origin, direction, out _, distance, layers);

    /// <summary>The nearest thing on a straight line that is no part of <paramref name="own"/>.</summary>
    public bool LookPast(
        Transform? own, Vector3 origin, Vector3 direction, out RayHit hit,
        float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        Caster.Find(new CastQuery(origin, direction, 0f, distance, layers) { PassesTriggers = true, Except = own.OrNull() }, out hit);

    /// <summary>The nearest thing between two points.</summary>
    public bool LookBetween(Vector3 from, Vector3 to, out RayHit hit, LayerMask? layers = null) =>
        Look(from, to - from, out hit, Vector3.Distance(from, to), layers);

    /// <summary>The first thing that a ball would meet; those it touches at the start don't count.</summary>
    public bool LookWide(
        Vector3 origin, float radius, Vector3 direction, out RayHit hit,
        float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        Caster.Find(new CastQuery(origin, direction, radius, distance, layers) { PassesTriggers = true }, out hit);

    /// <summary>
    /// As <see cref="Look(Vector3, Vector3, out RayHit, float, LayerMask?)"/>, for a body that feels its way: it doesn't meet
    /// itself, nor what it passes through.
    /// </summary>
    public bool Feel(
        Collider own, Vector3 origin, Vector3 direction, out RayHit hit,
        float distance = float.PositiveInfinity, LayerMask? layers = null) =>
        Caster.Find(new CastQuery(origin, direction, 0f, distance, layers) { PassesTriggers = true, Feeler = own }, out hit);

    /// <summary>As <see cref="LookWide"/>, for a body that feels its way.</summary>
    public bool FeelWide(
        Collider own, Vector3 origin, float radius, Vector3 direction, out RayHit hit, float distance = float.PositiveInfinity,
        LayerMask? layers = null) =>
        Caster.Find(new CastQuery(origin, direction, radius, distance, layers) { PassesTriggers = true, Feeler = own }, out hit);

    /// <summary>Everything that a ball would meet, in any order.</summary>
    public void LookWideAll(
        Vector3 origin, float radius, Vector3 direction, List<RayHit> hits, float distance = float.PositiveInfinity,
        LayerMask? layers = null) =>
        Caster.FindAll(new CastQuery(origin, direction, radius, distance, layers) { PassesTriggers = true }, hits);
}
