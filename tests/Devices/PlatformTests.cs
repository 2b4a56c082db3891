/*
 * Runs small scenes in a simulated game and checks where platforms, pads, traps and their riders
 * end up. xUnit makes a new instance for each test case, so the constructor loads the room
 * "platforms" and finds its player, and Dispose ends it; tests that need another place load or
 * build their own in a local. A test puts somebody somewhere or calls a component directly, lets
 * time pass with calls such as Run, Frames or RunUntil, and then compares positions within a
 * tolerance. Where it matters that something keeps its place, the place is first read after a
 * short run and held against a later one.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>One of each in one room: a ferry, pads, a trap, a wheel and a plank to jump through.</summary>
public sealed class PlatformTests : IDisposable
{
    /// <summary>
    /// Belongs to one test case alone, so a test may move, destroy or reconfigure what is in the
    /// room without touching the next. Some tests declare a local of the same name, which hides
    /// this one.
    /// </summary>
    private readonly TestGame game = TestGame.Load("platforms");
    private readonly playerController player;

    public PlatformTests() => player = game.Scene.Find<playerController>()!;

    public void Dispose() => game.Dispose();

    [Fact]
    public void ALoadedFerryGoesToTheEndAndBackAndEverythingKeepsItsPlace()
    {
        Transform ferry = game["Ferry"].Transform;
        player.Transform.Position = new Vector3(-10.6f, 0.36f, 0.4f);
        game.Run(0.8);
        // The order counts: riders, places and slips share one index. The places are in the
        // ferry's own space, so its travel and its turning drop out, and they are read after 0.8
        // s, when the riders have settled.
        Transform[] riders = [player.Transform, game["Load"].Transform, game["Parked"].Transform];
        Vector3[] places = [.. riders.Select(rider => ferry.ToLocalPoint(rider.Position))];

        // Tyres give a little in each bend.
        float[] slips = [0.01f, 0.01f, 0.12f];
        foreach (string stop in (string[])["B", "C", "D", "C", "B", "A"])
        {
            // The condition does two jobs. It checks the riders each time it is asked, so a slip
            // in the middle of a way fails even if it is gone again at the stop, and it ends the
            // wait once the ferry is within 1 cm of the marker. The list of stops covers the way
            // to the end D and the whole way back to A.
            game.RunUntil(
                () =>
                {
                    for (int i = 0; i < riders.Length; i++)
                    {
                        Assert.Equal(0f, Vector3.Distance(places[i], ferry.ToLocalPoint(riders[i].Position)), slips[i]);
                    }

                    return Vector3.Distance(ferry.Position, game[stop].Transform.Position) < 0.01f;
                },
                15);
        }
    }

    /// <summary>It stays open until he is through, so that nobody falls off the edge outside it.</summary>
    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.5f)]
    public void WhoRunsOffThePumpsFerryWhenItHasJustLeftGetsThroughTheGate(float late)
    {
        using var lake = TestGame.Load("the-lake");
        lake.Run(0.2);
        Transform ferry = lake["Pump Station/Platform"].Transform, hero = lake["Game/Players/Player 1/Character"].Transform;
        Shuttle way = lake.Get<Shuttle>("Pump Station/Platform");
        // Progress runs on past Seconds while the ferry rests, and past Seconds + Rest once it has
        // left again. He is put on board a second into the rest, so he has time to stand before it
        // leaves.
        lake.RunUntil(() => way.Progress > way.Seconds + 1f, 20);
        hero.Position = ferry.ToWorldPoint(new Vector3(0f, 0.2f, 0f));
        // W runs where the camera looks, so the camera gets a fixed direction, whatever view the
        // scene began with.
        lake.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation = Quaternion.Identity;
        // Only now, a tenth or half of a second after departure, does he start to run.
        lake.RunUntil(() => way.Progress > way.Seconds + way.Rest + late, 20);
        lake.Hold(1.5, KeyCode.W, KeyCode.LeftShift);
        lake.Run(0.5);
        // Measured in the station's own space: Y tells that he is still up on its level and didn't
        // fall, Z that he came far enough to be through the gate.
        Vector3 place = lake["Pump Station"].Transform.ToLocalPoint(hero.Position);
        Assert.True(place is { Y: > 4.9f, Z: > 4.4f }, $"He is at {place}.");
    }

    [Fact]
    public void EachStopIsToldWhenTheFerryIsThere()
    {
        waypointPlatform ferry = game.Get<waypointPlatform>("Ferry");
        List<Vector3> told = [];
        ferry.useEventOnWaypointReached = true;
        // Stops are counted from 1 here: 2 is expected at B and 4 at D, so A is 1 and C is 3.
        foreach (int stop in (int[])[2, 4])
        {
            platformRoute.eventOnWaypointInfo info = new() { waypointToReach = stop };
            // The position is taken inside the event, at the moment it is raised. An event that
            // came early or late would record a place more than 5 cm from the marker.
            info.eventOnWaypoint.Add(() => told.Add(ferry.Transform.Position));
            ferry.eventOnWaypointReachedList.Add(info);
        }

        game.RunUntil(() => told.Count == 2, 30);
        Assert.Equal(0f, Vector3.Distance(told[0], game["B"].Transform.Position), 0.05f);
        Assert.Equal(0f, Vector3.Distance(told[1], game["D"].Transform.Position), 0.05f);
    }

    /// <summary>Over an abyss nothing stops it but the end of the world. It doesn't fall again and again.</summary>
    [Fact]
    public void ATrapThatFellOutOfTheWorldIsBackInItsPlace()
    {
        // The trigger box lies right under the trap. It is 0.3 high around Y 0.4, so it spans 0.25
        // to 0.55 and the falling trap has to pass through it.
        SceneObject trap = game["Trap"], depth = game.Scene.Create("Depth", new Vector3(2f, 0.4f, -4f));
        Vector3 place = trap.Transform.Position;
        depth.Add<BoxCollider>(box => (box.IsTrigger, box.Size) = (true, new Vector3(6f, 0.3f, 6f)));
        depth.Add<wayBack>();
        game.Run(0.2);
        player.Transform.Position = place + (Vector3.UnitY * 0.2f);
        game.RunUntil(() => trap.Transform.Position.Y < 1f, 4);
        // He leaves once the trap is on its way down, so that his weight can't set it off a second
        // time. Z -10 is also outside the box, which ends at Z -7.
        player.Transform.Position = new Vector3(0f, 0f, -10f);
        game.Run(2);
        Assert.Equal(place, trap.Transform.Position, static (a, b) => Vector3.Distance(a, b) < 0.001f);
        // Being in place isn't enough: a body that is not kinematic would start to fall again
        // after this moment.
        Assert.True(trap.Get<Rigidbody>()!.IsKinematic);
    }

    /// <summary>He finds himself elsewhere at once: the picture closes for a moment, and words say why.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoFallsOutOfTheWorldIsToldSo(bool drives)
    {
        using TestGame game = TestGame.Load(drives ? "gravity-car" : "teleport");
        playerController player = game.Get<playerController>("Game/Players/Player 1/Character");
        SceneObject depth = game.Scene.Create("Depth", new Vector3(0f, -20f, 0f));
        depth.Add<BoxCollider>(static box => (box.IsTrigger, box.Size) = (true, new Vector3(200f, 6f, 200f)));
        depth.Add<wayBack>();
        game.Run(3);
        // The one whose fall is watched: the player himself, or the car when he sits in it, since
        // then the car is what has to be brought back.
        Transform fallen = player.Transform;
        if (drives)
        {
            vehicleHUDManager car = game.Get<vehicleHUDManager>("Car");
            car.IKDrivingManager!.setDriverExternally(player.Object);
            fallen = car.Transform;
            game.Run(1);
        }

        // Makes sure that the later check means something: a picture that was already closed would
        // pass it without any fall.
        Assert.False(player.playerInput!.pauseManager!.fadeScreenActive);
        // The box is 6 high around Y -20 and reaches from -23 to -17, so Y -19 is inside it at
        // once, and X 60 is well within its half width of 100. Coming above -5 can then only mean
        // that he was sent back.
        fallen.Position = new Vector3(60f, -19f, 0f);
        game.RunUntil(() => fallen.Position.Y > -5f, atMost: 2);
        Assert.True(player.playerInput.pauseManager.fadeScreenActive);
        Assert.Single(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "wrong");
    }

    /// <summary>A slip in a height: players fall again and again, guards die at once.</summary>
    [Theory]
    [InlineData("""{ "template": "game", "inside": { "Players/Player": { "position": [0, -3, 0] } } }""")]
    [InlineData("""{ "template": "game" }, { "template": "guard", "position": [5, -3, 5] }""")]
    public void WhoBeginsBelowTheFloorIsNamedInTheLog(string people)
    {
        // The text of a case is put in behind the floor as it stands, so it may hold several
        // objects, as the second case does with the game and a guard. Both begin at Y -3, below a
        // floor that is only 0.2 thick.
        using var game = TestGame.FromObjects($$"""{ "name": "Floor", "solid": { "size": [50, 0.2, 50] } }, {{people}}""");
        game.ExpectError("no ground below", () => game.Run(8));
    }

    /// <summary>He must find himself first, as after a death.</summary>
    [Fact]
    public void WhoFallsOutOfAFightIsLeftInPeaceAtFirst()
    {
        using TestGame game = TestGame.Load("armed-guard");
        SceneObject player = game["Game/Players/Player 1/Character"];
        SceneObject depth = game.Scene.Create("Depth", new Vector3(0f, -20f, 0f));
        depth.Add<BoxCollider>(static box => (box.IsTrigger, box.Size) = (true, new Vector3(200f, 6f, 200f)));
        depth.Add<wayBack>();
        game.Run(1);
        findObjectivesSystem guard = game.Get<findObjectivesSystem>("Guard");
        guard.Transform.SetPose(new Vector3(0f, 0.1f, -8f), Rotation.Look(-Vector3.UnitZ));
        guard.checkObject(player);
        health life = player.Get<health>()!;
        float unhurt = life.healthAmount;
        // The fight has to be real first: without a hit before the fall, unharmed health
        // afterwards would prove nothing.
        game.RunUntil(() => life.healthAmount < unhurt, atMost: 10, what: "the first hit");
        player.Transform.Position = new Vector3(60f, -19f, 0f);
        game.RunUntil(() => player.Transform.Position.Y > -5f, atMost: 2);
        game.Run(0.5);
        // Read half a second after his return, so a loss within that time isn't counted. From then
        // on health may rise but not sink for 3 s.
        float strength = life.healthAmount;
        game.Run(3);
        Assert.True(life.healthAmount >= strength);
    }

    /// <summary>Back over the markers that it passed, however often it is sent.</summary>
    [Fact]
    public void APlatformThatIsSentBackKeepsToItsRoute()
    {
        // The route is an L of 10 m and 10 m, which takes 4 s at speed 5. A is the corner at zero,
        // and B is the bend.
        using var room = TestGame.FromText("""
            {
              "objects": [
                { "name": "A", "position": [0, 0, 0] }, { "name": "B", "position": [10, 0, 0] }, { "name": "C", "position": [10, 0, 10] },
                { "name": "Sledge", "solid": {}, "waypointPlatform": { "wayPoints": ["A", "B", "C"], "movementSpeed": 5, "useJustToMovePlatform": true } },
              ],
            }
            """);
        waypointPlatform sledge = room.Get<waypointPlatform>("Sledge");
        room.Run(0.1);
        // A pass with seconds above 0 is cut short by the next press, and its goal isn't checked.
        // A pass with 0 gets 8 s, twice what the whole route takes, and must end at its goal: the
        // fourth press at A, the fifth at C. The first press gets 3.2 s, at most 16 of the 20 m,
        // so the second one catches the sledge under way.
        foreach ((double seconds, Vector3 goal) in ((double, Vector3)[])[(3.2, Vector3.Zero),
            (1, new Vector3(10f, 0f, 10f)), (3, Vector3.Zero), (0, Vector3.Zero), (0, new Vector3(10f, 0f, 10f))])
        {
            sledge.activetMovementByButton();
            double until = room.Scene.Time.Now + (seconds > 0 ? seconds : 8);
            while (room.Scene.Time.Now < until)
            {
                room.Frames(1);
                Vector3 place = sledge.Transform.Position;
                // On the route either Z is 0 or X is 10. A sledge that cut the corner between C
                // and A would pass near (5, 0, 5), where neither holds. The check runs after
                // single frames, so a short cut can't slip through between two looks.
                Assert.True(place.Z < 0.01f || place.X > 9.99f, $"beside its route: {place}");
            }

            Assert.True(seconds > 0 || Vector3.Distance(sledge.Transform.Position, goal) < 0.01f);
        }
    }

    /// <summary>One that goes by itself only sets out again.</summary>
    [Fact]
    public void AButtonLetsAFerrySkipNoStop()
    {
        waypointPlatform ferry = game.Get<waypointPlatform>("Ferry");
        game.RunUntil(() => ferry.currentWaypoint == game["B"].Transform);
        ferry.activetMovementByButton();
        // No frame runs between the press and this look, so only the press itself could have moved
        // the goal on.
        Assert.Same(game["B"].Transform, ferry.currentWaypoint);
    }

    /// <summary>And not who came before him.</summary>
    [Fact]
    public void WhoPressesTheKeyOnAPadGoes()
    {
        using TestGame two = Party.OfTwo("platforms", new(-2.3f, 0.2f, -9f), new(-1.7f, 0.2f, -9f));
        Transform first = two["Game/Players/Player 1/Character"].Transform, second = two["Game/Players/Player 2/Character"].Transform;
        // The copy with the key takes the place of the ordinary pad. The old one's position must
        // be read before it is destroyed, and it has to go, or it would send the players without
        // any key.
        SceneObject pad = two.Scene.Copy(two.Scene.Templates.Find("key-pad")!, two["Pad"].Transform.Position, Quaternion.Identity);
        pad.Get<teleportationPlatform>()!.platformToMove = two["Twin"].Transform;
        two["Pad"].Destroy();
        Vector3 twin = two["Twin"].Transform.Position;
        // The two step on one after the other, 0.6 m apart, so that the pad holds an earlier and a
        // later guest when a key is pressed.
        first.Position = new Vector3(-2.3f, 0.13f, -5f);
        two.Run(0.3);
        second.Position = new Vector3(-1.7f, 0.13f, -5f);
        two.Run(0.3);
        Assert.True(two["Game/Players/Player 1/HUD/Use Prompt"].IsActive);
        // The second player presses on his gamepad, and the first must stay at X -2.3. Then E
        // sends the first. His tolerance is 1 m instead of 0.3, as the second already stands on
        // the twin.
        two.Tap(InputState.GamepadButton(1, 3));
        two.Run(0.3);
        Assert.InRange(Vector3.Distance(second.Position, twin), 0f, 0.3f);
        Assert.Equal(-2.3f, first.Position.X, 0.1f);
        two.Tap(KeyCode.E);
        two.Run(0.3);
        Assert.InRange(Vector3.Distance(first.Position, twin), 0f, 1f);
    }

    /// <summary>Somebody who lies on it is one thing, not a dozen limbs.</summary>
    [Fact]
    public void APadSendsAFallenBodyInOnePiece()
    {
        ragdollActivator body = player.Get<ragdollActivator>()!;
        game.Run(0.3);
        // He starts 2 m short of the pad. The push makes him fall, and the speed given to all
        // limbs then carries the body along Z onto the pad while it lies.
        player.Transform.Position = new Vector3(-2f, 0.6f, -7f);
        game.Frames(2);
        body.pushCharacter(new Vector3(0f, 0f, 3f));
        game.Frames(2);
        foreach (Rigidbody limb in body.getBodyRigidbodyList())
        {
            limb.Velocity = new Vector3(0f, 1f, 4f);
        }

        Vector3 twin = game["Twin"].Transform.Position;
        float widest = 0f;
        for (int i = 0; i < 60; i++)
        {
            // The greatest distance over all 60 frames counts, not the last one: limbs left behind
            // on the first pad for even a single frame would show up as the distance between the
            // two pads.
            game.Frames(1);
            widest = MathF.Max(
                widest, body.getBodyRigidbodyList().Max(limb => Vector3.Distance(limb.Transform.Position, body.getRootMotion()!.Position)));
        }

        Assert.True(widest < 1.5f, $"A limb lies {widest} m away.");
        Assert.InRange(Vector3.Distance(body.getRootMotion()!.Position, twin), 0f, 2f);
        // Getting up matters as well: the player's own position must have come along with the
        // limbs, or he would rise back at the first pad.
        game.RunUntil(() => !player.isDown, 10);
        Assert.InRange(Vector3.Distance(player.Transform.Position, twin), 0f, 2f);
    }

    /// <summary>Still upright when it arrives, it would writhe with its legs in the ground.</summary>
    [Theory]
    [InlineData(0.5f)]
    [InlineData(3f)]
    public void WhoFallsOntoAPadComesToRestOnItsTwin(float height)
    {
        game.Run(0.3);
        player.Transform.Position = game["Pad"].Transform.Position + new Vector3(0.2f, height, 0.1f);
        ragdollActivator body = player.Get<ragdollActivator>()!;
        body.pushCharacter(new Vector3(0f, 0f, 0.1f));
        // Long enough to fall, be sent and settle. The hips are then compared with themselves 0.3
        // s later: more than 3 cm would mean that the body still moves.
        game.Run(2.6);
        Vector3 hips = body.getRootMotion()!.Position;
        Assert.InRange(Vector3.Distance(hips, game["Twin"].Transform.Position), 0f, 2f);
        game.Run(0.3);
        Assert.InRange(Vector3.Distance(hips, body.getRootMotion()!.Position), 0f, 0.03f);
    }

    /// <summary>Between lying and standing he touches nothing for a moment, which is no step off the pad.</summary>
    [Fact]
    public void WhoGetsUpOnAPadStaysThere()
    {
        Transform twin = game["Twin"].Transform;
        // The twin is twice as wide, so that a lying body stays on it and has no reason to have
        // left it.
        twin.LocalScale = new Vector3(2f, 1f, 2f);
        game.Run(0.3);
        // Called on the pad that receives him: he arrives on the twin.
        twin.Get<teleportationPlatform>()!.sendObject(player.Object);
        player.Get<ragdollActivator>()!.pushCharacter(new Vector3(0f, 0f, 0.1f));
        game.Run(1);
        game.RunUntil(() => !player.isDown, 10);
        game.Run(1);
        Assert.InRange(Vector3.Distance(player.Transform.Position, twin.Position), 0f, 2f);
        // Steps off and on again, which must send him to the other pad. So the twin didn't merely
        // stop working while he lay there. He goes 4 m away because the pad is wider here.
        player.Transform.Position = twin.Position + new Vector3(0f, 0.3f, -4f);
        game.Run(0.5);
        player.Transform.Position = twin.Position + new Vector3(0f, 0.3f, 0f);
        game.Run(0.5);
        Assert.InRange(Vector3.Distance(player.Transform.Position, game["Pad"].Transform.Position), 0f, 2f);
    }

    [Theory]
    [InlineData(10f, 2.5f)]
    [InlineData(2f, 10.8f)]
    public void APlatformReachesItsSpeedOnShortWays(float speed, float atMost)
    {
        // The way is 20 m. At speed 10 that is 2 s, with 0.5 s to spare for setting out and
        // braking; at speed 2 it is 10 s, with 0.8 s to spare.
        using var room = TestGame.FromText($$"""
            {
              "objects": [
                { "name": "A", "position": [20, 0, 0] },
                { "name": "Sledge", "solid": {}, "waypointPlatform": { "wayPoints": ["A"], "movementSpeed": {{speed}} } },
              ],
            }
            """);
        room.RunUntil(() => room["Sledge"].Transform.Position.X > 19.99f, atMost);
    }

    [Fact]
    public void SomethingCanSwingAndTurnAtOnce()
    {
        // Both components work on one Transform, and neither may undo what the other wrote. The
        // delay of 9 s keeps a second turn out of the 3.14 s, so the angle is 90. The height is
        // then -1, half of moveAmount below zero.
        using var room = TestGame.FromText("""
            {
              "objects": [{
                "name": "Ring", "solid": {}, "moveObject": { "speed": 1, "moveAmount": 2 },
                "rotatingPlatform": { "rotationAmount": 90, "rotationSpeed": 1, "rotationDelay": 9, "rotationAxis": [0, 1, 0] },
              }],
            }
            """);
        room.Run(3.14);
        Assert.Equal(-1f, room["Ring"].Transform.Position.Y, 0.01f);
        Assert.Equal(90f, room["Ring"].Transform.EulerAngles.Y, 0.1f);
    }

    /// <summary>At its full speed, which it had in the saved game, too: nothing slides towards its edge.</summary>
    [Theory]
    [InlineData("crate", """ "Shuttle": { "way": [0, 0, 12], "seconds": 5, "rest": 1 }, "savedShuttle": {} """)]
    [InlineData("car", """ "Shuttle": { "way": [0, 0, 12], "seconds": 5, "rest": 1 }, "savedShuttle": {} """)]
    [InlineData("crate", """ "moveObject": { "speed": 1, "moveAmount": 8, "direction": [0, 0, 1] } """)]
    public void WhatLiesOnAFerryGoesOnWithIt(string load, string motion)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "name": "Ferry", "position": [-8, 0.3, 0], "solid": { "size": [6, 0.4, 8] }, {{motion}} },
            { "template": "{{load}}", "name": "Load", "position": [-8, 0.6, {{(motion.Contains("Shuttle", StringComparison.Ordinal) ? 0 : 4)}}] }
            """);
        // At 3.5 s a shuttle that needs 5 s is under way. Two rounds of half a second bring it to
        // 4.5 s, still before its rest, so each load happens in motion. The second round starts
        // from a loaded game and would show a slip that adds up.
        game.Run(3.5);
        Vector3 place = Place();
        for (int round = 0; round < 2; round++)
        {
            game.SaveAndLoad();
            game.Run(0.5);
            Assert.InRange(Vector3.Distance(place, Place()), 0f, 0.2f);
        }

        // Looks both up by name at each call, so that after a load it measures the objects which
        // the scene then holds. The difference leaves out the ferry's own travel.
        Vector3 Place() => game["Load"].Transform.Position - game["Ferry"].Transform.Position;
    }

    [Fact]
    public void WhoIsSavedOnAFerryLoadsOnIt()
    {
        using var room = TestGame.Load("training-ground");
        room.Run(0.5);
        Transform rider = room["Game/Players/Player 1/Character"].Transform;
        float start = room["Ferry"].Transform.Position.Y;
        rider.Position = room["Ferry"].Transform.Position + new Vector3(0f, 0.2f, 0f);
        // Saves well above the start, so that a ferry put back to its beginning can be told from
        // one that goes on.
        room.RunUntil(() => room["Ferry"].Transform.Position.Y > start + 1.2f, 20);
        saveGameSystem menu = room.Get<saveGameSystem>("Game/Players/Player 1");
        menu.saveGameCheckpoint(null, 1, 7, overwriteThisCheckpoint: true);
        menu.reloadLastCheckpoint();
        room.Run(0.5);
        Assert.Equal(room["Ferry"].Transform.Position.Y + 0.15f, room["Game/Players/Player 1/Character"].Transform.Position.Y, 0.05f);
        // Without this, rider and ferry could both be back at the bottom, and the check of their
        // distance alone would pass.
        Assert.True(room["Ferry"].Transform.Position.Y > start + 1f);
    }

    [Fact]
    public void ALoadedPlatformGoesOnFromWhereItWas()
    {
        waypointPlatform ferry = game.Get<waypointPlatform>("Ferry");
        game.RunUntil(() => Vector3.Distance(ferry.Transform.Position, game["C"].Transform.Position) < 3f, 20);
        // Carries the ferry's state by hand from one game to another that was loaded afresh. The
        // first game isn't run any more, so its ferry stands still as the measure. C and then D
        // must follow, which shows that the direction was kept and not just the place.
        var kept = new savedValues();
        ((ISavedProgress)ferry).write(kept);
        using var loaded = TestGame.Load("platforms");
        waypointPlatform same = loaded.Get<waypointPlatform>("Ferry");
        ((ISavedProgress)same).GoOn(kept);
        loaded.Run(0.1);
        Assert.Equal(0f, Vector3.Distance(ferry.Transform.Position, same.Transform.Position), 0.5f);
        loaded.RunUntil(() => Vector3.Distance(same.Transform.Position, loaded["C"].Transform.Position) < 0.01f, 5);
        loaded.RunUntil(() => Vector3.Distance(same.Transform.Position, loaded["D"].Transform.Position) < 0.01f, 10);
    }

    /// <summary>Off it and on again, and it takes him back.</summary>
    [Fact]
    public void APlatformThatGoesOnceWaitsAtItsEndForTheNextWhoStepsOn()
    {
        waypointPlatform ferry = game.Get<waypointPlatform>("Ferry");
        (ferry.stopIfPlayerOutSide, ferry.repeatWaypoints) = (true, false);
        // Nobody is on board, so it must not have left A after 3 s.
        game.Run(3);
        Assert.Equal(0f, Vector3.Distance(ferry.Transform.Position, game["A"].Transform.Position), 0.01f);
        foreach (string end in (string[])["D", "A"])
        {
            player.Transform.Position = ferry.Transform.Position + new Vector3(-0.6f, 0.16f, 0.4f);
            game.RunUntil(() => Vector3.Distance(ferry.Transform.Position, game[end].Transform.Position) < 0.01f, 30);
            // He stays on board for these 4 s. To be carried back he has to step off and on again;
            // merely standing there must not start the next way.
            game.Run(4);
            Assert.Equal(0f, Vector3.Distance(ferry.Transform.Position, game[end].Transform.Position), 0.01f);
            player.Transform.Position = new Vector3(0f, 0f, -12f);
            game.Run(0.5);
        }
    }

    /// <summary>It has markers below itself, as one would first put them.</summary>
    [Fact]
    public void AnEventWakesAPlatformThatReachesItsOwnMarkers()
    {
        using TestGame sleeping = TestGame.FromObjects("""
            {
              "name": "Raft", "solid": { "size": [2, 0.3, 2] },
              "waypointPlatform": { "plataformActive": false, "wayPoints": ["There"], "movementSpeed": 4 },
              "children": [{ "name": "There", "position": [5, 0, 0] }],
            }
            """);
        // The marker is a child and moves along with the raft. If the raft followed it live, it
        // would stay 5 m ahead, and in the 4 s at speed 4 the raft could get 16 m away instead of
        // stopping at 5.
        sleeping.Run(1);
        Assert.Equal(0f, sleeping["Raft"].Transform.Position.X);
        sleeping.Get<waypointPlatform>("Raft").setPlatformActiveState(true);
        sleeping.Run(4);
        Assert.Equal(5f, sleeping["Raft"].Transform.Position.X, 0.01f);
    }

    [Fact]
    public void APlatformThatHasArrivedStaysThereInALoadedGame()
    {
        waypointPlatform ferry = game.Get<waypointPlatform>("Ferry");
        ferry.repeatWaypoints = false;
        Vector3 end = game["D"].Transform.Position;
        game.RunUntil(() => Vector3.Distance(ferry.Transform.Position, end) < 0.01f, 30);
        game.Run(0.5);
        var kept = new savedValues();
        ((ISavedProgress)ferry).write(kept);
        using var loaded = TestGame.Load("platforms");
        // Here repeatWaypoints isn't switched off by hand as it was on the first ferry. That it
        // has arrived and stays must come out of the saved values, or it would leave D within the
        // 4 s.
        waypointPlatform same = loaded.Get<waypointPlatform>("Ferry");
        ((ISavedProgress)same).GoOn(kept);
        loaded.Run(4);
        Assert.Equal(0f, Vector3.Distance(same.Transform.Position, end), 0.01f);
    }

    [Fact]
    public void WhoeverStepsOnAPadArrivesOnItsTwinAndStaysThere()
    {
        player.Transform.Position = new Vector3(-2f, 0.13f, -5f);
        game.Run(0.3);
        Vector3 twin = game["Twin"].Transform.Position;
        Assert.Equal(0f, Vector3.Distance(player.Transform.Position, twin), 0.2f);
        // The twin is a pad too. He is standing on it, and without having stepped off he must not
        // be sent back.
        game.Run(2);
        Assert.Equal(0f, Vector3.Distance(player.Transform.Position, twin), 0.2f);

        // He steps off and on again, and is back.
        player.Transform.Position = twin + new Vector3(0f, 0f, -2f);
        game.Run(0.5);
        player.Transform.Position = twin + new Vector3(0f, 0.13f, 0f);
        game.Run(0.3);
        Assert.Equal(0f, Vector3.Distance(player.Transform.Position, game["Pad"].Transform.Position), 0.2f);
    }

    [Fact]
    public void ATrapDropsAndComesBackLevel()
    {
        Transform trap = game["Trap"].Transform;
        // Off the middle by 0.5 and 0.3, so that his weight may tilt the trap as it falls. That is
        // why the turn is checked after its return, too.
        player.Transform.Position = new Vector3(2.5f, 2.16f, -4.3f);
        game.Run(0.4);
        // It holds for a moment: 0.4 s after he stepped on, it hasn't moved yet.
        Assert.Equal(2f, trap.Position.Y, 0.001f);
        game.RunUntil(() => trap.Position.Y < 0.6f, 3);
        player.Transform.Position = new Vector3(0f, 0f, -12f);
        game.RunUntil(() => trap.Position == new Vector3(2f, 2f, -4f), 8);
        Assert.Equal(0f, Rotation.Angle(Quaternion.Identity, trap.Rotation), 0.01f);
        game.Run(1);
        Assert.Equal(2f, trap.Position.Y, 0.001f);
    }

    [Fact]
    public void AWheelTurnsByQuartersAndRests()
    {
        Transform wheel = game["Wheel"].Transform;
        player.Transform.Position = new Vector3(6.8f, 0.31f, -3f);
        game.Run(0.3);
        // The camera's turn as seen from the wheel. If the view is carried round with the rider,
        // this stays the same while both turn.
        Quaternion view = wheel.Rotation.Inverse() * player.playerCameraTransform!.Rotation;
        game.Run(1.74);
        // A round lasts 0.9 + 2.1 = 3 s, the wheel's beat. The first look comes at 2.04 s, just
        // after a quarter is done, and the second at 2.94 s, still in the rest. So the angles are
        // 90, 180 and 270, twice each.
        for (int i = 1; i <= 3; i++)
        {
            Assert.Equal(90f * i, wheel.EulerAngles.Y, 0.1f);
            game.Run(0.9);
            Assert.Equal(90f * i, wheel.EulerAngles.Y, 0.1f);
            game.Run(2.1);
        }

        // He began 0.8 m from the axis and must still be there, neither thrown outwards nor drawn
        // in. Heights are left out.
        Assert.Equal(0.8f, Vector3.Distance(player.Transform.Position with { Y = 0f }, wheel.Position with { Y = 0f }), 0.02f);
        Assert.Equal(0f, Rotation.Angle(view, wheel.Rotation.Inverse() * player.playerCameraTransform!.Rotation), 1f);
    }

    [Fact]
    public void APlankLetsPeopleUpAndDown()
    {
        player.Transform.Position = new Vector3(10f, 0f, -3f);
        game.Run(0.5);
        player.inputJump();
        // The second jump is timed from the moment he leaves the ground, 0.24 s later in the air.
        // Then he has to be above 2.1 before the landing is awaited, so that a landing back on the
        // floor isn't taken for one on the plank.
        game.RunUntil(() => !player.playerOnGround);
        game.Run(0.24);
        player.inputJump();
        game.RunUntil(() => player.Transform.Position.Y > 2.1f, 2);
        game.RunUntil(() => player.playerOnGround, 2);
        game.Run(0.5);
        Assert.Equal(2.1f, player.Transform.Position.Y, 0.03f);
        // Holding S lets him down through the plank, and he must land on the floor itself, not
        // just start to fall.
        game.Hold(0.3, KeyCode.S);
        game.RunUntil(() => player.playerOnGround && player.Transform.Position.Y < 0.05f, 3);
    }

    /// <summary>They meet again after each way, however often they part.</summary>
    [Fact]
    public void AMirroredPlatformGoesTheOtherWayAndComesBackWithItsRider()
    {
        using var room = TestGame.Load("mirrored-platforms");
        Transform left = room["Left"].Transform, right = room["Right"].Transform, rider = room.Scene.Find<playerController>()!.Transform;
        rider.Position = new Vector3(3f, 0.36f, 1f);
        room.Run(0.5);
        float farthest = 0f;
        // Looks after each single frame, as the two could drift apart on the way and still meet at
        // the ends. The sides mirror each other at X 0, and the rider keeps 0.4 beside the middle
        // of the right one.
        for (int i = 0; i < 1500; i++)
        {
            room.Frames(1);
            farthest = MathF.Max(farthest, right.Position.X);
            Assert.Equal(-left.Position.X, right.Position.X, 0.1f);
            Assert.Equal(right.Position.X + 0.4f, rider.Position.X, 0.1f);
        }

        Assert.Equal(7.6f, farthest, 0.05f);
    }

    [Fact]
    public void PlanetsGoRoundTheirSunAtTheirDistance()
    {
        using var room = TestGame.Load("mirrored-platforms");
        Transform sun = room["Orrery/Sun Lamp"].Transform,
            near = room["Orrery/Planet"].Transform, far = room["Orrery/Far planet"].Transform;
        room.Run(3);
        // Both places fit a sun at (0, 3, 12): the near planet is 3 m away along Z, the far one 6
        // m along X. Nine seconds later only the distances are checked, wherever on their circles
        // they are.
        Assert.Equal(new Vector3(0f, 3f, 9f), near.Position, static (a, b) => Vector3.Distance(a, b) < 0.1f);
        Assert.Equal(new Vector3(6f, 3f, 12f), far.Position, static (a, b) => Vector3.Distance(a, b) < 0.2f);
        room.Run(9);
        Assert.Equal(3f, Vector3.Distance(near.Position, sun.Position), 0.01f);
        Assert.Equal(6f, Vector3.Distance(far.Position, sun.Position), 0.01f);
    }

    /// <summary>It sets out and brakes as hard as it can, and then stops for good: nothing slides off or falls through.</summary>
    [Theory]
    [InlineData(6f)]
    [InlineData(15f)]
    public void WhatLiesOnAFastPlatformKeepsItsPlace(float speed)
    {
        using TestGame way = TestGame.FromObjects($$"""
            { "name": "Here", "position": [0, 9.85, 20] }, { "name": "There", "position": [0, 9.85, -10] },
            {
              "template": "way-platform", "name": "Ferry", "position": [0, 9.85, 20], "BoxCollider": { "size": [12, 2, 14] },
              "waypointPlatform": { "movementSpeed": {{speed}}, "wayPoints": ["Here", "There"] },
              "inside": { "Deck": { "solid": { "size": [12, 0.3, 14] } } }
            },
            { "template": "crate", "name": "Crate", "position": [0, 10.45, 20] },
            """);
        Transform deck = way["Ferry"].Transform, crate = way["Crate"].Transform;
        way.Run(1);
        // Read in the deck's space after a second for settling, so the 30 m of travel don't count,
        // only what the crate slides or sinks.
        Vector3 place = deck.ToLocalPoint(crate.Position);
        way.RunUntil(() => deck.Position.Z < -9.9f, 15);
        way.Run(2);
        // Stops it from outside, 2 s after it came to its far end. The second that follows gives
        // the crate time to slide or to fall through before the one comparison.
        way.Get<waypointPlatform>("Ferry").disablePlatform();
        way.Run(1);
        Assert.Equal(0f, Vector3.Distance(place, deck.ToLocalPoint(crate.Position)), 0.02f);
    }
}
