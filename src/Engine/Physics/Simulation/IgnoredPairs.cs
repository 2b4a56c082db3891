using Jitter2.Collision;

namespace Tarnwick.Engine;

/// <summary>Keeps colliders apart that were told to ignore each other.</summary>
internal sealed class IgnoredPairs : IBroadPhaseFilter
{
    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB) =>
        !((IColliderPart)proxyA).Collider.Ignores(((IColliderPart)proxyB).Collider);
}
