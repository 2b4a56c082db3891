using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace Tarnwick.Engine;

/// <summary>A file of clips made on one figure. It never changes, so all scenes and threads share it.</summary>
public sealed class HumanClips
{
    private static readonly ConcurrentDictionary<(string Path, DateTime Written), Lazy<Result<HumanClips>>> Loaded = new();

    private readonly Dictionary<string, HumanClip> clips;

    internal HumanClips(IEnumerable<HumanClip> clips, float hipsHeight)
    {
        this.clips = clips.ToDictionary(static clip => clip.Name, StringComparer.Ordinal);
        HipsHeight = hipsHeight;
    }

    public IReadOnlyCollection<string> Names => clips.Keys;

    /// <summary>How far the hips of the figure stand above its ankles: others move as much more or less as they are taller or smaller.</summary>
    internal float HipsHeight { get; }

    /// <summary>Reads content/animations/NAME.glb with what NAME.json says of each clip.</summary>
    public static Result<HumanClips> Find(Scene scene, string name)
    {
        string path = Path.Combine(scene.Options.ContentFolder, "animations", name + ".glb");
        return File.Exists(path)
            ? Loaded.GetOrAdd(
                (path, File.GetLastWriteTimeUtc(path)),
                static key => new Lazy<Result<HumanClips>>(() => HumanClipReader.Read(key.Path))).Value
            : Result<HumanClips>.Failed($"there is no {path}");
    }

    public bool TryGet(string name, [NotNullWhen(true)] out HumanClip? clip) => clips.TryGetValue(name, out clip);
}
