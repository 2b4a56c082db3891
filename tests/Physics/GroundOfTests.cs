/*
 * Checks what Ground.Of names as the thing that carries somebody or something, and how fast that
 * moves. The table of cases gives a scene, the expected ground and a way to put a body on a ferry;
 * the theory lets it settle, sets the ferry moving and then asks. A second test drives a car over
 * loose planks and watches that its own speed stays its speed over the road.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever asks on what something stands, lies or sits, and how that moves, is told so, whatever keeps it there.</summary>
public sealed class GroundOfTests
{
    private const string Character = "Game/Players/Player 1/Character";

    /// <summary>
    /// The ferry's top is at 0.5 + 0.5 = 1, which sets the heights: a crate 0.6 m high lies at 1.3,
    /// and one on top of it at 1.9.
    /// </summary>
    private static readonly Dictionary<string, (string Room, string Ground, Func<TestGame, Rigidbody> Begin)> Cases = new()
    {
        ["a crate on the ferry"] = ("on-foot", "Ferry", static game => Crate(game, new Vector3(-20f, 1.3f, -20f))),
        ["a crate on a crate on the ferry"] = ("on-foot", "Crate", static game =>
        {
            Crate(game, new Vector3(-20f, 1.3f, -20f));
            return Crate(game, new Vector3(-20f, 1.9f, -20f));
        }
        ),
        ["who stands there"] = ("on-foot", "Ferry", static game => Place(game, Character, new Vector3(-20f, 1.02f, -20f))),
        ["who lies there"] = ("on-foot", "Ferry", static game =>
        {
            // He has to stand on the ferry first; once sedated he is asked about by his hips,
            // whose body is returned in place of the character's.
            Place(game, Character, new Vector3(-20f, 1.02f, -20f));
            game.Run(0.3);
            game.Get<ragdollActivator>(Character).sedateCharacter(0f, true, 0f);
            return game.Get<ragdollActivator>(Character).hipsRigidbody!;
        }
        ),
        ["a parked car"] = ("car", "Ferry", static game => Place(game, "Car", new Vector3(-20f, 1.6f, -20f))),
        ["a parked hovercraft"] = ("hovercraft", "Ferry", static game => Place(game, "Hovercraft", new Vector3(-20f, 1.6f, -20f))),
        ["a parked jet"] = ("jet", "Ferry", static game => Place(game, "Jet", new Vector3(-20f, 2.6f, -20f))),
        ["who sits in a car"] = ("car", "Car", static game =>
        {
            Moments.Find("sits in the car").Begin(game);
            return Place(game, "Car", new Vector3(-20f, 1.6f, -20f));
        }
        ),
    };

    public static TheoryData<string> Names => [.. Cases.Keys];

    [Theory]
    [MemberData(nameof(Names))]
    public void ItIsKnownAndSoIsItsSpeed(string what)
    {
        (string room, string ground, Func<TestGame, Rigidbody> begin) = Cases[what];
        using var game = TestGame.Load(room);
        game.Run(0.5);
        SceneObject ferry = game.Scene.Create("Ferry", new Vector3(-20f, 0.5f, -20f));
        ferry.Add<BoxCollider>(static box => box.Size = new Vector3(12f, 1f, 12f));
        Voyage voyage = ferry.Add<Voyage>();
        Rigidbody body = begin(game);
        game.Run(4);
        Vector3 way = new(3f, 0f, 0f);
        // The course starts after 4 s of settling, and its place grows by 3 m each second, so the
        // ground's speed must come out as 3 m/s along X.
        voyage.Course = time => (way * time, Quaternion.Identity);
        game.Run(2);

        // For the sitter, the body is the car's, while the question is asked of the character
        // inside it; the expected ground is therefore the car and not the ferry.
        SceneObject asked = what.StartsWith("who sits", StringComparison.Ordinal) ? game[Character] : body.Object;
        var found = Ground.Of(asked);
        Assert.Equal(ground, found.Object?.Name);
        Assert.True(Vector3.Distance(found.VelocityAt(asked.Transform.Position), way) < 0.3f,
            $"{found.VelocityAt(asked.Transform.Position)} m/s");
        // The body travels at about 3 m/s with the ferry, yet its own speed leaves out what the
        // ground contributes.
        Assert.True(body.OwnVelocity.Length() < 0.3f, $"its own speed is {body.OwnVelocity}");
    }

    /// <summary>Its driver read 378 km/h while a plank of the barrier spun away from under a wheel.</summary>
    [Fact]
    public void ACarDrivesOnTheRoadNotOnThePlanksThatLieThere()
    {
        using TestGame game = TestGame.FromObjects("""
            { "name": "Road", "position": [0, -0.5, 50], "solid": { "size": [40, 1, 200], "material": "concrete" } },
            {
              "name": "Planks", "position": [0, 0.05, 8], "repeat": { "count": 20, "step": [0, 0, 1.5] },
              "solid": { "size": [3, 0.08, 0.3] }, "Rigidbody": { "mass": 8 },
            },
            { "template": "car", "name": "Car" },
            { "template": "game", "inside": { "Players/Player": { "position": [-10, 0, 0] } } }
            """);
        game.Run(1);
        Rigidbody car = game.Get<Rigidbody>("Car");
        car.Velocity = new Vector3(0f, 0f, 20f);
        float most = 0f;
        for (int i = 0; i < 100; i++)
        {
            game.Frames(1);
            // The road stands still, so both speeds must agree. The largest difference is kept,
            // since a plank taken for the ground might show for just a frame.
            most = MathF.Max(most, Vector3.Distance(car.OwnVelocity, car.Velocity));
        }

        // The first planks lie at 8, 9.5, 11, 12.5 and 14 m, so a car beyond 15 m has really met
        // some.
        Assert.True(car.Transform.Position.Z > 15f && most < 0.1f, $"{most} m/s too much or too little, at {car.Transform.Position}");
    }

    private static Rigidbody Crate(TestGame game, Vector3 place)
    {
        SceneObject crate = game.Scene.Create("Crate", place);
        crate.Add<BoxCollider>(static box => box.Size = new Vector3(0.6f, 0.6f, 0.6f));
        return crate.Add<Rigidbody>(static body => body.Mass = 20f);
    }

    private static Rigidbody Place(TestGame game, string thing, Vector3 place)
    {
        game[thing].Transform.Position = place;
        return game.Get<Rigidbody>(thing);
    }
}
