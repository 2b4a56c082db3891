using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class FightCostTests
{
    /// <summary>
    /// What frames leave behind, the collector takes away in the middle of a shot. Only a new touch, way or sound may cost something.
    /// </summary>
    [Fact]
    public void AFightWithTenGuardsLeavesLittleForTheCollector()
    {
        using var game = TestGame.Load("guard");
        game.Frames(2);
        SceneObject player = game["Game/Players/Player 1/Character"];
        player.Get<health>()!.invincible = true;
        SceneObject[] kinds = [game.Scene.Templates.Find("guard")!, game.Scene.Templates.Find("armed-guard")!];
        for (int i = 0; i < 10; i++)
        {
            SceneObject guard = game.Scene.Copy(
                kinds[i % 2], new Vector3((i % 5 * 2f) - 4f, 0.05f, i < 5 ? -8f : -6f), Rotation.Euler(0f, 180f, 0f));
            guard.Get<health>()!.invincible = true;
        }

        game.Run(6);
        const int frames = 250;
        long before = GC.GetAllocatedBytesForCurrentThread();
        game.Frames(frames);
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / frames, 0, 2000);
        List<findObjectivesSystem> guards = [];
        game.Scene.FindAll(guards);
        Assert.InRange(guards.Count(static guard => guard.onSpotted), 5, 11);
    }
}
