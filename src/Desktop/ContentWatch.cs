using System.Diagnostics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Starts the level anew when its author saves a file, so that he sees the change at once.</summary>
internal sealed class ContentWatch : IDisposable
{
    /// <summary>Editors write a file in several goes.</summary>
    private static readonly TimeSpan Quiet = TimeSpan.FromSeconds(0.2);

    private readonly Scene scene;
    private readonly string level;
    private readonly FileSystemWatcher watcher;
    private long changed;

    /// <param name="level">The one to try again while none could be started yet.</param>
    public ContentWatch(Scene scene, string level)
    {
        this.scene = scene;
        this.level = level;
        watcher = new FileSystemWatcher(scene.Options.ContentFolder, "*.json") { IncludeSubdirectories = true };
        watcher.Changed += Note;
        watcher.Created += Note;
        watcher.Renamed += Note;
        try
        {
            watcher.EnableRaisingEvents = true;
        }
        catch (IOException problem)
        {
            // Linux allows each user only so many watchers.
            scene.Log.Info($"The level won't start anew when you save it: {problem.Message}");
        }
    }

    /// <summary>Call it once a frame.</summary>
    public void Update()
    {
        long since = Interlocked.Read(ref changed);
        if (since != 0 && Stopwatch.GetElapsedTime(since) > Quiet)
        {
            Interlocked.Exchange(ref changed, 0);
            scene.LoadLevel(scene.ActiveLevel ?? level);
        }
    }

    public void Dispose() => watcher.Dispose();

    private void Note(object sender, FileSystemEventArgs change)
    {
        // The list of names for editors is written by the game itself.
        if (!change.Name!.EndsWith("schema.json", StringComparison.Ordinal))
        {
            Interlocked.Exchange(ref changed, Stopwatch.GetTimestamp());
        }
    }
}
