using System.Collections.Concurrent;

namespace Tarnwick.Engine;

/// <summary>
/// Files whose content never changes once it is read: all scenes and threads share it. A file that was written since is read anew.
/// Who asks for one that is being read waits for it.
/// </summary>
internal sealed class SharedFiles<T>(Func<string, Result<T>> read)
{
    private readonly ConcurrentDictionary<string, Version> files = new(StringComparer.Ordinal);

    /// <summary>Null if there is no such file. What reading throws comes through, and the next who asks tries again.</summary>
    public Result<T>? Find(string path)
    {
        var file = new FileInfo(path);
        if (!file.Exists)
        {
            return null;
        }

        if (file.Length == 0)
        {
            // A pipe or a device is as long, and whoever reads one may wait for ever.
            return Result<T>.Failed("it is empty");
        }

        // An author saves a picture a hundred times in an afternoon; only the last one is kept.
        path = LinkedFolders.Follow(path);
        var present = new Version(file.LastWriteTimeUtc, file.Length, new Lazy<Result<T>>(() => read(path)));
        Version version = files.AddOrUpdate(path, present, (_, known) => known.IsSameAs(present) ? known : present);
        try
        {
            return version.Content.Value;
        }
        catch
        {
            files.TryRemove(new KeyValuePair<string, Version>(path, version));
            throw;
        }
    }

    private sealed record Version(DateTime Written, long Length, Lazy<Result<T>> Content)
    {
        public bool IsSameAs(Version other) => Written == other.Written && Length == other.Length;
    }
}
