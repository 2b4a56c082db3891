using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What a pointer meets in the world, where no element of the interface is in the way.</summary>
internal sealed class WorldHit(Scene scene)
{
    private readonly List<RayHit> hits = [];

    /// <summary>
    /// The nearest collider that hears pointers, itself or an object above it. Walls hide others; triggers don't, nor do loose bodies:
    /// whoever stands at a panel would otherwise be in the way of the own hand.
    /// </summary>
    public SceneObject? Find(Vector2 pixel)
    {
        if (scene.Rendering.CameraAt(pixel, scene.Screen.Size) is not { } camera)
        {
            return null;
        }

        Ray ray = camera.RayThrough(pixel);
        scene.Physics.RayCastAll(ray.Origin, ray.Direction, hits, layers: camera.Layers);
        SceneObject? nearest = null;
        float distance = float.PositiveInfinity;
        foreach (RayHit hit in hits)
        {
            if (hit.Distance < distance && (hit.Collider.IsFirm || Pointers.Listener(hit.Object) != null))
            {
                (nearest, distance) = (hit.Object, hit.Distance);
            }
        }

        hits.Clear();
        return nearest;
    }
}
