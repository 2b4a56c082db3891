namespace Tarnwick.Engine;

/// <summary>
/// Replaces files that belong together, so that after a kill at any moment all of them are new or none is. All new files and a note that
/// lists them come first. While there is no note, nothing has happened; from then on whoever opens the folder next finishes the work.
/// </summary>
/// <param name="folder">Holds all the files, and the note.</param>
internal sealed class FileExchange(string folder, IReadOnlyList<(string Path, ReadOnlyMemory<byte> Content)> files)
{
    private const string NoteExtension = ".exchange" + SafeFile.UnfinishedExtension;

    // The names are new each time: a second game that saves at the same moment must not write into our half of a file.
    private readonly string[] unfinished =
        [.. files.Select(static file => $"{file.Path}.{Guid.NewGuid():N}{SafeFile.UnfinishedExtension}")];
    private readonly string note = Path.Combine(folder, $"{DateTime.UtcNow.Ticks:x16}{Guid.NewGuid():N}{NoteExtension}");
    private bool isDecided;

    /// <summary>Finishes what killed games began, the oldest first.</summary>
    public static void FinishAll(string folder)
    {
        string[] notes = Directory.Exists(folder) ? Directory.GetFiles(folder, $"*{NoteExtension}") : [];
        Array.Sort(notes, StringComparer.Ordinal);
        foreach (string note in notes)
        {
            foreach (string name in Read(note))
            {
                string path = Path.GetFullPath(name, folder);
                if (path.StartsWith(folder + Path.DirectorySeparatorChar, StringComparison.Ordinal)
                    && path.EndsWith(SafeFile.UnfinishedExtension, StringComparison.Ordinal))
                {
                    Swap(path);
                }
            }

            File.Delete(note);
        }
    }

    /// <summary>Does the work bit by bit. Between any two bits the game may be killed.</summary>
    public IEnumerable<string> Steps()
    {
        for (int i = 0; i < files.Count; i++)
        {
            if (Directory.Exists(files[i].Path))
            {
                throw new IOException($"{files[i].Path} is a folder");
            }

            WriteNew(unfinished[i], files[i].Content.Span);
            yield return unfinished[i];
        }

        if (files.Count > 1)
        {
            // Under its own name only once it is whole.
            string draft = note + SafeFile.UnfinishedExtension;
            WriteNew(draft, System.Text.Encoding.UTF8.GetBytes(
                string.Join('\n', unfinished.Select(path => Path.GetRelativePath(folder, path)))));
            yield return draft;
            File.Move(draft, note);
            isDecided = true;
            yield return note;
        }

        foreach (string path in unfinished)
        {
            Swap(path);
            isDecided = files.Count > 1;
            yield return path;
        }

        File.Delete(note);
    }

    /// <summary>After a failure: clears everything away, unless the exchange is decided and will be finished later.</summary>
    public void Undo()
    {
        if (!isDecided)
        {
            Array.ForEach(unfinished, File.Delete);
            File.Delete(note + SafeFile.UnfinishedExtension);
        }
    }

    /// <summary>The note's writer may be alive and quicker: then nothing is left to do.</summary>
    private static string[] Read(string note)
    {
        try
        {
            using var file = new StreamReader(new FileStream(note, FileMode.Open, FileAccess.Read, FileShare.ReadWrite | FileShare.Delete));
            return file.ReadToEnd().Split('\n');
        }
        catch (FileNotFoundException)
        {
            return [];
        }
    }

    private static void WriteNew(string path, ReadOnlySpan<byte> content)
    {
        using var file = new FileStream(path, FileMode.CreateNew, FileAccess.Write, FileShare.None, bufferSize: 0);
        file.Write(content);
        file.Flush(flushToDisk: true);
    }

    /// <summary>Puts a new file in the place of the old one. Another game may have done so already.</summary>
    private static void Swap(string path)
    {
        try
        {
            // Both the mark of what is unfinished and the random part go.
            File.Move(path, Path.ChangeExtension(Path.ChangeExtension(path, null), null), overwrite: true);
        }
        catch (FileNotFoundException)
        {
        }
    }
}
