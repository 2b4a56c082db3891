/*
 * Plays scenes, spoils values in their save files and requires that a reload of the checkpoint
 * doesn't throw. `Play` takes a chapter through a sound save first, then through damaged ones,
 * each followed by `Check`, which wants players who can still walk. The room test goes through
 * `Spoil` instead, which damages inventory and weapon files too but has no such check. The
 * progress file is spoiled anew from sound bytes in each round, while the scene itself runs on.
 * Chapters and rooms run in parallel, so failures meet in a concurrent queue and are asserted on
 * together at the end.
 */
using System.Collections.Concurrent;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// A saved game whose values make no sense, as after a change of the level or of the game: it may say so, but goes on, and can be played
/// and saved again.
/// </summary>
public sealed class DamagedSaveTests
{
    /// <summary>
    /// Texts that fit one type and not another: "-3000000000" lies below the range of an int, "0.5"
    /// is no whole number, "NaN" and "Infinity" can be read only as floating point, and "nonsense"
    /// not as a number.
    /// </summary>
    private static readonly string[] Others = ["", "-1", "0", "1", "2",
        "1000000", "-3000000000", "NaN", "Infinity", "0.5", "nonsense", "9999"];

    /// <summary>Set it to 200 for a thorough run.</summary>
    private static readonly int Damages = int.TryParse(Environment.GetEnvironmentVariable("DAMAGES"), out int damages) ? damages : 3;

    [Fact, Trait("Kind", "Endurance")]
    public void WhateverItsValuesAreItGoesOn()
    {
        ConcurrentQueue<string> failures = [];

        // Every other chapter for two.
        Parallel.For(0, Chapters.Names.Length, number => Play(Chapters.Names[number], players: (number % 2) + 1, failures));
        // Only failures of damaged rounds are in the queue. An exception from the sound save and
        // load at the start of `Play` leaves through `Parallel.For` instead.
        Assert.True(failures.IsEmpty, $"{failures.Count}:\n{string.Join("\n\n", failures)}");
    }

    /// <summary>Rooms have a thing of each kind, and here many of its values are wrong at once.</summary>
    [Fact, Trait("Kind", "Endurance")]
    public void WhateverAThingReadsItGoesOn()
    {
        ConcurrentQueue<string> failures = [];
        Parallel.ForEach(SavedSceneTests.Levels, room =>
        {
            // A room for which `SeeAll` gives null is passed over and counts as no failure.
            if (Sightseer.SeeAll(room) is { } game)
            {
                using (game)
                {
                    Spoil(game, room, failures);
                }
            }
        });
        Assert.True(failures.IsEmpty, $"{failures.Count}:\n{string.Join("\n\n", failures)}");
    }

    private static void Spoil(TestGame game, string room, ConcurrentQueue<string> failures)
    {
        // The fixed seed repeats the same draws in each run, so a failure that is named by room
        // and round can be looked for again.
        var random = new Random(1);
        // This has to come before `FindProgress`, which throws unless there is exactly one
        // progress file.
        game.SaveAndLoad(atCheckpoint: true);
        string file = FindProgress(game.Scene);
        byte[] sound = File.ReadAllBytes(file);
        for (int i = 0; i < Damages; i++)
        {
            // Reading the sound bytes again gives new objects, so changes of the last round are
            // gone. `all` is the list inside the last slot, and what is changed there is written
            // with `slots`.
            List<persistanceProgressBySaveSlotInfo> slots = Read<persistanceProgressBySaveSlotInfo>(sound);
            List<persistanceProgressInfo> all = slots[^1].progressList;
            foreach (persistanceProgressInfo entry in all.Where(_ => random.Next(3) == 0))
            {
                entry.value = Spoil(all, random);
            }

            // The test logs the awaited text itself, because a round may pass without any
            // complaint from the game. Whatever is thrown inside is recorded, and the next round
            // goes on in the same game.
            if (Record.Exception(() => game.ExpectError("damaged", () =>
            {
                game.Scene.Log.Error("damaged");
                game.Scene.Folder.WriteAll([.. GameFolder.WithCopy(file, Nrbf.Write(slots))]);
                SpoilPossessions(game.Scene, random);
                game.Scene.Find<saveGameSystem>()!.reloadLastCheckpoint();
                game.Run(1.5);
            })) is { } failure)
            {
                failures.Enqueue($"{room}, {i}: {Tell(failure)}");
            }
        }
    }

    private static void SpoilPossessions(Scene scene, Random random)
    {
        // The ends of the int range are here because adding to them or multiplying them overflows.
        int[] numbers = [int.MinValue, -1, 0, 1, 3, 999999, int.MaxValue];
        Spoil<persistanceInventoryListBySaveSlotInfo>("Save/Save Inventory 3-01.txt", slot =>
        {
            foreach (persistanceInventoryObjectInfo thing in slot.playerInventoryList.SelectMany(static one => one.inventoryObjectList))
            {
                thing.amount = Pick(thing.amount);
                thing.amountPerUnit = Pick(thing.amountPerUnit);
                thing.elementIndex = Pick(thing.elementIndex);
            }
        });
        Spoil<persistanceWeaponListBySaveSlotInfo>("Save/Save Weapons 3-01.txt", slot =>
        {
            foreach (persistanceWeaponInfo weapon in slot.playerWeaponList.SelectMany(static one => one.weaponList))
            {
                weapon.index = Pick(weapon.index);
                weapon.remainingAmmo = Pick(weapon.remainingAmmo);
            }
        });

        // Two times in three the old number stays. Otherwise one of seven is drawn, so a given one
        // comes up about once in 21 calls.
        int Pick(int old) => random.Next(3) == 0 ? numbers[random.Next(numbers.Length)] : old;

        void Spoil<T>(string file, Action<T> change)
        {
            // A game that has no such file has nothing to spoil. The content is read as it stands
            // now, not from a sound copy, so damage from an earlier round can still be in it.
            if (scene.Folder.Read(file) is { } content)
            {
                List<T> slots = Read<T>(content);
                slots.ForEach(change);
                scene.Folder.WriteAll([.. GameFolder.WithCopy(file, Nrbf.Write(slots))]);
            }
        }
    }

    private static List<T> Read<T>(byte[] file) => Nrbf.Read<List<T>>(new MemoryStream(file)).Value!;

    private static string FindProgress(Scene scene) =>
        Directory.EnumerateFiles(scene.Folder.Path, "Save Progress*.txt", SearchOption.AllDirectories).Single();

    /// <summary>
    /// One time in four the value of some entry is taken, which looks right but stands in the wrong
    /// place, and may itself be spoiled already. Otherwise it is one of the twelve in `Others`. The
    /// list must not be empty.
    /// </summary>
    private static string Spoil(List<persistanceProgressInfo> all, Random random) =>
        random.Next(4) == 0 ? all[random.Next(all.Count)].value : Others[random.Next(Others.Length)];

    private static string Tell(Exception failure) =>
        $"{failure.GetType().Name} {failure.Message}\n{string.Join('\n', (failure.StackTrace ?? "").Split('\n').Take(8))}";

    private static void Play(string chapter, int players, ConcurrentQueue<string> failures)
    {
        using var folder = new TemporaryFolder();
        var scene = new Scene(new SceneOptions { DataFolder = folder.Path, IsDeterministic = true });
        var random = new Random(players);
        scene.LoadLevel(chapter);
        if (players > 1)
        {
            // The level is loaded once for one player. The party is then added and has to outlive
            // the reload, so that the level starts again with two.
            SceneObject party = scene.Create("Party");
            party.Add<localParty>().count = 2;
            party.KeepBetweenLevels = true;
            scene.Input.PlugGamepad(1, "Pad");
            scene.ReloadLevel();
        }

        Run(scene, 1);
        Use(scene, random);
        // One round with sound values comes first. If `Check` fails here, the damage can't be the
        // reason, and the exception ends the test instead of joining the queue.
        scene.Find<saveGameSystem>()!.saveGameCheckpoint(null, 1, scene.ActiveLevelIndex, overwriteThisCheckpoint: true);
        Run(scene, 0.2);
        scene.Find<saveGameSystem>()!.reloadLastCheckpoint();
        Run(scene, 1.5);
        Check(scene, players);
        string file = FindProgress(scene);
        byte[] sound = File.ReadAllBytes(file);
        for (int i = 0; i < Damages; i++)
        {
            List<persistanceProgressBySaveSlotInfo> slots = Read<persistanceProgressBySaveSlotInfo>(sound);
            List<string> changes = [];
            for (int change = 0; change < 12; change++)
            {
                List<persistanceProgressInfo> all = slots[^1].progressList;
                // The same entry can be drawn more than once; `changes` then lists each step in
                // its order, and the last value counts.
                persistanceProgressInfo entry = all[random.Next(all.Count)];
                string old = entry.value;
                entry.value = Spoil(all, random);
                changes.Add($"{entry.owner} {entry.name}: {old} -> {entry.value}");
            }

            List<string> errors = [];
            // Logged errors are allowed, since the game may say that a save is damaged. They are
            // kept only to explain a failure.
            void Listen(LogEntry entry)
            {
                if (entry.IsError)
                {
                    errors.Add(entry.Text);
                }
            }

            scene.Log.Written += Listen;
            Exception? failure = Record.Exception(() =>
            {
                // A whole file with wrong values in it: its copy says the same.
                scene.Folder.WriteAll([.. GameFolder.WithCopy(file, Nrbf.Write(slots))]);
                // If a frame threw while a key was held in `Check`, its release was skipped. No
                // round may start with that key down.
                scene.Input.ReleaseAll();
                scene.Find<saveGameSystem>()!.reloadLastCheckpoint();
                Run(scene, 1.5);
                Check(scene, players);
            });
            scene.Log.Written -= Listen;
            if (failure != null)
            {
                failures.Enqueue(
                    $"{chapter} for {players}: {Tell(failure)}\n  {string.Join("\n  ", changes)}\n  errors: {string.Join("; ", errors)}");
                // The failed round may have left time stopped or the level unplayable. Both are
                // reset, so that the next failure comes from its own damage.
                scene.Time.Scale = 1f;
                scene.LoadLevel(chapter);
                Run(scene, 0.3);
            }
        }
    }

    private static void Use(Scene scene, Random random)
    {
        foreach (KeyCode key in (KeyCode[])[KeyCode.W, KeyCode.E, KeyCode.H, KeyCode.Mouse0, KeyCode.D, KeyCode.E])
        {
            scene.Input.Press(key);
            Run(scene, random.NextDouble());
            scene.Input.Release(key);
        }
    }

    private static void Check(Scene scene, int players)
    {
        List<playerController> all = [];
        scene.FindAll(all);
        // Characters led by the computer have a `playerController` too, and would spoil the count.
        all.RemoveAll(static one => one.usedByAI);
        Assert.Equal(players, all.Count);
        List<Component> things = [];
        scene.FindAll(things);
        Component? lost = things.Find(static one => !Maths.IsFinite(one.Transform.Position) || !Maths.IsFinite(one.Transform.Rotation));
        Assert.True(lost == null, $"{lost?.Object.Path} is nowhere");
        Assert.Equal(1f, scene.Time.Scale);
        foreach (playerController who in all)
        {
            Vector3 place = who.Transform.Position;
            Assert.True(place.Y > -80f && place.Length() < 900f, $"he is at {place}");
        }

        // Without a player of save ID 1 this is null, and the next line throws, which also counts
        // as a failure.
        playerController hero = all.Find(static one => one.getPlayerSaveID() == 1)!;
        if (!hero.driving && hero.playerOnGround && !hero.isPlayerDead())
        {
            Vector3 start = hero.Transform.Position;
            float farthest = 0f;
            // One direction is enough, as walls may block the others. After S, A, D and W without
            // 0.3 of distance from the start, the four are tried once more.
            for (int attempt = 0; attempt < 2 && farthest < 0.3f; attempt++)
            {
                foreach (KeyCode key in (KeyCode[])[KeyCode.S, KeyCode.A, KeyCode.D, KeyCode.W])
                {
                    scene.Input.Press(key);
                    Run(scene, 0.4);
                    scene.Input.Release(key);
                    farthest = MathF.Max(farthest, Vector3.Distance(start, hero.Transform.Position));
                }
            }

            Assert.True(farthest > 0.3f, $"he can't walk at {start}: {hero.claimed}");
        }
        else
        {
            // Whoever drives or is in the air isn't made to walk; he only must not be dead, unless
            // he is driving.
            Assert.True(hero.driving || !hero.isPlayerDead(), "he is dead");
        }
    }

    /// <summary>
    /// Steps are whole frames, so a time is rounded up: 0.05 seconds take three frames, at 0, 0.02
    /// and 0.04. Zero takes none.
    /// </summary>
    private static void Run(Scene scene, double seconds)
    {
        for (double passed = 0; passed < seconds; passed += 0.02)
        {
            scene.Frame(0.02);
        }
    }
}
