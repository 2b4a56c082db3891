/*
 * Sends a car and a ball flying across one room and checks how close to "Car Plate" they come
 * down. Both get their driver through setDriverExternally, without walking up or pressing a key,
 * and both flights are followed by two waits, one for the way out and one for coming down.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class JumpPlateTests
{
    [Theory]
    [InlineData(8f)]
    [InlineData(25f)]
    public void ACarLandsOnTheTargetHoweverFastItComes(float speed)
    {
        using var game = TestGame.Load("jump-platforms");
        game.Run(0.3);
        game.Get<IKDrivingSystem>("Car/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(0.5);
        Rigidbody car = game.Get<Rigidbody>("Car");
        car.Transform.Position = new Vector3(16f, 0.1f, -16f);
        // Set after the driver is in, so that the car arrives at exactly the speed of the case, 8
        // or 25 m/s along Z.
        car.Velocity = new Vector3(0f, 0f, speed);
        game.RunUntil(() => car.Transform.Position.Y > 2f, atMost: 3);
        // The car starts at 0.1 m, where this would hold at once, so it only means a landing after
        // the wait for 2 m.
        game.RunUntil(() => car.Transform.Position.Y < 0.4f, atMost: 5);
        Assert.InRange(Vector3.Distance(car.Transform.Position, game["Car Plate"].Transform.Position), 0f, 3f);
    }

    /// <summary>The air slows it down on its way.</summary>
    [Fact]
    public void ABallWithSomebodyInItLandsOnTheTargetToo()
    {
        using var game = TestGame.Load("jump-platforms");
        game.Run(0.3);
        Transform plate = game["Car Throw"].Transform;
        SceneObject ball = game.Scene.Copy(
            game.Scene.Templates.Find("ball")!, plate.Position + new Vector3(0f, 3f, 0f), Quaternion.Identity);
        ball.Get<vehicleHUDManager>()!.getIKDrivingSystem()!.setDriverExternally(game["Game/Players/Player 1/Character"]);
        // Dropping onto the first plate may already bring the ball low, so its height counts only
        // once it has crossed to positive Z.
        game.RunUntil(() => ball.Transform.Position.Z > 0f, atMost: 5);
        game.RunUntil(() => ball.Transform.Position.Y < 0.75f, atMost: 5);
        Assert.InRange(Vector3.Distance(ball.Transform.Position, game["Car Plate"].Transform.Position), 0f, 2.6f);
    }
}
