using Jitter2.Collision;

namespace Tarnwick.Engine;

/// <summary>
/// Keeps colliders apart that were told to ignore each other or to stop others only, litter, bodies that a joint holds together, and
/// passengers from what they sit in.
/// </summary>
/// <param name="time">Tells how long a step is.</param>
internal sealed class IgnoredPairs(SceneTime time) : IBroadPhaseFilter
{
    public bool Filter(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB) =>
        MayTouch(proxyA, proxyB) && !NearMiss.IsSure(proxyA, proxyB, time.StepLength);

    public static bool MayTouch(IDynamicTreeProxy proxyA, IDynamicTreeProxy proxyB)
    {
        Collider one = ((IColliderPart)proxyA).Collider, other = ((IColliderPart)proxyB).Collider;
        return !(one.Sim?.Owner is { IsLitter: true } && other.Sim?.Owner is { IsLitter: true })
            && !one.Ignores(other) && !one.LetsPass(other) && !SitsIn(one.Sim, other.Sim) && !SitsIn(other.Sim, one.Sim)
            && !(one.Sim?.Owner is { Joints.Count: > 0 } body
                && other.Sim?.Owner is { Joints.Count: > 0 } neighbour && body.IsJoinedTo(neighbour));
    }

    /// <summary>A body that only the tree moves would push the free one that carries it, without end.</summary>
    private static bool SitsIn(SimBody? passenger, SimBody? vehicle) =>
        passenger?.Owner is { IsKinematic: true } && vehicle is { IsFree: true }
        && passenger.Home.Transform.IsAtOrBelow(vehicle.Home.Transform);
}
