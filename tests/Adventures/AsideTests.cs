using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What the chapters hold beside their main way: each time something new to do, which opens a second way.</summary>
[Trait("Length", "Long")]
public sealed class AsideTests : IDisposable
{
    private const string Hero = "Game/Players/Player 1/Character";

    private TestGame game = null!;
    private Adventurer player = null!;

    public void Dispose() => game.Dispose();

    /// <summary>The picture that Ada wants earns a jetpack, and the race goes once round the tarn.</summary>
    [Fact]
    public void APictureEarnsAJetpack()
    {
        Begin("training-ground", new(9f, 0f, -25.4f));
        player.Pass(3);
        player.Tap(KeyCode.K);
        player.LookAt(new(15f, 17f, 34.6f), 2);
        player.Tap(KeyCode.R);
        player.Pass(0.5);
        player.GoTo(new(11.2f, 0f, -25.4f), near: 0.5f);
        player.Pass(3);
        player.Tap(KeyCode.Space);
        player.Device.Press(KeyCode.Space);
        player.Pass(2);
        player.Stand();
        Assert.True(player.Place.Y > 5f, $"no jetpack lifts the player at {player.Place}");
    }

    [Fact]
    public void AdaAnswersToHerPicture()
    {
        Begin("training-ground", new(0f, 1.6f, -38f));
        player.Pass(9);
        player.Tap(KeyCode.K);

        // The phone is before him, his own view behind him.
        Transform phone = game["Game/Players/Player 1/HUD/Smartphone/Phone Eye"].Transform,
            view = player.Body.getPlayerCameraManager()!.getCameraTransform()!;
        player.LookAt(game["Ada"].Transform.Position, 1);
        for (int look = 0; look < 60; look++)
        {
            player.LookAt(game["Ada"].Transform.Position + (Vector3.UnitY * 1.2f) + view.Position - phone.Position, 0.03);
        }

        interactionObjectMessage answer = game.Get<interactionObjectMessage>("Ada's answer");
        Assert.False(answer.usingDevice);
        player.Tap(KeyCode.R);
        Assert.True(answer.usingDevice, $"the phone at {phone.Position} looks {phone.Forward}");
    }

    [Fact]
    public void TheRaceRoundTheTarnCanBeWonOnFoot()
    {
        Begin("training-ground", new(13.1f, 1.3f, -30.6f));
        player.Tap(KeyCode.E);

        // No plate throws whoever runs straight to the first flag over the water.
        double begun = player.Passed;
        player.GoStraightTo(game["Round the tarn/1"].Transform.Position, near: 2f);
        Assert.InRange(player.Passed - begun, 0, 6);
        foreach (Transform flag in game["Round the tarn"].Transform.Children.Where(
            static child => child.Object.Get<mapObjectInformation>() != null).ToList())
        {
            player.GoTo(flag.Position, near: 2f);
        }

        Assert.True(game["Winner's lights"].IsActive);
    }

    /// <summary>Her orders stand among the menus as soon as she comes along, and there is cover to send her to.</summary>
    [Theory]
    [InlineData("long-road", -4f, 24f, -344f)]
    [InlineData("homeward", 55f, 21f, -248f)]
    public void AdaHidesWhenTold(string chapter, float x, float y, float z)
    {
        Begin(chapter, new(x, y, z));
        player.Pass(2);
        friendListManager friends = game.Get<friendListManager>(Hero);
        player.Tap(KeyCode.Tab);
        player.Tap(KeyCode.PageUp);
        Assert.True(friends.menuOpened);
        friends.hideButton!.Click();
        game.Get<Button>("Game/Players/Player 1/HUD/Allies/Panel/Close").Click();
        Assert.False(friends.menuOpened);
        Vector3 cover = game.Get<AINavMesh>("Ada").currentTarget!.Position;
        Assert.Contains(cover, game.Get<AIHidePositionsManager>("Hiding places").hidePositionList.Select(static place => place.Position));
        game.RunUntil(() => Vector3.Distance(game["Ada"].Transform.Position, cover) < 1.5f, atMost: 25);
    }

    /// <summary>Before anybody sent him there.</summary>
    [Fact]
    public void WhoeverHasSeenTheNumberIsSentToTheGate()
    {
        Begin("long-road", new(57f, 7.6f, 111f));
        player.Pass(0.5);
        objectiveEventSystem mission = game.Get<objectiveEventSystem>("To the lake");
        Assert.All(mission.objectiveInfoList.Where(static step => step.Name is "Bridge" or "Number"),
            static step => Assert.True(step.subObjectiveComplete, step.Name));
        Assert.Contains(markRegister.Of(game.Scene).all, mark => mark.target == game["Gate terminal"]);
    }

    /// <summary>Also at the end of his round that is nearest to them.</summary>
    [Fact]
    public void TheSentryDoesNotHearShotsAtTheCampsTargets()
    {
        Begin("stolen-light", new(0.5f, 1.2f, -63.4f));
        player.Pass(2);
        Assert.True(player.HasWeapon);
        SceneObject sentry = game["Sentry"];
        sentry.Transform.Position = game["Ruin round/C"].Transform.Position;
        player.GoTo(new(2f, 1.2f, -59.5f), near: 0.5f);
        for (int shot = 0; shot < 3; shot++)
        {
            player.Shoot(game["shooting-target 1"].Transform.Position + Vector3.UnitY);
            player.Pass(4);
            Assert.True(sentry.Transform.Position.Z > -40f, "he comes to look");
        }
    }

    /// <summary>A crate on the plate holds the grille open. The sight behind it marks whom the player aims at, until he dies.</summary>
    [Fact]
    public void ACrateOpensTheVaultWhoseSightMarksGuards()
    {
        Begin("stolen-light", new(-1f, 1.2f, -57f));
        game["Sentry"].DestroyNow();
        player.GoTo(new(0.5f, 1.2f, -60f));
        player.Pass(1);
        Assert.True(player.HasWeapon);
        player.GoTo(new(1.6f, 2.4f, -36.4f), near: 0.5f);
        player.LookAt(new(1.6f, 2.6f, -35f), 1);
        player.Tap(KeyCode.G);
        player.Pass(2);
        player.GoTo(new(-5f, 2.4f, -37.4f));
        player.GoStraightTo(new(-6.2f, 2.4f, -36.4f));
        player.GoStraightTo(new(-6.2f, 2.4f, -35.4f));
        player.Tap(KeyCode.G);
        player.Pass(3);
        player.GoStraightTo(new(-6.2f, 2.4f, -37.4f));
        player.GoStraightTo(new(-9.85f, 2.4f, -37.4f));
        player.GoStraightTo(new(-9.2f, 2.4f, -35f));
        player.Pass(1);
        Assert.Null(game.Scene.FindPath("Vault/Marking sight"));
        player.Pass(1);
        Assert.True(player.HasWeapon);

        SceneObject guard = game["Yard guard 2"];
        player.Body.Transform.Position = new(16f, 0.7f, -12f);
        guard.Transform.Position = new(16f, 0.7f, -3f);
        player.Device.Press(KeyCode.Mouse1);
        for (int look = 0; look < 6; look++)
        {
            player.LookAt(guard.Transform.Position + (Vector3.UnitY * 1.2f), 0.4);
        }

        Assert.Contains(markRegister.Of(game.Scene).all, mark => mark.target == guard && mark.onScreen != null);
        guard.Get<health>()!.killCharacter();
        player.Pass(0.5);
        Assert.DoesNotContain(markRegister.Of(game.Scene).all, mark => mark.target == guard);
    }

    /// <summary>"Between the mines": they lie before whoever drives straight to the pumps, and beside whoever keeps to the buoys.</summary>
    [Fact]
    public void MinesLieInTheStraightWayToThePumpsButNotAlongTheBuoys()
    {
        game = TestGame.Load("the-lake");
        game.Run(0.1);
        Vector3 pumps = game["Fuse box"].Transform.Position;
        foreach (string start in (string[])["Hovercraft", "Second hovercraft",
            "Spare hovercraft/Landing", "Spare hovercraft/Wreck", "Looter"])
        {
            Assert.InRange(ToNextMine(game[start].Transform.Position, pumps), 0f, 3f);
        }

        foreach (int[] way in (int[][])[[1, 2, 3], [6, 7, 4, 5, 3]])
        {
            Vector3[] buoys = [.. way.Select(number => game[$"Country/Lake/Surface/Pump buoy {number}"].Transform.Position),
                game["Spare hovercraft/Pumps"].Transform.Position];
            Assert.All(buoys.Zip(buoys.Skip(1)), leg => Assert.True(ToNextMine(leg.First, leg.Second) > 6f));
        }

        // Nor is there another way round them all.
        float gate = heading(game["Country/Lake/Surface/Pump buoy 3"].Transform.Position);
        for (float turn = -180f; turn < 180f; turn += 2f)
        {
            Vector3 outside = pumps + (75f * Rotation.AngleAxis(turn, Vector3.UnitY).Rotate(Vector3.UnitZ));
            Assert.True(ToNextMine(outside, pumps) < 5.5f || MathF.Abs(Maths.AngleDifference(turn, gate)) < 30f, $"{turn}°");
        }

        float heading(Vector3 place) => MathF.Atan2(place.X - pumps.X, place.Z - pumps.Z) * Maths.RadiansToDegrees;
    }

    /// <summary>It is too wide for the way in, though the battery's mark lies straight behind.</summary>
    [Fact]
    public void NoHovercraftGetsIntoTheWreck()
    {
        Begin("the-lake", new(4.2f, 1.3f, -168f));
        player.Tap(KeyCode.E);
        game.RunUntil(() => player.Body.driving, atMost: 3);
        Transform craft = game["Hovercraft"].Transform;
        craft.SetPose(new(-89f, 1.5f, -65.7f), Rotation.Euler(0f, -30f, 0f));
        game.Hold(3, KeyCode.W);
        Assert.InRange(Vector3.Distance(craft.Position, game["Ship battery"].Transform.Position), 5f, 9f);
    }

    /// <summary>Not on the shore's slope either, where one comes up touching the ground.</summary>
    [Fact]
    public void NoMineExplodesByItself()
    {
        game = TestGame.Load("the-lake");
        game.Run(0.1);
        game.Get<objectiveEventSystem>("Below the water").addSubObjectiveComplete("Battery");
        Transform mines = game["Mines"].Transform;
        Vector3[] all = places();
        game.Run(10);
        Assert.Equal(all, places());

        Vector3[] places() => [.. mines.Children.Select(static mine => mine.Position with { Y = 0f })];
    }

    /// <summary>It asks for no password any more.</summary>
    [Fact]
    public void ThePumpsComputerTellsThatTheSluiceIsOpenWhoeverOpenedIt()
    {
        game = TestGame.Load("the-lake");
        game.Run(1);
        game.Get<objectiveEventSystem>("Below the water").addSubObjectiveComplete("Sluice");
        game.Run(0.1);
        Assert.Equal((false, true), (game["Pump computer/Screen/Locked"].IsActive, game["Pump computer/Screen/Open"].IsActive));
    }

    /// <summary>The visor from the wreck puts mines to sleep, and reads the name that the pumps' computer wants.</summary>
    [Fact]
    public void AVisorReadsThePasswordOfTheSluice()
    {
        Begin("the-lake", new(-92f, 0.7f, -53f));
        game["Looter"].DestroyNow();
        player.GoTo(new(-90.5f, 0.7f, -51.8f), near: 0.5f);
        player.Pass(3);
        game.Get<objectiveEventSystem>("Below the water").addSubObjectiveComplete("Battery");
        player.Body.Transform.Position = new(-79f, 0.6f, -52f);
        player.Pass(0.5);
        player.Tap(KeyCode.Mouse2);
        Scan(game["Mines/Mine"].Transform.Position);
        Assert.False(game["Mines/Mine/Touch"].IsActive);
        game.Get<health>("Mines/Mine").setDamage(50f, Vector3.UnitZ, game["Mines/Mine"].Transform.Position, null, null, false, false);
        Assert.False(game.Get<explosiveBarrel>("Mines/Mine").exploded, "a hull or a shot woke it");

        player.Body.Transform.Position = new(-108f, 1.2f, 34.6f);
        player.Pass(0.5);
        Scan(game["Angler's boat/Bench"].Transform.Position);
        string name = game.Get<Text>("Game/Players/Player 1/HUD/Scan Visor/Display/Report/Name").Value.ToLowerInvariant();
        player.LookAt(new(-120f, 30f, 60f), 1);
        player.Tap(KeyCode.Mouse2);

        game.Get<objectiveEventSystem>("Below the water").addSubObjectiveComplete("Power");
        player.Body.Transform.Position = new(93.5f, 2f, 10f);
        player.Pass(1);
        player.Tap(KeyCode.E);
        player.Pass(2);
        foreach (string key in name.Select(static letter => $"{letter}").Append("return"))
        {
            player.Device.Choose(game[$"Pump computer/Screen/Locked/Keys/{key}"]);
        }

        game.RunUntil(() => game["Way down"].IsActive && !game["Last look"].IsActive, atMost: 18);
        Assert.False(player.Body.usingDevice);
    }

    /// <summary>Whoever was on an island comes back by the map.</summary>
    [Fact]
    public void StationsOnTheLakeSaveTheWayBack()
    {
        Begin("the-lake", new(-112f, 2.7f, 47.6f));
        player.GoStraightTo(new(-112f, 2.6f, 49.6f));
        player.Tap(KeyCode.M);
        player.Pass(1);
        player.Device.Click("Game/Players/Player 1/HUD/Map View/Window/Icons/Landing station");
        player.Device.Click("Game/Players/Player 1/HUD/Map View/Menu/Panel/Side/Chosen/Travel");
        player.Pass(1);
        Assert.InRange(Vector3.Distance(player.Place, game["Landing station"].Transform.Position), 0f, 4f);
        player.GoTo(game["Bo"].Transform.Position, near: 2f);
    }

    [Fact]
    public void TheHallOfTheStationCanBeHacked()
    {
        Begin("old-station", new(2.9f, 0f, 13.6f));
        player.Tap(KeyCode.E);
        player.Pass(1.5);
        player.Device.Choose(game["Hall terminal/Screen/Hack"]);
        player.Pass(1.2);
        List<RawImage> arrows = [];
        game["Hall terminal/Hack Panel/Content/Screen/Window"].GetInChildren(arrows);
        foreach (RawImage arrow in arrows.ToList())
        {
            player.Device.Tap(arrow.Texture!.Name switch
            {
                "arrow-left" => KeyCode.LeftArrow,
                "arrow-right" => KeyCode.RightArrow,
                "arrow-up" => KeyCode.UpArrow,
                _ => KeyCode.DownArrow,
            });
        }

        player.Pass(6);
        player.GoTo(new(0f, 0f, 17f));
    }

    /// <summary>Through the cube and round the corner: blue light opens the case with the shield.</summary>
    [Fact]
    public void BlueLightOpensTheCaseWithTheShield()
    {
        Begin("old-station", new(0f, 0f, 60f));
        player.GoStraightTo(new(0f, 0f, 63.4f), near: 0.2f);
        player.LookAt(game["Cube/Cube"].Transform.Position, 3);
        player.GoStraightTo(new(1.6f, 0f, 64.8f));
        player.GoStraightTo(new(5.2f, 0f, 64.8f));
        player.GoStraightTo(new(5.2f, 0f, 60.6f), near: 0.15f);
        player.LookAt(game["Blue eye/Eye"].Transform.Position, 3);
        player.GoStraightTo(new(5f, 0f, 64f));
        player.GoStraightTo(new(-3.8f, 0f, 65.6f));
        player.Pass(4);
        player.Tap(KeyCode.F);
        Assert.True(game[$"{Hero}/Laser Shield"].IsActive);
    }

    /// <summary>The gangway is narrow: whoever can't push its guard off takes his place.</summary>
    [Fact]
    public void SwappingLeadsPastTheGuardOfTheGangway()
    {
        Begin("old-station", new(0f, 0f, 66f));
        player.GoStraightTo(new(-1.8f, 0f, 68.2f));
        player.Pass(3);
        player.Body.Transform.Position = new(0f, 14f, 84f);
        SceneObject guard = game["Station guard"];
        player.Shoot(guard.Transform.Position + (Vector3.UnitY * 1.1f));
        player.Pass(0.3);
        Assert.True(player.Place.Z > guard.Transform.Position.Z + 0.5f,
            $"the player is at {player.Place}, the guard at {guard.Transform.Position}");
    }

    /// <summary>From inside the shaft he comes out behind the mark that called him up, and shall not be sent back to it.</summary>
    /// <param name="isUpsideDown">As nobody minds who floats.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoSwapsOutOfTheShaftHasReachedTheGangway(bool isUpsideDown)
    {
        Begin("old-station", new(0f, 0f, 66f));
        player.GoStraightTo(new(-1.8f, 0f, 68.2f));
        player.Pass(3);
        game.Get<objectiveEventSystem>("Who blinks").addSubObjectiveComplete("Beam");
        player.Body.Transform.Position = new(0f, 14f, 79f);
        if (isUpsideDown)
        {
            player.Pass(0.3);
            player.Body.Get<gravitySystem>()!.ownUp.setNormal(-Vector3.UnitY);
            player.Pass(1);
            player.Body.Transform.Position = new(0f, 16.4f, 79f);
        }

        player.Shoot(game["Station guard"].Transform.Position + (Vector3.UnitY * 1.1f));
        player.Pass(1);
        Assert.True(player.Place is { Y: > 13.9f, Z: > 86f }, $"the player is at {player.Place}, up is {player.Body.Transform.Up}");
        Assert.True(
            game.Get<objectiveEventSystem>("Who blinks").objectiveInfoList.Find(static step => step.Name == "Shaft")!.subObjectiveComplete);
        Assert.Equal("Gangway", game.Get<checkpointSystem>("Checkpoints").currentCheckpointElement?.Object.Name);
    }

    /// <summary>A bank below the jetty's end held whoever fell short between itself and the slab.</summary>
    [Theory]
    [InlineData(7.4f, 7.2f)]
    [InlineData(8f, 7.4f)]
    public void WhoFallsShortOfTheJettyAtTheBeaconComesDown(float x, float y)
    {
        Begin("stolen-light", new(x, y, 47.2f));
        player.LookAt(new(x, y, 30f), 0.04);
        player.Device.Press(KeyCode.W);
        player.Pass(0.8);
        player.Device.Release(KeyCode.W);
        player.Pass(1);
        Assert.True(player.Place.Y < 4f, $"hangs at {player.Place}");
    }

    /// <summary>It hangs in the opening that he must fly through.</summary>
    [Fact]
    public void WhoLooksUpTheShaftSeesTheMarkOfTheGangwayAndNoWallBeforeIt()
    {
        Begin("old-station", new(0f, 0f, 66f));
        mapObjectInformation goal = game.Get<mapObjectInformation>("Gangway goal");
        Vector3 mark = goal.Transform.Position + (Vector3.UnitY * goal.objectiveOffset);
        Assert.All(
            [new(0f, 1.5f, 73f), new(-2f, 5f, 76f), new(0f, 9f, 78f)],
            (Vector3 eye) => Assert.False(game.Scene.Physics.LookBetween(eye, mark, out _), $"A wall hides it from {eye}."));
    }

    /// <summary>Also close to its walls, above the door.</summary>
    [Fact]
    public void NobodyFallsInTheShaft()
    {
        Begin("old-station", new(0f, 10f, 74f));
        player.LookAt(new(0f, 11f, 60f), 1);
        player.Device.Press(KeyCode.W);
        player.Pass(4);
        player.Stand();
        Assert.True(player.Place.Z < 71f, $"the wall is farther away than {player.Place}");
        Assert.True(player.Place.Y > 9f, $"the player fell to {player.Place}");
    }

    /// <summary>He has found the gangway, and need not begin below again.</summary>
    [Fact]
    public void WhoFloatsPastTheGangwayComesBackToIt()
    {
        Begin("old-station", new(0f, 16f, 78f));
        new Skills(game, player).Float(new(0f, 17f, 90f), static place => place.Z > 81.6f);
        player.Body.Transform.Position = new(16f, 10f, 82f);
        player.Pass(8);
        Assert.Equal(14f, player.Place.Y, 0.2f);
    }

    /// <summary>He doesn't stand behind whoever pushed him off.</summary>
    [Fact]
    public void WhoeverFallsOffTheGangwayIsGone()
    {
        Begin("old-station", new(0f, 0f, 66f));
        SceneObject guard = game["Station guard"];
        guard.Transform.Position = new(12f, 10f, 89f);
        player.Pass(6);
        Assert.True(applyDamage.checkIfDead(guard));
        player.Pass(4);
        Assert.InRange(guard.Transform.Position.Y, -60f, -20f);
    }

    /// <summary>Whoever comes along either wall of the corridor can clear the door behind it.</summary>
    [Theory]
    [InlineData(-1.7f)]
    [InlineData(1.7f)]
    public void NobodyMissesTheFirstPowerOfTheStation(float x)
    {
        Begin("old-station", new(x * 1.5f, 0f, 54.4f));
        player.GoStraightTo(new(x, 0f, 57.6f));
        StationWay.ClearDoor(player);
        player.GoStraightTo(new(0f, 0f, 60f), near: 0.8f);
    }

    /// <summary>
    /// From wherever on the planet he leaps, he stands upright on the lookout and walks to its lever: also from where he sees no more than
    /// its side.
    /// </summary>
    [Theory]
    [InlineData(-2f, 12f, 107f, 0f, 116.4f)]
    [InlineData(6.3f, 7.5f, 113.5f, 2f, 118f)]
    public void TheLookoutIsLevelForWhoeverLeapsOver(float x, float y, float z, float aimX, float aimZ)
    {
        Begin("old-station", new(0f, 14f, 88.9f));
        player.Pass(5);
        StationWay.Leap(player, new(0f, 14f, 101f));
        player.GoStraightTo(new(x, y, z), near: 0.6f);
        StationWay.Leap(player, new(aimX, 12.2f, aimZ));
        Assert.True(Vector3.Distance(player.Place, new(aimX, 12.2f, aimZ)) < 1f, $"he is at {player.Place}");
        player.GoStraightTo(new(0f, 12.4f, 119.4f));
        player.Tap(KeyCode.E);
        Assert.True(game["Lookout/Light"].IsActive);
        Assert.False(game["Lookout/Blinker/Use"].IsActive, "it still says Pull");
    }

    /// <summary>From the first step in to the last one out.</summary>
    [Fact]
    public void TheCloistersPipeStaysAroundWhoeverCrawlsThroughIt()
    {
        Begin("training-ground", new(-20.5f, 6.1f, 20.45f));
        player.LookAt(new(-10f, 6.9f, 20.45f), 0.5f);
        game.Tap(KeyCode.C);
        game.Scene.Input.Press(KeyCode.W);
        Renderer pipe = game.Get<Renderer>("Terraces/Cloister/Pipe");
        for (int i = 0; i < 60 && player.Place.X < -16.5f; i++)
        {
            game.Run(0.1);
            Assert.Equal(1f, pipe.Opacity);
        }

        Assert.True(player.Place.X > -16.5f, $"he is at {player.Place}");
    }

    /// <summary>They are what keeps him from it.</summary>
    [Fact]
    public void NobodyLightsTheLampThroughItsCrates()
    {
        Begin("old-station", new(0f, 12.1f, 106f));
        Transform lamp = game["Planet's lamps/In the heap/Buried lamp"].Transform;
        for (int angle = 0; angle < 180; angle += 45)
        {
            foreach (float aside in new[] { 0f, 22.5f })
            {
                Quaternion turn = Rotation.AngleAxis(angle + aside, Vector3.UnitY);
                player.Body.Transform.SetPose(
                    lamp.ToWorldPoint(turn.Rotate(new Vector3(0f, 0.2f, -2.6f))), lamp.Rotation * turn);
                game.Run(0.3);
                player.LookAt(lamp.ToWorldPoint(new Vector3(0f, 1f, 0f)), 0.3f);
                game.Hold(0.5, KeyCode.W);
                Assert.True(Vector3.Distance(player.Place, lamp.Position) < 2.2f, $"at {angle + aside}° he stands at {player.Place}");
                SceneObject? offered = player.Body.Get<usingDevicesSystem>()!.objectToUse.OrNull();
                Assert.NotEqual(lamp, offered?.Transform.Parent);
            }
        }
    }

    /// <summary>No unseen planks that lie there, fly round it and knock.</summary>
    [Fact]
    public void BrokenCratesLeaveNothingOnThePlanet()
    {
        game = TestGame.Load("old-station");
        game.Run(1);
        int before = CountBodies();
        game.Get<health>("Heap crate 2").killCharacter();
        game.Run(1);
        Assert.True(CountBodies() > before);
        game.Run(10);
        Assert.Equal(before - 1, CountBodies());

        int CountBodies()
        {
            List<Rigidbody> bodies = [];
            game.Scene.FindAll(bodies);
            return bodies.Count;
        }
    }

    /// <summary>He neither falls past it into the depth, nor hangs in the air and sees nothing but the sky.</summary>
    [Theory]
    [InlineData(2.5, 0f, KeyCode.W)]
    [InlineData(2.5, 0f, KeyCode.W, KeyCode.LeftShift)]
    [InlineData(0.2, 0f, KeyCode.W)]
    [InlineData(0.07, 0f, KeyCode.W)]
    [InlineData(2.5, 170f, KeyCode.S)]
    [InlineData(0.9, 0f, KeyCode.W, KeyCode.LeftShift, KeyCode.Space)]
    [InlineData(0.6, 90f, KeyCode.W, KeyCode.Space)]
    public void ThePlanetCatchesWhoGoesOffTheGangway(double stride, float heading, params KeyCode[] keys)
    {
        Begin("old-station", new(0f, 14.1f, 90.2f));
        game["Station guard"].DestroyNow();
        player.Pass(5);

        // The second time, too.
        for (int turn = 0; turn < 2; turn++)
        {
            player.LookAt(player.Place + (Rotation.AngleAxis(heading, Vector3.UnitY).Rotate(Vector3.UnitZ) * 10f), 0.5f);
            while (player.Place.Y > 13.5f)
            {
                game.Hold(stride, keys);
                game.Run(stride < 1.0 ? 0.3 : 0.0);
            }

            game.RunUntil(() => player.Body.playerOnGround, atMost: 3);
            game.Run(1);
            Assert.InRange(Vector3.Distance(player.Place, new(0f, 2f, 108f)), 9.5f, 10.5f);
            Assert.InRange(player.Body.getPlayerCameraManager()!.lookAngle.Y, 10f, 20f);
            player.GoStraightTo(new(0f, 12f, 108f), near: 1f);
            StationWay.Leap(player, new(0f, 14f, 100.9f));
            StationWay.Leap(player, new(0f, 14f, 90.2f));
            Assert.Equal(14f, player.Place.Y, 0.1f);
        }
    }

    /// <summary>Also under the gangway, where its gravity meets that of the land.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(90f)]
    [InlineData(180f)]
    [InlineData(270f)]
    public void OneRunsRoundThePlanetOnAnySide(float heading)
    {
        Begin("old-station", new(0f, 12.1f, 108f));
        Vector3 middle = new(0f, 2f, 108f);
        player.Pass(0.5);
        player.LookAt(player.Place + (Rotation.AngleAxis(heading, Vector3.UnitY).Rotate(Vector3.UnitZ) * 10f), 0.5f);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        for (int i = 0; i < 14; i++)
        {
            game.Run(0.5);
            Assert.InRange(Vector3.Distance(player.Place, middle), 9.5f, 12f);
        }
    }

    /// <summary>Whoever stands before the turret of the gorge needs the shield.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheShieldHoldsTheTurretOff(bool isShielded)
    {
        Begin("homeward", new(-62.4f, 27f, 154f));
        player.LookAt(game["Gorge turret"].Transform.Position + Vector3.UnitY, 1);
        if (isShielded)
        {
            player.Tap(KeyCode.F);
        }

        player.Pass(6);
        Assert.Equal(isShielded, player.Body.Get<health>()!.healthAmount > 95f);
    }

    /// <summary>Whoever fell from the Needle gets up again without a machine.</summary>
    [Fact]
    public void RunningUpTheOldLiftLeadsOntoTheNeedle()
    {
        Begin("homeward", new(-5f, 9.6f, 8f));
        player.LookAt(new(-20f, 11f, 8f), 1);
        player.Device.Press(KeyCode.LeftShift);
        player.WalkOnUntil(() => player.Place is { X: < -19f, Y: > 35.5f }, atMost: 12);
        player.Stand();
        player.Pass(1);
        Assert.Equal(36f, player.Place.Y, 0.2f);
        Assert.Equal(1f, player.Body.currentNormal.Y, 0.01f);
    }

    /// <summary>
    /// She can be aimed at from above the gangway, whose power he then never comes by: another one lies beside her. And whoever swaps from
    /// a planet to the land, or back, stands as one stands there.
    /// </summary>
    [Fact]
    public void WhoeverSwapsWithIraCanStillWakeTheStar()
    {
        Begin("old-station", new(0f, 14f, 84f));
        game["Station guard"].DestroyNow();
        SceneObject deck = game.Scene.Create("Deck"), ira = game["Ira"];
        deck.Transform.Position = new(0f, 15.5f, 89f);
        deck.Add<BoxCollider>(static shape => shape.Size = new(3f, 1f, 4f));
        player.Body.Transform.Position = new(0f, 16f, 90.6f);
        player.Body.Get<powersAndAbilitiesSystem>()!.enableGeneralPower("Swap");
        player.Pass(1);
        for (int swap = 0; swap < 3; swap++)
        {
            Vector3 there = ira.Transform.Position, up = game.Scene.Physics.UpOf(ira);
            player.Shoot(there + (ira.Transform.Up * 1.3f));
            player.Pass(3);
            Assert.True(Vector3.Distance(there, player.Place) < 0.5f, $"{player.Place} isn't {there}");
            Assert.True(Vector3.Dot(up, player.Body.currentNormal) > 0.99f, $"{player.Body.currentNormal} is up where it was {up}");
            Assert.True(Vector3.Dot(ira.Transform.Up, game.Scene.Physics.UpOf(ira)) > 0.99f);
        }

        Assert.False(game.Get<otherPowers>(Hero).teleportingEnabled);
        player.GoStraightTo(game["Planet's lamps/Towards the lookout/Spare teleport"].Transform.Position);
        player.Pass(3);
        StationWay.Leap(player, new(0f, 12.4f, 119f));
        Assert.True(player.Place.Z > 117f, $"The leap ended at {player.Place}.");
    }

    /// <summary>Whoever jumps off it lands like a feather, however far he got, and a flyer stands there.</summary>
    [Theory]
    [InlineData(20f, 0f)]
    [InlineData(-30f, -30f)]
    [InlineData(44f, 0f)]
    public void NobodyDiesOfFallingOffTheMoth(float x, float z)
    {
        Begin("homeward", new(54f + x, 74f, -257f + z));
        player.Pass(9);
        Assert.Equal(100f, player.Body.Get<health>()!.healthAmount);
        Assert.InRange(player.Place.Y, 15f, 26f);
        player.GoTo(game["Flyer below the Moth"].Transform.Position, near: 3f);
    }

    /// <summary>They pass quickly: each burns once, also where two parts of one meet.</summary>
    [Fact]
    public void TheBeamsRoundTheMothsHeartBurnWhomTheyPass()
    {
        Begin("homeward", new(17f, 23f, 271.6f));
        game["Moth/Hungry"].SetActive();
        game["Moth/Hungry"].Transform.Children.Where(static child => child.Object.Name.StartsWith("Keepers", StringComparison.Ordinal))
            .ToList()
            .ForEach(static keepers => keepers.Object.SetActive(false));
        game.Run(0.1);
        Transform moth = game["Moth"].Transform;
        Vector3 up = Rotation.AngleAxis(60f, moth.Up).Rotate(game["Moth/Hungry/Beams/Beam 1/Part 2/Ray"].Transform.Up);
        player.Body.Get<gravitySystem>()!.setNormal(up);
        player.Body.Transform.Position = moth.Position + (up * 15.3f);
        health life = player.Body.Get<health>()!;
        game.RunUntil(() => life.healthAmount < 100f, atMost: 5);
        game.Run(2);
        Assert.Equal(100f - game.Get<damageOrHealTrigger>("Moth/Hungry/Beams/Beam 1").healtAmount, life.healthAmount);
    }

    /// <summary>Its beams are there to be jumped over: nobody floats away from it, nor over the wall round its heart.</summary>
    [Theory]
    [InlineData(-2f)]
    [InlineData(-7f)]
    public void AJumpOnTheBellyOfTheMothIsAnOrdinaryOne(float aside)
    {
        BeginOnTheBellyOfTheMoth(aside);
        Vector3 start = player.Place;
        player.Tap(KeyCode.Space);
        float highest = 0f;
        game.RunUntil(
            () =>
            {
                highest = Math.Max(highest, start.Y - player.Place.Y);
                return highest > 0.5f && player.Body.playerOnGround;
            },
            atMost: 3);
        Assert.InRange(highest, 0.5f, 2.4f);
    }

    /// <summary>Down there is up: whoever leaps far off its belly falls to the land, not to and fro between the two.</summary>
    [Fact]
    public void LeapingOffTheBellyOfTheMothLeadsDown()
    {
        BeginOnTheBellyOfTheMoth(-3f);
        player.Body.Transform.Position = new(63f, 30f, -240f);
        player.Pass(14);
        Assert.True(player.Body.playerOnGround, $"hangs at {player.Place}");
        Assert.Equal(1f, player.Body.currentNormal.Y, 0.01f);
        Assert.InRange(player.Place.Y, 15f, 26f);
    }

    /// <summary>He stays on the land that he leapt to, though the Moth hangs where his feet were.</summary>
    [Fact]
    public void ALeapFromTheMothOntoTheLandStaysThere()
    {
        BeginOnTheBellyOfTheMoth(-6f);
        player.LookAt(new(50f, 20f, -272f), 2);
        player.Device.Press(KeyCode.Mouse2);
        player.Pass(1);
        player.Device.LetGo();
        player.Pass(10);
        Assert.InRange(player.Place.Y, 15f, 26f);
        Assert.Equal(1f, player.Body.currentNormal.Y, 0.01f);
    }

    /// <summary>Friends speak of its lever early on: whoever finds it before the fires are lit reads what it waits for.</summary>
    [Fact]
    public void TheSleepingMothSaysWhatWakesIt()
    {
        BeginOnTheBellyOfTheMoth(-1.6f);
        player.LookAt(game["Heart/Lever"].Transform.Position, 1);
        player.Tap(KeyCode.E);
        Assert.True(game.Get<interactionObjectMessage>("Heart/Lever/Asleep").usingDevice);
        Assert.False(game["Moth/Kind"].IsActive);
    }

    /// <summary>Neither hovering high above nor bumping against its side is enough.</summary>
    [Fact]
    public void OnlyWhoLandsOnTheMothHasLanded()
    {
        Begin("homeward", new(72f, 21f, -240f));
        objectiveEventSystem mission = game.Get<objectiveEventSystem>("Home before night");
        foreach (string fire in (string[])["Gorge", "Needle", "Hill"])
        {
            mission.addSubObjectiveComplete(fire);
        }

        game.Get<IKDrivingSystem>("Flyer below the Moth/Seats").setDriverExternally(player.Body.Object);
        game.Run(0.5);
        Transform flyer = game["Flyer below the Moth"].Transform;
        foreach (Vector3 place in (Vector3[])[new(52.6f, 53.3f, -242f), new(56f, 79f, -257f)])
        {
            flyer.Position = place;
            game.Run(0.2);
            Assert.False(hasLanded(), $"at {place}");
        }

        player.Device.Press(KeyCode.C);
        game.RunUntil(hasLanded, atMost: 6, what: $"landing at {flyer.Position}");
        player.Device.Release(KeyCode.C);

        bool hasLanded() => mission.objectiveInfoList.Find(static step => step.Name == "Back")!.subObjectiveComplete;
    }

    /// <summary>Machines slide off its back; whoever stands there without one isn't left behind.</summary>
    [Fact]
    public void AFlyerComesOntoTheMoth()
    {
        Begin("homeward", new(57f, 75f, -257f));
        player.Pass(10);
        Assert.True(player.Place.Y > 70f, $"fell off at {player.Place}");
        List<vehicleHUDManager> machines = [];
        game.Scene.FindAll(machines);
        Assert.Contains(machines, machine => Vector3.Distance(machine.Transform.Position, player.Place) < 6f);
    }

    /// <summary>He never had one, and the way on leads between mines.</summary>
    [Fact]
    public void AHovercraftComesToWhoeverSwamToTheWreck()
    {
        Begin("the-lake", new(-73f, 2f, -62f));
        player.Pass(12);
        List<vehicleHUDManager> machines = [];
        game.Scene.FindAll(machines);
        Assert.Contains(machines, machine => Vector3.Distance(machine.Transform.Position, player.Place) < 20f);
    }

    /// <summary>Who looked at it while it slept loses nothing of what he does there later.</summary>
    [Fact]
    public void TheMothSavesTheGameOnceItIsAwake()
    {
        Begin("homeward", new(57f, 75f, -257f));
        player.Pass(2);
        Assert.NotEqual("Moth", ReachedCheckpoint());
        objectiveEventSystem mission = game.Get<objectiveEventSystem>("Home before night");
        foreach (string fire in (string[])["Gorge", "Needle", "Hill"])
        {
            mission.addSubObjectiveComplete(fire);
        }

        game.RunUntil(() => ReachedCheckpoint() == "Moth", atMost: 20);

        string? ReachedCheckpoint() => game.Get<checkpointSystem>("Checkpoints").currentCheckpointElement?.Object.Name;
    }

    /// <summary>She calls that she has it, also when the player took it long before.</summary>
    [Fact]
    public void AdaHasACarAlsoWhenHersIsGone()
    {
        Begin("homeward", new(52f, 22f, -262f));
        game["Buggy"].Transform.Position = new(10f, 28f, -184f);
        game["Way home"].SetActive();
        player.Pass(2);
        List<carController> cars = [];
        game.Scene.FindAll(cars);
        Assert.Contains(cars, car => Vector3.Distance(car.Transform.Position, game["Way home/Old car"].Transform.Position) < 3f);
    }

    /// <summary>One flyer outruns the hunters, the other one shoots them.</summary>
    [Fact]
    public void TheSecondFlyerShootsHunters()
    {
        Begin("homeward", new(25f, 23.1f, 263.8f));
        var flyer = new Chauffeur(game, player.Device, "Second flyer");
        flyer.GetIn();
        player.Device.Press(KeyCode.Space);
        game.Run(2);
        player.Device.LetGo();
        game["First hunters"].SetActive();
        SceneObject hunter = game["First hunters/Hunter 1"];
        Transform view = player.Body.getPlayerCameraManager()!.getMainCamera()!.Transform;
        player.Device.Press(KeyCode.Mouse0);
        game.RunUntil(
            () =>
            {
                if (hunter.IsAlive())
                {
                    player.Device.Turn(view, hunter.Transform.Position);
                }

                return !hunter.IsAlive() || applyDamage.checkIfDead(hunter);
            },
            atMost: 14);
        Assert.True(Vector3.Distance(flyer.Place, player.Place) < 3f);
    }

    /// <summary>Whoever lands where the mark leads gets away again, whichever way he stands.</summary>
    [Theory]
    [InlineData(0f, 1.5f)]
    [InlineData(90f, 1.8f)]
    [InlineData(160f, 2.2f)]
    [InlineData(270f, 1.8f)]
    public void AFlyerRisesBesideASignalFire(float turn, float away)
    {
        Begin("homeward", new(25f, 23.1f, 263.8f));
        var flyer = new Chauffeur(game, player.Device, "Second flyer");
        flyer.GetIn();
        Transform machine = game["Second flyer"].Transform;
        (machine.Position, machine.Rotation) = (new(-60f - away, 28f, 154f), Rotation.Euler(0f, turn, 0f));
        player.Device.Press(KeyCode.Space);
        game.RunUntil(() => machine.Position.Y > 36f, atMost: 6);
    }

    /// <summary>In the middle of the twins' maze, which is seen from above, lies what drives cars from afar.</summary>
    [Fact]
    public void TheMazeHidesARemoteForCars()
    {
        Begin("long-road", new(-52f, 18.4f, -198.5f));
        player.Tap(KeyCode.Semicolon);
        Assert.False(player.Body.Get<overrideElementControlSystem>()!.usingOverride);
        player.GoStraightTo(new(-52f, 18.4f, -200.7f));
        player.Pass(1);
        Vector3 middle = game["Maze"].Transform.Position;
        foreach ((float x, float z) in ((float, float)[])[(-4, 4), (-2, 4), (-2, 2), (-4, 2), (-4, -4), (2, -4), (2, -2), (0, -2), (0, 0)])
        {
            WalkByTheCompass(middle + new Vector3(x, 0f, z));
        }

        player.Pass(3);
        player.Body.Transform.Position = new(-32f, 18.6f, -205f);
        player.Pass(1);
        Transform car = game["The twins' car"].Transform;
        for (int look = 0; look < 12; look++)
        {
            player.LookAt(car.Position + (Vector3.UnitY * 0.8f), 0.1);
        }

        player.Tap(KeyCode.Semicolon);
        player.Pass(1);
        Assert.True(player.Body.drivingRemotely);
        Vector3 start = car.Position;
        game.Hold(4, KeyCode.W);
        Assert.True(Vector3.Distance(start, car.Position) > 2f, $"it doesn't drive {start} {car.Position}");
        player.Tap(KeyCode.E);
        player.Pass(1);
        Assert.True(player.Body.isFree(~claims.none));
    }

    /// <summary>Their drivers shall keep close to the letter boxes: one that they touch falls.</summary>
    [Fact]
    public void ALetterBoxStopsNoCar()
    {
        Begin("long-road", new(-4f, 24f, -352f));
        Vector3 box = game["Box at the mill"].Transform.Position;
        Rigidbody car = game.Get<Rigidbody>("Buggy");
        car.Transform.SetPose(box + new Vector3(6f, 0.8f, 0f), Rotation.Look(-Vector3.UnitX, Vector3.UnitY));
        game.Run(0.1);
        car.Velocity = new Vector3(-16f, 0f, 0f);
        game.Run(0.6);
        Assert.True(car.Transform.Position.X < box.X - 1f, $"{car.Transform.Position - box} {car.Velocity}");
        Assert.False(game["Box at the mill/Standing"].IsActive);
        Assert.True(game["Box at the road/Standing"].IsActive);

        // It lay on the passenger's seat, and filled a third of the driver's view.
        game.Run(0.5);
        Transform fallen = game["Box at the mill/Run down"].Transform;
        Assert.True(fallen.Object.IsActive);
        Assert.InRange(Vector3.Distance(fallen.Position, box), 0f, 3f);
        Assert.InRange(Vector3.Distance(fallen.Position, car.Transform.Position), 3f, 30f);
    }

    /// <summary>Who comes to a letter box is told to wait for Ada, but not while she is close by.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ALetterBoxAsksForWhoIsMissing(bool isMissing)
    {
        Begin("long-road", new(-4f, 24f, -352f));
        Vector3 box = game["Box at the mill"].Transform.Position;
        game["Ada"].Get<Rigidbody>()!.IsKinematic = true;
        game["Ada"].Transform.Position = box + (20f * Vector3.UnitZ);
        game["Ada"].SetActive(!isMissing);
        game.Run(0.1);
        player.Body.Transform.Position = box + new Vector3(5f, 1f, 0f);
        string words = "";
        for (int i = 0; i < 30; i++)
        {
            game.Run(0.1);
            words += game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value;
        }

        Assert.True(isMissing == words.Contains("wait for her", StringComparison.Ordinal), words);
    }

    /// <summary>
    /// There is no crosshair for the remote: it takes a car in the middle of the picture, though one looks at the ground before its wheels.
    /// </summary>
    [Fact]
    public void TheRemoteNeedsNoExactAim()
    {
        Begin("long-road", new(-4f, 24f, -352f));
        overrideElementControlSystem remote = player.Body.Get<overrideElementControlSystem>()!;
        remote.Enabled = true;
        Transform car = game["Buggy"].Transform;
        Vector3 before = Vector3.Normalize(player.Place - car.Position) * 3f;
        player.LookAt(car.Position + (before with { Y = 0f }), 1);
        player.Tap(KeyCode.Semicolon);
        Assert.Equal(car.Object, remote.currentCharacter);
    }

    /// <summary>Whoever reads the gate's number in the hut meets its old watchman only afterwards.</summary>
    [Fact]
    public void TheWatchmanAnswersThoseWhoHaveTheNumber()
    {
        Begin("long-road", new(57f, 7.6f, 110f));
        game.Get<objectiveEventSystem>("To the lake").addSubObjectiveComplete("Number");
        Transform tam = game["Tam"].Transform;
        player.Body.Transform.Position = tam.ToWorldPoint(new(0f, 0.2f, 1.6f));
        player.LookAt(tam.Position + Vector3.UnitY, 1);
        player.Tap(KeyCode.E);
        Assert.True(game.Get<dialogSystem>("Game/Players/Player 1").dialogActive);
    }

    /// <summary>No car gets over the slide, so whoever walked round it finds the next one on his side.</summary>
    [Fact]
    public void ABuggyWaitsBehindTheSlide()
    {
        Begin("long-road", new(4f, 24.3f, -340f));
        game.Get<vehicleHUDManager>("Buggy").manualStartOrStopVehicle(true, player.Body.Object);
        player.Pass(1);
        game.Get<vehicleHUDManager>("Buggy").manualStartOrStopVehicle(false, player.Body.Object);
        player.Body.Transform.Position = new(-76f, 18.4f, 294f);
        player.Pass(12);
        List<vehicleHUDManager> all = [];
        game.Scene.FindAll(all);
        vehicleHUDManager near = all.MinBy(each => Vector3.Distance(each.Transform.Position, player.Place))!;
        Assert.InRange(Vector3.Distance(near.Transform.Position, player.Place), 0f, 30f);
        Assert.True(near.Transform.Up.Y > 0.8f && near.Get<Rigidbody>()!.Velocity.Length() < 0.5f,
            $"it doesn't stand at {near.Transform.Position}");
    }

    /// <summary>And not into one of its posts.</summary>
    [Theory]
    [InlineData(-4f)]
    [InlineData(6f)]
    public void TheMarkLeadsThroughTheMiddleOfTheGate(float x)
    {
        Begin("long-road", new(x, 6.5f, 146f));
        objectiveEventSystem mission = game.Get<objectiveEventSystem>("To the lake");
        mission.addSubObjectiveComplete("Gate");
        Vector3 mark = mission.objectiveInfoList.Select(static step => step.currentMapObjectInformation!)
            .First(place => markRegister.Of(game.Scene).find(place.Object) != null).Transform.Position;
        Vector3 gate = game["Buildings/Road Gate"].Transform.Position, way = mark - player.Place;
        Assert.Equal(gate.X, player.Place.X + (way.X * (gate.Z - player.Place.Z) / way.Z), 1f);
        player.Body.Transform.Position = new(2f, 6.5f, 154f);
        player.Pass(0.5);
        Assert.NotNull(markRegister.Of(game.Scene).find(game["At the slide"]));
        Assert.Null(markRegister.Of(game.Scene).find(game["In the gate"]));
    }

    /// <summary>The way round the slide begins where nobody looks who drives to the lake.</summary>
    [Fact]
    public void TheMarkLeadsRoundTheSlide()
    {
        Begin("long-road", new(-86f, 19f, 250f));
        game.Get<objectiveEventSystem>("To the lake").addSubObjectiveComplete("Slide");
        Assert.NotNull(markRegister.Of(game.Scene).find(game["On the goats' way"]));
        Assert.Null(markRegister.Of(game.Scene).find(game["At the landing"]));
        player.GoTo(new(-87f, 16.6f, 265f), near: 4f);
        Assert.Null(markRegister.Of(game.Scene).find(game["On the goats' way"]));
        Assert.NotNull(markRegister.Of(game.Scene).find(game["At the landing"]));
    }

    /// <summary>Many a player lets the key go half a second late.</summary>
    [Fact]
    public void WhoStopsTooLateOnThePlatformOverThePumpsStillRidesAcross()
    {
        Begin("the-lake", new(91.4f, 6.95f, 11.2f));
        Transform platform = game["Pump Station/Platform"].Transform;
        player.LookAt(new(91.4f, 7f, 24f), 1);
        game.RunUntil(() => platform.Position.Z > 17f);
        game.RunUntil(() => platform.Position.Z < 15.1f);
        player.WalkOnUntil(() => player.Place.Z > 13.4f);
        player.Pass(0.6);
        player.Stand();
        game.RunUntil(() => platform.Position.Z > 17.4f);
        player.WalkOnUntil(() => player.Place.Z > 20.5f, atMost: 4);
        Assert.Equal(6.9f, player.Place.Y, 0.1f);
    }

    [Fact]
    public void NobodyWalksIntoTheShaftWhileThePlatformIsAway()
    {
        Begin("the-lake", new(91.4f, 6.95f, 11.2f));
        Transform platform = game["Pump Station/Platform"].Transform;
        player.LookAt(new(91.4f, 7f, 24f), 1);
        game.RunUntil(() => platform.Position.Z > 17f);
        player.WalkOnUntil(() => platform.Position.Z < 15.1f);
        Assert.Equal(6.9f, player.Place.Y, 0.1f);
        player.WalkOnUntil(() => player.Place.Z > 13.4f, atMost: 3);
    }

    /// <summary>Whoever misses the platform over the pumps stands between them, and is soon above again.</summary>
    [Fact]
    public void WhoFellAmongThePumpsSeesTheWayUpAgain()
    {
        Begin("the-lake", new(91.5f, 1.95f, 13.6f));
        player.GoStraightTo(new(87f, 1.95f, 13f));
        player.LookAt(game["Way up again"].Transform.Position, 1);
        player.WalkOnUntil(() => player.Place.Y > 6f, atMost: 4);
        Vector3 shown = game.Get<LineRenderer>("Way up again/Way").Points[^1];
        game.RunUntil(() => player.Body.playerOnGround);
        Assert.True(Vector3.Distance(shown, player.Place) < 1f, $"he lands at {player.Place}, and not at {shown}");

        // He still walks on, against the rail.
        player.Pass(2);
        player.Stand();
        Assert.InRange(player.Place.Y, 6.8f, 7f);

        // With his back to the wall he wouldn't see himself.
        Assert.InRange(player.Place.Z, 9.2f, 12.2f);
    }

    /// <summary>Neither between the plates nor off the ledge above, with the key held.</summary>
    [Fact]
    public void WhoRunsOnFallsOffNoPipe()
    {
        Begin("the-lake", new(97.3f, 1.5f, 9.2f));
        game["Pump guard"].DestroyNow();
        player.LookAt(new(97.3f, 3f, 14f), 1);
        JumpOn(KeyCode.W);
        player.Device.Press(KeyCode.D);
        player.Pass(0.5);
        for (int plate = 0; plate < 6; plate++)
        {
            player.Device.Press(KeyCode.Space);
            player.Pass(0.1);
            player.Device.Release(KeyCode.Space);
            player.Pass(0.7);
        }

        player.Pass(2);
        Assert.Equal(7.85f, player.Place.Y, 0.1f);

        // At the rail he is past the window before he meets the wall.
        player.Stand();
        player.WalkOnUntil(() => player.Place is { Y: < 7f, Z: < 23.4f }, atMost: 6);
        Assert.Equal(6.9f, player.Place.Y, 0.2f);
    }

    /// <summary>Plates outside the pumps lead up to the sluice, which waits for its power.</summary>
    [Fact]
    public void PipesLeadUpToTheSluice()
    {
        Begin("the-lake", new(97.3f, 1.5f, 9.2f));
        game["Pump guard"].DestroyNow();
        player.LookAt(new(97.3f, 3f, 14f), 1);
        JumpOn(KeyCode.W);
        for (int plate = 0; plate < 6; plate++)
        {
            JumpOn(KeyCode.D);
        }

        Assert.Equal(7.85f, player.Place.Y, 0.1f);

        // Seen from the lake, "ahead" leads round the corner and in at the window.
        player.WalkOnUntil(() => player.Place is { Y: < 7f, Z: < 23.4f }, atMost: 6);
        player.Stand();
        player.GoStraightTo(new(85f, 6.9f, 21.7f), near: 0.3f);
        player.Tap(KeyCode.E);
        Assert.False(player.Body.usingDevice, "it has no power yet");
        game.Get<objectiveEventSystem>("Below the water").addSubObjectiveComplete("Power");
        new Skills(game, player).Repair("Sluice");
        game.RunUntil(() => game["Way down"].IsActive, atMost: 5);
    }

    /// <summary>Seen from above, up is north.</summary>
    private void WalkByTheCompass(Vector3 place)
    {
        for (double end = player.Passed + 5; (place - player.Place).OnPlane(Vector3.UnitY).Length() > 0.3f; player.Pass(0.02))
        {
            Assert.True(player.Passed < end, $"It got stuck at {player.Place} on the way to {place}.");
            Vector3 way = place - player.Place;
            Hold(KeyCode.W, way.Z > 0.2f);
            Hold(KeyCode.S, way.Z < -0.2f);
            Hold(KeyCode.D, way.X > 0.2f);
            Hold(KeyCode.A, way.X < -0.2f);
        }

        player.Stand();
    }

    private void Hold(KeyCode key, bool isHeld)
    {
        if (isHeld)
        {
            player.Device.Press(key);
        }
        else
        {
            player.Device.Release(key);
        }
    }

    /// <summary>One plate further.</summary>
    private void JumpOn(KeyCode way)
    {
        player.Device.Press(way);
        player.Pass(0.1);
        player.Device.Press(KeyCode.Space);
        player.Pass(0.3);
        player.Stand();
        player.Pass(0.6);
    }

    private void Scan(Vector3 place)
    {
        player.LookAt(place, 2);
        player.Device.Press(KeyCode.Mouse2);
        player.Pass(2);
        player.Device.Release(KeyCode.Mouse2);
    }

    private void Begin(string level, Vector3 place)
    {
        game = TestGame.Load(level);
        player = new Adventurer(game);
        player.Body.Transform.Position = place;
        player.Pass(0.5);
    }

    /// <param name="aside">From its heart.</param>
    private void BeginOnTheBellyOfTheMoth(float aside)
    {
        var place = new Vector3(54f, 44f, -257f + aside);
        Begin("homeward", place);
        player.Body.Get<gravitySystem>()!.setNormal(-Vector3.UnitY);
        player.Body.Transform.Position = place;
        player.Body.mainRigidbody!.Velocity = Vector3.Zero;
        player.Pass(2);
        Assert.True(player.Body.playerOnGround && player.Place.Y > 40f, $"fell off at {player.Place}");
    }

    /// <summary>From a straight way, seen from above.</summary>
    private float ToNextMine(Vector3 from, Vector3 to)
    {
        var start = new Vector2(from.X, from.Z);
        Vector2 way = new Vector2(to.X, to.Z) - start;
        return game["Mines"].Transform.Children.Min(mine =>
        {
            Vector2 place = new Vector2(mine.Position.X, mine.Position.Z) - start;
            return Vector2.Distance(place, way * Math.Clamp(Vector2.Dot(place, way) / way.LengthSquared(), 0f, 1f));
        });
    }
}
