using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>Crates with a gravity of their own.</summary>
internal static class Crates
{
    public static Vector3 Axis(int number) => number switch { 0 => Vector3.UnitX, 1 => Vector3.UnitY, _ => Vector3.UnitZ };

    /// <summary>Two hundred of them, on a grid beside the plane x = 0, each with a little push of its own.</summary>
    public static void Spread(Scene scene, Vector3 gravity)
    {
        for (int i = 0; i < 200; i++)
        {
            SceneObject crate = scene.Create("crate", new Vector3(-1f - (i / 100 * 2f), ((i % 10) * 2f) - 9f, ((i / 10 % 10) * 2f) - 9f));
            crate.Add<BoxCollider>();
            Rigidbody body = crate.Add<Rigidbody>();
            body.OwnGravity = gravity;
            body.Velocity = new Vector3(0f, MathF.Sin(i), MathF.Cos(i));
        }
    }
}
