using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public class ObstacleTests
{
    /// <summary>The mesh doesn't know the crate; the guard passes beside it without touching it and reaches his goal.</summary>
    [Fact]
    public void HeSteersRoundWhatCanBePushed()
    {
        using TestGame game = TestGame.Load("obstacles");
        game.Get<findObjectivesSystem>("Guard").Enabled = false;
        AINavMesh guard = game.Get<AINavMesh>("Guard");
        guard.setOnGroundState(true);
        guard.setTarget(game.Scene.Create("Goal", new Vector3(0f, 0f, -8f)).Transform);
        game.Run(0.5);
        Transform crate = game["Crate"].Transform;
        Vector3 start = crate.Position;
        game.RunUntil(() => !guard.followingTarget, atMost: 12);
        Assert.True(Vector3.Distance(start, crate.Position) < 0.01f, $"{crate.Position}");
        Assert.InRange(guard.Transform.Position.X, -1f, 1f);
    }
}
