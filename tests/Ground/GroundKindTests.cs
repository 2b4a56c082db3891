/*
 * Asks a Landscape what its ground is made of, at points that a ray from above meets and at points
 * far outside its size. Main names the kind, and the four shares of a GroundMix must add up to
 * one.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class GroundKindTests
{
    /// <summary>The room has a path, a pond with a sandy shore, a steep terrace and meadows.</summary>
    [Theory]
    [InlineData(1, -5, GroundKind.Way)]
    [InlineData(-8, 4, GroundKind.Sand)]
    [InlineData(11, 17.5f, GroundKind.Rock)]
    [InlineData(-10, -10, GroundKind.Grass)]
    public void TheGroundThatARayMeetsTellsItsKind(float x, float z, GroundKind kind)
    {
        using var game = TestGame.Load("landscape");
        Assert.True(game.Scene.Physics.RayCast(new Vector3(x, 50f, z), -Vector3.UnitY, out RayHit hit, 100f, LayerMask.Of(0)));
        GroundMix mix = Landscape.Of(hit.Object)!.GroundAt(hit.Point);
        Assert.Equal(kind, mix.Main);
        Assert.Equal(1f, mix.Way + mix.Sand + mix.Rock + mix.Grass, 1e-4f);
    }

    [Fact]
    public void BeyondTheRimItGoesOnAsItEnds()
    {
        using var game = TestGame.FromText("""
            { "objects": [{ "name": "Ground", "position": [5, 0, 0], "Landscape": { "size": [20, 20], "ways": [{ "points": [[0, 0, 0], [12, 0, 0]] }] } }] }
            """);
        var land = game.Get<Landscape>("Ground");
        // The ground is only 20 wide, yet x = 100 still counts as path because it lies in line
        // with it. Nine to the side, it is grass.
        Assert.Equal(GroundKind.Way, land.GroundAt(new Vector3(100f, 0f, 0f)).Main);
        Assert.Equal(GroundKind.Grass, land.GroundAt(new Vector3(100f, 0f, 9f)).Main);
    }
}
