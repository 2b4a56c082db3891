/*
 * Makes a player run at walls, cliffs, trees, huts and towers, and checks when he goes up them and
 * when he stays upright. Left shift and W are held through the scene's input and stay down until
 * released, so he keeps running while the game is stepped. Where something has to come about,
 * RunUntil waits for it; where something must not happen, a loop steps single frames and asserts
 * after each, so that a short lean can't slip by. Several tests build their own ground 40 units
 * above the level's start and move the runner there before the keys go down.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class WallRunTests
{
    private const string Hero = "Game/Players/Player 1/Character";

    [Fact]
    public void ARunnerGoesOnUpTheWallAndComesBackDownWhenHeStops()
    {
        using TestGame game = TestGame.Load("wall-walk");
        game.Run(0.2);
        playerController runner = game.Get<playerController>(Hero);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        // The normal near -Z says that the wall is his floor, the ground flag that his feet are on
        // it, and the height that he has really climbed. Any one of them alone could be met
        // without a run up the wall.
        game.RunUntil(() => runner.currentNormal.Z < -0.99f && runner.playerOnGround && runner.Transform.Position.Y > 4f);
        // The wall's face is at Z = 4, and his position is at his feet, so it stays there while he
        // climbs.
        Assert.Equal(4f, runner.Transform.Position.Z, 0.2f);

        // With both keys up there is no run to hold him, and his up has to turn back to the
        // world's by itself.
        game.Scene.Input.Release(KeyCode.LeftShift);
        game.Scene.Input.Release(KeyCode.W);
        game.RunUntil(() => runner.currentNormal.Y > 0.99f && runner.playerOnGround);
        game.Run(0.5);
        Assert.Equal(0f, runner.Transform.Position.Y, 0.1f);
    }

    [Fact]
    public void AWallCostsARunnerNoPace()
    {
        using TestGame game = TestGame.Load("wall-walk");
        game.Run(0.2);
        Rigidbody runner = game.Get<Rigidbody>(Hero);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        game.Run(1);
        // A second of running gives the pace to compare with.
        float pace = runner.Velocity.Length(), slowest = pace;
        // The condition also measures: whenever RunUntil asks it, it lowers the slowest speed seen
        // so far. A stumble at the foot of the wall thus counts even if he is fast again at the
        // top.
        game.RunUntil(() =>
        {
            slowest = MathF.Min(slowest, runner.Velocity.Length());
            return runner.Transform.Position.Y > 3f;
        });
        // At a pace of 10 the slowest moment has to stay above 9.
        Assert.True(slowest > pace * 0.9f, $"{slowest} of {pace} m/s");
    }

    [Fact]
    public void WhoeverRunsOffTheTopStandsOnIt()
    {
        using TestGame game = TestGame.Load("wall-walk");
        game.Run(0.2);
        playerController runner = game.Get<playerController>(Hero);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        // The wall's face is at Z = 4, so beyond 8 he is well past the edge, on a top that is 14
        // high.
        game.RunUntil(() => runner.Transform.Position.Z > 8f);
        Assert.Equal(14f, runner.Transform.Position.Y, 0.1f);
        Assert.Equal(Vector3.UnitY, runner.currentNormal);
    }

    /// <summary>The picture is level on the grass while he still runs.</summary>
    [Theory]
    [InlineData(10f)]
    [InlineData(25f)]
    [InlineData(-20f)]
    public void WhoeverRunsUpACliffStandsUprightOnItsSlopingTop(float slope)
    {
        using TestGame game = TestGame.Load("wall-walk");
        playerController runner = game.Get<playerController>(Hero);
        Vector3 start = runner.Transform.Position + new Vector3(0f, 40f, 0f);
        // The block is 1 thick and its centre half a unit below the start, so its top is level
        // with the start.
        game.Scene.Create("Meadow", start - (Vector3.UnitY * 0.5f))
            .Add<BoxCollider>(static ground => ground.Size = new Vector3(60f, 1f, 60f));
        SceneObject cliff = game.Scene.Create("Cliff", start + new Vector3(0f, 6f, 10f));
        cliff.Transform.EulerAngles = new Vector3(-slope, 0f, 0f);
        // The offset puts the object's own position on the top front edge of the rock, 6 up and 10
        // ahead of the start. Turning it by the slope therefore tilts the top about that edge and
        // leaves the edge where it is. A positive slope rises ahead of him, a negative one falls
        // away.
        cliff.Add<BoxCollider>(static rock => (rock.Centre, rock.Size) = (new Vector3(0f, -6f, 15f), new Vector3(30f, 12f, 30f)));
        runner.Transform.Position = start;
        game.Run(0.3);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        // An up whose Y is below 0.5 leans more than 60 degrees, which the slopes given here can't
        // bring about.
        game.RunUntil(() => runner.Transform.Up.Y < 0.5f, 4, "he runs up");
        // The edge is 10 ahead, so he is about 3 units past it, with the keys still down.
        game.RunUntil(() => runner.Transform.Position.Z > start.Z + 13f, 6, "he is on top");
        for (int i = 0; i < 50; i++)
        {
            game.Frames(1);
            // He is measured against the world's up and not the ground's: even on 25 degrees he
            // may lean by 1 at most.
            Assert.InRange(Maths.Angle(runner.Transform.Up, Vector3.UnitY), 0f, 1f);
        }
    }

    /// <summary>Such as a gate's doors below their beam: nothing throws him to and fro up there.</summary>
    [Fact]
    public void WhoeverRunsOutOfWallBelowAnOverhangFallsDown()
    {
        using TestGame game = TestGame.Load("wall-walk");
        playerController runner = game.Get<playerController>(Hero);
        Vector3 start = runner.Transform.Position + new Vector3(0f, 40f, 0f);
        game.Scene.Create("Meadow", start - (Vector3.UnitY * 0.5f))
            .Add<BoxCollider>(static ground => ground.Size = new Vector3(60f, 1f, 60f));
        // The doors reach from 0 to 3.9 and the beam from 5.2 to 5.9. Between them is a gap of
        // 1.3, and the beam's front stands 0.45 before the doors', so there is neither more wall
        // to run on nor a top to step onto.
        game.Scene.Create("Doors", start + new Vector3(0f, 1.95f, 10f))
            .Add<BoxCollider>(static doors => doors.Size = new Vector3(7f, 3.9f, 0.3f));
        game.Scene.Create("Beam", start + new Vector3(0f, 5.55f, 10f))
            .Add<BoxCollider>(static beam => beam.Size = new Vector3(10f, 0.7f, 1.2f));
        runner.Transform.Position = start;
        game.Run(0.3);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => runner.Transform.Position.Y > start.Y + 3f);
        // The keys are still held: he has to be upright within a second although he goes on trying
        // to run.
        game.RunUntil(() => runner.Transform.Up.Y > 0.99f, atMost: 1);
    }

    /// <summary>The deck goes on below him meanwhile.</summary>
    [Fact]
    public void WhoeverComesDownFromTheCabinOfAShipLandsBeforeIt()
    {
        using TestGame game = TestGame.Load("wall-walk");
        playerController runner = game.Get<playerController>(Hero);
        Vector3 start = runner.Transform.Position + new Vector3(0f, 40f, 0f);
        SceneObject ship = game.Scene.Create("Ship", start - (Vector3.UnitY * 0.5f));
        ship.Add<BoxCollider>(static deck => deck.Size = new Vector3(60f, 1f, 60f));
        ship.Add<BoxCollider>(static cabin => (cabin.Centre, cabin.Size) = (new Vector3(0f, 6f, 10f), new Vector3(50f, 12f, 1f)));
        // The ship covers 60 units in 20 s, 3 a second on average, across the way he runs.
        ship.Add<Shuttle>(static engine => (engine.Way, engine.Seconds) = (new Vector3(60f, 0f, 0f), 20f));
        runner.Transform.Position = start;
        // He stands on the moving deck for a while first, so he starts his run already carried
        // along.
        game.Run(2);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => runner.Transform.Position.Y > start.Y + 4f, 5, "he runs up");
        game.Scene.Input.Release(KeyCode.LeftShift);
        game.Scene.Input.Release(KeyCode.W);
        // Measured in the ship's space, where its own motion drops out. Were he left behind in the
        // air, this number would change by about 3 for each second of his fall.
        float side = ship.Transform.ToLocalPoint(runner.Transform.Position).X;
        game.RunUntil(() => runner.currentNormal.Y > 0.99f && runner.playerOnGround, 5, "he comes down");
        Assert.Equal(side, ship.Transform.ToLocalPoint(runner.Transform.Position).X, 0.6f);
    }

    [Fact]
    public void ARunnerLooksTheWayHeDidWhenItIsOver()
    {
        using TestGame game = TestGame.Load("wall-walk");
        game.Run(0.2);
        // The colour is set before he runs, so that the run can be told from the usual look by one
        // comparison.
        game.Get<otherPowers>(Hero).settings.runMat = new Material { Colour = new Colour(0f, 1f, 1f) };
        Renderer body = game.Get<playerController>(Hero).characterMeshGameObject!.GetInChildren<SkinnedRenderer>()!;
        Colour usual = body.Materials[0].Colour;
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.2);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Run(0.3);
        Assert.Equal(new Colour(0f, 1f, 1f), body.Materials[0].Colour);
        // The run is ended by the loss of health while both keys are still down, so the usual
        // colour has to come back without a key being released.
        game.Get<health>(Hero).takeHealth(1000f);
        game.Run(0.3);
        Assert.Equal(usual, body.Materials[0].Colour);
    }

    [Fact]
    public void WithoutThePowerAWallStopsARunner()
    {
        using TestGame game = TestGame.Load("wall-walk");
        // Switched off before a key is pressed, so no run up the wall can have begun.
        game.Get<otherPowers>(Hero).setWalkWallEnabledState(false);
        game.Hold(4, KeyCode.W, KeyCode.LeftShift);
        Assert.Equal(Vector3.UnitY, game.Get<playerController>(Hero).currentNormal);
        Assert.Equal(0f, game[Hero].Transform.Position.Y, 0.1f);
    }

    [Fact]
    public void ATreeIsNoWallAndLegsAloneCarryUpAHill()
    {
        using TestGame game = TestGame.Load("wall-walk");
        playerController runner = game.Get<playerController>(Hero);
        Vector3 start = runner.Transform.Position + new Vector3(0f, 40f, 0f);
        game.Scene.Create("Meadow", start - (Vector3.UnitY * 0.5f))
            .Add<BoxCollider>(static ground => ground.Size = new Vector3(60f, 1f, 60f));
        // The lower half of the slab lies under the meadow. Its slope comes out about 16 ahead of
        // the start and climbs at 35 degrees to a height of about 6.
        game.Scene.Create("Hill", start + new Vector3(0f, 0f, 17f)).Add<BoxCollider>(static hill => hill.Size = new Vector3(10f, 1f, 20f))
            .Transform.EulerAngles = new Vector3(-35f, 0f, 0f);
        SceneObject tree = game.Scene.Create("Tree", start + new Vector3(0f, 2f, 6f));
        // The trunk reaches from 0.5 below the meadow to 4.5 above it, tall enough that its height
        // alone doesn't rule it out as a wall.
        tree.Add<CapsuleCollider>(static trunk => (trunk.Radius, trunk.Height) = (0.3f, 5f));
        runner.Transform.Position = start;
        game.Run(0.3);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        run(1.5);
        // The tree stands in the way to the hill, so it goes once he has run against it for a
        // while. The keys stay down throughout.
        tree.SetActive(false);
        run(2.5);
        Assert.True(runner.Transform.Position.Y > start.Y + 2f, $"not up the hill, but at {runner.Transform.Position - start}");

        void run(double seconds)
        {
            for (double passed = 0; passed < seconds; passed += game.FrameLength)
            {
                game.Frames(1);
                // Checked after each frame, on the hill too: he climbs it with his body upright,
                // to within 0.1 degrees.
                Assert.Equal(0f, Maths.Angle(runner.Transform.Up, Vector3.UnitY), 0.1f);
            }
        }
    }

    /// <summary>He doesn't run up it into the sky, to be over it half a second later.</summary>
    [Fact]
    public void ALowWallStopsARunner()
    {
        using TestGame game = TestGame.Load("wall-walk");
        // The wall is 2.1 high, and its near face is at Z = -3.3.
        game.Scene.Wall(new Vector3(0f, 1.05f, -3f), new Vector3(7f, 2.1f, 0.6f));
        playerController runner = game.Get<playerController>(Hero);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        for (int i = 0; i < 150; i++)
        {
            game.Frames(1);
            Assert.Equal(0f, Maths.Angle(runner.Transform.Up, Vector3.UnitY), 0.1f);
        }

        // He ends close before the near face. A greater Z would mean that he got onto the wall or
        // over it.
        Assert.InRange(runner.Transform.Position.Z, -4.5f, -3.3f);
    }

    /// <summary>He comes for the flyer in it.</summary>
    [Fact]
    public void InAHutARunnerStaysOnTheFloor()
    {
        using TestGame game = TestGame.Load("homeward");
        game.Run(0.5);
        playerController runner = game.Get<playerController>(Hero);
        Transform hut = game["Hangar"].Transform;
        // Eight directions, so that he meets the hut's walls and its corners.
        for (int turn = 0; turn < 360; turn += 45)
        {
            runner.Transform.SetPose(hut.ToWorldPoint(new Vector3(0f, 0.1f, 0f)), hut.Rotation * Rotation.Euler(0f, turn, 0f));
            // W leads where the picture looks, so the camera has to be turned with the body, or he
            // would run the same way each time.
            game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation = runner.Transform.Rotation;
            game.Scene.Input.Press(KeyCode.LeftShift);
            game.Scene.Input.Press(KeyCode.W);
            for (int i = 0; i < 75; i++)
            {
                game.Frames(1);
                Assert.True(runner.Transform.Up.Y > 0.99f, $"{turn} degrees, {i / 50f} s: he leans at {runner.Transform.Position}");
            }

            // Without the release and the rest he would begin the next direction with the run of
            // the last one.
            game.Scene.Input.ReleaseAll();
            game.Run(0.3);
        }
    }

    /// <summary>He brings the star, and doesn't end on the tower's wall.</summary>
    [Fact]
    public void WhoeverRunsToADeviceRunsUpNoWallBesideIt()
    {
        using TestGame game = TestGame.Load("homeward");
        game.Run(0.5);
        game["Beacon socket"].SetActive(true);
        playerController runner = game.Get<playerController>(Hero);
        // Without its height the way is level, and he is set down upright however high the beacon
        // is.
        Vector3 way = (game["Beacon"].Transform.Position - game["Beacon socket"].Transform.Position) with { Y = 0f };
        // He starts 7 units from the socket on the side away from the beacon, so that running on
        // past the device would take him to the tower.
        runner.Transform.SetPose(
            game["Beacon socket"].Transform.Position - (way.Normalized() * 7f) + new Vector3(0f, 0.5f, 0f), Rotation.Look(way));
        game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation = runner.Transform.Rotation;
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => runner.Get<usingDevicesSystem>()!.hasDeviceToUse(), 3, "he is there");
        // He is at the device but the keys stay down for another 75 frames, 1.5 s, in which he
        // could still reach the wall.
        for (int i = 0; i < 75; i++)
        {
            game.Frames(1);
            Assert.True(runner.Transform.Up.Y > 0.99f, $"{i / 50f} s: he leans at {runner.Transform.Position}");
        }
    }

    /// <summary>The way home ends there: he sees its door instead of being carried up and round it.</summary>
    [Theory]
    [InlineData(0f)]
    [InlineData(0.8f)]
    [InlineData(1.6f)]
    public void ARoundTowerStopsARunner(float aside)
    {
        using TestGame game = TestGame.Load("homeward");
        game.Run(0.5);
        playerController runner = game.Get<playerController>(Hero);
        Vector3 tower = game["Beacon"].Transform.Position;
        for (int turn = 0; turn < 360; turn += 40)
        {
            var way = Rotation.Euler(0f, turn, 0f);
            // The offset is turned with the direction: he starts 10 units before the tower and
            // looks past its middle by the given distance. At 1.6 he meets the round wall at a
            // slant and not head on.
            runner.Transform.SetPose(tower + way.Rotate(new Vector3(aside, 1.2f, -10f)), way);
            game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation = way;
            // He starts 1.2 above the tower's position and gets 0.4 s to come down before he runs.
            game.Run(0.4);
            game.Scene.Input.Press(KeyCode.LeftShift);
            game.Scene.Input.Press(KeyCode.W);
            for (int i = 0; i < 130; i++)
            {
                game.Frames(1);
                Assert.True(runner.Transform.Up.Y > 0.99f, $"{turn} degrees, {i / 50f} s: he leans at {runner.Transform.Position - tower}");
            }

            game.Scene.Input.ReleaseAll();
            game.Run(0.3);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlyWhoMayRunsWhileCrouching(bool mayRun)
    {
        using TestGame game = TestGame.Load("wall-walk");
        game.Run(0.2);
        game.Get<otherPowers>(Hero).settings.runOnCrouchEnabled = mayRun;
        // He crouches before he runs, so the setting decides whether a run may begin from a
        // crouch.
        game.Tap(KeyCode.C);
        game.Scene.Input.Press(KeyCode.W);
        game.Scene.Input.Press(KeyCode.LeftShift);
        game.Run(0.4);
        playerController runner = game.Get<playerController>(Hero);
        // He has to be crouching still in both cases; a run that made him stand up would fail too.
        Assert.Equal((true, mayRun), (runner.crouching, runner.running));
    }
}
