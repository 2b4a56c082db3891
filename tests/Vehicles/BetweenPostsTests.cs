/*
 * Sends a ridden vehicle at a row of posts from thirty starting poses, forwards and then in
 * reverse, and fails if it stays stuck. One scene and one driver serve the thirty runs of a theory
 * row, so pose and speeds are set anew before each.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>A narrow vehicle that goes in between two posts isn't held there by their sides: keys lead it out again.</summary>
public sealed class BetweenPostsTests
{
    /// <param name="vehicle">A template.</param>
    /// <param name="gap">Metres from one post to the next.</param>
    [Theory]
    [InlineData("motorbike", 0.65f)]
    [InlineData("hoverboard", 0.75f)]
    public void ItGetsBackTheWayItCame(string vehicle, float gap)
    {
        // With $$ double braces are filled in, and single ones stay as JSON. For a gap of 0.65 the
        // posts stand at x = -1.3, -0.65, 0, 0.65 and 1.3, with 0.25 free between them.
        using var game = TestGame.FromObjects($$"""
            { "name": "Floor", "position": [0, -0.5, 0], "solid": { "size": [60, 1, 60], "material": "concrete" } },
            { "name": "Post", "position": [{{-2 * gap}}, 1.5, 0], "repeat": { "count": 5, "step": [{{gap}}, 0, 0] }, "solid": { "shape": "cylinder", "steps": 10, "size": [0.4, 3, 0.4] } },
            { "template": "{{vehicle}}", "name": "It", "position": [0, 0.4, -8], "vehicleHUDManager": { "invincible": true, "minCollisionVelocityToLaunch": 999 } },
            { "template": "game", "inside": { "Players/Player": { "position": [-10, 0, 0] } } }
            """);
        game.Run(0.5);
        game.Get<IKDrivingSystem>("It/Seats").setDriverExternally(game["Game/Players/Player 1/Character"]);
        game.Run(0.5);
        Rigidbody it = game.Get<Rigidbody>("It");
        foreach (float turn in new float[] { -25f, 0f, 25f })
        {
            for (int tenth = 0; tenth < 10; tenth++)
            {
                float x = gap * tenth / 10f;
                var facing = Rotation.Euler(0f, turn, 0f);
                // It starts 4 back along its heading and so aims at x on the line of posts: at 0
                // degrees from z = -4.
                it.Transform.SetPose(new Vector3(x, 0.4f, 0f) - (facing.Rotate(Vector3.UnitZ) * 4f), facing);
                it.Velocity = it.AngularVelocity = Vector3.Zero;
                game.Hold(2.4, KeyCode.W);
                Vector3 held = it.Transform.Position;
                game.Hold(2, KeyCode.S);
                Assert.True(game.Get<vehicleKind>("It").driving);
                // Either position may show that it got through, as reversing can bring it back.
                bool isThrough = MathF.Max(held.Z, it.Transform.Position.Z) > 0.8f;
                Assert.True(
                    isThrough || Vector3.Distance(held, it.Transform.Position) > 0.7f, $"from {x:0.00} m at {turn}° it stays at {held}");
            }
        }
    }
}
