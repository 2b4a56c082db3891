using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

public sealed class FrameRateTests
{
    /// <summary>Much in the game moves by a fixed amount each frame, so a quicker display must not make a quicker game.</summary>
    [Theory]
    [InlineData(-1, true, 144, 60)]
    [InlineData(30, true, 144, 30)]
    [InlineData(144, true, 75, 75)]
    [InlineData(120, false, 60, 120)]
    [InlineData(-1, false, 60, double.PositiveInfinity)]
    public void TheGameSetsThePaceNotTheDisplay(int target, bool verticalSync, int refreshRate, double rate)
    {
        using var game = new TestGame();
        game.Scene.Time.TargetFrameRate = target;
        game.Scene.Time.VerticalSync = verticalSync;
        Assert.Equal(rate, 1.0 / GameWindow.FrameLength(game.Scene.Time, refreshRate), 1e-6);
    }
}
