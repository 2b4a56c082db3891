namespace Tarnwick.Game;

/// <summary>Packs and writes the files of one save while the game goes on.</summary>
public sealed class saveWriter : ComponentPart<gameManager>
{
    private readonly List<string> errors = [];
    private Thread? work;
    private bool isWritten;

    /// <summary>The thread keeps the program alive until the save is on the disk.</summary>
    internal void start(string folder, List<(string Name, Func<ReadOnlyMemory<byte>> Pack, bool HasCopy)> files)
    {
        work = new Thread(() => isWritten = new GameFolder(folder, errors.Add).WriteAll(
            [.. files.SelectMany(static file => pack(file.Name, file.Pack(), file.HasCopy))]));
        work.Start();
    }

    private static IEnumerable<(string, ReadOnlyMemory<byte>)> pack(string name, ReadOnlyMemory<byte> content, bool hasCopy) =>
        hasCopy ? GameFolder.WithCopy(name, content) : [(name, content)];

    /// <summary>Tells of a failure as soon as it is known.</summary>
    internal void look()
    {
        if (work is { IsAlive: false })
        {
            finish();
        }
    }

    /// <summary>Waits for the save that is under way; whoever reads or writes saved games does so first.</summary>
    internal bool finish()
    {
        if (work == null)
        {
            return true;
        }

        work.Join();
        work = null;
        foreach (string error in errors)
        {
            Scene.Log.Error(error);
        }

        errors.Clear();
        if (!isWritten)
        {
            Owner.tellFailure();
        }

        return isWritten;
    }
}
