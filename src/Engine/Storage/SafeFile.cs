namespace Tarnwick.Engine;

/// <summary>
/// Replaces files so that a crash, a kill or a full disk at any moment leaves the old or the new file whole.
/// </summary>
public static class SafeFile
{
    /// <summary>Ends the name of a file that is still being written, or was when its writer died.</summary>
    public const string UnfinishedExtension = ".unfinished";

    private static readonly TimeSpan Abandoned = TimeSpan.FromMinutes(10);

    /// <summary>
    /// Puts <paramref name="content"/> in the place of the file. Throws as the file system does; the old file then stays.
    /// </summary>
    public static void Write(string path, ReadOnlyMemory<byte> content)
    {
        path = Path.GetFullPath(path);
        WriteAll(Path.GetDirectoryName(path)!, [(path, content)]);
    }

    /// <summary>Replaces files that belong together: all of them or none.</summary>
    /// <param name="folder">Holds them all. Before the next reading, <see cref="FileExchange.FinishAll"/> must look at it.</param>
    /// <param name="files">By their full paths.</param>
    internal static void WriteAll(string folder, IReadOnlyList<(string Path, ReadOnlyMemory<byte> Content)> files)
    {
        var exchange = new FileExchange(folder, files);
        try
        {
            foreach (string _ in exchange.Steps())
            {
            }
        }
        catch
        {
            exchange.Undo();
            throw;
        }

        foreach ((string path, _) in files)
        {
            DeleteAbandoned(path);
        }
    }

    /// <summary>Renames a damaged file, never over an earlier one, and returns its new path.</summary>
    public static string SetAside(string path)
    {
        string aside = FindPlaceAside(path);
        File.Move(path, aside, overwrite: false);
        return aside;
    }

    /// <summary>Puts a sound file in the place of a damaged one, which is kept. Returns its new path.</summary>
    public static string Exchange(string path, ReadOnlyMemory<byte> sound)
    {
        string aside = FindPlaceAside(path);
        File.Copy(path, aside, overwrite: false);
        Write(path, sound);
        return aside;
    }

    private static string FindPlaceAside(string path)
    {
        string aside = $"{path}.damaged";
        for (int number = 2; File.Exists(aside); number++)
        {
            aside = $"{path}.damaged{number}";
        }

        return aside;
    }

    private static void DeleteAbandoned(string path)
    {
        string pattern = $"{Path.GetFileName(path)}.*{UnfinishedExtension}";
        foreach (FileInfo file in new DirectoryInfo(Path.GetDirectoryName(path)!).EnumerateFiles(pattern))
        {
            if (DateTime.UtcNow - file.LastWriteTimeUtc < Abandoned)
            {
                continue;
            }

            try
            {
                file.Delete();
            }
            catch (Exception e) when (e is IOException or UnauthorizedAccessException)
            {
                // It only takes up room; the next write tries again.
            }
        }
    }
}
