namespace Tarnwick.Engine;

/// <summary>Finds the content folder and the data files in it by their names.</summary>
internal static class ContentFiles
{
    /// <summary>
    /// The folder beside the program, as in a published game, or else the nearest one above it: in the source tree,
    /// levels can be changed without a build.
    /// </summary>
    public static string FindFolder()
    {
        for (DirectoryInfo? folderAbove = new(AppContext.BaseDirectory); folderAbove != null; folderAbove = folderAbove.Parent)
        {
            string folder = Path.Combine(folderAbove.FullName, "content");
            if (Directory.Exists(Path.Combine(folder, "levels")))
            {
                return folder;
            }
        }

        return Path.Combine(AppContext.BaseDirectory, "content");
    }

    /// <summary>The file of this name in a part of the content folder or any folder in it, as "levels/rooms/door.json".</summary>
    public static string? Find(string content, string part, string name) => All(content, part)
        .FirstOrDefault(file => file == $"{part}/{name}.json" || file.EndsWith($"/{name}.json", StringComparison.Ordinal));

    /// <summary>Where a file of this name lies in a part of the content folder; null for a name that leads out of it.</summary>
    public static string? PathOf(string content, string part, string name)
    {
        string folder = Path.GetFullPath(Path.Combine(content, part)) + Path.DirectorySeparatorChar;
        string path = name.Contains('\0') ? "" : Path.GetFullPath(Path.Combine(folder, name));
        return path.StartsWith(folder, StringComparison.Ordinal) ? path : null;
    }

    public static IEnumerable<string> All(string content, string part)
    {
        string folder = Path.Combine(content, part);
        return Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder, "*.json", SearchOption.AllDirectories)
                .Select(path => Path.GetRelativePath(content, path).Replace('\\', '/'))
                .Order(StringComparer.Ordinal)
            : [];
    }

    public static IEnumerable<string> Names(string content, string part) => All(content, part).Select(NameOf);

    /// <summary>The names of the files right in a part of the content folder that have one of these endings, as ".png".</summary>
    public static IEnumerable<string> NamesIn(string content, string part, params string[] endings)
    {
        string folder = Path.Combine(content, part);
        return Directory.Exists(folder) ? Directory.EnumerateFiles(folder).Where(file => endings.Contains(Path.GetExtension(file))).Select(NameOf) : [];
    }

    public static string NameOf(string path) => Path.GetFileNameWithoutExtension(path);
}
