/*
 * Measures how many bytes a frame of a running fight allocates on the test's own thread, once the
 * copied guards have had six seconds to find the player.
 */
using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class FightCostTests
{
    /// <summary>What frames leave behind, the collector takes away in the middle of a shot. Only a new touch, way or sound may cost something.</summary>
    [Fact]
    public void AFightWithTenGuardsLeavesLittleForTheCollector()
    {
        using var game = TestGame.Load("stolen-light");
        game.Frames(2);
        SceneObject player = game["Game/Players/Player 1/Character"];
        player.Transform.Position = new Vector3(3f, 0.8f, -2f);
        player.Get<health>()!.invincible = true;
        SceneObject[] kinds = [game.Scene.Templates.Find("guard")!, game.Scene.Templates.Find("armed-guard")!];
        for (int i = 0; i < 8; i++)
        {
            // Two rows of four, the kinds by turns: index 5 is an armed guard at X -1 in the back
            // row, Z -10.5.
            game.Scene.Copy(kinds[i % 2], new Vector3(-3f + (i % 4 * 2f), 0.7f, i < 4 ? -8f : -10.5f), Quaternion.Identity);
        }

        game.Run(6);
        const int frames = 250;
        long before = GC.GetAllocatedBytesForCurrentThread();
        game.Frames(frames);
        Assert.InRange((GC.GetAllocatedBytesForCurrentThread() - before) / frames, 0, 4000);
        List<findObjectivesSystem> guards = [];
        game.Scene.FindAll(guards);
        // Without a fight the low figure would prove nothing, so eight must have spotted somebody.
        Assert.True(guards.Count(static guard => guard.onSpotted) >= 8, "nobody fights");
    }
}
