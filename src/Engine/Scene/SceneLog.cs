namespace Tarnwick.Engine;

/// <summary>What the game has to tell its makers. Nothing is thrown at callers.</summary>
public sealed class SceneLog
{
    private const int Kept = 1000;

    private readonly Scene scene;
    private readonly Queue<LogEntry> entries = new();
    private readonly HashSet<string> damages = [];
    private Action<string>? errorReader;

    internal SceneLog(Scene scene) => this.scene = scene;

    /// <summary>Raised for each line, for consoles and files.</summary>
    public event Action<LogEntry>? Written;

    /// <summary>The last thousand lines, oldest first.</summary>
    public IReadOnlyCollection<LogEntry> Entries => entries;

    public void Info(string text) => Write(new LogEntry(scene.Time.Now, text, IsError: false));

    /// <summary>What just happened, for whoever looks for a fault. Terminals leave it out, or mistakes would be lost in it.</summary>
    public void Detail(string text) => Write(new LogEntry(scene.Time.Now, text, IsError: false) { IsDetail = true });

    public void Error(string text)
    {
        if (errorReader != null)
        {
            errorReader(text);
        }
        else
        {
            Write(new LogEntry(scene.Time.Now, text, IsError: true));
        }
    }

    /// <summary>
    /// Tells once of something broken that the game goes on without, also while somebody reads errors. Whoever checks all content reads of
    /// it like of any other mistake.
    /// </summary>
    internal void Damage(string text)
    {
        if (scene.IsCheckingContent)
        {
            Error(text);
        }
        else if (damages.Add(text))
        {
            Write(new LogEntry(scene.Time.Now, text, IsError: true));
        }
    }

    /// <summary>
    /// Until the result is disposed of, errors go to the reader instead: who reads a file knows the line that caused them.
    /// </summary>
    internal ErrorScope ReadErrors(Action<string> reader)
    {
        var scope = new ErrorScope(this, errorReader);
        errorReader = reader;
        return scope;
    }

    private void Write(LogEntry entry)
    {
        if (entries.Count == Kept)
        {
            entries.Dequeue();
        }

        entries.Enqueue(entry);
        Written?.Invoke(entry);
    }

    internal readonly struct ErrorScope(SceneLog log, Action<string>? outer) : IDisposable
    {
        public void Dispose() => log.errorReader = outer;
    }
}
