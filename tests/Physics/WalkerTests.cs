using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>A capsule as characters use it: it never turns, pulls itself down, and is given its velocity anew in each step.</summary>
public sealed class WalkerTests
{
    private static readonly SurfaceMaterial Gliding = new() { Friction = 0f };
    private static readonly SurfaceMaterial Standing = new() { Friction = 1f };

    private readonly TestGame game = new();

    private Scene Scene => game.Scene;

    /// <summary>The seams of meshes and boxes must not be felt.</summary>
    [Theory]
    [InlineData("mesh")]
    [InlineData("boxes")]
    [InlineData("uneven boxes")]
    [InlineData("thin boxes")]
    public void WalkingOverSeamsNeitherHopsNorCatches(string ground)
    {
        if (ground == "mesh")
        {
            Meshes.Grid(Scene.Create("Ground").Add<MeshCollider>(), 60, 0.7f);
        }

        for (int x = -15; ground != "mesh" && x < 15; x++)
        {
            for (int z = -3; z < 3; z++)
            {
                float height = ground == "thin boxes" ? 0.1f : 1f;
                float top = ground == "uneven boxes" ? (x + z) % 2 * 0.004f : 0f;
                Scene.Wall(new Vector3(x, top - (height * 0.5f), z), new Vector3(1f, height, 1f));
            }
        }

        for (int speed = 1; speed <= 9; speed += 4)
        {
            Rigidbody walker = Walker(new Vector3(-14f, 0f, 0.13f), new Vector3(speed, 0f, speed * 0.1f));
            game.Run(0.5);
            float highest = 0f, lowest = 1f, fastestRise = 0f;
            Vector3 from = walker.Transform.Position;
            int steps = (int)(100 / speed);
            for (int i = 0; i < steps; i++)
            {
                game.Frames(1);
                highest = MathF.Max(highest, walker.Transform.Position.Y);
                lowest = MathF.Min(lowest, walker.Transform.Position.Y);
                fastestRise = MathF.Max(fastestRise, walker.Velocity.Y);
            }

            float way = walker.Transform.Position.X - from.X;
            Assert.True(
                highest - lowest < 0.015f && fastestRise < 0.05f && way > speed * steps * 0.02f * 0.98f,
                $"{ground} at {speed} m/s: height {lowest}..{highest}, rise {fastestRise}, way {way} of {speed * steps * 0.02f}");
            walker.Object.DestroyNow();
        }
    }

    /// <summary>A capsule with its feet at the object, walking at this velocity until the test changes it.</summary>
    private Rigidbody Walker(Vector3 feet, Vector3 velocity)
    {
        SceneObject place = Scene.Create("Walker", feet);
        CapsuleCollider capsule = place.Add<CapsuleCollider>();
        (capsule.Height, capsule.Radius, capsule.Centre) = (1.8f, 0.3f, new Vector3(0f, 0.9f, 0f));
        Rigidbody body = place.Add<Rigidbody>();
        (body.UseGravity, body.Constraints) = (false, BodyConstraints.FreezeRotation);
        place.Add<Legs>().Velocity = velocity;
        return body;
    }

    private sealed class Legs : Component
    {
        public Vector3 Velocity { get; set; }

        protected internal override void OnStep()
        {
            Rigidbody body = Get<Rigidbody>()!;
            Get<CapsuleCollider>()!.Material = Velocity == Vector3.Zero ? Standing : Gliding;
            body.AddForce(new Vector3(0f, -9.81f * body.Mass, 0f));
            body.Velocity = Velocity with { Y = body.Velocity.Y };
        }
    }
}
