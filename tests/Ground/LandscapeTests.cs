/*
 * Tests a Landscape by what others meet of it: rays on its solid mesh, a character who runs up a
 * bank, trees that stand on it, and the simpler tiles for seeing it from afar. HeightAt and WayAt
 * give the ground as computed, and several tests compare that with the ground as built. Each test
 * makes its own game; one holds several at once, because it is about what games share.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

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
            // From 15 down to -15, which covers both the pond and the hills.
            Assert.True(game.Scene.Physics.RayCast(new Vector3(place.X, 15, place.Y), -Vector3.UnitY, out RayHit hit, 30, LayerMask.Of(0)));
            Assert.Equal(land.HeightAt(place.X, place.Y), hit.Point.Y, 0.15f);
        }
    }

    /// <summary>Games share the ground that they have in common, but what one of them changes is its own.</summary>
    [Fact]
    public void TheNextGameBeginsWithTheGroundOfItsLevel()
    {
        using TestGame first = WithHill(3), again = WithHill(3), higher = WithHill(4);
        // Changed while two other games already run and before the last one begins, so that
        // neither kind may notice it.
        first.Get<Landscape>("Ground").Places[0].Height = 8f;
        using TestGame last = WithHill(3);
        // The very same object, not an equal one: the last game gets the mesh of the first
        // although the first has changed its places since.
        Assert.Same(first.Get<MeshCollider>("Ground/Solid").Mesh, last.Get<MeshCollider>("Ground/Solid").Mesh);
        foreach ((TestGame game, float height) in new[] { (again, 3f), (higher, 4f), (last, 3f) })
        {
            Assert.Equal(height, game.Get<Landscape>("Ground").HeightAt(5, 5), 0.01f);
            Assert.True(game.Scene.Physics.RayCast(new Vector3(5, 15, 5), -Vector3.UnitY, out RayHit hit, 30));
            Assert.Equal(height, hit.Point.Y, 0.01f);
        }

        static TestGame WithHill(int height) => TestGame.FromObjects(
            $$"""{ "name": "Ground", "Landscape": { "size": [40, 40], "places": [{ "at": [5, 5], "height": {{height}} }] } }""");
    }

    /// <summary>
    /// From afar the ground is simpler, but has no gap: inside, two triangles share each edge, and tiles meet in the same corners.
    /// </summary>
    [Fact]
    public void GroundFromAfarHasNoGaps()
    {
        using var game = TestGame.Load("landscape");
        game.Frames(1);
        // Children without a renderer or without a mesh drop out here.
        Mesh[] tiles = [.. game["Ground"].Transform.Children.Select(static part => part.Object.Get<MeshRenderer>()?.Mesh).OfType<Mesh>()];
        Assert.NotEmpty(tiles);
        foreach (Mesh near in tiles)
        {
            Mesh far = Assert.Single(near.Simpler);
            // Positions must be exactly equal. As the rim is the same near and far, a simple tile
            // fits a neighbour that is shown in full.
            Assert.Equal(Rim(near), Rim(far));
            // The area as seen from above must fill the tile's box, so a hole inside shows even if
            // the rim is right.
            Assert.Equal(near.Bounds.Size.X * near.Bounds.Size.Z, Area(far), 0.01f);
        }

        Assert.True(tiles.Sum(static tile => tile.Simpler[0].Triangles.Length) < tiles.Sum(static tile => tile.Triangles.Length) * 0.6f);

        static HashSet<(Vector3, Vector3)> Rim(Mesh mesh)
        {
            HashSet<(Vector3 From, Vector3 To)> open = [];
            for (int i = 0; i < mesh.Triangles.Length; i++)
            {
                // The next corner of the same triangle: after index 2 comes 0 again, after 5 comes
                // 3.
                Vector3 from = mesh.Vertices[mesh.Triangles[i]], to = mesh.Vertices[mesh.Triangles[i % 3 == 2 ? i - 2 : i + 1]];
                // Neighbours run along their common edge in opposite directions, so the second
                // removes what the first added, and what stays is the rim. Positions are compared
                // rather than indices, so doubled vertices do no harm. If the same edge comes
                // twice in one direction, Add returns false and the test fails.
                Assert.True(open.Remove((to, from)) || open.Add((from, to)));
            }

            return open;
        }

        // Half the upward part of the cross product is the area seen from above: 0.5 for a
        // triangle with two sides of 1 at a right angle. One that faces down would be subtracted.
        static float Area(Mesh mesh) => mesh.Triangles.Chunk(3).Sum(corners =>
            Vector3.Cross(mesh.Vertices[corners[1]] - mesh.Vertices[corners[0]], mesh.Vertices[corners[2]] - mesh.Vertices[corners[0]]).Y
            * 0.5f);
    }

    /// <summary>A bank of three metres: one looks as if people could get up, and holds them if it is left so; one is a wall.</summary>
    [Theory]
    [InlineData(3.6f, "true", true)]
    [InlineData(3.6f, "false", false)]
    [InlineData(1.6f, "true", false)]
    public void WhoRunsUpABankGetsUpOrSeesAWall(float slope, string isFair, bool getsUp)
    {
        // The square place reaches from z = 10 to z = 30, and the walker starts before it at z =
        // 3. He gets up only with both the slope of 3.6 and fair banks; neither is enough alone.
        using var game = TestGame.FromObjects($$"""
            {
              "name": "Ground",
              "Landscape": {
                "size": [60, 60], "cell": 1.2, "waves": 0, "hasFairBanks": {{isFair}},
                "places": [{ "at": [0, 20], "size": [60, 20], "height": 3, "slope": {{slope}}, "isSquare": true }],
              },
            },
            { "template": "character", "name": "Walker", "position": [0.4, 0.1, 3] }
            """);
        playerController walker = game.Get<playerController>("Walker");
        walker.usedByAI = true;
        game.Run(0.5);
        walker.Move(new AINavMeshMoveInfo { moveInput = Vector3.UnitZ });
        game.Run(4);
        // The top is at 3, so 2.5 tells those who are up from those who are stuck at the foot.
        Assert.Equal(getsUp, walker.Transform.Position.Y > 2.5f);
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
            // Without trees the loop below would pass without checking anything.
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
