using System.Collections.Concurrent;

namespace Tarnwick.Engine;

/// <summary>
/// Files whose content never changes once it is read: all scenes and threads share it. A file that was written since is read anew.
/// Who asks for one that is being read waits for it.
/// </summary>
internal sealed class SharedFiles<T>(Func<string, Result<T>> read)
{
    private readonly ConcurrentDictionary<(string Path, DateTime Written), Lazy<Result<T>>> files = new();

    /// <summary>Null if there is no such file.</summary>
    public Result<T>? Find(string path) => File.Exists(path)
        ? files.GetOrAdd((path, File.GetLastWriteTimeUtc(path)), static (key, read) => new Lazy<Result<T>>(() => read(key.Path)), read).Value
        : null;
}
