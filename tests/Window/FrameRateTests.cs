using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

public sealed class FrameRateTests
{
    /// <summary>Whatever doesn't wait for the display is held back, so that no processor works for pictures that nobody sees.</summary>
    [Theory]
    [InlineData(-1, true, 144, true, 145)]
    [InlineData(-1, true, 59, true, 60)]
    [InlineData(-1, true, 0, true, 60)]
    [InlineData(-1, true, 144, false, 60)]
    [InlineData(-1, false, 75, true, 76)]
    [InlineData(30, true, 144, true, 30)]
    [InlineData(144, true, 75, true, 76)]
    [InlineData(120, false, 60, true, 120)]
    public void TheDisplaySetsThePaceUnlessTheLevelDoes(int target, bool verticalSync, int refreshRate, bool hasCard, double rate)
    {
        using var game = new TestGame();
        game.Scene.Time.TargetFrameRate = target;
        game.Scene.Time.VerticalSync = verticalSync;
        Assert.Equal(rate, 1.0 / GameWindow.FrameLength(game.Scene.Time, refreshRate, hasCard), 1e-6);
    }
}
