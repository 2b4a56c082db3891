/*
 * Rewrites a level's file while its scene is running and checks what `ContentWatch` makes of it. A
 * misspelt property must bring up an error box and leave the old objects standing; a correct file
 * must then replace the level and remove the box.
 */
using System.Diagnostics;
using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

/// <summary>What whoever writes a level sees of it while the game is open.</summary>
public sealed class ContentWatchTests
{
    [Fact]
    public void AMistakeStandsInThePictureUntilItIsMended()
    {
        using var game = new TestGame(("project.json", "{}"), ("levels/yard.json", """{ "objects": [{ "name": "Old" }] }"""));
        game.Scene.LoadLevel("yard");
        using var watch = new ContentWatch(game.Scene, "yard");
        // `nmae` is the deliberate mistake. The logged error has to name the file and its row.
        game.ExpectError("yard.json:1", () => Save("""{ "objects": [{ "nmae": "New" }] }""", () => game.Scene.FindPath("Mistake") != null));
        Assert.Contains("did you mean `name`", game.Get<Text>("Mistake/Box/Words").Value, StringComparison.Ordinal);
        Assert.True(game["Old"].IsActive);

        Save("""{ "objects": [{ "name": "New" }] }""", () => game.Scene.FindPath("New") != null);
        Assert.Null(game.Scene.FindPath("Mistake"));

        void Save(string text, Func<bool> isDone)
        {
            File.WriteAllText(Path.Combine(game.Scene.Options.ContentFolder, "levels/yard.json"), text);
            // Polls against the real clock for up to 20 seconds, since a change on disk isn't tied
            // to the game's frames. Each round updates the watch first and then runs a frame.
            for (long start = Stopwatch.GetTimestamp(); !isDone() && Stopwatch.GetElapsedTime(start).TotalSeconds < 20; Thread.Sleep(10))
            {
                watch.Update();
                game.Frames(1);
            }

            Assert.True(isDone());
        }
    }
}
