namespace Tarnwick.Engine;

/// <summary>
/// Replaces files so that a crash, a kill or a full disk at any moment leaves the old or the new file whole.
/// </summary>
public static class SafeFile
{
    /// <summary>Ends the name of a file that is still being written, or was when its writer died.</summary>
    public const string UnfinishedExtension = ".unfinished";

    private static readonly TimeSpan Abandoned = TimeSpan.FromMinutes(10);

    /// <summary>Puts <paramref name="content"/> in the place of the file. Throws as the file system does; the old file then stays.</summary>
    public static void Write(string path, ReadOnlyMemory<byte> content) => WriteAll([(path, content)]);

    /// <summary>
    /// Replaces files that belong together. All are written and flushed beside the old ones before the first is swapped, so that
    /// a full disk changes none of them.
    /// </summary>
    public static void WriteAll(IReadOnlyList<(string Path, ReadOnlyMemory<byte> Content)> files)
    {
        // The names are new each time: a second game that saves at the same moment must not write into our half of a file.
        string[] unfinished = [.. files.Select(file => $"{Path.GetFullPath(file.Path)}.{Path.GetRandomFileName()}{UnfinishedExtension}")];
        try
        {
            for (int i = 0; i < files.Count; i++)
            {
                if (Directory.Exists(files[i].Path))
                {
                    throw new IOException($"{files[i].Path} is a folder");
                }

                using var file = new FileStream(unfinished[i], FileMode.CreateNew, FileAccess.Write, FileShare.None, bufferSize: 0);
                file.Write(files[i].Content.Span);
                file.Flush(flushToDisk: true);
            }

            for (int i = 0; i < files.Count; i++)
            {
                File.Move(unfinished[i], files[i].Path, overwrite: true);
            }
        }
        catch
        {
            Array.ForEach(unfinished, File.Delete);
            throw;
        }

        foreach ((string path, _) in files)
        {
            DeleteAbandoned(Path.GetFullPath(path));
        }
    }

    /// <summary>Renames a damaged file, never over an earlier one, and returns its new path.</summary>
    public static string SetAside(string path)
    {
        for (int number = 1; ; number++)
        {
            string aside = number == 1 ? $"{path}.damaged" : $"{path}.damaged{number}";
            if (File.Exists(aside))
            {
                continue;
            }

            File.Move(path, aside, overwrite: false);
            return aside;
        }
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
