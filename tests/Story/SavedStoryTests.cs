/*
 * Plays stretches of whole levels, saves over a checkpoint, loads it in the same TestGame and
 * compares what the game then holds with what stood before. Each test but the one about the last
 * picture goes through SaveAndLoad, which also lets half a second pass before anything is asked.
 * Corridor, Talk and Tutorials look their component up at each call, so no test leans on one that
 * it kept from before the load.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whole games, saved and loaded: what players were told, read, found and marked is still so.</summary>
[Trait("Length", "Long")]
public sealed class SavedStoryTests
{
    private const string Player = "Game/Players/Player 1", Hud = $"{Player}/HUD";

    [Fact]
    public void NobodyIsToldTwice()
    {
        using var game = TestGame.Load("long-road");
        game.Run(0.5);
        // The flag and the index are set by hand, so no conversation has to be played to have
        // something worth saving.
        Talk(game).completeDialogInfoList[0].dialogInfoList[0].dialogInfoDisabled = true;
        Talk(game).setCompleteDialogIndex(1);
        Explain(game);
        // The page opens some time after it is asked for, and it has to be open before closing it
        // can count as having read it.
        game.RunUntil(() => Tutorials(game).tutorialOpened);
        Tutorials(game).closeTutorial();
        SaveAndLoad(game);

        Assert.True(Talk(game).completeDialogInfoList[0].dialogInfoList[0].dialogInfoDisabled);
        Assert.Equal(1, Talk(game).currentDialogIndex);
        Explain(game);
        // A second gives the page time to open again if the load had forgotten it; asked at once,
        // the check would pass for nothing.
        game.Run(1);
        Assert.False(Tutorials(game).tutorialOpened);
    }

    [Fact]
    public void WhoCameAlongIsStillThere()
    {
        using var game = TestGame.Load("long-road");
        game.Run(0.5);
        // The point is in Ada's own space, two metres before her, wherever the level puts her and
        // whichever way she faces.
        game[$"{Player}/Character"].Transform.Position = game["Ada"].Transform.ToWorldPoint(new Vector3(0f, 0.2f, 2f));
        game.RunUntil(() => game.Get<findObjectivesSystem>("Ada").partner != null);
        // He leaves her by a leap and saves half a second later. After the load she must find him
        // within 3 seconds and stand 0.5 to 6 m away, neither left behind nor inside him.
        game[$"{Player}/Character"].Transform.Position = new Vector3(-35f, 6.5f, 228f);
        game.Run(0.5);
        SaveAndLoad(game);
        game.RunUntil(() => game.Get<findObjectivesSystem>("Ada").partner != null, atMost: 3);
        Assert.InRange(Vector3.Distance(game["Ada"].Transform.Position, game[$"{Player}/Character"].Transform.Position), 0.5f, 6f);
    }

    /// <summary>The beacon has its lamp, which nobody carries any more, and wants only the battery.</summary>
    [Fact]
    public void WhatWasPutIntoADeviceIsStillInIt()
    {
        using var game = TestGame.Load("stolen-light");
        game.Run(0.5);
        PutIn(game, "Lamp bulb");
        SaveAndLoad(game);
        // One of two parts leaves the light off, and a message that names only the battery shows
        // that the lamp still counts.
        Assert.False(game["Light again"].IsActive);
        Assert.Equal("Battery missing", game.Get<deviceStringAction>("Beacon socket").getDeviceAction());
        PutIn(game, "Battery");
        Assert.True(game["Light again"].IsActive);
    }

    /// <summary>A chapter's last page tells of all of it, not of what came after the last save.</summary>
    [Fact]
    public void TheLastPageCountsFromTheBeginning()
    {
        using var game = TestGame.Load("stolen-light");
        game.Run(0.5);
        game[$"{Player}/Character"].Transform.Position = game["Sentry"].Transform.ToWorldPoint(new Vector3(0f, 0.1f, 3f));
        game.RunUntil(() => game.Get<findObjectivesSystem>("Sentry").onSpotted);
        game[$"{Player}/Character"].Transform.Position = new Vector3(0f, 1.4f, -70f);
        game.Run(1);
        // The expected time adds the clock before the save to the clock after the load. With 2.9
        // and 0.5 seconds that is 3.4, cut to 3 and written "0:03 minutes". The fixed "0:" holds
        // only while the sum stays below a minute.
        double before = game.Scene.Time.Now;
        SaveAndLoad(game);
        game.Get<levelEnd>("End").finish();
        Assert.Equal($"0:{(int)(before + game.Scene.Time.Now):00} minutes", game.Get<Text>("End/Last Page/Panel/Time").Value);
        Assert.Equal("One guard saw you.", game.Get<Text>("End/Last Page/Panel/Sightings").Value);
    }

    /// <summary>He can't be hurt any more, and blows would drown the music.</summary>
    [Fact]
    public void NobodyFightsOnBehindTheLastPicture()
    {
        using var game = TestGame.Load("stolen-light");
        game.Run(0.5);
        game[$"{Player}/Character"].Transform.Position = game["Sentry"].Transform.ToWorldPoint(new Vector3(0f, 0.1f, 3f));
        findObjectivesSystem sentry = game.Get<findObjectivesSystem>("Sentry");
        game.RunUntil(() => sentry.onSpotted);
        game.Get<levelEnd>("End").finish();
        // The hero still stands before the sentry, who must give him up within 3 seconds and not
        // have spotted him again two seconds later.
        game.RunUntil(() => !sentry.onSpotted, atMost: 3);
        game.Run(2);
        Assert.False(sentry.onSpotted);
    }

    [Fact]
    public void TheMapShowsWhatWasFoundAndMarked()
    {
        using var game = TestGame.Load("old-station");
        game.Run(0.5);
        Assert.False(Corridor(game).mapPartEnabled);
        game[$"{Player}/Character"].Transform.Position = new Vector3(0f, 0f, 18f);
        game.Run(0.1);
        Assert.True(Corridor(game).mapPartEnabled);
        mapSystem map = game.Get<mapSystem>(Hud);
        map.openOrCloseMap(true);
        game.Run(1);
        map.placeMark();
        map.placeMark();
        // Only the second mark is left, so a load that numbered the marks afresh would bring it
        // back as Mark_1 and fail below.
        game["Mark_1"].Destroy();
        Vector3 place = game["Mark_2"].Transform.Position;
        map.openOrCloseMap(false);
        SaveAndLoad(game);

        Assert.True(Corridor(game).mapPartEnabled);
        Assert.True(Vector3.Distance(place, game["Mark_2"].Transform.Position) < 0.01f);
        Assert.True(game[$"{Hud}/Map View/Window/Icons/Mark_2"].IsActive);
    }

    private static mapTileBuilder Corridor(TestGame game) => game.Get<mapTileBuilder>("The old station/Map/Corridor");

    private static dialogContentSystem Talk(TestGame game) => game.Scene.Find<dialogContentSystem>()!;

    private static playerTutorialSystem Tutorials(TestGame game) => game.Get<playerTutorialSystem>(Hud);

    private static void Explain(TestGame game) =>
        game.Get<tutorialActivatorSystem>("Maze/Driving from afar").activateTutorial(game[$"{Player}/Character"]);

    /// <summary>
    /// Picks the thing up by name, stands at the socket and presses the use key. The last check
    /// makes sure that the thing has left the inventory, so a failed use shows here and not later
    /// in the test.
    /// </summary>
    private static void PutIn(TestGame game, string thing)
    {
        game.Get<inventoryManager>($"{Player}/Character").tryToPickUpObjectByName(thing);
        game[$"{Player}/Character"].Transform.Position = game["Beacon socket"].Transform.ToWorldPoint(new Vector3(0f, 0.1f, -1.2f));
        game.Run(0.3);
        game.Tap(KeyCode.E);
        game.Frames(3);
        Assert.False(game.Get<inventoryManager>($"{Player}/Character").inventoryList.Exists(slot => slot.amount > 0 && slot.Name == thing));
    }

    private static void SaveAndLoad(TestGame game)
    {
        saveGameSystem menu = game.Get<saveGameSystem>(Player);
        menu.saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: true);
        menu.reloadLastCheckpoint();
        game.Run(0.5);
    }
}
