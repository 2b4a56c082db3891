namespace Tarnwick.Engine;

/// <summary>A film: Motion JPEG with plain sound in an ".avi" file, which every video tool writes.</summary>
public sealed class VideoClip : IAsset<VideoClip>
{
    private const string Folder = "videos";

    private readonly AviFile file;

    private VideoClip(string name, AviFile file)
    {
        Name = name;
        this.file = file;
        Sound = file.HasSound ? new AudioClip(name, file.SoundSeconds, file.ReadSound) : null;
    }

    public string Name { get; }

    /// <summary>Seconds.</summary>
    public float Length => file.PictureCount * file.PictureSeconds;

    /// <summary>Null for a silent film.</summary>
    public AudioClip? Sound { get; }

    internal int PictureCount => file.PictureCount;

    /// <summary>
    /// The film content/videos/NAME.avi, or null. What can't be shown gives a line in the log too. A scene reads each only once.
    /// </summary>
    public static VideoClip? Find(Scene scene, string name)
    {
        Dictionary<string, VideoClip?> known = scene.Single<Films>().Known;
        if (!known.TryGetValue(name, out VideoClip? film))
        {
            string? path = ContentFiles.PathOf(scene.Options.ContentFolder, Folder, name + ".avi");
            known[name] = film = File.Exists(path) ? Open(scene, name, path) : null;
        }

        return film;
    }

    public static IEnumerable<string> Names(Scene scene) => ContentFiles.NamesIn(scene.Options.ContentFolder, Folder, ".avi");

    /// <summary>A film from anywhere on the disk, or null with a line in the log.</summary>
    public static VideoClip? Open(Scene scene, string name, string path)
    {
        try
        {
            Result<AviFile> file = AviFile.Open(path);
            if (file.Ok)
            {
                return new VideoClip(name, file.Value);
            }

            scene.Log.Error($"{path}: {file.Error}");
        }
        catch (Exception problem) when (problem is IOException or UnauthorizedAccessException)
        {
            scene.Log.Error($"The film {path} can't be read: {problem.Message}");
        }

        return null;
    }

    /// <summary>The picture that is seen at a time.</summary>
    internal int PictureAt(float seconds) => Math.Clamp((int)((seconds / file.PictureSeconds) + 1e-3f), 0, file.PictureCount - 1);

    /// <summary>Null for a damaged picture. May run on any thread.</summary>
    internal Picture? Decode(int index) => file.Decode(index);

    private sealed class Films
    {
        public Dictionary<string, VideoClip?> Known { get; } = new(StringComparer.Ordinal);
    }
}
