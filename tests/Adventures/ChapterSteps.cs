/*
 * Gives each chapter as an ordered array of actions that play it to its end. Each action gets the
 * running game and the player and starts where the one before left off, so they work only in
 * sequence. An action keeps nothing but these two arguments, which lets the game be saved and
 * loaded between two of them. EarlierGamesTests counts on the positions: a game saved after n
 * actions goes on with index n, so adding, removing or moving one changes what its saved games are
 * continued with.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Each chapter as steps that somebody can take one after the other, also in a loaded game.</summary>
internal static class ChapterSteps
{
    /// <summary>
    /// Builds a new array for each call. An unknown name throws, so a misspelt chapter can't pass
    /// as one without steps.
    /// </summary>
    public static Action<TestGame, Adventurer>[] Of(string chapter) => chapter switch
    {
        "training-ground" =>
        [
            (_, player) => player.GoTo(new(-27f, 6f, 5.4f)),
            (_, player) => player.GoTo(new(6.8f, 9f, 30f)),
            (game, player) =>
            {
                player.GoTo(new(0f, 1.5f, -41.4f));
                player.Tap(KeyCode.E);
                // Here the next level ends the chapter, not a last page, so this waits for the
                // level's name instead of calling End.
                game.RunUntil(() => game.Scene.ActiveLevel == "stolen-light");
            },
        ],
        "stolen-light" =>
        [
            (_, player) =>
            {
                // Set again in each step of this chapter, because after a load a step may be the
                // first thing that a new Adventurer does.
                player.Fights = true;
                player.GoTo(new(-1f, 1.2f, -57f));
                player.GoTo(new(-4f, 2.4f, -38f));
            },
            (_, player) =>
            {
                player.Fights = true;
                player.GoTo(new(5.4f, 1.7f, -25.8f));
                player.GoTo(new(3.6f, 0.6f, 1.2f), near: 0.4f);
                player.Tap(KeyCode.E);
            },
            (_, player) =>
            {
                player.Fights = true;
                player.GoTo(new(14f, 5f, 23f));
                player.StandAt(new(0.6f, 1.6f, 33.5f));
                player.Tap(KeyCode.E);
            },
            (game, player) =>
            {
                player.Fights = true;
                player.GoTo(new(17.2f, 9f, 66f), near: 0.4f);
                player.Tap(KeyCode.E);
                End(game, player);
            },
        ],
        "long-road" =>
        [
            (game, player) => LongRoadWay.DriveToGate(game, player),
            (game, player) => LongRoadWay.OpenGate(game, player),
            (game, player) => LongRoadWay.DriveToSlide(game, player),
            (game, player) =>
            {
                // Ride and end are one step, so the last of this chapter's saved games, number 3,
                // comes from before the ride.
                LongRoadWay.RideToLake(game, player);
                End(game, player);
            },
        ],
        "the-lake" =>
        [
            LakeWay.BringBattery,
            (game, player) =>
            {
                // ChapterTests goes to the same place and floor in its test of saving on the way,
                // so a lift that moves has to be changed there too.
                LakeWay.EnterLift(player, new(83f, 1.9f, 14.2f));
                new Skills(game, player).TakeLift("floor - 2");
            },
            (game, player) =>
            {
                LakeWay.CrossShaft(game, player);
                LakeWay.OpenSluice(game, player);
            },
            (game, player) =>
            {
                LakeWay.WalkOverTheGround(player, new(-7f, -1.3f, 70f));
                player.Tap(KeyCode.E);
                End(game, player);
            },
        ],
        "old-station" =>
        [
            (_, player) => StationWay.OpenHall(player),
            (_, player) => StationWay.WalkRound(player),
            (game, player) =>
            {
                player.GoStraightTo(new(0f, 0f, 55.4f));
                StationWay.ClearDoor(player);
                StationWay.TurnBeam(game, player);
            },
            StationWay.ReachPlanet,
            StationWay.WakeStar,
            (game, player) =>
            {
                StationWay.ReachStar(player);
                player.Tap(KeyCode.E);
                End(game, player);
            },
        ],
        "homeward" =>
        [
            (game, player) =>
            {
                // Flight and fire share a step, so no game is saved between the landing and the
                // lighting.
                HomewardWay.Fly(game, player, "Flyer", new(14f, 23f, 266.8f), new(-72f, 27f, 152f));
                HomewardWay.LightGorgeFire(game, player);
            },
            (game, player) =>
            {
                HomewardWay.Fly(game, player, "Flyer", null, new(-26.5f, 36f, 8f));
                HomewardWay.LightNeedleFire(game, player);
            },
            (game, player) =>
            {
                HomewardWay.Fly(game, player, "Flyer", null, new(10f, 27f, -190f));
                HomewardWay.LightHillFire(game, player);
            },
            (game, player) =>
            {
                HomewardWay.Fly(game, player, "Flyer", null, new(54f, 75f, -257f), rise: 7);
                HomewardWay.TurnMoth(game, player);
            },
            HomewardWay.DriveHome,
            HomewardWay.LightBeacon,
        ],
        _ => throw new ArgumentException($"`{chapter}` is no chapter", nameof(chapter)),
    };

    /// <summary>
    /// The text is put together before the wait begins, so it names the place where the player
    /// stood then.
    /// </summary>
    private static void End(TestGame game, Adventurer player) =>
        game.RunUntil(() => game["End/Last Page"].IsActive, what: $"the end at {player.Place}");
}
