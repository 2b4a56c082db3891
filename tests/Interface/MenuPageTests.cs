using Tarnwick.Engine;

namespace Tarnwick.Tests;

public class MenuPageTests
{
    [Fact]
    public void TheExampleOfThePageIsAWorkingMenu()
    {
        using TestGame game = TestGame.FromText(DocsPage.Example("how-to-build-a-menu.md"));
        game.Frames(2);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));

        // The first key shows where the focus is; the menu's main button has it.
        foreach (KeyCode key in new[] { KeyCode.DownArrow, KeyCode.Return })
        {
            game.Scene.Input.Tap(key);
            game.Frames(2);
        }

        Assert.False(game["Pause menu"].IsActive);
    }
}
