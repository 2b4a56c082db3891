/*
 * Puts notices, signs, flags and posts in the way of vehicles and of a walker. A vehicle must
 * flatten them without losing much speed or climbing, and they must stand again where they stood;
 * a walker must get past them, but not past a wall. Most scenes are built from JSON text, and the
 * cable's post is tested in a loaded level. The drivers are seated from outside before W goes
 * down, while the walker simply holds W.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Signs and posts stand beside every way. They neither stop a car nor hold up whoever walks.</summary>
public sealed class ThinThingsTests
{
    /// <summary>
    /// Ends in a comma because it is pasted between two other properties of the thing's JSON. The
    /// other templates get an empty string in its place.
    /// </summary>
    private const string Words = """
        "keySign": { "action": "Jump", "words": "Jump" },
        """;

    [Theory]
    [InlineData("notice", "car", 0f)]
    [InlineData("notice", "car", 1f)]
    [InlineData("notice", "motorbike", 0f)]
    [InlineData("key-sign", "car", 0f)]
    [InlineData("sign", "car", 0f)]
    [InlineData("flag", "car", 0.7f)]
    public void AVehicleDrivesOverThemAndTheyRiseBehindIt(string thing, string template, float beside)
    {
        string words = thing == "key-sign" ? Words : "";
        using TestGame game = TestGame.FromObjects($$"""
            { "name": "Floor", "position": [0, -0.5, 50], "solid": { "size": [200, 1, 300], "material": "concrete" } },
            { "template": "{{template}}", "name": "It" },
            { "template": "{{thing}}", "name": "Thing", {{words}} "position": [{{beside}}, 0, 14] },
            { "template": "game", "inside": { "Players/Player": { "position": [-10, 0, 0] } } }
            """);
        Transform post = game["Thing"].Transform;
        Rigidbody vehicle = game["It"].Get<Rigidbody>()!;
        game.Run(0.5);
        game.Get<IKDrivingSystem>("It/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(0.5);
        game.Scene.Input.Press(KeyCode.W);
        // The starting values are those of an upright post, whose Up.Y is 1, and of a vehicle on
        // the ground, so each extreme can move just one way.
        float fastest = 0f, lowest = 1f, highest = 0f;
        game.RunUntil(
            () =>
            {
                fastest = MathF.Max(fastest, vehicle.Velocity.Length());
                lowest = MathF.Min(lowest, post.Up.Y);
                highest = MathF.Max(highest, vehicle.Transform.Position.Y);
                // Checked at each evaluation, so a short jolt counts too. With a best speed of 10
                // m/s the vehicle may not fall to 8. The 1 m/s of slack lets the test begin at a
                // standstill, where the limit is -1.
                Assert.True(vehicle.Velocity.Length() > (fastest * 0.9f) - 1f, $"{fastest} to {vehicle.Velocity.Length()} m/s");
                return vehicle.Transform.Position.Z > 24f;
            },
            atMost: 8);
        // Below 0.3 the post leans more than 72° from upright. This also proves that the vehicle
        // really ran over it and didn't slip by.
        Assert.True(lowest < 0.3f, $"it stood at {lowest}");
        Assert.True(highest < 0.3f, $"the vehicle climbed to {highest}");
        game.Run(2);
        // Neither comparison has a tolerance: the post must come back exactly to its upright pose
        // and its old place within the two seconds.
        Assert.Equal(Vector3.UnitY, post.Up);
        Assert.Equal(new Vector3(beside, 0f, 14f), post.Position);
    }

    /// <summary>It carries the cable that leads down from the beacon, beside the shore where people drive.</summary>
    [Fact]
    public void ACarDrivesOverTheCablesPost()
    {
        using TestGame game = TestGame.Load("training-ground");
        game.Run(0.3);
        Transform car = game["Buggy"].Transform;
        (car.Position, car.Rotation) = (new Vector3(23.1f, 1.5f, 13f), Rotation.Euler(0f, 180f, 0f));
        game.Get<IKDrivingSystem>("Buggy/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(1);
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() => car.Position.Z < -2f, atMost: 5);
        // The car set off at X 23.1 and may drift 1.1 m to either side over its 15 m, so a post
        // that throws it off course fails the test.
        Assert.InRange(car.Position.X, 22f, 24.2f);
    }

    /// <summary>Only a wall, and what has a chasm beside it, stops a walker.</summary>
    [Theory]
    [InlineData("""{ "template": "notice" }""", 40f, true)]
    [InlineData("""{ "template": "key-sign", "keySign": { "action": "Jump", "words": "Jump" } }""", 40f, true)]
    [InlineData("""{ "template": "sign" }""", 40f, true)]
    [InlineData("""{ "template": "flag" }""", 40f, true)]
    [InlineData("""{ "template": "notice" }""", 2.6f, false)]
    [InlineData("""{ "solid": { "size": [8, 4, 0.1] } }""", 40f, false)]
    [InlineData("""{ "solid": { "size": [1, 4, 2] } }""", 40f, false)]
    public void AWalkerGoesRoundThem(string thing, float floor, bool passes)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "name": "Floor", "position": [0, -0.5, 0], "solid": { "size": [{{floor}}, 1, 60], "material": "concrete" } },
            { "name": "Place", "position": [0, 0, 4], "children": [{{thing}}] },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 0, 0] } } }
            """);
        Transform walker = game["Game/Players/Player 1/Character"].Transform;
        game.Run(0.3);
        game.Hold(4.5, KeyCode.W);
        // The thing stands at Z 4, so 6 is two metres past it. The same notice that lets him by on
        // a floor 40 m wide stops him on one of 2.6 m, which leaves 1.3 m on either side of its
        // middle.
        Assert.Equal(passes, walker.Position.Z > 6f);
        // He neither climbed over the thing nor stepped off the floor on his way.
        Assert.Equal(0f, walker.Position.Y, 0.05f);
    }
}
