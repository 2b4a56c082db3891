using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class LandscapeTests
{
    [Fact]
    public void TheGroundIsAsHighAsTheLevelSaysAndAsSolidAsItLooks()
    {
        using var game = TestGame.Load("landscape");
        game.Frames(1);
        Landscape land = game.Get<Landscape>("Ground");
        Assert.Equal(-1.4f, land.HeightAt(-8, 4), 0.01f);
        Assert.Equal(3f, land.HeightAt(13, 12), 0.01f);
        Assert.Equal(1f, land.WayAt(0, -12));
        Assert.True(land.HeightAt(33, 0) > 3f, "no rim");

        // Triangles cut across the curves between their corners, so solid ground may differ by a hand.
        foreach (Vector2 place in new Vector2[] { new(0, -5), new(-8, 4), new(13, 12), new(20, -20), new(-15, 9) })
        {
            Assert.True(game.Scene.Physics.RayCast(new Vector3(place.X, 15, place.Y), -Vector3.UnitY, out RayHit hit, 30, LayerMask.Everything));
            Assert.Equal(land.HeightAt(place.X, place.Y), hit.Point.Y, 0.15f);
        }
    }

    [Fact]
    public void TreesKeepAwayFromPathsWaterAndWalls()
    {
        using var game = TestGame.Load("training-ground");
        game.Frames(1);
        Landscape land = game.Get<Landscape>("Valley/Ground");
        foreach (string wood in new[] { "Pines", "Trees" })
        {
            IReadOnlyList<Transform> trees = [.. game[$"Valley/{wood}"].Transform.Children];
            Assert.True(trees.Count > 10);
            foreach (Transform tree in trees)
            {
                Vector3 place = tree.Position;
                Assert.Equal(0f, land.WayAt(place.X, place.Z));
                Assert.Equal(land.HeightAt(place.X, place.Z), place.Y, 0.4f);
                Assert.True(place.Y >= 0f, $"{tree} stands in the water");
            }
        }
    }
}
