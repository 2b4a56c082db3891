using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class MovesPageTests
{
    /// <summary>The lever puts on a jetpack that lifts, the plate throws onto the flag.</summary>
    [Fact]
    public void TheExampleOfThePageHasWhatItPromises()
    {
        using TestGame game = TestGame.FromPage("how-to-move-in-other-ways.md");
        game.Run(0.3);
        playerController player = game.Scene.Find<playerController>()!;
        game.Get<simpleEventSystem>("Lever").activateDevice();
        game.Hold(1.5, KeyCode.Space);
        Assert.True(player.usingJetpack && player.Transform.Position.Y > 0.5f);
        game.Get<simpleEventSystem>("Lever").activateDevice();
        player.Transform.Position = new Vector3(-8f, 0.1f, -2f);
        game.Run(3);
        Assert.InRange(Vector3.Distance(player.Transform.Position, game["Flag"].Transform.Position), 0f, 1f);
    }
}
