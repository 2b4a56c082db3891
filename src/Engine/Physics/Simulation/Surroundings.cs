using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

/// <summary>
/// What solid things stand around a trigger that notices only some. It reaches a little further than the trigger, so that the ground isn't
/// searched at each of its steps. Whatever moves or comes later finds the trigger by itself.
/// </summary>
internal sealed class Surroundings
{
    /// <summary>Metres.</summary>
    private const float Reach = 0.75f;

    private readonly List<IDynamicTreeProxy> found = [];
    private LayerMask layers;
    private JBoundingBox searched;

    public void AddTo(List<IDynamicTreeProxy> near, Collider trigger, in JBoundingBox box, DynamicTree tree)
    {
        if (layers != trigger.Notices || !searched.Contains(box.Min) || !searched.Contains(box.Max))
        {
            Search(trigger, box, tree);
        }

        foreach (IDynamicTreeProxy proxy in found)
        {
            // Parts that were taken away since then have no body.
            if (((RigidBodyShape)proxy).RigidBody != null)
            {
                near.Add(proxy);
            }
        }
    }

    private void Search(Collider trigger, in JBoundingBox box, DynamicTree tree)
    {
        layers = trigger.Notices;
        var reach = new JVector(Reach);
        searched = new JBoundingBox(box.Min - reach, box.Max + reach);
        found.Clear();
        tree.Query(found, searched);
        int count = 0;
        for (int i = 0; i < found.Count; i++)
        {
            if (layers.Contains(((IColliderPart)found[i]).Collider.Object.Layer))
            {
                found[count++] = found[i];
            }
        }

        found.RemoveRange(count, found.Count - count);
    }
}
