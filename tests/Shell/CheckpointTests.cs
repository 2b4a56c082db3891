using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class CheckpointTests
{
    private const string Player = "Game/Players/Player 1";

    [Fact]
    public void TheDeadStandUpAtTheLastCheckpointReached()
    {
        using var game = TestGame.Load("checkpoints");
        Walk(game, () => Current(game) == 1);
        Assert.True(game.Get<ClipPlayer>($"{Player}/HUD/Saving").IsPlaying());

        // Who pauses just then doesn't read it for as long as he pauses.
        game.Tap(KeyCode.Escape);
        game.Run(4);
        Assert.Equal(0f, game.Get<Element>($"{Player}/HUD/Saving").Opacity);
        Assert.False(game.Get<ClipPlayer>($"{Player}/HUD/Saving").IsPlaying());
        game.Tap(KeyCode.Escape);
        Walk(game, () => Current(game) == 2);

        // Into the pit.
        Walk(game, () => game[$"{Player}/Character"].Transform.Position.Z > 3f);
        Walk(game, () => game[$"{Player}/Character"].Transform.Position.Z < 1f);
        Assert.Equal(0f, game[$"{Player}/Character"].Transform.Position.Z, 0.3f);
    }

    /// <summary>He passed the checkpoint before he did it, and leaves for the home screen right afterwards.</summary>
    [Theory]
    [InlineData("homeward", "Home before night", "Gorge", "Gorge fire/Fire", true)]
    [InlineData("homeward", "Home before night", "Hill", "Heart/Lever/Use", true)]
    [InlineData("stolen-light", "Bring it back", "Lamp", "Stolen light", false)]
    public void WhatIsDoneBehindACheckpointIsInTheGameThatGoesOn(string chapter, string mission, string step, string thing, bool isThere)
    {
        using var game = TestGame.LoadToSave(chapter);
        game.Run(1.5);
        Assert.NotEqual(isThere, game[thing].IsActive);
        game.Get<objectiveEventSystem>(mission).addSubObjectiveComplete(step);
        game.Run(0.5);
        game.Get<saveGameSystem>(Player).continueGame();
        game.Frames(2);
        Assert.Equal(isThere, game[thing].IsActive);
    }

    /// <summary>As if he had gone on falling.</summary>
    [Fact]
    public void WhoIsSavedInAFallFarFromAllGroundGoesOnAtHisLastCheckpoint()
    {
        using var game = TestGame.LoadToSave("checkpoints");
        Vector3 place = game.Get<checkpointSystem>("Checkpoints").checkPointList[1].Position;
        game.Get<checkpointSystem>("Checkpoints").setCurrentCheckpointElement(game.Get<checkpointSystem>("Checkpoints").checkPointList[1]);
        game[$"{Player}/Character"].Transform.Position = new Vector3(0f, 9f, 400f);
        game.Frames(1);
        game.SaveAndLoad();
        Assert.InRange(Vector3.Distance(place, game[$"{Player}/Character"].Transform.Position), 0f, 2f);
    }

    [Fact]
    public void FriendsWhoComeBackOneAfterTheOtherStandSideBySide()
    {
        using TestGame game = Party.OfTwo("checkpoints", new(0f, 0f, -2f), new(1f, 0f, -2f));
        checkpointSystem checkpoints = game.Get<checkpointSystem>("Checkpoints");
        checkpoints.setCurrentCheckpointElement(checkpoints.checkPointList[0]);
        SceneObject[] friends = [game["Game/Players/Player 1/Character"], game["Game/Players/Player 2/Character"]];
        foreach (SceneObject friend in friends)
        {
            checkpoints.respawnPlayer(friend);
            game.Run(0.3);
        }

        Assert.InRange(Vector3.Distance(friends[0].Transform.Position, friends[1].Transform.Position), 0.7f, 2f);
    }

    /// <summary>The car would take him back into the pit.</summary>
    [Fact]
    public void WhoDrivesIntoThePitComesBackOnFoot()
    {
        using var game = TestGame.Load("checkpoints");
        game.Run(0.3);
        SceneObject player = game[$"{Player}/Character"];
        checkpointSystem checkpoints = game.Get<checkpointSystem>("Checkpoints");
        checkpoints.setCurrentCheckpointElement(checkpoints.checkPointList[0]);
        SceneObject car = game.Scene.Copy(game.Scene.Templates.Find("car")!, new Vector3(0f, 0.1f, 1f), Quaternion.Identity);
        game.Run(0.3);
        car.Get<vehicleHUDManager>()!.manualStartOrStopVehicle(true, player);
        car.Get<Rigidbody>()!.Velocity = new Vector3(0f, 0f, 20f);
        game.Run(1);
        Assert.False(player.Get<playerController>()!.driving);
        Assert.True(Vector3.Distance(player.Transform.Position, checkpoints.checkPointList[0].Position) < 0.5f,
            $"He is at {player.Transform.Position}.");
    }

    /// <summary>Getting up where he lies, he would stand among his killers.</summary>
    [Fact]
    public void WhoDiesBeforeTheFirstCheckpointGoesOnFromWhereHeBegan()
    {
        using var game = TestGame.Load("stolen-light");
        game.Run(0.5);
        SceneObject character = game[$"{Player}/Character"];
        Transform view = character.Get<playerController>()!.getPlayerCameraGameObject()!.Transform;
        Vector3 start = character.Transform.Position, look = view.Forward;
        character.Transform.Position = new Vector3(3.6f, 1f, 1.2f);
        view.Turn(Vector3.UnitY, 120f);
        playerCamera rig = view.Object.Get<playerCamera>()!;
        rig.setLookAngleValue(new Vector2(0f, -40f));
        game.Run(0.5);
        character.Get<health>()!.killCharacter();
        game.Run(3);
        Hand.Click(game, $"{Player}/HUD/Death Screen/Panel/Go On");

        // Out of the dark, as wherever else the picture goes to another place.
        Image shade = game.Get<menuPause>($"{Player}/HUD").blackBottomImage!;
        game.Frames(2);
        Assert.InRange(shade.Colour.A, 0.8f, 1f);
        game.Run(1.2);
        Assert.False(shade.Enabled);
        game.Run(1);
        Assert.False(applyDamage.checkIfDead(character));
        Assert.InRange(Vector3.Distance(character.Transform.Position, start), 0f, 1f);
        Assert.InRange(Maths.Angle(view.Forward, look), 0f, 5f);
        Assert.InRange(rig.mainCameraTransform!.Forward.Y, -0.2f, 0.2f);
    }

    /// <summary>The guard goes back to his post from the hut where he lost him.</summary>
    [Fact]
    public void WhoLostThePlayerIsNotAtTheCheckpointWhereTheGameGoesOn()
    {
        using var game = TestGame.LoadToSave("stolen-light");
        game.Run(0.5);
        Vector3 post = game["Ridge guard"].Transform.Position;
        game[$"{Player}/Character"].Transform.Position = game["Ridge guard"].Transform.ToWorldPoint(new Vector3(0f, 0.1f, 3f));
        game.RunUntil(() => game.Get<findObjectivesSystem>("Ridge guard").onSpotted);
        game[$"{Player}/Character"].Transform.Position = new Vector3(0f, 1.4f, -70f);
        game.RunUntil(() => !game.Get<findObjectivesSystem>("Ridge guard").onSpotted);
        checkpointSystem checkpoints = game.Get<checkpointSystem>("Checkpoints");
        Transform hut = game["Checkpoints/Rest"].Transform;
        checkpoints.setCurrentCheckpointElement(hut);
        game["Ridge guard"].Transform.Position = hut.Position + Vector3.UnitX;
        checkpoints.saveAgain();
        game.Frames(3);
        game.Get<saveGameSystem>(Player).continueGame();
        game.Run(0.2);
        Assert.InRange(Vector3.Distance(game[$"{Player}/Character"].Transform.Position, hut.Position), 0f, 2f);
        Assert.InRange(Vector3.Distance(game["Ridge guard"].Transform.Position, post), 0f, 1.5f);
    }

    /// <summary>No blow falls while the picture is dark.</summary>
    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(false, true)]
    public void NobodyStrikesWhoHasOnlyJustBegunUnlessHeStrikesFirst(bool hasDied, bool strikes)
    {
        using var game = TestGame.LoadToSave("stolen-light");
        game.Run(0.5);
        if (hasDied)
        {
            game.Get<health>($"{Player}/Character").killCharacter();
            game.Run(3);
            Hand.Click(game, $"{Player}/HUD/Death Screen/Panel/Go On");
        }
        else
        {
            game.SaveAndLoad(atCheckpoint: true);
        }

        game.Run(1);
        Transform hero = game[$"{Player}/Character"].Transform;
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Ridge guard");
        Face();
        if (strikes)
        {
            guard.Get<health>()!.setDamage(1f, Vector3.Forward, Vector3.Zero, hero.Object, null, false, false);
        }

        game.Run(2);
        Assert.Equal(strikes, guard.onSpotted);
        game.Run(1.5);
        Face();
        game.RunUntil(() => guard.onSpotted, 2);

        void Face() => guard.Transform.SetPose(hero.ToWorldPoint(new Vector3(0f, 0.1f, 1.8f)), Rotation.Look(-hero.Forward));
    }

    /// <summary>Where he was saved is nothing to stand on.</summary>
    [Theory]
    [InlineData(null)]
    [InlineData("Checkpoints/Needle/Needle landing")]
    public void WhoWasSavedInAFlyerAndIsShotDownGoesOnFromTheGround(string? reached)
    {
        using var game = TestGame.Load("homeward");
        var player = new Adventurer(game);
        Vector3 home = player.Place;
        if (reached != null)
        {
            home = game[reached].Transform.Position;
            player.Body.Transform.Position = home;
            player.Pass(1.5);
        }

        player.Body.Transform.Position = new(14f, 23.1f, 266.8f);
        player.Pass(5);
        new Chauffeur(game, player.Device, "Flyer").GetIn();
        game.Hold(2, KeyCode.Space);
        saveGameSystem menu = game.Get<saveGameSystem>(Player);
        menu.saveCurrentGame(0, false, false, -1, -1);
        menu.continueGame();
        game.Run(0.5);
        playerController character = game.Scene.Find<menuPause>()!.playerControllerManager!;
        Assert.True(character.driving && character.Transform.Position.Y > 30f);

        character.Get<health>()!.killCharacter();
        game.RunUntil(() => game["Game/Players/Player 1/HUD/Death Screen"].IsActive);
        Hand.Click(game, $"{Player}/HUD/Death Screen/Panel/Go On");
        game.Run(4);
        Assert.False(applyDamage.checkIfDead(character.Object));
        Assert.InRange(Vector3.Distance(character.Transform.Position, home), 0f, 1.5f);
    }

    /// <summary>Its top is round. Where he comes back is on it, however far below he was.</summary>
    [Theory]
    [InlineData(10.5f, 35.5f, 10.5f, false)]
    [InlineData(-9f, 35.2f, -10f, false)]
    [InlineData(-7f, 36f, -7f, true)]
    public void OnlyWhoIsOnTheNeedleIsSavedThere(float x, float height, float z, bool isSaved)
    {
        using var game = TestGame.Load("homeward");
        SceneObject hero = game[$"{Player}/Character"];
        hero.Get<Rigidbody>()!.IsKinematic = true;
        hero.Transform.Position = game["Needle/Top"].Transform.Position with { Y = height } + new Vector3(x, 0f, z);
        game.Run(1.5);
        Assert.Equal(isSaved, game.Get<checkpointElement>("Checkpoints/Needle").checkpointAlreadyFound);
    }

    /// <summary>Wherever he landed, and whatever he looked at first: the game that the fire saves goes on there.</summary>
    [Theory]
    [InlineData("Hill", "Gorge fire")]
    [InlineData("Gorge", "Needle/Fire tower")]
    [InlineData("Needle", "Hill fire")]
    public void WhoeverLightsASignalFireComesBackBesideIt(string before, string tower)
    {
        using var game = TestGame.Load("homeward");
        var player = new Adventurer(game);
        Vector3 fire = game[tower].Transform.Position, beside = fire + new Vector3(-2.4f, 0.2f, 0f);
        foreach (Vector3 place in (Vector3[])[beside, game[$"Checkpoints/{before}"].Transform.Position, beside])
        {
            player.Body.Transform.Position = place;
            player.Pass(1.5);
        }

        player.Tap(KeyCode.E);
        Assert.True(game[$"{tower}/Fire"].IsActive);
        player.Pass(1);
        game.Get<saveGameSystem>(Player).continueGame();
        game.Run(0.5);
        Assert.True(game[$"{tower}/Fire"].IsActive);
        Assert.InRange(Vector3.Distance(game[$"{Player}/Character"].Transform.Position, fire), 0f, 20f);
    }

    /// <summary>One comes there past the hut, down from the bridge, or through the meadow past no gate at all.</summary>
    [Theory]
    [InlineData(27f, 35.5f)]
    [InlineData(9.6f, 40f)]
    [InlineData(-10f, 34.5f)]
    public void WhoeverDiesInTheRavineGoesOnThere(float x, float z)
    {
        using var game = TestGame.Load("stolen-light");
        SceneObject hero = game[$"{Player}/Character"];
        Vector3 gate = game["Checkpoints/Pit"].Transform.Position, battery = game["Stolen battery"].Transform.Position;
        foreach (Vector3 place in (Vector3[])[gate, new(x, 1.8f, z), battery])
        {
            hero.Transform.Position = place;
            game.Run(1.2);
        }

        game.Get<objectiveEventSystem>("Bring it back").addSubObjectiveComplete("Battery");
        game.Run(0.5);
        hero.Get<health>()!.killCharacter();
        game.RunUntil(() => game[$"{Player}/HUD/Death Screen"].IsActive);
        Hand.Click(game, $"{Player}/HUD/Death Screen/Panel/Go On");
        game.Run(2);
        Assert.InRange(Vector3.Distance(hero.Transform.Position, game["Checkpoints/Foot of the steps"].Transform.Position), 0f, 1f);
    }

    /// <summary>Something heavy fell on him, and his body still flies.</summary>
    [Fact]
    public void WhateverTossedTheDeadTheyStandStillAtTheCheckpoint()
    {
        using var game = TestGame.Load("checkpoints");
        Walk(game, () => Current(game) == 1);
        SceneObject character = game[$"{Player}/Character"];
        character.Get<health>()!.killCharacter();
        game.Run(1);
        character.Get<Rigidbody>()!.Velocity = new Vector3(0f, 300f, 20f);
        character.Get<ragdollActivator>()!.checkLastCheckpoint();
        game.Run(1);
        Assert.False(applyDamage.checkIfDead(character));
        Assert.InRange(Vector3.Distance(character.Transform.Position, game["Checkpoints/A"].Transform.Position), 0f, 0.5f);
    }

    /// <summary>The next game needs the place of what was saved on the way, and the last one lies beside it then.</summary>
    [Theory]
    [InlineData("New")]
    [InlineData("Levels")]
    public void ANewGameDoesNotTakeTheLastOnesPlace(string button)
    {
        using var game = TestGame.Load("checkpoints");
        game.Run(0.2);
        game.Get<inventoryManager>($"{Player}/Character").tryToPickUpObjectByName("Battery");
        Walk(game, () => Current(game) == 2);
        game.Scene.LoadLevel(0);
        game.Frames(2);
        Hand.Click(game, $"Home Menu/Main/Buttons/{button}");
        if (button == "Levels")
        {
            Hand.Click(game, "Home Menu/Levels/Panel/View/List/Scene Slot 1");
        }

        game.Run(0.5);
        Assert.Equal("training-ground", game.Scene.ActiveLevel);
        game.Get<saveGameSystem>(Player).saveGameCheckpoint(null, 0, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);
        game.Scene.LoadLevel(0);
        game.Frames(2);
        Assert.Equal([6, 7], game.Get<saveGameSystem>("Home Menu").loadFile().Select(static entry => entry.saveNumber).Order());

        Hand.Click(game, "Home Menu/Main/Buttons/Load");
        game.Frames(2);
        Hand.Click(game, "Home Menu/Save Menu/Panel/Slots/List/Save Game Slot 8");
        Hand.Click(game, "Home Menu/Save Menu/Panel/Actions/Load");
        game.Run(0.5);
        Assert.Equal("checkpoints", game.Scene.ActiveLevel);
        Assert.Equal(2, Current(game));
        Assert.Contains(
            game.Get<inventoryManager>($"{Player}/Character").inventoryList, static slot => slot is { Name: "Battery", amount: 1 });
    }

    /// <summary>Whichever game goes on next: its checkpoints leave the one that was played last alone.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AnOlderGameThatGoesOnDoesNotTakeTheLastOnesPlace(bool isSavedByHand)
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        if (isSavedByHand)
        {
            game.Get<saveGameSystem>(Player).saveCurrentGame(1, false, false, -1, -1);
        }
        else
        {
            Save(game);
        }

        game.Scene.LoadLevel(0);
        game.Frames(2);
        game.Get<homeMenu>("Home Menu").loadScene(game.Scene.Project.Levels.ToList().IndexOf("stolen-light"));
        game.Run(0.5);
        Save(game);

        // The older one goes on, and is left before it is saved again.
        string[] both = ["stolen-light", "training-ground"];
        LoadSlot(game, isSavedByHand ? 2 : 8);
        Assert.Equal("training-ground", game.Scene.ActiveLevel);
        Assert.Equal(both, ListLevels(game));
        game.Scene.LoadLevel(0);
        game.Frames(2);
        Hand.Click(game, "Home Menu/Main/Buttons/Continue");
        game.Run(0.5);
        Assert.Equal("stolen-light", game.Scene.ActiveLevel);
        Save(game);
        Assert.Equal(both, ListLevels(game));

        game.Scene.LoadLevel(0);
        game.Frames(2);
        LoadSlot(game, isSavedByHand ? 2 : 8);
        Save(game);
        Assert.Equal(isSavedByHand ? [.. both, "training-ground"] : both, ListLevels(game));
    }

    [Fact]
    public void TheLastGameIsKeptEvenIfAllSlotsAreFull()
    {
        using var game = TestGame.Load("checkpoints");
        saveGameSystem menu = game.Get<saveGameSystem>(Player);
        game.Run(0.2);
        for (int slot = 0; slot < 6; slot++)
        {
            menu.saveCurrentGame(slot, false, false, -1, -1);
        }

        Walk(game, () => Current(game) == 1);
        for (int i = 0; i < 2; i++)
        {
            game.Scene.LoadLevel(0);
            game.Frames(2);
            Hand.Click(game, "Home Menu/Main/Buttons/New");
            game.Run(0.5);
            game.Get<saveGameSystem>(Player).saveGameCheckpoint(null, 0, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);
        }

        game.Scene.LoadLevel(0);
        game.Frames(2);
        Hand.Click(game, "Home Menu/Main/Buttons/Load");
        game.Frames(2);
        Button added = game.Get<Button>("Home Menu/Save Menu/Panel/Slots/List/Save Game Slot 8");
        added.Object.GetInParents<ScrollView>()!.Reveal(added.Element);
        game.Frames(2);
        Hand.Click(game, "Home Menu/Save Menu/Panel/Slots/List/Save Game Slot 8");
        Hand.Click(game, "Home Menu/Save Menu/Panel/Actions/Load");
        game.Run(0.5);
        Assert.Equal("checkpoints", game.Scene.ActiveLevel);
    }

    /// <summary>More were saved on the way than the list shows at once. Whoever wants to save sees where, too.</summary>
    [Fact]
    public void TheListOpensAtTheLatestGame()
    {
        using var game = TestGame.Load("checkpoints");
        for (int i = 0; i < 5; i++)
        {
            game.Scene.LoadLevel(0);
            game.Frames(2);
            Hand.Click(game, "Home Menu/Main/Buttons/New");
            game.Run(0.5);
            game.Get<saveGameSystem>(Player).saveGameCheckpoint(null, 0, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);
        }

        game.Tap(KeyCode.Escape);
        game.Get<Button>($"{Player}/HUD/Pause Menu/Panel/Saves").Click();
        game.Run(0.3);
        SceneObject list = game[$"{Player}/HUD/Save Menu/Panel/Slots/List"];
        Element[] games = [.. list.Transform.Children.Select(static slot => slot.Object)
            .Where(static slot => slot.IsActive).Select(static slot => slot.Get<Element>()!)];
        Assert.True(games.Length > 5);
        Assert.True(list.GetInParents<ScrollView>()!.Shows(games[0]));
        Assert.NotEqual("Slot 1", games[0].Object.Name);
        Assert.True(list.GetInParents<ScrollView>()!.Shows(game.Get<Button>($"{Player}/HUD/Save Menu/Panel/Slots/List/Slot 1").Element));
    }

    /// <summary>His own games don't lie below all that were saved on the way.</summary>
    [Fact]
    public void TheHomeScreenListsTheLatestGameFirstWhoeverSavedIt()
    {
        using var game = TestGame.Load("checkpoints");
        saveGameSystem menu = game.Get<saveGameSystem>(Player);
        game.Run(0.2);
        menu.saveCurrentGame(3, false, false, -1, -1);
        Walk(game, () => Current(game) == 1);
        menu.saveCurrentGame(1, false, false, -1, -1);
        game.Scene.LoadLevel(0);
        game.Frames(2);
        Hand.Click(game, "Home Menu/Main/Buttons/Load");
        game.Frames(2);
        Assert.Equal(["Save Game Slot 2", "Save Game Slot 7", "Save Game Slot 4"],
            game["Home Menu/Save Menu/Panel/Slots/List"].Transform.Children.Select(static slot => slot.Object.Name).Take(3));
    }

    /// <summary>The home screen's list begins at the game to load, not at an empty slot.</summary>
    [Fact]
    public void AGamepadLoadsTheCheckpointWithoutSearchingForIt()
    {
        using var game = TestGame.Load("checkpoints");
        Walk(game, () => Current(game) == 2);
        game.Scene.LoadLevel(0);
        game.Frames(2);
        Hand.Click(game, "Home Menu/Main/Buttons/Load");
        game.Frames(2);
        game.Scene.Input.PlugGamepad(1, "Pad");
        for (int presses = 0; presses < 2; presses++)
        {
            game.Tap(InputState.GamepadButton(1, 0));
            game.Frames(2);
        }

        game.Run(0.5);
        Assert.Equal("checkpoints", game.Scene.ActiveLevel);
    }

    [Fact]
    public void ReloadingStartsTheSceneAtTheCheckpointWhichDoesNotSaveAgain()
    {
        using var game = TestGame.Load("checkpoints");
        Walk(game, () => Current(game) == 2);
        game.Hold(0.5, KeyCode.W);
        saveGameSystem.saveStationInfo saved = Assert.Single(game.Get<saveGameSystem>(Player).loadFile());
        Assert.Equal((2, 6, true), (saved.checkpointID, saved.saveNumber, saved.isCheckpointSave));

        game.Get<saveGameSystem>(Player).reloadLastCheckpoint();
        game.Frames(2);
        Assert.Equal(saved.saveStationPositionZ, game[$"{Player}/Character"].Transform.Position.Z, 0.05f);
        Assert.Equal(2, Current(game));

        game.Run(1.2);
        Assert.Equal(2, Current(game));
        Assert.True(game["Checkpoints/B"].IsActive);
        Assert.False(game.Get<checkpointElement>("Checkpoints/B").mainCollider!.Enabled);
        Assert.Equal(saved.saveDate, Assert.Single(game.Get<saveGameSystem>(Player).loadFile()).saveDate);

        // Another checkpoint saves again and wakes this one.
        game.Get<saveGameSystem>(Player).saveGameCheckpoint(null, 1, 4, overwriteThisCheckpoint: false);
        Assert.Equal(1, Assert.Single(game.Get<saveGameSystem>(Player).loadFile()).checkpointID);
    }

    /// <summary>He may only want to look, and his way is longest there.</summary>
    [Fact]
    public void WhoLoadsAnOlderGameBesideACheckpointKeepsTheLaterOne()
    {
        using var game = TestGame.Load("checkpoints");
        Walk(game, () => Current(game) == 1);
        saveGameSystem own = game.Get<saveGameSystem>(Player);
        own.saveCurrentGame(1, false, false, -1, -1);
        Walk(game, () => Current(game) == 2);
        own.openSaveGameMenu();
        own.getSaveButtonSelected(game.Get<Button>($"{Player}/HUD/Save Menu/Panel/Slots/List/Save Game Slot 2"));
        own.loadGame();
        game.Run(2);
        Assert.Equal(1, Current(game));
        Assert.Equal(2, game.Get<saveGameSystem>(Player).loadFile().Single(static entry => entry.isCheckpointSave).checkpointID);
    }

    /// <summary>Nobody writes over a checkpoint, so nothing else can follow: a gamepad needn't walk past all other slots.</summary>
    [Fact]
    public void WhoChoosesTheSlotOfACheckpointIsAtLoad()
    {
        using var game = TestGame.Load("checkpoints");
        Walk(game, () => Current(game) == 1);
        saveGameSystem own = game.Get<saveGameSystem>(Player);
        own.openSaveGameMenu();
        own.getSaveButtonSelected(game.Get<Button>($"{Player}/HUD/Save Menu/Panel/Slots/List/Save Game Slot 7"));
        Assert.Equal("Load", game.Scene.Interface.Focused?.Name);
    }

    /// <summary>A gate is behind him within a moment.</summary>
    [Fact]
    public void WhoRunsOnAtOnceAfterLoadingStillComesBackToTheCheckpoint()
    {
        using var game = TestGame.Load("checkpoints");
        Walk(game, () => Current(game) == 1);
        game.Get<saveGameSystem>(Player).reloadLastCheckpoint();
        game.Frames(2);
        game.Hold(1.1, KeyCode.W);
        Assert.True(game[$"{Player}/Character"].Transform.Position.Z > -3f);
        Assert.Equal(1, Current(game));
    }

    [Fact]
    public void OthersWithThePlayersTagLeaveACheckpointUnfound()
    {
        using var game = TestGame.Load("checkpoints");
        game.Run(1.5);
        SceneObject ball = game.Scene.Create("Ball", new System.Numerics.Vector3(0f, 1f, -5f));
        ball.Tag = "Player";
        ball.Add<SphereCollider>();
        ball.Add<Rigidbody>();
        game.Run(0.5);
        Assert.False(game.Get<checkpointElement>("Checkpoints/A").checkpointAlreadyFound);
        Assert.Empty(game.Get<saveGameSystem>(Player).loadFile());
    }

    /// <summary>He has passed it before, and the next one is behind him, too.</summary>
    [Fact]
    public void WhoGoesBackInALoadedGameStillComesBackAtTheLastCheckpoint()
    {
        using var game = TestGame.LoadToSave("checkpoints");
        game.Run(1);
        Assert.True(IsSavedAtA(game));
        game[$"{Player}/Character"].Transform.Position = game["Checkpoints/B"].Transform.Position;
        game.Run(0.5);
        game.Get<saveGameSystem>(Player).reloadLastCheckpoint();
        game.Run(1.5);
        Assert.False(IsSavedAtA(game));
        Assert.Equal(2, Current(game));
    }

    /// <summary>He saved by himself, far from the last checkpoint, and has come to yet another one since.</summary>
    [Fact]
    public void ThoseBehindHimStayBehindHim()
    {
        using var game = TestGame.LoadToSave("checkpoints");
        Transform character = game[$"{Player}/Character"].Transform;
        game.Run(1);
        Assert.True(IsSavedAtA(game));
        character.Position = new Vector3(12f, 0f, -12f);
        game.Run(0.3);
        game.SaveAndLoad();
        game.Run(1.5);
        game[$"{Player}/Character"].Transform.Position = game["Checkpoints/B"].Transform.Position;
        game.Run(0.5);
        Assert.Equal(2, Current(game));
        Assert.False(IsSavedAtA(game));
        Assert.Equal(2, Current(game));
    }

    /// <summary>He stands there and looks as it is turned, both after his death and in a loaded game.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ACheckpointCanLeadToAnotherPlace(bool isLoaded)
    {
        using var game = TestGame.LoadToSave("checkpoints");
        game.Run(1);
        Transform place = game.Scene.Create("Place").Transform;
        place.SetPose(new Vector3(5f, 1f, -2f), Rotation.Euler(0f, 90f, 0f));
        checkpointElement a = game.Get<checkpointElement>("Checkpoints/A");
        (a.useCustomSaveTransform, a.customSaveTransform) = (true, place);
        Assert.True(IsSavedAtA(game));
        game[$"{Player}/Character"].Transform.Position = new Vector3(-6f, 0f, 3f);
        game.Run(0.5);
        if (isLoaded)
        {
            game.Get<saveGameSystem>(Player).reloadLastCheckpoint();
            game.Frames(2);
        }
        else
        {
            game.Get<checkpointSystem>("Checkpoints").respawnPlayer(game[$"{Player}/Character"]);
        }

        game.Run(0.5);
        Transform character = game[$"{Player}/Character"].Transform;
        Assert.InRange(Vector3.Distance(character.Position, new Vector3(5f, 0f, -2f)), 0f, 0.2f);
        Assert.InRange(Maths.Angle(character.Forward, Vector3.UnitX), 0f, 5f);
        Assert.InRange(Maths.Angle(game[$"{Player}/Camera Rig"].Transform.Forward, Vector3.UnitX), 0f, 5f);
    }

    /// <summary>A place before the gate is for whoever comes from there.</summary>
    [Theory]
    [InlineData(1f)]
    [InlineData(-1f)]
    public void WhoeverWalksBackThroughAGateGoesOnWhereHeIs(float side)
    {
        using var game = TestGame.LoadToSave("checkpoints");
        game.Run(1);
        checkpointElement gate = game.Get<checkpointElement>("Checkpoints/A");
        Transform place = game.Scene.Create("Place").Transform, character = game[$"{Player}/Character"].Transform;
        place.SetPose(gate.Transform.ToWorldPoint(new Vector3(0f, 1f, -4f)), gate.Transform.Rotation);
        (gate.useCustomSaveTransform, gate.customSaveTransform) = (true, place);
        Vector3 way = gate.Transform.Forward * -side;
        character.SetPose(gate.Transform.Position - (way * 3f), Rotation.Look(way));
        game.Get<playerCamera>($"{Player}/Camera Rig").Transform.Rotation = character.Rotation;
        game.Run(0.3);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => gate.checkpointAlreadyFound);
        Vector3 there = character.Position;
        game.Scene.Input.Release(KeyCode.W);
        game.Run(0.5);
        game.Get<saveGameSystem>(Player).reloadLastCheckpoint();
        game.Run(0.5);
        Transform now = game[$"{Player}/Character"].Transform;
        Assert.InRange(Vector3.Distance(now.Position, side > 0f ? there : place.Position with { Y = 0f }), 0f, 0.5f);
        Assert.InRange(Maths.Angle(now.Forward, way), 0f, 10f);
    }

    /// <summary>But not when a loaded game begins in it.</summary>
    [Fact]
    public void ACheckpointCanSaveAtEachVisit()
    {
        using var game = TestGame.LoadToSave("checkpoints");
        game.Run(1);
        game.Get<checkpointElement>("Checkpoints/A").saveInEveryTriggerEnter = true;
        Assert.True(IsSavedAtA(game) && IsSavedAtA(game) && IsSavedAtA(game));

        game.Get<saveGameSystem>(Player).reloadLastCheckpoint();
        game.Frames(1);
        game.Get<checkpointElement>("Checkpoints/A").saveInEveryTriggerEnter = true;
        game.Run(2);
        Assert.True(game.Scene.Find<gameManager>()!.playTime > 1.5f);
        Assert.True(IsSavedAtA(game));
    }

    [Fact]
    public void LevelToolsAddCheckpointsInARow()
    {
        using var game = TestGame.FromText(
            """{ "templates": { "gate": { "BoxCollider": { "isTrigger": true }, "checkpointElement": {} } }, "objects": [{ "name": "Checkpoints", "position": [1, 2, 3], "checkpointSystem": { "checkPointPrefab": "template:gate", "triggerScale": [1, 2, 3] } }] }""");
        checkpointSystem manager = game.Get<checkpointSystem>("Checkpoints");
        manager.addNewCheckpoint();
        manager.addNewCheckpoint();
        Assert.Equal([3f, 4f], manager.checkPointList.Select(place => place.Position.Z));
        Assert.Equal(2, game.Get<checkpointElement>("Checkpoints/Checkpoint 2").checkpointID);
        manager.removeAllCheckpoints();
        Assert.Equal(0, manager.Transform.ChildCount);
    }

    /// <summary>He comes from outside; each save begins to count the time anew.</summary>
    private static bool IsSavedAtA(TestGame game)
    {
        Transform character = game[$"{Player}/Character"].Transform;
        character.Position = game["Checkpoints/A"].Transform.Position - new Vector3(0f, 0f, 4f);
        game.Run(1);
        character.Position = game["Checkpoints/A"].Transform.Position;
        game.Run(0.5);
        return game.Scene.Find<gameManager>()!.playTime < 0.6f;
    }

    private static int Current(TestGame game) =>
        game.Get<checkpointSystem>("Checkpoints").currentCheckpointElement.OrNull()?.checkpointID ?? 0;

    private static void Save(TestGame game) =>
        game.Get<saveGameSystem>(Player).saveGameCheckpoint(null, 0, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);

    private static IEnumerable<string> ListLevels(TestGame game) =>
        game.Scene.Find<saveGameSystem>()!.loadFile().Select(entry => game.Scene.Project.Levels[entry.saveStationScene]).Order();

    private static void LoadSlot(TestGame game, int slot)
    {
        if (game.Scene.ActiveLevelIndex != 0)
        {
            game.Scene.LoadLevel(0);
            game.Frames(2);
        }

        Hand.Click(game, "Home Menu/Main/Buttons/Load");
        game.Frames(2);
        Hand.Click(game, $"Home Menu/Save Menu/Panel/Slots/List/Save Game Slot {slot}");
        Hand.Click(game, "Home Menu/Save Menu/Panel/Actions/Load");
        game.Run(0.5);
    }

    private static void Walk(TestGame game, Func<bool> until)
    {
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(until);
        game.Scene.Input.Release(KeyCode.W);
        game.Frames(1);
    }
}
