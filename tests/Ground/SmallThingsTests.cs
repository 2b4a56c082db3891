using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>People walked through signs, and into the wheels of whatever was parked there.</summary>
public sealed class SmallThingsTests
{
    private const string Hero = "Game/Players/Player 1/Character";

    [Theory]
    [InlineData("key-sign", "Back", 0.6f, 0f)]
    [InlineData("car", "Wheels/Front Left", 0f, -90f)]
    [InlineData("car", "Wheels/Back Right", 0f, 90f)]
    [InlineData("motorbike", "Wheels/Front", 0f, 0f)]
    public void NobodyWalksThroughThem(string template, string part, float aside, float from)
    {
        using TestGame game = Stand(template);
        game.Run(1);
        Vector3 way = Rotation.AngleAxis(from, Vector3.UnitY).Rotate(Vector3.UnitZ), side = Vector3.Cross(Vector3.UnitY, way);
        Vector3 place = game[$"It/{part}"].Transform.Position with { Y = 0f };
        Transform hero = game[Hero].Transform;
        hero.SetPose(place + (way * 1.6f) + (side * aside), Rotation.Look(-way));
        game.Get<playerCamera>("Game/Players/Player 1/Camera Rig").Transform.Rotation = hero.Rotation;
        game.Scene.Input.Press(KeyCode.W);
        float nearest = float.PositiveInfinity;
        for (int i = 0; i < 75; i++)
        {
            // He may go round it.
            game.Frames(1);
            nearest = MathF.Min(nearest, (hero.Position - place - (side * aside)).OnPlane(Vector3.UnitY).Length());
        }

        Assert.InRange(nearest, 0.2f, 0.8f);
    }

    /// <summary>What is only in people's way wedges no crate.</summary>
    [Fact]
    public void OthersPassABoardThatStopsPeople()
    {
        using TestGame game = Stand("key-sign");
        Rigidbody ball = game.Scene.Create("Ball", new Vector3(0.6f, 1.62f, 1f)).Add<Rigidbody>();
        ball.Object.Add<SphereCollider>(static shape => shape.Radius = 0.1f);
        ball.Velocity = new Vector3(0f, 1f, -8f);
        game.Run(0.3);
        Assert.True(ball.Transform.Position.Z < -0.8f);
    }

    private static TestGame Stand(string template) => TestGame.FromObjects($$"""
        { "name": "Floor", "position": [0, -0.5, 0], "solid": { "size": [60, 1, 60], "material": "concrete" } },
        { "template": "{{template}}", "name": "It"{{(template == "key-sign" ? """, "keySign": { "action": "Jump" }""" : "")}} },
        { "template": "game", "inside": { "Players/Player": { "position": [-10, 0, 0] } } }
        """);
}
