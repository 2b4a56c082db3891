using System.Collections.Concurrent;

namespace Tarnwick.Engine;

/// <summary>Games whose content folders share parts with others by links share what is read of them, too.</summary>
internal static class LinkedFolders
{
    private static readonly ConcurrentDictionary<string, string> Known = new(StringComparer.Ordinal);

    /// <summary>Where the file really lies, as far as folders lead there.</summary>
    public static string Follow(string file) =>
        Path.GetDirectoryName(file) is { Length: > 0 } folder ? Path.Join(Known.GetOrAdd(folder, Resolve), Path.GetFileName(file)) : file;

    private static string Resolve(string folder)
    {
        string here = Follow(folder);
        return Directory.ResolveLinkTarget(here, returnFinalTarget: true)?.FullName ?? here;
    }
}
