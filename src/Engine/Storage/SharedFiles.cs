using System.Collections.Concurrent;

namespace Tarnwick.Engine;

/// <summary>
/// Files whose content never changes once it is read: all scenes and threads share it. A file that was written since is read anew.
/// Who asks for one that is being read waits for it.
/// </summary>
internal sealed class SharedFiles<T>(Func<string, Result<T>> read)
{
    private readonly ConcurrentDictionary<(string Path, DateTime Written, long Length), Lazy<Result<T>>> files = new();

    /// <summary>Null if there is no such file. What reading throws comes through, and the next who asks tries again.</summary>
    public Result<T>? Find(string path)
    {
        var file = new FileInfo(path);
        if (!file.Exists)
        {
            return null;
        }

        (string, DateTime, long) key = (path, file.LastWriteTimeUtc, file.Length);
        Lazy<Result<T>> content = files.GetOrAdd(key, static (key, read) => new Lazy<Result<T>>(() => read(key.Path)), read);
        try
        {
            return content.Value;
        }
        catch
        {
            files.TryRemove(key, out _);
            throw;
        }
    }
}
