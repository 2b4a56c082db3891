/*
 * Checks a pressure plate that opens a gate: first that the gate stays open for as long as a
 * player or a crate weighs on the plate, then that a slow walker gets over the plate's edge.
 * Positions are set directly, and the simulation then runs until the doors or the walker have
 * responded.
 */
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
        // The sound is awaited first, then the sinking of the doors below -2.
        game.RunUntil(() => game.Scene.Audio.Voices.Any(static voice => voice.Clip.Name == "slide-open"));
        game.RunUntil(() => doors.Position.Y < -2f);
        game.Run(0.5);

        // A second one changes nothing.
        game["Crate"].Transform.Position = new(0f, 0.5f, 0.3f);
        game.Run(0.1);
        Assert.True(doors.Position.Y < -2f);
        // The player leaves while the crate stays, so the gate may not close for the first one to
        // go.
        player.Transform.Position = new(0f, 0f, -5f);
        game.Run(2);
        Assert.True(doors.Position.Y < -2f);
        // The crate is switched off where it lies instead of being moved away, and the plate must
        // notice that too.
        game["Crate"].SetActive(false);
        game.RunUntil(() => doors.Position.Y > 1.7f);
    }

    /// <summary>Slowly, as with a crate in the hands, and from a standstill right before it.</summary>
    [Theory]
    [InlineData(-0.97f)]
    [InlineData(-0.98f)]
    [InlineData(-1f)]
    public void ItsEdgeHoldsNobodyUp(float start)
    {
        using var slow = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "pressure-plate" },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
            """);
        slow.Run(0.3);
        playerController walker = slow.Get<playerController>("Game/Players/Player 1/Character");
        walker.setWalkSpeedValue(0.6f);
        walker.Transform.Position = new Vector3(0f, 0f, start);
        slow.Run(0.3);
        slow.Hold(1.5, KeyCode.W);
        // From -1 he has to gain more than half a metre at this low speed; stuck at the edge, he
        // would stay near his start.
        Assert.True(walker.Transform.Position.Z > -0.5f, $"held at {walker.Transform.Position}");
    }
}
