/*
 * Two checks on the unseen wall that closes a level, each run in its own scene. The first walks or
 * flies a player into a copy of the wall and looks for its message on the HUD. The second builds a
 * slope from object text, sends a car up it against the wall and records the steepest pitch of the
 * car's nose. Both depend on the approach running along +Z, which is where the wall is put.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>Nobody sees what holds him at the end of a level: he reads it, on foot and in the air.</summary>
public sealed class LevelBorderTests
{
    [Theory]
    [InlineData("guard", false)]
    [InlineData("flyer", true)]
    public void WhoRunsAgainstTheEndOfALevelReadsThatItIsOne(string room, bool flies)
    {
        using var game = TestGame.Load(room);
        game.Run(0.3);
        if (flies)
        {
            game.GetIn<flyingController>("Flyer");
            // He has to be off the ground before the wall is set up, as its place is taken from
            // where he is now.
            game.Hold(1.5, KeyCode.Space);
        }

        Transform hero = game["Game/Players/Player 1/Character"].Transform;
        game.Scene.Copy(game.Scene.Templates.Find("unseen-wall")!, hero.Position + new Vector3(0f, 0f, 5f), Quaternion.Identity);
        // Checked before he moves, so that the words found later can only come from running into
        // the wall.
        Assert.DoesNotContain("farther", Told());
        game.Hold(3, KeyCode.W);
        Assert.Contains("farther", Told());

        string Told() => game.Get<Text>("Game/Players/Player 1/HUD/Device Message/Words").Value;
    }

    /// <summary>On the rim of a valley the wall doesn't turn its speed upwards.</summary>
    [Theory]
    [InlineData(25f, 20f)]
    [InlineData(40f, 20f)]
    [InlineData(40f, 30f)]
    public void WhatDrivesUpASlopeAgainstItStaysOnItsWheels(float slope, float speed)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "name": "Slope", "position": [0, 0, 0], "rotation": [{{-slope}}, 0, 0], "solid": { "size": [60, 0.1, 120], "material": "concrete" } },
            { "template": "car", "name": "It", "position": [0, 0.1, 0], "rotation": [{{-slope}}, 0, 0] },
            { "template": "unseen-wall", "position": [0, 0, 16] },
            { "template": "game", "inside": { "Players/Player": { "position": [-8, 0.3, 0] } } }
            """);
        Rigidbody vehicle = game["It"].Get<Rigidbody>()!;
        game.Run(0.5);
        game.Get<IKDrivingSystem>("It/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(0.5);
        // The car starts at full speed along its own nose, which already points up the slope, and
        // W keeps the engine pushing once the wall stops it.
        vehicle.Velocity = vehicle.Transform.Forward * speed;
        game.Scene.Input.Press(KeyCode.W);
        float steepest = 0f;
        game.RunUntil(
            () =>
            {
                // The height part of a unit forward vector is the sine of the pitch: about 0.42
                // gives 25 degrees. The maximum is kept because a car that rears up may have
                // dropped back by the end.
                steepest = MathF.Max(steepest, MathF.Asin(vehicle.Transform.Forward.Y) * Maths.RadiansToDegrees);
                return game.Scene.Time.Now > 6;
            },
            atMost: 8);
        // For a slope of 25 degrees this allows 20 to 45. The lower bound proves that the car did
        // stand on the slope, the upper one that its nose was not thrown up.
        Assert.InRange(steepest, slope - 5f, slope + 20f);
    }
}
