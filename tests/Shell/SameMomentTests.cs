/*
 * Saves a game in the middle of something, loads it and compares it with what was noted before. A
 * plain save has to bring back the same moment, with its fights, falls, poses, sounds and timers,
 * whereas one with atCheckpoint set mostly has to end what endangers or holds the player. A test
 * builds a scene, brings it into the state in question, notes places and values, calls SaveAndLoad
 * and looks again. Components are fetched anew by path after loading, often through local
 * functions. Many tests do this in two rounds, so that a state which came out of a save also has
 * to survive the next one. With WaitsForFirstKey set, the world stands still after a plain load
 * until the first input.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever saves by himself goes on in the same moment. What saved itself spares him.</summary>
public sealed class SameMomentTests
{
    private const string Player = "Game/Players/Player 1";
    private const string Character = $"{Player}/Character";

    /// <summary>He gets no pause, no other place for his enemy, and no strength.</summary>
    [Theory]
    [InlineData("guard", "Guard", 1.2f)]
    [InlineData("armed-guard", "Guard", 7f)]
    public void AFightGoesOnWhereItWas(string room, string enemy, float distance)
    {
        using var game = TestGame.LoadToSave(room);
        findObjectivesSystem guard = game.Get<findObjectivesSystem>(enemy);
        // Set in front of the enemy in the enemy's own space, whichever way it faces: 1.2 away for
        // the one without a weapon, 7 for the armed one.
        game[Character].Transform.Position = guard.Transform.ToWorldPoint(new Vector3(0f, 0f, distance));
        health body = game.Get<health>(Character);
        // Below 60, so that the 70 expected after the checkpoint can't be mistaken for the health
        // he had left.
        game.RunUntil(() => guard.onSpotted && body.healthAmount < 60f, atMost: 60);
        // Place and health are noted anew in each round, since the fight goes on in between. The
        // second round saves a game that was itself loaded.
        for (int round = 0; round < 2; round++)
        {
            (Vector3 place, float left) = (guard.Transform.Position, game.Get<health>(Character).healthAmount);
            game.SaveAndLoad();
            guard = game.Get<findObjectivesSystem>(enemy);
            Assert.True(guard.onSpotted);
            Assert.Equal(game[Character], guard.enemyToShoot);
            Assert.InRange(Vector3.Distance(place, guard.Transform.Position), 0f, 0.3f);
            Assert.Equal(left, game.Get<health>(Character).healthAmount, 1f);
            // Being spotted isn't enough: he has to lose more than 3 within five seconds, which
            // shows that the enemy really strikes on after loading.
            game.RunUntil(() => game.Get<health>(Character).healthAmount < left - 3f, atMost: 5);
        }

        // The counterpart: the same fight, but saved as a checkpoint. The enemy has forgotten him,
        // and his health is raised to 70.
        game.SaveAndLoad(atCheckpoint: true);
        guard = game.Get<findObjectivesSystem>(enemy);
        Assert.False(guard.onSpotted);
        Assert.Equal(70f, game.Get<health>(Character).healthAmount, 1f);
    }

    /// <summary>Whoever builds a level may have it so for him who saves by himself, too.</summary>
    [Fact]
    public void WhereTheLevelAlwaysSparesHimAFightIsOver()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "gameManager": { "goesOnInSameMoment": false } },
            { "template": "guard", "name": "Guard", "position": [0, 0, 3], "rotation": 180 }
            """);
        game.RunUntil(() => game.Get<health>(Character).healthAmount < 60f, atMost: 60);
        // A plain save, yet the outcome is that of a checkpoint, because the level sets
        // goesOnInSameMoment to false. Both results are the ones the fight above shows with
        // atCheckpoint.
        game.SaveAndLoad();
        Assert.False(game.Get<findObjectivesSystem>("Guard").onSpotted);
        Assert.Equal(70f, game.Get<health>(Character).healthAmount, 1f);
    }

    /// <summary>Its weapon is out, and its eye on him.</summary>
    [Fact]
    public void ATurretFiresOn()
    {
        using var game = TestGame.LoadToSave("turret");
        game[Character].Transform.Position = new Vector3(0f, 0f, -4f);
        game.RunUntil(() => game.Get<manageAITarget>("Turret").onSpotted && game.Get<health>(Character).healthAmount < 60f, atMost: 60);
        float left = game.Get<health>(Character).healthAmount;
        game.SaveAndLoad();
        Assert.Equal(game[Character], game.Get<manageAITarget>("Turret").enemyToShoot);
        Assert.Equal(left, game.Get<health>(Character).healthAmount, 1f);
        // One second, where the guard above has five. That leaves little time for a turret that
        // would have to find him and draw its weapon first.
        game.RunUntil(() => game.Get<health>(Character).healthAmount < left - 3f, atMost: 1);
        game.SaveAndLoad(atCheckpoint: true);
        Assert.False(game.Get<manageAITarget>("Turret").onSpotted);
    }

    /// <summary>Right before the ground, after the longest fall that does no harm.</summary>
    [Fact]
    public void ASavedFallIsNoLonger()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }
            """);
        game.Run(0.5);
        game[Character].Transform.Position += new Vector3(0f, 6.6f, 0f);
        // Stops in the last half unit of the fall, and the next line makes sure that he hasn't
        // landed yet. Saved any later, there would be no fall left to go on with.
        game.RunUntil(() => game[Character].Transform.Position.Y < 0.5f);
        Assert.False(game.Get<playerController>(Character).playerOnGround);
        for (int round = 0; round < 2; round++)
        {
            // Runs for zero seconds in the first round, so he is still in the air when the game is
            // saved. In the second it runs for one, in which he lands. If loading made the fall
            // count as longer, the landing would cost him health and 100 would no longer hold.
            game.Run(round);
            Assert.Equal(100f, game.Get<health>(Character).healthAmount);
            if (round == 0)
            {
                game.SaveAndLoad();
            }
        }
    }

    /// <summary>With his own speed, and as far as without loading.</summary>
    [Theory]
    [InlineData("leaps")]
    [InlineData("falls")]
    [InlineData("is thrown by a plate")]
    public void WhoIsInTheAirLandsWhereHeWouldHave(string how)
    {
        // Filled by the first round, which runs through without saving, and the measure for the
        // second, which saves in the air. The order of the rounds can't be changed.
        Vector3? landed = null;
        for (int round = 0; round < 2; round++)
        {
            using TestGame game = TestGame.FromObjects("""
                { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }
                """);
            game.Run(0.5);
            playerController hero = game.Get<playerController>(Character);
            if (how == "leaps")
            {
                game.Scene.Input.Press(KeyCode.W);
                game.Run(1);
                game.Tap(KeyCode.Space);
            }
            else if (how == "falls")
            {
                hero.Transform.Position += new Vector3(0f, 6f, 0f);
                // A speed to the side makes the landing place depend on height and speed together.
                // With either of them lost in loading, he would come down elsewhere.
                hero.mainRigidbody!.Velocity = new Vector3(3f, 0f, 0f);
            }
            else
            {
                hero.useJumpPlatform(new Vector3(0f, 8f, 6f), ForceMode.VelocityChange);
            }

            game.Run(0.2);
            // Makes sure that all three ways have got him off the ground by now. Otherwise the
            // save below would prove nothing.
            Assert.False(hero.playerOnGround);
            if (round == 1)
            {
                Vector3 place = hero.Transform.Position, speed = hero.mainRigidbody!.Velocity;
                // A single frame, so that speed and place are compared almost at the moment of
                // saving. With more of them, gravity alone would use up the tolerance.
                game.SaveAndLoad(frames: 1);
                // The wait below reads this variable, so it has to point to the loaded hero before
                // that wait begins.
                hero = game.Get<playerController>(Character);
                Assert.InRange(Vector3.Distance(speed, hero.mainRigidbody!.Velocity), 0f, 1.5f);
                Assert.InRange(Vector3.Distance(place, hero.Transform.Position), 0f, 0.3f);
            }

            game.RunUntil(() => hero.playerOnGround, atMost: 4);
            // In the first round the place is stored and compared with itself, which gives 0. In
            // the second it is compared with the stored one.
            Assert.InRange(Vector3.Distance(landed ??= hero.Transform.Position, hero.Transform.Position), 0f, 0.4f);
        }
    }

    /// <summary>As fast as he was, looking and aiming to the side. Its engine runs, and he has read its keys.</summary>
    [Theory]
    [InlineData("car", 12f)]
    [InlineData("armed-car", 12f)]
    [InlineData("motorbike", 12f)]
    [InlineData("hovercraft", 8f)]
    [InlineData("flyer", 8f)]
    [InlineData("jet", 8f)]
    public void WhoDrivesDrivesOnAndLooksWhereHeLooked(string vehicle, float speed)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "{{vehicle}}", "name": "Car", "position": [4, 0.1, -12] }
            """);
        game.Run(0.5);
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game[Character]);
        game.Run(1);
        // The speed is set rather than driven up to, so that slow and fast vehicles are equally
        // far into their ride when the game is saved.
        game.Get<Rigidbody>("Car").Velocity = new Vector3(0f, 0f, speed);
        // Ten frames of mouse movement turn his view to the side. The check for more than 30
        // degrees below makes sure of it, as a view straight ahead would also look right if
        // loading simply reset it.
        for (int i = 0; i < 10; i++)
        {
            game.Scene.Input.MoveMouseBy(new Vector2(60f, 0f));
            game.Frames(1);
        }

        (Vector3 velocity, Vector3 look) = (game.Get<Rigidbody>("Car").Velocity, Eye().Forward);
        Assert.True(Maths.Angle(look, Vector3.UnitZ) > 30f);
        Assert.True(ReadsKeys());
        // Speed and aim are read again after this half second, but the look is still the one from
        // before it. That is why the look gets 12 degrees of tolerance below, and the aim 3.
        game.Run(0.5);
        (velocity, Vector3? aim) = (game.Get<Rigidbody>("Car").Velocity, Aim());
        game.SaveAndLoad();
        // Before saving, the sign with the driving keys was shown. After loading it must stay
        // away, and so must the sound of the engine starting, though he sits in the same vehicle.
        Assert.Equal((false, false), (HearsStart(), ReadsKeys()));
        Assert.Equal(game[Character], game.Get<vehicleHUDManager>("Car").getCurrentDriver());
        Assert.InRange(Vector3.Distance(velocity, game.Get<Rigidbody>("Car").Velocity), 0f, 1.5f);
        Assert.InRange(Maths.Angle(look, Eye().Forward), 0f, 12f);
        // A vehicle without a turret gives null before and after, and both are replaced by the
        // same direction, so the angle is 0. With a turret, the two real directions are compared.
        Assert.InRange(Maths.Angle(aim ?? Vector3.UnitZ, Aim() ?? Vector3.UnitZ), 0f, 3f);

        Vector3? Aim() => game.Scene.Find<vehicleWeaponSystem>()?.turret.baseY?.Transform.Forward;

        Transform Eye() => game.Scene.Rendering.MainCamera!.Transform;

        bool HearsStart() => game.Scene.Audio.Voices.Any(static voice => voice.Clip.Name == "engine-start");

        // Having the entry in the list isn't enough, its object has to be active as well. That is
        // what tells a sign on the screen from one that is merely known.
        bool ReadsKeys() => game.Get<playerInputManager>(Character).screenActionInfoList
            .Exists(static one => one.screenActionName == "Drive Vehicle" && one.screenActionsGameObject!.IsActive);
    }

    /// <summary>Behind it, as it hung there, with its load. Which of the two has the joint is the designer's choice.</summary>
    [Theory]
    [InlineData("Trailer")]
    [InlineData("Car")]
    public void ATrailerAndItsLoadComeAlong(string jointOn)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [200, 1, 200] } }, { "template": "game" },
            { "template": "car", "name": "Car", "position": [4, 0.1, -14]{{JointTo("Trailer", -1.95f)}} },
            {
              "name": "Trailer", "position": [4, 0.54, -17.7], "solid": { "size": [1.7, 0.12, 2.4] }, "Rigidbody": { "mass": 200 }{{JointTo("Car", 1.75f)}},
              "children": [
                { "name": "Wheel", "position": [-1.05, -0.05, 0], "repeat": { "count": 2, "step": [2.1, 0, 0] }, "Wheel": { "spring": 6000, "springDamping": 900 } }
              ]
            },
            { "template": "carried-crate", "name": "Parcel", "position": [4, 0.85, -17.7] }
            """);
        game.Run(0.5);
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game[Character]);
        game.Run(1);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(2.5);
        // Makes sure that the car is really pulling. A trailer behind a standing car would keep
        // its place even without a working joint.
        Assert.True(game.Get<Rigidbody>("Car").Velocity.Length() > 5f);
        // Both places are in the car's own space, so they stay comparable while the car drives on
        // and turns.
        Vector3 trailer = Behind("Trailer"), parcel = Behind("Parcel");
        game.SaveAndLoad();
        // Looks right after loading and then at 0.5, 1 and 1.5 seconds, since a joint or a load
        // that came back slightly wrong may drift off later.
        for (int i = 0; i < 4; i++)
        {
            Assert.InRange(Vector3.Distance(trailer, Behind("Trailer")), 0f, 0.3f);
            Assert.InRange(Vector3.Distance(parcel, Behind("Parcel")), 0f, 0.4f);
            game.Run(0.5);
        }

        Vector3 Behind(string thing) => game["Car"].Transform.ToLocalPoint(game[thing].Transform.Position);

        // Gives the joint to the one named by jointOn and an empty text to the other. For
        // "Trailer", the car asks with "Trailer" and gets nothing, while the trailer asks with
        // "Car" and gets a joint connected to the car. The anchors meet in the same place along
        // the road: -14 - 1.95 and -17.7 + 1.75 are both -15.95. The text begins with a comma
        // because it follows another property.
        string JointTo(string other, float anchor) => other == jointOn ? "" : $$"""
            , "CharacterJoint": {
                "connectedBody": "{{other}}", "anchor": [0, 0.4, {{anchor}}], "twistAxis": [0, 1, 0], "swingAxis": [1, 0, 0],
                "lowestTwist": -70, "highestTwist": 70, "swing": 30, "otherSwing": 30
              }
            """;
    }

    /// <summary>As fast, and as level as it would be by then: that decides how it lands.</summary>
    [Fact]
    public void WhoFallsWithHisBikeComesDownAsHeWouldHave()
    {
        (Vector3 Ahead, Vector3 Speed)? usual = null;
        // The game that isn't loaded has to come first: its result becomes the measure for the one
        // that is.
        foreach (bool loads in new[] { false, true })
        {
            using TestGame game = TestGame.LoadChanged("two-in-a-car", "levels/rooms/two-in-a-car.json",
                static text => text.Replace("\"template\": \"car\"", "\"template\": \"motorbike\"", StringComparison.Ordinal));
            game.Run(0.5);
            // Still found as "Car", because just the template was exchanged for the motorbike in
            // the room's text and not the name.
            game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game[Character]);
            game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game["Game/Players/Player 2/Character"]);
            game.Run(1);
            // High up and tilted by 30 degrees, so that the bike needs time to level itself. The
            // save then falls into the middle of that.
            game["Car"].Transform.SetPose(new Vector3(0f, 20f, 12f), Rotation.Euler(30f, 0f, 0f));
            game.Get<Rigidbody>("Car").Velocity = new Vector3(0f, 0f, 10f);
            game.Run(0.55);
            if (loads)
            {
                game.WaitsForFirstKey = true;
                // Thirty frames pass in the still picture. They must not count as falling, which
                // the time scale of 0 makes sure of.
                game.SaveAndLoad(frames: 30);
                Assert.Equal(0f, game.Scene.Time.Scale);
                game.Tap(KeyCode.LeftShift);
                game.Run(0.5);
            }
            else
            {
                // Both branches have to end about equally deep in the fall, because direction and
                // speed are compared below. Whoever changes this time has to change the one after
                // the key, too.
                game.Run(0.6);
            }

            (Vector3 Ahead, Vector3 Speed) now = (game["Car"].Transform.Forward, game.Get<Rigidbody>("Car").Velocity);
            usual ??= now;
            Assert.InRange(Maths.Angle(usual.Value.Ahead, now.Ahead), 0f, 5f);
            Assert.InRange(Vector3.Distance(usual.Value.Speed, now.Speed), 0f, 1f);
        }
    }

    /// <summary>His friend saved before he had read that he is dead, or afterwards. What helps him up then helps him here, too.</summary>
    [Theory]
    [InlineData(1f)]
    [InlineData(4f)]
    public void WhoLayDeadWhileHisFriendSavedIsAsDead(float secondsAfter)
    {
        const string Friend = "Game/Players/Player 2/Character";
        using TestGame game = Party.OfTwo("checkpoints", new Vector3(0f, 0f, 2f), new Vector3(4f, 0f, 2f));
        game.Get<health>(Friend).killCharacter();
        game.Run(secondsAfter);
        for (int round = 0; round < 2; round++)
        {
            // Noted in each round, because the body may have settled a little since the last one.
            Vector3 place = game[Friend].Transform.Position;
            game.SaveAndLoad(frames: 6);
            Assert.True(game.Get<playerController>(Friend).isDead);
            Assert.False(game.Get<playerController>(Character).isDead);
            Assert.InRange(Vector3.Distance(place, game[Friend].Transform.Position), 0f, 0.5f);
            // The camera has to be with the body as well, not just the body in its place. 1.5
            // leaves room for the distance at which the rig follows.
            Assert.InRange(
                Vector3.Distance(place, game.Get<playerCamera>("Game/Players/Player 2/Camera Rig").Transform.Position), 0f, 1.5f);
        }

        menuPause menu = game.Get<menuPause>("Game/Players/Player 2/HUD");
        // After loading, the menu has to find out about the death by itself, within four seconds.
        // What follows is the way back to the last checkpoint, which has to work for someone who
        // was loaded dead.
        game.RunUntil(() => menu.dead, atMost: 4);
        game.Get<ragdollActivator>(Friend).checkLastCheckpoint();
        game.Run(4);
        playerController risen = game.Get<playerController>(Friend);
        Assert.Equal((false, true), (risen.isDown, risen.canMove));
    }

    /// <summary>Until he lets it go.</summary>
    [Fact]
    public void WhoSlowedTheWorldHasItSlow()
    {
        using var game = TestGame.LoadToSave("slow-power");
        game.Get<timeBullet>(Character).activateTime();
        game.Run(0.5);
        float speed = game.Scene.Time.Scale;
        game.SaveAndLoad();
        // Equal speeds alone would also fit a world that was never slowed, so the next line asks
        // for less than 1.
        Assert.Equal(speed, game.Scene.Time.Scale);
        Assert.True(speed < 1f);
        // The same input that a player uses has to end it. This shows that the power itself is
        // active after loading, and not just the time scale copied. The save after that makes sure
        // that it doesn't come back.
        game.Get<timeBullet>(Character).inputActivateBulletTime();
        Assert.Equal(1f, game.Scene.Time.Scale);
        game.SaveAndLoad();
        Assert.Equal(1f, game.Scene.Time.Scale);
    }

    /// <summary>Sent on by an event, and not yet there.</summary>
    [Theory]
    [InlineData("[\"Gate\", \"playForward\"]", "Gate/Doors", 1f)]
    [InlineData("[\"Gate\", \"simpleAnimationSystem.playForwardAnimation\"]", "Gate/Doors", 1f)]
    [InlineData("[\"Bridge\", \"moveObjectSmoothlySystem.moveObjectToPosition\", \"Down\"]", "Bridge", 1f)]
    [InlineData("[\"Door\", \"doorSystem.openDoors\"]", "Door/Hinge", 0.3f)]
    [InlineData("[\"Sliding Door\", \"doorSystem.openDoors\"]", "Sliding Door/Left", 0.3f)]
    public void WhatMovesMovesOn(string effect, string moved, float seconds)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "lever", "position": [8, 0, 0], "simpleEventSystem": { "eventToCallOnActivate": [{{effect}}, ["Gate", "AudioSource.play"]] } },
            {
              "name": "Bridge", "position": [0, 6, 20], "solid": { "size": [3, 0.3, 8] },
              "moveObjectSmoothlySystem": { "objectPositionStateInfoList": [{ "name": "Down", "targetPosition": [0, 0, 20], "movementSpeed": 2 }] },
            },
            { "template": "road-gate", "name": "Gate", "position": [20, 0, 0], "simpleAnimationSystem": { "animationName": "open-gate" } },
            { "template": "door", "name": "Door", "position": [-8, 0, 0] }, { "template": "sliding-door", "name": "Sliding Door", "position": [-16, 0, 0] },
            """);
        game.Run(0.3);
        // The first of three looks: at rest, at the moment of saving, and at the end.
        Pose begun = Look();
        // The lever calls two things: the effect in question and the sound of the gate. So there
        // is a sound to compare in each case, also where the bridge or a door moves.
        game.Get<simpleSwitch>("Lever/Use").activateDevice();
        game.Run(seconds);
        (Pose before, float heard) = (Look(), game.Get<AudioSource>("Gate").PlayTime);
        game.SaveAndLoad(frames: 1);
        Assert.InRange(Way(before, Look()), 0f, 0.1f);
        // A sound that began anew would be below what was heard, and one that had jumped ahead
        // would be above the tenth of a second.
        Assert.InRange(game.Get<AudioSource>("Gate").PlayTime, heard, heard + 0.1f);
        game.Run(6);
        Pose after = Look();
        // More than 0.2 before saving and more than 0.2 afterwards: the save really fell between
        // start and end, and the movement went on from there. This is why the doors are given 0.3
        // seconds and the others a whole one.
        Assert.True(Way(begun, before) > 0.2f && Way(before, after) > 0.2f, $"{begun}, {before}, {after}");
        // Saved once more at rest. What has arrived must neither start again nor go back.
        game.SaveAndLoad();
        Assert.InRange(Way(after, Look()), 0f, 0.01f);

        Pose Look() => new(game[moved].Transform.LocalPosition, game[moved].Transform.LocalRotation);

        // Adds the distance to the turn in radians, so that one number serves for what slides and
        // for what swings. A quarter turn counts as about 1.57, and the limit of 0.2 above is
        // about 11 degrees.
        static float Way(Pose one, Pose other) =>
            Vector3.Distance(one.Place, other.Place) + (Rotation.Angle(one.Turn, other.Turn) * Maths.DegreesToRadians);
    }

    /// <summary>His friend saved meanwhile. He sees what he saw, from the first picture on, and can leave it.</summary>
    [Theory]
    [InlineData("types a code")]
    [InlineData("opens a padlock")]
    [InlineData("lays a puzzle")]
    [InlineData("plays the piano")]
    [InlineData("uses a computer")]
    [InlineData("watches cameras")]
    [InlineData("looks at something closely")]
    [InlineData("steers a turret")]
    public void WhoLooksAtADeviceStillDoes(string doing)
    {
        Moment moment = Moments.Find(doing);
        using var game = TestGame.LoadToSave(moment.Room);
        // The camera's parent before he turns to the device. It belongs to the scene before
        // loading, so at the end it is compared by name with the parent in the loaded one.
        Transform home = Eye().Parent!;
        // With a drawn weapon there is something to put away for the device. After loading, that
        // must not be heard a second time.
        Assert.True(game.Get<playerWeaponsManager>(Character).pickWeapon("Pistol"));
        game.Get<playerWeaponsManager>(Character).selectWeaponByName("Pistol", true);
        game.Run(1);
        moment.Begin(game);
        game.Run(1);
        // Chooses wheel 1 before saving, so that a padlock which merely starts afresh after
        // loading would be noticed.
        if (doing == "opens a padlock")
        {
            game.Tap(KeyCode.D);
            Assert.Equal(1, Chosen());
        }

        game.Run(1);
        for (int round = 0; round < 2; round++)
        {
            (Vector3 place, Vector3 ahead, Vector3? thing, int? chosen) = (Eye().Position, Eye().Forward, BeforeEyes(), Chosen());
            game.SaveAndLoad(frames: 5);
            Assert.Equal(chosen, Chosen());
            // Where nothing is held before the camera, both values are null, and the distance
            // between two defaults is 0.
            Assert.InRange(Vector3.Distance(thing ?? default, BeforeEyes() ?? default), 0f, 0.02f);
            Assert.True(game.Get<playerController>(Character).usingDevice);
            Assert.InRange(Vector3.Distance(place, Eye().Position), 0f, 0.1f);
            Assert.InRange(Maths.Angle(ahead, Eye().Forward), 0f, 3f);
            Assert.DoesNotContain(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "weapon-keep");
            game.Run(1);
        }

        // The way out has to work from the loaded state: he lets go of the device, and the camera
        // gets 1.5 seconds to return to its usual parent.
        game.Tap(KeyCode.Escape);
        game.Run(1.5);
        Assert.Equal((false, home.Object.Name), (game.Get<playerController>(Character).usingDevice, Eye().Parent!.Object.Name));

        // Null in a room without a padlock. The comparison then is null with null and holds.
        int? Chosen() => game.Scene.Find<padlockSystem>()?.currentWheelIndex;

        // Measured from the camera, so it tells whether the thing is still at the same spot in the
        // picture, wherever both of them are in the world.
        Vector3? BeforeEyes() => game.Scene.Find<moveDeviceToCamera>() is { } held ? Eye().ToLocalPoint(held.Transform.Position) : null;

        Transform Eye() => game.Scene.Rendering.MainCamera!.Transform;
    }

    /// <summary>He heard it before he saved: how he took the thing, drew the weapon, changed the gear.</summary>
    [Theory]
    [InlineData("carries a crate")]
    [InlineData("holds a thing with the gravity gun")]
    [InlineData("aims")]
    [InlineData("talks")]
    [InlineData("steers a turret")]
    [InlineData("sits in the car")]
    [InlineData("lays a cube")]
    [InlineData("opens a padlock")]
    [InlineData("looks into his bag")]
    public void WhatIsDoneAgainIsSilent(string doing)
    {
        // Laying a cube is put together here: he takes it and lets the rail draw it in. Its check
        // is never asked in this test and just says yes. The other cases come from the shared
        // moments.
        Moment moment = doing == "lays a cube" ? new(doing, "rail-and-gear", static game =>
        {
            game.Tap(KeyCode.E);
            game.Run(1);
            game.Get<railMechanism>("Workbench/Crate").engageRailAutomatically();
        }, static _ => true) : Moments.Find(doing);
        using var game = TestGame.LoadToSave(moment.Room);
        game.Run(0.5);
        moment.Begin(game);
        game.Run(1);
        if (game.Get<playerController>(Character).driving)
        {
            game.Scene.Input.Press(KeyCode.W);
            // Second gear is reached before saving. If the car came back in another one, it would
            // have to change gear, and that would be heard.
            game.RunUntil(() => game.Get<wheeledVehicle>("Car").currentGear == 2, atMost: 20);
        }

        game.Run(1);
        foreach (bool atCheckpoint in (bool[])[false, true])
        {
            // No frames pass inside the call, so the very first one after loading is among the ten
            // that are listened to.
            game.SaveAndLoad(atCheckpoint, frames: 0);
            for (int i = 0; i < 10; i++)
            {
                game.Frames(1);
                // Voices that loop may sound, as they belong to something that goes on. One that
                // plays once would mean that something is done anew.
                Assert.DoesNotContain(game.Scene.Audio.Voices, static voice => !voice.Loops);
                // Holds where there is no car, and after a checkpoint, too. After a plain save the
                // car has to be in second gear from the first frame on.
                Assert.True(atCheckpoint || game.Scene.Find<wheeledVehicle>() is null or { currentGear: 2 });
            }

            game.Run(1);
        }
    }

    /// <summary>Whoever swims lies in the water, and a hard landing bends the knees. No weapon is put away.</summary>
    [Theory]
    [InlineData("swims")]
    [InlineData("lands hard")]
    public void HisBodyIsAsItWas(string doing)
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "game" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [80, 1, 80] } },
            { "template": "lake", "position": [40, 1.4, 0], "inside": { "Surface": { "MeshRenderer": { "size": [40, 1, 80] } } } },
            """);
        // Set before anything else, so the loads below end in a still picture. The pose then has
        // to be right without any time in which the body could find its way back to it.
        game.WaitsForFirstKey = true;
        game.Get<playerWeaponsManager>(Character).pickWeapon("Pistol");
        game.Get<playerWeaponsManager>(Character).selectWeaponByName("Pistol", true);
        game.Run(1);
        if (doing == "swims")
        {
            // Inside the lake, whose middle is at 40. He gets a second to begin swimming, and two
            // more to lie in the water as he does when moving.
            game[Character].Transform.Position = new Vector3(40f, 0f, 0f);
            game.Run(1);
            game.Hold(2, KeyCode.W);
        }
        else
        {
            game[Character].Transform.Position += new Vector3(0f, 6f, 0f);
            game.RunUntil(() => game.Get<Animator>(Character).IsInState("Hard Landing"));
            // A little way into the landing, where the knees are bent. At its very beginning or
            // end the head would be about as high as when standing.
            game.Run(0.2);
        }

        Vector3 saved = Head();
        // Both rounds are compared with the same first value, so small errors of two loads can't
        // add up beyond 0.2.
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad(frames: 10);
            Assert.InRange(Vector3.Distance(saved, Head()), 0f, 0.2f);
            Assert.DoesNotContain(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "weapon-keep");
        }

        // Above where he stands.
        Vector3 Head() => game.Get<Animator>(Character).Bone(HumanBone.Head)!.Position - game[Character].Transform.Position;
    }

    /// <summary>One of two talks while the other saves.</summary>
    [Fact]
    public void ATalkBeginsAnew()
    {
        using var game = TestGame.LoadToSave("conversation");
        game.Tap(KeyCode.E);
        game.Run(0.5);
        Assert.True(Talk().dialogActive);
        game.SaveAndLoad();
        // Half a second has to pass with the talk still open, so it isn't enough that it shows up
        // and closes at once.
        game.Run(0.5);
        Assert.True(Talk().dialogActive);
        Assert.Equal("Mira", Talk().currentDialogContentSystem!.speakerName);
        // The same talk again, but saved as a checkpoint, after which he has to be free.
        game.SaveAndLoad(atCheckpoint: true);
        game.Run(0.5);
        Assert.False(Talk().dialogActive);

        dialogSystem Talk() => game.Get<dialogSystem>(Player);
    }

    /// <summary>The thing itself is gone.</summary>
    [Fact]
    public void AnExplosionIsSeenToItsEnd()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "mine", "position": [0, 1, 20] }
            """);
        game.Run(0.5);
        game.Get<explosiveBarrel>("Mine").explodeBarrel();
        game.Run(0.1);
        Assert.True(Flashes());
        // Long enough for the flash to be over and short enough for the smoke to go on. The save
        // has to fall between the two, or one half of the next check would say nothing.
        game.Run(0.3);
        Assert.True(Burns() && !Flashes());
        game.SaveAndLoad();
        Assert.True(Burns() && !Flashes());
        // The loaded smoke has to end by itself, and saving after its end must not light it again.
        game.Run(6);
        Assert.False(Burns());
        game.SaveAndLoad();
        Assert.False(Burns());

        // Smoke counts as long as its system plays, a flash as long as particles of it are left.
        bool Burns() => IsSeen(static fire => fire.IsPlaying && fire.Object.Name == "Smoke");

        // It blinded everybody before the game was saved.
        bool Flashes() => IsSeen(static fire => fire.ParticleCount > 0 && fire.Object.Name == "Flash");

        bool IsSeen(Predicate<ParticleSystem> isMeant)
        {
            List<ParticleSystem> fires = [];
            game.Scene.FindAll(fires);
            return fires.Exists(isMeant);
        }
    }

    /// <summary>What he feels, and how he is. Nobody hears once more that he is surprised.</summary>
    [Fact]
    public void TheSignsOverAGuardAreThere()
    {
        using var game = TestGame.LoadToSave("armed-guard");
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Guard");
        game[Character].Transform.Position = guard.Transform.ToWorldPoint(new Vector3(0f, 0f, 7f));
        // Turned against the guard's own direction, so the player looks at him and the signs over
        // him are in view.
        game.Get<playerCamera>($"{Player}/Camera Rig").Transform.Rotation = Rotation.Look(-guard.Transform.Forward);
        // Waits for a mood and exactly one bar together. The mood passes, so saving at a fixed
        // time could miss it.
        game.RunUntil(() => guard.onSpotted && Look() is { Mood: not null, Bars: 1 }, atMost: 20);
        (string? Mood, int Bars) saved = Look();
        game.SaveAndLoad();
        Assert.Equal(saved, Look());
        // Ten seconds later the mood has to be gone: it was loaded with an end and doesn't stay
        // for good.
        game.Run(10);
        Assert.Null(Look().Mood);

        (string? Mood, int Bars) Look()
        {
            List<AIHealtSliderInfo> bars = [];
            game.Scene.FindAll(bars);
            // The bars are counted in the whole scene. A second one, made for the same guard by
            // loading, would give 2 and be noticed.
            return (game["Guard"].GetInChildren<characterStateIconSystem>()!.currentCharacterState?.Name, bars.Count);
        }
    }

    /// <summary>They fly on, lie there for a while, and fade.</summary>
    [Fact]
    public void ThePiecesOfABrokenCrateAreThere()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "breakable-crate", "name": "Crate", "position": [0, 3, 20], "Rigidbody": { "isKinematic": true } }
            """);
        game.Run(0.5);
        game.Get<crate>("Crate").breakCrate();
        // The crate was held in the air at a height of 3, so after 0.2 seconds its pieces are
        // still flying when the game is saved.
        game.Run(0.2);
        Vector3[] saved = Pieces();
        Assert.Equal(8, saved.Length);
        game.SaveAndLoad(frames: 1);
        // The pieces are paired by their order in the list, so they have to be found in the same
        // order before and after loading.
        Assert.All(Pieces().Zip(saved), static one => Assert.InRange(Vector3.Distance(one.First, one.Second), 0f, 0.3f));
        game.Run(1.5);
        // Near the ground: they went on falling after loading and neither hang in the air nor sink
        // through the floor.
        Assert.All(Pieces(), static place => Assert.InRange(place.Y, 0f, 0.6f));
        game.Run(8);
        Assert.Empty(Pieces());

        Vector3[] Pieces()
        {
            List<Rigidbody> bodies = [];
            game.Scene.FindAll(bodies);
            // Goes by the first word of the name, so a number behind it doesn't matter. The crate
            // itself isn't counted.
            return [.. bodies.Where(static one => one.Object.Name.Split(' ')[0] is "Front" or "Back" or "Side")
                .Select(static one => one.Transform.Position)];
        }
    }

    /// <summary>The driver had got out.</summary>
    [Fact]
    public void WhoRodeAlongStaysInHisSeatThoughTheWheelIsFree()
    {
        using var game = TestGame.LoadToSave("two-in-a-car");
        vehicleHUDManager car = game.Get<vehicleHUDManager>("Car");
        car.manualStartOrStopVehicle(true, game[Character]);
        car.manualStartOrStopVehicle(true, game["Game/Players/Player 2/Character"]);
        game.Run(1);
        // The first one to get in has the wheel, and now he leaves it. The car is saved with
        // somebody in it and nobody driving.
        car.manualStartOrStopVehicle(false, game[Character]);
        game.Run(1);
        game.SaveAndLoad();
        game.Run(1);
        car = game.Get<vehicleHUDManager>("Car");
        Assert.False(car.isVehicleBeingDriven());
        // Being in the vehicle is what this flag tells, also for the one who just rides along.
        // That is why it can be true while the car isn't driven.
        Assert.True(game.Get<playerController>("Game/Players/Player 2/Character").driving);
        Assert.False(game.Get<playerController>(Character).driving);
    }

    /// <summary>A key, a button, a stick or a finger. A game that saved itself has spared him, and waits for nobody.</summary>
    [Theory]
    [InlineData("key")]
    [InlineData("stick")]
    [InlineData("finger")]
    public void TheWorldWaitsForTheFirstMove(string move)
    {
        using var game = TestGame.LoadToSave("on-foot");
        game.WaitsForFirstKey = true;
        // Needed for the stick, and plugged in for the other cases as well.
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.SaveAndLoad(frames: 10);
        double start = game.Scene.Time.Now;
        game.Run(2);
        // Exactly equal, not nearly: two seconds of frames have passed, and the game's clock must
        // not have moved at all.
        Assert.Equal(start, game.Scene.Time.Now);
        Assert.True(game[$"{Player}/HUD/First Key"].IsActive);
        switch (move)
        {
            case "key":
                game.Tap(KeyCode.W);
                break;
            case "stick":
                game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, 1f);
                break;
            default:
                game.Scene.Input.TouchDown(1, new Vector2(300f, 300f));
                break;
        }

        game.Run(1);
        // The clock has to start with the move and run at its usual pace: about one second for one
        // second. One that made up for the time it waited would show about three.
        Assert.InRange(game.Scene.Time.Now - start, 0.9, 1.1);
        Assert.False(game[$"{Player}/HUD/First Key"].IsActive);
        // Waiting is still switched on, yet after a checkpoint the world runs without any input.
        game.SaveAndLoad(atCheckpoint: true);
        game.Run(1);
        Assert.Equal(1f, game.Scene.Time.Scale);
    }

    /// <summary>Whoever presses something to go on means nothing else by it, also when he lets go. The second time he does.</summary>
    [Theory]
    [InlineData(KeyCode.Space)]
    [InlineData(KeyCode.Escape)]
    [InlineData(KeyCode.Gamepad1Button0)]
    public void TheFirstKeyOnlyGoesOn(KeyCode key)
    {
        using var game = TestGame.LoadToSave("on-foot");
        game.WaitsForFirstKey = true;
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.SaveAndLoad(frames: 10);
        game.Hold(0.3, key);
        Assert.Equal(1f, game.Scene.Time.Scale);
        Assert.True(game.Get<playerController>(Character).playerOnGround);
        // Letting go may be what sets off an action, so he is looked at once more after the key is
        // up.
        game.Run(0.1);
        Assert.True(game.Get<playerController>(Character).playerOnGround);
        game.Hold(0.1, key);
        game.Run(0.1);
        // The same key now has its usual meaning. Either the game is paused, as with Escape, or he
        // has left the ground in a jump.
        Assert.True(game.Scene.Time.Scale == 0f || !game.Get<playerController>(Character).playerOnGround);
    }

    /// <summary>Whoever saved with his eye on somebody has him before his cross again.</summary>
    [Fact]
    public void WhoAimsFirstGoesOnAiming()
    {
        using var game = TestGame.LoadToSave("shooting-range");
        game.WaitsForFirstKey = true;
        playerWeaponsManager weapons = game.Get<playerWeaponsManager>(Character);
        weapons.enableWeaponByName("Pistol");
        weapons.selectWeaponByName("Pistol", drawSelectedWeapon: true);
        game.Run(2);
        game.SaveAndLoad(frames: 10);
        // Here the first input is the aiming button itself, and it stays down. Unlike a jump or
        // the pause, it has to take effect at once: he aims without pressing it a second time.
        game.Scene.Input.Press(KeyCode.Mouse1);
        game.Run(1);
        Assert.True(game.Get<playerController>(Character).isPlayerAiming());
    }

    /// <summary>Fists are up, legs drawn in, and hands on the bar before anything moves. The world then finds nobody as a statue.</summary>
    [Theory]
    [InlineData("guard")]
    [InlineData("run")]
    [InlineData("leap")]
    [InlineData("zipline")]
    [InlineData("ledge")]
    [InlineData("fall")]
    public void TheStillPictureShowsEverybodyInHisPose(string what)
    {
        Moment? moment = what == "ledge" ? Moments.Find("hangs from a ledge") : what == "fall" ? Moments.Find("is knocked over") : null;
        // The moment names its own room. A run and a leap happen in "on-foot", and for the guard
        // and the zipline the word itself is the room's name.
        using var game = TestGame.LoadToSave(moment?.Room ?? (what is "leap" or "run" ? "on-foot" : what));
        if (what == "guard")
        {
            game[Character].Transform.Position = Figure().ToWorldPoint(new Vector3(0f, 0f, 1.2f));
            game.RunUntil(() => game.Get<health>(Character).healthAmount < 90f, atMost: 60);
            // Waits until the guard stands with raised fists and does nothing else: no blow on
            // layers 3 and 4, no change between states on the first five layers, and hardly a
            // step. In the middle of a blow, his limbs would be somewhere else a frame later and
            // couldn't be compared.
            game.RunUntil(() => Body().IsInState("On Guard") && Body().IsInState("None", 3) && Body().IsInState("None", 4)
                && !Enumerable.Range(0, 5).Any(layer => Body().IsInTransition(layer))
                && !game.Get<playerController>("Guard").isPlayerMoving(0.05f), atMost: 10);
        }
        else if (what == "leap")
        {
            game.Tap(KeyCode.Space);
            game.Run(0.3);
        }
        else if (what == "run")
        {
            game.Hold(1, KeyCode.W);
        }
        else if (moment != null)
        {
            moment.Begin(game);
            game.Run(1.5);
            // Makes sure that he is really in this state before his pose is taken.
            Assert.True(moment.IsIn(game.Get<playerController>(Character)));
        }
        else
        {
            game[Character].Transform.Position = new Vector3(0f, 4f, -21f);
            game.Run(0.3);
            game.Tap(KeyCode.E);
            game.Run(1.5);
            Assert.True(game.Scene.Find<IKSystem>()!.ride.usingZipline);
        }

        Vector3[] pose = Limbs();
        game.WaitsForFirstKey = true;
        // Thirty frames at a standstill: the pose has to be there though no game time passes in
        // which an animation could reach it.
        game.SaveAndLoad(frames: 30);
        Assert.Equal(0f, game.Scene.Time.Scale);
        // Hands and feet are compared in the figure's own space, so this is about the pose alone
        // and not about where the figure stands.
        Assert.All(Limbs().Zip(pose), static limb => Assert.InRange(Vector3.Distance(limb.First, limb.Second), 0f, 0.15f));
        game.Hold(0.1, KeyCode.LeftShift);
        game.Run(0.4);
        // Once the world has run for a moment, the figure has to be without this component again,
        // so that it moves by itself.
        Assert.Null(Figure().Object.Get<lastPose>());

        // The guard is the one looked at in his own case. In the others it is the figure with the
        // IKSystem, found anew at each call, as loading comes in between.
        Transform Figure() => what == "guard" ? game["Guard"].Transform : game.Scene.Find<IKSystem>()!.Transform;
        Animator Body() => Figure().Object.GetInChildren<Animator>()!;
        Vector3[] Limbs() => [.. new[] { HumanBone.LeftHand, HumanBone.RightHand, HumanBone.LeftFoot, HumanBone.RightFoot }
            .Select(bone => Figure().ToLocalPoint(Body().Bone(bone)!.Position))];
    }

    /// <summary>The camera neither drops nor swings when the first key is pressed.</summary>
    [Theory]
    [InlineData("crouches")]
    [InlineData("hangs from a ledge")]
    [InlineData("talks")]
    [InlineData("hides")]
    [InlineData("steers a turret")]
    [InlineData("sits in the car")]
    [InlineData("floats through a room")]
    public void TheStillPictureIsSeenFromWhereHeGoesOn(string what)
    {
        Moment moment = Moments.Find(what);
        using var game = TestGame.LoadToSave(moment.Room);
        moment.Begin(game);
        game.Run(2);
        game.WaitsForFirstKey = true;
        game.SaveAndLoad(frames: 30);
        Assert.Equal(0f, game.Scene.Time.Scale);
        (Vector3 place, Vector3 ahead) = Look();
        // Compares the still picture with the running game, not with the time before saving. A
        // camera that had to settle after the key would move by more than 0.1 or turn by more than
        // 2 degrees.
        game.Tap(KeyCode.LeftAlt);
        game.Run(0.7);
        Assert.InRange(Vector3.Distance(place, Look().Place), 0f, 0.1f);
        Assert.InRange(Maths.Angle(ahead, Look().Ahead), 0f, 2f);

        (Vector3 Place, Vector3 Ahead) Look()
        {
            Transform eye = game.Get<playerCamera>($"{Player}/Camera Rig").mainCamera!.Transform;
            return (eye.Position, eye.Forward);
        }
    }

    /// <summary>Whoever sits in a car may look round before anything moves.</summary>
    [Fact]
    public void InTheStillPictureNobodyLooksOutOfACrown()
    {
        using var game = TestGame.LoadToSave("car");
        Moments.Find("sits in the car").Begin(game);
        game.Run(1);
        game.WaitsForFirstKey = true;
        game.SaveAndLoad(frames: 30);
        Transform eye = game.Get<playerCamera>($"{Player}/Camera Rig").mainCamera!.Transform;
        MeshRenderer crown = game.Scene.Create("Crown").Add<MeshRenderer>();
        (crown.Shape, crown.Size) = (Shape.Sphere, new Vector3(3f));
        crown.Transform.Position = eye.Position + eye.Forward;
        // The crown stands right before the eye and has to fade within 30 frames. The time scale
        // is 0 meanwhile, so the fading can't depend on the game's clock.
        game.Frames(30);
        Assert.Equal(0f, game.Scene.Time.Scale);
        Assert.InRange(crown.OpacityInTheWay, 0f, 0.2f);
    }

    /// <summary>He has neither climbed nor got up for nothing. A game that saved itself has done so for him.</summary>
    [Theory]
    [InlineData("hangs from a ledge", false)]
    [InlineData("hangs from a ledge", true)]
    [InlineData("is knocked over", false)]
    [InlineData("sleeps", false)]
    public void WhoHangsOrLiesDoesSoStill(string doing, bool climbs)
    {
        Moment moment = Moments.Find(doing);
        using var game = TestGame.LoadToSave(moment.Room);
        moment.Begin(game);
        game.Run(1.5);
        // Noted before he climbs. Saved in the middle of climbing, he has to be back here, hanging
        // at the ledge as before.
        Vector3 place = game[Character].Transform.Position;
        if (climbs)
        {
            game.Hold(0.6, KeyCode.W);
            Assert.True(game.Get<climbLedgeSystem>(Character).climb.isActive);
        }

        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(0.5);
            Assert.True(moment.IsIn(game.Get<playerController>(Character)));
            Assert.InRange(Vector3.Distance(place, game[Character].Transform.Position), 0f, 0.3f);
        }

        // After a checkpoint he is out of it and stands on the ground.
        game.SaveAndLoad(atCheckpoint: true);
        game.Run(0.5);
        Assert.False(moment.IsIn(game.Get<playerController>(Character)));
        Assert.True(game.Get<playerController>(Character).playerOnGround);
    }

    /// <summary>What burns burns on, and poison works on. Where it would kill, only a game that saved itself is an antidote.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void FireAndPoisonGoOn(bool drives)
    {
        using var game = TestGame.LoadToSave("car");
        if (drives)
        {
            game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game[Character]);
            game.Run(1);
        }

        // Without being deadly, so that there is health left to measure in both rounds.
        applyDamage.setDamageTargetOverTimeState(game[drives ? "Car" : Character], 0f, 60f, 5f, 0.5f, damageOverTimeToDeath: false);
        game.Run(1);
        // The plain save has to come first: after the checkpoint nothing is left that could go on.
        foreach (bool isSpared in (bool[])[false, true])
        {
            game.SaveAndLoad(isSpared);
            float left = Left();
            game.Run(2.1);
            // 5 every half second makes four times 5, or 20, in 2.1 seconds. The extra tenth lets
            // the fourth one in. After the checkpoint nothing is taken.
            Assert.Equal(isSpared ? 0f : 20f, left - Left(), 1f);
        }

        // Whoever sits in the car isn't hurt himself here, so its health is the one to look at.
        float Left() => drives ? game.Get<vehicleHUDManager>("Car").healthAmount : game.Get<health>(Character).healthAmount;
    }

    /// <summary>What turns him has done so, and wouldn't do it once more.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoIsTurnedToAnotherGroundComesToIt(bool atCheckpoint)
    {
        using var game = TestGame.Load("old-station");
        game.Run(0.5);
        // Puts him on a wall: his up is the negative X axis. He then walks until the next ground
        // begins to turn him.
        gravitySystem.bring(game[Character], new Vector3(2.9f, 3f, 51.5f), Rotation.Look(Vector3.UnitZ, -Vector3.UnitX));
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => game.Get<gravitySystem>(Character).rotating);
        // Let go as soon as the turn begins, so that he doesn't walk on. A quarter of a second
        // later he is in the middle of it.
        game.Scene.Input.Release(KeyCode.W);
        game.Run(0.25);
        (Quaternion turn, Quaternion view, string pose) = Look();
        game.SaveAndLoad(atCheckpoint, frames: 4);
        if (!atCheckpoint)
        {
            // The first picture shows him on his way.
            (Quaternion turnAfter, Quaternion viewAfter, string poseAfter) = Look();
            Assert.InRange(Rotation.Angle(turn, turnAfter), 0f, 3f);
            Assert.InRange(Rotation.Angle(view, viewAfter), 0f, 3f);
            Assert.Equal(pose, poseAfter);
        }

        game.Run(2);
        // However it was saved, he has to end upright on the floor at height 0. If the turn were
        // lost, he would be left askew, as what set it off lies behind him.
        Assert.Equal(Vector3.UnitY, game.Get<playerController>(Character).currentNormal);
        Assert.Equal(0f, game[Character].Transform.Position.Y, 0.1f);

        (Quaternion Turn, Quaternion View, string Pose) Look()
        {
            playerController hero = game.Get<playerController>(Character);
            return (hero.Transform.Rotation, hero.playerCameraManager!.Transform.Rotation, hero.animator!.State());
        }
    }

    /// <summary>In the first picture his weapon is in his hands, and its magazine comes in as soon as it would have.</summary>
    [Fact]
    public void WhoReloadsHasHisWeaponInHandAndGoesOnReloading()
    {
        using var armed = new ArmedGame("checkpoints");
        armed.Own("Rifle");
        armed.Draw("Rifle");
        // Shots have to be fired first, as a full magazine would leave nothing to reload and
        // nothing to tell apart below.
        armed.Game.Hold(0.5, KeyCode.Mouse0);
        armed.Game.Run(1);
        int full = Gun().weaponSettings.ammoPerClip;
        Gun().manualReload();
        armed.Game.Run(0.3);
        Assert.True(Gun().reloading);
        armed.Game.SaveAndLoad(frames: 4);
        Assert.Equal("Rifle", armed.InHands);
        // The magazine must not be filled by loading itself. It is still short here, he is still
        // reloading 0.3 seconds later, and it becomes full when the reloading ends.
        Assert.True(Gun().weaponSettings.clipSize < full);
        armed.Game.Run(0.3);
        Assert.True(Gun().reloading);
        armed.Game.RunUntil(() => Gun().weaponSettings.clipSize == full && !Gun().reloading, atMost: 3);

        playerWeaponSystem Gun() => armed["Rifle"].getWeaponSystemManager()!;
    }

    [Fact]
    public void TheRadioPlaysOn()
    {
        using var game = TestGame.LoadToSave("radio");
        LoadSongs();
        radioSystem radio = Radio();
        radio.setRadioActiveState(true);
        // Goes on to the next song, so that a radio which merely starts from its beginning would
        // be noticed.
        radio.setNextSong();
        game.Run(3);
        (int song, float seconds) = (radio.currentIndex, radio.source!.PlayTime);
        Assert.InRange(seconds, 2f, 4f);
        game.SaveAndLoad();
        // The list of songs has to be read again in the loaded game before the radio is looked at.
        LoadSongs();
        radio = Radio();
        Assert.Equal((true, song), (radio.playingSong, radio.currentIndex));
        // The song goes on from where it was. The second of tolerance covers the half second in
        // which the songs are read.
        Assert.InRange(radio.source!.PlayTime, seconds, seconds + 1f);

        void LoadSongs()
        {
            songsManager songs = game.Get<songsManager>("Game");
            songs.absolutePathBuild = Path.Combine(ContentFiles.FindFolder(), "..", "Music");
            songs.ReloadSounds();
            // Gives the reading time to finish before anybody asks for a song.
            game.Run(0.5);
        }

        radioSystem Radio() => game.Get<radioSystem>($"{Player}/HUD/Radio");
    }

    /// <summary>From the same side, with the same call. Whom a game spares that saved itself, it has to find first.</summary>
    [Fact]
    public void AHunterThatAttacksFliesOn()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" }, { "template": "car", "name": "Car", "position": [4, 0.1, 0] },
            { "template": "hunter", "position": [4, 9, -25] }
            """);
        game.Run(0.5);
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game[Character]);
        game.RunUntil(() => Hunter().isAttacking, atMost: 30);
        // A little way into the attack, so that there is a flight to go on with.
        game.Run(0.3);
        Vector3 place = game["Hunter"].Transform.Position;
        game.SaveAndLoad(frames: 4);
        Assert.True(Hunter().isAttacking && game["Hunter/Call"].IsActive);
        // It flies on during the four frames, and fast, hence the wide tolerance. Beginning its
        // attack anew from afar would exceed it.
        Assert.InRange(Vector3.Distance(place, game["Hunter"].Transform.Position), 0f, 2.5f);
        game.SaveAndLoad(atCheckpoint: true, frames: 4);
        // Both have to be over: the attack and the call that goes with it.
        Assert.False(Hunter().isAttacking || game["Hunter/Call"].IsActive);

        nearestDriver Hunter() => game.Get<nearestDriver>("Hunter/Prey");
    }

    /// <summary>
    /// Place and turn in relation to the parent, as a door's wing moves against its frame.
    /// </summary>
    private readonly record struct Pose(Vector3 Place, Quaternion Turn);
}
