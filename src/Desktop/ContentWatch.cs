using System.Diagnostics;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>Starts the level anew when its author saves a file, so that he sees the change at once.</summary>
internal sealed class ContentWatch : IDisposable
{
    /// <summary>Editors write a file in several goes.</summary>
    private static readonly TimeSpan Quiet = TimeSpan.FromSeconds(0.2);

    private const float SecondsToRead = 20f;
    private const int MostLetters = 400;

    /// <summary>Before all menus.</summary>
    private const int DrawOrder = 1000;

    private readonly Scene scene;
    private readonly string level;
    private readonly FileSystemWatcher watcher;
    private long changed;
    private SceneObject? note;
    private string? mistake;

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
            note.OrNull()?.Destroy();
            mistake = null;
            scene.Log.Written += Hear;
            scene.LoadLevel(scene.ActiveLevel ?? level);
            scene.Log.Written -= Hear;
            if (mistake != null && scene.ActiveLevel != null)
            {
                // Whoever looks at the picture sees there, too, why the old level goes on.
                string words = mistake.Length <= MostLetters ? mistake : mistake[..MostLetters] + "…";
                note = ScreenNote.Show(scene, "Mistake", words, SecondsToRead, DrawOrder);
            }
        }
    }

    public void Dispose() => watcher.Dispose();

    private void Hear(LogEntry entry) => mistake ??= entry.IsError ? entry.Text : null;

    private void Note(object sender, FileSystemEventArgs change)
    {
        // The list of names for editors is written by the game itself.
        if (!change.Name!.EndsWith("schema.json", StringComparison.Ordinal))
        {
            Interlocked.Exchange(ref changed, Stopwatch.GetTimestamp());
        }
    }
}
