using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

/// <summary>What one hears in the chapters themselves.</summary>
public sealed class HeardTests
{
    [Fact]
    public void WhoWadesInTheTarnHearsWaterAndNotSand()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        SceneObject character = game["Game/Players/Player 1/Character"];

        // Below the surface, near the shore.
        Vector3 shore = findFooting(game, waterHeight: -0.6f);
        character.Transform.Position = shore + (Vector3.UnitY * 0.1f);
        game.Run(0.5);
        HashSet<string> steps = [];
        game.Scene.Input.Press(KeyCode.W);
        game.RunUntil(() =>
        {
            steps.UnionWith(game.Scene.Audio.Voices.Select(static voice => voice.Clip.Name).Where(static name => name.StartsWith("step-")));
            return steps.Count > 0;
        });

        Assert.All(steps, static name => Assert.StartsWith("step-water", name));
    }

    [Fact]
    public void EachChapterHasMusicAndAirOfItsOwn()
    {
        HashSet<string> heard = [];
        string[] chapters = ["training-ground", "stolen-light", "long-road", "the-lake", "old-station", "homeward"];
        foreach (string chapter in chapters)
        {
            using var game = TestGame.Load(chapter);
            game.Run(0.2);
            heard.UnionWith(game.Scene.Audio.Voices.Where(static voice => voice.Volume > 0f).Select(static voice => voice.Clip.Name)
                .Where(static name => name.StartsWith("music-") || name.StartsWith("ambience-")));
        }

        Assert.Equal(2 * chapters.Length, heard.Count);
    }

    [Theory]
    [InlineData(KeyCode.M)]
    [InlineData(KeyCode.O)]
    [InlineData(KeyCode.I)]
    [InlineData(KeyCode.F3)]
    public void AMenuIsHeardWhenItOpensAndCloses(KeyCode key)
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        game.Tap(key);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "menu-open");
        game.Run(0.5);
        game.Tap(key);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "menu-close");
    }

    [Fact]
    public void GoingOnAfterAPauseIsHeard()
    {
        using var game = TestGame.Load("training-ground");
        game.Run(0.5);
        game.Tap(KeyCode.Escape);
        game.Run(0.2);
        Assert.True(game.Scene.Audio.IsPaused);
        game.Tap(KeyCode.Escape);
        Assert.Contains(game.Scene.Audio.Voices, static voice => voice.Clip.Name == "menu-close");
    }

    private static Vector3 findFooting(TestGame game, float waterHeight)
    {
        for (float z = -30f; z < 0f; z += 0.5f)
        {
            if (game.Scene.Physics.RayCast(new Vector3(3f, 10f, z), -Vector3.UnitY, out RayHit hit, 30f, LayerMask.Of(0)) && hit.Point.Y < waterHeight - 0.2f)
            {
                return hit.Point;
            }
        }

        throw new InvalidOperationException("The tarn has no bed.");
    }
}
