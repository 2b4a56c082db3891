using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Tests;

public sealed class MovesPageTests
{
    /// <summary>The page's example in the game's own content: the lever puts on a jetpack that lifts, the plate throws onto the flag.</summary>
    [Fact]
    public void TheExampleOfThePageHasWhatItPromises()
    {
        using var folder = new TemporaryFolder();
        foreach (string part in Directory.EnumerateFileSystemEntries(ContentFiles.FindFolder()).Where(static part => Path.GetFileName(part) != "levels"))
        {
            File.CreateSymbolicLink(Path.Combine(folder.Path, Path.GetFileName(part)), part);
        }

        Directory.CreateDirectory(Path.Combine(folder.Path, "levels"));
        File.WriteAllText(Path.Combine(folder.Path, "levels", "page.json"), $$"""{ "objects": [{{DocsPage.Example("how-to-move-in-other-ways.md")}}] }""");
        var scene = new Scene(new SceneOptions { ContentFolder = folder.Path, DataFolder = Path.Combine(folder.Path, "data"), IsDeterministic = true });
        scene.LoadLevel("page");
        Run(scene, 0.3);
        playerController player = scene.Find<playerController>()!;
        scene.FindPath("Lever")!.Get<simpleEventSystem>()!.activateDevice();
        scene.Input.Press(KeyCode.Space);
        Run(scene, 1.5);
        Assert.True(player.usingJetpack && player.Transform.Position.Y > 0.5f);
        scene.Input.Release(KeyCode.Space);
        scene.FindPath("Lever")!.Get<simpleEventSystem>()!.activateDevice();
        player.Transform.Position = new Vector3(-8f, 0.1f, -2f);
        Run(scene, 3);
        Assert.InRange(Vector3.Distance(player.Transform.Position, scene.FindPath("Flag")!.Transform.Position), 0f, 1f);
    }

    private static void Run(Scene scene, double seconds)
    {
        for (double passed = 0; passed < seconds; passed += 0.02)
        {
            scene.Frame(0.02);
        }
    }
}
