namespace Tarnwick.Game;

/// <summary>
/// What a beam of a puzzle meets first. Whoever has just sent it on stands in its way without breaking it, until having left it once.
/// </summary>
internal sealed class beamSight
{
    private readonly List<RayHit> hits = [];
    private SceneObject? sender;

    public void excuse(SceneObject? who) => sender = who;

    public bool find(Transform from, float distance, LayerMask layers, out RayHit nearest)
    {
        from.Scene.Physics.RayCastAll(from.Position, from.Forward, hits, distance, layers);
        nearest = default;
        bool isFound = false, isSenderThere = false;
        foreach (RayHit hit in hits)
        {
            if (hit.Collider.IsTrigger)
            {
                continue;
            }

            if (sender.IsAlive() && hit.Transform.IsAtOrBelow(sender.Transform))
            {
                isSenderThere = true;
            }
            else if (!isFound || hit.Distance < nearest.Distance)
            {
                (nearest, isFound) = (hit, true);
            }
        }

        sender = isSenderThere ? sender : null;
        return isFound;
    }
}
