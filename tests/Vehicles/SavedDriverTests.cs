using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A level that changes, or comes back from a saved game, while somebody drives in it.</summary>
public sealed class SavedDriverTests
{
    [Theory]
    [InlineData("saved game")]
    [InlineData("other level")]
    public void WhoDroveWalksAgain(string how)
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        SceneObject player = game["Game/Players/Player 1/Character"];
        player.Transform.Position = game["Buggy"].Transform.ToWorldPoint(new Vector3(-1.8f, 0.3f, 0f));
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.Equal(player, game.Get<vehicleHUDManager>("Buggy").getCurrentDriver());
        game.Hold(1, KeyCode.W);
        Vector3 place = player.Transform.Position;
        if (how == "saved game")
        {
            saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
            menu.saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: true);
            menu.reloadLastCheckpoint();
        }
        else
        {
            game.Scene.LoadLevel("save-station");
        }

        game.Run(1);
        player = game["Game/Players/Player 1/Character"];
        Assert.False(player.Get<playerController>()!.isPlayerDriving());
        if (how == "saved game")
        {
            Assert.InRange(Vector3.Distance(place, player.Transform.Position), 0f, 4f);
        }

        Vector3 before = player.Transform.Position;
        game.Hold(1, KeyCode.W);
        Assert.True(Vector3.Distance(before, player.Transform.Position) > 0.8f, "The player can't walk.");
        Assert.InRange(Vector3.Distance(game.Scene.Rendering.MainCamera!.Transform.Position, player.Transform.Position + Vector3.UnitY), 0.3f, 5f);
    }
}
