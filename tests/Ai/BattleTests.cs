namespace Tarnwick.Tests;

[Trait("Length", "Long")]
public class BattleTests
{
    /// <summary>They find each other through the only passage, fall, return, and nobody is left standing at a wall.</summary>
    [Theory]
    [InlineData("guard", 60, 30)]
    [InlineData("armed-guard", 40, 15)]
    public void TenFightTenAndNobodyGetsStuck(string template, int seconds, int fewestDeaths)
    {
        using TestGame game = TestGame.Load("arena");
        game.Frames(1);
        var battle = new Battle(game.Scene, oneSide: 10, template);
        game.Run(seconds);
        Assert.InRange(battle.Deaths, fewestDeaths, 200);
        Assert.InRange(battle.LongestStandstill, 0f, 8f);
    }
}
