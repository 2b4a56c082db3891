/*
 * Checks how bodies fall when down is not the same for everything. Each test sets up a scene, runs
 * the game for a set time and compares places and speeds with plain free fall. A body follows its
 * own gravity when it has one and the scene's when that is null, so the tests switch between the
 * two, on resting bodies as well.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class GravityTests
{
    private readonly TestGame game = new();

    private Scene Scene => game.Scene;

    [Fact]
    public void ACrateFallsOntoItsWallAndSleepsThere()
    {
        // The near face is at 5 - 0.5 = 4.5, so a crate 1 m wide rests with its centre at 4.
        Scene.Wall(new Vector3(5f, 0f, 0f), new Vector3(1f, 20f, 20f));
        Rigidbody crate = Scene.Crate(Vector3.Zero);
        crate.OwnGravity = new Vector3(9.81f, 0f, 0f);
        Rigidbody other = Scene.Crate(new Vector3(0f, 3f, 0f));
        game.Run(0.5);
        Assert.Equal(9.81f * 0.5f, crate.Velocity.X, 0.1f);
        Assert.True(other.Transform.Position.Y < 2f);
        game.Run(4);
        Assert.Equal(4f, crate.Transform.Position.X, 0.02f);
        Assert.Equal(0f, crate.Transform.Position.Y, 0.02f);
        Assert.False(crate.Sim!.Inner.IsActive);
    }

    /// <summary>What slept must notice each change of its weight, and a slow drift never counts as rest.</summary>
    [Fact]
    public void ASleeperWakesWhenDownIsElsewhere()
    {
        Scene.Floor();
        Rigidbody crate = Scene.Crate(new Vector3(0f, 0.5f, 0f));
        game.Run(3);
        // Zero is a gravity of its own, unlike null, so the crate floats: 0.03 m/s for 20 s makes
        // 0.6 m.
        crate.OwnGravity = Vector3.Zero;
        crate.AddForce(new Vector3(0f, 0.03f, 0f), ForceMode.VelocityChange);
        game.Run(20);
        Assert.Equal(0.5f + (20f * 0.03f), crate.Transform.Position.Y, 0.05f);
        crate.OwnGravity = null;
        game.Run(3);
        Assert.Equal(0.5f, crate.Transform.Position.Y, 0.02f);
        // The crate rests again and must wake: half of 2 m/s² over 1 s lifts it by 1 m.
        Scene.Physics.Gravity = new Vector3(0f, 2f, 0f);
        game.Run(1);
        Assert.Equal(1.5f, crate.Transform.Position.Y, 0.1f);
    }

    [Fact]
    public void UpIsAskedOfWhatCarriesAThing()
    {
        SceneObject player = Scene.Create("Player"), hand = Scene.Create("Hand", player.Transform), lamp = Scene.Create("Lamp");
        Rigidbody body = player.Add<Rigidbody>(), shell = lamp.Add<Rigidbody>();
        game.Run(0.1);
        Scene.Physics.Gravity = new Vector3(0f, 0f, -5f);
        Assert.Equal(Vector3.UnitZ, Scene.Physics.UpOf(hand));
        body.OwnGravity = new Vector3(-3f, 0f, 0f);
        Assert.Equal(Vector3.UnitX, Scene.Physics.UpOf(hand));
        shell.FallLike(hand);
        Assert.Equal(Vector3.UnitX, shell.Up);
        // Zero gravity has no direction, so up stays what the scene's last one gave, Z, and not
        // the body's former X.
        Scene.Physics.Gravity = Vector3.Zero;
        body.OwnGravity = null;
        Assert.Equal(Vector3.UnitZ, Scene.Physics.UpOf(hand));
    }

    /// <summary>Players keep their own height; on walls, too, others must stop them.</summary>
    [Theory]
    [InlineData(0f, 0f)]
    [InlineData(0f, 90f)]
    [InlineData(90f, 0f)]
    public void WhoeverStandsFirmIsStoppedByWallsWhicheverWayIsUp(float pitch, float roll)
    {
        Quaternion turn = Rotation.Euler(pitch, 0f, roll);
        Scene.Wall(turn.Rotate(new Vector3(0f, 0f, 2f)), Vector3.One).Size = new Vector3(1f);
        Rigidbody body = Scene.Crate(Vector3.Zero);
        body.Transform.Rotation = turn;
        body.UseGravity = false;
        body.Constraints = BodyConstraints.FreezeRotation;
        body.StandsFirm = true;
        // Setting the speed anew keeps it pressing; unstopped it would go 6 m instead of 1.
        StepActor.On(Scene, () => body.Velocity = turn.Rotate(new Vector3(0f, 0f, 3f)));
        game.Run(2);
        Assert.Equal(1f, turn.Inverse().Rotate(body.Transform.Position).Z, 0.05f);
    }
}
