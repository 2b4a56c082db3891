using System.Diagnostics.CodeAnalysis;

namespace Tarnwick.Engine;

/// <summary>A file of clips made on one figure. It never changes, so all scenes and threads share it.</summary>
public sealed class HumanClips
{
    private const string Folder = "animations";

    private static readonly SharedFiles<HumanClips> Files = new(HumanClipReader.Read);

    private readonly Dictionary<string, HumanClip> clips;

    internal HumanClips(IEnumerable<HumanClip> clips, float hipsHeight)
    {
        this.clips = clips.ToDictionary(static clip => clip.Name, StringComparer.Ordinal);
        HipsHeight = hipsHeight;
    }

    public IReadOnlyCollection<string> Names => clips.Keys;

    /// <summary>
    /// How far the hips of the figure stand above its ankles: others move as much more or less as they are taller or smaller.
    /// </summary>
    internal float HipsHeight { get; }

    /// <summary>Reads content/animations/NAME.glb with what NAME.json says of each clip.</summary>
    public static Result<HumanClips> Find(Scene scene, string name)
    {
        string file = $"{name}.glb";
        return (ContentFiles.PathOf(scene.Options.ContentFolder, Folder, file) is { } path ? Files.Find(path) : null)
            ?? Result<HumanClips>.Failed($"there is no content/{Folder}/{file}");
    }

    /// <summary>Begins to read all of them on another thread: it takes long, and a figure needs them in its first step.</summary>
    public static void ReadAhead(Scene scene)
    {
        string folder = Path.Combine(scene.Options.ContentFolder, Folder);
        if (Directory.Exists(folder))
        {
            Task.Run(() => Array.ForEach(Directory.GetFiles(folder, "*.glb"), static path => Files.Find(path)));
        }
    }

    public bool TryGet(string name, [NotNullWhen(true)] out HumanClip? clip) => clips.TryGetValue(name, out clip);
}
