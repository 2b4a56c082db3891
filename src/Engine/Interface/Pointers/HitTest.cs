/*
 * Collects the objects under a point by the same depth-first walk that paints them, so the last
 * hit is the front-most. AddHits calls itself for each child that passes its checks, and
 * TakesPointers decides whether a covered object counts. The transform it starts from isn't tested
 * itself.
 */
using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What lies under a point of a canvas.</summary>
internal static class HitTest
{
    /// <summary>Adds hits from back to front.</summary>
    public static void AddHits(Transform transform, Vector3 point, List<SceneObject> found)
    {
        List<Transform> children = transform.Children;
        var rows = transform.Object.Arranger as LayoutList;
        for (int i = 0; i < children.Count; i++)
        {
            SceneObject child = children[i].Object;
            if (!child.IsActive || child.IsLeaving || !LayoutList.Shows(rows, children[i]) || child.Canvas != null)
            {
                continue;
            }

            if (child.Element is { } element)
            {
                bool isInside = element.Covers(point);
                // Either case drops the whole branch. Without clipping, children are still
                // searched when the point misses their parent, since they may stick out of it.
                if (element.Opacity <= 0f || (element.ClipsChildren && !isInside))
                {
                    continue;
                }

                if (isInside && TakesPointers(child))
                {
                    found.Add(child);
                }
            }

            AddHits(children[i], point, found);
        }
    }

    private static bool TakesPointers(SceneObject item)
    {
        IReadOnlyList<Component> components = item.Components;
        for (int i = 0; i < components.Count; i++)
        {
            // A slider that is only a display doesn't count as a control, but a graphic on the
            // same object can still make it a hit.
            if (components[i] is Graphic { IsHitTarget: true, IsRunning: true }
                or Control { IsRunning: true } and not Slider { IsDisplay: true })
            {
                return true;
            }
        }

        return false;
    }
}
