using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit;

namespace Tarnwick.Tests;

/// <summary>Keys, gamepads and touch buttons do what players bound to them.</summary>
public sealed class ActionTests
{
    [Theory]
    [InlineData(false, KeyCode.Space, true)]
    [InlineData(true, KeyCode.Gamepad1Button0, true)]
    [InlineData(true, KeyCode.Space, true)]
    [InlineData(true, KeyCode.Space, false)]
    public void Each_press_jumps_once(bool hasGamepad, KeyCode key, bool mixes)
    {
        using var game = TestGame.Load("actions");
        game.Get<inputManager>("Input Manager").allowKeyboardAndGamepad = mixes;
        if (hasGamepad)
        {
            game.Scene.Input.PlugGamepad(1, "Test pad");
        }

        game.Run(0.5);
        int jumps = 0;
        for (int press = 0; press < 2; press++)
        {
            // Held for longer than the jump lasts.
            game.Scene.Input.Press(key);
            jumps += CountJumps(game, 3);
            game.Scene.Input.Release(key);
            game.Run(0.2);
        }

        Assert.Equal(hasGamepad && key == KeyCode.Space && !mixes ? 0 : 2, jumps);
    }

    private static int CountJumps(TestGame game, double seconds)
    {
        int jumps = 0;
        Transform body = game["Player/Character"].Transform;
        bool isUp = false;
        for (double passed = 0; passed < seconds; passed += game.FrameLength)
        {
            game.Frames(1);
            jumps += body.Position.Y > 0.4f && !isUp ? 1 : 0;
            isUp = body.Position.Y > 0.4f || (isUp && body.Position.Y > 0.1f);
        }

        return jumps;
    }
}
