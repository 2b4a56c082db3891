/*
 * Checks what becomes of two players on one screen when their game is saved and continued: who is
 * there, where each stands and looks, what they carry and what the menus offer. A test usually
 * begins with two friends in a level, changes something about one of them, and saves through Save,
 * SaveAndLoad, a slot or a checkpoint that somebody reaches. It then reloads in place or goes by
 * the home menu, where an unplugged second gamepad means that the friend stays away. Players are
 * found by their paths, "Player 1" and "Player 2", and are looked up again after a load.
 */
using System.Globalization;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Who goes on another day, and where.</summary>
public sealed class SavedPartyTests
{
    /// <summary>
    /// The battery belongs to the second player when the game is saved. It is his again if he
    /// returns, and goes to the first if he doesn't.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatTheSecondCarriedIsThereWhoeverGoesOn(bool comesAgain)
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("stolen-light");
        // The game comes out of a tuple, which a using declaration can't take apart, so this block
        // disposes of it.
        using (game)
        {
            Assert.Equal(1, game.Get<inventoryManager>("Game/Players/Player 2/Character").tryToPickUpObjectByName("Battery"));
            Save(game);
            if (!comesAgain)
            {
                // Done after the save, so the file still tells of two players and only the
                // continuing finds one of them missing.
                game.Scene.Input.UnplugGamepad(1);
            }

            GoHomeAndContinue(game, "stolen-light");
            Assert.Equal(comesAgain, game.Scene.FindPath("Game/Players/Player 2") != null);
            // Without a toast the chain gives null, and comparing with true turns that into false.
            // So when the friend comes again, no message at all is as good as one with other
            // words.
            Assert.Equal(!comesAgain, game.Scene.FindPath("Toast")?.GetInChildren<Text>()?.Value.Contains("you go on alone") == true);
            Assert.Equal(1, CountOf(game, "Battery", comesAgain ? 2 : 1));
            // Asks the first player's bag only when both are there, since a battery with each of
            // them would pass the line above. When he is alone, 0 is simply compared with 0.
            Assert.Equal(0, comesAgain ? CountOf(game, "Battery", 1) : 0);

            // Who went on alone has it for good, and who joins him later brings no second one.
            Save(game);
            game.Scene.Find<localParty>()!.setCount(2);
            game.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
            game.Run(0.5);
            // Adds up both bags, so it doesn't matter who has the battery, only that it was
            // neither lost nor doubled.
            Assert.Equal(1, CountOf(game, "Battery", 1) + CountOf(game, "Battery", 2));
        }
    }

    /// <summary>From whichever list, and whoever plays while he chooses.</summary>
    [Fact]
    public void WhoLoadsAGameOfTwoSaysWhetherHisFriendComes()
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("stolen-light");
        using (game)
        {
            // Saved once, while both play. The five loads below all use this slot, so none of them
            // may change what it says about the party.
            game.Get<saveGameSystem>("Game/Players/Player 1").saveCurrentGame(0, false, false, -1, -1);
            (bool, bool)[] loads = [(true, false), (true, true), (false, false), (true, false), (false, true)];
            // Traced through, the choices are: alone while two play, alone from home, together
            // while one plays, alone while two play again, and together from home.
            foreach ((bool isAlone, bool isAtHome) in loads)
            {
                if (isAtHome)
                {
                    game.Get<menuPause>("Game/Players/Player 1/HUD").confirmGoToHomeMenu();
                    game.Run(0.5);
                }

                saveGameSystem list = game.Get<saveGameSystem>(isAtHome ? "Home Menu" : "Game/Players/Player 1");
                list.openSaveGameMenu();
                Button slot = list.saveGameList!.Find("Slot 1")!.Get<Button>()!;
                // The slot is chosen first, because the mark for two and the switch are checked
                // for the chosen game. The switch is then set before loadGame, which has to go by
                // it.
                list.getSaveButtonSelected(slot);
                Assert.True(slot.Object.Find("Saved Game/Saved/Together")!.IsActiveSelf);
                Assert.True(list.aloneSwitch!.Object.IsActiveSelf);
                list.aloneSwitch.IsOn = isAlone;
                list.loadGame();
                game.Run(0.5);
                Assert.Equal("stolen-light", game.Scene.ActiveLevel);
                Assert.Equal(isAlone, game.Scene.FindPath("Game/Players/Player 2") == null);
            }
        }
    }

    /// <summary>An event of the level had brought her.</summary>
    [Fact]
    public void WhoJoinedDuringPlayIsThereInALoadedGame()
    {
        using TestGame game = Party.Open("checkpoints");
        // The level begins with one player and has no party from the home menu, so the second must
        // be known from the save itself.
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        Party.Become(game, 2);
        game.Run(0.5);
        for (int round = 0; round < 2; round++)
        {
            // The first round takes an ordinary save and the second one a checkpoint, made in a
            // game that was itself loaded.
            game.SaveAndLoad(atCheckpoint: round == 1);
            game.Run(0.5);
            Assert.Equal(2, game.Scene.Find<playerCharactersManager>()!.playerList.Count);
        }
    }

    /// <summary>The level itself has both: nobody comes a third time, is said to be missing, or comes along to the next level.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhereALevelHasTwoThereAreTwoInALoadedGame(bool hasGamepad)
    {
        using var game = TestGame.LoadToSave("two-players");
        if (hasGamepad)
        {
            game.Scene.Input.PlugGamepad(1, "Pad");
        }

        game.SaveAndLoad();
        game.Run(0.5);
        // Counted with and without a gamepad: as the level brings its own second player, the
        // gamepad must neither add one nor take one away.
        Assert.Equal(2, game.Scene.Find<playerCharactersManager>()!.playerList.Count);
        Assert.Null(game.Scene.FindPath("Toast"));
        // A party object would carry the number of players into other levels, so loading must not
        // have made one here.
        Assert.Null(game.Scene.Find<localParty>());
    }

    /// <summary>He may have put his gamepad down, but his half of the picture is there.</summary>
    [Fact]
    public void NobodyIsSaidToGoOnAloneWhoPlaysBesideAFriend()
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("stolen-light");
        using (game)
        {
            Save(game);
            // The same unplugging as in the test where the second stays away, but here nobody goes
            // home in between. Reloading at once keeps both, because both are still playing.
            game.Scene.Input.UnplugGamepad(1);
            game.Run(6);
            game.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
            game.Run(0.5);
            Assert.NotNull(game.Scene.FindPath("Game/Players/Player 2"));
            Assert.Null(game.Scene.FindPath("Toast"));
        }
    }

    /// <summary>It is told before the level has begun, in which each has his half of the screen.</summary>
    [Fact]
    public void BothReadThatASavedFileWasDamaged()
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("stolen-light");
        using (game)
        {
            Save(game);

            // Reading waits until it is written.
            game.Get<saveGameSystem>("Game/Players/Player 1").loadFile();
            // Empties the files but leaves them in place, so loading finds a save it can't read,
            // not a missing one.
            foreach (string file in Directory.GetFiles(Path.Combine(game.Scene.Folder.Path, "Save"), "Save Progress*"))
            {
                File.WriteAllBytes(file, []);
            }

            // The damage is also reported as an error, which would otherwise count against the
            // test.
            game.ExpectError("is damaged", () =>
            {
                game.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
                game.Run(0.5);
            });
            // Both toasts have the same name, so they are gathered from the roots and sorted by
            // their left edges. On a picture 1280 wide these must be 0 and 640, one for each half.
            float[] places = [.. game.Scene.Roots.Where(static root => root.Object.Name == "Toast")
                .Select(static root => root.Object.Get<Canvas>()!.PixelArea.X).Order()];
            Assert.Equal([0f, game.Scene.Screen.Size.X / 2f], places);
        }
    }

    [Fact]
    public void WhoeverChangedSidesStaysThere()
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("stolen-light");
        using (game)
        {
            // Takes any faction other than the players' own, so the test doesn't depend on what
            // the others are called.
            string side = game.Scene.Find<factionSystem>()!.factionList.Find(static one => one.Name != "Player")!.Name;
            game.Get<characterFactionManager>("Game/Players/Player 2/Character").changeCharacterToFaction(side);
            game.SaveAndLoad();
            // The first never changed sides. This shows that the second's faction is kept for him
            // alone and not for the party.
            Assert.Equal("Player", game.Get<characterFactionManager>("Game/Players/Player 1/Character").factionName);
            Assert.Equal(side, game.Get<characterFactionManager>("Game/Players/Player 2/Character").factionName);
        }
    }

    /// <summary>One of them is in the air between a wall and the ceiling, over a pit, and looks at something.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void EachStandsAndLooksAsHeDid(int player)
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("old-station");
        using (game)
        {
            string hero = $"Game/Players/Player {player}";
            // Turns his gravity round, so that up is down for him and he falls towards the
            // ceiling.
            game.Get<gravitySystem>($"{hero}/Character").setNormal(-Vector3.UnitY);
            // Body and view look at right angles to each other. If loading turned the camera to
            // where the body faces, the product checked at the end would be about 0 and not 1.
            Quaternion turn = Rotation.Look(Vector3.UnitZ, -Vector3.UnitY), view = Rotation.Look(Vector3.UnitX, -Vector3.UnitY);
            game[$"{hero}/Character"].Transform.SetPose(new Vector3(-2f, 2.9f, 32f), turn);
            Transform rig = game[$"{hero}/Camera Rig"].Transform;
            rig.SetPose(new Vector3(-2f, 2.9f, 32f), view);
            game.SaveAndLoad();
            game.Run(1);
            Transform body = game[$"{hero}/Character"].Transform;
            // He was saved at a height of 2.9 and has to end near 6: the fall to the ceiling goes
            // on after the load and ends there, not in the pit.
            Assert.InRange(Vector3.Distance(new Vector3(-2f, 6f, 32f), body.Position), 0f, 0.3f);
            Assert.Equal(-1f, body.Up.Y, 0.05f);
            // 0.98 allows about 11 degrees of difference, and the upper end lies above 1 to leave
            // room for rounding.
            Assert.InRange(Vector3.Dot(game[$"{hero}/Camera Rig"].Transform.Forward, Vector3.UnitX), 0.98f, 1.01f);
        }
    }

    /// <summary>Both stand there again, and one of them would stare at the grass below his feet.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void WhoeverWasSavedInAFallNoLongerLooksDown(int player)
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("stolen-light");
        using (game)
        {
            string hero = $"Game/Players/Player {player}";
            // A function and not a variable, since the camera has to be found anew after the load.
            playerCamera Camera() => game.Get<playerCamera>($"{hero}/Camera Rig");
            // The angle is set both as the camera's own value and on its pivot, so that the two
            // agree when the game is saved and he really looks 70 degrees down.
            Camera().setLookAngleValue(new Vector2(0f, 70f));
            Camera().pivotCameraTransform!.LocalEulerAngles = new Vector3(70f, 0f, 0f);
            game[$"{hero}/Character"].Transform.Position += 8f * Vector3.UnitY;
            game.SaveAndLoad(atCheckpoint: true);
            game.Run(0.5);
            // Under ordinary gravity a fall of 8 lasts about 1.3 seconds. Standing after 0.5 means
            // that he was put on the ground and didn't have to fall there.
            Assert.True(game.Get<playerController>($"{hero}/Character").playerOnGround);
            // Compares where the picture looks with where the rig faces. The 70 degrees from
            // before would be far outside the 15 allowed.
            Assert.InRange(Maths.Angle(Camera().mainCamera!.Transform.Forward, Camera().Transform.Forward), 0f, 15f);
        }
    }

    /// <summary>His friend has a flyer of his own.</summary>
    [Fact]
    public void OnlyWhoeverWasLeftWithoutAFlyerIsLedToTheOneThatCame()
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("homeward");
        using (game)
        {
            game["Game/Players/Player 2/Character"].Transform.Position = new Vector3(-46f, 17.5f, -21f);
            game.RunUntil(() => IsLed(2), atMost: 10);
            // Asked at the moment when the second has his mark, so a mark shown to both would be
            // found out.
            Assert.False(IsLed(1));
            game.SaveAndLoad();
            game.Run(0.3);
            Assert.Equal((false, true), (IsLed(1), IsLed(2)));
        }

        // Finds the first mark whose target is a vehicle, then asks that player's own list whether
        // it holds the target. With no such mark the answer is false for both, which lets RunUntil
        // wait for it.
        bool IsLed(int player) =>
            markRegister.Of(game.Scene).all.FirstOrDefault(static mark => mark.target.Get<vehicleHUDManager>() != null) is { } mark
            && game[$"Game/Players/Player {player}"].GetInChildren<playerScreenObjectivesSystem>()!.objectAlreadyOnList(mark.target);
    }

    /// <summary>In the wreck on its island, upstairs in the pump house, and out in the lake: his friend is elsewhere.</summary>
    [Theory]
    [InlineData(-96.5f, 0.7f, -47f)]
    [InlineData(86.6f, 7f, 22.7f)]
    [InlineData(14.6f, -1.5f, -100f)]
    public void EachGoesOnWhereHeWas(float x, float y, float z)
    {
        const string Friend = "Game/Players/Player 2/Character";
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("the-lake");
        using (game)
        {
            // The first player's place is noted too, because restoring the second must not pull
            // him along.
            Vector3 first = game["Game/Players/Player 1/Character"].Transform.Position;
            game[Friend].Transform.SetPose(new Vector3(x, y, z), Rotation.Euler(0f, 130f, 0f));
            game["Game/Players/Player 2/Camera Rig"].Transform.Rotation = Rotation.Euler(0f, 130f, 0f);
            // Lets him come to rest in the water or on a floor. The place and facing to compare
            // are read after this, not taken from the given numbers.
            game.Run(0.5);
            (Vector3 place, Vector3 facing) = (game[Friend].Transform.Position, game[Friend].Transform.Forward);
            game.SaveAndLoad();
            game.Run(0.5);
            Assert.True(Vector3.Dot(facing, game[Friend].Transform.Forward) > 0.98f);
            // The camera rig has its own rotation and is checked apart from the body: he has to
            // look, and not only stand, as before.
            Assert.True(Vector3.Dot(facing, game["Game/Players/Player 2/Camera Rig"].Transform.Forward) > 0.98f);
            Assert.InRange(Vector3.Distance(place, game[Friend].Transform.Position), 0f, 0.3f);
            Assert.InRange(Vector3.Distance(first, game["Game/Players/Player 1/Character"].Transform.Position), 0f, 0.3f);
        }
    }

    /// <summary>Wherever his friend was when the first one came there.</summary>
    [Fact]
    public void ACheckpointWithAPlaceOfItsOwnBringsBothThere()
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("long-road");
        using (game)
        {
            // The checkpoint's own transform serves as its custom place, so the expected spot is
            // simply where it stands.
            checkpointElement element = game.Get<checkpointElement>("Checkpoints/After the bridge");
            (element.useCustomSaveTransform, element.customSaveTransform) = (true, element.Transform);
            Vector3 checkpoint = element.Transform.Position;
            // Only the first player goes there. Touching the checkpoint makes the save, which is
            // why the test calls none itself.
            game["Game/Players/Player 1/Character"].Transform.Position = checkpoint + new Vector3(0f, 0.5f, 0f);
            game.Run(1);
            game.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
            game.Run(0.5);
            // Five units leave room for the two to stand beside each other. The second was never
            // moved, so only the checkpoint's place can have brought him here.
            Assert.All([1, 2], player => Assert.InRange(
                Vector3.Distance(checkpoint, game[$"Game/Players/Player {player}/Character"].Transform.Position), 0f, 5f));
        }
    }

    /// <summary>He lay where something killed him, and would again. Two who rise don't stand in each other.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AFriendWhoIsDeadRisesAtTheCheckpoint(bool areBothDead)
    {
        const string Host = "Game/Players/Player 1/Character", Friend = "Game/Players/Player 2/Character";
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("long-road");
        using (game)
        {
            Vector3 checkpoint = game["Checkpoints/After the bridge"].Transform.Position;
            // Makes this the checkpoint last reached before anyone dies, and so the place at which
            // the dead have to rise.
            game["Game/Players/Player 1/Character"].Transform.Position = checkpoint + new Vector3(0f, 0.5f, 0f);
            game.Run(1);
            game[Friend].Transform.Position = new Vector3(63f, 20f, -200f);
            game.Run(0.5);
            game.Get<health>(Friend).killCharacter();
            if (areBothDead)
            {
                // Takes him a little aside before he dies, so that his body isn't already lying at
                // the place where he should rise.
                game[Host].Transform.Position += new Vector3(5f, 0f, 0f);
                game.Get<health>(Host).killCharacter();
            }

            game.Run(0.5);
            // Saved while one or both are dead, so the file holds the bad state and it is the
            // loading that must put it right.
            Save(game);
            game.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
            game.Run(0.5);
            Assert.False(game.Get<playerController>(Friend).isDown);
            Assert.InRange(Vector3.Distance(checkpoint, game[Friend].Transform.Position), 0f, 5f);
            // At least 0.7 apart, so two who rise at the same checkpoint get places of their own.
            // The upper end keeps them together.
            Assert.InRange(Vector3.Distance(game[Host].Transform.Position, game[Friend].Transform.Position), 0.7f, 5f);
        }
    }

    /// <summary>She rode with the one who isn't there today: in his car she would sit for ever.</summary>
    [Fact]
    public void WhoRodeWithAFriendWhoStaysAwayComesAlongOnFoot()
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("long-road");
        using (game)
        {
            // Ada takes a partner only after a while, and whoever has none wouldn't come along.
            game.RunUntil(() => game.Get<findObjectivesSystem>("Ada").partner != null);
            vehicleHUDManager car = game.Get<vehicleHUDManager>("Second buggy");
            // The second player gets in first and so has the wheel, and Ada rides with him.
            // Without him the car has nobody to drive it or to let her out.
            car.manualStartOrStopVehicle(true, game["Game/Players/Player 2/Character"]);
            car.manualStartOrStopVehicle(true, game["Ada"]);
            Save(game);
            game.Scene.Input.UnplugGamepad(1);
            GoHomeAndContinue(game, "long-road");
            Assert.False(game.Get<vehicleHUDManager>("Second buggy").passengersOnVehicle);
            // Near the one who did come, but not in the same spot. This also proves that she isn't
            // back in the car's old place.
            Assert.InRange(Vector3.Distance(game["Ada"].Transform.Position, game["Game/Players/Player 1/Character"].Transform.Position),
                0.5f, 8f);
        }
    }

    /// <summary>While the game is paused. Who took the slot for empty would write over the other's game.</summary>
    [Fact]
    public void WhatOneSavesOrDeletesStandsInTheListThatHisFriendHasOpen()
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("stolen-light");
        using TestGame played = game;
        // Index 0 is the first player's list and index 1 the second's. Each has his own list, but
        // both show the same saved games.
        saveGameSystem[] lists = [.. new[] { 1, 2 }.Select(number => game.Get<saveGameSystem>($"Game/Players/Player {number}"))];
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        foreach (string player in (string[])["Player 1", "Player 2"])
        {
            Hand.Touch(game, $"Game/Players/{player}/HUD/Pause Menu/Panel/Saves");
            game.Frames(2);
        }

        // Both choose the slot while it is empty, so the first still has the old picture of it
        // when the second saves.
        Choose(0);
        Choose(1);
        lists[1].saveGame();
        Assert.False(lists[0].canSave, "what he has chosen is no longer what he saw");
        // Choosing again shows him what is in the slot now, and with that he may load it.
        Choose(0);
        Assert.True(lists[0].canLoad);
        Assert.All([1, 2], player => Assert.True(Slot(player).buttonInfo.togetherMark!.IsActive));
        // The slot is taken by now, so saving must ask first and not write at once.
        lists[0].saveGame();
        Assert.True(game["Game/Players/Player 1/HUD/Save Menu/Save Question"].IsActive);
        Choose(1);
        lists[1].deleteGame();
        // After the friend has deleted the game, there must be nothing left to load in the slot.
        Choose(0);
        Assert.False(lists[0].canLoad);

        // Takes an index into the lists, while Slot takes the number of a player, hence the 1
        // added: Choose(0) presses the slot in Player 1's menu.
        void Choose(int who) => lists[who].getSaveButtonSelected(Slot(who + 1).Get<Button>()!);

        saveGameSlot Slot(int player) => game.Get<saveGameSlot>($"Game/Players/Player {player}/HUD/Save Menu/Panel/Slots/List/Slot 1");
    }

    /// <summary>The gamepad lies beside him, but his friend isn't there.</summary>
    [Fact]
    public void WhoGoesOnAloneHasTheWholeScreenUntilHisFriendComesBack()
    {
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("stolen-light");
        using (game)
        {
            Save(game);
            // Goes home without unplugging the gamepad, so being alone is the player's choice and
            // doesn't follow from what is plugged in.
            game.Scene.LoadLevel("home");
            game.Run(0.5);
            Hand.Click(game, "Home Menu/Main/Alone");
            game.Run(0.5);
            Assert.Equal("stolen-light", game.Scene.ActiveLevel);
            Assert.Null(game.Scene.FindPath("Game/Players/Player 2"));

            // Now it is the game of one.
            Assert.True(game.Get<playerWeaponsManager>("Game/Players/Player 1/Character").pickWeapon("Pistol"));
            game.Run(0.5);
            // Overwrites the save of two with a game that only one has played.
            Save(game);
            game.Scene.LoadLevel("home");
            game.Run(0.5);
            // Since the last save was made by one, there is nothing to choose about going on
            // alone, and the button is hidden.
            Assert.False(game["Home Menu/Main/Alone"].IsActive);

            // Until the friend comes back, and finds the same weapons.
            Hand.Click(game, "Home Menu/Main/Together");
            game.Run(0.5);
            Assert.Equal("stolen-light", game.Scene.ActiveLevel);
            // The second was away when the pistol was found, so it must come from the first
            // player's game and not from his own old state.
            Assert.True(game.Get<playerWeaponsManager>("Game/Players/Player 2/Character").checkIfWeaponIsAvailable("Pistol"));
        }
    }

    /// <summary>
    /// They come back from one chapter to choose the next. Whoever comes back alone isn't asked to share his screen, even if he began for
    /// two by mistake: nobody has anything to play with beside him.
    /// </summary>
    [Theory]
    [InlineData(2, true, true)]
    [InlineData(2, false, false)]
    [InlineData(1, true, false)]
    public void FriendsChooseTheNextLevelForTwo(int count, bool hasGamepad, bool areTwo)
    {
        // Two conditions have to meet: the party must have been two, and a second gamepad must be
        // there. The three cases leave out neither, the gamepad and the second player in turn.
        using var game = TestGame.Load("home");
        if (hasGamepad)
        {
            game.Scene.Input.PlugGamepad(1, "Pad");
        }

        game.Scene.Find<localParty>()!.setCount(count);
        // A chapter is opened and left again, so the toggle is read from a home menu that was
        // loaded anew after the count was set.
        game.Scene.LoadLevel("stolen-light");
        game.Run(0.2);
        game.Scene.LoadLevel("home");
        game.Run(0.2);
        Assert.Equal(areTwo, game.Get<Toggle>("Home Menu/Levels/Panel/Together").IsOn);
    }

    /// <summary>There is little room in it.</summary>
    [Theory]
    [InlineData(0f, 0.75f, 0f)]
    [InlineData(0.05f, 0.8f, 40f)]
    public void WhoSaveInAMovingLiftRideOnTogether(float hostPlace, float guestPlace, float turn)
    {
        const string Cabin = "Pump Station/Lift/Cabin";
        using var game = TestGame.Load("the-lake");
        Party.Invite(game);
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        elevatorSystem lift = game.Get<elevatorSystem>(Cabin);
        // In both cases the two stand 0.75 apart along X. The second case moves them a little and
        // turns the host, so the places have to hold for a turned body too.
        foreach ((int player, float x) in new[] { (1, hostPlace), (2, guestPlace) })
        {
            game[$"Game/Players/Player {player}/Character"].Transform.Position = lift.Transform.Position + new Vector3(x, 0.05f, 0f);
        }

        game["Game/Players/Player 1/Character"].Transform.Rotation = Rotation.Euler(0f, turn, 0f);
        game.Run(0.5);
        // The result says whether the lift took the order. If it refused, the rest would only test
        // a lift that stands still.
        Assert.True(lift.goToNumberFloor(1));
        // Long enough to be under way, so the save catches the cabin between two floors.
        game.Run(2);
        Save(game);
        game.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
        // Looks four times within 2 seconds, as somebody might stand rightly at first and then
        // sink through the floor or be left behind by the moving cabin.
        for (int i = 0; i < 4; i++)
        {
            game.Run(0.5);
            Transform cabin = game[Cabin].Transform;
            foreach (int player in new[] { 1, 2 })
            {
                // Measured from the cabin, which takes its own movement out of the numbers:
                // whoever rides along keeps nearly the same local place at whatever height the
                // lift is.
                Vector3 place = cabin.ToLocalPoint(game[$"Game/Players/Player {player}/Character"].Transform.Position);
                Assert.True(place is { X: > -1.2f and < 1.2f, Y: > -0.1f and < 0.5f, Z: > -1.2f and < 1.2f },
                    $"player {player} at {place}");
            }
        }
    }

    /// <summary>It reaches to the waist, a little less where the ground falls.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(-0.15f)]
    public void WhoeverSavesAtAFenceFindsHisFriendOnTheSameSide(float height)
    {
        // The height is written with the invariant culture. Under one with a decimal comma, -0.15
        // would become -0,15 and spoil the list of numbers.
        using var game = TestGame.FromObjects($$"""
            { "template": "grid-floor" }, { "template": "game" },
            { "template": "fence", "position": [0.6, {{height.ToString(CultureInfo.InvariantCulture)}}, -1.5] },
            """);
        game.Run(0.5);
        // The origin is 0.6 from the fence on its lower X side, so there is little room for a
        // second player between the two.
        game["Game/Players/Player 1/Character"].Transform.Position = Vector3.Zero;
        game.Run(0.5);

        // He joins a game that one played alone.
        game.Scene.Create("Party").Add<localParty>().count = 2;
        // Without this the party would go with the old level, and the loaded game would be for one
        // again.
        game.Scene.FindPath("Party")!.KeepBetweenLevels = true;
        game.SaveAndLoad();
        game.Run(0.5);
        Vector3 host = game["Game/Players/Player 1/Character"].Transform.Position,
            guest = game["Game/Players/Player 2/Character"].Transform.Position;
        // The fence stands at 0.6, so staying below 0.5 means that he is on the host's side of it.
        Assert.InRange(guest.X, -1.5f, 0.5f);
        Assert.InRange(Vector3.Distance(host, guest), 0.7f, 1.6f);
    }

    /// <summary>Not in the air on an arm of the machine, from which he could only fall.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoJoinsAFriendInTheAirBeginsOnTheGround(bool wasAtCheckpoint)
    {
        using TestGame game = TestGame.Load("homeward");
        game.Run(0.5);
        SceneObject host = game["Game/Players/Player 1/Character"];
        // The place on the ground from which the host sets off, and near which the friend is
        // expected later.
        Vector3 start = host.Transform.Position;
        if (wasAtCheckpoint)
        {
            // The same value goes to the start and to the host. The second that follows lets the
            // checkpoint save before he climbs into the flyer.
            start = host.Transform.Position = game["Checkpoints/Gorge"].Transform.Position + (Vector3.UnitY * 0.2f);
            game.Run(1);
        }

        // He must be at the controls when the flyer is raised, so that he goes up with it and is
        // saved 40 above the ground.
        game.Get<vehicleHUDManager>("Flyer").IKDrivingManager!.setDriverExternally(host);
        game["Flyer"].Transform.Position += Vector3.UnitY * 40f;
        game.Run(0.5);
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.openSaveGameMenu();
        menu.saveCurrentGame(0, false, false, -1, -1);
        // Plugged in only after the save, which therefore knows one player. The second is new to
        // this game and has no place of his own in it.
        game.Scene.Input.PlugGamepad(1, "Pad");
        menu.continueTogether();
        game.Run(2);
        Assert.True(game.Get<playerController>("Game/Players/Player 1/Character").driving);
        // Measured from the start on the ground: beside the flying host he would be about 40 away,
        // and 4 is the limit.
        Assert.InRange(Vector3.Distance(start, game["Game/Players/Player 2/Character"].Transform.Position), 0f, 4f);
    }

    /// <summary>Far behind, but with all that he has there. Once his friend has landed, the pause menu takes him there.</summary>
    [Fact]
    public void WhoseFriendReachesACheckpointInAFlyerGoesOnWhereHeWasAndCanGoToHim()
    {
        const string Host = "Game/Players/Player 1/Character", Guest = "Game/Players/Player 2/Character", Flyer = "Second flyer";
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("homeward");
        using (game)
        {
            game.Get<vehicleHUDManager>(Flyer).IKDrivingManager!.setDriverExternally(game[Guest]);
            game.Run(1);
            Vector3 checkpoint = game["Checkpoints/Gorge"].Transform.Position, before = game[Host].Transform.Position;
            // The second flyer is set down close to the checkpoint with the guest in it, which
            // makes him the one who reaches it. The host stays far behind.
            game[Flyer].Transform.Position = checkpoint + new Vector3(5f, 2f, 5f);
            game.Run(1.5);
            game.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
            game.Run(3);
            Assert.True(game.Get<playerController>(Guest).driving);
            // The host's place is compared with the one from before the save, so he was neither
            // taken to the checkpoint nor to his friend.
            Assert.InRange(Vector3.Distance(game[Host].Transform.Position, before), 0f, 1f);
            // He gets out before the host asks to come to him, so the host is to arrive beside a
            // friend on foot.
            game.Get<vehicleHUDManager>(Flyer).manualStartOrStopVehicle(false, game[Guest]);
            game.Run(2);
            game.Tap(KeyCode.Escape);
            game.Run(0.1);
            Hand.Click(game, "Game/Players/Player 1/HUD/Pause Menu/Panel/Friend");
            game.Run(0.5);
            // Going to the friend also has to end the pause, or both would stand in a stopped
            // game.
            Assert.False(game.Get<menuPause>("Game/Players/Player 1/HUD").gamePaused);
            Assert.InRange(Vector3.Distance(game[Host].Transform.Position, game[Guest].Transform.Position), 0.6f, 3f);
            game.Tap(KeyCode.Escape);
            game.Run(0.1);
            // They are together now, so there is nowhere to go and the button can't be used.
            Assert.False(game.Get<Button>("Game/Players/Player 1/HUD/Pause Menu/Panel/Friend").IsInteractable);
        }
    }

    /// <summary>Whoever drives on would be out of sight at once.</summary>
    [Fact]
    public void WhoGoesToAFriendInACarRidesAlong()
    {
        const string Host = "Game/Players/Player 1/Character", Guest = "Game/Players/Player 2/Character";
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("long-road");
        using (game)
        {
            vehicleHUDManager first = game.Get<vehicleHUDManager>("Buggy"), second = game.Get<vehicleHUDManager>("Second buggy");
            first.IKDrivingManager!.setDriverExternally(game[Host]);
            second.IKDrivingManager!.setDriverExternally(game[Guest]);
            // Takes the first car 60 ahead, with its driver in it, so the guest can't get there
            // just by standing where he is.
            first.Transform.Position += new Vector3(0f, 1f, 60f);
            game.Run(0.5);
            game.Tap(KeyCode.Escape);
            game.Run(0.1);
            Hand.Touch(game, "Game/Players/Player 2/HUD/Pause Menu/Panel/Friend");
            game.Run(0.5);
            playerController guest = game.Get<playerController>(Guest);
            // The value called driving is true for whoever sits in a vehicle, also beside the
            // driver. So the vehicle is compared as well, and the line below makes sure that the
            // host still has the wheel.
            Assert.Equal((true, first.Object), (guest.driving, guest.getCurrentVehicle()));
            Assert.Equal((game[Host], false), (first.getCurrentDriver(), second.passengersOnVehicle));
        }
    }

    /// <summary>Over both of them is the roof of their car.</summary>
    [Fact]
    public void WhoSaveInACarGetOutOfItUpright()
    {
        const string Host = "Game/Players/Player 1/Character", Guest = "Game/Players/Player 2/Character";
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("long-road");
        using (game)
        {
            vehicleHUDManager car = game.Get<vehicleHUDManager>("Buggy");
            // The host is put at the wheel first, and the guest then takes another seat in the
            // same car.
            car.IKDrivingManager!.setDriverExternally(game[Host]);
            car.manualStartOrStopVehicle(true, game[Guest]);
            game.Run(0.5);
            game.SaveAndLoad();
            game.Run(0.5);
            // The car from before the load is gone with its level, so the one in the loaded game
            // is fetched before anyone gets out.
            car = game.Get<vehicleHUDManager>("Buggy");
            Assert.True(game.Get<playerController>(Guest).driving);
            car.manualStartOrStopVehicle(false, game[Guest]);
            car.manualStartOrStopVehicle(false, game[Host]);
            game.Run(0.5);
            Assert.Equal((false, false), (game.Get<playerController>(Host).driving, game.Get<playerController>(Guest).driving));
            // The roof is right over them as they leave. If it were taken for a low ceiling, they
            // would still be crouching half a second later.
            Assert.Equal((false, false), (game.Get<playerController>(Host).crouching, game.Get<playerController>(Guest).crouching));
        }
    }

    /// <summary>The first one to come to a checkpoint saves for both, and each goes on where he was.</summary>
    [Fact]
    public void WhatTheSecondSavesLeavesTheFirstInHisPlace()
    {
        const string Host = "Game/Players/Player 1/Character", Guest = "Game/Players/Player 2/Character";
        (TestGame game, Adventurer _, Adventurer _) = Party.OfFriends("long-road");
        using (game)
        {
            // Only the guest touches the checkpoint. It has no custom place here, so it has to
            // keep both players' own places instead of bringing the host along.
            game[Guest].Transform.Position = game["Checkpoints/After the bridge"].Transform.Position + new Vector3(0f, 0.5f, 0f);
            // Time for the checkpoint to save and for the guest to land. Both places are read only
            // afterwards, so they are where the two came to rest.
            game.Run(1.5);
            (Vector3 host, Vector3 guest) = (game[Host].Transform.Position, game[Guest].Transform.Position);
            game.Get<saveGameSystem>("Game/Players/Player 1").reloadLastCheckpoint();
            game.Run(0.5);
            Assert.InRange(Vector3.Distance(host, game[Host].Transform.Position), 0f, 1f);
            Assert.InRange(Vector3.Distance(guest, game[Guest].Transform.Position), 0f, 1f);
        }
    }

    /// <summary>
    /// Nothing is saved by hand in the next level. Having come there by the end of the last one
    /// must be enough for Continue to lead to it.
    /// </summary>
    [Fact]
    public void WhoGoesOnToTheNextChapterContinuesThere()
    {
        using var game = TestGame.Load("long-road");
        game.Run(1);
        Save(game);
        game.Get<levelEnd>("End").goOn();
        game.Run(0.6);
        GoHomeAndContinue(game, "the-lake");
    }

    /// <summary>Right before the gate its words are in the picture, and behind it he goes on looking through his own eyes.</summary>
    [Theory]
    [InlineData(-41.9f)]
    [InlineData(-43f)]
    public void WhoLeavesTheTrainingGroundInFirstPersonBeginsTheAdventureSo(float z)
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        // Changes to the view through his own eyes, which the last line expects to find in the
        // next level.
        game.Tap(KeyCode.V);
        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(0.3f, 1.5f, z);
        // Turns the view by 180 degrees, towards lower Z, so that he faces the gate in the first
        // case.
        game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation = Rotation.Euler(0f, 180f, 0f);
        game.Run(1);
        // Pressing the key does something only while this prompt is shown, so a failure here tells
        // a wrong place from a gate that doesn't lead on.
        Assert.True(game["Game/Players/Player 1/HUD/Use Prompt"].IsActive);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.Equal("stolen-light", game.Scene.ActiveLevel);
        Assert.True(game.Scene.Find<playerCamera>()!.isFirstPersonActive());
    }

    /// <summary>Seen as before, and until he saves elsewhere: then that is his game.</summary>
    [Fact]
    public void WhoLeavesOnTheLastPageContinuesInTheNextChapter()
    {
        using var game = TestGame.Load("long-road");
        game.Run(1);
        Save(game);
        game.Tap(KeyCode.V);
        levelEnd end = game.Get<levelEnd>("End");
        end.finish();
        // The page comes some time after the end of the level, and he leaves from it, so the test
        // has to wait for it.
        game.RunUntil(() => end.page!.IsActive);
        end.goHome();
        game.Run(0.5);
        // The last save by hand was in the old chapter, yet Continue must lead to the next one,
        // because he left from the end of the level.
        GoHomeAndContinue(game, "the-lake");
        Assert.True(game.Scene.Find<playerCamera>()!.isFirstPersonActive());
        // Plays the old chapter once more and saves there. This newer save has to win over the
        // step to the next chapter.
        game.Scene.LoadLevel("long-road");
        game.Run(1);
        Save(game);
        GoHomeAndContinue(game, "long-road");
    }

    /// <summary>He only looked into another game before he went on with his own.</summary>
    [Fact]
    public void TheNextChapterKnowsHowLongTheOnesBeforeWerePlayed()
    {
        using var game = TestGame.Load("long-road");
        game.Run(1);
        // Stands for ten minutes of play, far more than the few seconds that the test itself
        // lasts, so it can't be mistaken for them.
        game.Scene.Find<gameManager>()!.playTime = 600f;
        Save(game);
        levelEnd end = game.Get<levelEnd>("End");
        end.finish();
        game.RunUntil(() => end.page!.IsActive);
        end.goHome();
        game.Run(0.5);
        game.Scene.LoadLevel("home");
        game.Run(0.5);
        // Begins a new game and leaves it without saving. Neither its level nor its short time may
        // take the place of his own.
        Hand.Click(game, "Home Menu/Main/Buttons/New");
        game.Run(0.5);
        GoHomeAndContinue(game, "the-lake");
        Save(game);
        // The time is read from the save made in the next chapter: the 600 from before plus the
        // seconds since. A chapter that counted from 0 would show only those seconds.
        Assert.InRange(game.Get<saveGameSystem>("Game/Players/Player 1").loadFile().Find(static save => save.isCheckpointSave)!.playTime,
            600f, 610f);
    }

    /// <summary>
    /// Adds the amounts of all slots with that name, so a thing that lies in two slots is counted
    /// fully, and one that isn't there gives 0.
    /// </summary>
    private static int CountOf(TestGame game, string thing, int player) =>
        game.Get<inventoryManager>($"Game/Players/Player {player}/Character").inventoryList.Where(slot => slot.Name == thing)
            .Sum(static slot => slot.amount);

    /// <summary>
    /// Saves through the first player, who is there in any party, so it works for one and for two.
    /// It overwrites the checkpoint, so a later call in the same test replaces what an earlier one
    /// wrote.
    /// </summary>
    private static void Save(TestGame game) =>
        game.Get<saveGameSystem>("Game/Players/Player 1")
            .saveGameCheckpoint(null, 1, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);

    /// <summary>
    /// Takes the long way round, leaving the level and pressing Continue as a player would, so the
    /// home menu decides who comes along. It ends by checking the level, and after it the objects
    /// fetched before belong to a level that is gone.
    /// </summary>
    private static void GoHomeAndContinue(TestGame game, string level)
    {
        game.Scene.LoadLevel("home");
        game.Run(0.5);
        Hand.Click(game, "Home Menu/Main/Buttons/Continue");
        game.Run(0.5);
        Assert.Equal(level, game.Scene.ActiveLevel);
    }
}
