using Tarnwick.Engine;

namespace Tarnwick.Tests;

public class MenuPageTests
{
    /// <summary>
    /// Arrows go on from the main button, Return means it at once, and Space may come from somebody who still jumps.
    /// </summary>
    [Theory]
    [InlineData(true, KeyCode.DownArrow, KeyCode.UpArrow, KeyCode.Return)]
    [InlineData(true, KeyCode.Return)]
    [InlineData(false, KeyCode.Space, KeyCode.Space)]
    public void TheExampleOfThePageIsAWorkingMenu(bool closes, params KeyCode[] keys)
    {
        using TestGame game = TestGame.FromText(DocsPage.Example("how-to-build-a-menu.md"));
        game.Frames(2);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
        foreach (KeyCode key in keys)
        {
            game.Scene.Input.Tap(key);
            game.Frames(2);
        }

        Assert.Equal(!closes, game["Pause menu"].IsActive);
    }
}
