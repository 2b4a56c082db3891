/*
 * Saves a running game, loads it and checks that whoever drove, flew or rode goes on as before,
 * with place, speed, view, fuel and ammunition kept where they should be. The scenes are named
 * levels or small ones written out as objects. The static SaveAndLoad goes through the menu of the
 * game itself, while other tests use the method of that name on TestGame. In both cases the tests
 * note plain values before saving and look objects up by path again afterwards, because what was
 * fetched earlier belongs to the scene that was replaced.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A level that changes, or comes back from a saved game, while somebody drives or flies in it.</summary>
public sealed class SavedDriverTests
{
    /// <summary>
    /// The parent object, which carries the saving menu. The figure that walks and drives is its
    /// child "Character".
    /// </summary>
    private const string Player = "Game/Players/Player 1";

    /// <summary>
    /// The same drive ends in two ways: loading a save puts him back at the wheel, while going to
    /// another level leaves him on foot.
    /// </summary>
    [Theory]
    [InlineData("saved game")]
    [InlineData("other level")]
    public void WhoDroveDrivesOnInASavedGameAndWalksElsewhere(string how)
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        SceneObject player = game[$"{Player}/Character"];
        // A spot 1.8 to the left of the car's middle, in its own space, from which the key lets
        // him in.
        player.Transform.Position = game["Buggy"].Transform.ToWorldPoint(new Vector3(-1.8f, 0.3f, 0f));
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.Equal(player, game.Get<vehicleHUDManager>("Buggy").getCurrentDriver());
        // Place, health and a power are changed from what the level starts with. Otherwise a level
        // that merely began anew would pass for a loaded one.
        game.Hold(1, KeyCode.W);
        game.Get<vehicleHUDManager>("Buggy").damageVehicle(20f);
        player.Get<otherPowers>()!.enableRegularPowerListElement("Bolt");
        (Vector3 place, float health) = (game["Buggy"].Transform.Position, game.Get<vehicleHUDManager>("Buggy").healthAmount);
        if (how == "saved game")
        {
            SaveAndLoad(game);
            vehicleHUDManager car = game.Get<vehicleHUDManager>("Buggy");
            // Right after loading, the running engine is heard but not the sound of starting it:
            // he goes on driving and doesn't get in again.
            Assert.Equal((true, false), (Hears("engine-car"), Hears("engine-start")));
            Assert.InRange(Vector3.Distance(place, car.Transform.Position), 0f, 0.5f);
            game.Run(0.5);
            Assert.Equal(game[$"{Player}/Character"], car.getCurrentDriver());
            Assert.Equal(health, car.healthAmount);
            Assert.Contains(car.getCurrentDriver()!.Get<otherPowers>()!.shootsettings.powersList,
                static power => power.Name == "Bolt" && power.powerEnabled);

            game.Hold(2, KeyCode.Space);

            // Another one of that name stays where it is made, and nobody is put into it.
            SceneObject other = game.Scene.Copy(car.Object, new Vector3(0f, 3f, -38f), Quaternion.Identity);
            game.Run(0.3);
            // The height is left out of the comparison, since the copy is made 3 above and may
            // fall. X and Z show that the saved place wasn't applied to it.
            Assert.Equal((0f, -38f), (MathF.Round(other.Transform.Position.X), MathF.Round(other.Transform.Position.Z)));
            Assert.Equal(game[$"{Player}/Character"], car.getCurrentDriver());
            other.DestroyNow();
            // He gets out here so that both ways meet below with a player on foot.
            game.Tap(KeyCode.E);
        }
        else
        {
            game.Scene.LoadLevel("save-station");
        }

        game.Run(1);
        // Looked up again because the one from before went with the old scene.
        player = game[$"{Player}/Character"];
        Assert.False(player.Get<playerController>()!.driving);
        Vector3 before = player.Transform.Position;
        game.Hold(1, KeyCode.W);
        Assert.True(Vector3.Distance(before, player.Transform.Position) > 0.8f, "The player can't walk.");
        // The camera has to be with the walking player, neither left behind at the car nor inside
        // his head.
        Assert.InRange(Vector3.Distance(game.Scene.Rendering.MainCamera!.Transform.Position, player.Transform.Position + Vector3.UnitY),
            0.3f, 5f);

        bool Hears(string clip) => game.Scene.Audio.Voices.Any(voice => voice.Clip.Name == clip);
    }

    /// <summary>From behind he sees himself sit there at once, also if he walks with his own eyes.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheDriverIsSeenFromTheFirstPictureOn(bool walksInFirstPerson)
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        game[$"{Player}/Character"].Transform.Position = game["Buggy"].Transform.ToWorldPoint(new Vector3(-1.8f, 0.3f, 0f));
        game.Run(0.5);
        if (walksInFirstPerson)
        {
            game.Tap(KeyCode.V);
            game.Run(0.5);
        }

        game.Tap(KeyCode.E);
        game.Run(1);
        if (walksInFirstPerson)
        {
            // The car takes over the view he walks with, so it has to be switched back. Both cases
            // are then saved with the car seen from behind, and differ only in how he sees on
            // foot.
            Assert.True(game["Buggy"].GetInChildren<vehicleCameraController>()!.isFirstPerson);
            game.Tap(KeyCode.V);
        }

        SaveAndLoad(game);
        SceneObject figure = game.Get<playerController>($"{Player}/Character").characterMeshGameObject!;
        List<Renderer> body = [];
        figure.GetInChildren(body);
        // A check on all parts of an empty list would be true without showing anything.
        Assert.NotEmpty(body);
        for (int i = 0; i < 90; i++)
        {
            game.Frames(1);
            Assert.False(game["Buggy"].GetInChildren<vehicleCameraController>()!.isFirstPerson);
            // Checked in each of the 90 frames, because a figure that is hidden or faint for only
            // a moment would escape a single look at the end.
            Assert.True(figure.IsActive && body.TrueForAll(static part => part.HiddenFrom == null && part.OpacityInTheWay == 1f), $"frame {i}");
        }
    }

    /// <summary>
    /// At full speed, and with an engine that only its key starts: nobody is run over by his own machine, or falls from the sky.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoFliesFliesOn(bool startsByItself)
    {
        using var game = TestGame.Load("homeward");
        game.Run(0.5);
        vehicleHUDManager flyer = game.Get<vehicleHUDManager>("Flyer");
        flyer.autoTurnOnWhenGetOn = startsByItself;
        flyer.getIKDrivingSystem()!.setDriverExternally(game[$"{Player}/Character"]);
        game.Run(0.5);
        // Without the automatic start someone has to turn the engine on. After loading nobody does
        // so again, and it has to be running all the same.
        if (!startsByItself)
        {
            flyer.Get<flyingController>()!.inputSetTurnOnState();
        }

        // First up, then forward: it needs height to show a fall, and more than 12 of speed to
        // show whether that is kept.
        game.Hold(5, KeyCode.Space);
        game.Hold(4, KeyCode.W);
        Vector3 velocity = flyer.Get<Rigidbody>()!.Velocity;
        Assert.True(velocity.Length() > 12f);
        // The second round saves a game that was itself loaded, so what a load fails to restore
        // for the next save would show there.
        for (int round = 0; round < 2; round++)
        {
            Vector3 place = game["Flyer"].Transform.Position;
            SaveAndLoad(game, game.Scene.ActiveLevelIndex);
            flyer = game.Get<vehicleHUDManager>("Flyer");
            // The setting was made on the flyer that is gone, so the loaded one needs it anew.
            flyer.autoTurnOnWhenGetOn = startsByItself;
            game.Frames(3);
            // Both direction and speed count here. The first saved speed is above 12, so a flyer
            // that began at rest would miss the limit of 6 by far.
            Assert.InRange(Vector3.Distance(velocity, flyer.Get<Rigidbody>()!.Velocity), 0f, 6f);
            game.Run(1);
            Assert.Equal(game[$"{Player}/Character"], flyer.getCurrentDriver());
            Assert.Equal(ragdollActivator.healthState.alive, game.Get<ragdollActivator>($"{Player}/Character").playerState);
            Assert.True(game.Get<playerController>($"{Player}/Character").driving);
            game.Hold(2, KeyCode.W);
            Assert.True(flyer.Transform.Position.Y > place.Y - 3f, "it falls");
            // It has to answer the key as well: hovering in place would pass the check of height
            // but not this one.
            Assert.True(Vector3.Distance(place, flyer.Transform.Position) > 20f, "it doesn't answer");
            velocity = flyer.Get<Rigidbody>()!.Velocity;
        }
    }

    /// <summary>
    /// Past a checkpoint at full speed on the road: it would be in the next wall before he has his hands on the wheel. Right before a gap
    /// it has to go on.
    /// </summary>
    [Theory]
    [InlineData(0f, 60f, false)]
    [InlineData(-8f, 60f, true)]
    [InlineData(0f, 15f, false)]
    public void WhoDroveFastBeginsAtRestUnlessAGapIsBeforeHim(float z, float toCliff, bool rollsOn)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "car", "name": "Car", "position": [4, 0.1, {{z}}], "rotation": 180 },
            { "name": "Cliff", "position": [4, 0, {{-toCliff}}], "solid": { "size": [20, 16, 16] } }
            """);
        game.Run(0.5);
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game[$"{Player}/Character"]);
        game.Run(0.5);
        // The car is turned by 180 degrees, so driving forward means towards negative Z. The solid
        // block ahead is 16 deep, which puts its near face at Z -52 for a distance of 60, and at
        // -7 for 15.
        game.Get<Rigidbody>("Car").Velocity = new Vector3(0f, 0f, -12f);
        game.Frames(2);
        float place = game["Car"].Transform.Position.Z;
        game.SaveAndLoad(atCheckpoint: true);
        game.Run(0.3);
        Assert.Equal(game[$"{Player}/Character"], game.Get<vehicleHUDManager>("Car").getCurrentDriver());
        // At 12 units a second a rolling car covers about 3.6 in 0.3 seconds and one that begins
        // at rest next to nothing, so 1.5 tells them apart.
        Assert.Equal(rollsOn, place - game["Car"].Transform.Position.Z > 1.5f);
        Assert.Equal(ragdollActivator.healthState.alive, game.Get<ragdollActivator>($"{Player}/Character").playerState);
    }

    /// <summary>From where he walked it would pass through him, and he would be hidden meanwhile.</summary>
    [Fact]
    public void TheViewOfALoadedCarIsThereAtOnce()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "car", "name": "Car", "position": [4, 0.1, 0] }
            """);
        game.Run(0.5);
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game[$"{Player}/Character"]);
        // Time for the view to settle behind the car, so that what is saved isn't a view still on
        // its way.
        game.Run(2);
        game.SaveAndLoad(frames: 4);
        Vector3 first = Eye();
        game.Run(1);
        // The camera is measured in the car's own space, so movement of the car doesn't count. If
        // the place soon after loading and that one second later agree, the view had no way to
        // travel.
        Assert.InRange(Vector3.Distance(first, Eye()), 0f, 0.3f);

        Vector3 Eye() => game["Car"].Transform.ToLocalPoint(game.Scene.Rendering.MainCamera!.Transform.Position);
    }

    /// <summary>It may turn as far as before, not as far again from where it stood.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(0.1)]
    public void AGunThatWasTurnedKnowsWhereItsMiddleIs(double secondsWithoutGunner)
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "gun-seat", "name": "Gun", "position": [4, 0, 0], "rotation": 20, "turretController": { "settings": { "rotationLimited": true, "clampTiltXTurret": [60, 60] } } }
            """);
        game.Run(0.5);
        game.Get<vehicleHUDManager>("Gun").manualStartOrStopVehicle(true, game[$"{Player}/Character"]);
        game.Run(0.5);
        // Turning is limited to 60 degrees to both sides of the heading 20, so holding the key
        // ends at 80.
        game.Hold(3, KeyCode.D);
        for (int round = 0; round < 2; round++)
        {
            Assert.Equal(80f, Heading(), 1f);
            game.SaveAndLoad();
            Assert.Equal(80f, Heading(), 1f);
            // Turning on in the loaded game must not lead beyond 80. A gun that took its saved
            // heading for its middle would go on to 140, and once more as far in the second round.
            game.Hold(3, KeyCode.D);
        }

        // The way from one limit to the other is 120 degrees, hence the longer time. It ends at 20
        // - 60 = -40.
        game.Hold(6, KeyCode.A);
        Assert.Equal(-40f, Heading(), 1f);
        game.Tap(KeyCode.E);
        // With 1 second or only 0.1 after the gunner has left, the game is saved at different
        // moments of the gun's way back. In both cases it has to end at its middle, 20.
        game.Run(secondsWithoutGunner);
        game.SaveAndLoad();
        game.Run(1);
        Assert.Equal(20f, Heading(), 1f);

        // A signed angle, so that a heading left of zero reads as -40 and not as 320.
        float Heading() => Maths.AngleDifference(0f, game["Gun"].Transform.Rotation.ToEuler().Y);
    }

    /// <summary>He leaned with his seat.</summary>
    [Fact]
    public void WhoWasSavedAsAGuestOnASlopeRidesOnAndGetsOffUpright()
    {
        using var game = TestGame.Load("long-road");
        game.Run(0.5);
        Transform car = game["The twins' car"].Transform;
        // The car must really stand on a slope, or getting off upright would be no achievement.
        Assert.InRange(Maths.Angle(car.Up, Vector3.UnitY), 5f, 30f);
        game[$"{Player}/Character"].Transform.Position = car.ToWorldPoint(new Vector3(-1.8f, 0.3f, 0f));
        game.Run(0.5);
        game.Tap(KeyCode.E);
        game.Run(1);
        Assert.True(game.Get<vehicleHUDManager>("The twins' car").isBeingDriven);
        SaveAndLoad(game, game.Scene.ActiveLevelIndex);
        game.Run(1);
        playerController player = game.Scene.Find<menuPause>()!.playerControllerManager!;
        Assert.True(player.driving);
        game.Tap(KeyCode.E);
        // He has to be out and on the ground before his posture is measured.
        game.RunUntil(() => !player.driving && player.playerOnGround);
        game.Run(0.5);
        Assert.InRange(Maths.Angle(player.Transform.Up, Vector3.UnitY), 0f, 0.5f);
        // The body and the normal he stands by are both checked: with a slanted normal left over,
        // he could look upright and still take the slope for level ground.
        Assert.InRange(Maths.Angle(player.currentNormal, Vector3.UnitY), 0f, 0.5f);
    }

    /// <summary>In the lap in which the game was saved, and as fast as then.</summary>
    [Fact]
    public void ACarThatDrivesItselfGoesOnWithItsRace()
    {
        using var game = TestGame.LoadToSave("driverless-car");
        // Far into the lap, so that a race that starts over can't be mistaken for one that goes
        // on.
        game.RunUntil(() => game.Get<WaypointProgressTracker>("Driverless").progressDistance > 280f, atMost: 80);
        (Vector3 place, float speed) = (game["Driverless"].Transform.Position, game.Get<Rigidbody>("Driverless").Velocity.Length());
        game.SaveAndLoad();
        game.Run(0.2);
        Assert.InRange(game.Get<WaypointProgressTracker>("Driverless").progressDistance, 275f, 300f);
        Assert.InRange(Vector3.Distance(place, game["Driverless"].Transform.Position), 0f, 6f);
        // Some speed may be lost or gained in 0.2 seconds: a car that was saved at 10 may now
        // drive at 6 to 13.
        Assert.InRange(game.Get<Rigidbody>("Driverless").Velocity.Length(), speed * 0.6f, speed * 1.3f);
    }

    /// <summary>Also what an event told whoever drove it.</summary>
    [Fact]
    public void WhatNeverRunsOutIsEndlessInALoadedGameAndABurstOneIsGone()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "car", "name": "Car", "position": [4, 0.1, 0] }, { "template": "car", "name": "Old car", "position": [14, 0.1, 0] }
            """);
        game.Run(0.5);
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game[$"{Player}/Character"]);
        game.Run(0.5);
        // The call goes to whatever vehicle is driven at the moment, so he has to sit in it first.
        game.Scene.Find<vehicleHUDInfo>()!.setInfiniteFuelCurrentVehicleState(true);
        game.Get<vehicleHUDManager>("Old car").destroyVehicle();
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(0.3);
            // Only the fuel was made endless. The other two flags show that nothing else was
            // switched on along with it.
            Assert.True(game.Get<vehicleHUDManager>("Car") is { infiniteFuel: true, infiniteBoost: false, invincible: false });
            // The wreck must not come back, not even from a save that was made when it was already
            // missing.
            Assert.Null(game.Scene.FindPath("Old car"));
        }
    }

    /// <summary>
    /// A saved place that is far outside and below the level isn't used again; the car stands near
    /// its start instead.
    /// </summary>
    [Fact]
    public void ACarThatFellOutOfTheWorldStandsWhereItBegan()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        Vector3 start = game["Buggy"].Transform.Position;
        game["Buggy"].Transform.Position = new Vector3(900f, -50f, 0f);
        SaveAndLoad(game);
        Assert.InRange(Vector3.Distance(start, game["Buggy"].Transform.Position), 0f, 2f);
    }

    /// <summary>Its wheels stand on both sides of it, and below its middle is nothing.</summary>
    [Fact]
    public void ACarThatStandsOverAGapStandsThereInALoadedGame()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "game" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [20, 1, 20] } },
            { "name": "Track", "position": [39, 4, 0], "repeat": { "count": 2, "step": [2.2, 0, 0] }, "solid": { "size": [1, 1, 8] } },
            { "template": "car", "name": "Car", "position": [4, 0.1, 0] }
            """);
        game.Run(0.5);
        // The two tracks cover X 38.5 to 39.5 and 40.7 to 41.7, with their tops at 4.5. The car is
        // put over the middle of the gap, 40.1, and the ground ends at X 10, so straight down from
        // its middle there is nothing.
        game["Car"].Transform.Position = new Vector3(40.1f, 4.7f, 0f);
        game.Run(1);
        game.SaveAndLoad();
        game.Run(1);
        // It still rests on the tops at 4.5. A car taken for one without ground below it would be
        // elsewhere.
        Assert.InRange(Vector3.Distance(new Vector3(40.1f, 4.5f, 0f), game["Car"].Transform.Position), 0f, 0.2f);
    }

    /// <summary>
    /// The game is saved while gravity is turned and the car is still falling towards the wall. The
    /// loaded one has to finish that way by itself.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoWasSavedOnHisWayToAWallArrivesThere(bool atCheckpoint)
    {
        using TestGame game = TestGame.LoadToSave("gravity-car");
        game.Get<IKDrivingSystem>("Car/Seats").setDriverExternally(game[$"{Player}/Character"]);
        game["Car"].Transform.Position = new Vector3(-12f, 6f, 20f);
        // It now falls towards positive X instead of down, and one second later it is still under
        // way.
        game.Get<vehicleGravityControl>("Car").activateGravityPower(Vector3.UnitX, Vector3.UnitZ);
        game.Run(1);
        game.SaveAndLoad(atCheckpoint);
        vehicleGravityControl gravity = game.Get<vehicleGravityControl>("Car");
        game.RunUntil(() => gravity is { powerActivated: false, rotating: false, OnGround: true }, 5);
        // On that wall the surface points back to negative X, so a normal of -1 there means that
        // the car stands on it.
        Assert.Equal(-1f, gravity.currentNormal.X, 0.01f);
        // It began at a height of 6. Near that height it went across to the wall and didn't drop
        // to the floor.
        Assert.InRange(game["Car"].Transform.Position.Y, 5f, 9f);
    }

    /// <summary>What held him up may not be there: he would fall to his death each time.</summary>
    [Fact]
    public void WhoIsSavedHighInTheAirStandsOnTheGroundBelow()
    {
        using var game = TestGame.Load("checkpoints");
        game.Run(0.2);
        Vector3 start = game[$"{Player}/Character"].Transform.Position;
        // Saved at once, before any frame is run, so he is still 40 up in the air at that moment.
        game[$"{Player}/Character"].Transform.Position = start + new Vector3(0f, 40f, 0f);
        SaveAndLoad(game);
        Assert.Equal(start.Y, game[$"{Player}/Character"].Transform.Position.Y, 0.1f);
    }

    /// <summary>The ferry sets off anew, and a car that begins with its old speed would roll over its bow.</summary>
    [Fact]
    public void WhoSitsInACarOnAFerryIsStillOnBoardInTheLoadedGame()
    {
        using TestGame game = TestGame.FromObjects("""
            { "name": "Here", "position": [0, 6, 0] },
            { "name": "There", "position": [90, 6, 0] },
            {
              "template": "way-platform", "name": "Ferry", "position": [0, 6, 0], "rotation": 90,
              "waypointPlatform": { "wayPoints": ["Here", "There"], "movementSpeed": 5 },
            },
            { "template": "motorbike", "name": "Bike", "position": [0, 6.2, 1], "rotation": 90 },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 6.2, -1] } } },
            """);
        game.Run(4);
        game.Get<vehicleHUDManager>("Bike").IKDrivingManager!.setDriverExternally(game[$"{Player}/Character"]);
        game.Run(1);
        // Measured from the ferry, so it doesn't matter that the ferry is elsewhere after loading.
        // Only a bike that rolls or slides on deck changes this value.
        Vector3 place = game["Ferry"].Transform.ToLocalPoint(game["Bike"].Transform.Position);
        game.SaveAndLoad();
        game.Run(3);
        Assert.Equal(game[$"{Player}/Character"], game.Get<vehicleHUDManager>("Bike").getCurrentDriver());
        Assert.InRange(Vector3.Distance(place, game["Ferry"].Transform.ToLocalPoint(game["Bike"].Transform.Position)), 0f, 0.3f);
    }

    /// <summary>He had leapt off a ramp, over a gap.</summary>
    [Fact]
    public void WhoWasSavedInALeapLandsWhereItLeads()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "car", "name": "Car", "position": [4, 0.1, -15] }
            """);
        game.Run(0.5);
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game[$"{Player}/Character"]);
        game["Car"].Transform.Position += new Vector3(0f, 5f, 0f);
        // In 0.1 seconds before and 0.8 after saving he flies about 18 units at this speed, from Z
        // -15 to about 3, in the middle of the range below. Begun at rest, he would come down near
        // -13.
        game.Get<Rigidbody>("Car").Velocity = new Vector3(0f, 0f, 20f);
        game.Run(0.1);
        game.SaveAndLoad(atCheckpoint: true);
        game.Run(0.8);
        Assert.Equal(game[$"{Player}/Character"], game.Get<vehicleHUDManager>("Car").getCurrentDriver());
        Assert.InRange(game["Car"].Transform.Position.Z, 0f, 6f);
    }

    /// <summary>Its wheels roll along from the first moment.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ACarThatIsLeftRollsOutAsFarInALoadedGame(bool isSaved)
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "car", "name": "Car", "position": [4, 0, -12.5] }
            """);
        game.Run(0.5);
        vehicleHUDManager car = game.Get<vehicleHUDManager>("Car");
        car.manualStartOrStopVehicle(true, game[$"{Player}/Character"]);
        game.Run(1);
        game.Hold(1.9, KeyCode.W);
        game.Tap(KeyCode.E);
        // Taken when he gets out and before any saving, so both cases measure the same way.
        float start = car.Transform.Position.Z;
        if (isSaved)
        {
            game.SaveAndLoad();
        }

        game.Run(5);
        // One narrow range for both cases: the way it rolls without a load is also the way it has
        // to roll after one.
        Assert.InRange(game["Car"].Transform.Position.Z - start, 3.3f, 3.6f);
    }

    /// <summary>Neither full again, nor without what was found for them.</summary>
    [Fact]
    public void WeaponsAndTankOfAVehicleHoldWhatWasLeftInThem()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "gun-seat", "name": "Gun", "position": [4, 0, 0] }
            """);
        game.Run(0.3);
        // Values that fit neither a full nor an untouched weapon: 7 missing from the clip, and 30
        // more in reserve than it had.
        vehicleWeaponSystem.vehicleWeapons weapon = game["Gun"].GetInChildren<vehicleWeaponSystem>()!.weapons[0];
        (int clip, int reserve) = (weapon.clipSize - 7, weapon.remainAmmo + 30);
        (weapon.clipSize, weapon.remainAmmo) = (clip, reserve);
        game.Get<vehicleHUDManager>("Gun").tank.goOnWithout(30f);
        float fuel = game.Get<vehicleHUDManager>("Gun").fuelAmount;
        game.SaveAndLoad(atCheckpoint: true);
        // The weapon from before belongs to the old scene and would still show its own numbers, so
        // it is fetched again.
        weapon = game["Gun"].GetInChildren<vehicleWeaponSystem>()!.weapons[0];
        Assert.Equal((clip, reserve), (weapon.clipSize, weapon.remainAmmo));
        // The size of a clip must not shrink to what was left in it: 7 more than the saved clip is
        // what it held at first.
        Assert.Equal(clip + 7, weapon.ammoPerClip);
        // The tank likewise: the missing 30 stay missing, and its maximum is still 30 above what
        // is left.
        Assert.Equal((fuel, fuel + 30f), (game.Get<vehicleHUDManager>("Gun").fuelAmount, game.Get<vehicleHUDManager>("Gun").maxFuelAmount));
    }

    /// <summary>
    /// Writes a checkpoint over the one that is there, loads it and runs three frames, so callers
    /// meet a scene that has only just begun. The level number goes into the checkpoint; tests on
    /// "homeward" and "long-road" pass the number of the active level in place of the default.
    /// </summary>
    internal static void SaveAndLoad(TestGame game, int level = 1)
    {
        // Fetched on each call, as some tests save again in a game that was itself loaded.
        saveGameSystem menu = game.Get<saveGameSystem>(Player);
        menu.saveGameCheckpoint(null, 1, level, overwriteThisCheckpoint: true);
        menu.reloadLastCheckpoint();
        game.Frames(3);
    }
}
