using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class SunlightTests
{
    [Fact]
    public void DuskFallsWithinSecondsAndALevelBeginsInItsOwnLight()
    {
        using TestGame game = TestGame.FromText("""
            { "objects": [{ "name": "Day", "Atmosphere": { "ambientLight": 1 }, "children": [{ "name": "Sun", "Light": { "type": "sun", "intensity": 1 } }] }] }
            """);
        game.Frames(1);
        Light sun = game.Get<Light>("Day/Sun");
        var seen = new Sunlight();
        float Look(float time)
        {
            seen.Refresh(game.Scene.Rendering, time);
            return seen.Light.X;
        }

        float day = Look(10f);
        sun.Intensity = 0.5f;
        Assert.InRange(Look(10.02f), day * 0.9f, day * 0.999f);
        Assert.InRange(Look(10.5f), day * 0.55f, day * 0.9f);
        Assert.InRange(Look(12f), day * 0.5f, day * 0.52f);
        sun.Intensity = 1f;
        Assert.Equal(day, Look(0f));
    }
}
