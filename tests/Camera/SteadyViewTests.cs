using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit;

namespace Tarnwick.Tests;

/// <summary>A camera that nobody notices: the picture never jumps, whatever the frame rate and whatever the character walks over.</summary>
public sealed class SteadyViewTests
{
    /// <summary>The stairs down are the hard part: they rise between the character and the camera.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(60)]
    [InlineData(144)]
    public void Runs_up_and_down_stairs_without_a_jerk(int framesPerSecond)
    {
        using TestGame game = TestGame.Load("on-foot");
        game.FrameLength = 1.0 / framesPerSecond;
        Transform view = game.Scene.Find<playerCamera>()!.mainCamera!.Transform;
        Transform player = game.Scene.Find<playerController>()!.Transform;
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1.5);
        Vector3 place = view.Position;
        Vector3? speed = null;
        while (player.Position.Z < 12f)
        {
            game.Frames(1);
            Vector3 now = (view.Position - place) * framesPerSecond;
            Assert.True((now - (speed ?? now)).Length() < 2.5f, $"from {speed} to {now} m/s when the character is at {player.Position}");
            (place, speed) = (view.Position, now);
        }
    }
}
