/*
 * Builds one level from text, brings the first player from its middle to a place 65 or 70 m away,
 * and checks that a fixed camera, a walk to a clicked goal or a seat doesn't follow him there.
 * Begin makes the level and invites the second player, Travel carries out one of four ways by its
 * name, and GoToFriend is the way through the pause menu. The two ends are so far apart that a
 * single comparison of X tells where somebody or something is.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever is brought elsewhere leaves behind what belonged to the place where he was.</summary>
public sealed class JourneyTests
{
    /// <summary>
    /// The names are test data and the labels in Travel at once. One that is added here without a
    /// case there would quietly go to the friend.
    /// </summary>
    private const string Ways = "a pad|the map|a checkpoint|the friend";

    public static TheoryData<string> AllWays => [.. Ways.Split('|')];

    /// <summary>A fixed camera would show him an empty corner, since he has walked through no zone that gives him his own view.</summary>
    [Theory]
    [MemberData(nameof(AllWays))]
    public void WhoeverLeavesAFixedViewSeesHimselfWhereHeIs(string way)
    {
        using TestGame game = Begin(out playerController hero);
        lockedCameraSystem views = game.Get<lockedCameraSystem>("Views");
        // Whose view it is comes first and the camera second; the other uses below keep this
        // order.
        views.getPlayerGameObject(hero.Object);
        views.setCameraTransform(game["Corner/Axis/Eye"]);
        game.Run(1);
        // Kept for the exact comparison at the end of the test.
        Vector3 corner = hero.playerCameraManager!.mainCamera!.Transform.Position;
        Travel(game, hero, way);
        game.Run(1);
        Vector3 eye = hero.playerCameraManager.mainCamera.Transform.Position;
        // The corner is some 70 m from where he arrives, so a camera left behind in it can't pass.
        Assert.InRange(Vector3.Distance(eye, hero.Transform.Position), 1f, 8f);
        Assert.True(hero.playerCameraManager.isCameraTypeFree());

        // Within the corner its camera goes on.
        hero.Transform.Position = new Vector3(0f, 0f, 3f);
        views.getPlayerGameObject(hero.Object);
        views.setCameraTransform(game["Corner/Axis/Eye"]);
        game.Run(1);
        game.Get<teleportationPlatform>("Pad").sendObject(hero.Object);
        game.Run(0.5);
        // Compared without tolerance: a camera that had been freed, even for a moment, would have
        // begun to follow him and stand elsewhere.
        Assert.Equal(corner, hero.playerCameraManager.mainCamera.Transform.Position);
    }

    [Fact]
    public void WhoeverGoesToHisFriendSeesAsHeDoes()
    {
        using TestGame game = Begin(out playerController hero);
        playerController friend = game.Get<playerController>("Game/Players/Player 2/Character");
        lockedCameraSystem views = game.Get<lockedCameraSystem>("Views");
        friend.Transform.Position = new Vector3(2f, 0f, 2f);
        hero.Transform.Position = new Vector3(50f, 0f, 8f);
        // It is the friend who gets the fixed view. The hero stands 50 m away with his own and has
        // to take over the other's on arrival.
        views.getPlayerGameObject(friend.Object);
        views.setCameraTransform(game["Corner/Axis/Eye"]);
        game.Run(1);
        GoToFriend(game);
        game.Run(0.2);
        Assert.Equal(game["Corner/Axis/Eye"].Transform.Position, hero.playerCameraManager!.mainCamera!.Transform.Position);
    }

    [Theory]
    [MemberData(nameof(AllWays))]
    public void WhoeverWasSentByAClickStaysWhereHeIsBrought(string way)
    {
        using TestGame game = Begin(out playerController hero);
        playerNavMeshSystem steering = hero.Get<playerNavMeshSystem>()!;
        steering.setPlayerNavMeshEnabledState(true);
        steering.setTargetType(false, false, true);
        // The goal lies at -20, away from all destinations, so a walk that goes on leads visibly
        // back.
        steering.setTarget(game.Scene.Create("Goal", new Vector3(-20f, 0f, 0f)).Transform);
        game.Run(0.5);
        // Without this the test would also pass if he had never set out.
        Assert.True(steering.followingTarget);
        Travel(game, hero, way);
        // Taken as soon as Travel returns. Two seconds of walking on would carry him farther than
        // the 0.7 m allowed below, which leaves room for settling.
        Vector3 arrival = hero.Transform.Position;
        game.Run(2);
        Assert.False(steering.followingTarget);
        Assert.Equal(0f, Vector3.Distance(arrival, hero.Transform.Position), 0.7f);
    }

    /// <summary>One would see him hang in the air with a foot on what he drove, which is elsewhere.</summary>
    [Theory]
    [InlineData("a checkpoint")]
    [InlineData("the friend")]
    public void WhoeverIsTakenOutOfHisSeatStandsWhereHeIsAtOnce(string way)
    {
        using TestGame game = Begin(out playerController hero);
        game.Get<vehicleHUDManager>("Bench").IKDrivingManager!.setDriverExternally(hero.Object);
        game.Run(2);
        Travel(game, hero, way);
        Assert.False(hero.occupation.isInVehicle);
        // Looks at each of 20 frames, because a slow blend out of the sitting pose would be over
        // by the time a single later check came.
        for (int i = 0; i < 20; i++)
        {
            game.Frames(1);
            Vector3 hips = hero.animator!.Bone(HumanBone.Hips)!.Position - hero.Transform.Position;
            // Height is left out: standing, the hips are above his position, so their distance on
            // the ground plane is near zero. In a pose still led to the seat they would be far
            // aside.
            Assert.InRange(new Vector2(hips.X, hips.Z).Length(), 0f, 0.3f);
        }
    }

    /// <summary>Where both want to go on, one seat is not enough.</summary>
    [Theory]
    [InlineData("hovercraft", 45f, -10f, true)]
    [InlineData("flyer", 45f, -10f, true)]
    [InlineData("hovercraft", 65f, 200f, false)]
    public void WhoeverGoesToHisFriendComesWithWhatHeDrivesIfThereIsRoom(string vehicle, float x, float z, bool hasRoom)
    {
        using TestGame game = Begin(out playerController hero);
        // The name in the test data is also the name of the object in the level.
        vehicleHUDManager own = game.Get<vehicleHUDManager>(vehicle);
        own.IKDrivingManager!.setDriverExternally(hero.Object);
        game.Run(1);
        playerController friend = game.Get<playerController>("Game/Players/Player 2/Character");
        // At (45, -10) there is open ground around the friend. At (65, 200) he stands on the
        // niche, 4 by 4 m with nothing around it, where no vehicle fits beside him.
        friend.Transform.Position = new Vector3(x, 0f, z);
        game.Run(0.5);
        GoToFriend(game);
        game.Run(2);
        Assert.InRange(Vector3.Distance(hero.Transform.Position, friend.Transform.Position), 0.5f, 9f);
        Assert.Equal(hasRoom, hero.occupation.isInVehicle);
        // The vehicles start at -16 and -24 and the friend is at 45 or 65, so 30 divides those
        // that came along from those that stayed.
        Assert.Equal(hasRoom, own.Transform.Position.X > 30f);
        Assert.InRange(own.Transform.Up.Y, 0.95f, 1.01f);
    }

    private static void Travel(TestGame game, playerController who, string way)
    {
        switch (way)
        {
            case "a pad":
                // Drops him onto the pad from 0.2 m; the pad has to do the rest by itself.
                who.Transform.Position = game["Pad"].Transform.Position + (Vector3.UnitY * 0.2f);
                break;
            case "the map":
                game.Get<quickTravelStationSystem>("Station").bring(who);
                break;
            case "a checkpoint":
                checkpointSystem gates = game.Get<checkpointSystem>("Checkpoints");
                // The gate has to be made the current one before the respawn, which names no gate
                // itself.
                gates.setCurrentCheckpointElement(game["Gate"].Transform);
                gates.respawnPlayer(who.Object);
                break;
            default:
                playerController friend = game.Get<playerController>("Game/Players/Player 2/Character");
                // The friend is moved first, or the hero would arrive near the middle and never
                // pass X = 50.
                friend.Transform.Position = new Vector3(65f, 0f, 0f);
                game.Run(0.3);
                GoToFriend(game);
                break;
        }

        // All four ways end at 65 or beyond, give or take the place beside a friend. Ending the
        // wait at once lets callers look at the first frames after arrival.
        game.RunUntil(() => who.Transform.Position.X > 50f, 1);
    }

    /// <summary>From his pause menu.</summary>
    private static void GoToFriend(TestGame game)
    {
        wayToFriend way = game.Get<wayToFriend>("Game/Players/Player 1/HUD");
        // Taken from a paused game, as a player would do it, with two frames for the menu to open.
        way.pauseManager!.pauseGame();
        game.Frames(2);
        way.take();
    }

    /// <summary>
    /// The caller owns the game and disposes of it. The hero is handed out because he can be looked
    /// up only after the level has run.
    /// </summary>
    private static TestGame Begin(out playerController hero)
    {
        // The ground is 200 by 60 m with its top at 0, so it ends at X = 100 and Z = 30. The far
        // pad, the station and the gate stand together at X = 70, and both pads name each other as
        // their target.
        TestGame game = TestGame.FromObjects(
            """
            { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [200, 1, 60] } },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, 0] } } },
            { "name": "Corner", "children": [{ "name": "Axis", "position": [0, 4, -9], "children": [{ "name": "Eye", "rotation": [18, 0, 0] }] }] },
            { "name": "Views", "lockedCameraSystem": { "lockedCameraList": [{ "cameraTransformList": [{ "axis": "Corner/Axis", "cameraPosition": "Corner/Axis/Eye" }] }] } },
            { "name": "Niche", "position": [65, -0.5, 200], "solid": { "size": [4, 1, 4] } },
            { "template": "vehicle", "name": "Bench", "position": [-12, 0, 4], "dummyVehicleController": {} },
            { "template": "hovercraft", "name": "hovercraft", "position": [-16, 0.1, 12] }, { "template": "flyer", "name": "flyer", "position": [-24, 0.1, 12] },
            { "template": "teleport-pad", "name": "Pad", "position": [-3, 0, 3], "teleportationPlatform": { "platformToMove": "Far Pad" } },
            { "template": "teleport-pad", "name": "Far Pad", "position": [70, 0, 0], "teleportationPlatform": { "platformToMove": "Pad" } },
            { "template": "travel-station", "name": "Station", "position": [70, 0, -4] },
            { "template": "checkpoint", "name": "Gate", "position": [70, 0, 10], "checkpointElement": { "checkpointID": 1 } },
            { "name": "Checkpoints", "checkpointSystem": { "checkPointList": ["Gate"], "checkPoinElementtList": ["Gate"], "layerToRespawn": ["Default"] } }
            """);
        // The text sets down one player; the tests also look up Player 2, who comes by this
        // invitation and gets a gamepad of his own.
        Party.Invite(game);
        game.Scene.Input.PlugGamepad(1, "Pad");
        game.Run(0.5);
        hero = game.Get<playerController>("Game/Players/Player 1/Character");
        return game;
    }
}
