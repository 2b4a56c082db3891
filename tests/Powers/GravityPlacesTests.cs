/*
 * Plays levels whose gravity isn't simply downwards and checks where people and things come to
 * rest, which way is up for them and whether they have weight. A test loads a level by name or
 * builds a small one from a list of objects, lets simulated time pass while keys are pressed or
 * bodies are moved, and then reads positions, velocities and currentNormal. That normal is the
 * player's up, and he falls against it: -UnitX means that he stands on a wall at positive x. No
 * state is shared between tests. Most begin with a short run, so that the level has started before
 * anything is measured.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Places that say where down is: planets, zones, and rooms that switch.</summary>
public sealed class GravityPlacesTests
{
    /// <summary>
    /// Levels built from a list of objects have this path as well, as long as the list contains the
    /// "game" template.
    /// </summary>
    private const string Hero = "Game/Players/Player 1/Character";

    /// <summary>
    /// Holds W until he has gone once round a planet of radius 10 whose centre is the origin. In
    /// every frame the length of his position must therefore be 10, and the position itself is the
    /// direction that his up has to follow.
    /// </summary>
    [Fact]
    public void APlanetLeadsRoundToWhereOneBegan()
    {
        using TestGame game = TestGame.Load("small-planet");
        playerController player = game.Get<playerController>(Hero);
        game.Run(1);
        Vector3 start = player.Transform.Position;
        bool wasBelow = false;
        game.Scene.Input.Press(KeyCode.W);
        // He is near the start before his first step, too, so nearness counts only after he has
        // been below y = -9. The limit of 1000 frames ends the loop if he never gets round.
        for (int i = 0; i < 1000 && !(wasBelow && Vector3.Distance(start, player.Transform.Position) < 1.5f); i++)
        {
            game.Frames(1);
            Vector3 place = player.Transform.Position;
            wasBelow |= place.Y < -9f;
            Assert.Equal(10f, place.Length(), 0.06f);
            Assert.True(Maths.Angle(player.Transform.Up, place) < 4f, "it leans");
        }

        Assert.True(wasBelow);
        Assert.True(Vector3.Distance(start, player.Transform.Position) < 1.5f, $"began at {start}, is at {player.Transform.Position}");
        foreach (string crate in (string[])["High Crate", "Side Crate", "Low Crate"])
        {
            // A crate's centre lies 0.3 above the ground it rests on, hence 10.3 from the planet's
            // centre. Its body must also have gone to sleep, so a pull towards a point may not
            // keep it awake.
            Assert.Equal(10.3f, game[crate].Transform.Position.Length(), 0.03f);
            Assert.False(game.Get<Rigidbody>(crate).Sim!.Inner.IsActive, "it never sleeps");
        }
    }

    /// <summary>From the wall to the ceiling it is far, and he has his pace besides.</summary>
    [Fact]
    public void WhoeverRunsThroughTheTurningCorridorIsNotHurt()
    {
        using TestGame game = TestGame.Load("old-station");
        playerController player = game.Get<playerController>(Hero);
        game.Run(0.5);
        player.Transform.SetPose(new Vector3(0f, 0f, 16.8f), Quaternion.Identity);
        game.Run(0.5);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        // Waiting for firm ground as well as for z > 54 takes in the last landing, which could
        // still cost him health.
        game.RunUntil(() => player.Transform.Position.Z > 54f && player.isPlayerOnGround(), 15);
        Assert.Equal(100f, player.Get<health>()!.healthAmount);
    }

    /// <summary>Things on the floor lie below the picture of whoever looks at his goal in first person.</summary>
    [Fact]
    public void NothingHoldsWhoeverWalksThroughTheTurningCorridorTowardsHisGoal()
    {
        using TestGame game = TestGame.Load("old-station");
        var player = new Adventurer(game);
        player.Body.Transform.SetPose(new Vector3(0f, 0f, 17f), Quaternion.Identity);
        player.Pass(0.5);
        Vector3 goal = game["Corridor goal"].Transform.Position;
        // Each round must bring him more than 0.6 units on within half a second of walking. The
        // limit of 60 rounds catches someone who keeps moving without getting anywhere.
        for (int step = 0; player.Place.Z < 54f; step++)
        {
            // Aimed anew in each round, because the corridor turns him over on the way and his old
            // direction of view would lead elsewhere.
            player.LookAt(goal);
            Vector3 before = player.Place;
            game.Hold(0.5, KeyCode.W);
            Assert.True(Vector3.Distance(before, player.Place) > 0.6f && step < 60, $"something holds him at {player.Place}");
            player.Pass(0.3);
        }
    }

    /// <summary>The floor that he has just left is a wall beside him now: it must not hide a third of what he marvels at.</summary>
    [Fact]
    public void WhoeverBeginsToWalkOnTheWallSeesTheCorridor()
    {
        using TestGame game = TestGame.Load("old-station");
        playerController player = game.Get<playerController>(Hero);
        player.Transform.SetPose(new Vector3(0f, 0f, 17f), Quaternion.Identity);
        game.Run(0.5);
        Camera view = player.playerCameraManager!.mainCamera!;
        game.Scene.Input.Press(KeyCode.W);
        int hidden = 0;
        while (player.Transform.Position.Z < 27f)
        {
            game.Frames(1);
            // A frame counts as hidden when all three points in the right third of the picture, at
            // 66, 80 and 95 % of its width, show a wall. Ten such frames on the whole way are
            // tolerated.
            hidden += isWall(0.66f) && isWall(0.8f) && isWall(0.95f) ? 1 : 0;
        }

        Assert.InRange(hidden, 0, 10);

        bool isWall(float across)
        {
            // The point lies at depth 1 in the picture, so subtracting the eye gives the direction
            // of a ray through it. What is hit within 4 units counts if it has a visible mesh; an
            // object without a MeshRenderer fails the pattern and doesn't count.
            Vector3 eye = view.Transform.Position, way = view.FromViewport(new Vector3(across, 0.5f, 1f)) - eye;
            return game.Scene.Physics.Look(eye, way, out RayHit hit, 4f) && hit.Object.Get<MeshRenderer>() is { IsClear: false };
        }
    }

    /// <summary>Each arch undoes what it did to whoever comes back through it.</summary>
    [Fact]
    public void TheTurningCorridorCanBeWalkedBack()
    {
        using TestGame game = TestGame.Load("old-station");
        var player = new Adventurer(game);
        player.Body.Transform.SetPose(new Vector3(0f, 0f, 55f), Quaternion.Identity);
        player.Pass(0.5);
        player.LookAt(new(0f, 1.6f, 40f));
        // On the way back he stands on the wall at positive x, the ceiling, the wall at negative x
        // and finally the floor, in this order. The comparison is exact, so each turn must be
        // finished and he must have ground under him before the next one is awaited.
        foreach (Vector3 up in (Vector3[])[-Vector3.UnitX, -Vector3.UnitY, Vector3.UnitX, Vector3.UnitY])
        {
            player.WalkOnUntil(() => player.Body.currentNormal == up && player.Body.isPlayerOnGround(), atMost: 8);
        }

        player.Stand();
        player.Pass(1);
        Assert.Equal(0f, player.Place.Y, 0.1f);
        Assert.Equal(100f, player.Body.Get<health>()!.healthAmount);
    }

    /// <summary>To one the pit's bottom is a wall, to the other the end of his fall.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoFallsIntoThePitComesBackButNotWhoWalksAlongItsWall(bool walks)
    {
        using TestGame game = TestGame.Load("old-station");
        var player = new Adventurer(game);
        player.Pass(0.3);
        // The walker starts against the wall at x = -3, which setNormal then makes his ground. The
        // other starts in the middle, with nothing under him but the pit.
        player.Body.Transform.SetPose(new Vector3(walks ? -3f : 0f, -4f, 36f), Quaternion.Identity);
        if (walks)
        {
            player.Body.Get<gravitySystem>()!.setNormal(Vector3.UnitX);
            player.Pass(1);
            player.LookAt(new(-1.4f, -8f, 44f));
            game.Scene.Input.Press(KeyCode.LeftShift);
            game.Scene.Input.Press(KeyCode.W);
            game.Run(1.5);
            game.Tap(KeyCode.Space);
            game.Run(0.3);
            // He has to be in the air here, since it is the jump that could be mistaken for a fall
            // into the pit.
            Assert.False(player.Body.isPlayerOnGround());
        }

        player.Pass(2);
        // The walker must have come down on his wall again, deep in the pit. Whoever fell must
        // have been brought back from z = 36 to before z = 20.
        Assert.True(walks ? player.Place is { X: < -2.9f, Y: < -7.4f } : player.Place.Z < 20f, $"he is at {player.Place}");
    }

    /// <summary>At both ends of the corridor one can walk on below its floor, and brush against it: no arch ends lower.</summary>
    [Theory]
    [InlineData(49f, 56f, -1f)]
    [InlineData(24.5f, 17f, -1f)]
    [InlineData(51.3f, 55f, 1f)]
    [InlineData(17f, 20.8f, 1f)]
    public void NoArchReachesThroughTheFloor(float from, float to, float height)
    {
        using TestGame game = TestGame.Load("old-station");
        var player = new Adventurer(game);
        player.Pass(0.3);
        // He first gets his footing on the wall at a depth of 4, and is moved up close below the
        // floor only after that.
        player.Body.Transform.SetPose(new Vector3(-3f, -4f, from), Quaternion.Identity);
        player.Body.Get<gravitySystem>()!.setNormal(Vector3.UnitX);
        player.Pass(1);
        player.Body.Transform.Position = new Vector3(-3f, -1f, from);
        // The height decides how he walks: at -1 he goes along below the floor, at 1 he aims above
        // it and so rubs against its underside.
        player.LookAt(new(-1.4f, height, to));
        // Ends at the goal or at the first change of his normal, so that a failure names the place
        // where an arch caught him.
        player.WalkOnUntil(() => MathF.Abs(player.Place.Z - to) < 0.5f || player.Body.currentNormal != Vector3.UnitX, atMost: 8);
        Assert.True(player.Body.currentNormal == Vector3.UnitX, $"he turned at {player.Place}");
    }

    /// <summary>He comes upright where he leaves it, and may touch it again by that.</summary>
    [Fact]
    public void NobodyIsHeldAtTheEdgeOfAWeightlessShaft()
    {
        using TestGame game = TestGame.Load("old-station");
        game["Station guard"].Destroy();
        var player = new Adventurer(game);
        var skills = new Skills(game, player);
        // Tries the edge at heights from 14.8 upwards in steps of 0.1. It is the same game
        // throughout: he is put back to z = 78.5 each time and has to get beyond z = 82.
        for (float height = 14.8f; height < 16.2f; height += 0.1f)
        {
            player.Body.Transform.SetPose(new Vector3(0f, height, 78.5f), Quaternion.Identity);
            player.Pass(0.3);
            skills.Float(new Vector3(0f, 16f, 120f), static place => place.Z > 82f);
        }
    }

    /// <summary>And not on a ledge outside them, from where the next step leads into the depth.</summary>
    [Theory]
    [InlineData(1.3f)]
    [InlineData(1.7f)]
    [InlineData(-1.9f)]
    public void WhoFloatsOutBesideTheMiddleLandsBetweenTheRails(float aside)
    {
        using TestGame game = TestGame.Load("old-station");
        game["Station guard"].Destroy();
        var player = new Adventurer(game);
        player.Body.Transform.SetPose(new Vector3(aside, 15f, 78.5f), Quaternion.Identity);
        player.Pass(0.3);
        player.LookAt(new(aside, 16.6f, 150f));
        player.Device.Press(KeyCode.W);
        // Lets him float for at most 4 s, in steps of 0.1 s, and stops as soon as he is past z =
        // 83, so that he doesn't walk on across the landing.
        for (int moment = 0; moment < 40 && player.Place.Z < 83f; moment++)
        {
            player.Pass(0.1);
        }

        player.Stand();
        player.Pass(0.8);
        // The landing lies a little above this height; whoever missed it would have sunk below
        // within the 0.8 s.
        Assert.True(player.Place.Y > 13.9f, $"he is at {player.Place}");
    }

    /// <summary>The ground turns whoever walks on it in each frame; the legs turn him, too.</summary>
    [Fact]
    public void OnAPlanetOneWalksWhereOneLooks()
    {
        using TestGame game = TestGame.Load("small-planet");
        playerController player = game.Get<playerController>(Hero);
        Transform view = player.getPlayerCameraManager()!.getCameraTransform()!;
        game.Run(1);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1);
        // The mouse turns the view a little in each of 20 frames while he keeps walking, so the
        // ground and the view both turn him at once.
        for (int i = 0; i < 20; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(20f, 0f));
            game.Frames(1);
        }

        game.Run(1);
        // The view is laid onto the plane of the ground below him before the comparison; otherwise
        // a camera that looks down at him would count as a wrong direction.
        float missing = Maths.Angle(player.Get<Rigidbody>()!.Velocity, view.Forward.OnPlane(player.Transform.Up));
        Assert.True(missing < 8f, $"it walks {missing:0}° beside where the picture shows");
    }

    /// <summary>As the dead do at a checkpoint. On a fast machine many pictures are drawn until he feels the ground there.</summary>
    [Theory]
    [InlineData(0.02)]
    [InlineData(0.004)]
    public void WhoeverIsBroughtAwayFromAPlanetStandsUpright(double frameLength)
    {
        using TestGame game = TestGame.Load("small-planet");
        playerController player = game.Get<playerController>(Hero);
        game.Run(0.5);
        game.Hold(3, KeyCode.W);
        // Set after the walk, so that both cases leave the planet from the same place and differ
        // only in the frames drawn afterwards.
        game.FrameLength = frameLength;
        // Makes sure that he has something to be righted from: a normal with y below 0.8 leans
        // more than about 37° from upright.
        Assert.True(player.currentNormal.Y < 0.8f);
        // A slab 1 thick around y = -0.5 has its top at y = 0, below the checkpoint at x = 40.
        game.Scene.Wall(new Vector3(40f, -0.5f, 0f), new Vector3(10f, 1f, 10f));
        placeCheckpoint(game).respawnPlayer(player.Object);
        game.Run(1);
        Assert.True(player.playerOnGround);
        Assert.Equal(Vector3.UnitY, player.currentNormal);
    }

    /// <summary>His body fell for one down, and he goes on under another.</summary>
    [Fact]
    public void WhoDiesWhileHeTurnsToAnotherGroundStandsUprightAfterwards()
    {
        using TestGame game = TestGame.Load("small-planet");
        playerController player = game.Get<playerController>(Hero);
        game.Run(0.5);
        game.Hold(3, KeyCode.W);
        game.Scene.Wall(new Vector3(40f, -0.5f, 0f), new Vector3(10f, 1f, 10f));
        placeCheckpoint(game);
        player.Get<health>()!.killCharacter();
        game.Run(3);
        // The order matters: he is dead and lies there when his up changes, and is brought to the
        // checkpoint only after that.
        player.Get<gravitySystem>()!.setNormal(Vector3.UnitY);
        player.Get<ragdollActivator>()!.checkLastCheckpoint();
        game.Run(2);
        Assert.False(player.isPlayerDead());
        Assert.Equal(40f, player.Transform.Position.X, 1f);
        // The transform can be upright while the body that is drawn still leans, so the direction
        // from his feet to the head bone is measured as well.
        Vector3 head = player.animator!.Bone(HumanBone.Head)!.Position - player.Transform.Position;
        Assert.InRange(Maths.Angle(head, player.Transform.Up), 0f, 12f);
    }

    /// <summary>
    /// W stays pressed all the time: it leads him into the first zone, and after his landing on the
    /// far wall along that wall into the second.
    /// </summary>
    [Fact]
    public void OneZoneSendsEverythingToTheFarWallAndAnotherBringsItBack()
    {
        using TestGame game = TestGame.Load("gravity-zones");
        playerController player = game.Get<playerController>(Hero);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => player.playerOnGround && player.currentNormal == -Vector3.UnitZ, 8);
        // The far wall is at z = 12, and a crate that lies against it has its centre 0.3 before
        // that.
        Assert.Equal(11.7f, game["Low Crate"].Transform.Position.Z, 0.05f);
        game.RunUntil(() => player.playerOnGround && player.currentNormal == Vector3.UnitY, 8);
        game.Run(1);
        Assert.Equal(0f, player.Transform.Position.Y, 0.05f);
        Assert.InRange(game["High Crate"].Transform.Position.Y, 0.25f, 0.5f);

        // Also what had its gravity from the level.
        game["Hall/Orange Crate 1"].Transform.Position = new Vector3(0f, 8.5f, 11f);
        game.Run(3);
        Assert.InRange(game["Hall/Orange Crate 1"].Transform.Position.Y, 0.2f, 0.5f);
    }

    /// <summary>In the old station it lies on the right wall since the level began; somebody pushes it through the arch.</summary>
    /// <summary>The floor that he came from is a wall close behind him.</summary>
    [Fact]
    public void WhoFallsToTheFarWallIsInHisPictureThere()
    {
        using TestGame game = TestGame.Load("gravity-zones");
        game.Run(1);
        game.Hold(1.5, KeyCode.W);
        game.Run(4);
        playerController player = game.Get<playerController>(Hero);
        // He must have arrived on the far wall first, since his picture says nothing about it
        // while he is still on the floor or in the air.
        Assert.True(player.playerOnGround && player.currentNormal.Z < -0.9f);
        Assert.True(player.SeesHimself());
    }

    [Fact]
    public void ACrateOfTheWallFallsToTheFloorBeyondTheArch()
    {
        using TestGame game = TestGame.Load("old-station");
        Transform crate = game["Right crate 1"].Transform;
        game.Run(1);
        Vector3 place = crate.Position;
        // That it hangs more than 1 above the floor shows that its gravity holds it against the
        // wall.
        Assert.InRange(place.Y, 1f, 1.3f);
        // Only z changes, so it comes out beyond the arch at its old height beside the wall and
        // has to fall from there.
        crate.Object.Get<Rigidbody>()!.MoveTo(place with { Z = 53.6f });
        game.Run(2);
        Assert.InRange(crate.Position.Y, 0f, 0.8f);
    }

    /// <summary>
    /// Only one of the two crates gets the component that the zone asks for. That one must reach
    /// the far wall, while the other stays short of z = 9.
    /// </summary>
    [Fact]
    public void AZoneForMarkedThingsLeavesTheOthersAlone()
    {
        using TestGame game = TestGame.Load("gravity-zones");
        game.Get<setGravity>("Blue Zone").checkOnlyForArtificialGravitySystem = true;
        game["Low Crate"].Add<objectToUseArtificialGravitySystem>();
        game.Run(6);
        Assert.Equal(11.7f, game["Low Crate"].Transform.Position.Z, 0.05f);
        Assert.InRange(game["High Crate"].Transform.Position.Z, 0f, 9f);
    }

    [Fact]
    public void WhoeverIsKnockedIntoAZoneGetsUpWhereHeLies()
    {
        using TestGame game = TestGame.Load("gravity-zones");
        playerController player = game.Get<playerController>(Hero);
        player.Transform.Position = new(0f, 0f, -3.6f);
        game.Run(0.5);
        ragdollActivator body = player.Get<ragdollActivator>()!;
        body.pushFullCharacter(new(0f, 1f, 6f));
        // Waits until he is down before waiting for him to be free again; otherwise the second
        // wait would be over before the push had worked.
        game.RunUntil(() => !player.isFree(claims.dead), 1);
        game.RunUntil(() => player.isFree(claims.dead), 15);
        game.Run(1);
        Assert.Equal(-Vector3.UnitZ, player.currentNormal);
        Assert.True(player.playerOnGround);
        Assert.Equal(12f, player.Transform.Position.Z, 0.1f);
        // The player's own transform must have followed his body to where it came to rest, not
        // stayed where he was pushed.
        Assert.InRange(Vector3.Distance(player.Transform.Position, body.getRootMotion()!.Position), 0f, 1.2f);
    }

    /// <summary>Nobody floats on, wherever he goes.</summary>
    [Fact]
    public void ARoomThatIsSwitchedOffGivesEverybodyHisWeightBack()
    {
        using TestGame game = TestGame.Load("gravity-room");
        playerController player = game.Get<playerController>(Hero);
        SceneObject room = game["Weightless Room"];
        Rigidbody crate = game.Get<Rigidbody>("Crate 1");
        player.Transform.Position = new Vector3(0f, 1f, 0f);
        // Switched on a second time, the room must take hold again of those who have been in it
        // all along, and not just of whoever enters.
        foreach (bool isOn in (bool[])[true, false, true])
        {
            room.SetActive(isOn);
            game.Run(1);
            Assert.Equal((isOn, isOn), (player.zeroGravityModeOn, crate.IsWeightless));
        }

        // Destroying the room while it is on has to release everybody just as switching it off
        // does.
        room.Destroy();
        game.Run(1);
        Assert.Equal((false, false), (player.zeroGravityModeOn, crate.IsWeightless));
    }

    /// <summary>It knows what is in it only when that has touched it.</summary>
    [Fact]
    public void WhatLiesInAWeightlessRoomCanBeginWithAPush()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            {
              "template": "weightless-room", "position": [0, 0, 8],
              "zeroGravityRoomSystem": {
                "addInitialForceToObjectsOnZeroGravityState": true, "initialForceToObjectsOnZeroGravity": 500, "initialForceRadiusToObjectsOnZeroGravity": 20,
              },
            },
            { "template": "crate", "name": "Crate", "position": [1, 1, 8] }
            """);
        game.Run(0.5);
        // The crate lies 1 beside and 1 above the room's position, so a push away from there shows
        // in both x and y.
        Vector3 way = game.Get<Rigidbody>("Crate").Velocity;
        Assert.True(way is { X: > 0.1f, Y: > 0.1f }, $"it moves {way}");
    }

    /// <summary>Who only touches the next one and steps back still floats, and what has been in both doesn't float on outside.</summary>
    [Fact]
    public void RoomsBesideEachOtherKnowWhoIsInWhich()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "weightless-room", "name": "One", "position": [0, 0, 8] }, { "template": "weightless-room", "name": "Other", "position": [0, 0, 18] },
            { "template": "crate", "name": "Crate", "position": [2, 2, 8] }
            """);
        playerController player = game.Get<playerController>(Hero);
        Rigidbody crate = game.Get<Rigidbody>("Crate");
        game.Run(0.5);
        // The rooms' centres are 10 apart, which puts their border at z = 13. At 12.85 one is
        // still in the first but reaches into the second, at 13.1 it is the other way round, and
        // at 0 one is outside both.
        foreach ((float z, bool floats) in ((float, bool)[])[(8f, true), (12.85f, true),
            (8f, true), (13.1f, true), (18f, true), (13.1f, true), (8f, true), (0f, false)])
        {
            player.Transform.Position = new Vector3(0f, 1.5f, z);
            crate.Transform.Position = new Vector3(2f, 2f, z);
            game.Run(0.4);
            // The place stands in both tuples, so that a failure tells at which stop it happened.
            Assert.Equal((z, floats, floats), (z, player.zeroGravityModeOn, crate.IsWeightless));
        }
    }

    /// <summary>
    /// Takes one crate out and brings the player in before the room changes its gravity. Those
    /// inside must then go to the wall at x = 5, while the crate outside stays on the floor.
    /// </summary>
    [Fact]
    public void ARoomSwitchesItsGravityForAllWhoAreInIt()
    {
        using TestGame game = TestGame.Load("gravity-room");
        playerController player = game.Get<playerController>(Hero);
        var room = game.Get<zeroGravityRoomSystem>("Weightless Room");
        Rigidbody[] crates = [game.Get<Rigidbody>("Crate 1"), game.Get<Rigidbody>("Crate 2"), game.Get<Rigidbody>("Crate 3")];
        game.Run(3);
        Assert.All(crates, static crate => Assert.True(crate.Transform.Position.Y > 1f, "it fell"));

        crates[0].Transform.Position = new Vector3(0f, 2f, -8f);
        player.Transform.Position = new Vector3(0f, 1f, 0f);
        game.Run(1.5);
        Assert.Equal(0.3f, crates[0].Transform.Position.Y, 0.03f);
        Assert.True(player.zeroGravityModeOn);

        room.setCustomGravityStateOnRoom();
        game.Run(3);
        // With its centre 0.3 from the wall at x = 5, a crate that lies there is at about 4.7.
        Assert.InRange(crates[1].Transform.Position.X, 4.5f, 4.8f);
        Assert.Equal(-Vector3.UnitX, player.currentNormal);
        Assert.Equal(5f, player.Transform.Position.X, 0.05f);
        Assert.Equal(0.3f, crates[0].Transform.Position.Y, 0.03f);

        // Once outside, he must have the usual up again, although the room keeps its sideways
        // gravity.
        player.Transform.Position = new Vector3(0f, 1f, -9f);
        game.Run(2);
        Assert.Equal(Vector3.UnitY, player.currentNormal);
    }

    /// <summary>A car's colliders sit on its parts.</summary>
    [Fact]
    public void ThingsOfManyPartsLoseTheirWeightToo()
    {
        using TestGame game = TestGame.Load("gravity-room");
        SceneObject cart = game.Scene.Create("Cart", new Vector3(2f, 2f, 2f));
        cart.Add<Rigidbody>();
        // The body is on the cart and the collider on its child, so the room meets the door and
        // has to find the cart from there.
        game.Scene.Create("Door", cart.Transform).Add<BoxCollider>();
        game.Run(1);
        // From a height of 2, an unhindered fall would have reached the floor within this second.
        Assert.InRange(cart.Transform.Position.Y, 1.5f, 4f);
    }

    /// <summary>The room only covers what the level gave it.</summary>
    [Fact]
    public void WhatLeavesARoomFallsAsItDidBefore()
    {
        using TestGame game = TestGame.Load("gravity-room");
        Rigidbody crate = game.Get<Rigidbody>("Crate 1");
        // It points sideways, so a room that simply gave back the usual downward pull at its exit
        // would be found out.
        crate.OwnGravity = new Vector3(9f, 0f, 0f);
        game.Run(1);
        Assert.Equal(Vector3.Zero, crate.Gravity);
        // So high up it can't have landed on anything within the 0.2 s.
        crate.Transform.Position = new Vector3(0f, 20f, -30f);
        game.Run(0.2);
        Assert.Equal(new Vector3(9f, 0f, 0f), crate.Gravity);
    }

    [Fact]
    public void ALoadedGameLeavesOutsideARoomWhatWasCarriedOutAndInsideWhatWasCarriedIn()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "weightless-room", "position": [0, 0, 8], "zeroGravityRoomSystem": { "addObjectsInsideParent": true, "objectsInsideParent": "Things" } },
            { "name": "Things", "children": [{ "template": "crate", "name": "Crate", "position": [0, 2, 8], "repeat": { "count": 2, "step": [1, 0, 0] } }] },
            { "template": "crate", "name": "Crate", "position": [-3, 0.5, -6] },
            """);
        game.Run(0.5);
        // The two swap places before saving. The level's own list still names the first as inside,
        // so a room that went by this list after loading would get it wrong.
        game["Things/Crate 1"].Transform.Position = new Vector3(3f, 0.5f, -6f);
        game["Crate"].Transform.Position = new Vector3(-2f, 2f, 8f);
        game.Run(1);
        game.SaveAndLoad();
        game.Run(0.1);
        // Expected in the order of the names: the one carried out has its weight, the one that
        // stayed inside and the one carried in have none.
        Assert.Equal([true, false, false],
            ((string[])["Things/Crate 1", "Things/Crate 2", "Crate"]).Select(name => game.Get<Rigidbody>(name).Gravity.Length() > 9f));
    }

    /// <summary>The zone remembers whom it turned, but only as long as that counts.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhoeverWasTurnedElsewhereMeanwhileIsTurnedByAZoneAgain(bool floats)
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "name": "Wall", "stand": [5, 0, 6], "solid": { "size": [0.3, 6, 20] } },
            { "name": "Zone", "position": [0, 1, 6], "layer": "Ignore Rays", "BoxCollider": { "isTrigger": true, "size": [4, 3, 4] },
              "setGravity": { "useWithPlayer": true, "changeGravityDirectionActive": true, "useCustomGravityDirection": true, "customGravityDirection": [1, 0, 0] } }
            """);
        gravitySystem gravity = game.Get<gravitySystem>(Hero);
        // The second visit is the one that matters: a zone that still held him for turned would do
        // nothing then.
        for (int visits = 0; visits < 2; visits++)
        {
            gravity.Transform.Position = new Vector3(0f, 0.1f, 6f);
            game.Run(2);
            // The zone pulls towards positive x, so his up is -UnitX. He falls to the wall at x =
            // 5, out of the zone, which ends at x = 2.
            Assert.True(Maths.Approximately(gravity.currentNormal, -Vector3.UnitX), $"after {visits} visits the zone ignores him");
            if (floats)
            {
                // Floating and turning upright changes his up without the zone, and so does the
                // direct call in the other case. Either must make what the zone remembers of him
                // worthless.
                gravity.setZeroGravityModeOnState(true);
                game.Run(0.5);
                gravity.inputResetRotationOnZeroGravity();
                game.Run(2);
                gravity.setZeroGravityModeOnState(false);
            }
            else
            {
                gravity.changeGravityDirectionDirectly(Vector3.UnitY, preserveVelocity: true);
            }

            game.Run(2);
            // Placed well outside, so that the next visit is a new entry into the trigger.
            gravity.Transform.Position = new Vector3(0f, 0.1f, -6f);
            game.Run(0.5);
        }
    }

    /// <summary>Its trigger and its corners are never quite the same.</summary>
    [Fact]
    public void WhoeverLeavesTheTriggerBeforeTheRoomGetsHisWeightBack()
    {
        using TestGame game = TestGame.Load("gravity-room");
        // The trigger shrinks while the room keeps its corners. At z = -4 he is outside a box that
        // reaches 3 to each side but still inside the room, and must float; at -8 he is out of
        // both.
        game.Get<BoxCollider>("Weightless Room").Size = new Vector3(6f, 6f, 6f);
        playerController player = game.Get<playerController>(Hero);
        foreach (float z in (float[])[0f, -4f, -8f])
        {
            player.Transform.Position = new Vector3(0f, 1f, z);
            game.Run(0.5);
            Assert.Equal(z > -5f, player.zeroGravityModeOn);
        }
    }

    /// <summary>
    /// The room's pull acts as an acceleration: 2 for half a second gives a speed of 1, and another
    /// half second at 4 adds 2, which makes 3. The new value must thus reach things that are
    /// already inside.
    /// </summary>
    [Fact]
    public void AForceForARoomPullsThingsAndCharactersTheSameWay()
    {
        using TestGame game = TestGame.Load("gravity-room");
        var room = game.Get<zeroGravityRoomSystem>("Weightless Room");
        room.changeGravityForceForObjects = true;
        room.newGravityForceForObjects = -2f;
        room.setCustomGravityStateOnRoom();
        game.Run(0.5);
        Rigidbody crate = game.Get<Rigidbody>("Crate 2");
        Assert.Equal(1f, crate.Velocity.X, 0.15f);
        room.setNewGravityForceValueForObjectsInsideRoom(-4f);
        game.Run(0.5);
        Assert.Equal(3f, crate.Velocity.X, 0.3f);
    }

    [Fact]
    public void WhoeverLeavesALightRoomFallsAsFastAsBefore()
    {
        using TestGame game = TestGame.Load("gravity-room");
        playerController player = game.Get<playerController>(Hero);
        var room = game.Get<zeroGravityRoomSystem>("Weightless Room");
        room.changeGravityForceForCharacters = true;
        room.newGravityForceForCharacters = -2f;
        room.setRegularGravityStateOnRoom();
        game.Run(0.5);
        // Measured first, as the yardstick for the fall in the room and for the one after he has
        // left it.
        float outside = fall(-9f);
        Assert.InRange(fall(0f), 0.05f, outside * 0.5f);
        Assert.Equal(outside, fall(-9f), 0.05f);

        float fall(float z)
        {
            // He spends half a second near the floor at the same z before he is lifted, so that
            // the gravity of that place has taken hold when the measured fall of 0.4 s begins.
            player.Transform.Position = new Vector3(0f, 0.1f, z);
            game.Run(0.5);
            player.Transform.Position = new Vector3(0f, 3f, z);
            game.Run(0.4);
            return 3f - player.Transform.Position.Y;
        }
    }

    [Fact]
    public void WithoutWeightOneJumpsToAWallAndTurnsUprightAgain()
    {
        using TestGame game = TestGame.Load("weightless");
        playerController player = game.Get<playerController>(Hero);
        var gravity = player.Get<gravitySystem>()!;
        game.Run(0.5);
        player.Transform.Position = new Vector3(0f, 3f, 2f);
        game.Run(1);
        // He is tilted by 40° and the camera looks along x, so the jump can't succeed by following
        // his own axes: it has to go where the camera looks.
        player.Transform.Rotation = Rotation.Euler(0f, 0f, 40f);
        gravity.playerCameraGameObject!.Transform.Rotation = Rotation.Euler(0f, 90f, 0f);
        game.Run(0.1);
        game.Tap(KeyCode.Space);
        game.Run(3);
        Assert.True(Maths.Angle(player.Transform.Up, -Vector3.UnitX) < 3f, $"up is {player.Transform.Up}");
        Assert.Equal(4.6f - 0.6f, player.Transform.Position.X, 0.2f);
        // The flight to the wall must have given him back his control on arrival.
        Assert.True(player.canMove);
        game.Tap(KeyCode.L);
        game.Run(1.5);
        Assert.True(Maths.Angle(player.Transform.Up, Vector3.UnitY) < 3f, $"up is {player.Transform.Up}");

        // Nobody would ever arrive.
        gravity.teleportPlayer(Vector3.Zero, 0f, Vector3.UnitX, 1f);
        // With 0 as its second argument the call must not take his control away, since there would
        // be no arrival to give it back.
        Assert.True(player.canMove);
    }

    /// <summary>In thick air one floats where one looks, faster with the key for running, until one leaves it.</summary>
    [Fact]
    public void ThickAirLetsWhoeverEntersFloat()
    {
        using TestGame game = TestGame.Load("weightless");
        playerController player = game.Get<playerController>(Hero);
        game.Run(0.5);
        player.Transform.Position = new Vector3(-14f, 3f, -2f);
        game.RunUntil(() => player.freeFloatingModeOn, 1);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.7);
        // Serves as the measure twice: with the key for running he must get at least a fifth
        // faster, and after its release fall back to within a tenth of this.
        float slow = player.mainRigidbody!.Velocity.Length();
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Run(0.5);
        Assert.True(slow > 0.5f && player.mainRigidbody.Velocity.Length() > slow * 1.2f, $"from {slow} to {player.mainRigidbody.Velocity}");
        game.Scene.Input.Release(KeyCode.LeftShift);
        game.RunUntil(() => player.mainRigidbody.Velocity.Length() < slow * 1.1f, 1.5, "the boost ends with its key");
        // W is still pressed, so he floats out of the thick air by himself. The boost must be
        // cleared there too, and he falls to the ground.
        game.RunUntil(() => !player.freeFloatingModeOn, 8);
        Assert.False(player.movementSpeedIncreased);
        game.RunUntil(() => player.playerOnGround, 3);
    }

    /// <summary>
    /// The same call switches floating on and off. Once the permission is withdrawn, it must still
    /// switch off, but a further call may not switch on again.
    /// </summary>
    [Fact]
    public void WhoMayNoLongerBeginToFloatCanStillEndIt()
    {
        using TestGame game = TestGame.Load("on-foot");
        game.Run(0.3);
        gravitySystem gravity = game.Get<gravitySystem>(Hero);
        gravity.changeFreeFloatingModeOnState();
        Assert.True(gravity.freeFloatingModeOn);
        gravity.setCanActivateFreeFloatingModeState(false);
        gravity.changeFreeFloatingModeOnState();
        Assert.False(gravity.freeFloatingModeOn);
        gravity.changeFreeFloatingModeOnState();
        Assert.False(gravity.freeFloatingModeOn);
    }

    /// <summary>The button that rises is nobody else's there: neither powers nor a launcher answer to it.</summary>
    [Fact]
    public void WithoutWeightAGamepadRisesAndDoesNothingElse()
    {
        using TestGame game = TestGame.Load("weightless");
        game.Scene.Input.PlugGamepad(1, "Pad");
        playerController player = game.Get<playerController>(Hero);
        otherPowers powers = player.Get<otherPowers>()!;
        // The powers are made available first, as their silence would prove nothing if he had
        // none.
        powers.enableOrDisableAllPowers(true);
        game.Run(0.5);
        player.Transform.Position = new Vector3(0f, 3f, 2f);
        game.Run(1);
        float height = player.Transform.Position.Y;
        game.Scene.Input.Press(KeyCode.Gamepad1Button1);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 1f);
        game.Run(1);
        Assert.True(player.Transform.Position.Y > height + 0.5f, $"from {height} to {player.Transform.Position.Y}");
        Assert.Equal((false, false), (powers.powersModeActive, player.crouching));
    }

    /// <summary>
    /// Through his own eyes he doesn't see that he stands on something, and the keys of whoever floats don't answer there.
    /// </summary>
    [Fact]
    public void WhoeverTouchesASurfaceWithoutWeightReadsHowToLeaveIt()
    {
        using TestGame game = TestGame.Load("weightless");
        playerController player = game.Get<playerController>(Hero);
        SceneObject floating = game["Game/Players/Player 1/HUD/Corner/Floating Keys"],
            landed = game["Game/Players/Player 1/HUD/Corner/Landing Keys"];
        game.Run(0.5);
        player.Transform.Position = new Vector3(0f, 1f, 5f);
        game.Run(1);
        // The two hints exclude each other: one shows while he floats, the other while he stands
        // on something, and leaving the surface has to swap them back.
        Assert.Equal((true, false), (floating.IsActive, landed.IsActive));
        game.Scene.Input.Press(KeyCode.LeftControl);
        game.Scene.Input.Press(KeyCode.S);
        game.RunUntil(() => player.playerOnGround, 4);
        // Both keys are let go before the hint is read, so that it depends on his standing there
        // and not on what he presses.
        game.Scene.Input.Release(KeyCode.S);
        game.Scene.Input.Release(KeyCode.LeftControl);
        game.Run(0.3);
        Assert.Equal((false, true), (floating.IsActive, landed.IsActive));
        game.Tap(KeyCode.Space);
        game.Run(0.5);
        Assert.Equal((true, false), (floating.IsActive, landed.IsActive));
    }

    /// <summary>Only those that can drive on walls, and only while somebody drives them.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AZoneSendsVehiclesToTheWall(bool isDriven)
    {
        using TestGame game = TestGame.Load("gravity-car");
        game.Run(0.5);
        var car = game.Get<vehicleGravityControl>("Car");
        car.changeGravityControlState(isDriven);
        // This zone has no collider, so nothing can enter it: its check is called directly with
        // one of the car's colliders, as if the car had touched it.
        setGravity zone = game.Scene.Create("Zone").Add<setGravity>();
        (zone.useWithVehicles, zone.useCustomGravityDirection, zone.customGravityDirection) = (true, true, Vector3.UnitX);
        zone.checkTriggerType(car.Object.GetInChildren<Collider>()!, true);
        game.Run(0.2);
        Assert.Equal(isDriven, car.hasOwnGravity);
    }

    /// <summary>
    /// Goes through all three states with one crate: it falls from 3 above the room's position, is
    /// lifted off the floor when the weight goes, and comes down again when it returns.
    /// </summary>
    [Fact]
    public void ARoomThatBeginsWithTheUsualGravityHasItAndItsSwitchesWork()
    {
        using TestGame game = TestGame.Load("gravity-room");
        zeroGravityRoomSystem room = game.Scene.Find<zeroGravityRoomSystem>()!;
        // Set before the first frame runs, so that the room already starts with it.
        room.roomHasRegularGravity = true;
        Rigidbody thing = game.Scene.Copy(
            game.Scene.Templates.Find("crate")!, room.Transform.Position + (Vector3.UnitY * 3f), Quaternion.Identity).Get<Rigidbody>()!;
        game.Run(0.5);
        // Half a second of free fall gives nearly 5 units a second, so 3 leaves room for a late
        // start.
        Assert.True(thing.Velocity.Y < -3f, "it floats");
        game.Run(1);
        room.setZeroGravityStateOnRoom();
        game.Run(1);
        Assert.True(thing.Velocity.Y > 0.2f, "it lies");
        room.setRegularGravityStateOnRoom();
        game.Run(1);
        Assert.True(thing.Transform.Position.Y < room.Transform.Position.Y + 0.6f, "it still floats");
    }

    /// <summary>
    /// The second order comes 0.2 s after the first, while he is still turning, and must win. The
    /// second round starts from a wall instead of the floor, where the last order asks for the
    /// normal he had before.
    /// </summary>
    [Fact]
    public void WhoeverIsTurnedTwiceInAMomentStandsOnTheSecondWall()
    {
        using TestGame game = TestGame.Load("gravity-power");
        gravitySystem gravity = game.Get<gravitySystem>(Hero);
        game.Run(0.5);
        gravity.changeGravityDirectionDirectly(Vector3.UnitX, preserveVelocity: true);
        game.Run(0.2);
        gravity.changeGravityDirectionDirectly(-Vector3.UnitX, preserveVelocity: true);
        game.Run(1);
        Assert.Equal(-1f, gravity.currentNormal.X, 0.001f);
        gravity.changeGravityDirectionDirectly(Vector3.UnitX, preserveVelocity: true);
        game.Run(0.2);
        gravity.changeGravityDirectionDirectly(-Vector3.UnitX, preserveVelocity: true);
        game.Run(1);
        Assert.Equal(-1f, gravity.currentNormal.X, 0.001f);
    }

    [Fact]
    public void SomebodyCanBeginWithoutWeight()
    {
        using TestGame game = TestGame.Load("gravity-power");
        // Must be set before the first frame, as it says how he starts.
        game.Get<gravitySystem>(Hero).startWithZeroGravityMode = true;
        playerController player = game.Get<playerController>(Hero);
        game.Run(1);
        Assert.True(player.zeroGravityModeOn);
        // Rising for a second must not switch the gravity system off.
        game.Hold(1, KeyCode.Space);
        game.Run(1);
        Assert.True(game.Get<gravitySystem>(Hero).Enabled);
    }

    /// <summary>The zone's up leads to the right wall. Who stands there at once has that for his own up, and falls the other way.</summary>
    [Theory]
    [InlineData("enter", true, -1f)]
    [InlineData("enter", false, 1f)]
    [InlineData("exit", false, 1f)]
    public void WhoIsNotTurnedOnTheSpotFliesThereOrStandsThereAtOnce(string trigger, bool flies, float up)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -4] } } },
            { "name": "Wall", "position": [-10, 10, 0], "repeat": { "count": 2, "step": [20, 0, 0] }, "solid": { "size": [1, 20, 40] } },
            { "name": "Zone", "position": [0, 2, 2], "rotation": [0, 0, -90], "layer": "Ignore Rays", "BoxCollider": { "isTrigger": true, "size": [4, 4, 4] },
              "setGravity": { "useWithPlayer": true, "typeOfTrigger": "{{trigger}}", "rotateToSurfaceSmoothly": {{(flies ? "true" : "false")}} } }
            """);
        playerController player = game.Get<playerController>(Hero);
        game.Run(0.5);
        game.Hold(1.3, KeyCode.W);
        // After the first stretch he is in the zone. One that acts on entry has already taken him
        // off the ground; one that acts on exit hasn't touched him yet, and the second stretch
        // leads him out of it.
        Assert.Equal(trigger == "exit", player.playerOnGround);
        game.Hold(1.1, KeyCode.W);
        game.Run(3);
        Assert.True(player.playerOnGround);
        Assert.Equal(up, player.currentNormal.X, 0.01f);
        // The walls stand at x = -10 and 10 and are 1 thick, so their inner faces are at 9.5 to
        // either side. An up of 1 puts him at -9.5, an up of -1 at 9.5.
        Assert.Equal(-9.5f * up, player.Transform.Position.X, 0.05f);
    }

    [Fact]
    public void APointPullsThingsAndPushesThemAwayOnceItIsReversed()
    {
        using TestGame game = TestGame.FromObjects("""
            { "name": "Moon", "position": [0, 8, 0], "solid": { "shape": "sphere", "size": 4 } },
            { "template": "crate", "name": "Crate", "position": [5, 8, 0] }, { "name": "Belongings" },
            { "name": "Pull", "position": [0, 8, 0], "layer": "Ignore Rays", "SphereCollider": { "isTrigger": true, "radius": 7 },
              "setGravity": { "useWithAnyRigidbody": true, "useCenterPoint": true, "centerPoint": "Moon", "useCenterPointForRigidbodies": true,
                "setRigidbodiesParent": true, "targetParent": "Belongings" } }
            """);
        // The crate is looked up below "Belongings", so this also shows that the zone has moved it
        // to its target parent.
        float distance() => Vector3.Distance(game["Belongings/Crate"].Transform.Position, game["Moon"].Transform.Position);
        game.Run(2);
        // The moon's radius of 2 and half a crate make 2.3; the rest allows for one that lies on
        // an edge.
        Assert.InRange(distance(), 2.2f, 2.6f);
        game.Get<setGravity>("Pull").reverseGravityDirection();
        game.Run(1.5);
        // By now it has left the trigger, whose radius is 7. Reversing again must reach it out
        // there as well and bring it back.
        Assert.InRange(distance(), 7.5f, 20f);
        game.Get<setGravity>("Pull").reverseGravityDirection();
        game.Run(6);
        Assert.InRange(distance(), 2.2f, 2.6f);
    }

    /// <summary>Its rim turns him, by that he leaves it, and falls into it again: each time twice as fast, he would be lost.</summary>
    [Theory]
    [InlineData("enter", 0f)]
    [InlineData("enter", 4f)]
    [InlineData("both", 0f)]
    [InlineData("both", 4f)]
    public void WhoIsThrownUpToAPointThatPullsComesToRest(string trigger, float aside)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "name": "Moon", "position": [0, 16, 0], "solid": { "shape": "sphere", "size": 4 } },
            { "name": "Pull", "position": [0, 16, 0], "layer": "Ignore Rays", "SphereCollider": { "isTrigger": true, "radius": 10 },
              "setGravity": { "useWithPlayer": true, "typeOfTrigger": "{{trigger}}", "useCenterPoint": true, "changeGravityDirectionActive": true, "storeSetGravityManager": false } }
            """);
        playerController player = game.Get<playerController>(Hero);
        player.Transform.Position = new Vector3(aside, 0.1f, 0f);
        game.Run(0.5);
        player.useJumpPlatform(new Vector3(0f, 16f, 0f), ForceMode.VelocityChange);
        float fastest = 0f;
        for (int i = 0; i < 500; i++)
        {
            game.Frames(1);
            // The peak of the whole time is kept, because a single look could catch him at the
            // slow top of a swing.
            fastest = MathF.Max(fastest, player.mainRigidbody!.Velocity.Length());
        }

        // At least 16 proves that the throw took place, and the upper bound that his falls through
        // the rim don't add up.
        Assert.InRange(fastest, 16f, 60f);
    }

    /// <summary>He still walks round the one that he left when he comes to the other.</summary>
    [Fact]
    public void WhoLeapsFromOnePlanetToAnotherLandsOnItsFeet()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 10.1, 0] } } },
            { "template": "planet", "name": "Near" },
            { "name": "Far", "position": [0, 38, 0], "tag": "sphere", "solid": { "shape": "sphere", "size": 16 } },
            { "name": "Pull", "position": [0, 38, 0], "layer": "Ignore Rays", "SphereCollider": { "isTrigger": true, "radius": 14 },
              "setGravity": { "useWithPlayer": true, "useCenterPoint": true, "changeGravityDirectionActive": true, "preservePlayerVelocity": false } }
            """);
        game.Run(1);
        playerController player = game.Get<playerController>(Hero);
        // Without this the leap would not start from the state in question, with the first planet
        // still turning him.
        Assert.True(player.Get<gravitySystem>()!.isCurcumnavigating());
        player.useJumpPlatform(new Vector3(0f, 20f, 0f), ForceMode.VelocityChange);
        game.Run(5);
        // He arrives from below at the underside of the second planet, so his head points down.
        // The lower bound lies just beyond -1 to allow for rounding.
        Assert.InRange(player.currentNormal.Y, -1.01f, -0.8f);
        // The second planet's radius is 8, and his feet must be on its surface, give or take 1.
        Assert.InRange(Vector3.Distance(player.Transform.Position, game["Far"].Transform.Position), 7f, 9f);
    }

    /// <summary>
    /// Sets up a checkpoint at x = 40 that brings the dead back to it, and makes it the current one
    /// without anybody having to walk through it. The ground there is up to the caller, who has to
    /// build it before anyone is sent.
    /// </summary>
    private static checkpointSystem placeCheckpoint(TestGame game)
    {
        checkpointSystem checkpoints = game.Scene.Create("Checkpoints").Add<checkpointSystem>();
        checkpoints.deathLoackCheckpointType = checkpointSystem.deathLoadCheckpoint.respawn;
        checkpointElement place = game.Scene.Create("Place", new Vector3(40f, 1.5f, 0f)).Add<checkpointElement>();
        // The transform and its element go into two lists, one entry each, so that both have the
        // same index.
        checkpoints.checkPointList.Add(place.Transform);
        checkpoints.checkPoinElementtList.Add(place);
        checkpoints.setCurrentCheckpointElement(place.Transform);
        return checkpoints;
    }
}
