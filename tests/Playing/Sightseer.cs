/*
 * Tours a level and hands back the running game, so that a caller gets one in which things have
 * been used. If a thing leads him out or ends the game, its path joins the exits, that game is
 * disposed of, and a fresh one is toured without it. The game that is returned belongs to the
 * caller, who must dispose of it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Goes to each thing of a level in turn, uses it, and comes back to where he began.</summary>
internal sealed class Sightseer(TestGame game)
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>Of large levels he sees this many, from everywhere.</summary>
    private const int MostThings = 40;

    private readonly WayOut way = new(game, static _ => { });

    /// <summary>A level in which he has been everywhere. Null where nobody plays.</summary>
    public static TestGame? SeeAll(string level)
    {
        HashSet<string> exits = [];
        // A lap ends with a return or with one more exit to avoid, so the laps come to an end.
        while (true)
        {
            TestGame game = TestGame.LoadToSave(level);
            if (game.Scene.FindPath("Game/Players/Player 1") != null)
            {
                if (new Sightseer(game).SeeAll(exits) is not { } exit)
                {
                    return game;
                }

                Assert.True(exits.Add(exit), $"{level}: {exit} leads away from afar");
                game.Dispose();
                continue;
            }

            game.Dispose();
            return null;
        }
    }

    /// <param name="exits">He keeps away from these.</param>
    /// <returns>The one that led him out of the level, or null.</returns>
    private string? SeeAll(HashSet<string> exits)
    {
        string level = game.Scene.ActiveLevel!;
        playerController walker = game.Get<playerController>(Character);
        Vector3 start = walker.Transform.Position;
        Quaternion turn = walker.Transform.Rotation;
        List<Collider> things = [];
        game.Scene.FindAll(things);
        things = [.. things.Where(static thing => thing.IsTrigger && thing.Object.GetInParents<gameManager>() == null
            && thing.Object.GetInParents<playerController>() == null)];
        // Rounded up, so that the limit holds: 100 things give (100 + 39) / 40 = 3, and he sees 34
        // of them, spread over the whole list.
        int step = Math.Max(1, (things.Count + MostThings - 1) / MostThings);
        for (int i = 0; i < things.Count; i += step)
        {
            // The path is read before he uses the thing, which may be gone afterwards while its
            // name is still needed.
            string thing = things[i].IsAlive() ? things[i].Object.Path : "";
            if (things[i].IsAlive() && things[i].Object.IsActive && !exits.Contains(thing) && FindGround(things[i], out Vector3 ground))
            {
                walker.Transform.Position = ground + (Vector3.UnitY * 0.05f);
                game.Run(0.4);
                game.Tap(KeyCode.E);
                game.Run(0.8);
                if (game.Scene.ActiveLevel != level || way.IsOver)
                {
                    return thing;
                }

                way.ReturnToTheGame();
                // Looked up again, since coming back to the game may have put another player in
                // place of the old one.
                walker = game.Scene.Find<menuPause>()!.playerControllerManager!;
            }
        }

        walker.Transform.SetPose(start, turn);
        game.Run(0.2);
        way.ReturnToTheGame();
        return null;
    }

    /// <summary>
    /// The ground counts only when this returns true. It is sought from 1.5 above the thing to 4.5
    /// below.
    /// </summary>
    private bool FindGround(Collider thing, out Vector3 ground)
    {
        bool isFound = game.Scene.Physics.RayCast(thing.Transform.Position + (Vector3.UnitY * 1.5f), -Vector3.UnitY, out RayHit hit, 6f);
        ground = hit.Point;
        return isFound;
    }
}
