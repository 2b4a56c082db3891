using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class MeadowTests
{
    /// <summary>The room's path leads through one square, its terrace's steep side through another; in a third a floor is built.</summary>
    [Fact]
    public void GrassGrowsOnOpenGroundOnly()
    {
        using var game = TestGame.Load("landscape");
        var meadow = game.Get<Meadow>("Ground/Meadow");
        game.Scene.Create("Floor", new Vector3(-14f, 0f, -14f)).Add<BoxCollider>(floor => floor.Size = new Vector3(4f, 3f, 4f));

        Assert.NotEmpty(Grown(-3, -3));
        Assert.DoesNotContain(Grown(-4, -4), tuft => MathF.Abs(tuft.Position.X + 14f) < 2f && MathF.Abs(tuft.Position.Z + 14f) < 2f);
        Assert.Empty(Grown(100, 0));
        Landscape land = game.Get<Landscape>("Ground");
        Assert.All(Grown(0, -2), tuft => Assert.Equal(GroundKind.Grass, land.GroundAt(tuft.Position).Main));

        GrassTuft[] Grown(int column, int row) => meadow.TileAt(column, row, mayGrow: true)!;
    }
}
