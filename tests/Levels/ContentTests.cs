using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>The game's own levels and templates.</summary>
public sealed class ContentTests
{
    public static TheoryData<string> Levels => [.. ContentCheck.Levels(new Scene())];

    [Fact]
    public void AllFilesAreFreeOfMistakes()
    {
        using var game = new TestGame();
        Assert.Empty(ContentCheck.Run(game.Scene));
    }

    [Theory]
    [MemberData(nameof(Levels))]
    public void EveryLevelRunsWithoutAnError(string level)
    {
        using var game = TestGame.Load(level);
        game.Run(1);
        Assert.Equal(level, game.Scene.ActiveLevel);
    }
}
