using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class LevelEndTests
{
    [Fact]
    public void WhoReachesTheGoalSeesTheLastPageAndPlaysAgain()
    {
        using var game = TestGame.Load("level-end");
        game.Run(0.5);
        game.Hold(3, KeyCode.W);
        game.RunUntil(() => game["End/Last Page"].IsActive);

        // Nobody keeps watch in this room, so the page doesn't praise anybody for it.
        Assert.False(game["End/Last Page/Panel/Sightings"].IsActive);
        Hand.Click(game, "End/Last Page/Panel/Again");
        game.Run(2);
        Assert.False(game["End/Last Page"].IsActive);
    }

    [Fact]
    public void AnEndWithoutAPageSaysSo()
    {
        using var game = TestGame.FromText("""{ "objects": [{ "name": "End", "levelEnd": {} }] }""");
        game.ExpectError("levelEnd has no page", () => game.Get<levelEnd>("End").finish());
    }
}
