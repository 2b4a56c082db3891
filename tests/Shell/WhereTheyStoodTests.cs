/*
 * Brings a player, a friend or a guard into some position in a running game, saves, loads, and
 * compares the loaded game with what went before. The largest test draws on a table whose entries
 * give a level, an action that puts the player in place and the distance allowed at the end. Come,
 * Place, Leap and Ride do the moving, and Look sums up the player in a Stand. Each test lets game
 * time pass between acting and looking, since landing, boarding and walking all take time.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>
/// Whoever stands, hangs, floats, swims, rides or flies somewhere and saves is there in the loaded game, on what he was, upright as he was,
/// and alive; twenty seconds later, too, as he would be without loading.
/// </summary>
public sealed class WhereTheyStoodTests
{
    private const string Player = "Game/Players/Player 1/Character";
    /// <summary>
    /// Seconds from the save to the last look, in both runs. The loaded run is split into 0.3 and
    /// 19.7 so that it ends at the same moment as the other; change both together.
    /// </summary>
    private const double Later = 20;
    /// <summary>
    /// Ends in a comma so that further objects can follow. Island is also played with nothing after
    /// it, so a level may end in one.
    /// </summary>
    private const string Sky = """{ "template": "daylight" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 20, 0] } } }, """;
    /// <summary>
    /// A box of height 2 standing at 18 has its top at 20, just where Sky puts the player. It
    /// reaches 4 metres from the middle, so x = 4.15 in the edge case is 0.15 beyond it.
    /// </summary>
    private const string Island = Sky + """{ "name": "Island", "stand": [0, 18, 0], "solid": { "size": [8, 2, 8] } }, """;
    /// <summary>
    /// The trigger is 40 deep around z = 30, so it burns from z = 10 to z = 50. The leap starts at
    /// 9.4, just before it, and the cable case saves beyond z = 20, above it.
    /// </summary>
    private const string Fire = """
        { "name": "Fire", "position": [0, 1, 30], "layer": "Ignore Rays", "BoxCollider": { "isTrigger": true, "size": [30, 2, 40] }, "damageOrHealTrigger": { "useWithPlayer": true, "removeAmountEnabled": true, "canHeal": true, "healRate": 0.1, "healtAmount": 50 } },
        """;

    /// <summary>Each with what he is to be near then: the same place, in metres from where he was without loading.</summary>
    private static readonly Dictionary<string, (string Level, Action<TestGame> Begin, float Near)> Cases = new()
    {
        ["on a thin beam over a void"] = (Island + """{ "name": "Beam", "position": [0, 19.9, 8], "solid": { "size": [0.1, 0.2, 10] } }""",
            static game => Come(game, new Vector3(0f, 20.05f, 8f)), 0.2f),
        ["on the edge of an island"] = (Island, static game => Come(game, new Vector3(4.15f, 20.05f, 0f)), 0.2f),
        ["with a foot on the base of a lamp on a planet"] = ("old-station", static game =>
        {
            // The point is given in the lamp's own axes because up on a planet is not the world's
            // up. The lamp's rotation then serves as his.
            Transform lamp = game["Planet's lamps/In the heap/Buried lamp"].Transform;
            Place(game, lamp.ToWorldPoint(new Vector3(0.3f, 0.45f, -0.17f)), lamp.Rotation);
            game.Run(0.7);
        }, 0.3f),
        ["on top of a lamp on a planet"] = ("small-planet", static game =>
        {
            Transform lamp = game["Planet/Far Lamp"].Transform;
            Place(game, lamp.ToWorldPoint(new Vector3(0f, 0.65f, 0f)), lamp.Rotation);
        }, 0.3f),
        ["on a wall"] = ("gravity-power", static game => Moments.Find("stands on a wall").Begin(game), 0.3f),
        ["on the ceiling"] = ("gravity-power", static game => Moments.Find("stands on the ceiling").Begin(game), 0.3f),
        ["on a ferry"] = ("platforms", static game => Come(game, game["Ferry"].Transform.Position + new Vector3(0f, 0.3f, 0f)), 0.5f),
        ["without weight"] = ("weightless", static game => Come(game, new Vector3(0f, 3f, 2f)), 1f),
        ["in deep water"] = (Sky + """{ "name": "Bed", "position": [0, 9, 0], "solid": { "size": [60, 1, 60] } }, { "template": "water", "position": [0, 18, 0], "MeshRenderer": { "size": [60, 1, 60] } }""",
            static game => Come(game, new Vector3(0f, 17f, 0f)), 1f),
        ["on a cable over fire"] = (Fire + """
            { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [80, 1, 120] } },
            { "name": "Tower", "stand": [0, 0, -23], "solid": { "size": [4, 4, 4.6] } }, { "name": "Goal", "stand": [0, 0, 62], "solid": { "size": [6, 1, 8] } },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 4, -21.6] } } },
            { "template": "zipline", "position": [0, 7, -20.5], "inside": { "End": { "position": [0, -3.2, 80] } } },
            """, static game =>
        {
            game.Tap(KeyCode.E);
            // Waits for the moving part of the cable rather than for a time, so that the save
            // surely falls while he hangs above the fire.
            game.RunUntil(() => game.Scene.Find<zipline>()!.movingTransform!.Position.Z > 20f);
        }, 1f),
        ["in a leap over fire"] = (Fire + """
            { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [80, 1, 120] } },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, 9.4] } } },
            """, static game => Leap(game), 60f),
        ["in a leap over a void"] = (Island, static game =>
        {
            // The island ends at z = 4, which leaves him 0.8 metres of run-up. The 1000 metres
            // allowed make being alive and upright the real test here, and also switch off the
            // comparison of vehicles.
            Come(game, new Vector3(0f, 20.05f, 3.2f));
            Leap(game);
        }, 1000f),
        ["in a flyer over a void"] = (Island + """{ "template": "flyer", "name": "Vehicle", "position": [2, 20.1, 0] }""", static game =>
        {
            Ride(game);
            game.Hold(2, KeyCode.Space);
            game.Hold(2, KeyCode.W);
            game.Run(2);
        }, 3f),
        ["on a board on its rail over a void"] = (Island + """
            { "template": "hoverboard", "name": "Vehicle", "position": [2, 20.6, 0] }, { "name": "Beyond", "stand": [0, 18, 90], "solid": { "size": [80, 2, 80] } },
            { "name": "Rail", "position": [0, 20.7, 3], "hoverBoardWayPoints": { "movementSpeed": 8 }, "children": [{ "name": "1" }, { "name": "2", "position": [0, 0, 50] }] },
            """, static game =>
        {
            Ride(game);
            // Sets the board on the line of the rail, which runs from z = 3 to z = 53. The island
            // ends at 4 and Beyond begins at 90 - 40 = 50, so past z = 15 there is nothing below
            // but the void.
            game["Vehicle"].Transform.SetPose(new Vector3(0f, 20.7f, 3.5f), Quaternion.Identity);
            game.RunUntil(() => game.Get<hoverBoardWayPoints>("Rail").inside && game["Vehicle"].Transform.Position.Z > 15f);
        }, 4f),
        ["in a driverless car"] = ("driverless-car", static game =>
        {
            game.Run(6);
            Ride(game, "Driverless");
            game.Run(2);
        }, 25f),
        ["in a hovercraft on water"] = (Sky + """
            { "name": "Bed", "position": [0, 16.4, 0], "solid": { "size": [160, 1, 160] } }, { "template": "water", "position": [0, 19, 0], "MeshRenderer": { "size": [160, 1, 160] } },
            { "template": "hovercraft", "name": "Vehicle", "position": [2, 20, 0] },
            """, static game =>
        {
            Ride(game);
            game.Run(4);
        }, 1.5f),
    };

    /// <summary>
    /// Only the key is handed to the test runner, as text it can show and pass on; the case itself
    /// holds a delegate and is looked up in the test.
    /// </summary>
    public static TheoryData<string> Names => [.. Cases.Keys];

    /// <summary>
    /// One game plays both runs: it first goes on for 20 seconds without loading, which gives the
    /// expected stand, and then returns to the checkpoint and plays the same time again. A level
    /// with a brace in it is a list of objects, otherwise it is the name of a level to load.
    /// </summary>
    [Theory]
    [MemberData(nameof(Names))]
    public void HeIsStillThere(string where)
    {
        (string level, Action<TestGame> begin, float near) = Cases[where];
        using TestGame game = level.Contains('{', StringComparison.Ordinal) ? TestGame.FromObjects(level) : TestGame.LoadToSave(level);
        game.Run(0.5);
        begin(game);
        saveGameSystem menu = game.Get<saveGameSystem>("Game/Players/Player 1");
        menu.saveGameCheckpoint(null, 1, game.Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);
        // No time passes between the save and this look, so it describes what the checkpoint
        // holds.
        Stand saved = Look(game);
        game.Run(Later);
        Stand expected = Look(game);
        menu.reloadLastCheckpoint();
        game.Run(0.3);
        // Not checked, only told in the story: it shows whether a failure was there right after
        // loading or came in the seconds that followed.
        Stand first = Look(game);
        game.Run(Later - 0.3);
        Stand last = Look(game);
        string story = $"saved {saved}\nfirst {first}\nlast  {last}\nwithout loading {expected}";
        Assert.True(last.IsAlive, story);
        // Vehicles are compared by path, and two nulls count as equal, so a man on foot must still
        // be on foot.
        Assert.True(last.Vehicle == expected.Vehicle || near > 100f, story);
        // Measured against the moment of the save, whereas the place is measured against the run
        // that went on, because a ride or a flight moves him meanwhile.
        Assert.True(Maths.Angle(last.Up, saved.Up) < 3f, story);
        Assert.True(Vector3.Distance(last.Place, expected.Place) < near, story);
    }

    /// <summary>He flew off alone, or stands where nobody could follow him. She would fall out of the sky.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AFriendStaysWhereSheWasLeft(bool flies)
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "ally", "name": "Ada", "position": [2, 0, 3], "findObjectivesSystem": { "catchesUp": false } },
            { "template": "flyer", "name": "Vehicle", "position": [-4, 0.1, 0], "inside": { "Seats": { "IKDrivingSystem": { "iKVehiclePassengersList": [] } } } },
            { "name": "Pillar", "stand": [20, 0, 0], "solid": { "size": [1, 18, 1] } },
            """);
        // She must have found her partner first, or she would have nobody to follow and would stay
        // put for the wrong reason.
        game.RunUntil(() => game.Get<findObjectivesSystem>("Ada").partner != null);
        if (flies)
        {
            game.Get<AINavMesh>("Ada").pauseAI(true);
            Ride(game);
            game.Hold(4, KeyCode.Space);
        }
        else
        {
            // The pillar is 18 high, so he drops the last 5 centimetres onto its top.
            Come(game, new Vector3(20f, 18.05f, 0f));
        }

        Vector3 place = game["Ada"].Transform.Position;
        // A single frame leaves her hardly any time to move, so the distance below tells where the
        // load itself put her.
        game.SaveAndLoad(frames: 1);
        Assert.InRange(Vector3.Distance(place, game["Ada"].Transform.Position), 0f, 0.5f);
        // Watches her for four seconds in steps of 0.2. Being brought up to him, or dropping
        // through the floor, would show in her height even if she were back on the ground at the
        // end.
        for (int i = 0; i < 20; i++)
        {
            game.Run(0.2);
            Assert.InRange(game["Ada"].Transform.Position.Y, -0.2f, 0.5f);
        }
    }

    /// <summary>Also who minds nobody, such as one to shoot at.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void AGuardIsWhereABlowHasThrownHim(bool hasMind)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -8] } } },
            { "template": "guard", "name": "Guard", "findObjectivesSystem": { "enabled": {{(hasMind ? "true" : "false")}} } },
            """);
        game.Run(0.5);
        // Setting the position stands in for the throw; the damage that follows is a separate
        // call.
        game["Guard"].Transform.Position = new Vector3(3f, 0f, 2f);
        game.Get<health>("Guard").takeConstantDamage(30);
        if (!hasMind)
        {
            game.Get<findObjectivesSystem>("Guard").known.checkShootOrigin(game["Game/Players/Player 1/Character"]);
        }

        game.Run(0.5);
        game.SaveAndLoad();
        // He has lost 30 of 100, and a guard made anew from the level would have them back.
        Assert.Equal(70f, game.Get<health>("Guard").healthAmount, 1f);
        Assert.InRange(Vector3.Distance(game["Guard"].Transform.Position, new Vector3(3f, 0f, 2f)), 0f, 0.5f);
    }

    /// <summary>An event brought him, or sent him on his way.</summary>
    [Theory]
    [InlineData(""" "active": false, """, """["Guard", "setActive", true]""", "")]
    [InlineData("", """["Guard", "AIPatrolSystem.pauseOrPlayPatrol", false]""", """, "paused": true""")]
    public void AGuardWalksHisRoundInALoadedGame(string guard, string call, string patrol)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [80, 1, 120] } },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -40] } } },
            {
              "name": "Round", "AIWayPointPatrol": { "patrolList": [{ "name": "Round", "patrolTransform": ".", "wayPoints": ["1", "2"] }] },
              "children": [{ "name": "1", "position": [-8, 0, 8] }, { "name": "2", "position": [8, 0, 8] }],
            },
            { "template": "guard", "name": "Guard", {{guard}} "position": [0, 0, 12], "AIPatrolSystem": { "patrolPath": "Round" {{patrol}} } },
            { "template": "lever", "position": [8, 0, -40], "simpleEventSystem": { "eventToCallOnActivate": {{call}} } },
            """);
        game.Run(0.5);
        game.Get<simpleSwitch>("Lever/Use").activateDevice();
        game.Run(3);
        game.SaveAndLoad();
        // Looked up after the load, so that the posts belong to the loaded scene.
        List<Transform> posts = [.. game["Round"].Transform.Children];
        // The posts are 16 metres apart. Going to the first, the second and the first again shows
        // that he keeps walking his round, which reaching one post would not.
        foreach (Transform post in (Transform[])[posts[0], posts[1], posts[0]])
        {
            game.RunUntil(() => Vector3.Distance(game["Guard"].Transform.Position, post.Position) < 1f, atMost: 30, what: post.Object.Name);
        }
    }

    /// <summary>
    /// For places where up is the world's up: it leaves his rotation alone and gives him half a
    /// second to land from a few centimetres above the ground.
    /// </summary>
    private static void Come(TestGame game, Vector3 place)
    {
        game[Player].Transform.Position = place;
        game.Run(0.5);
    }

    /// <summary>
    /// Sets both the direction of gravity and the pose before any time runs, so that his up and the
    /// pull on him agree from the first frame. The normal is the Y axis of the given turn.
    /// </summary>
    private static void Place(TestGame game, Vector3 place, Quaternion turn)
    {
        game.Get<gravitySystem>(Player).setNormal(turn.Rotate(Vector3.UnitY));
        game[Player].Transform.SetPose(place, turn);
        game.Run(0.5);
    }

    /// <summary>
    /// He walks for 0.1 seconds before jumping, so that the leap carries him forward. The check at
    /// the end makes sure that the case saves a man in the air and not one who never left the
    /// ground.
    /// </summary>
    private static void Leap(TestGame game)
    {
        game.Scene.Input.Press(KeyCode.W);
        game.Run(0.1);
        game.Tap(KeyCode.Space);
        game.Run(0.3);
        game.Scene.Input.Release(KeyCode.W);
        Assert.False(game.Get<playerController>(Player).playerOnGround);
    }

    /// <summary>
    /// Seats him by a direct call, wherever he stands, and leaves half a second for getting in.
    /// </summary>
    private static void Ride(TestGame game, string vehicle = "Vehicle")
    {
        game.Get<vehicleHUDManager>(vehicle).manualStartOrStopVehicle(true, game[Player]);
        game.Run(0.5);
    }

    private static Stand Look(TestGame game)
    {
        // A cable carries him off.
        playerController who = game.Scene.Find<menuPause>()!.playerControllerManager!;
        SceneObject? vehicle = who.driving ? who.getCurrentVehicle() : null;
        // A vehicle counts as his ground while he drives; in the air, without one, there is none.
        // The ground is only told in the story and is not compared.
        SceneObject? ground = vehicle ?? (who.playerOnGround ? who.getCurrentSurfaceBelowPlayer() : null);
        Vector3 place = who.Transform.Position;
        // On a moving platform the place is given in the platform's own axes, so a ferry that is
        // elsewhere on its way after loading makes no difference, while sliding about on it does.
        return new Stand(
            !who.isDown, vehicle?.Path, ground?.Path, who.currentNormal,
            ground?.GetInParents<waypointPlatform>() is { } ferry ? ferry.Transform.ToLocalPoint(place) : place);
    }

    /// <summary>
    /// A record prints its members by name, which makes the story of a failed check readable.
    /// </summary>
    private sealed record Stand(bool IsAlive, string? Vehicle, string? Ground, Vector3 Up, Vector3 Place);
}
