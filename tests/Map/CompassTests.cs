/*
 * Checks that the compass, the small map and the picture agree about directions: in a car, seen
 * from above, on tilted ground and on a wall. The tests place the player and a goal, run the game
 * until both displays have followed, and work out on their own by how many degrees the goal lies
 * to the right of the picture's middle. AssertAgreement then compares that angle with both
 * displays. The tilted cases measure angles in the plane of the ground, around its own up and not
 * the world's.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class CompassTests
{
    private const string Player = "Game/Players/Player 1";

    /// <summary>
    /// The outline gives the small map a floor to show. It ends with a comma, so that a test can
    /// append objects of its own.
    /// </summary>
    private const string Yard = """
        { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
        {
          "template": "level-map",
          "children": [{
            "name": "Floor",
            "children": [{ "name": "Yard", "mapTileBuilder": { "outline": [[-20, -20], [20, -20], [20, 60], [-20, 60]] } }],
          }],
        },
        """;

    /// <summary>Also while the driver's head comes to rest.</summary>
    [Fact]
    public void InAVehicleTheCompassSaysWhereThePictureLooks()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "car", "name": "Car", "position": [4, 0.1, 0], "rotation": 130 }
            """);
        game.Run(0.5);
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game[$"{Player}/Character"]);
        game.Run(2);
        mapSystem map = game.Get<mapSystem>($"{Player}/HUD");
        // From here the head returns to rest, and the loop checks after each of 30 frames, so a
        // compass that lags behind the picture is caught on the way and not only at the end.
        game.Scene.Find<headBob>()!.stopBobRotation();
        for (int i = 0; i < 30; i++)
        {
            game.Frames(1);
            Vector3 look = game.Scene.Rendering.MainCamera!.Transform.Forward;
            float heading = MathF.Atan2(look.X, look.Z) * Maths.RadiansToDegrees;
            // South lies at 180 degrees, so with a heading of 130 it must stand 50 degrees to the
            // right of the middle. The offset is divided by the scale to get degrees. Nothing is
            // wrapped round here, so the heading has to stay between 0 and 180, which the car's
            // rotation sees to.
            Assert.Equal(180f - heading, map.south!.Offset.X / map.compassScale, 2f);
        }
    }

    /// <summary>In a maze that he sees from above they would turn with each of his steps.</summary>
    [Fact]
    public void SeenFromAboveCompassAndSmallMapLieAsThePictureDoes()
    {
        using TestGame game = TestGame.FromObjects(
            Yard + """{ "name": "Goal", "position": [12, 0, 5], "mapObjectInformation": { "typeName": "Objective" } }""");
        playerController who = game.Get<playerController>($"{Player}/Character");
        Sights.Show(game, who, Sights.Above, place: new Vector3(-3f, 9f, 0f));
        foreach ((KeyCode key, float turned) in ((KeyCode, float)[])[(KeyCode.W, 0f), (KeyCode.D, 90f), (KeyCode.S, 180f)])
        {
            game.Hold(0.5, key);
            game.Run(1);
            // Measured anew after each walk, since he has moved. The angle counts from the world's
            // X axis whichever way he faces: the picture stays as it is, and only his own icon
            // turns, by 0, 90 and 180 degrees.
            Vector3 way = game["Goal"].Transform.Position - who.Transform.Position;
            AssertAgreement(game, "Goal", Maths.SignedAngleOnPlane(Vector3.UnitX, way, Vector3.UnitY), turned);
        }
    }

    /// <summary>
    /// What lies at his right hand, and what lies below his ground, on a floor, on walls, on a ceiling and all round a small planet.
    /// </summary>
    [Theory]
    [InlineData(0f, 1f, 0f)]
    [InlineData(1f, 0f, 0f)]
    [InlineData(-1f, 0f, 0f)]
    [InlineData(0f, 0f, 1f)]
    [InlineData(0f, 0f, -1f)]
    [InlineData(0f, -1f, 0f)]
    [InlineData(-1f, 1f, 1f)]
    [InlineData(-1f, 0.2f, 0f)]
    [InlineData(0.2f, -1f, -1f)]
    [InlineData(1f, -0.6f, 0.3f)]
    public void CompassAndSmallMapSayTheSameOnAnyGround(float x, float y, float z)
    {
        using TestGame game = TestGame.FromObjects(Yard);
        game.Tap(KeyCode.V);
        game.Run(0.8);
        Vector3 up = new Vector3(x, y, z).Normalized();
        Transform player = game[$"{Player}/Character"].Transform;
        player.Object.Get<gravitySystem>()!.setNormal(up);
        Transform view = game[$"{Player}/Camera Rig"].Transform;
        foreach (float turn in (float[])[20f, 140f, 260f])
        {
            // First the floor's forward direction is tilted onto the new ground, then turned about
            // its up. For a ceiling the tilt has no single axis, but any will do, as the result
            // only has to lie in the ground.
            Vector3 ahead = Rotation.AngleAxis(turn, up).Rotate(Rotation.FromTo(Vector3.UnitY, up).Rotate(Vector3.UnitZ));
            view.Rotation = Rotation.Look(ahead, up);
            // 40 degrees to the right, 5 away and 9 below the ground. The depth must not change
            // the direction, so 40 is expected for each ground and turn. The turn in the name
            // keeps this goal apart from the earlier ones, which stay in the scene.
            SceneObject goal = game.Scene.Create(
                $"Goal {turn}", player.Position + (Rotation.AngleAxis(40f, up).Rotate(ahead) * 5f) - (up * 9f));
            goal.Add<mapObjectInformation>(static information => information.typeName = "Objective");
            game.Frames(2);
            AssertAgreement(game, goal.Name, 40f);
        }
    }

    /// <summary>Though its driver got in on the floor.</summary>
    [Fact]
    public void CompassAndSmallMapSayTheSameInACarOnAWall()
    {
        using TestGame game = TestGame.FromObjects(Yard + """
            { "name": "Wall", "stand": [14, 0, 20], "solid": { "size": [1, 14, 40] } },
            {
              "template": "gravity-car", "name": "Car", "position": [13.4, 5, 24], "rotation": [0, 0, 90],
              "vehicleGravityControl": { "startWithNewGravity": true, "useVehicleRotation": true },
            },
            { "name": "Goal", "position": [8, 0, 34], "mapObjectInformation": { "typeName": "Objective" } }
            """);
        game.Run(0.5);
        game.Get<vehicleHUDManager>("Car").manualStartOrStopVehicle(true, game[$"{Player}/Character"]);
        game.Run(2);
        Transform car = game["Car"].Transform;
        // Makes sure that the car really holds on to the wall; on the floor the comparison below
        // would pass without testing anything new.
        Assert.True(car.Up.X < -0.9f);
        Vector3 look = game.Scene.Rendering.MainCamera!.Transform.Forward;
        AssertAgreement(game, "Goal", Maths.SignedAngleOnPlane(look, game["Goal"].Transform.Position - car.Position, car.Up));
    }

    /// <param name="side">Degrees to the right of the picture's middle.</param>
    /// <param name="turned">How far he himself looks to the right of it.</param>
    private static void AssertAgreement(TestGame game, string goal, float side, float turned = 0f)
    {
        mapSystem map = game.Get<mapSystem>($"{Player}/HUD");
        // Taken from the player's icon, so it doesn't matter where on the map he is drawn.
        Vector2 onMap = map.mapIconsParent!.Object.Find(goal)!.Get<Element>()!.Offset - map.playerMapIcon!.Offset;
        Assert.Equal(side, map.compassElementsParent!.Object.Find(goal)!.Get<Element>()!.Offset.X / map.compassScale, 4f);
        // With x before y the angle is 0 straight up and grows to the right: an offset of (3, 3)
        // gives 45.
        Assert.Equal(side, MathF.Atan2(onMap.X, onMap.Y) * Maths.RadiansToDegrees, 4f);
        // Rotation about Z grows to the left, hence the minus. The difference is taken as an angle
        // because a quarter turn to the right may read as 270 instead of -90.
        Assert.Equal(0f, Maths.AngleDifference(-turned, map.playerMapIcon.Transform.LocalEulerAngles.Z), 4f);
    }
}
