using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public class WayTests
{
    private const string Ground = """{ "name": "Ground", "position": [0, -0.5, 0], "solid": { "size": [40, 1, 40] } }""";

    private readonly NavigationPath path = new();

    /// <summary>Forty pillars and walls at random: no way may touch one, and none may be much longer than the shortest on a fine grid.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void Ways_are_free_and_short(int seed)
    {
        var random = new RandomSource(seed);
        var field = new ObstacleField(random, count: 40, reach: 15f);
        using TestGame game = TestGame.FromText($$"""{ "objects": [{{Ground}}, {{field.Level}}] }""");
        for (int i = 0; i < 25; i++)
        {
            Vector3 from = field.FreePlace(random), to = field.FreePlace(random);
            float shortest = field.ShortestWay(from, to);
            Assert.True(game.Scene.Navigation.FindPath(from, to, path));
            if (float.IsInfinity(shortest))
            {
                continue;
            }

            Assert.Equal(PathStatus.Complete, path.Status);
            Assert.InRange(path.LengthFrom(path.Corners[0], 1), Vector3.Distance(from, to) * 0.999f - 0.3f, (shortest * 1.15f) + 0.3f);
            for (int corner = 1; corner < path.Corners.Count; corner++)
            {
                Assert.True(field.IsFree(path.Corners[corner - 1], path.Corners[corner], 0.15f), $"{path.Corners[corner - 1]} to {path.Corners[corner]}");
            }
        }
    }
}
