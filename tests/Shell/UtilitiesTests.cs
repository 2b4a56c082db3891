/*
 * Checks that slow motion reaches the time factors, the sound and the zone that causes it, and
 * that the prefab registry builds the right path. Each test makes a game of its own and disposes
 * of it at the end. The zone tests wait for the time scale to change, then run a few frames before
 * they look at the outcome.
 */
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class UtilitiesTests
{
    [Theory]
    [InlineData(0f, 0.02f, 1f, 1f)]
    [InlineData(0.5f, 0.02f, 2f, 1f)]
    [InlineData(0.5f, 0.01f, 2f, 2f)]
    [InlineData(1f, 0.01f, 1f, 1f)]
    public void TheTimeFactorsUndoSlowMotion(float scale, float step, float perFrame, float perStep)
    {
        // The factors are static and are handed no game, so scale and step must be set before they
        // are asked. At scale 0.5 the frame factor is 1 / 0.5 = 2, while the step factor is 2 only
        // if the step is shortened too. Scale 0 gives 1, not a division by zero.
        using var game = new TestGame();
        game.Scene.Time.Scale = scale;
        game.Scene.Time.StepLength = step;

        Assert.Equal(perFrame, Tarnwick_Utils.getCurrentDeltaTime(), 5);
        Assert.Equal(perStep, Tarnwick_Utils.getCurrentScaleTime(), 5);
    }

    [Fact]
    public void InTheSlowZoneTheHumDropsByAnOctave()
    {
        using var game = TestGame.Load("slow-motion");
        game.RunUntil(() => game.Scene.Time.Scale == 0.5f);
        game.Frames(1);
        AudioVoice hum = Assert.Single(game.Scene.Audio.Voices);
        Assert.Equal(0.5f, hum.Pitch);
        game.RunUntil(() => game.Scene.Time.Scale == 1f);
        game.Frames(1);
        Assert.Equal(1f, hum.Pitch);
    }

    [Fact]
    public void TheSlowZoneEndsWithWhoIsSwitchedOffInIt()
    {
        using var game = TestGame.Load("slow-motion");
        game.RunUntil(() => game.Scene.Time.Scale == 0.5f);

        Collider cart = game["Cart"].Get<Collider>()!;
        cart.Enabled = false;
        game.Frames(2);
        // Switched on again inside the zone, the cart must slow time once more, so the zone can't
        // count it as gone for good.
        cart.Enabled = true;
        game.Frames(2);
        Assert.Equal(0.5f, game.Scene.Time.Scale);
        cart.Enabled = false;
        game.Frames(2);
        Assert.Equal((1f, 0.02f), (game.Scene.Time.Scale, game.Scene.Time.StepLength));
    }

    [Fact]
    public void TheRegistryFindsTheLastTemplateOfThoseNames()
    {
        // Both types and both crates share their names, so only the path tells which entry won:
        // "templates/" + "more" + "/" + "crate-2".
        using var game = TestGame.FromText("""
            { "objects": [ { "name": "Registry", "prefabsManager": { "prefabsUrl": "templates/", "prefabTypeInfoList": [
                { "name": "Props", "url": "props", "prefabInfoList": [{ "name": "Crate", "urlName": "crate" }] },
                { "name": "Props", "url": "more", "prefabInfoList": [{ "name": "Crate", "urlName": "crate-2" }] },
            ] } } ] }
            """);
        prefabsManager registry = game.Get<prefabsManager>("Registry");

        Assert.Equal("templates/more/crate-2", registry.getPrefabPath("Props", "Crate"));
        Assert.Equal("", registry.getPrefabPath("Props", "Barrel"));
    }
}
