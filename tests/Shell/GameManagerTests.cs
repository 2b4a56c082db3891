/*
 * Tests what a `gameManager` takes over from a save: the player's place, the belongings of each
 * player and the play time. For a place, `HandOver` writes the keys of a waiting load into the
 * stored settings. This must come before `LoadLevel`, as the manager reads them when the level
 * starts, and two frames then pass before the result is checked. The player begins at the origin,
 * so one who is still there shows that the saved place was refused.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class GameManagerTests
{
    /// <summary>
    /// The floor is 20 wide and 1 thick with its middle at -0.5, so its top lies at height 0 and
    /// its edges at 10 and -10.
    /// </summary>
    private const string Level = """
        { "objects": [
            { "name": "Manager", "gameManager": { "loadEnabled": true, "mainPlayerGameObject": "Player", "mainPlayerCameraGameObjec": "Rig" } },
            { "name": "Player" }, { "name": "Rig" },
            { "name": "Floor", "position": [0, -0.5, 0], "solid": { "size": [20, 1, 20] } },
        ] }
        """;

    [Fact]
    public void AHandedOverSavePutsThePlayerOnTheGroundOfItsStation()
    {
        using var game = new TestGame(("levels/test.json", Level));
        HandOver(game.Scene.Settings, new Vector3(5f, 3f, 5f));
        game.Scene.LoadLevel("test");
        game.Frames(2);

        // The station hangs 3 above the floor, and the player must end up on the floor below it.
        // The camera rig goes with him.
        Assert.Equal(new Vector3(5f, 0f, 5f), Round(game["Player"].Transform.Position));
        Assert.Equal(90f, game["Player"].Transform.EulerAngles.Y, 3);
        Assert.Equal(new Vector3(5f, 0f, 5f), Round(game["Rig"].Transform.Position));
        // The key has to be gone after use, or the next level would place the player by the same
        // save again.
        Assert.False(game.Scene.Settings.Has("loadingGame"));
    }

    [Fact]
    public void ADamagedPlaceLeavesThePlayerWhereTheLevelPutIt()
    {
        using var game = new TestGame(("levels/test.json", Level));
        HandOver(game.Scene.Settings, new Vector3(float.NaN, 3f, 5f));
        game.ExpectError("damaged", () =>
        {
            game.Scene.LoadLevel("test");
            game.Frames(2);
        });

        Assert.Equal(Vector3.Zero, game["Player"].Transform.Position);
    }

    /// <summary>
    /// He jumped over the edge, or was between two walls that pull, when the game was saved. In a window the ways of a level are found out
    /// beside its first frames.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoWasSavedOverADepthStandsBesideIt(bool asInAWindow)
    {
        using TestGame game = asInAWindow
            ? TestGame.AsInAWindow(("levels/test.json", Level)) : new TestGame(("levels/test.json", Level));
        // At 13 he is 3 beyond the edge at 10, with nothing below. He must be put on the floor
        // near that edge, not back at the origin.
        HandOver(game.Scene.Settings, new Vector3(13f, 2f, 5f));
        game.Scene.LoadLevel("test");
        game.Frames(2);
        Vector3 place = game["Player"].Transform.Position;
        Assert.InRange(place.X, 9f, 10.01f);
        Assert.Equal(0f, place.Y, 0.1f);
    }

    /// <summary>A damaged file, or a level that has changed since.</summary>
    [Fact]
    public void APlaceWithoutGroundIsNotBelieved()
    {
        using var game = new TestGame(("levels/test.json", Level));
        // Unlike a place just over the edge, 5000 has no floor anywhere near, so the player stays
        // at the start of the level.
        HandOver(game.Scene.Settings, new Vector3(5000f, 3f, 5f));
        game.Scene.LoadLevel("test");
        game.Frames(2);
        Assert.Equal(Vector3.Zero, game["Player"].Transform.Position);
    }

    /// <summary>The player stays where he asked for it, and may begin anew there: with empty hands.</summary>
    [Fact]
    public void ASaveWhoseLevelIsBrokenGivesNothingToTheNextGame()
    {
        using var game = new TestGame(
            ("project.json", """{ "levels": ["test", "broken"] }"""), ("levels/test.json", Level), ("levels/broken.json", "{"));
        game.Scene.LoadLevel("test");
        game.Frames(2);
        gameManager manager = game.Get<gameManager>("Manager");
        // The bow is saved into slot 3, the very slot whose loading fails next because level 1 is
        // no whole JSON. If the failed load left its number behind, the new game would hand out
        // the bow.
        manager.savePlayerWeaponList(new() { playerID = 1, weaponList = [new() { Name = "Bow" }] }, 3);
        game.ExpectError("was not loaded", () => manager.storeSaveHandOver(new() { saveNumber = 3, saveStationScene = 1 }));
        game.Frames(2);

        manager.Object.Add<saveGameSystem>().newGame();
        game.Frames(2);
        // A different manager proves that the level was loaded anew, and that the empty list isn't
        // just the old one's answer.
        Assert.NotEqual(manager, game.Get<gameManager>("Manager"));
        Assert.Empty(game.Get<gameManager>("Manager").loadPlayerWeaponList(1));
    }

    [Fact]
    public void PlayTimeIsShownAndStandsStillInAPause()
    {
        using var game = TestGame.Load("play-time");
        Assert.Equal(30, game.Scene.Time.TargetFrameRate);
        // The level asks for 30 frames a second. Another rate set from outside must be back at 30
        // after the run.
        game.Scene.Time.TargetFrameRate = 144;
        game.Run(65);
        Assert.Equal("01:05", game.Get<Text>("HUD/Top/Time").Value);
        Assert.Equal(30, game.Scene.Time.TargetFrameRate);

        // With the scale at 0 the frames go on but game time doesn't, so five more seconds must
        // leave 65 as it was.
        game.Scene.Time.Scale = 0f;
        game.Run(5);
        Assert.Equal(65f, game.Get<gameManager>("Game Manager").playTime, 1);
    }

    [Fact]
    public void EachPlayerGetsItsOwnThingsBack()
    {
        using var game = TestGame.FromText(
            """{ "objects": [ { "name": "Manager", "gameManager": { "saveNumberToLoad": 2 }, "inventoryManager": {} } ] }""");
        gameManager manager = game.Get<gameManager>("Manager");
        // Slot 2 is the one to load, and its player 1 stands between players 2 and 3. Taking the
        // first or last entry, of the slot or of all, would give a wrong name.
        foreach ((int save, int player) in new[] { (1, 1), (2, 2), (2, 1), (2, 3), (3, 1) })
        {
            string name = $"{save}/{player}";
            manager.savePlayerInventoryList(new() { playerID = player, inventoryObjectList = [new() { name = name }] }, save);
            manager.savePlayerWeaponList(new() { playerID = player, weaponList = [new() { Name = name }] }, save);
            manager.saveBankInventoryList(new() { playerID = player, inventoryObjectList = [new() { name = $"bank {save}" }] }, save);
        }

        Assert.Equal("2/1", Assert.Single(manager.loadPlayerInventoryList(1, game.Get<inventoryManager>("Manager"))).name);
        Assert.Equal("2/1", Assert.Single(manager.loadPlayerWeaponList(1)).Name);
        // Three players save a bank into slot 2, yet one item comes back: a slot keeps a single
        // bank, whoever saved it.
        Assert.Equal("bank 2", Assert.Single(manager.loadBankInventoryList()).name);
    }

    private static void HandOver(StoredSettings settings, Vector3 place)
    {
        settings.Write("loadingGame", 1);
        settings.Write("useRaycastToPlacePlayer", 1);
        settings.Write("saveStationPositionX", place.X);
        settings.Write("saveStationPositionY", place.Y);
        settings.Write("saveStationPositionZ", place.Z);
        settings.Write("saveStationRotationY", 90f);
    }

    /// <summary>
    /// Placing leaves small errors in the numbers. Rounded to three places, they can be compared
    /// exactly.
    /// </summary>
    private static Vector3 Round(Vector3 value) => new(MathF.Round(value.X, 3), MathF.Round(value.Y, 3), MathF.Round(value.Z, 3));
}
