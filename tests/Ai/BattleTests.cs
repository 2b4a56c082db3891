namespace Tarnwick.Tests;

[Trait("Length", "Long")]
public class BattleTests
{
    /// <summary>They find each other through the only passage, fall, return, and nobody is left standing at a wall.</summary>
    /// <remarks>
    /// Hits tell how they fight; of the shots from afar, a third goes past. How many shots a death takes is luck: a head counts more than a
    /// leg.
    /// </remarks>
    [Theory]
    [InlineData("guard", 60, 150, 30)]
    [InlineData("armed-guard", 40, 140, 7)]
    public void TenFightTenAndNobodyGetsStuck(string template, int seconds, int fewestHits, int fewestDeaths)
    {
        using TestGame game = TestGame.Load("arena");
        game.Frames(1);
        var battle = new Battle(game.Scene, oneSide: 10, template);
        game.Run(seconds);
        Assert.InRange(battle.Hits, fewestHits, 2000);
        Assert.InRange(battle.Deaths, fewestDeaths, 200);
        Assert.InRange(battle.LongestStandstill, 0f, 8f);
    }
}
