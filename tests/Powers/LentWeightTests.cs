/*
 * Checks that a thing which was held, pulled, blown or moved has its own way of falling again
 * afterwards, and that what has no weight gets none. The tests place a body, let something act on
 * it, run game time and judge by its height: near the ground it has fallen, at its old height
 * something still bears it. Several may bear one body at once, and it falls when the last of them
 * has let go. A free fall covers about 4.9 in the first second, which explains many of the heights
 * and times.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Whoever bears a thing for a while gives it back as it was: what had weight falls, and what flew flies on.</summary>
public sealed class LentWeightTests
{
    private const string Hero = "Game/Players/Player 1/Character";

    /// <summary>As when somebody takes a crate out of a black hole. Whichever of the two lets go last, it falls.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhatTwoBearFallsWhenBothHaveLetGo(bool handLast)
    {
        using TestGame game = TestGame.Load("on-foot");
        SceneObject crate = game.Scene.Copy(game.Scene.Templates.Find("crate")!, new Vector3(-20f, 4f, -20f), Quaternion.Identity);
        Rigidbody body = crate.Get<Rigidbody>()!;
        // The second bearer can be any component; this one merely stands in for the black hole.
        Component other = game.Scene.Create("Hole").Add<clock>();
        body.Bear(other, true);
        game.Run(1);
        // Left to itself, the crate would have reached the ground in this second.
        Assert.Equal(4f, crate.Transform.Position.Y, 0.01f);
        heldThing held = heldThing.take(crate, game.Get<health>(Hero), new holdWay(), static () => { })!;
        game.Run(0.3);
        if (handLast)
        {
            // This bearer goes without a word: there is no Bear call with false, so its
            // destruction alone has to end its share.
            other.Object.Destroy();
            game.Run(0.3);
            held.letGo();
        }
        else
        {
            held.letGo();
            game.Run(0.3);
            // The hand is gone, but the other still bears the crate. It may have shifted a little
            // in the hand, hence the wider tolerance.
            Assert.Equal(4f, crate.Transform.Position.Y, 0.3f);
            body.Bear(other, false);
        }

        game.Run(3);
        Assert.InRange(crate.Transform.Position.Y, 0f, 1f);
    }

    /// <summary>An event may switch off the point, or the pull to it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void WhatFellToAPointThatIsSwitchedOffFallsToTheGround(bool isPointOff)
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -9] } } }, { "name": "Star", "position": [0, 60, 0] },
            { "template": "crate", "name": "Crate", "position": [0, 9, 0], "artificialObjectGravity": { "useCenterPointActive": true, "currentCenterPoint": "Star" } }
            """);
        Transform crate = game["Crate"].Transform;
        game.Run(1);
        // It falls upwards to the star as fast as others fall down: 9 + 4.9 is about 14.
        Assert.Equal(14f, crate.Position.Y, 0.5f);
        if (isPointOff)
        {
            game["Star"].SetActive(false);
        }
        else
        {
            game.Get<artificialObjectGravity>("Crate").useCenterPointActive = false;
        }

        // It is still rising at nearly 10 a second when the pull ends, so it climbs to about 19
        // first and needs some three of these six seconds to land.
        game.Run(6);
        Assert.InRange(crate.Position.Y, 0f, 1f);
        // Both are switched on again, whichever was off, and the crate has to rise once more: from
        // about 0.5 on the ground to some 5.4 after a second.
        game["Star"].SetActive(true);
        game.Get<artificialObjectGravity>("Crate").useCenterPointActive = true;
        game.Run(1);
        Assert.InRange(crate.Position.Y, 4f, 6f);
    }

    /// <summary>In there it floats, and outside it is like all others.</summary>
    [Fact]
    public void WhatIsThrownOutOfARoomWithoutWeightFallsOutside()
    {
        using TestGame game = TestGame.Load("gravity-room");
        game[Hero].Transform.Position = new Vector3(0f, 1.5f, 0f);
        game.Run(1);
        SceneObject crate = game.Scene.Copy(game.Scene.Templates.Find("crate")!, new Vector3(0f, 2.5f, -2f), Quaternion.Identity);
        Rigidbody body = crate.Get<Rigidbody>()!;
        body.ComeOff(game[Hero]);
        body.Velocity = new Vector3(0f, 0f, -3f);
        game.Run(0.5);
        // After half a second it has flown about 1.5 and is still in the room; with weight it
        // would have sunk by more than 1.
        Assert.Equal(2.5f, crate.Transform.Position.Y, 0.05f);
        game.Run(4);
        Assert.True(crate.Transform.Position.Z < -5f && crate.Transform.Position.Y < 1f, $"it is at {crate.Transform.Position}");
    }

    /// <summary>
    /// The kite has no gravity of its own from the start, and the planet beneath must not lend it
    /// one: three seconds later it still hangs at 14.
    /// </summary>
    [Fact]
    public void WhatFliesByItselfFliesOverAPlanetToo()
    {
        using TestGame game = TestGame.FromObjects("""
            { "template": "planet" }, { "name": "Kite", "position": [0, 14, 0], "solid": { "size": 0.5 }, "Rigidbody": { "useGravity": false } },
            { "template": "game", "inside": { "Players/Player": { "position": [0, 10.75, -0.6] } } },
            """);
        game.Run(3);
        Assert.Equal(14f, game["Kite"].Transform.Position.Y, 0.05f);
    }

    [Fact]
    public void AnUpdraftLiftsWhoStandsInIt()
    {
        using TestGame game = TestGame.Load("on-foot");
        game.Run(0.5);
        Transform hero = game[Hero].Transform;
        float ground = hero.Position.Y;
        SceneObject fan = game.Scene.Create("Fan");
        // The wind blows along the fan's forward direction, so that is turned upwards.
        fan.Transform.Rotation = Rotation.Look(Vector3.UnitY, Vector3.UnitZ);
        addForceToObjectSystem wind = fan.Add<addForceToObjectSystem>();
        (wind.forceAmountCharacters, wind.forceModeCharacters) = (0.5f, ForceMode.VelocityChange);
        wind.addNewObject(hero.Object);
        game.Run(1);
        // At least 1 shows that he is lifted, at most 20 that he isn't shot into the sky.
        Assert.InRange(hero.Position.Y - ground, 1f, 20f);
    }

    /// <summary>He would end up in it.</summary>
    [Fact]
    public void NobodyLiftsWhatHeStandsOn()
    {
        using TestGame game = TestGame.Load("on-foot");
        SceneObject crate = game.Scene.Copy(game.Scene.Templates.Find("crate")!, new Vector3(-20f, 0.5f, -20f), Quaternion.Identity);
        game.Run(1);
        game[Hero].Transform.Position = crate.Transform.Position + new Vector3(0f, 0.5f, 0f);
        game.Run(0.5);
        // He must really be standing on the crate, or the refusal below could have another cause.
        Assert.Equal(crate, Ground.Of(game[Hero]).Object);
        // A refusal is a null result, where a successful take returns the hold.
        Assert.Null(heldThing.take(crate, game.Get<health>(Hero), new holdWay(), static () => { }));
    }

    /// <summary>It swings where it hangs, glides there, turns, or is where its leader is.</summary>
    [Theory]
    [InlineData("moveObject", "{ \"speed\": 1, \"moveAmount\": 1, \"direction\": [1, 0, 0] }")]
    [InlineData("moveObjectSmoothlySystem", "{}")]
    [InlineData("rotateObjects", "{ \"direccion\": [0, 20, 0] }")]
    [InlineData("followObjectPositionSystem", "{ \"objectToFollow\": \"Leader\" }")]
    public void WhatIsMovedDoesNotFall(string mover, string values)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "crate", "name": "Crate", "position": [0, 5, 0], "{{mover}}": {{values}} }, { "name": "Leader", "position": [0, 5, 0] },
            """);
        SceneObject crate = game["Crate"];
        game.Run(4);
        Assert.Equal(5f, crate.Transform.Position.Y, 0.1f);
        // A crate that is put back in its place over and over could still gather falling speed,
        // nearly 40 after four seconds, and shoot down once released.
        Assert.InRange(MathF.Abs(crate.Get<Rigidbody>()!.Velocity.Y), 0f, 0.5f);
    }
}
