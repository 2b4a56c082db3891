using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

public sealed class StoreyTests
{
    private const string Floor = """{ "name": "Floor", "stand": [-1, 2.8, 0], "solid": { "size": [7.7, 0.2, 7.7] } },""";
    private const string Gallery = """{ "name": "Gallery", "stand": [-3, 2.8, 0], "solid": { "size": [3.7, 0.2, 7.7] } },""";
    private const string Roof = """{ "name": "Roof", "stand": [0, 6, 0], "solid": { "size": [10.6, 0.2, 8.6] } },""";

    /// <summary>
    /// Of two rooms one above another each keeps its light, beside a stairwell too. A hall with a gallery is one room, and so is a terrace.
    /// Whoever carries the lamp about has light in all of them.
    /// </summary>
    [Theory]
    [InlineData(Floor + Roof, 5.4f, true, false)]
    [InlineData(Floor + Roof, 2.2f, false, true)]
    [InlineData(Gallery + Roof, 5.4f, true, true)]
    [InlineData(Floor, 5.4f, true, true)]
    public void ALampShinesThroughNoFloor(string house, float height, bool isUpstairsLit, bool isDownstairsLit)
    {
        using TestGame game = TestGame.FromText($$"""
            { "objects": [
              { "name": "Eye", "position": [0, 3, -14], "Camera": {} },
              { "name": "Ground", "stand": [0, -0.2, 0], "solid": { "size": [30, 0.2, 30] } },
              { "name": "Front", "stand": [0, 0, -4], "repeat": { "count": 2, "step": [0, 0, 8] }, "solid": { "size": [10, 6, 0.3] } },
              { "name": "Side", "stand": [-5, 0, 0], "repeat": { "count": 2, "step": [10, 0, 0] }, "solid": { "size": [0.3, 6, 8] } },
              {{house}}
              { "name": "Lamp", "position": [-2, {{height.ToString(System.Globalization.CultureInfo.InvariantCulture)}}, 0], "Light": { "range": 9 } }] }
            """);
        game.Frames(2);
        var lamps = new Lamps();
        Refresh();
        Assert.Equal((isUpstairsLit, isDownstairsLit), (IsLit(3f), IsLit(0f)));

        // A wall of both rooms is painted in two parts.
        UInt128 wall = lamps.Reaching(new Bounds(new Vector3(-5f, 0f, 3.8f), new Vector3(5f, 6f, 4.2f)));
        Assert.Equal(isUpstairsLit != isDownstairsLit, lamps.FeaturesFor(wall).HasFlag(SurfaceFeatures.Storeys));

        game["Lamp"].Transform.Position += Vector3.UnitX;
        Refresh();
        Assert.True(IsLit(3f) && IsLit(0f));

        void Refresh() => lamps.Refresh(game.Scene.Rendering, new View(game.Get<Camera>("Eye")));

        bool IsLit(float floor) => lamps.Reaching(new Bounds(new Vector3(-2.4f, floor, 1.6f), new Vector3(-1.6f, floor + 0.8f, 2.4f))) != 0;
    }
}
