namespace Tarnwick.Game;

/// <summary>Packs and writes the files of one save while the game goes on.</summary>
public sealed class saveWriter : ComponentPart<gameManager>
{
    private readonly List<string> errors = [];
    private Thread? work;
    private bool isWritten;

    /// <summary>The thread keeps the program alive until the save is on the disk.</summary>
    internal void start(string folder, List<(string Name, Func<ReadOnlyMemory<byte>> Pack)> files)
    {
        work = new Thread(
            () => isWritten = new GameFolder(folder, errors.Add).WriteAll([.. files.Select(static file => (file.Name, file.Pack()))]));
        work.Start();
    }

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
