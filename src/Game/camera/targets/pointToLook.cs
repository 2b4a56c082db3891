namespace Tarnwick.Game;

/// <summary>A place that the aim assist may look at. It is found through a trigger on this object.</summary>
public sealed class pointToLook : Component
{
    /// <summary>Left out, it is this object.</summary>
    public Transform? pointToLookTransform;

    public Transform getPointToLookTransform() => pointToLookTransform.OrNull() ?? Transform;

    protected override string? FindGap(NameScope level) =>
        Get<Collider>() is { IsTrigger: true } ? null : "is found by nobody without a collider that has `\"isTrigger\": true`";

    internal bool isWithin(Vector3 centre, float radius, LayerMask layers) =>
        layers.Contains(Object.Layer) && Get<Collider>() is { IsRunning: true, IsTrigger: true } trigger
        && trigger.Bounds.DistanceSquared(centre) < radius * radius;
}
