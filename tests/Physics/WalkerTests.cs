/*
 * Checks that a walking capsule keeps an even pace and height, stands still on slopes, stops at
 * walls, pushes crates and rides a lift. Walker builds the capsule, its body and its Legs; from
 * then on Legs sets friction and velocity in each step, so a test steers through Legs.Velocity,
 * not the body's. With a StepHeight above 0, Legs puts the feet on the ground it feels; otherwise
 * it adds its own gravity and leaves the height to contacts. Expected distances count 0.02 s for a
 * frame.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>A capsule as characters use it: it never turns, pulls itself down, and is given its velocity anew in each step.</summary>
public sealed class WalkerTests
{
    /// <summary>
    /// Without friction the ground can't brake a walker whose velocity is set anew; friction is for
    /// standing, where it has to hold on a slope.
    /// </summary>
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
                // The remainder keeps the sign of the sum: 5 gives a top of 0.004, -5 one of
                // -0.004, and even sums give 0. The whole span of 0.008 stays below the limit of
                // 0.015 in the assert.
                float top = ground == "uneven boxes" ? (x + z) % 2 * 0.004f : 0f;
                Scene.Wall(new Vector3(x, top - (height * 0.5f), z), new Vector3(1f, height, 1f));
            }
        }

        for (int speed = 1; speed <= 9; speed += 4)
        {
            Rigidbody walker = Walker(new Vector3(-14f, 0f, 0.13f), new Vector3(speed, 0f, speed * 0.1f));
            game.Run(0.5);
            // The highest starts at the ground's height, so sinking in by 0.015 fails just as a
            // hop does. The lowest starts far above what is expected, and the first frame replaces
            // it.
            float highest = 0f, lowest = 1f, fastestRise = 0f;
            Vector3 from = walker.Transform.Position;
            // Whole numbers are divided: speeds 1, 5 and 9 give 100, 20 and 11 steps, about 2 m of
            // way each.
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
            // The next walker starts from the same place, so this one has to be gone at once.
            walker.Object.DestroyNow();
        }
    }

    [Theory]
    [InlineData(10f, true)]
    [InlineData(10f, false)]
    [InlineData(40f, true)]
    [InlineData(40f, false)]
    public void StandingOnASlopeDoesNotCreep(float angle, bool isMesh)
    {
        SceneObject slope = Scene.Create("Slope");
        if (isMesh)
        {
            Meshes.Grid(slope.Add<MeshCollider>(), 10, 1f);
        }
        else
        {
            // The box is moved down by half its height, so its top goes through the origin that
            // the slope turns about, and the walker lands there at either angle.
            BoxCollider box = slope.Add<BoxCollider>();
            (box.Size, box.Centre) = (new Vector3(10f, 1f, 10f), new Vector3(0f, -0.5f, 0f));
        }

        slope.Transform.EulerAngles = new Vector3(angle, 0f, 0f);
        Rigidbody walker = Walker(new Vector3(0f, 0.2f, 0f), Vector3.Zero);
        game.Run(2);
        Vector3 place = walker.Transform.Position;
        // Legs sets the sideways velocity to 0 in each step, so what could add up over these 500
        // steps is a tiny slip in each.
        game.Run(10);
        Assert.Equal(0f, Vector3.Distance(place, walker.Transform.Position), 0.002f);
    }

    [Fact]
    public void WallsStopAWalker()
    {
        Scene.Floor();
        Scene.Wall(new Vector3(5f, 1f, 0f), new Vector3(0.05f, 2f, 20f));
        MeshCollider mesh = Scene.Create("Mesh").Add<MeshCollider>();
        Meshes.Grid(mesh, 20, 1f);
        mesh.Transform.SetPose(new Vector3(0f, 5f, 5f), Rotation.Euler(-90f, 0f, 0f));
        // At 40 m/s a step is 0.8 m long, far more than the 0.05 m of the wall, which could be
        // jumped over.
        foreach (float speed in new[] { 3f, 12f, 40f })
        {
            Rigidbody walker = Walker(Vector3.Zero, new Vector3(speed, 0f, speed * 0.7f));
            game.Run(3);
            // The wall's face is at 5 - 0.025 and the radius is 0.3, which leaves 4.675; the mesh
            // has no thickness, which leaves 4.7.
            Assert.Equal(4.675f, walker.Transform.Position.X, 0.02f);
            Assert.Equal(4.7f, walker.Transform.Position.Z, 0.02f);
            Assert.Equal(0f, walker.Transform.Position.Y, 0.02f);
            walker.Object.DestroyNow();
        }
    }

    /// <summary>Hills have faces that one can just walk up, and others beside them that one can't.</summary>
    [Fact]
    public void WhoPushesAgainstAHillsideGoesOnAlongIt()
    {
        // A rise of 1.04 is about 46 degrees, close to the StepSlope of 47. The waves change it by
        // up to 0.28 along Z, so the function is steeper in some places and flatter in others.
        static float Height(float x, float z) => (z * 1.04f) + (0.04f * MathF.Sin(x * 5f) * MathF.Cos(z * 7f));
        Meshes.Grid(Scene.Create("Hillside").Add<MeshCollider>(), 60, 0.5f, Height);
        Rigidbody walker = Walker(new Vector3(-12f, 0f, 0f), new Vector3(2f, 0f, 2f));
        CapsuleCollider capsule = walker.Object.Get<CapsuleCollider>()!;
        (capsule.StepHeight, capsule.StepSlope) = (0.3f, 47f);
        float slowest = 1f;
        // Each round compares X with its value half a second before; unhindered, that is 1 m. The
        // time limit ends the loop for a walker that is stuck.
        for (float before = -12f; walker.Transform.Position.X < 12f && game.Passed < 30; before = walker.Transform.Position.X)
        {
            game.Run(0.5);
            slowest = MathF.Min(slowest, walker.Transform.Position.X - before);
        }

        Assert.True(slowest > 0.5f, $"held up at {walker.Transform.Position}: {slowest} m in half a second");
    }

    [Fact]
    public void AWalkerPushesCratesAndRidesALift()
    {
        Transform lift = Scene.Wall(new Vector3(0f, -0.5f, 0f), new Vector3(20f, 1f, 20f), "Lift").Transform;
        Rigidbody crate = Scene.Crate(new Vector3(2f, 0.5f, 0f));
        crate.Mass = 5f;
        Rigidbody walker = Walker(Vector3.Zero, new Vector3(2f, 0f, 0f));
        walker.Mass = 50f;
        game.Run(3);
        // Still in touch after pushing: the radius of 0.3 and half the crate.
        Assert.Equal(0.8f, crate.Transform.Position.X - walker.Transform.Position.X, 0.05f);
        Assert.InRange(crate.Transform.Position.X, 4f, 7f);
        walker.Object.Get<Legs>()!.Velocity = Vector3.Zero;
        walker.Transform.Parent = lift;
        for (int i = 0; i < 200; i++)
        {
            lift.Position += new Vector3(0f, 0.05f, 0.02f);
            game.Frames(1);
            // The lift's origin is 0.5 below its top, so feet on the lift have a local height of
            // 0.5.
            Assert.InRange(walker.Transform.LocalPosition.Y, 0.48f, 0.52f);
        }

        Assert.Equal(0f, walker.Transform.LocalPosition.Z, 0.02f);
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
            CapsuleCollider capsule = Get<CapsuleCollider>()!;
            // Chosen in each step, so a test that sets Velocity to zero also gives the walker its
            // grip.
            capsule.Material = Velocity == Vector3.Zero ? Standing : Gliding;
            // The search starts 1 m above the feet, so ground that rises in front of them is found
            // too. If nothing is felt, the walker falls by the code below.
            if (capsule.StepHeight > 0f && Physics.Feel(capsule, Transform.Position + Vector3.UnitY, -Vector3.UnitY, out RayHit ground, 3f))
            {
                // Such feet don't touch the ground: they follow it.
                Transform.Position = ground.Point;
                // The whole velocity is replaced, height included, so no speed of falling can
                // gather.
                body.Velocity = Velocity;
                return;
            }

            // Times the mass, so that light and heavy walkers fall alike. Walker switches
            // UseGravity off, or this would pull twice.
            body.AddForce(new Vector3(0f, -9.81f * body.Mass, 0f));
            // Y stays with the simulation; setting it too would wipe out the fall in each step.
            body.Velocity = Velocity with { Y = body.Velocity.Y };
        }
    }
}
