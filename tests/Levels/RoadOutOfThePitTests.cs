using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>In "The stolen light" the road out of the pit bends beside a cut, with a fence before it.</summary>
public sealed class RoadOutOfThePitTests
{
    /// <summary>Between the fence and the bank at its corner there is room for whoever holds on to the fence.</summary>
    [Theory]
    [InlineData(-22f)]
    [InlineData(-10f)]
    [InlineData(8f)]
    [InlineData(26f)]
    public void WhoeverRunsAlongTheFenceGetsRoundItsCorner(float heading)
    {
        using var game = TestGame.Load("stolen-light");
        Transform hero = game.Scene.Find<playerController>()!.Transform;
        game.Scene.Input.PlugGamepad(1, "Gamepad");
        hero.Position = new Vector3(19f, 3.6f, 13.9f);
        game.Run(0.5);
        (float right, float ahead) = MathF.SinCos(heading * Maths.DegreesToRadians);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftX, right);
        game.Scene.Input.MoveGamepad(1, GamepadAxis.LeftY, ahead);
        game.RunUntil(() => hero.Position.Z > 21f, atMost: 4);
        Assert.InRange(hero.Position.Y, 4.5f, 5.5f);
    }
}
