using Jitter2.Collision;

namespace Tarnwick.Engine;

/// <summary>Keeps colliders apart that were told to ignore each other, and bodies that a joint holds together.</summary>
internal sealed class IgnoredPairs : IBroadPhaseFilter
{
    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        Collider one = ((IColliderPart)proxyA).Collider, other = ((IColliderPart)proxyB).Collider;
        return !one.Ignores(other)
            && !(one.Sim?.Owner is { Joints.Count: > 0 } body && other.Sim?.Owner is { Joints.Count: > 0 } neighbour && body.IsJoinedTo(neighbour));
    }
}
