/*
 * Loads games that were kept from earlier play and checks that each goes on in its level, near its
 * place and with the player alive. There is one test case for each folder under tests/SavedGames.
 * Open copies a folder's files into a new game before the home screen loads, and the menu there
 * lists the entries and hands one over. For the folder InTheMidst, Doings also tells what the
 * player must be doing.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Games that players saved with version 1.0, in all chapters, go on in every later version.</summary>
public sealed class KeptGamesTests
{
    /// <summary>One of each chapter, saved by hand.</summary>
    private const string InTheMidst = "in-the-midst";

    /// <summary>What he did in each of those, by their numbers.</summary>
    private static readonly Predicate<playerController>[] Doings =
    [
        static who => who.Get<climbLedgeSystem>() is { climbingLedge: true },
        static who => who.Scene.FindPath("Yard guard 1")?.Get<findObjectivesSystem>()?.enemyToShoot == who.Object,
        static who => who.driving,
        static who => who.driving,
        static who => who.gravityManager is { rotating: true },
        static who => who.driving,
    ];

    private static readonly string Kept = Path.Combine(new SceneOptions().ContentFolder, "../tests/SavedGames");

    public static TheoryData<string> Players => [.. Directory.GetDirectories(Kept).Select(path => Path.GetFileName(path))];

    [Theory]
    [MemberData(nameof(Players))]
    public void EachGameGoesOnWhereItsPlayerWas(string who)
    {
        using TestGame home = Open(who);
        // Every entry gets a newly opened game, so playing one cannot change the saves that the
        // next one finds.
        foreach (saveGameSystem.saveStationInfo entry in Menu(home).saving.loadFile())
        {
            using TestGame game = Open(who);
            Menu(game).files.place.handOver(entry, inSameMoment: !entry.isCheckpointSave);
            game.Frames(3);
            string moment = $"{who}, game {entry.saveNumber}";
            Assert.True(game.Scene.ActiveLevelIndex == entry.saveStationScene, moment);

            playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
            Vector3 saved = new(entry.saveStationPositionX, entry.saveStationPositionY, entry.saveStationPositionZ);
            Assert.True(Vector3.Distance(player.Transform.Position, saved) < 6f, $"{moment}: {player.Transform.Position}, not {saved}");
            Assert.True(player.Get<health>() is { dead: false }, moment);
            // Doings is indexed by saveNumber, so that folder may only hold numbers from 0 to 5.
            // For other folders the first condition is true, and the array is not read.
            Assert.True(who != InTheMidst || Doings[entry.saveNumber](player), $"{moment}: he does something else");

            game.Tap(KeyCode.W);
            game.Run(3);
        }
    }

    private static saveGameSystem Menu(TestGame game) => game.Get<saveGameSystem>("Home Menu");

    private static TestGame Open(string who)
    {
        var game = new TestGame();
        string folder = Path.Combine(game.Scene.Folder.Path, "Save");
        Directory.CreateDirectory(folder);
        // Copied, so that whatever the game writes leaves the kept files as they are.
        foreach (string file in Directory.GetFiles(Path.Combine(Kept, who, "Save")))
        {
            File.Copy(file, Path.Combine(folder, Path.GetFileName(file)));
        }

        game.Scene.LoadLevel("home");
        game.Frames(2);
        return game;
    }
}
