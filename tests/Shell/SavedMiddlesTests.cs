/*
 * Brings a player or a device into the middle of something, or has him choose something, then
 * saves, loads and checks that it goes on from there. The scene is a named room, a room whose text
 * is changed before loading, or a list of inline objects. Where a test ends in a RunUntil, that
 * wait is itself the check. Small local functions act on the game or read from it by path, so they
 * serve before a load as well as after it. The last test loads no save: it checks when saving is
 * refused.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What a player chose, and what he left half done, is so in a loaded game.</summary>
public sealed class SavedMiddlesTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>
    /// Ends in a comma, so that a test's own objects can follow. A test that needs a second player
    /// writes the whole list itself.
    /// </summary>
    private const string Ground = """
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] } } },
        """;

    /// <summary>Whoever saves in the middle of a sentence reads it when he comes back, and then the next one. Once.</summary>
    [Fact]
    public void WhatWasCalledOutIsReadToItsEnd()
    {
        using var game = TestGame.LoadToSave("training-ground");
        // Waits for the room's own first message, so that there is a sentence to be interrupted.
        game.RunUntil(() => Read().Length > 0);
        string first = Read();
        // Gets a text that can be told from the first one, and 2 seconds to be shown.
        interactionObjectMessage lever = game.Get<interactionObjectMessage>("Beacon lever/Dry");
        (lever.message, lever.isSaidAloud, lever.showMessageTime) = ("Listen!", true, 2f);
        lever.setCurrentUser(game["Game/Players/Player 1/Character"]);
        lever.activateDevice();
        // At this moment one message is on the screen and "Listen!" is still waiting behind it.
        // Both have to be in the save.
        game.SaveAndLoad();
        Assert.Equal(first, Read());
        game.RunUntil(() => Read() == "Listen!");
        // Outlasts the 2 seconds of "Listen!", so the next save has nothing left to say.
        game.Run(2.5);
        game.SaveAndLoad();
        game.Run(0.2);
        // If the message were kept as waiting after it was read, it would come up again here.
        Assert.Equal("", Read());

        // Gives an empty string when the panel is switched off, whatever text it still holds.
        string Read() =>
            game["Game/Players/Player 1/HUD/Device Message"] is { IsActive: true } message ? message.GetInChildren<Text>()!.Value : "";
    }

    [Fact]
    public void PlanetsGoOnFromWhereTheyWere()
    {
        using TestGame game = TestGame.LoadToSave("mirrored-platforms");
        // Takes the planet away from where the level puts it, so that starting over could be told
        // from going on.
        game.Run(4);
        Vector3 place = game["Orrery/Planet"].Transform.Position;
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(atCheckpoint: round == 1);
            // The planet moves on while games are loaded, hence the room of 0.5. It is measured
            // from the same place in both rounds, so both loads together have to stay within it.
            Assert.True(Vector3.Distance(place, game["Orrery/Planet"].Transform.Position) < 0.5f);
        }
    }

    /// <summary>Where a game saved itself he needn't climb any more. Below a lintel he catches the edge again.</summary>
    [Theory]
    [InlineData(false, false, 2.5f)]
    [InlineData(true, false, 2.5f)]
    [InlineData(false, true, 0.42f)]
    public void WhoeverHangsFromAnEdgeGoesOnAboveIt(bool isOnHisWayUp, bool isBelowLintel, float height)
    {
        using TestGame game = TestGame.LoadToSave("ledges");
        game.Get<playerController>(Character).Transform.Position = new Vector3(0f, 0f, -2.2f);
        // Held from before the jump until he has caught the edge, so that he moves towards it all
        // the while.
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.1);
        game.Tap(KeyCode.Space);
        game.RunUntil(() => game.Get<climbLedgeSystem>(Character).climbingLedge, 2);
        game.Scene.Input.Release(KeyCode.W);
        game.Run(1);
        if (isOnHisWayUp)
        {
            // Half a second of climbing, so the save finds him between hanging and standing.
            game.Hold(0.5, KeyCode.W);
        }

        if (isBelowLintel)
        {
            // Moved over the edge only after he hangs there, so it leaves no room to stand above
            // but didn't hinder his jump.
            game["Lintel"].Transform.Position = new Vector3(0f, 4.5f, 2f);
            game.Frames(2);
        }

        game.SaveAndLoad(atCheckpoint: true);
        game.Run(1);
        // Without the lintel he stands on top at 2.5. With it he isn't on the ground but hangs,
        // his position at 0.42.
        Assert.Equal(!isBelowLintel, game.Get<playerController>(Character).playerOnGround);
        // The last argument is a tolerance, not a number of digits.
        Assert.Equal(height, game[Character].Transform.Position.Y, 0.05f);
    }

    [Fact]
    public void TheChosenWayToPlayStaysChosen()
    {
        using TestGame game = TestGame.LoadToSave("player-modes");
        game.Get<playerStatesManager>(Character).setCurrentControlMode("Observer");
        game.SaveAndLoad();
        // No time is run after loading, so the mode has to be in force already.
        Assert.Equal("Observer", game.Get<playerStatesManager>(Character).currentControlStateName);
    }

    /// <summary>The next stone counts on.</summary>
    [Fact]
    public void ARowOfStonesIsPressedToItsEnd()
    {
        using TestGame game = TestGame.LoadToSave("stones-in-order");
        Press("A");
        Press("B");
        game.SaveAndLoad();
        // The light shows that B still looks pressed; whether it also counts is seen only when C
        // is pressed.
        Assert.True(game["Stones/B/Light"].IsActive);
        Press("C");
        // C alone doesn't finish the row. It does so only if A and B were counted in the loaded
        // game.
        Assert.True(game.Get<pressObjectsInOrderSystem>("Stones").allPositionsPressed);

        void Press(string stone)
        {
            // Set before every press, so the test needs nobody standing at the stones and doesn't
            // depend on the flag coming back from the save.
            game.Get<pressObjectsInOrderSystem>("Stones").usingPressedObjectSystem = true;
            game.Get<pressObjectsInOrderSystem>("Stones").checkPressedPosition(stone);
        }
    }

    /// <summary>
    /// On a table that nobody clears, and on one that is cleared when a player leaves it: there a blow has put the piece in its place. The
    /// second piece solves it.
    /// </summary>
    [Theory]
    [InlineData("false")]
    [InlineData("true")]
    public void APieceInItsPlaceStaysThere(string isCleared)
    {
        // The value is passed as text because it goes into the data as it is: a C# bool would be
        // written as "True", which isn't a JSON literal.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            {
              "template": "puzzle-table", "name": "Table", "position": [0, 0, 3],
              "puzzleSystem": { "resetObjectsWhenStopUse": {{isCleared}} },
            },
            """);
        game.Run(0.5);
        Put("Round");
        game.SaveAndLoad();
        game.Run(0.5);
        // The piece itself has to lie there, not just be noted as placed.
        Assert.True(Vector3.Distance(game["Table/Round"].Transform.Position, game["Table/Round Place"].Transform.Position) < 0.05f);
        // One of two pieces is no solution. This also makes sure that the second piece, not the
        // load, solves it below.
        Assert.False(game.Get<puzzleSystem>("Table").puzzleSolved);
        Put("Square");
        Assert.True(game.Get<puzzleSystem>("Table").puzzleSolved);

        void Put(string piece)
        {
            // Asks the place to take its piece, without anybody carrying it there. The time
            // afterwards lets the piece get into position.
            game.Get<placeObjectSystem>($"Table/{piece} Place").checkIfCanBePlaced();
            game.Run(1.5);
        }
    }

    /// <summary>The third socket is free once two others are filled.</summary>
    [Fact]
    public void ASocketKnowsHowManyWereFilledBefore()
    {
        // The socket takes only the ball, and only after a count of 2. The event may run every
        // time it is triggered, or the second call wouldn't count.
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Last", "position": [4, 1, 4], "SphereCollider": { "isTrigger": true }, "putObjectSystem": { "useCertainObjectToPlace": true, "certainObjectToPlace": "Ball", "needsOtherObjectPlacedBefore": true, "numberOfObjectsToPlaceBefore": 2 } },
            { "name": "Ball", "position": [0, 1, 4], "solid": { "shape": "sphere", "size": 0.3 }, "Rigidbody": { "mass": 1 } },
            { "name": "Filled", "eventTriggerSystem": { "callFunctionEveryTimeTriggered": true, "eventList": [{ "useEventFunction": true, "eventFunction": ["Last", "putObjectSystem.increaseNumberObjectsPlaced"] }] } },
            """);
        game.Run(0.3);
        // These rounds fill the two other sockets, as far as the count is concerned; the game is
        // saved only once, after them.
        for (int round = 0; round < 2; round++)
        {
            game.Get<eventTriggerSystem>("Filled").activateEvent();
            game.Run(0.2);
        }

        game.SaveAndLoad();
        // The ball lies in the socket from here on. With a count that began again at 0 it would be
        // refused, and the wait would run out.
        game["Ball"].Transform.Position = game["Last"].Transform.Position;
        game.RunUntil(() => game.Get<putObjectSystem>("Last").objectPlaced, atMost: 2);
    }

    /// <summary>
    /// The delay is 6 seconds. 2 pass before the first save, and the lamp is still off at 3.5 and
    /// at 5, each reached after a load. At 6.5 it has to be on. A delay that started over with each
    /// load would have used up only 1.5 by then, and one that was dropped would not switch it on at
    /// all.
    /// </summary>
    [Fact]
    public void WhatWaitsGoesOnWaiting()
    {
        using var game = TestGame.FromObjects($$"""
            {{Ground}}
            { "name": "Lamp", "active": false },
            { "name": "Trigger", "eventTriggerSystem": { "eventList": [{ "secondsDelay": 6, "useEventFunction": true, "eventFunction": ["Lamp", "setActive", true] }] } },
            """);
        game.Run(0.3);
        game.Get<eventTriggerSystem>("Trigger").activateEvent();
        game.Run(2);
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(1.5);
            Assert.False(game["Lamp"].IsActive);
        }

        game.Run(1.5);
        Assert.True(game["Lamp"].IsActive);
    }

    /// <summary>Whoever works at its panel stands before it in a loaded game, and has to begin anew.</summary>
    [Fact]
    public void ATurretThatWasBeingHackedIsNobodysFriend()
    {
        using TestGame game = TestGame.LoadToSave("turret");
        SceneObject player = game[Character];
        // 0.9 in front of the panel, near enough to use it with the key that is tapped below.
        player.Transform.Position = game["Turret/Hack Panel"].Transform.ToWorldPoint(new Vector3(0f, 0f, -0.9f));
        game.Run(0.2);
        game.Tap(KeyCode.E);
        game.Run(1.5);
        // Makes sure that the save comes while he is hacking, neither before nor after.
        Assert.True(game.Get<manageAITarget>("Turret").hacking);
        game.SaveAndLoad();
        // Time in which a hack that went on by itself could show.
        game.Run(5);
        // The tag tells whose side the turret is on: still "enemy", so the half-finished hack won
        // nothing.
        Assert.Equal((false, "enemy"), (game.Get<manageAITarget>("Turret").hacking, game["Turret"].Tag));
        // Fetched anew, since the player from above belongs to the scene before the load.
        game[Character].Transform.Position = game["Turret"].Transform.ToWorldPoint(new Vector3(0f, 0f, 6f));
        // The turret has to look all around before it meets him, which is why the wait may be so
        // long.
        game.RunUntil(() => game.Get<manageAITarget>("Turret").onSpotted, atMost: 21, "seen when it has looked all around");
    }

    [Theory]
    [InlineData("vehicle-weapons")]
    [InlineData("steered-turret")]
    public void TheChosenWeaponIsAtHand(string room)
    {
        using TestGame game = TestGame.LoadToSave(room);
        string first = Weapon();
        if (room == "vehicle-weapons")
        {
            // Somebody has to sit in the vehicle before its weapons can be changed here; the
            // turret in the other room is asked directly.
            game.Scene.Find<IKDrivingSystem>()!.setDriverExternally(game[Character]);
            game.Run(1);
            game.Scene.Find<vehicleWeaponSystem>()!.chooseNextWeapon();
        }
        else
        {
            game.Get<AITurret>("Turret").chooseNextWeapon();
        }

        string chosen = Weapon();
        // If choosing had changed nothing, the comparison after the load would hold without
        // anything having been saved.
        Assert.NotEqual(first, chosen);
        game.SaveAndLoad();
        game.Run(0.5);
        Assert.Equal(chosen, Weapon());

        // Looks the weapon up at every call, so after the load it asks the new scene. Both rooms
        // give a string, and a vehicle without a weapon gives an empty one.
        string Weapon() => room == "vehicle-weapons"
            ? game.Scene.Find<vehicleWeaponSystem>()!.currentWeapon?.Name ?? "" : $"{game.Get<AITurret>("Turret").currentWeapon}";
    }

    /// <summary>The level begins with somebody else in his hands. What that switched on stays on: he has him again at once.</summary>
    [Fact]
    public void WhoeverWasTheHelperFromTheStartStillIs()
    {
        using TestGame game = TestGame.LoadChanged("remote-control", "levels/rooms/remote-control.json", static level => level.Replace(
            "\"useSmoothTransition\": true,", """
            "startControllingCharacter": true, "characterToControlAtStart": "Helper", "useEventsOnStateChange": true,
            "evenOnStateEnabled": ["Lamp", "setActive", true], "eventOnStateDisabled": ["Lamp", "setActive", false],
            """, StringComparison.Ordinal).Replace(
            "\"objects\": [", """ "objects": [{ "name": "Lamp", "active": false, "Light": {} }, """, StringComparison.Ordinal));
        game.Run(0.5);
        for (int round = 0; round < 2; round++)
        {
            // At the start of the first round this is the level's doing, in the second it has come
            // out of a save.
            Assert.Equal("Helper", game.Get<overrideElementControlSystem>(Character).currentCharacter?.Name);
            // The lamp is off in the level's data, and only taking over the helper switches it on.
            Assert.True(game["Lamp"].IsActive);
            // The key moves the helper while he is controlled, so his place differs from the one
            // the level gives him.
            game.Hold(1, KeyCode.W);
            Vector3 place = game["Helper"].Transform.Position;
            game.SaveAndLoad(atCheckpoint: round == 1);
            game.Run(0.3);
            Assert.True(Vector3.Distance(place, game["Helper"].Transform.Position) < 0.5f);
            Assert.True(game["Lamp"].IsActive);
        }

        game.Get<overrideElementControlSystem>(Character).stopCurrentOverrideControl();
        game.SaveAndLoad();
        game.Run(0.3);
        // The level's own setting would put the helper into his hands again. That he let go of him
        // has to outweigh it.
        Assert.False(game.Get<overrideElementControlSystem>(Character).usingOverride);
    }

    /// <summary>Where he is now, not where the first one left.</summary>
    [Fact]
    public void WhoTookAnothersPlaceStandsWhereHeWent()
    {
        // The event makes "Player 2" the current one, as a level would do it; the test itself only
        // triggers it.
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -6] }, "Players": { "children": [{ "template": "player", "name": "Second", "position": [2, 0, -6] }] } } },
            { "name": "Change", "eventTriggerSystem": { "eventList": [{ "useEventFunction": true, "eventFunction": ["Game/Players", "playerCharactersManager.setAsCurrentPlayerActive", "Player 2"] }] } },
            """);
        game.Run(0.5);
        game.Get<eventTriggerSystem>("Change").activateEvent();
        game.Run(0.5);
        // The list counts from 0, so 1 is the second player.
        SceneObject second = game.Scene.Find<playerCharactersManager>()!.playerList[1].playerControllerGameObject!;
        Assert.True(second.IsActive);
        // Away from where he began, (2, 0, -6), and from where the first player stood, (0, 0, -6),
        // so neither can be mistaken for the saved place.
        second.Transform.Position = new Vector3(5f, 0f, 4f);
        game.Run(0.5);
        // Saves through the menu of the second player, who is the one playing now.
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 2");
        menu.openSaveGameMenu();
        menu.saveCurrentGame(0, false, false, -1, -1);
        menu.continueGame();
        game.Run(0.5);
        // Read again from the loaded scene; the earlier reference would still show the old object
        // at the right place.
        second = game.Scene.Find<playerCharactersManager>()!.playerList[1].playerControllerGameObject!;
        Assert.True(second.IsActive);
        Assert.True(Vector3.Distance(second.Transform.Position, new Vector3(5f, 0f, 4f)) < 1f, $"{second.Transform.Position}");
    }

    [Fact]
    public void NobodySavesWhileHeLiesDead()
    {
        using TestGame game = TestGame.LoadToSave("save-station");
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.openSaveGameMenu();
        Button slot = game.Get<Button>("Game/Players/Player 1/HUD/Save Menu/Panel/Slots/List/Slot 1");
        menu.getSaveButtonSelected(slot);
        // Shows that the slot can be used while he lives, so that the refusal below is due to his
        // death alone.
        Assert.True(menu.canSave);
        game.Get<health>(Character).killCharacter();
        // The same slot is selected once more, because it is the selecting that is to find out
        // whether he may save.
        menu.getSaveButtonSelected(slot);
        Assert.False(menu.canSave);
    }
}
