/*
 * Plays a few random deeds per seed, saves while they are still going on, loads, and compares the
 * loaded game with the one that was saved. Play does this for one seed and answers null where
 * there is nothing fair to compare, an empty text where all agrees, and otherwise the story of the
 * failure. It takes readings at the save, shortly after it and after the load, and reports only
 * what differs from both earlier ones. Seeds run side by side, each with its own Random and game;
 * they share just the queue of failures, the counter and the diary.
 */
using System.Collections.Concurrent;
using System.Globalization;
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Abstractions;

namespace Tarnwick.Tests;

/// <summary>
/// Somebody fights, drives, leaps and falls, and saves in the midst of it: the loaded game goes on in the same moment.
/// <c>SAVED=1000 ./test --filter SavedInTheMidst</c> tries a thousand games; with <c>SAVED_SEED=17 SAVED=1</c> only that one.
/// </summary>
public sealed class SavedInTheMidstTests(ITestOutputHelper output)
{
    private static readonly int Count = int.Parse(Environment.GetEnvironmentVariable("SAVED") ?? "40", CultureInfo.InvariantCulture);
    private static readonly int Seed = int.Parse(Environment.GetEnvironmentVariable("SAVED_SEED") ?? "1", CultureInfo.InvariantCulture);

    /// <summary>What fails goes to this file at once, so that a run that was ended early still tells something.</summary>
    private static readonly string? Diary = Environment.GetEnvironmentVariable("TOLD_DIARY");

    /// <summary>From the high wall of "ledges" to below the edge of the one before it.</summary>
    private static readonly Vector3 BeforeWall = new(0f, -1.2f, -9.4f);

    /// <summary>Where there are enemies, friends, machines, and things that throw somebody.</summary>
    private static readonly string[] Rooms =
    [
        .. JoinedRooms.Enterable.Intersect(
        [
            "guard", "armed-guard", "turret", "fight", "allies", "patrol", "riding-along", "hiding", "noise", "guards-on-walls", "obstacles",
            "car", "motorbike", "hovercraft", "hoverboard", "flyer", "jump-platforms", "falls", "gravity-power", "ledges", "vehicle-weapons",
        ]),
    ];

    [Fact, Trait("Kind", "Endurance")]
    public void ALoadedGameGoesOnInTheSameMoment()
    {
        ConcurrentQueue<string> failures = [];
        int played = 0;
        // Without buffering a thread takes one seed at a time, so a slow game keeps no other seeds
        // waiting behind it.
        Parallel.ForEach(Partitioner.Create(Enumerable.Range(Seed, Count), EnumerablePartitionerOptions.NoBuffering), seed =>
        {
            if (Play(seed) is not { } failure)
            {
                return;
            }

            Interlocked.Increment(ref played);
            if (failure.Length > 0)
            {
                failures.Enqueue(failure);
                if (Diary != null)
                {
                    // Games end on several threads, and two of them appending at once could meet
                    // on the open file.
                    lock (Diary)
                    {
                        File.AppendAllText(Diary, $"{failure}\n");
                    }
                }
            }
        });
        output.WriteLine($"{played} of {Count} could be saved");
        // Too many nulls would let the test pass without having tried much. The division is whole:
        // of 40 games at least 14 must have been compared.
        Assert.True(played > Count / 3 && failures.IsEmpty, string.Join("\n\n", failures));
    }

    /// <summary>Null where he is dead or lost, empty where all is well.</summary>
    private static string? Play(int seed)
    {
        var random = new Random(seed);
        // The same room may be drawn twice. Distinct then leaves one, and the game has that room
        // alone.
        string[] rooms = [.. random.GetItems(Rooms, 2).Distinct()];
        using TestGame game = JoinedRooms.Load(rooms);
        game.Run(0.5);
        string story = $"seed {seed}, {string.Join(" and ", rooms)}: ";
        for (int i = random.Next(1, 5); i > 0; i--)
        {
            story += $"{Act(game, random)}, ";
        }

        game.Frames(random.Next(1, 60));
        playerController hero = Find(game);
        if (hero.isDead || hero.Transform.Position.Y < -1f)
        {
            return null;
        }

        // In a vehicle its body tells where he is heading; his own serves when he is on foot or
        // the vehicle has none.
        Rigidbody mover = (hero.driving ? hero.getCurrentVehicle()!.Get<Rigidbody>() : null) ?? hero.mainRigidbody!;
        // Where he will be in 1.5 seconds at his present pace, leaving out rise and fall: at 10
        // along z that is 15 ahead. Ground is sought there from 2 above to 38 below.
        Vector3 there = mover.Transform.Position + ((mover.Velocity * 1.5f) with { Y = 0f });
        if (!game.Scene.Physics.LookPast(mover.Transform, there + (Vector3.UnitY * 2f), -Vector3.UnitY, out _, 40f))
        {
            // He leaps off the end of the world.
            return null;
        }

        // Must be read before the save menu opens and frames pass, as it stands for the moment of
        // saving.
        var before = Lives.Of(game);
        saveGameSystem menu = game.Scene.Find<saveGameSystem>()!;
        menu.openSaveGameMenu();
        menu.saveCurrentGame(0, false, false, -1, -1);

        // What happens just then has happened in one game and not yet in the other.
        game.Frames(5);
        var next = Lives.Of(game);
        // From here on an exception is a failure of the loaded game and gets its story. One thrown
        // earlier goes straight to the test.
        try
        {
            game.WaitsForFirstKey = true;
            menu.continueGame();
            game.Frames(6);
            var loaded = Lives.Of(game);
            List<SceneReading.Difference> differing = [.. next.Compare(loaded)];
            // A value that was 3 at the save and 5 five frames later may be loaded as either.
            // Loaded as 9 it differs from both and is reported. Path and kind decide whether two
            // differences are the same one.
            SceneReading.Difference[] found =
                [.. before.Compare(loaded).Where(one => differing.Exists(other => (one.Path, one.Kind) == (other.Path, other.Kind)))];
            // The readings are done by now. These two seconds only have to pass without an
            // exception, to show that the loaded game can be played on.
            game.Tap(KeyCode.W);
            game.Run(2);
            return found.Length == 0 ? "" : story + string.Join("; ", found.Take(6));
        }
        catch (Exception problem)
        {
            return story + problem.Message;
        }
    }

    /// <summary>
    /// Does one deed and returns the words for it in the story. Where a condition fails, as when he
    /// drives or nobody suitable is there, he runs and leaps instead.
    /// </summary>
    private static string Act(TestGame game, Random random)
    {
        playerController hero = Find(game);
        Transform body = hero.Transform;
        if (hero.Get<climbLedgeSystem>() is { grip: { isHolding: true } grip })
        {
            // A hold on an edge is ended first, since several of the deeds put him somewhere else.
            grip.resumePlayer();
        }

        switch (random.Next(10))
        {
            case < 3 when !hero.driving && Pick<characterFactionManager>(game, random, one => one.Object != hero.Object) is { } other:
                // Sideways from -0.5 to 0.5 and forward from 0.1 to 1.1: he lands before the
                // other's face, and the direction can't have zero length. The distance then is 1.2
                // to 8.2.
                Vector3 aside = new Vector3(random.NextSingle() - 0.5f, 0f, random.NextSingle() + 0.1f).Normalized();
                body.Position = other.Transform.ToWorldPoint(aside * (1.2f + (random.NextSingle() * 7f))) + (Vector3.UnitY * 0.1f);
                game.Run(random.NextDouble() * 6);
                return $"meet {other.Object.Name}";
            case 3 when hero is { driving: false, isDown: false }
                && Pick<vehicleHUDManager>(game, random, static one => !one.destroyed) is { } car:
                car.manualStartOrStopVehicle(true, hero.Object);
                game.Run(0.5);
                game.Hold(random.NextDouble() * 4, KeyCode.W, random.Next(2) == 0 ? KeyCode.A : KeyCode.Space);
                return $"drive {car.Object.Name}";
            case 4 when !hero.driving:
                // Not into a ceiling.
                float height = 2f + (random.NextSingle() * 5f);
                Vector3 chest = body.Position + Vector3.UnitY;
                // The look starts at chest height, 1 above his position, hence the 1 added to its
                // reach. A roof 3 above the chest lets him rise by 2; one nearer than 1 leaves him
                // where he is.
                bool isRoofed = game.Scene.Physics.LookPast(body, chest, Vector3.UnitY, out RayHit roof, height + 1f);
                body.Position += Vector3.UnitY * (isRoofed ? MathF.Max(0f, roof.Distance - 1f) : height);
                return "fall";
            // He may be the victim himself, but not while he drives.
            case 5 when Pick<ragdollActivator>(game, random, one => one.Object != hero.Object || !hero.driving) is { } victim:
                victim.pushCharacter(new Vector3(random.Next(-3, 4), 0f, random.Next(-3, 4)));
                return $"knock over {victim.Object.Name}";
            case > 6 when !hero.driving && game.Scene.FindPath("High Wall") is { } ledges:
                body.SetPose(ledges.Transform.Position + BeforeWall, Quaternion.Identity);
                // Camera and body get the same heading, so that W leads him to the wall and not to
                // where he looked before.
                hero.playerCameraManager!.Transform.Rotation = Quaternion.Identity;
                game.Hold(0.2 + random.NextDouble(), KeyCode.W);
                return "catch an edge";
            case 6:
                game.Tap(KeyCode.H);
                game.Hold(random.NextDouble(), KeyCode.Mouse0);
                return "draw and fire";
            default:
                game.Hold(random.NextDouble() * 2, KeyCode.W, KeyCode.LeftShift);
                game.Tap(KeyCode.Space);
                return "run and leap";
        }
    }

    /// <summary>
    /// Asked anew for each deed, so that no caller keeps a player from before.
    /// </summary>
    private static playerController Find(TestGame game) => game.Scene.Find<menuPause>()!.playerControllerManager!;

    /// <summary>
    /// Null if nothing fits. The case that asked then doesn't apply, and no number is drawn for the
    /// choice.
    /// </summary>
    private static T? Pick<T>(TestGame game, Random random, Predicate<T> isMeant)
        where T : Component
    {
        List<T> all = [];
        game.Scene.FindAll(all);
        all.RemoveAll(one => !isMeant(one));
        return all.Count == 0 ? null : all[random.Next(all.Count)];
    }
}
