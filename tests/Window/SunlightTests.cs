/*
 * Pins how Sunlight follows a changing sun: a new intensity, direction or sky colour is approached
 * over seconds of the time given to Refresh, while a step back in time or a reloaded level shows
 * the new light at once. Each test keeps one Sunlight through its calls, because what it saw
 * before decides what it shows next.
 */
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
        Assert.Equal(day * 0.5f, Look(12f), 0.0001f);
        sun.Intensity = 1f;
        // Time steps back from 12 to 0, so the full light must be there without a fade.
        Assert.Equal(day, Look(0f));
        Assert.Equal(day, Look(10f));

        // Who looked away while it was loaded, however short, sees no other level's light in it.
        game.Scene.ReloadLevel();
        game.Frames(2);
        game.Get<Light>("Day/Sun").Intensity = 0.5f;
        // Only 0.3 seconds after the last look, a fade would still be under way: above, 0.48
        // seconds had to leave at least 0.55 of the day.
        Assert.Equal(day * 0.5f, Look(10.3f), 0.0001f);
    }

    [Fact]
    public void TheSkyDarkensWhileTheSunSinks()
    {
        using TestGame game = TestGame.FromText("""
            { "objects": [{ "name": "Sun", "rotation": [60, 0, 0], "Light": { "type": "sun" }, "Atmosphere": { "skyColour": "#80a0ff" } }] }
            """);
        game.Frames(1);
        Transform sun = game["Sun"].Transform;
        var seen = new Sunlight();
        seen.Refresh(game.Scene.Rendering, 10f);
        (Vector3 noon, float day) = (seen.Direction, seen.Sky.Z);
        sun.Rotation = Rotation.Euler(5f, 0f, 0f);
        game.Get<Atmosphere>("Sun").SkyColour = Colour.Black;
        seen.Refresh(game.Scene.Rendering, 10.02f);
        // The sun turned from 60 to 5 degrees, but the direction may have covered only a little of
        // that way.
        Assert.InRange(Maths.Angle(seen.Direction, noon), 0.1f, 10f);
        Assert.InRange(seen.Sky.Z, day * 0.9f, day * 0.999f);
        seen.Refresh(game.Scene.Rendering, 13f);
        Assert.InRange(Maths.Angle(seen.Direction, -sun.Forward), 0f, 1f);
        Assert.InRange(seen.Sky.Z, 0f, day * 0.02f);
    }
}
