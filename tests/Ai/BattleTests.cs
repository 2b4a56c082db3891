namespace Tarnwick.Tests;

public class BattleTests
{
    /// <summary>They find each other through the only passage, fall, return, and nobody is left standing at a wall.</summary>
    [Fact]
    public void TenFightTenAndNobodyGetsStuck()
    {
        using TestGame game = TestGame.Load("arena");
        game.Frames(1);
        var battle = new Battle(game.Scene, oneSide: 10);
        game.Run(60);
        Assert.InRange(battle.Deaths, 30, 200);
        Assert.InRange(battle.LongestStandstill, 0f, 8f);
    }
}
