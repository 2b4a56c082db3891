using System.Collections.Concurrent;
using System.Collections.Immutable;

namespace Tarnwick.Engine;

/// <summary>Games whose content folders share parts with others by links share what is read of them, too.</summary>
internal static class LinkedFolders
{
    private static readonly ConcurrentDictionary<string, string> Known = new(StringComparer.Ordinal);

    /// <summary>Where the file really lies, as far as folders lead there.</summary>
    public static string Follow(string file) =>
        Path.GetDirectoryName(file) is { Length: > 0 } folder ? Path.Join(Known.GetOrAdd(folder, Resolve), Path.GetFileName(file)) : file;

    /// <summary>
    /// All files of a folder and those in it. Links are followed, but not those that lead back to a folder above: they would never end.
    /// </summary>
    public static IEnumerable<string> FilesBelow(string folder, string pattern) => FilesBelow(folder, pattern, [Follow(folder)]);

    private static IEnumerable<string> FilesBelow(string folder, string pattern, ImmutableList<string> above)
    {
        foreach (string file in Directory.EnumerateFiles(folder, pattern))
        {
            yield return file;
        }

        foreach (string inner in Directory.EnumerateDirectories(folder))
        {
            string link = Path.Join(above[^1], Path.GetFileName(inner));
            string place = Directory.ResolveLinkTarget(link, returnFinalTarget: true)?.FullName ?? link;
            foreach (string file in above.Contains(place) ? [] : FilesBelow(inner, pattern, above.Add(place)))
            {
                yield return file;
            }
        }
    }

    private static string Resolve(string folder)
    {
        string here = Follow(folder);
        return Directory.ResolveLinkTarget(here, returnFinalTarget: true)?.FullName ?? here;
    }
}
