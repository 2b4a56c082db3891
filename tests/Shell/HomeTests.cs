/*
 * Plays through the home screen and the saved games behind it. A test loads a level, clicks
 * buttons by their path in the scene or taps keys, lets frames pass, and checks which page, level
 * or focus results. Some tests write Save/Save State 3-01.txt themselves, as a list of
 * saveStationInfo, or change what the game wrote there, to set dates, playing times or damage that
 * play would hardly give. Components are looked up again after a level has loaded rather than kept
 * across it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class HomeTests
{
    [Fact]
    public void OneBeginsSavesQuitsAndGoesOnWhereOneWas()
    {
        using var game = TestGame.Load("home");
        game.Frames(2);
        Hand.Click(game, "Home Menu/Main/Buttons/New");
        game.Frames(3);
        Assert.NotEqual("home", game.Scene.ActiveLevel);

        game.Scene.LoadLevel("save-station");
        game.Run(0.2);
        saveGameSystem station = game.Get<saveGameSystem>("Save Station");
        // saveGame takes no argument, so the slot has to be selected first.
        station.getSaveButtonSelected(game.Get<Button>("Save Station/Canvas/Save Menu/Panel/Slots/List/Slot 1"));
        station.saveGame();

        game.Scene.LoadLevel(0);
        game.Frames(2);
        foreach ((string page, string back) in new[] { ("Load", "Save Menu/Panel/Back"),
            ("Levels", "Levels/Panel/Back"), ("Controls", "Input Manager/Controls Menu/Panel/Back") })
        {
            // Checked before each click and again after it, so the main page is also looked at
            // after coming back from the pages before.
            Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
            Hand.Click(game, $"Home Menu/Main/Buttons/{page}");
            game.Frames(2);
            Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));
            Hand.Click(game, $"Home Menu/{back}");
            game.Frames(2);
        }

        // Opened once more to leave it by key this time. Continue lies on the main page, so the
        // click on it needs Escape to have worked.
        Hand.Click(game, "Home Menu/Main/Buttons/Load");
        game.Frames(2);
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        Hand.Click(game, "Home Menu/Main/Buttons/Continue");
        game.Frames(3);
        Assert.Equal("save-station", game.Scene.ActiveLevel);
        // The right level is not enough: the character has to stand at Z = -2 again, give or take
        // 0.05.
        Assert.Equal(-2f, game["Game/Players/Player 1/Character"].Transform.Position.Z, 0.05f);
    }

    /// <summary>No list of saved games that is empty, and to fingers no keys.</summary>
    [Fact]
    public void WhoeverComesForTheFirstTimeSeesWhatIsOfUse()
    {
        using var game = TestGame.LoadOnPhone("home");
        game.Frames(3);
        List<Button> buttons = [];
        game["Home Menu/Main/Buttons"].GetInChildren(buttons);
        // Except lets "Two players" be there or not, while the other names must match in this
        // order. Load, Continue and Controls, which are clicked in other tests, must be missing
        // here.
        Assert.Equal(["New", "Levels", "Options", "Quit"], buttons.Select(static button => button.Object.Name).Except(["Two players"]));
        Assert.Matches("^[0-9.]+$", game.Get<Text>("Home Menu/Main/Version").Value);
    }

    [Theory]
    [InlineData("Levels", KeyCode.Gamepad1Button1)]
    [InlineData("Options", KeyCode.Escape)]
    [InlineData("Controls", KeyCode.Gamepad1Button1)]
    public void OneKeyLeavesEveryPage(string page, KeyCode key)
    {
        using var game = TestGame.Load("home");
        game.Frames(2);
        Assert.True(game.Get<Button>("Home Menu/Main/Buttons/New").IsPrimary);
        Hand.Click(game, $"Home Menu/Main/Buttons/{page}");
        game.Frames(2);
        // Without this check the last one would also pass if neither the click nor the key did
        // anything.
        Assert.False(game["Home Menu/Main"].IsActive);
        game.Tap(key);
        game.Frames(2);
        Assert.True(game["Home Menu/Main"].IsActive);
    }

    /// <summary>One begins at the first level; the list goes with the focus, to its last level and back.</summary>
    [Fact]
    public void KeysAloneLeadToEveryLevel()
    {
        using var game = TestGame.Load("home");
        game.Frames(2);
        Hand.Click(game, "Home Menu/Main/Buttons/Levels");
        // The first arrow only brings the focus into the list, so the loop begins on slot 1.
        game.Tap(KeyCode.RightArrow);
        game.Frames(2);
        Element view = game.Get<Element>("Home Menu/Levels/Panel/View");
        // Each pair holds the level that has the focus now and the key tapped next, so a key's
        // effect is checked one pass later. Down leads from 3 to 6 and up from 4 to 1, as in rows
        // of three. To the right of 6 there is nothing, so 6 comes twice, and the last key leads
        // from 1 up to the button checked after the loop.
        foreach ((int level, KeyCode key) in new[]
        {
            (1, KeyCode.RightArrow), (2, KeyCode.RightArrow), (3, KeyCode.DownArrow), (6, KeyCode.RightArrow), (6, KeyCode.LeftArrow),
            (5, KeyCode.LeftArrow), (4, KeyCode.UpArrow), (1, KeyCode.UpArrow),
        })
        {
            Control focused = game.Scene.Interface.Focused!;
            Assert.Equal($"Scene Slot {level}", focused.Name);
            // The list has to scroll along: a focused slot outside the visible part fails here.
            Assert.True(view.Contains(Hand.Middle(focused.Element)), focused.Name);
            game.Tap(key);
            game.Frames(2);
        }

        Assert.Equal("Together", game.Scene.Interface.Focused!.Name);
    }

    /// <summary>One byte of a file must not cost the way into the game.</summary>
    [Theory]
    [InlineData(2_000_000_000)]
    [InlineData(-7)]
    public void ADamagedNumberOfASaveHangsNothing(int number)
    {
        using var game = TestGame.Load("save-station");
        game.Run(0.1);
        // Written directly, since no slot gives such numbers. Counting up to 2,000,000,000 would
        // look like a hang, and -7 lies below any index. The file is there before the home screen
        // loads.
        game.Scene.Folder.Write("Save/Save State 3-01.txt",
            Nrbf.Write(new List<saveGameSystem.saveStationInfo> { new() { saveNumber = number, saveStationScene = 1 } }));
        game.ExpectError("damaged", () =>
        {
            game.Scene.LoadLevel("home");
            game.Run(0.5);
        });
        // The damaged entry was the only one, so there is nothing to go on with.
        Assert.False(game["Home Menu/Main/Buttons/Continue"].IsActive);
    }

    /// <summary>Its copy takes its place, and the player reads whether he can trust that.</summary>
    [Theory]
    [InlineData(true, "They are whole again: The save station")]
    [InlineData(false, "Something may be wrong in them: The save STATION")]
    [InlineData(true, "They are whole again: The save station", "the file is gone")]
    [InlineData(true, "They are whole again: The save station", "the disk is full")]
    public void ADamagedListOfGamesCostsNoGame(bool isCopyWhole, string told, string? how = null)
    {
        using var game = TestGame.Load("save-station");
        game.Run(0.1);
        game.Get<saveGameSystem>("Game/Players/Player 1").saveCurrentGame(2, false, false, -1, -1);
        const string File = "Save/Save State 3-01.txt";
        byte[] copy = game.Scene.Folder.Read(File + ".copy")!;
        // Only the first 99 bytes stay, so the list breaks off and counts as damaged. The copy
        // beside it is still whole at this point.
        game.Scene.Folder.Write(File, copy.AsMemory(0, 99));
        if (how == "the file is gone")
        {
            // Written with its namespace because the constant above takes the name File in this
            // method.
            System.IO.File.Delete(Path.Combine(game.Scene.Folder.Path, File));
        }
        else if (how == "the disk is full")
        {
            // Nothing can be set aside there.
            game.Scene.Folder.CreateFolder(File + ".damaged");
        }

        // The letters go over "station", which starts five bytes after the place where "save
        // station" is found. Both words have seven letters, so the copy keeps its length and can
        // still be read, but no longer holds what was saved.
        if (!isCopyWhole)
        {
            "STATION"u8.CopyTo(copy.AsSpan(copy.AsSpan().IndexOf("save station"u8) + "save ".Length));
            game.Scene.Folder.Write(File + ".copy", copy);
        }

        // The damage has to be reported with the name of the file, even though the copy saves the
        // game.
        game.ExpectError(File, () =>
        {
            game.Scene.LoadLevel("home");
            game.Run(0.5);
        });
        Assert.True(game["Home Menu/Main/Buttons/Continue"].IsActive);
        Assert.EndsWith(told, game["Toast"].GetInChildren<Text>()!.Value);
    }

    /// <summary>Clocks are set back, in autumn and on flights. An older file knows nothing but its dates.</summary>
    [Fact]
    public void TheLastGameIsTheOneThatWasSavedLast()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.openSaveGameMenu();
        menu.saveCurrentGame(0, false, false, -1, -1);
        List<saveGameSystem.saveStationInfo> saves = menu.loadFile();
        // Puts the first save an hour ahead, as if the clock had been set back before the second.
        // Going by dates alone, continueGame would then choose the wrong one.
        saves[0].saveDate = DateTime.Now.AddHours(1);
        game.Scene.Folder.Write("Save/Save State 3-01.txt", Nrbf.Write(saves));
        // Only the second save is made here, so the distance measured at the end tells which of
        // the two was loaded.
        Vector3 place = new(-20f, 6.2f, 5f);
        game["Game/Players/Player 1/Character"].Transform.Position = place;
        game.Run(0.5);
        menu.openSaveGameMenu();
        menu.saveCurrentGame(1, false, false, -1, -1);
        menu.continueGame();
        game.Run(0.5);
        Assert.InRange(Vector3.Distance(place, game["Game/Players/Player 1/Character"].Transform.Position), 0f, 2f);
    }

    /// <summary>
    /// However a game begins, the others stay, and none takes a slot that the player fills. Only of very many tries the shortest go.
    /// </summary>
    [Fact]
    public void NoGameBeginsInPlaceOfAnother()
    {
        using var game = TestGame.Load("training-ground");
        // These go into playTime as they stand. Of the fourteen, 2 and 3 are the shortest and have
        // to go, which leaves the twelve above 3.
        List<float> minutes = [5f, 20f, 2f, 3f, 4f, 6f, 7f, 8f, 9f, 10f, 11f, 12f, 13f, 14f];
        foreach (float played in minutes)
        {
            game.Run(0.5);
            saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
            menu.saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: true);
            List<saveGameSystem.saveStationInfo> saves = menu.loadFile();
            // The checkpoint written just now is the entry with the highest saveOrder. Changing
            // any other would give an older game a new playing time.
            saves.MaxBy(static save => save.saveOrder)!.playTime = played;
            game.Scene.Folder.Write("Save/Save State 3-01.txt", Nrbf.Write(saves));
            game.Scene.LoadLevel("home");
            game.Run(0.5);
            game.Get<homeMenu>("Home Menu").loadScene(game.Scene.Project.Levels.ToList().IndexOf("training-ground"));
        }

        game.Run(0.5);
        saveGameSystem list = game.Get<saveGameSystem>("Game/Players/Player 1");
        // Both sides are sorted, so this checks which games are left and not where they stand in
        // the list.
        Assert.Equal(minutes.Where(static played => played > 3f).Order(), list.loadFile().Select(static save => save.playTime).Order());
        game.Tap(KeyCode.Escape);
        game.Run(0.3);
        game.Get<Button>("Game/Players/Player 1/HUD/Pause Menu/Panel/Saves").Clicked.Raise();
        game.Frames(3);
        // One automatic save at the top, six empty slots for the player and eleven more automatic
        // ones: 1 + 11 are the twelve games that were kept. A slot without a visible mark counts
        // as an empty text.
        Assert.Equal(
            ["Saved on the way", "", "", "", "", "", "", .. Enumerable.Repeat("Saved on the way", 11)],
            game["Game/Players/Player 1/HUD/Save Menu/Panel/Slots/List"].Transform.ChildList.Where(static slot => slot.Object.IsActiveSelf)
                .Select(static slot => slot.Object.Find("Saved Game/Automatic") is { IsActive: true } mark ? mark.Get<Text>()!.Value : ""));

        // Keys and gamepads begin where one sees it, and a game that was saved on the way is never written over.
        Control begun = game.Scene.Interface.Focused!;
        Element view = game["Game/Players/Player 1/HUD/Save Menu/Panel/Slots"].Element!;
        Assert.True(view.Contains(Hand.Middle(begun.Element)), begun.Name);
        list.getSaveButtonSelected(
            game["Game/Players/Player 1/HUD/Save Menu/Panel/Slots/List"].Transform.ChildList.First(static slot => slot.Object.IsActiveSelf)
                .Object.Get<Button>()!);
        Assert.Equal((false, true), (list.canSave, list.canLoad));
    }

    /// <summary>Who tries a hard place again and again finds one line of it, and one of the try that came furthest.</summary>
    [Fact]
    public void TriesFromOneGameTakeEachOthersPlace()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        game.Get<saveGameSystem>("Game/Players/Player 1").saveCurrentGame(0, false, false, -1, -1);
        // Every try starts by loading the same save from slot 1, which makes them tries from one
        // game. Had they been played on from each other, they would not be rivals for one place.
        foreach (float minutes in (float[])[3f, 90f, 4f, 5f, 3.5f])
        {
            saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
            menu.openSaveGameMenu();
            menu.getSaveButtonSelected(game.Get<Button>("Game/Players/Player 1/HUD/Save Menu/Panel/Slots/List/Slot 1"));
            menu.loadGame();
            game.Run(0.5);
            // Set before the checkpoint is saved, so that it is stored with it. playTime counts
            // seconds, hence the factor of 60 here and the division below.
            game.Get<gameManager>("Game").playTime = minutes * 60f;
            game.Get<saveGameSystem>("Game/Players/Player 1").saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: true);
        }

        // The 0 is the save that all tries began from. Of the tries, 4 is gone while 90 and 5
        // stay. The cast cuts 3.5 to 3, so the check does not tell whether that entry is the first
        // try or the last.
        Assert.Equal([0, 3, 5, 90],
            game.Get<saveGameSystem>("Game/Players/Player 1").loadFile().Select(static save => (int)(save.playTime / 60f)).Order());
    }

    /// <summary>Whichever way leads into a game: he had chosen that, and chooses when it ends.</summary>
    [Fact]
    public void WhoPlaysThroughHisOwnEyesBeginsEachLevelSo()
    {
        using var game = TestGame.Load("on-foot");
        game.Run(0.5);
        // The second pass goes on in the level where the first one ended. V turns the view to
        // first person in the first pass and back in the second, and each time the level begun
        // from the home screen has to keep that choice.
        foreach (bool isFirst in (bool[])[true, false])
        {
            game.Tap(KeyCode.V);
            game.Run(0.5);
            game.Get<menuPause>("Game/Players/Player 1/HUD").confirmGoToHomeMenu();
            game.Run(0.5);
            game.Get<homeMenu>("Home Menu").loadScene(game.Scene.Project.Levels.ToList().IndexOf("long-road"));
            game.Run(0.5);
            Assert.Equal(isFirst, game.Scene.Find<playerCamera>()!.isFirstPersonActive());
        }
    }

    /// <summary>A friend who comes for an evening need not begin with the training ground.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void EachLevelCanBeChosenForTwo(bool isForTwo)
    {
        using var game = TestGame.Load("home");
        // Plugged in for both cases, so the second player must come from the choice in the menu
        // and not from the gamepad alone.
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Frames(2);
        Hand.Click(game, "Home Menu/Main/Buttons/Levels");
        if (isForTwo)
        {
            Hand.Click(game, "Home Menu/Levels/Panel/Together");
        }

        Hand.Click(game, "Home Menu/Levels/Panel/View/List/Scene Slot 3");
        game.Run(0.5);
        Assert.Equal("long-road", game.Scene.ActiveLevel);
        Assert.Equal(isForTwo, game.Scene.FindPath("Game/Players/Player 2") != null);
    }

    [Fact]
    public void SavingTheControlsLeadsBackToTheHomeScreen()
    {
        using var game = TestGame.Load("home");
        game.Frames(2);
        Hand.Click(game, "Home Menu/Main/Buttons/Controls");
        game.Frames(2);
        Hand.Click(game, "Home Menu/Input Manager/Controls Menu/Panel/Buttons/Save");
        game.Frames(2);
        Assert.True(game["Home Menu/Main"].IsActive);
    }

    [Fact]
    public void ASceneThatIsNotToBeAddedKeepsItsNumber()
    {
        using var game = TestGame.Load("scene-menu");
        game.Frames(2);
        Transform list = game["Home Menu/Levels/Panel/View/List"].Transform;
        // Number 2 is left out, and the third scene does not move up: slot, label and the level it
        // leads to all stay with 3.
        Assert.Equal(["Scene Slot 1", "Scene Slot 3"], list.ChildList.Where(slot => slot.Object.IsActiveSelf).Select(slot => slot.Name));
        Assert.Equal("3 - Checkpoints", game.Get<Text>("Home Menu/Levels/Panel/View/List/Scene Slot 3/Name").Value);

        Hand.Click(game, "Home Menu/Main/Buttons/Levels");
        game.Frames(2);
        Assert.Empty(TextsFitTests.FindProblems(game.Scene.Interface));

        // At its top.
        Assert.Equal(1f, game.Get<ScrollBar>("Home Menu/Levels/Panel/Bar").Value);
        Hand.Click(game, "Home Menu/Levels/Panel/View/List/Scene Slot 3");
        game.Frames(2);
        Assert.Equal("checkpoints", game.Scene.ActiveLevel);
    }
}
