/*
 * Loads the example scene from a help page and plays it as a reader would, once as each of two
 * players. The chosen player pulls the lever, rises with the jetpack, and is then put on the plate
 * that throws him to the flag.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class MovesPageTests
{
    /// <summary>The lever puts a jetpack that lifts on whoever pulls it, the plate throws onto the flag.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void TheExampleOfThePageHasWhatItPromises(int who)
    {
        using TestGame game = TestGame.FromPage("how-to-move-in-other-ways.md");
        Party.Invite(game);
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.3);
        playerController player = game.Get<playerController>($"Game/Players/Player {who}/Character");
        // With players 1 and 2, 3 - who is always the other one.
        playerController friend = game.Get<playerController>($"Game/Players/Player {3 - who}/Character");
        (KeyCode use, KeyCode rise) = who == 1
            ? (KeyCode.E, KeyCode.Space)
            : (InputState.GamepadButton(1, 3), InputState.GamepadButton(1, 0));
        player.Transform.Position = game["Lever"].Transform.Position - new Vector3(0f, 0f, 0.8f);
        game.Run(0.3);
        game.Tap(use);
        game.Run(0.5);
        game.Hold(1.5, rise);
        // The friend is checked too, as the lever must equip the one who pulled it and not simply
        // the first player.
        Assert.Equal((true, false), (player.usingJetpack, friend.usingJetpack));
        Assert.True(player.Transform.Position.Y > 0.5f);
        // Switched off before he is put on the plate, so that the throw alone decides where he
        // lands.
        player.Get<jetpackSystem>()!.enableOrDisableJetpack(false);
        player.Transform.Position = new Vector3(-8f, 0.1f, -2f);
        game.Run(3);
        Assert.InRange(Vector3.Distance(player.Transform.Position, game["Flag"].Transform.Position), 0f, 1f);
    }
}
