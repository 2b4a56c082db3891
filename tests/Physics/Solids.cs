using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Short ways to make things that touch.</summary>
internal static class Solids
{
    /// <summary>A collider without a body: floors and walls.</summary>
    public static BoxCollider Wall(this Scene scene, Vector3 position, Vector3 size, string name = "Wall")
    {
        BoxCollider box = scene.Create(name, position).Add<BoxCollider>();
        box.Size = size;
        return box;
    }

    /// <summary>A floor whose top is at height 0.</summary>
    public static BoxCollider Floor(this Scene scene) => scene.Wall(new Vector3(0f, -0.5f, 0f), new Vector3(100f, 1f, 100f), "Floor");

    public static Rigidbody Crate(this Scene scene, Vector3 position, float size = 1f, string name = "Crate")
    {
        SceneObject place = scene.Create(name, position);
        place.Add<BoxCollider>().Size = new Vector3(size);
        return place.Add<Rigidbody>();
    }

    public static Rigidbody Ball(this Scene scene, Vector3 position, float radius = 0.5f, string name = "Ball")
    {
        SceneObject place = scene.Create(name, position);
        place.Add<SphereCollider>().Radius = radius;
        return place.Add<Rigidbody>();
    }

    /// <summary>A trigger without a body.</summary>
    public static BoxCollider Zone(this Scene scene, Vector3 position, Vector3 size, string name = "Zone")
    {
        BoxCollider zone = scene.Wall(position, size, name);
        zone.IsTrigger = true;
        return zone;
    }
}
