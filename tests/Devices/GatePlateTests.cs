using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class GatePlateTests
{
    [Fact]
    public void TheGateStandsOpenWhileSomethingLiesOnThePlate()
    {
        using var game = TestGame.Load("gate-plate");
        Transform doors = game["Gate/Doors"].Transform;
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        player.Transform.Position = new(0f, 0f, 0f);
        game.RunUntil(() => doors.Position.Y < -2f);
        game.Run(0.5);

        // A second one changes nothing.
        game["Crate"].Transform.Position = new(0f, 0.5f, 0.3f);
        game.Run(0.1);
        Assert.True(doors.Position.Y < -2f);
        player.Transform.Position = new(0f, 0f, -5f);
        game.Run(2);
        Assert.True(doors.Position.Y < -2f);
        game["Crate"].SetActive(false);
        game.RunUntil(() => doors.Position.Y > 1.7f);
    }
}
