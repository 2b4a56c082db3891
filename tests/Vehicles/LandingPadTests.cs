/*
 * Sets a flyer down at three offsets on a pad, lets it settle, then seats a driver and checks that
 * three seconds of Space lift it more than a metre.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class LandingPadTests
{
    /// <summary>Also half on its rim, where nobody sees what the skids stand on.</summary>
    [Theory]
    [InlineData(-4.4f, -2.2f)]
    [InlineData(3.5f, -3.4f)]
    [InlineData(-4.9f, -0.2f)]
    public void AFlyerRisesFromWhereverItLanded(float x, float z)
    {
        using var game = TestGame.Load("homeward");
        game.Run(0.5);
        vehicleHUDManager flyer = game.Get<vehicleHUDManager>("Second flyer");
        flyer.Transform.SetPose(game["Hill pad"].Transform.Position + new Vector3(x, 0.6f, z), Rotation.Euler(0f, 180f, 0f));
        game.Run(5);
        // Read only after five seconds, because it starts 0.6 m above the pad's position and the
        // height it comes to rest at depends on the offset.
        float rest = flyer.Transform.Position.Y;
        flyer.IKDrivingManager!.setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(1);
        game.Hold(3, KeyCode.Space);
        Assert.True(flyer.Transform.Position.Y > rest + 1f, $"It rose {flyer.Transform.Position.Y - rest} m.");
    }
}
