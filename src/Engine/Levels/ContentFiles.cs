using System.Collections.Concurrent;

namespace Tarnwick.Engine;

/// <summary>Finds the content folder and the data files in it by their names.</summary>
internal static class ContentFiles
{
    /// <summary>Where names were found last.</summary>
    private static readonly ConcurrentDictionary<(string Content, string Part, string Name), string> Places = new();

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
    /// <param name="endings">Of the files that count; without any, those of data.</param>
    public static string? Find(string content, string part, string name, params string[] endings)
    {
        // A level asks for hundreds of names, and for each the whole folder would be read.
        if (Places.TryGetValue((content, part, name), out string? known) && File.Exists(Path.Combine(content, known)))
        {
            return known;
        }

        // Backwards, since of files with the same name the first one counts.
        string? found = null;
        foreach (string file in All(content, part, endings).Reverse())
        {
            Places[(content, part, NameOf(file))] = file;
            found = Path.ChangeExtension(file, null).EndsWith($"/{name}", StringComparison.Ordinal) ? file : found;
        }

        if (found != null)
        {
            Places[(content, part, name)] = found;
        }

        return found;
    }

    /// <summary>Where a file of this name lies in a part of the content folder; null for a name that leads out of it.</summary>
    public static string? PathOf(string content, string part, string name)
    {
        string folder = Path.GetFullPath(Path.Combine(content, part)) + Path.DirectorySeparatorChar;
        string path = name.Contains('\0') ? "" : Path.GetFullPath(Path.Combine(folder, name));
        return path.StartsWith(folder, StringComparison.Ordinal) ? path : null;
    }

    /// <inheritdoc cref="Find"/>
    public static IEnumerable<string> All(string content, string part, params string[] endings)
    {
        string folder = Path.Combine(content, part);
        return Directory.Exists(folder)
            ? LinkedFolders.FilesBelow(folder, endings.Length > 0 ? "*" : "*.json")
                .Where(path => endings.Length == 0 || endings.Contains(Path.GetExtension(path)))
                .Select(path => path[(folder.Length - part.Length)..].Replace('\\', '/'))
                .Order(StringComparer.Ordinal)
            : [];
    }

    public static IEnumerable<string> Names(string content, string part) => All(content, part).Select(NameOf);

    /// <summary>The names of the files right in a part of the content folder that have one of these endings, as ".png".</summary>
    public static IEnumerable<string> NamesIn(string content, string part, params string[] endings)
    {
        string folder = Path.Combine(content, part);
        return Directory.Exists(folder)
            ? Directory.EnumerateFiles(folder).Where(file => endings.Contains(Path.GetExtension(file))).Select(NameOf) : [];
    }

    /// <summary>A file as messages show it, with the folder of its game: "content/levels/yard.json".</summary>
    public static string Shown(string content, string file) => $"{Path.GetFileName(content)}/{file}";

    public static string NameOf(string path) => Path.GetFileNameWithoutExtension(path);
}
