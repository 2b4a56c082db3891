using Jitter2.Collision;
using Jitter2.Collision.Shapes;
using Jitter2.LinearMath;

namespace Tarnwick.Engine;

internal static class TreeUpdates
{
    /// <summary>
    /// Tells the tree that a shape moved. As long as it stays within the wider box that it has there, nothing needs to be sorted anew.
    /// </summary>
    public static void Follow(this DynamicTree tree, RigidBodyShape shape)
    {
        shape.UpdateWorldBoundingBox();
        ref readonly TreeBox wide = ref tree.Nodes[((IDynamicTreeProxy)shape).NodePtr].ExpandedBox;
        JBoundingBox box = shape.WorldBoundingBox;
        if (!wide.Contains(box.Min) || !wide.Contains(box.Max))
        {
            tree.Update(shape);
        }
    }
}
