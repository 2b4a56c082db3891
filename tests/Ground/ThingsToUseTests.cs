/*
 * Plays the level "things-to-use" with keys and moved characters, and reads the lamp, the sign and
 * the height of a jump from the running scene. Each test loads a game of its own, so no switched
 * lamp or plugged gamepad reaches the next; JumpHeight measures for the last one.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class ThingsToUseTests
{
    [Fact]
    public void ALeverWorksOnlyWithinReachAndInBothDirections()
    {
        using var game = TestGame.Load("things-to-use");
        game.Run(0.5);
        Light lamp = game.Get<Light>("lamp-post/Lamp");
        game.Tap(KeyCode.E);
        Assert.False(lamp.Enabled);
        game.Hold(1, KeyCode.W);
        game.Run(0.2);
        // The same key did nothing a moment ago: a second of walking forward is what has brought
        // the lever within reach.
        game.Tap(KeyCode.E);
        Assert.True(lamp.Enabled);
        game.Run(0.5);
        Assert.True(game["Lever/Hinge"].Transform.LocalEulerAngles.X is > 30f and < 50f);
        game.Tap(KeyCode.E);
        Assert.False(lamp.Enabled);
    }

    [Fact]
    public void ASignSpeaksOfTheDeviceInHand()
    {
        using var game = TestGame.Load("things-to-use");
        game.Run(0.2);
        Text key = game.Get<Text>("key-sign/Board/Row/Key/Name");
        Assert.Equal("E", key.Value);
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        game.Run(0.2);
        Assert.Equal("Y", key.Value);
    }

    [Fact]
    public void AJumpGoesHigherWhereEverythingWeighsLess()
    {
        using var game = TestGame.Load("things-to-use");
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        float normal = JumpHeight(game, player);
        player.Transform.Position = game["Ring"].Transform.Position;
        game.Run(0.5);
        Assert.True(JumpHeight(game, player) > normal * 2f);
        player.Transform.Position = new(0f, 0f, -5f);
        game.Run(0.5);
        Assert.Equal(normal, JumpHeight(game, player), 0.1f);
    }

    private static float JumpHeight(TestGame game, playerController player)
    {
        // Half a second to land: a start read in the air would make the jump look lower than it
        // is.
        game.Run(0.5);
        float start = player.Transform.Position.Y, highest = start;
        game.Tap(KeyCode.Space);
        // The highest frame counts, so it doesn't matter if he lands before the 150 are over.
        for (int i = 0; i < 150; i++)
        {
            game.Frames(1);
            highest = MathF.Max(highest, player.Transform.Position.Y);
        }

        return highest - start;
    }
}
