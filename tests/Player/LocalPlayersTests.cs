/*
 * Checks how several players live in one scene, through the manager that holds their list. One
 * group lets players join and leave and compares numbers, screen halves and positions. Another
 * uses setAsCurrentPlayerActive or a device in the level to let one character take another's
 * place, then looks at who is active, where he stands and which device moves him. The last group
 * pauses through one player and looks at the other. Scenes are given a moment to run before the
 * player list is read.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Several players in one scene: who is who, who sees what, and whose things are whose.</summary>
public sealed class LocalPlayersTests
{
    /// <summary>
    /// Viewports are fractions of the window, so two players get a left and a right half, each 0.5
    /// wide and of full height.
    /// </summary>
    [Fact]
    public void TwoPlayersShareTheScreenAndEachHasItsOwnNumber()
    {
        using var game = TestGame.Load("two-players");
        game.Run(0.2);
        playerCharactersManager players = game.Scene.Find<playerCharactersManager>()!;
        Assert.Equal(["Player 1", "Player 2"], players.playerList.Select(player => player.Name));
        Assert.Equal([new Rectangle(0f, 0f, 0.5f, 1f), new Rectangle(0.5f, 0f, 0.5f, 1f)],
            players.playerList.Select(player => player.playerCameraManager!.getCameraList()[0].Viewport));

        // The keyboard player holds no gamepad, so the other one has the first; their saved things stay apart all the same.
        Assert.Equal([0, 1], players.playerList.Select(player => player.playerControllerManager!.getPlayerID()));
        Assert.Equal([1, 2], players.playerList.Select(player => player.playerControllerManager!.getPlayerSaveID()));
    }

    /// <summary>
    /// Devices are handed out in list order. A gamepad player takes the next gamepad, while a
    /// keyboard player gets the count handed out so far and uses none up. For "gkg" that is 1, then
    /// 1 again for the keys, then 2; for "kgg" it is 0, 1, 2.
    /// </summary>
    [Theory]
    [InlineData("gkg", "1 1 2")]
    [InlineData("kgg", "0 1 2")]
    [InlineData("ggg", "1 2 3")]
    public void GamepadsGoToThoseWhoUseThem(string devices, string ids)
    {
        using TestGame game = Party.Open("two-players");
        playerCharactersManager players = Party.Become(game, 3);
        for (int i = 0; i < 3; i++)
        {
            players.playerList[i].playerInput!.useOnlyKeyboard = devices[i] == 'k';
        }

        // The numbers were given out when the players joined, so they have to be worked out again
        // after the flags change.
        players.setPlayerID();
        Assert.Equal(ids, string.Join(' ', players.playerList.Select(player => player.playerControllerManager!.getPlayerID())));
    }

    /// <summary>The newcomer is a copy, and its limbs are measured as it stands there.</summary>
    [Fact]
    public void WhoComesWhileTheOtherOnePunchesHasWholeArms()
    {
        using TestGame game = Party.Open("fists");
        game.Run(0.4);
        // The punch must still be under way when the second player is copied, hence only a few
        // frames between the click and the newcomer.
        game.Tap(KeyCode.Mouse0);
        game.Frames(5);
        playerCharactersManager players = Party.Become(game, 2);
        game.Run(0.2);
        playerController second = players.playerList[1].playerControllerManager!;
        // A capsule measured from a bent or badly read arm would come out far too thin or too
        // thick; 2 to 10 cm is a plausible forearm.
        Assert.InRange(second.Get<Animator>()!.Bone(HumanBone.LeftLowerArm)!.Get<CapsuleCollider>()!.Radius, 0.02f, 0.1f);
    }

    [Fact]
    public void PlayersComeSideBySideAndGoAgain()
    {
        using TestGame game = Party.Open("two-players");
        // Set before anybody joins, because the offset is used when a newcomer is placed. The
        // first stands at x = -1.5, and each one after him 2 m further: 0.5, 2.5, 4.5.
        game.Scene.Find<playerCharactersManager>()!.newPlayerPositionOffset = new(2f, 0f, 0f);
        playerCharactersManager players = Party.Become(game, 4);
        Assert.Equal([-1.5f, 0.5f, 2.5f, 4.5f],
            players.playerList.Select(player => player.playerControllerGameObject!.Transform.Position.X));
        Assert.Equal(["Player 1", "Player 2", "Player 3", "Player 4"],
            players.playerList.Select(player => player.playerParentGameObject!.Name));

        Party.Become(game, 1);
        // Leaving has to clear three places: the list of players, the list of extra characters and
        // the objects under the manager. A leftover in one of them would show up as a player who
        // is still half there.
        Assert.Single(players.playerList);
        Assert.Empty(players.extraCharacterList);
        Assert.Single(players.Transform.ChildList);
    }

    /// <summary>
    /// Taking a place means that one character object is switched off, the other is switched on,
    /// and the newcomer is moved to where the first stood.
    /// </summary>
    [Fact]
    public void AnotherPlayerCanTakeThePlaceOfTheFirst()
    {
        using var game = TestGame.Load("two-players");
        game.Run(0.2);
        playerCharactersManager players = game.Scene.Find<playerCharactersManager>()!;
        playerCharactersManager.playerInfo first = players.playerList[0], second = players.playerList[1];
        players.setAsCurrentPlayerActive("Player 2");
        Assert.False(first.playerControllerGameObject!.IsActive);
        Assert.True(second.playerControllerGameObject!.IsActive);
        // The x of the first player's place, not the one where the second stood when the level
        // began.
        Assert.Equal(-1.5f, second.playerControllerGameObject.Transform.Position.X, 0.001f);
        players.setAsCurrentPlayerActive("Player 1");
        Assert.True(first.playerControllerGameObject.IsActive);
        Assert.False(second.playerControllerGameObject.IsActive);
    }

    /// <summary>The second one would wait for a second gamepad, and everybody for the first one.</summary>
    [Theory]
    [InlineData(PlayedDevice.Keys)]
    [InlineData(PlayedDevice.Gamepad)]
    [InlineData(PlayedDevice.Fingers)]
    public void WhoTakesAnothersPlaceIsPlayedByTheSameHands(string device)
    {
        (TestGame game, Grip grip) = Grip.Begin("two-characters", device, "Player 1");
        using TestGame played = game;
        playerController first = grip.Character;
        playerController second = game.Scene.Find<playerCharactersManager>()!.playerList[1].playerControllerManager!;
        first.Transform.Position = new Vector3(0f, 0f, -4.2f);
        // The key is remembered from the first character, since the same button must work for
        // whoever stands in for him.
        string key = first.playerInput!.getButtonKey("Activate Device");
        // The first round hands over from the first to the second, the next one back again, so a
        // device that only survives one change is caught.
        foreach ((playerController now, playerController before) in new[] { (second, first), (first, second) })
        {
            game.Run(0.5);
            grip.Tap("Activate Device");
            game.Run(0.5);
            // Compared as a pair, because two active characters would be as wrong as none.
            Assert.Equal((true, false), (now.Object.IsActive, before.Object.IsActive));
            // The one who left stands switched off at this very spot, so a search that still
            // counted him would find him first.
            Assert.Same(now, localPlayers.In(game.Scene).nearestTo(before.Transform.Position));
            Assert.Equal(key, now.playerInput!.getButtonKey("Activate Device"));
            grip.Tap("Jump");
            game.Run(0.2);
            // The jump proves that input really reaches the new character; the equal key name
            // above only shows that the settings agree.
            Assert.True(now.Transform.Position.Y > 0.3f, $"{now.Object.Path} doesn't jump");
            // Gives him time to land, as the next round uses the device again from the ground.
            game.Run(1);
        }
    }

    /// <summary>Whose place he took is no company that would play on.</summary>
    [Fact]
    public void TheGameWaitsForWhoeverLosesHisGamepadInAnothersPlace()
    {
        (TestGame game, Grip _) = Grip.Begin("two-characters", PlayedDevice.Gamepad, "Player 1");
        using TestGame played = game;
        game.Scene.Find<playerCharactersManager>()!.setAsCurrentPlayerActive("Player 2");
        game.Run(0.5);
        // Player 2 now plays with the gamepad that Player 1 had. The switched-off Player 1 must
        // not count as somebody who could play on, or the game would not stop.
        game.Scene.Input.UnplugGamepad(1);
        game.Frames(5);
        Assert.True(game["Game/Players/Player 2/HUD/Pause Menu"].IsActive);
        // With the gamepad gone, the keyboard has to be able to end the pause.
        game.Tap(KeyCode.Escape);
        game.Frames(2);
        Assert.False(game.Scene.Find<gameManager>()!.gamePaused);
    }

    /// <summary>With the one gamepad that there is.</summary>
    [Fact]
    public void ALoadedGameIsPlayedByWhoStoodThere()
    {
        using TestGame game = TestGame.LoadToSave("two-characters");
        game.Scene.Input.PlugGamepad(1, "Pad");
        // Within reach of the device that changes the character, which the E key then uses.
        game["Game/Players/Player 1/Character"].Transform.Position = new Vector3(0f, 0f, -4.2f);
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        // Player 2 is the active one at this point, so the saved game has to carry who is playing
        // as well as where he stands.
        game.SaveAndLoad();
        game.Run(0.5);
        SceneObject second = game["Game/Players/Player 2/Character"];
        Assert.Equal((true, false), (second.IsActive, game["Game/Players/Player 1/Character"].IsActive));
        Vector3 place = second.Transform.Position;
        Assert.Equal(-4.2f, place.Z, 0.3f);
        // Only the stick is moved, so the distance below shows that the single gamepad belongs to
        // Player 2 after loading.
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, 1f);
        game.Run(0.8);
        Assert.True(Vector3.Distance(place, second.Transform.Position) > 0.5f);
    }

    /// <summary>No car drives on with nobody in sight, and a larger window makes no giant of whoever comes back.</summary>
    [Fact]
    public void WhoLeavesTheStageLetsGoAndComesBackAsHeWas()
    {
        using var game = TestGame.Load("two-in-a-car");
        game.Run(0.3);
        playerCharactersManager players = game.Scene.Find<playerCharactersManager>()!;
        vehicleHUDManager car = game.Scene.Find<vehicleHUDManager>()!;
        playerController first = players.playerList[0].playerControllerManager!, second = players.playerList[1].playerControllerManager!;
        // Puts the first player at the wheel without walking him there; the second is then to take
        // the place of somebody who is sitting in a car.
        car.getIKDrivingSystem()!.setDriverExternally(first.Object);
        game.Run(1);
        players.setAsCurrentPlayerActive("Player 2");
        game.Run(0.5);
        Assert.Null(car.getCurrentDriver());
        // The newcomer must stand on the ground, not hang at the height of the seat that the first
        // one left.
        Assert.InRange(second.Transform.Position.Y, -0.05f, 0.1f);

        players.setAsCurrentPlayerActive("Player 1");
        // Taken before the window changes, so that a shift caused by the new size would show in
        // the distance below.
        Vector3 place = first.Transform.Position;
        (game.Scene.Screen.Width, game.Scene.Screen.Height) = (1920, 1080);
        game.Run(0.5);
        // Resizing the window while players come and go must leave the scale of the body at 1.
        Assert.Equal(1f, first.Transform.Scale.Y, 0.001f);
        Assert.Equal(0f, Vector3.Distance(place, first.Transform.Position), 0.1f);
    }

    [Fact]
    public void WhenTheOneWhoPlaysLeavesTheOtherOneIsThereAgain()
    {
        using TestGame game = Party.Open("two-players");
        game.Run(0.3);
        playerCharactersManager players = game.Scene.Find<playerCharactersManager>()!;
        players.setAsCurrentPlayerActive("Player 2");
        game.Run(0.3);
        // Going down to one player removes Player 2, who is the active one. The first was switched
        // off until now and has to be woken, or nobody would be left to play.
        Party.Become(game, 1);
        Assert.True(Assert.Single(players.playerList).playerControllerGameObject!.IsActive);
        // The manager's own record of who is active must follow too, or it would still point at
        // the player who is gone.
        Assert.Same(players.playerList[0].playerControllerGameObject, players.currentPlayeraInfoActive!.playerControllerGameObject);
    }

    [Fact]
    public void WhenOnePausesBothStop()
    {
        using var game = TestGame.Load("two-players");
        game.Run(0.2);
        playerCharactersManager players = game.Scene.Find<playerCharactersManager>()!;
        // Called on the first player's pause manager only; the state is then read from the second,
        // in the menu as well as in the character.
        players.getPauseManagerFromPlayerByIndex(0)!.inputPauseGame();
        Assert.True(players.playerList[1].pauseManager!.gamePaused);
        Assert.True(players.playerList[1].playerControllerManager!.gamePaused);
        Vector3 place = players.playerList[0].playerControllerGameObject!.Transform.Position;
        // Holding the walking key for a second must not move him at all, hence the exact
        // comparison of places.
        game.Hold(1, KeyCode.W);
        Assert.Equal(place, players.playerList[0].playerControllerGameObject!.Transform.Position);
        // The same call toggles, so a second one resumes the game for both.
        players.getPauseManagerFromPlayerByIndex(0)!.inputPauseGame();
        Assert.False(players.playerList[1].pauseManager!.gamePaused);
    }

    /// <summary>Without a gamepad, one key speaks for both.</summary>
    [Fact]
    public void OneKeyboardPausesAndResumesForBoth()
    {
        using var game = TestGame.Load("two-players");
        game.Run(0.2);
        playerCharactersManager players = game.Scene.Find<playerCharactersManager>()!;
        // The same key pauses, resumes and pauses again. If one press were handled once for each
        // player, the second handling would undo the first and the flags would not follow this
        // order.
        foreach (bool isPaused in new[] { true, false, true })
        {
            game.Tap(KeyCode.Escape);
            game.Run(0.2);
            Assert.Equal([isPaused, isPaused], players.playerList.Select(player => player.pauseManager!.gamePaused));
            // The flags alone would not prove a stop: the time of the scene must stand still at 0
            // while paused and run at 1 otherwise.
            Assert.Equal(isPaused ? 0f : 1f, game.Scene.Time.Scale);
        }
    }
}
