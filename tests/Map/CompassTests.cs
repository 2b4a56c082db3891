using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class CompassTests
{
    private const string Player = "Game/Players/Player 1";

    /// <summary>A head that came to rest turned the camera meanwhile, and the compass told another direction.</summary>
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
        game.Scene.Find<headBob>()!.stopBobRotation();
        for (int i = 0; i < 30; i++)
        {
            game.Frames(1);
            Vector3 look = game.Scene.Rendering.MainCamera!.Transform.Forward;
            float heading = MathF.Atan2(look.X, look.Z) * Maths.RadiansToDegrees;
            Assert.Equal(180f - heading, map.south!.Offset.X / map.compassScale, 2f);
        }
    }
}
