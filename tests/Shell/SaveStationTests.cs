/*
 * Loads the save-station scene anew in each test and checks what saving, loading and deleting do
 * to files, slots and characters. Some tests work through keys, mouse and gamepad: WalkToStation
 * opens the station's menu, Choose picks a slot and Click presses a button in that menu. Others
 * call saveGameSystem directly, on the station or on the player's own menu, and both work on the
 * same saves. Either way a slot has to be chosen before saving, loading or deleting, and chosen
 * again once the menu has been reopened. Shown reads back what a slot displays.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Plays the room with the save station as a person would.</summary>
public sealed class SaveStationTests
{
    /// <summary>
    /// Path of the station's menu, to which the helpers append. The player's own menu lies under
    /// Player 1's HUD and is spelled out where it is used.
    /// </summary>
    private const string Menu = "Save Station/Canvas/Save Menu";
    private const string Character = "Game/Players/Player 1/Character";

    [Fact]
    public void WhatWasSavedAtTheStationBringsThePlayerBackThere()
    {
        using var game = TestGame.Load("save-station");
        WalkToStation(game);
        Choose(game, 1);
        // An empty slot can be chosen, but offers nothing to load.
        Assert.False(game.Get<Button>($"{Menu}/Panel/Actions/Load").IsInteractable);
        Click(game, "Panel/Actions/Save");

        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "saved");
        Assert.Equal("The save station", Shown(game, 1, "Chapter"));
        // The quoted slashes stay literal; a bare slash would turn into the separator of the
        // current culture.
        Assert.Equal(DateTime.Now.ToString("dd'/'MM'/'yy"), Shown(game, 1, "Saved/Date"));
        // Accepts one to nine seconds, so a clock that stood still and shows 00:00:00 fails.
        Assert.Matches("00:00:0[1-9]", Shown(game, 1, "Played/Time"));
        Assert.NotNull(game.Get<RawImage>($"{Slot(1)}/Frame/Picture").Texture);
        // "Chapter -" is the text of an empty slot: saving into slot 1 must leave slot 0 alone.
        Assert.Equal("Chapter -", Shown(game, 0, "Chapter"));

        Click(game, "Panel/Back");
        Assert.True(game.Scene.Input.Cursor.Lock == CursorLock.Locked);
        game.Hold(2, KeyCode.S);
        Assert.True(game[Character].Transform.Position.Z < -3f);

        WalkToStation(game);
        Choose(game, 1);
        Click(game, "Panel/Actions/Load");
        game.Frames(3);
        Assert.False(game[Menu].IsActive);
        // WalkToStation stops beyond -1.2, both before the save and before the load. A z of -2
        // therefore shows that loading moved the character, and the camera rig has to come along.
        Assert.Equal(-2f, game[Character].Transform.Position.Z, 0.05f);
        Assert.Equal(-2f, game["Game/Players/Player 1/Camera Rig"].Transform.Position.Z, 0.05f);

        WalkToStation(game);
        Choose(game, 1);
        Click(game, "Panel/Actions/Delete");
        game.Tap(KeyCode.Escape);
        game.Frames(3);
        // Escape closes only the question and leaves the menu behind it open.
        Assert.Equal((true, false), (game[Menu].IsActive, game[$"{Menu}/Question"].IsActive));
        Click(game, "Panel/Actions/Delete");
        // Leaves the station with the question still open. WalkToStation then opens the menu
        // again, and the old question must not return with it, because no slot is chosen by then.
        game.Tap(KeyCode.E);
        game.Frames(3);
        WalkToStation(game);
        Assert.False(game[$"{Menu}/Question"].IsActive, "it asks about no slot");
        Choose(game, 1);
        Click(game, "Panel/Actions/Delete");
        Click(game, "Question/Box/Answers/Delete");
        Assert.Equal("Chapter -", Shown(game, 1, "Chapter"));
        Choose(game, 1);
        Assert.False(game.Get<Button>($"{Menu}/Panel/Actions/Load").IsInteractable);
    }

    [Fact]
    public void AStationThatALiftCarriesSavesWhereItIs()
    {
        using var game = TestGame.Load("save-station");
        game.Frames(1);
        saveGameSystem station = game.Get<saveGameSystem>("Save Station");
        // The station moves after its first frame, so a position remembered from the start would
        // be 7 too low.
        game["Save Station"].Transform.Position += new Vector3(0f, 7f, 0f);
        Choose(game, 0, station);
        station.saveGame();
        // A save also leaves a checkpoint entry in the list. Single throws unless exactly one
        // other entry remains.
        saveGameSystem.saveStationInfo own = station.loadFile().Single(static one => !one.isCheckpointSave);
        Assert.Equal(game["Save Station/Place"].Transform.Position.Y, own.saveStationPositionY, 0.01f);
    }

    /// <summary>A friend may be playing, too, and "Load" lies beside "Save".</summary>
    [Fact]
    public void WhoLoadsAfterAWhileIsAskedBefore()
    {
        using var game = TestGame.Load("save-station");
        WalkToStation(game);
        Choose(game, 1);
        Click(game, "Panel/Actions/Save");
        Click(game, "Panel/Back");
        game.Hold(2, KeyCode.S);
        // The first test loads without a question soon after saving; the extra time here is what
        // makes Load ask.
        game.Run(10);
        float place = game[Character].Transform.Position.Z;
        WalkToStation(game);
        Choose(game, 1);
        Click(game, "Panel/Actions/Load");
        // Keep drops only the question. The menu stays open with the slot still chosen, so Load
        // can be pressed again at once.
        Click(game, "Load Question/Box/Answers/Keep");
        Assert.True(game[Menu].IsActive);
        Click(game, "Panel/Actions/Load");
        Click(game, "Load Question/Box/Answers/Load");
        game.Frames(3);
        Assert.False(game[Menu].IsActive);
        Assert.NotEqual(place, game[Character].Transform.Position.Z, 0.5f);
    }

    /// <summary>It asks first, as it does everybody.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(2)]
    public void AGamepadSavesOverAGameWithoutSearchingForTheButton(int slot)
    {
        using var game = TestGame.Load("save-station");
        WalkToStation(game);
        Choose(game, slot);
        // Fills the slot with the mouse first, so that the gamepad meets a save it would
        // overwrite.
        Click(game, "Panel/Actions/Save");
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Frames(2);
        game.Scene.Interface.Focus(game.Get<Button>(Slot(slot)), isSeen: true);
        // The first press goes from the slot to Save, the second from Save into the question. The
        // cast is needed because foreach gives a collection expression no type of its own.
        foreach (string asked in (string[])["Panel/Actions/Save", "Save Question"])
        {
            game.Tap(InputState.GamepadButton(1, 0));
            game.Frames(2);
            // Compares only the start of the path, so any answer inside the question may hold the
            // focus.
            Assert.StartsWith($"{Menu}/{asked}", game.Scene.Interface.Focused!.Object.Path);
        }
    }

    [Fact]
    public void WhoeverUsesTheStationSavesTheThingsOfAll()
    {
        using TestGame game = Party.Open("save-station");
        game.Run(0.1);
        Party.Become(game, 2);
        game.Run(0.1);
        string[] characters = [Character, "Game/Players/Player 2/Character"];
        // Set on the second character only, yet the weapons file is expected in both rounds, also
        // when the first character saves.
        game.Get<playerWeaponsManager>(characters[1]).saveCurrentPlayerWeaponsToSaveFile = true;
        foreach (string user in characters)
        {
            foreach (string character in characters)
            {
                // Puts the user in front of the station and the other one 20 units aside, so that
                // only the user is near it when E is tapped.
                game[character].Transform.Position = new(character == user ? 0f : 20f, 0f, -1.5f);
            }

            game.Run(0.2);
            game.Tap(KeyCode.E);
            game.Frames(2);
            Choose(game, 1);
            Click(game, "Panel/Actions/Save");
            // In the second round slot 1 holds the save of the first, so the station asks. Until
            // the answer comes, no weapons file may be written.
            if (user == characters[1])
            {
                Assert.False(game.Scene.Folder.Exists("Save/Save Weapons 3-01.txt"), "the first one's game is gone unasked");
                Click(game, "Save Question/Box/Answers/Save");
                Assert.False(game[$"{Menu}/Save Question"].IsActive);
            }

            Assert.True(game.Scene.Folder.Exists("Save/Save Weapons 3-01.txt"));
            Click(game, "Panel/Back");
            // Removes the file so that the next round has to write its own; otherwise the check
            // above would pass on the old one.
            game.Scene.Folder.Delete("Save/Save Weapons 3-01.txt");
        }
    }

    [Fact]
    public void ASaveRemembersWhereThePlayerLooked()
    {
        using var game = TestGame.Load("save-station");
        game.Run(0.2);
        game.Scene.Input.MoveMouseBy(new(400f, -120f));
        game.Run(1);
        Vector3 look = Look();
        // Makes sure the mouse really turned the view sideways. Otherwise a load that merely
        // resets the view could pass.
        Assert.InRange(MathF.Abs(look.X), 0.2f, 1f);
        saveGameSystem own = game.Get<saveGameSystem>("Game/Players/Player 1");
        own.openSaveGameMenu();
        Button slot = game.Get<Button>("Game/Players/Player 1/HUD/Save Menu/Panel/Slots/List/Slot 1");
        own.getSaveButtonSelected(slot);
        own.saveGame();

        game.Scene.Input.MoveMouseBy(new(-900f, 200f));
        game.Run(1);
        // A dot product below 0.9 means the view is now more than about 25 degrees away from the
        // saved one; above 0.999, further down, means within about 3 degrees.
        Assert.True(Vector3.Dot(look, Look()) < 0.9f);
        own.getSaveButtonSelected(slot);
        own.loadGame();
        game.Run(0.5);
        Assert.True(Vector3.Dot(look, Look()) > 0.999f, $"looked {look}, now {Look()}");

        // Reads the camera afresh on each call, so the same expression serves before and after
        // loading.
        Vector3 Look() => game.Get<Camera>("Game/Players/Player 1/Camera Rig/Pivot/View/Main Camera").Transform.Forward;
    }

    /// <summary>Its window had opened and closed before, and a loaded game tells that again.</summary>
    [Fact]
    public void ALoadedGameTellsOfAUsedStationInSilence()
    {
        using var game = TestGame.Load("save-station");
        WalkToStation(game);
        Choose(game, 1);
        Click(game, "Panel/Back");
        WalkToStation(game);
        Choose(game, 1);
        Click(game, "Panel/Actions/Save");
        // Gives sounds from the earlier openings time to end, so that a "menu-open" voice found
        // below would come from the load.
        game.Run(2);
        Choose(game, 1);
        Click(game, "Panel/Actions/Load");
        game.Frames(3);
        Assert.False(game[Menu].IsActive);
        Assert.DoesNotContain(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "menu-open");
    }

    /// <summary>
    /// Neither the first nor the last in the list, but the one that was saved last; and there the player faces as before.
    /// </summary>
    [Fact]
    public void ContinueGoesOnWithTheNewestSave()
    {
        using var game = TestGame.Load("save-station");
        game.Run(0.1);
        saveGameSystem own = game.Get<saveGameSystem>("Game/Players/Player 1");
        // Slots 0 and 1 are saved twice. The last save goes to slot 1 with x 5 and a turn of -90
        // degrees, so picking the first slot, the last slot or an older save ends at another x.
        foreach ((int slot, float x, float turn) in new[] { (0, -4f, 0f), (1, 8f, 180f), (0, 3f, 90f), (2, -7f, 0f), (1, 5f, -90f) })
        {
            game[Character].Transform.SetPose(new Vector3(x, 0f, -5f), Rotation.Euler(0f, turn, 0f));
            own.openSaveGameMenu();
            own.getSaveButtonSelected(game.Get<Button>(
                $"Game/Players/Player 1/HUD/Save Menu/Panel/Slots/List/{(slot == 0 ? "Slot 1" : $"Save Game Slot {slot + 1}")}"));
            own.saveGame();
            // Real time, not game time: it keeps two saves from falling into the same instant.
            Thread.Sleep(5);
        }

        own.continueGame();
        game.Frames(3);
        Transform player = game[Character].Transform;
        Assert.Equal(5f, player.Position.X, 0.1f);
        // A turn of -90 degrees faces along negative X. The limit of 0.98 allows about 11 degrees
        // of deviation.
        Assert.True(Vector3.Dot(player.Forward, -Vector3.UnitX) > 0.98f, $"faces {player.Forward}");
    }

    /// <summary>Without walking past all other slots. One that holds a save is asked about, and pressing on keeps it.</summary>
    [Fact]
    public void KeysSaveIntoAnEmptySlotAtOnceAndComeBackToIt()
    {
        using var game = TestGame.Load("save-station");
        WalkToStation(game);
        Button slot = game.Get<Button>(Slot(1));
        game.Scene.Interface.Focus(slot, isSeen: true);
        // The first press on a slot only moves the focus to Save; the second saves, and the focus
        // returns to the slot.
        Press();
        Assert.Equal("Save", game.Scene.Interface.Focused!.Name);
        Press();
        Assert.Equal("The save station", Shown(game, 1, "Chapter"));
        Assert.Same(slot, game.Scene.Interface.Focused);

        string played = Shown(game, 1, "Played/Time");
        // Makes an overwrite visible: a new save would show at least 100 seconds more than the old
        // one.
        game.Get<gameManager>("Game").playTime = 100f;
        // Three presses go from the slot to Save, from Save to the question, and then take the
        // focused answer, which has to be the one that keeps the save.
        for (int i = 0; i < 3; i++)
        {
            Press();
        }

        Assert.False(game[$"{Menu}/Save Question"].IsActive);
        Assert.Equal(played, Shown(game, 1, "Played/Time"));

        void Press()
        {
            game.Tap(KeyCode.Return);
            game.Frames(2);
        }
    }

    [Fact]
    public void EachSaveTellsHowLongTheWholeGameWasPlayed()
    {
        using var game = TestGame.LoadToSave("save-station");
        // Each save adds the seconds since the previous one, whatever its slot: 100, 150, 200,
        // then 90200 seconds. The last is 25:03:20 and appears as 01:03:20, since whole days are
        // not shown.
        foreach ((int slot, float seconds, string shown) in new[] { (1, 100f, "00:01:40"),
            (1, 50f, "00:02:30"), (0, 50f, "00:03:20"), (2, 90000f, "01:03:20") })
        {
            SaveAfter(seconds, slot, shown);
        }

        Choose(game, 1, game.Get<saveGameSystem>("Save Station"));
        game.Get<saveGameSystem>("Save Station").loadGame();
        game.Frames(2);
        // Loading slot 1 takes the total back to its 150 seconds, so 10 more give 160, or
        // 00:02:40.
        SaveAfter(10f, 0, "00:02:40");

        void SaveAfter(float seconds, int slot, string shown)
        {
            saveGameSystem station = game.Get<saveGameSystem>("Save Station");
            // No frame runs between this and the save, so the shown time is exact to the second.
            game.Get<gameManager>("Game").playTime = seconds;
            Choose(game, slot, station);
            station.saveGame();
            Assert.Equal(shown, Shown(game, slot, "Played/Time"));
        }
    }

    [Fact]
    public void ASaveThatCantBeWrittenLeavesTheSlotAsItWas()
    {
        using var game = TestGame.Load("save-station");
        saveGameSystem station = game.Get<saveGameSystem>("Save Station");
        game.Frames(1);
        Choose(game, 0, station);
        station.saveGame();
        string[] files = Directory.GetFiles(Path.Combine(game.Scene.Folder.Path, "Save"));
        // The contents of the files after the first good save, to compare with once the second
        // save has failed.
        byte[][] before = [.. files.Select(File.ReadAllBytes)];

        // A folder in the place of the picture: the disk refuses the last file of the save.
        Directory.CreateDirectory(Path.Combine(game.Scene.Folder.Path, "Save", "Save State 3-01_1.png"));
        Choose(game, 1, station);
        game.ExpectError("cannot write", station.saveGame);

        Assert.Equal("Chapter -", Shown(game, 1, "Chapter"));
        Assert.Equal(before, files.Select(File.ReadAllBytes));
        // Only the save in slot 0 may be listed; the failed one must leave no entry.
        Assert.Single(station.loadFile(), static one => !one.isCheckpointSave);
    }

    /// <summary>He may have saved in a moment that he can't survive. No row moves under his pointer meanwhile.</summary>
    [Fact]
    public void BesideAGameOfHisOwnLiesOneThatSparesHim()
    {
        using var game = TestGame.Load("save-station");
        saveGameSystem station = game.Get<saveGameSystem>("Save Station");
        game.Frames(1);
        for (int slot = 0; slot < 2; slot++)
        {
            Choose(game, slot, station);
            int row = game[Slot(slot)].Transform.SiblingIndex;
            station.saveGame();
            Assert.Equal(row, game[Slot(slot)].Transform.SiblingIndex);
            // The checkpoint comes first and there is only one: after the first save the list
            // reads true, false, and after the second true, false, false.
            Assert.Equal([true, .. Enumerable.Repeat(false, slot + 1)], station.loadFile().Select(static one => one.isCheckpointSave));
            // The checkpoint is written along with the save but must not count as the newer of the
            // two.
            Assert.False(station.loadFile().MaxBy(static one => one.saveOrder)!.isCheckpointSave);
        }

        // The row of the checkpoint is looked up only after the menu has been opened again,
        // because saving itself must not move rows.
        station.activateSaveStation();
        Button top = station.slots.findUppermost()!;
        Assert.True(station.slots.saveGameListElements.Find(one => one.button == top)!.holdsCheckpoint);
    }

    [Fact]
    public void ADamagedPictureOnlyCostsThePicture()
    {
        using var game = TestGame.Load("save-station");
        saveGameSystem station = game.Get<saveGameSystem>("Save Station");
        game.Frames(1);
        Choose(game, 0, station);
        station.saveGame();
        File.WriteAllText(Path.Combine(game.Scene.Folder.Path, "Save", "Save State 3-01_0.png"), "not a picture");

        // Opening the menu reads the pictures. The damaged one is reported as an error, yet the
        // slot keeps its text and merely stays without a texture.
        game.ExpectError("is damaged", station.activateSaveStation);
        Assert.Equal("The save station", Shown(game, 0, "Chapter"));
        Assert.Null(game.Get<RawImage>($"{Slot(0)}/Frame/Picture").Texture);
    }

    [Fact]
    public void ASaveDeletedInOneMenuIsGoneInTheOther()
    {
        using var game = TestGame.Load("save-station");
        saveGameSystem station = game.Get<saveGameSystem>("Save Station"), own = game.Get<saveGameSystem>("Game/Players/Player 1");
        game.Frames(1);
        Choose(game, 0, station);
        station.saveGame();
        own.openSaveGameMenu();
        own.getSaveButtonSelected(game.Get<Button>("Game/Players/Player 1/HUD/Save Menu/Panel/Slots/List/Slot 1"));
        Assert.True(own.canLoad && own.canDelete);
        own.deleteGame();

        // The station has to read the saves again when it opens; a list kept from its own save
        // would still offer the deleted one.
        station.activateSaveStation();
        Choose(game, 0, station);
        Assert.False(station.canLoad);
    }

    /// <summary>
    /// Needs a closed menu and a character short of the station. It walks forward until z passes
    /// -1.2, taps E and checks that the menu and the cursor have appeared.
    /// </summary>
    private static void WalkToStation(TestGame game)
    {
        game.Run(0.1);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => game[Character].Transform.Position.Z > -1.2f);
        game.Scene.Input.Release(KeyCode.W);
        game.Frames(2);
        game.Tap(KeyCode.E);
        game.Frames(2);
        Assert.True(game[Menu].IsActive && game.Scene.Input.Cursor.IsVisible);
    }

    /// <summary>
    /// Counts from 0, while the object names count from 1 and the first differs in form: index 0 is
    /// "Slot 1", index 1 is "Save Game Slot 2".
    /// </summary>
    private static string Slot(int index) => $"{Menu}/Panel/Slots/List/{(index == 0 ? "Slot 1" : $"Save Game Slot {index + 1}")}";

    private static string Shown(TestGame game, int slot, string part) => game.Get<Text>($"{Slot(slot)}/Saved Game/{part}").Value;

    /// <summary>
    /// Clicks the slot as a person would, so the menu has to be open.
    /// </summary>
    private static void Choose(TestGame game, int slot)
    {
        Hand.Click(game, Slot(slot));
    }

    /// <summary>
    /// Tells the station directly which slot is chosen, which also works while its menu has not
    /// been opened.
    /// </summary>
    private static void Choose(TestGame game, int slot, saveGameSystem station) =>
        station.getSaveButtonSelected(game.Get<Button>(Slot(slot)));

    private static void Click(TestGame game, string button)
    {
        Hand.Click(game, $"{Menu}/{button}");
    }
}
