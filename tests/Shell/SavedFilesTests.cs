/*
 * Tests the files behind saved games: that they survive a killed program, damage, a second game in
 * the same folder and names that lead elsewhere, and that what they hold comes back to the right
 * player and slot. Many tests need no more than a gameManager, which saves and loads lists
 * directly; others load a whole level and go through its save station or the player's menu. Where
 * a slot isn't handed over, the setting "saveNumber" or the manager's saveNumberToLoad chooses the
 * one to read. Expected failures are wrapped in ExpectError with a part of the message.
 */
using System.Diagnostics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class SavedFilesTests
{
    private const string Player = "Game/Players/Player 1";
    private const string Character = $"{Player}/Character";
    /// <summary>
    /// The least that can save and load weapons: a manager without any player, so the tests hand it
    /// the lists themselves.
    /// </summary>
    private const string Level = """{ "objects": [{ "name": "Game", "gameManager": { "loadEnabled": true } }] }""";

    /// <summary>Set it to 100 for a thorough run.</summary>
    private static readonly int Kills = int.TryParse(Environment.GetEnvironmentVariable("KILLS"), out int kills) ? kills : 8;

    /// <summary>
    /// Starts a saving child program again and again in one folder and kills it after a short
    /// random wait. The numbers it prints tell which saves must be there afterwards. Numbering goes
    /// on from round to round, so a later child overwrites what the earlier ones left.
    /// </summary>
    [Fact]
    [Trait("Kind", "Endurance")]
    public void AGameKilledWhileItSavesLosesNothing()
    {
        using var place = new TemporaryFolder();
        var random = new Random(5);
        int last = 0;
        for (int round = 0; round < Kills; round++)
        {
            using (Process game = ChildProgram.Start(nameof(EndlessSaver), place.Path, $"{last + 1}"))
            {
                // Waits for the first number, so that at least one is known before the kill.
                string written = game.StandardOutput.ReadLine()!;
                // Up to 39 milliseconds, so that the kill falls at different points of a save.
                Thread.Sleep(random.Next(40));
                game.Kill();
                // Reads what was still in the pipe after the kill. If nothing more came, the first
                // number stands.
                written = game.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries).LastOrDefault(written);
                last = int.Parse(written);
            }

            // A damaged file would be reported as an error, which throws.
            Scene scene = EndlessSaver.Start(place.Path);
            List<saveGameSystem.saveStationInfo> saves = scene.FindPath("Save Station")!.Get<saveGameSystem>()!.loadFile();
            gameManager manager = scene.Find<gameManager>()!;
            // Goes back over the latest saves, one for each slot. Were there three slots and the
            // last number 10, it would check 10, 9 and 8 in slots 1, 0 and 2, and slot 2 might
            // hold 11 already. The lower bound of 0 leaves out slots not yet used.
            for (int number = last; number > Math.Max(last - EndlessSaver.Slots, 0); number--)
            {
                // The save under way at the end has the slot of the oldest one, and may have come through.
                int[] allowed = [number, number == last - EndlessSaver.Slots + 1 ? last + 1 : number];
                int slot = number % EndlessSaver.Slots;
                int saved = int.Parse(saves.Single(save => save.saveNumber == slot).chapterNumberAndName);
                Assert.Contains(saved, allowed);
                manager.saveNumberToLoad = slot;
                // The list of saves and the weapons must carry the same number, or a save would be
                // made up of two different ones.
                Assert.Equal(saved, manager.loadPlayerWeaponList(1)[0].remainingAmmo);
            }
        }
    }

    /// <summary>A level from somebody else could name the program's own files.</summary>
    [Fact]
    public void NothingIsWrittenOutsideTheSaves()
    {
        string mine = Path.GetFullPath("play"), saves = Path.GetFullPath("saves");
        File.WriteAllText(mine, "mine");
        using var game = TestGame.FromText("""
            { "objects": [{ "name": "Game", "gameManager": { "useRelativePath": true, "saveGameFolderName": ".", "saveWeaponsFileName": "a", "fileExtension": "/../play" } }] }
            """);
        // The extension climbs out of the file's name again, so this save ends up as "play" within
        // the saves folder, which is allowed.
        gameManager manager = game.Get<gameManager>("Game");
        manager.savePlayerWeaponList(Weapons(1, "Bow", 7), 0);
        Assert.True(File.Exists(Path.Combine(saves, "play")));
        // From the folder above, the same extension leads to the test's own "play", which must be
        // refused and left as it was.
        manager.saveGameFolderName = "..";
        game.ExpectError("lies outside", () => manager.savePlayerWeaponList(Weapons(1, "Bow", 7), 0));
        Assert.Equal("mine", File.ReadAllText(mine));
        // Both were made in the working directory, so the test clears them away itself.
        File.Delete(mine);
        Directory.Delete(saves, recursive: true);
    }

    [Fact]
    public void TwoPlayersGetTheirOwnWeaponsBack()
    {
        using var game = TestGame.FromText(Level);
        gameManager manager = game.Get<gameManager>("Game");
        manager.savePlayerWeaponList(Weapons(1, "Bow", 7), 0);
        manager.savePlayerWeaponList(Weapons(2, "Sling", 30), 0);
        // Replaces the first player's bow in the same slot and must leave the second player's
        // sling alone. The axe goes to another slot and must not turn up in this one.
        manager.savePlayerWeaponList(Weapons(1, "Bow", 5), 0);
        manager.savePlayerWeaponList(Weapons(1, "Axe", 1), 1);

        game.Scene.LoadLevel("test");
        manager = game.Get<gameManager>("Game");
        // No slot has been chosen after a fresh start, so nothing is loaded although there are
        // saves.
        Assert.Empty(manager.loadPlayerWeaponList(1));
        Assert.Equal(-1, manager.lastSaveNumber);
        game.Scene.Settings.Write("saveNumber", 0);
        Assert.Equal("Bow 5", Describe(manager.loadPlayerWeaponList(1)));
        Assert.Equal("Sling 30", Describe(manager.loadPlayerWeaponList(2)));
        // A player who saved nothing gets an empty list and no error.
        Assert.Empty(manager.loadPlayerWeaponList(3));
        Assert.True(File.Exists(Path.Combine(game.Scene.Folder.Path, "Save", "Save Weapons 3-01.txt")));
    }

    [Fact]
    public void TwoGamesAtOnceKeepEachOthersSaves()
    {
        using var game = TestGame.Load("save-station");
        game.Run(0.1);
        var other = new Scene(new SceneOptions { DataFolder = game.Scene.Folder.Path, IsDeterministic = true });
        other.LoadLevel("save-station");
        other.Frame(0.02);
        Save(other, 0);
        Save(game.Scene, 1);
        // By now the first game has added slot 1. Had this scene kept its list from its own save
        // of slot 0, writing it back would lose that one.
        Save(other, 2);
        Assert.Equal([0, 1, 2], game.Get<saveGameSystem>("Save Station").loadFile().Select(save => save.saveNumber).Order());

        static void Save(Scene scene, int slot) =>
            scene.FindPath("Save Station")!.Get<saveGameSystem>()!.saveCurrentGame(slot, false, false, -1, -1);
    }

    /// <summary>It was saved in a form that nobody reads any more, and stays in the list.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AGameThatIsTooOldSaysSoAndBeginsItsChapterAnew(bool isTooOld)
    {
        using var game = TestGame.LoadToSave("simple-devices");
        saveGameSystem menu = game.Get<saveGameSystem>(Player);
        Vector3 beginning = game[Character].Transform.Position;
        // Moves him away from the beginning, so that the two places can be told apart when the
        // distance is measured.
        game.Hold(1, KeyCode.W);
        Vector3 saved = game[Character].Transform.Position;
        game.Get<simpleSwitch>("Power/Use").activateDevice();
        menu.saveCurrentGame(0, false, false, -1, -1);
        if (isTooOld)
        {
            string file = Path.Combine(game.Scene.Folder.Path, "Save", "Save Progress 3-01_0.txt");
            var records = Nrbf.Read<List<persistanceProgressBySaveSlotInfo>>(File.OpenRead(file)).Value!;
            // Lowers the form and leaves the file readable, so that it is refused for its age and
            // not as damaged.
            records.ForEach(static record => record.form--);
            game.Scene.Folder.WriteAll([.. GameFolder.WithCopy(file, Nrbf.Write(records))]);
        }

        menu.openSaveGameMenu();
        List<saveGameSlot> slots = [];
        game[Player].GetInChildren(slots, includeInactive: true);
        Assert.Equal(isTooOld, slots[0].buttonInfo.tooOldMark!.IsActiveSelf);
        game.Scene.Find<gameManager>()!.storeSaveHandOver(menu.loadFile().Single());
        game.Run(0.5);
        // The switch was turned on before saving, so it is on only if the save was really loaded;
        // a chapter begun anew has it off.
        Assert.Equal(!isTooOld, game.Get<simpleSwitch>("Power/Use").switchTurnedOn);
        Assert.InRange(Vector3.Distance(isTooOld ? beginning : saved, game[Character].Transform.Position), 0f, 0.3f);
        // Being refused must not remove the save from the list.
        Assert.Single(game.Get<saveGameSystem>(Player).loadFile());
    }

    /// <summary>Whoever plays sees no console.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ASaveThatFailsIsToldOnTheScreen(bool isCheckpoint)
    {
        using var game = TestGame.Load("save-station");
        game.Run(0.1);
        game.ExpectError("cannot", () =>
        {
            // A folder where the file belongs.
            game.Scene.Folder.CreateFolder($"Save/Save State 3-01_{(isCheckpoint ? 6 : 0)}.png/x");
            // A checkpoint goes to slot 6 and an ordinary save to slot 0, matching the folder that
            // was put in the way.
            game.Get<saveGameSystem>("Game/Players/Player 1").saveCurrentGame(isCheckpoint ? 6 : 0, false, isCheckpoint, 1, 1);
            game.RunUntil(() =>
            {
                // The file is written beside the game, on a clock of its own.
                Thread.Sleep(5);
                return game.Scene.FindPath("Toast") != null;
            });
        });
        Assert.Contains("not be saved", game["Toast"].GetInChildren<Text>()!.Value);
    }

    [Fact]
    public void TheInventoryComesBackWithItsSlotsAndTheBankForEverybody()
    {
        using var game = TestGame.FromText(
            """{ "objects": [{ "name": "Game", "gameManager": { "saveNumberToLoad": 2 }, "inventoryManager": {} }] }""");
        gameManager manager = game.Get<gameManager>("Game");
        persistanceInventoryObjectInfo rope =
            new() { name = "Rope", amount = 2, inventoryObjectName = "rope", elementIndex = 4, isEquipped = true };
        foreach (int player in new[] { 1, 2 })
        {
            manager.savePlayerInventoryList(
                new() { playerID = player, inventorySlotAmount = 10 * player, inventoryObjectList = [rope] }, 2);
            // Both players write to the same slot of the bank, first one rope and then two.
            manager.saveBankInventoryList(new() { playerID = player, inventoryObjectList = [new(rope) { amount = player }] }, 2);
        }

        inventoryListElement carried = Assert.Single(manager.loadPlayerInventoryList(2, game.Get<inventoryManager>("Game")));
        // The bank is asked for without a player. A single entry with an amount of 2 shows that
        // the later save replaced the earlier and wasn't added to it.
        inventoryListElement stored = Assert.Single(manager.loadBankInventoryList());
        // The last value was never set when saving; loading marks the entry as one to be added.
        Assert.Equal(("Rope", 2, "rope", 4, true, true), (carried.name, carried.amount,
            carried.inventoryObjectName, carried.elementIndex, carried.isEquipped, carried.addInventoryObject));
        // The stored rope isn't equipped, although the one it was made from is.
        Assert.Equal(("Rope", 2, false), (stored.name, stored.amount, stored.isEquipped));
    }

    /// <summary>
    /// Damages the file in ways that need different checks: empty, cut off, a sound list of the
    /// wrong type, and the right length with wrong letters. With a copy the weapons come back from
    /// it, without one the list is empty, and in both cases the damage is reported.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("half of it")]
    [InlineData("another list")]
    [InlineData("another letter")]
    [InlineData("half of it", false)]
    public void ADamagedFileIsSetAsideAndItsCopyHolds(string damage, bool hasCopy = true)
    {
        using var game = TestGame.FromText(Level);
        gameManager manager = game.Get<gameManager>("Game");
        manager.savePlayerWeaponList(Weapons(1, "Bow", 7), 0);
        string file = Path.Combine(game.Scene.Folder.Path, "Save", "Save Weapons 3-01.txt");
        // In the last kind each byte for B becomes an R, so "Bow" would read "Row" if nothing but
        // the layout were checked.
        byte[] damaged = damage switch
        {
            "half of it" => File.ReadAllBytes(file)[..200],
            "another list" => Nrbf.Write(new List<persistanceWeaponInfo> { new() }),
            "another letter" => [.. File.ReadAllBytes(file).Select(static letter => letter == 'B' ? (byte)'R' : letter)],
            _ => [],
        };
        File.WriteAllBytes(file, damaged);
        if (!hasCopy)
        {
            File.Delete($"{file}.copy");
        }

        game.Scene.Settings.Write("saveNumber", 0);
        game.ExpectError("is damaged", () => Assert.Equal(hasCopy ? "Bow 7" : "", Describe(manager.loadPlayerWeaponList(1))));
        Assert.Contains("damaged", game["Toast"].GetInChildren<Text>()!.Value);
        manager.savePlayerWeaponList(Weapons(1, "Sling", 3), 0);
        Assert.Equal("Sling 3", Describe(manager.loadPlayerWeaponList(1)));
        // The new save has taken the file's place, but the damaged bytes are kept beside it
        // unchanged.
        Assert.Equal(damaged, File.ReadAllBytes($"{file}.damaged"));
    }

    [Theory]
    [InlineData(int.MaxValue)]
    [InlineData(-1)]
    public void ASavedInventoryOfImpossibleSizeLeavesTheLevelsOwn(int slots)
    {
        using var game = TestGame.FromText(
            """{ "objects": [{ "name": "Game", "gameManager": { "saveNumberToLoad": 2 }, "inventoryManager": { "inventorySlotAmount": 5 } }] }""");
        gameManager manager = game.Get<gameManager>("Game");
        inventoryManager inventory = game.Get<inventoryManager>("Game");
        manager.savePlayerInventoryList(new() { playerID = 1, inventorySlotAmount = slots }, 2);
        // A size that is negative or far too large is reported, and the 5 slots that the level
        // gave remain.
        game.ExpectError("slots", () => manager.loadPlayerInventoryList(1, inventory));
        Assert.Equal(5, inventory.inventorySlotAmount);
    }

    [Fact]
    public void ASavedWeaponThatNoLongerExistsIsNamed()
    {
        using var game = TestGame.Load("save-station");
        game.Run(0.1);
        game.Get<gameManager>("Game").savePlayerWeaponList(Weapons(1, "Musket", 7), 0);
        game.Scene.Settings.Write("saveNumber", 0);
        // The save itself takes any name; the error is expected once the level is loaded again and
        // has run for a moment.
        game.ExpectError("Musket", () =>
        {
            game.Scene.ReloadLevel();
            game.Run(0.1);
        });
    }

    /// <summary>
    /// The first two lead to levels that don't exist, the others to a height where nobody can be
    /// placed.
    /// </summary>
    [Theory]
    [InlineData(-1, 0f)]
    [InlineData(1000, 0f)]
    [InlineData(0, float.NaN)]
    [InlineData(0, float.PositiveInfinity)]
    public void ASaveThatLeadsNowhereIsNotLoaded(int scene, float height)
    {
        using var game = TestGame.Load("save-station");
        game.Frames(1);
        game.ExpectError("can't be loaded", () => game.Get<gameManager>("Game").storeSaveHandOver(
            new() { saveStationScene = scene, saveStationPositionY = height }));
        // Gives a load that was wrongly accepted a frame to take effect, before the level and the
        // setting are checked.
        game.Frames(1);
        Assert.Equal("save-station", game.Scene.ActiveLevel);
        Assert.False(game.Scene.Settings.Has("loadingGame"));
    }

    private static persistanceWeaponListByPlayerInfo Weapons(int player, string name, int ammunition) =>
        new() { playerID = player, weaponList = [new() { Name = name, remainingAmmo = ammunition, isWeaponEnabled = true }] };

    /// <summary>
    /// Turns a list into text such as "Bow 5", which can be compared at once; an empty list gives
    /// an empty text.
    /// </summary>
    private static string Describe(List<persistanceWeaponInfo> weapons) =>
        string.Join(", ", weapons.Select(weapon => $"{weapon.Name} {weapon.remainingAmmo}"));
}
