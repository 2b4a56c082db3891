/*
 * Loads small levels from text and checks what the attributes Part and Partner do for a component.
 * sampleCar consists of an engine and a brake: the level sets `power` and calls `push` and `stop`
 * on the car, though the parts declare them, and the brake reaches the engine through Owner.
 * samplePassenger only looks for a car, and sampleEmitter only raises its event.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Components made of parts, and partners that find each other.</summary>
public sealed partial class PartTests
{
    [Fact]
    public void LevelsEventsAndCopiesSeeTheMembersOfPartsAsTheComponentsOwn()
    {
        using var game = TestGame.FromText("""
            { "objects": [
              { "name": "Car", "sampleCar": { "power": 3, "onStall": ["Car", "stop"] } },
              { "name": "Starter", "sampleEmitter": { "raised": ["Car", "push", 2] } },
            ] }
            """);
        sampleCar car = game.Get<sampleCar>("Car");
        game.Get<sampleEmitter>("Starter").raised.Raise();
        // The starter pushes with 2 and the level gives the engine a power of 3: 0 + 2 * 3 = 6.
        Assert.Equal(6f, car.speed);

        sampleCar copy = game.Scene.Copy(car.Object).Get<sampleCar>()!;
        // The copy begins at speed 0, not 6, so this push makes 1 * 3 = 3, which its stop then
        // stores in stalledAt. Its event calls the copy and not the first car, which keeps its
        // speed of 6.
        copy.push(1f);
        copy.onStall.Raise();
        Assert.Equal((3f, 3f, 0f), (copy.power, copy.stalledAt, copy.speed));
        Assert.Equal((0f, 6f), (car.stalledAt, car.speed));
    }

    [Fact]
    public void PartnersAreTheNearestOfTheSameFamily()
    {
        // Player[1..] cuts off the opening brace, so that each use can write a name before the
        // rest of the same object.
        const string Player =
            """{ "Family": {}, "children": [{ "name": "Body", "samplePassenger": {} }, { "name": "Menu", "active": false, "sampleCar": {} }] }""";
        using var game = TestGame.FromText($$"""
            { "objects": [
              { "name": "One", {{Player[1..]}},
              { "name": "Two", {{Player[1..]}},
              { "name": "Yard", "sampleCar": {}, "children": [{ "name": "Stranger", "Family": {}, "samplePassenger": {} }, { "name": "Crate", "samplePassenger": {} }] },
              { "name": "Named", "samplePassenger": { "car": "Yard" } },
              { "name": "Park", "samplePassenger": {}, "children": [{ "name": "Somebody's", "Family": {}, "sampleCar": {} }] },
              { "name": "Late", "active": false, {{Player[1..]}},
            ] }
            """);
        // The car is found though its object, Menu, is inactive.
        Assert.Same(game.Get<sampleCar>("One/Menu"), game.Get<samplePassenger>("One/Body").car);
        Assert.Same(game.Get<sampleCar>("Two/Menu"), game.Get<samplePassenger>("Two/Body").car);
        // Stranger has a Family of its own, which shuts out the car above it. Crate has none and
        // finds that same car.
        Assert.Null(game.Get<samplePassenger>("Yard/Stranger").car);
        // The only car below Park belongs to the family of somebody else, so it isn't taken.
        Assert.Null(game.Get<samplePassenger>("Park").car);
        Assert.Same(game.Get<sampleCar>("Yard"), game.Get<samplePassenger>("Yard/Crate").car);
        Assert.Same(game.Get<sampleCar>("Yard"), game.Get<samplePassenger>("Named").car);

        // What a level keeps back until it is wanted finds them when it appears.
        game["Late"].SetActive(true);
        Assert.Same(game.Get<sampleCar>("Late/Menu"), game.Get<samplePassenger>("Late/Body").car);
    }
}

public sealed partial class sampleCar : Component
{
    [Part] internal readonly sampleEngine engine = new();
    [Part] internal readonly sampleBrake brake = new();
}

public sealed class sampleEngine : ComponentPart<sampleCar>
{
    public float power = 1f;

    public float speed { get; internal set; }

    public void push(float strength) => speed += strength * power;
}

public sealed class sampleBrake : ComponentPart<sampleCar>
{
    public readonly SceneEvent onStall = new();

    public float stalledAt { get; private set; }

    public void stop()
    {
        // The speed has to be read before it is cleared, or stalledAt would be 0.
        stalledAt = Owner.engine.speed;
        Owner.engine.speed = 0f;
    }
}

public sealed class samplePassenger : Component
{
    [Partner] public sampleCar? car { get => field.OrNull(); set; }
}

public sealed class sampleEmitter : Component
{
    public SceneEvent raised = new();
}
