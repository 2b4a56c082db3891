/*
 * Checks that a campfire keeps a falling body out but lets vehicles pass. Both tests build a scene
 * with the fire at the origin, so positions can be read as distances from it.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class CampfireTests
{
    [Theory]
    [InlineData(0f)]
    [InlineData(0.3f)]
    public void NobodyWhoFallsThereLiesInIt(float aside)
    {
        using var game = TestGame.FromObjects("""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game", "inside": { "Players/Player": { "position": [0, 0, -12] } } },
            { "template": "campfire" }, { "template": "guard", "name": "Guard", "position": [0, 0, 1.1], "rotation": 180 }
            """);
        game.Run(0.3);
        Transform guard = game["Guard"].Transform;
        // Moves him up to the fire; the sideways shift of 0.3 makes him fall past its middle as
        // well.
        guard.Position = new Vector3(aside, 0f, 0.75f);
        game.Run(0.1);
        guard.Object.Get<health>()!.killCharacter(Vector3.UnitZ, guard.Position + new Vector3(0f, 1.2f, 0.2f), null, null, true);
        game.Run(4);
        Transform hips = guard.Object.Get<Animator>()!.Bone(HumanBone.Hips)!;
        // Measured along the ground: at least 1 m from the fire, yet no more than 3, so he wasn't
        // hurled off.
        Assert.InRange(hips.Position.OnPlane(Vector3.UnitY).Length(), 1f, 3f);
    }

    [Theory]
    [InlineData("hovercraft")]
    [InlineData("car")]
    public void VehiclesDriveOverIt(string vehicle)
    {
        using var game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [100, 1, 100] } },
            { "template": "game", "inside": { "Players/Player": { "position": [9, 0, 0] } } },
            { "template": "campfire" }, { "template": "{{vehicle}}", "name": "Craft", "position": [0, 0.6, -9] }
            """);
        game.Run(1);
        Rigidbody craft = game.Get<Rigidbody>("Craft");
        // Started by hand, with a driver who never walks to it.
        game.Get<vehicleHUDManager>("Craft").manualStartOrStopVehicle(true, game["Game/Players/Player 1/Character"]);
        game.Run(1);
        game.Scene.Input.Press(KeyCode.W);
        craft.Velocity = new Vector3(0f, 0f, 12f);
        // From -9 to 4 are 13 m, about 1.1 seconds at 12 m/s. The limit leaves time for slowing
        // down, but not for getting stuck.
        game.RunUntil(() => craft.Transform.Position.Z > 4f, atMost: 3);
    }
}
