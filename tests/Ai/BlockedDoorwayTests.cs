/*
 * Walks a guard through every usable doorway of a level with a crate, a barrel or a corpse lying
 * in it. The level's own characters are removed first, then each gate is tried alone: find a short
 * path through it, place guard and obstacle, let things settle, and give the guard a goal at the
 * far end. Failures are gathered and reported together at the end.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A player leaves something in every doorway of a chapter; whoever is after him comes all the same.</summary>
public class BlockedDoorwayTests
{
    [Theory]
    [InlineData("old-station", "crate")]
    [InlineData("old-station", "explosive-barrel")]
    [InlineData("old-station", "corpse")]
    [InlineData("the-lake", "crate")]
    [InlineData("the-lake", "explosive-barrel")]
    [InlineData("the-lake", "corpse")]
    public void GuardsComeThroughAllTheSame(string level, string left)
    {
        using TestGame game = TestGame.Load(level);
        game.Run(1);
        List<NavigationGate> doorways = [];
        game.Scene.FindAll(doorways);
        List<findObjectivesSystem> others = [];
        game.Scene.FindAll(others);
        others.ForEach(static other => other.Object.DestroyNow());
        List<string> stranded = [];
        var path = new NavigationPath();
        int tried = 0;
        foreach (NavigationGate doorway in doorways)
        {
            Transform door = doorway.Transform;
            Vector3 from = door.Position - (door.Forward * 2.5f), to = door.Position + (door.Forward * 2.5f);
            // The ends are 5 apart in a straight line. A path of over 7 leads round some other
            // way, and would say nothing about this doorway.
            if (doorway.IsClosed || !game.Scene.Navigation.FindPath(from, to, path) || path.Status != PathStatus.Complete || path.LengthFrom(from, 0) > 7f)
            {
                continue;
            }

            tried++;
            SceneObject guard = game.Scene.Copy(game.Scene.Templates.Find("guard")!, path.Corners[0], Rotation.Look(to - from, Vector3.UnitY));
            // Without his own decisions, the guard goes just where the test sends him.
            guard.Get<findObjectivesSystem>()!.Enabled = false;
            SceneObject thing = game.Scene.Copy(game.Scene.Templates.Find(left == "corpse" ? "guard" : left)!, door.Position + (Vector3.UnitY * 0.1f), Quaternion.Identity);
            if (left == "corpse")
            {
                // The corpse is a second guard, killed where he stands in the doorway.
                thing.Get<health>()!.killByButton();
            }

            game.Run(2);
            Transform goal = game.Scene.Create("Goal", path.Corners[^1]).Transform;
            AINavMesh legs = guard.Get<AINavMesh>()!;
            legs.setOnGroundState(true);
            legs.setTarget(goal);
            // He has 15 seconds, looked at once a second, to come within 1.3 of the goal.
            for (int i = 0; i < 15 && Vector3.Distance(guard.Transform.Position, goal.Position) > 1.3f; i++)
            {
                game.Run(1);
            }

            if (Vector3.Distance(guard.Transform.Position, goal.Position) > 1.3f)
            {
                stranded.Add($"{door.Object.Path} {guard.Transform.Position} -> {goal.Position}, thing {thing.Transform.Position}");
            }

            // Both must go before the next doorway, or they could stand in the way there.
            guard.DestroyNow();
            thing.DestroyNow();
        }

        // If each doorway were skipped, the list of the stranded would be empty and prove nothing.
        Assert.True(tried > 0);
        Assert.True(stranded.Count == 0, $"{stranded.Count} of {tried}:\n{string.Join("\n", stranded)}");
    }
}
