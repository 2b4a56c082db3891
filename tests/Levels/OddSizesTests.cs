using System.Collections.Concurrent;
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>
/// People, pickups and vehicles may stand in a level flat, mirrored, tiny, huge or on their heads. They may say in the log that they can't
/// work so, but the game goes on.
/// </summary>
public sealed class OddSizesTests
{
    private static readonly string[] Folders = ["people", "pickups", "vehicles"];

    private static readonly string[] Poses =
        ["\"scale\": [1, 0, 1]", "\"scale\": [-1, 1, 1]", "\"scale\": 0.01", "\"scale\": 30", "\"rotation\": [180, 0, 0]"];

    [Fact, Trait("Kind", "Endurance")]
    public void TheGameGoesOn()
    {
        string templates = Path.Combine(ContentFiles.FindFolder(), "templates");
        IEnumerable<(string Thing, string Pose)> all = Folders
            .SelectMany(folder => Directory.EnumerateFiles(Path.Combine(templates, folder), "*.json", SearchOption.AllDirectories))
            .SelectMany(static file => Poses.Select(pose => (Path.GetFileNameWithoutExtension(file), pose)));
        ConcurrentQueue<string> failures = [];
        Parallel.ForEach(Partitioner.Create(all, EnumerablePartitionerOptions.NoBuffering), one =>
        {
            if (Record.Exception(() => Play(one.Thing, one.Pose)) is { } failure and not XunitException)
            {
                failures.Enqueue($"{one}: {failure}");
            }
        });
        Assert.True(failures.IsEmpty, string.Join("\n\n", failures));
    }

    /// <summary>He walks up to it and uses it; then all that lives there dies.</summary>
    private static void Play(string thing, string pose)
    {
        using TestGame game = TestGame.FromObjects($$"""
            { "template": "daylight" }, { "template": "grid-floor" }, { "template": "game" },
            { "template": "{{thing}}", "name": "Thing", "position": [0, 0.1, 1.5], {{pose}} },
            """);
        game.Run(0.5);
        game.Hold(0.5, KeyCode.W);
        game.Tap(KeyCode.E);
        game.Run(0.5);
        List<health> living = [];
        game["Thing"].GetInChildren(living);
        living.ForEach(static one => one.killByButton());
        game.Run(0.5);
    }
}
