/*
 * Drops a ball over a lake that lies above flat land, once within its surface and once beside it,
 * and looks where it comes to rest.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class LakeTests
{
    /// <summary>What keeps heads above the water would be a floor in the air over lower land.</summary>
    [Theory]
    [InlineData(0f, 2.5f)]
    [InlineData(20f, 0f)]
    public void ItsBedIsAsWideAsItsSurface(float x, float height)
    {
        using var game = TestGame.FromObjects("""
            { "name": "Land", "position": [0, -0.5, 0], "solid": { "size": [60, 1, 60] } },
            { "template": "lake", "position": [0, 4, 0], "inside": { "Surface": { "MeshRenderer": { "size": [20, 1, 20] } } } },
            { "name": "Ball", "position": [0, 6, 0], "solid": { "shape": "sphere" }, "Rigidbody": {} },
            """);
        game["Ball"].Transform.Position = new Vector3(x, 6f, 0f);
        game.Run(4);
        // The land's top is at 0 and the ball's middle rests 0.5 above its support.
        Assert.Equal(height + 0.5f, game["Ball"].Transform.Position.Y, 0.1f);
    }
}
