/*
 * Puts obstacles in the way of guards and checks that they still arrive. One test fills doorways
 * and sets a guard on a player behind them; the other, through Leave, blocks the middle of random
 * paths and only has the guard walk. Both first note where the level's own guards stand, then
 * destroy them, so the places serve as starting points and nobody else interferes. Each trial adds
 * its own guard and obstacle and removes both before the next one.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A player leaves cars, crates, barrels and corpses on the ways of a chapter; whoever is after him comes all the same.</summary>
public class LeftBehindTests
{
    /// <summary>
    /// Template names, taken in turn by Leave. The "guard" is killed after it is copied, so it lies
    /// there as a corpse.
    /// </summary>
    private static readonly string[] Things = ["car", "crate", "motorbike", "guard", "explosive-barrel"];

    [Fact]
    public void NothingStrandsAGuardInTheValley() => Leave("stolen-light");

    [Theory]
    [Trait("Kind", "Endurance")]
    [InlineData("training-ground")]
    [InlineData("long-road")]
    [InlineData("the-lake")]
    [InlineData("old-station")]
    [InlineData("homeward")]
    public void NothingStrandsAGuardElsewhere(string level) => Leave(level);

    /// <summary>Something stands in it that nobody steps over, and somebody behind it hurts him.</summary>
    [Theory]
    [Trait("Kind", "Endurance")]
    [InlineData("stolen-light")]
    [InlineData("training-ground")]
    [InlineData("the-lake")]
    [InlineData("old-station")]
    public void NothingInADoorwayKeepsAGuardFromHisEnemy(string level)
    {
        using TestGame game = TestGame.Load(level);
        game.Run(1);
        SceneObject player = game["Game/Players/Player 1/Character"];
        // He serves as bait at all the doorways in turn, so the guards mustn't be able to kill
        // him.
        player.Get<health>()!.invincible = true;
        List<findObjectivesSystem> others = [];
        game.Scene.FindAll(others);
        // The places are copied before the guards are destroyed in the next line; afterwards there
        // would be no transforms to ask.
        List<Vector3> places = [.. others.Select(static other => other.Transform.Position), player.Transform.Position];
        others.ForEach(static other => other.Object.DestroyNow());
        List<Doorways.Doorway> doorways = Doorways.Near(game.Scene, places, 25f);
        // With no doorway the loop below would do nothing and the test would pass without trying
        // anything.
        Assert.NotEmpty(doorways);
        foreach (Doorways.Doorway door in doorways)
        {
            foreach (string left in (ReadOnlySpan<string>)["carried-crate", "explosive-barrel", "guard"])
            {
                SceneObject thing = game.Scene.Copy(
                    game.Scene.Templates.Find(left)!, door.Middle + new Vector3(0f, 0.3f, 0f), Rotation.Look(door.Along, Vector3.UnitY));
                if (left == "guard")
                {
                    thing.Get<health>()!.killByButton();
                }

                // Gives the thing, dropped from 0.3 above the middle of the doorway, time to
                // settle before anyone needs to pass it.
                game.Run(1.5);
                player.Transform.Position = door.Behind + new Vector3(0f, 0.05f, 0f);
                SceneObject guard = game.Scene.Copy(
                    game.Scene.Templates.Find("guard")!, door.Before, Rotation.Look(door.Along, Vector3.UnitY));
                game.Run(0.1);
                // Tells the guard directly who hurt him, so no shot has to be fired and he needn't
                // have seen the player.
                guard.Get<findObjectivesSystem>()!.checkShootOrigin(player);
                // This wait is the check itself: within 25 seconds he must be closer than 1.7 to
                // the player, who stands on the other side.
                game.RunUntil(
                    () => Vector3.Distance(guard.Transform.Position, player.Transform.Position) < 1.7f,
                    25, $"he comes past the {left} at {door.Middle}");
                guard.DestroyNow();
                thing.DestroyNow();
            }
        }
    }

    /// <summary>
    /// Picks random walks that a guard could manage on a free path, lays one thing across the
    /// middle of each, and notes the walks that don't end near their goal. Failures are gathered
    /// and reported together, so one bad spot doesn't hide the rest.
    /// </summary>
    private static void Leave(string level)
    {
        using TestGame game = TestGame.Load(level);
        game.Run(1);
        List<findObjectivesSystem> others = [];
        game.Scene.FindAll(others);
        List<Vector3> places = [.. others.Select(static other => other.Transform.Position)];
        places.Add(game["Game/Players/Player 1/Character"].Transform.Position);
        others.ForEach(static other => other.Object.DestroyNow());
        // The fixed seed gives the same sequence of offsets on each run, so a failure can be
        // repeated.
        var random = new RandomSource(7);
        var path = new NavigationPath();
        List<string> stranded = [];
        int tried = 0;
        // Up to 400 draws, as many are turned down, but no more than 15 trials. With five things
        // in turn, 15 trials use each of them three times.
        for (int i = 0; i < 400 && tried < 15; i++)
        {
            Vector3 from = places[i % places.Count], to = from + new Vector3(random.Range(-14f, 14f), 0f, random.Range(-14f, 14f));
            // FindPath fills the path, so it has to come first; the other conditions read its
            // result. Kept are complete paths of 9 to 25 in length without a link at any corner.
            if (!game.Scene.Navigation.FindPath(from, to, path)
                || path.Status != PathStatus.Complete || path.LengthFrom(from, 0) is < 9f or > 25f
                || Enumerable.Range(0, path.Corners.Count).Any(corner => path.LinkFrom(corner) != null))
            {
                continue;
            }

            string left = Things[tried++ % Things.Length];
            // Takes the stretch before the middle corner. With two corners turn is 1 and the thing
            // lies between corners 0 and 1; with five, turn is 2 and it lies between 1 and 2.
            int turn = path.Corners.Count / 2;
            Vector3 start = path.Corners[0], end = path.Corners[^1], middle = (path.Corners[turn - 1] + path.Corners[turn]) * 0.5f;
            SceneObject guard = game.Scene.Copy(game.Scene.Templates.Find("guard")!, start, Quaternion.Identity);
            // With his own decisions switched off, only the goal set below moves him, so the test
            // is about walking alone.
            guard.Get<findObjectivesSystem>()!.Enabled = false;
            // Looks along the stretch, flattened to the ground, and then turns by 90 degrees, so
            // the thing lies across the way and not along it.
            SceneObject thing = game.Scene.Copy(game.Scene.Templates.Find(left)!, middle + (Vector3.UnitY * 0.3f),
                Rotation.Look((path.Corners[turn] - path.Corners[turn - 1]).OnPlane(Vector3.UnitY), Vector3.UnitY)
                    * Rotation.Euler(0f, 90f, 0f));
            if (left == "guard")
            {
                thing.Get<health>()!.killByButton();
            }

            game.Run(1.5);
            AINavMesh legs = guard.Get<AINavMesh>()!;
            legs.setOnGroundState(true);
            legs.setTarget(game.Scene.Create("Goal", end).Transform);
            // Stops as soon as he is within 1.6 of the goal, and gives up after 20 seconds. The
            // same distance decides below whether he counts as stranded.
            for (int second = 0; second < 20 && Vector3.Distance(guard.Transform.Position, end) > 1.6f; second++)
            {
                game.Run(1);
            }

            if (Vector3.Distance(guard.Transform.Position, end) > 1.6f)
            {
                stranded.Add($"{left} at {thing.Transform.Position}: from {start} he came to {guard.Transform.Position}, not to {end}");
            }

            guard.DestroyNow();
            thing.DestroyNow();
        }

        // At least nine trials are required, since an empty list of stranded guards means nothing
        // if hardly any walk was found.
        Assert.True(tried > 8, $"{tried} of {places.Count}");
        Assert.True(stranded.Count == 0, $"{stranded.Count} of {tried}:\n{string.Join("\n", stranded)}");
    }
}
