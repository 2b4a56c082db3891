/*
 * Loads games kept as zip files, one for each chapter and number of steps taken, and plays on from
 * them. Games lists these pairs, FileOf turns a pair into a path, and Open unpacks the file into a
 * new game's folder before it loads a level. GoOn then continues through the home menu and takes
 * the following steps from ChapterSteps. KeepThem writes the files, so its numbering, FileOf and
 * Games have to agree.
 */
using System.IO.Compression;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Games that somebody saved with an earlier version, after each step of each chapter: they load, and can be played to their ends. Whoever
/// renames an object or a component, or changes what it keeps, finds here what players would lose.
/// </summary>
[Trait("Length", "Long")]
public sealed class EarlierGamesTests
{
    private static readonly string Folder = Path.Combine(ContentFiles.FindFolder(), "../tests/Adventures/Saved");

    public static TheoryData<string, int> Games
    {
        get
        {
            TheoryData<string, int> games = [];
            foreach (string chapter in Chapters.Names)
            {
                // A chapter of four steps gives 1, 2 and 3. After the last step nothing is left to
                // play, and KeepThem writes no file for it.
                for (int step = 1; step < ChapterSteps.Of(chapter).Length; step++)
                {
                    games.Add(chapter, step);
                }
            }

            return games;
        }
    }

    [Theory]
    [MemberData(nameof(Games))]
    public void TheNextStepCanBeTaken(string chapter, int taken) => GoOn(chapter, taken, steps: 1);

    /// <summary>
    /// Take stops at the end of the array, so the largest number means all the steps that are left.
    /// </summary>
    [Theory]
    [MemberData(nameof(Games))]
    [Trait("Kind", "Endurance")]
    public void TheEndIsReached(string chapter, int taken) => GoOn(chapter, taken, steps: int.MaxValue);

    /// <summary>Whoever died next comes back there.</summary>
    [Theory]
    [MemberData(nameof(Games))]
    public void ItsCheckpointIsThere(string chapter, int taken)
    {
        using TestGame game = Open(chapter, taken, chapter);
        game.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
        game.Frames(2);
        SceneObject character = game["Game/Players/Player 1/Character"];
        // Taken right after the reload and compared 2 seconds later, so a checkpoint where he
        // falls or slides away is noticed.
        Vector3 place = character.Transform.Position;
        game.Run(2);
        Assert.False(applyDamage.checkIfDead(character));
        Assert.InRange(Vector3.Distance(place, character.Transform.Position), 0f, 1f);
    }

    /// <summary>For later versions: <c>KEEP_GAMES=1 ./test --filter KeepThem</c> plays all chapters and writes these games anew.</summary>
    [Theory]
    [MemberData(nameof(Chapters.All), MemberType = typeof(Chapters))]
    [Trait("Kind", "Endurance")]
    public void KeepThem(string chapter)
    {
        // Without the variable the test passes at once and leaves the kept games as they are.
        if (Environment.GetEnvironmentVariable("KEEP_GAMES") == null)
        {
            return;
        }

        using var game = TestGame.Load(chapter);
        var player = new Adventurer(game);
        // Index counts from 0, so step + 1 is the number of steps taken: the file after the first
        // step ends in "-1".
        foreach ((int step, Action<TestGame, Adventurer> take) in ChapterSteps.Of(chapter).SkipLast(1).Index())
        {
            take(game, player);
            saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
            menu.openSaveGameMenu();
            menu.saveCurrentGame(0, false, false, -1, -1);
            using ZipArchive archive = new(File.Create(FileOf(chapter, step + 1)), ZipArchiveMode.Create);
            foreach (string file in Directory.EnumerateFiles(Path.Combine(game.Scene.Folder.Path, "Save"), "*.txt"))
            {
                // The entry keeps the Save folder in its name, because Open unpacks into the
                // folder above it.
                archive.CreateEntryFromFile(file, $"Save/{Path.GetFileName(file)}", CompressionLevel.SmallestSize);
            }
        }
    }

    private static string FileOf(string chapter, int taken) => Path.Combine(Folder, $"{chapter}-{taken}.zip");

    /// <summary>
    /// The files have to be there before the level loads. The caller disposes of the game.
    /// </summary>
    private static TestGame Open(string chapter, int taken, string level)
    {
        var game = new TestGame();
        ZipFile.ExtractToDirectory(FileOf(chapter, taken), game.Scene.Folder.Path);
        game.Scene.LoadLevel(level);
        game.Run(0.2);
        return game;
    }

    private static void GoOn(string chapter, int taken, int steps)
    {
        using TestGame game = Open(chapter, taken, "home");
        game.Get<saveGameSystem>("Home Menu").continueGame();
        game.Run(0.3);
        Assert.Equal(chapter, game.Scene.ActiveLevel);
        // Comes before any step is taken, since the steps themselves move the marks.
        CheckThatMarksLeadOn(game);
        var player = new Adventurer(game);
        // With 2 taken, indices 0 and 1 are done and it goes on at index 2.
        foreach (Action<TestGame, Adventurer> take in ChapterSteps.Of(chapter).Skip(taken).Take(steps))
        {
            take(game, player);
        }
    }

    /// <summary>Where a level has more steps by now than it had then, they don't lead back.</summary>
    private static void CheckThatMarksLeadOn(TestGame game)
    {
        List<objectiveEventSystem> missions = [];
        game.Scene.FindAll(missions);
        foreach (objectiveEventSystem mission in missions.Where(static mission => !mission.enableAllMapObjectInformationAtOnce))
        {
            List<objectiveEventSystem.objectiveInfo> steps = mission.objectiveInfoList;
            // If steps 0 and 2 are complete and 1 is not, this is 2, and neither 0 nor 1 may be
            // marked unless it is needed later. With nothing complete it is -1, and Max turns that
            // into no steps to check.
            int last = steps.FindLastIndex(static step => step.subObjectiveComplete);
            Assert.DoesNotContain(steps.Take(Math.Max(0, last)), step => !step.neededLater && IsMarked(step.currentMapObjectInformation));
        }

        // A step without a place, or a place without a mark on screen, counts as unmarked.
        bool IsMarked(mapObjectInformation? place) =>
            place != null && markRegister.Of(game.Scene).find(place.Object)?.onScreen != null;
    }
}
