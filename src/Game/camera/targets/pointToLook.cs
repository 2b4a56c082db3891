namespace Tarnwick.Game;

/// <summary>A place that the aim assist may look at. A trigger on this object says from where; without one, its distance does.</summary>
public sealed class pointToLook : Component
{
    /// <summary>Left out, it is this object.</summary>
    public Transform? pointToLookTransform;

    public Transform getPointToLookTransform() => pointToLookTransform.OrNull() ?? Transform;

    internal bool isWithin(Vector3 centre, float radius, LayerMask layers) =>
        Get<Collider>() is { IsTrigger: true } trigger
            ? layers.Contains(Object.Layer) && trigger.IsRunning && trigger.Bounds.DistanceSquared(centre) < radius * radius
            : Vector3.DistanceSquared(Transform.Position, centre) < radius * radius;
}
