/*
 * Loads the gallery level and checks its two exhibits, an explorer who shows the clips by turns
 * and a guard who walks over a moving floor.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public class GalleryTests
{
    [Fact]
    public void TheExplorerShowsEveryClipInTurnWithoutLeavingItsPlace()
    {
        using var game = TestGame.Load("gallery");
        Text name = game.Get<Text>("Canvas/Clip/Name");
        Transform explorer = game["Parade/Explorer"].Transform;
        string[] all = [.. HumanClips.Find(game.Scene, "humanoid").Value!.Names];
        HashSet<string> shown = [];
        game.Frames(1);
        // Add is true only for a name not seen before, so the count is compared just when it has
        // grown. The limit allows five seconds for each clip on average.
        game.RunUntil(() => shown.Add(name.Value) && shown.Count == all.Length, atMost: all.Length * 5);
        Assert.Equal(all.Order(), shown.Order());
        Assert.True((explorer.Position with { Y = 0f }).Length() < 0.01f);
    }

    [Fact]
    public void TheGuardWalksAsTheSlidersSay()
    {
        using var game = TestGame.Load("gallery");
        Transform floor = game["Walk/Floor"].Transform;
        game.Get<Slider>("Canvas/Gait/Speed").Changed.Raise(0.5f);
        game.Run(1);
        Vector3 before = floor.Position;
        game.Run(0.1);
        // The floor comes towards the guard at 1.5 m a second and jumps back by whole metres;
        // Repeat hides such a jump: from 0.05 to 0.9 is -0.85, which becomes 0.15.
        Assert.Equal(0.15f, Maths.Repeat(before.Z - floor.Position.Z, 1f), 0.02f);
    }
}
