using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Standing on another wall than before: the body, the view, the stick, and everything that falls.</summary>
public sealed class GravityTurnTests : IDisposable
{
    private readonly TestGame game = TestGame.Load("gravity-power");

    private playerController Player => game.Get<playerController>("Game/Players/Player 1/Character");

    private gravitySystem Gravity => game.Get<gravitySystem>("Game/Players/Player 1/Character");

    private Transform Rig => game["Game/Players/Player 1/Camera Rig"].Transform;

    public void Dispose() => game.Dispose();

    [Fact]
    public void TurnsSoftlyAndStandsOnTheWall()
    {
        game.Run(1);
        Gravity.changeGravityDirectionDirectly(Vector3.UnitX, false);
        Quaternion before = Rig.Rotation;
        for (double passed = 0; Gravity.isCharacterRotatingToSurface(); passed += 0.02)
        {
            game.Frames(1);
            Assert.True(passed < 0.6, "it takes longer than half a second");
            Assert.True(Rotation.Angle(before, Rig.Rotation) < 10f, "the picture jumps");
            Assert.True(Maths.Angle(Rig.Up, Player.Transform.Up) < 1f, "body and picture go different ways");
            before = Rig.Rotation;
        }

        game.RunUntil(() => Player.isPlayerOnGround());
        game.Run(0.5);
        Assert.Equal(Vector3.UnitX, Gravity.getCurrentNormal());
        Assert.Equal(-12f, Player.Transform.Position.X, 0.03f);
        Assert.True(Maths.Angle(Player.Transform.Up, Vector3.UnitX) < 0.1f);

        // The stick leads up the picture.
        Vector3 start = Player.Transform.Position, ahead = Rig.Forward;
        game.Hold(1, KeyCode.W);
        Assert.True(Vector3.Dot(Player.Transform.Position - start, ahead) > 2f);
        Assert.Equal(-12f, Player.Transform.Position.X, 0.03f);
    }
}
