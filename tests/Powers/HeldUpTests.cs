/*
 * Gives a character another up by a run up a wall, a gravity zone, a key, a teleport pad or a
 * direct call, and checks which up is left once that cause ends or something interrupts it. Tests
 * load a scene or build one from text, bring the character into position, let game time run and
 * compare currentNormal, the up he goes by, with where his body is and how it is turned. Keys
 * pressed through Input stay down until letGo, so runUp hands back a character who is still
 * running. Further tests cover a falling platform and flat side-view worlds.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Who says where a character's up is: what lasts stays, whatever covers it for a moment.</summary>
public sealed class HeldUpTests
{
    private const string Hero = "Game/Players/Player 1/Character";

    /// <summary>The wall was his ground only for the run.</summary>
    [Theory]
    [InlineData("knocked over")]
    [InlineData("killed")]
    public void WhoRunsUpAWallStandsOnTheFloorAfterwards(string what)
    {
        using TestGame game = TestGame.Load("wall-walk");
        game.Run(0.2);
        playerController runner = runUp(game);
        if (what == "killed")
        {
            // The dead one lies for three seconds with the run keys still held and is then raised
            // by getUp; the one knocked over gets no such call and has to rise by himself.
            runner.Get<health>()!.killCharacter();
            game.Run(3);
            runner.Get<ragdollActivator>()!.getUp();
        }
        else
        {
            runner.Get<ragdollActivator>()!.pushCharacter(-Vector3.UnitZ);
        }

        letGo(game);
        game.Run(0.5);
        runner = game.Get<playerController>(Hero);
        // The claim is given back once he is up again, for which he has 15 seconds; the checks
        // below would mean little while he lies there.
        game.RunUntil(() => runner.isFree(claims.dead), atMost: 15);
        game.Run(2);
        // The up he goes by, his height, his footing and the turn of his body are checked apart,
        // since a corrected normal alone could leave him tilted or hanging in the air.
        Assert.Equal(Vector3.UnitY, runner.currentNormal);
        Assert.Equal(0f, runner.Transform.Position.Y, 0.1f);
        Assert.True(runner.playerOnGround);
        Assert.Equal(0f, Maths.Angle(runner.Transform.Up, Vector3.UnitY), 1f);

        // And he can run up again.
        runUp(game);
        letGo(game);
        // This wait is itself the check: after a plain run, letting go of the keys has to bring
        // him down.
        game.RunUntil(() => runner.currentNormal.Y > 0.99f && runner.playerOnGround);
    }

    /// <summary>Somebody who says where up is, is heard by runners, too, and stays heard when they stop.</summary>
    [Fact]
    public void ARunnerGetsThroughAGravityZone()
    {
        using TestGame game = TestGame.Load("gravity-zones");
        // With this zone switched off, it can't have a say in the up that the test waits for.
        game["Yellow Zone"].SetActive(false);
        game.Get<otherPowers>(Hero).wallWalkEnabled = true;
        playerController runner = game.Get<playerController>(Hero);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        // He has to arrive on the surface whose up is -Z while he is still running, so that the
        // run and the zone both have a claim on his up.
        game.RunUntil(() => runner.playerOnGround && runner.currentNormal == -Vector3.UnitZ, 8);
        letGo(game);
        game.Run(1.5);
        // Unlike on a bare wall, releasing the keys must change nothing here: his up stays -Z, and
        // Z = 12 shows that he still stands on that surface.
        Assert.Equal(-Vector3.UnitZ, runner.currentNormal);
        Assert.Equal(12f, runner.Transform.Position.Z, 0.1f);
    }

    /// <summary>
    /// The key is tapped in the middle of the run, with Shift and W still down, and the wall must
    /// not win him back while they are held.
    /// </summary>
    [Fact]
    public void TheKeyForTheUsualGravityHoldsOnARun()
    {
        using TestGame game = TestGame.Load("wall-walk");
        game.Get<gravitySystem>(Hero).gravityPowerEnabled = true;
        game.Run(0.2);
        playerController runner = runUp(game);
        game.Tap(KeyCode.L);
        game.RunUntil(() => runner.currentNormal == Vector3.UnitY && runner.playerOnGround, 5);
        // One more second with the run keys down gives the run time to take hold of the wall
        // again, if it could.
        game.Run(1);
        Assert.Equal(Vector3.UnitY, runner.currentNormal);
        letGo(game);
        game.Run(1);
        // Rounded to one decimal, a height within about 0.05 of the floor counts as 0.
        Assert.Equal((Vector3.UnitY, 0f), (runner.currentNormal, MathF.Round(runner.Transform.Position.Y, 1)));
    }

    /// <summary>
    /// Once he walks and once he runs, so that a run's own hold on his up can't keep him at the
    /// ceiling when the usual down returns.
    /// </summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhenTheMothLetsGoRunnersFallToo(bool runs)
    {
        using TestGame game = TestGame.Load("homeward");
        game.Run(0.3);
        playerController player = game.Get<playerController>(Hero);
        player.Transform.Position = new(54f, 44f, -260f);
        // With his up pointing down he falls upwards from 44, and has three seconds to find
        // something to stand on.
        player.Get<gravitySystem>()!.setNormal(-Vector3.UnitY);
        game.RunUntil(() => player.playerOnGround, atMost: 3);
        game.Scene.Input.Press(KeyCode.W);
        if (runs)
        {
            game.Scene.Input.Press(KeyCode.LeftShift);
        }

        game.Run(1);
        game.Get<eventTriggerSystem>("Letting go").activateEvent();
        // The event needs some time before it switches this object on, so the six seconds of
        // falling are counted from then.
        game.RunUntil(() => game["Usual down"].IsActive, 5);
        game.Run(6);
        Assert.Equal(1f, player.currentNormal.Y, 0.05f);
        // He started at 44 and fell upwards from there, so anything below 38 means that he really
        // came down and didn't just turn over.
        Assert.True(player.Transform.Position.Y < 38f, $"he is still at {player.Transform.Position}");
    }

    /// <summary>Wherever his hands and eyes are.</summary>
    [Theory]
    [InlineData("steered-turret", KeyCode.E)]
    [InlineData("remote-control", KeyCode.Semicolon)]
    public void TheUsualGravityTakesAlongWhoControlsSomething(string room, KeyCode key)
    {
        using TestGame game = TestGame.Load(room);
        playerController player = game.Get<playerController>(Hero);
        if (room == "steered-turret")
        {
            // The turret has to be within reach when the key is tapped; for the remote control he
            // can stay where he starts.
            player.Transform.Position = game["Turret"].Transform.Position - new Vector3(0f, 0f, 0.9f);
        }

        game.Run(0.5);
        game.Tap(key);
        game.Run(1);
        // Shows that he really is controlling something, or the rest would test somebody with free
        // hands.
        Assert.False(player.isFree(claims.hands));
        // A vector of length 1 (0.36 + 0.64) that leans about 37 degrees from upright, so there is
        // something for the zone to put right.
        player.Get<gravitySystem>()!.setNormal(new Vector3(0.6f, 0.8f, 0f));
        setGravity zone = game.Scene.Create("Usual down").Add<setGravity>();
        (zone.useWithPlayer, zone.setRegularGravity) = (true, true);
        // The zone is told of his entering by a direct call, so he needn't walk, which he couldn't
        // do while he steers something else.
        zone.checkTriggerType(player.Get<CapsuleCollider>()!, isEnter: true);
        game.Run(1.5);
        Assert.Equal(Vector3.UnitY, player.currentNormal);

        // E ends the control in both rooms, also where the semicolon began it.
        game.Tap(KeyCode.E);
        game.Run(1.5);
        Assert.True(player.isFree(claims.hands));
        Assert.Equal(0f, Maths.Angle(player.Transform.Up, Vector3.UnitY), 1f);
        Vector3 place = player.Transform.Position;
        // Upright is not enough: he must also obey the keys again, and half a second of S has to
        // move him by more than 0.3.
        game.Hold(0.5, KeyCode.S);
        Assert.True(Vector3.Distance(place, player.Transform.Position) > 0.3f);
    }

    /// <summary>A run ends with the game that was saved; whoever floats goes on floating as he was turned.</summary>
    [Theory]
    [InlineData("runs up a wall")]
    [InlineData("floats over a depth")]
    public void ASaveKeepsOnlyWhatLasts(string what)
    {
        using TestGame game = TestGame.Load("checkpoints");
        game.Run(0.2);
        playerController player = game.Get<playerController>(Hero);
        if (what == "runs up a wall")
        {
            player.powersManager!.wallWalkEnabled = true;
            player.Transform.Position = new Vector3(0f, 100.05f, 0f);
            // The slab is 1 thick around 99.5, so its top is at 100 and he starts just above it.
            game.Scene.Wall(new Vector3(0f, 99.5f, 0f), new Vector3(20f, 1f, 20f));
            // W leads where the camera looks, so the wall goes 6 ahead in that direction, with the
            // camera's tilt taken out.
            game.Scene.Wall(player.Transform.Position + (player.playerCameraTransform!.Forward.OnPlane(Vector3.UnitY).Normalized() * 6f),
                new Vector3(3f, 40f, 3f));
            game.Scene.Input.Press(KeyCode.LeftShift);
            game.Scene.Input.Press(KeyCode.W);
            // Both conditions are needed: the normal says that he has taken the wall for his
            // ground, the height that he is well above the slab.
            game.RunUntil(() => player.currentNormal.Y < 0.1f && player.Transform.Position.Y > 103f);
        }
        else
        {
            player.Transform.Position = new Vector3(900f, 30f, 0f);

            // With his view, or he would still be turning to it.
            player.Get<gravitySystem>()!.setNormal(Rotation.Euler(60f, 30f, 0f).Rotate(Vector3.UnitY));
            player.Get<gravitySystem>()!.setZeroGravityModeOnState(true);
            game.Run(0.1);
            // The turn of 30 degrees about the vertical doesn't change the lean, so 60 remain. His
            // body must have them already, as its up is what the loaded game is compared with.
            Assert.Equal(60f, Maths.Angle(player.Transform.Up, Vector3.UnitY), 1f);
        }

        // What is expected after loading: the floating one keeps the up of his body, the runner
        // gets the world's.
        bool floats = what == "floats over a depth";
        (Vector3 place, Vector3 up) = (player.Transform.Position, floats ? player.Transform.Up : Vector3.UnitY);
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.openSaveGameMenu();
        // Saved with the run keys still down, so the game is written in the middle of the run;
        // they are released before loading, or he would set off again.
        menu.saveCurrentGame(0, false, false, -1, -1);
        letGo(game);
        menu.continueGame();
        game.Frames(3);
        // Looked up again, because the reference from before belongs to the game that was left.
        player = game.Get<playerController>(Hero);
        // Angles are rounded to whole degrees, so a deviation of less than half a degree passes as
        // 0.
        Assert.Equal((floats, 0f, 0f), (player.zeroGravityModeOn,
            MathF.Round(Maths.Angle(player.currentNormal, up)), MathF.Round(Maths.Angle(player.Transform.Up, up))));
        // The runner's place is left out, since without the wall as his ground he can't stay up
        // there.
        if (floats)
        {
            Assert.True(Vector3.Distance(player.Transform.Position, place) < 0.5f,
                $"floated at {place}, is at {player.Transform.Position}");
        }
    }

    /// <summary>
    /// The push is slight, so he goes limp without being driven out of the place. After two seconds
    /// he still lies, or rather floats, near the height of 3 where he began; with weight he would
    /// long be on the floor.
    /// </summary>
    [Fact]
    public void WhoIsKnockedOverInAWeightlessPlaceFloatsOnThere()
    {
        using TestGame game = TestGame.Load("weightless");
        game.Run(0.2);
        playerController player = game.Get<playerController>(Hero);
        player.Transform.Position = new Vector3(0f, 3f, 2f);
        game.Run(0.5);
        player.Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 0f, 0.05f));
        game.Run(2);
        Assert.False(player.isFree(claims.dead));
        Assert.InRange(player.Transform.Position.Y, 2.5f, 6f);
    }

    [Fact]
    public void WhoIsKnockedOutOfAWeightlessPlaceFalls()
    {
        using TestGame game = TestGame.Load("weightless");
        game.Run(0.2);
        playerController player = game.Get<playerController>(Hero);
        player.Transform.Position = new Vector3(0f, 4f, -2.5f);
        game.Run(0.5);
        // Makes sure that he was weightless before the push, or his fall would prove nothing.
        Assert.True(player.isPlayerOnZeroGravityMode());
        ragdollActivator body = player.Get<ragdollActivator>()!;
        body.pushFullCharacter(new Vector3(0f, 1f, -3f));
        float highest = 0f;
        game.RunUntil(() =>
        {
            // The condition is asked again and again while time runs, so it also serves to record
            // the highest point of his flight.
            highest = MathF.Max(highest, player.Transform.Position.Y);
            return player.isFree(claims.dead);
        }, 15);
        game.Run(1);
        // The push also sends him upwards, from 4. Without his weight back he would go on rising
        // past 8.
        Assert.InRange(highest, 4f, 8f);
        Assert.Equal(0f, player.Transform.Position.Y, 0.1f);
    }

    /// <summary>A checkpoint that leans with its slope says nothing about gravity.</summary>
    [Theory]
    [InlineData(25f, 0f)]
    [InlineData(90f, 90f)]
    public void WhoComesBackOnASlopeStandsUpright(float lean, float expected)
    {
        using TestGame game = TestGame.Load("checkpoints");
        game.Run(0.2);
        playerController player = game.Get<playerController>(Hero);
        game.Scene.Wall(new Vector3(200f, 50f, 0f), new Vector3(20f, 1f, 20f)).Transform.EulerAngles = new Vector3(0f, 0f, lean);
        checkpointSystem checkpoints = game.Scene.Find<checkpointSystem>()!;
        checkpointElement slope = checkpoints.checkPoinElementtList[0];
        // The last root is the slab made just above, so nothing may be added to the scene in
        // between. Half a unit along its up leads from its middle to its surface, as it is 1
        // thick.
        slope.Transform.SetPose(game.Scene.Roots[^1].Position + (game.Scene.Roots[^1].Up * 0.5f), game.Scene.Roots[^1].Rotation);
        checkpoints.setCurrentCheckpointElement(slope.Transform);
        checkpoints.respawnPlayer(player.Object);
        game.Run(0.5);
        // A lean of 25 degrees is a mere slope, and he comes back upright; at 90 the checkpoint
        // stands on a wall, and its up is taken over.
        Assert.Equal(expected, Maths.Angle(player.currentNormal, Vector3.UnitY), 1f);
        Assert.Equal(expected, Maths.Angle(player.Transform.Up, Vector3.UnitY), 1f);
    }

    /// <summary>What a level has for its start is for a game that begins.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoLoadsAGameDoesNotFallToTheWallOfTheStart(bool isLoaded)
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player/Character": { "gravitySystem": { "startWithNewGravity": true, "newGravityToStart": [1, 0, 0] } } } },
            """);
        if (isLoaded)
        {
            // Written before game time runs, so that the character's start already finds the mark
            // of a loaded game.
            game.Scene.Settings.Write("loadingGame", 1);
        }

        game.Run(0.1);
        Assert.Equal(isLoaded ? Vector3.UnitY : Vector3.UnitX, game.Get<playerController>(Hero).currentNormal);
    }

    /// <summary>Arriving there, he has to have room for his head.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void APadAtTheCeilingSetsOneDownOnIt(bool turnsOnTheSpot)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -3] } } },
            { "name": "Ceiling", "position": [0, 5.25, 5], "solid": { "size": [8, 0.5, 8] } },
            { "template": "teleport-pad", "name": "Below", "position": [0, 0, 0], "teleportationPlatform": { "platformToMove": "Above" } },
            {
              "template": "teleport-pad", "name": "Above", "position": [0, 5, 5], "rotation": [180, 0, 0],
              "teleportationPlatform": { "setGravityDirection": true, "setGravityManager": "Up" },
            },
            { "name": "Up", "setGravity": { "useWithPlayer": true, "useCustomGravityDirection": true, "customGravityDirection": [0, 1, 0], "changeGravityDirectionActive": {{(turnsOnTheSpot ? "true" : "false")}} } },
            """);
        playerController player = game.Get<playerController>(Hero);
        game.Run(0.5);
        game.Scene.Input.Press(KeyCode.W);
        // The lower pad is at Z = 0 and the upper one at 5, so beyond 3 he counts as sent; W is
        // released soon after, so that he doesn't walk off the ceiling.
        game.RunUntil(() => player.Transform.Position.Z > 3f, 3);
        letGo(game);
        game.Run(2);
        Assert.Equal(-1f, player.currentNormal.Y, 0.01f);
        Assert.True(player.playerOnGround);
        // His position is at his feet. The ceiling is 0.5 thick around 5.25, so its underside is
        // at 5, and he has to stand between 4.75 and 5.05.
        Assert.Equal(4.9f, player.Transform.Position.Y, 0.15f);
    }

    /// <summary>The zone on the pad hears of him when he is gone already.</summary>
    [Theory]
    [InlineData("enter")]
    [InlineData("exit")]
    [InlineData("both")]
    public void TheZoneOfAPadHasNoSayWhereThatSendsOne(string trigger)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -3] } } },
            { "template": "teleport-pad", "name": "Here", "position": [0, 0, 0], "teleportationPlatform": { "platformToMove": "There", "setGravityDirection": true, "setGravityManager": "Up" } },
            { "template": "teleport-pad", "name": "There", "position": [0, 0, 15] },
            {
              "name": "Up", "position": [0, 0.8, 0], "layer": "Ignore Rays", "BoxCollider": { "isTrigger": true, "size": [1.1, 1.4, 1.1] },
              "setGravity": { "useWithPlayer": true, "typeOfTrigger": "{{trigger}}", "useCustomGravityDirection": true, "customGravityDirection": [0, 1, 0], "changeGravityDirectionActive": true },
            },
            """);
        playerController player = game.Get<playerController>(Hero);
        game.Run(0.5);
        game.Scene.Input.Press(KeyCode.W);
        // He walks from -3 onto the pad at 0, which lies inside the zone, and is sent to 15;
        // beyond 12 he has arrived.
        game.RunUntil(() => player.Transform.Position.Z > 12f, 3);
        letGo(game);
        game.Run(2);
        // The pad he leaves names the zone, the one he reaches names none. So his up stays the
        // usual one, whether the zone reacts to entering, leaving or both.
        Assert.Equal(1f, player.currentNormal.Y, 0.01f);
        Assert.InRange(player.Transform.Position.Y, -0.1f, 0.3f);
    }

    /// <summary>
    /// His up is -X, so he stands on the side of the platform, and it has to fall his way, along X,
    /// and not down to the floor.
    /// </summary>
    [Fact]
    public void APlatformFallsFromUnderTheFeetOfWhoeverStandsOnIt()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -3] } } },
            { "name": "Wall", "position": [20, 5, 0], "solid": { "size": [1, 10, 10] } },
            {
              "name": "Trap", "position": [8, 5, 0], "solid": { "size": [0.3, 2, 2] }, "Rigidbody": { "isKinematic": true, "mass": 60 },
              "fallingPlatform": { "movementSpeed": 2, "fallInTouch": true, "timeToBackInPosition": 1 },
            },
            """);
        playerController player = game.Get<playerController>(Hero);
        game.Run(0.5);
        player.Get<gravitySystem>()!.setNormal(-Vector3.UnitX);
        // The platform is 0.3 thick around X = 8, so its face is at 7.85 and his feet are just
        // about on it.
        player.Transform.Position = new Vector3(7.8f, 5f, 0f);
        Transform trap = game["Trap"].Transform;
        game.RunUntil(() => trap.Position.X > 17f, 3);
        // Having fallen some 9 along X, it may have sunk by no more than 0.5.
        Assert.Equal(5f, trap.Position.Y, 0.5f);
        // Afterwards it has to find its way back to 8, where it hung.
        game.RunUntil(() => trap.Position.X < 8.1f, 12);
    }

    /// <summary>A power turned the world; the picture and its keys are those of the people in it.</summary>
    [Fact]
    public void InASideViewTheKeysLeadOnWhenThingsFallElsewhere()
    {
        using TestGame game = TestGame.Load("side-view");
        // Things now fall along Z, into the depth of the picture, while D must still lead him
        // along X.
        game.Scene.Physics.Turn(new Vector3(0f, 0f, 9.8f));
        game.Run(0.5);
        Transform player = game.Scene.Find<playerController>()!.Transform;
        Vector3 place = player.Position;
        game.Hold(1, KeyCode.D);
        Assert.True(player.Position.X - place.X > 1f, $"from {place} to {player.Position}");
    }

    /// <summary>Beside it no hand would reach them.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatPowersHoldInAFlatWorldStaysInIt(bool draws)
    {
        using TestGame game = TestGame.Load("side-view");
        game.Run(1);
        playerController player = game.Scene.Find<playerController>()!;
        List<SceneObject> crates = [];
        for (int i = 0; i < 3; i++)
        {
            // The crates lie in a row at 1.5, 2.5 and 3.5 beside him, in the plane he moves in.
            crates.Add(game.Scene.Copy(
                game.Scene.Templates.Find("crate")!, player.Transform.Position + new Vector3(1.5f + i, 0.4f, 0f), Quaternion.Identity));
        }

        game.Run(0.3);
        otherPowers powers = player.Get<otherPowers>()!;
        attrackObjectsSystem drawing = player.Object.GetInChildren<attrackObjectsSystem>()!;
        if (draws)
        {
            drawing.attractionEnabled = true;
            drawing.inputGrabObjects();
        }
        else
        {
            powers.settings.ableToGrabTags = ["box"];
            powers.grabCloseObjects();
        }

        game.Run(2);
        // Checked first, since crates that nobody took would stay in the plane anyway.
        Assert.All(crates, static crate => Assert.NotNull(heldThing.Of(crate)));
        // Both are told to drop, whichever of them held the crates, so the two cases share one
        // ending.
        powers.dropObjects();
        drawing.dropObjects();
        game.Run(2);
        Assert.All(crates, crate => Assert.InRange(crate.Transform.Position.Z, -0.4f, 0.4f));
    }

    /// <summary>
    /// Returns with Shift and W still down, so whoever calls this has to call letGo. It waits until
    /// the wall is his ground and he is above 4, so that a mere touch of the wall at its foot
    /// doesn't count.
    /// </summary>
    private static playerController runUp(TestGame game)
    {
        playerController runner = game.Get<playerController>(Hero);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => runner.currentNormal.Z < -0.99f && runner.playerOnGround && runner.Transform.Position.Y > 4f);
        return runner;
    }

    /// <summary>
    /// Releases both keys, also for tests that pressed them without runUp or pressed W alone.
    /// </summary>
    private static void letGo(TestGame game)
    {
        game.Scene.Input.Release(KeyCode.LeftShift);
        game.Scene.Input.Release(KeyCode.W);
    }
}
