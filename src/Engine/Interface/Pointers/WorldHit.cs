using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>What a pointer meets in the world, where no element of the interface is in the way.</summary>
internal sealed class WorldHit(Scene scene)
{
    private readonly List<RayHit> hits = [];

    /// <summary>The nearest collider that hears pointers, itself or an object above it. What is solid hides others, triggers don't.</summary>
    public SceneObject? Find(Vector2 pixel)
    {
        if (CameraAt(pixel) is not { } camera)
        {
            return null;
        }

        Ray ray = camera.RayThrough(pixel);
        scene.Physics.RayCastAll(ray.Origin, ray.Direction, hits, layers: camera.Layers);
        SceneObject? nearest = null;
        float distance = float.PositiveInfinity;
        foreach (RayHit hit in hits)
        {
            if (hit.Distance < distance && (!hit.Collider.IsTrigger || Pointers.Listener(hit.Object) != null))
            {
                (nearest, distance) = (hit.Object, hit.Distance);
            }
        }

        return nearest;
    }

    /// <summary>Of the cameras that draw there on the screen, the one that draws last.</summary>
    private Camera? CameraAt(Vector2 pixel)
    {
        Camera? front = null;
        for (int i = 0; i < scene.Rendering.Cameras.Count; i++)
        {
            Camera camera = scene.Rendering.Cameras[i];
            if (camera.Target == null && camera.Background != CameraBackground.Picture && (front == null || camera.DrawOrder >= front.DrawOrder)
                && camera.Viewport.Contains(pixel / scene.Screen.Size))
            {
                front = camera;
            }
        }

        return front;
    }
}
