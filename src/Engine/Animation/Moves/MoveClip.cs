using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// A small movement of some objects below a <see cref="ClipPlayer"/>: a door that opens, a panel that slides in.
/// Made of keys in a file of content/clips. It never changes.
/// </summary>
public sealed class MoveClip : IAsset<MoveClip>
{
    private const string Folder = "clips";

    private MoveClip(string name, float length, MoveTrack[] tracks)
    {
        Name = name;
        Length = length;
        Tracks = tracks;
    }

    public string Name { get; }

    /// <summary>In seconds.</summary>
    public float Length { get; }

    internal MoveTrack[] Tracks { get; }

    /// <summary>The clip of this name from the scene's content, or null. Mistakes in its file are listed in the log.</summary>
    public static MoveClip? Find(Scene scene, string name)
    {
        if (ContentFiles.Find(scene.Options.ContentFolder, Folder, name) is not { } path)
        {
            return null;
        }

        List<DataProblem> problems = [];
        MoveClip? clip = Read(scene, path, problems);
        if (clip == null)
        {
            scene.Log.Error($"the clip `{name}` can't be used:\n{DataProblem.Join(problems)}");
        }

        return clip;
    }

    public static IEnumerable<string> Names(Scene scene) => ContentFiles.Names(scene.Options.ContentFolder, Folder);

    /// <summary>Reads a file of the content folder. With a mistake in it there is no clip, and the list tells what to mend.</summary>
    internal static MoveClip? Read(Scene scene, string path, List<DataProblem> problems)
    {
        var file = DataFile.Read(scene.Options.ContentFolder, path, problems);
        var values = new MoveClipFile();
        if (file.IsReadable)
        {
            new ValueReader(scene, file, scene.TemplateStore).Fill(values, file.Root, scene.TemplateStore.Object, "clip");
        }

        if (problems.Count > 0)
        {
            return null;
        }

        float last = values.Parts.SelectMany(static part => part.Keys).Select(static key => key.At).DefaultIfEmpty().Max();
        return new MoveClip(
            ContentFiles.NameOf(path), values.Length > 0f ? values.Length : last,
            [.. values.Parts.SelectMany(part => Read(part, values.Smooth))]);
    }

    private static IEnumerable<MoveTrack> Read(MoveClipFile.Part part, bool smooth)
    {
        MoveTrack?[] tracks =
        [
            Read(part, smooth, MoveKind.Position, static key => key.Position),
            Read(part, smooth, MoveKind.Rotation, static key => key.Rotation),
            Read(part, smooth, MoveKind.Scale, static key => key.Scale),
            Read(part, smooth, MoveKind.Size, static key => key.Size is { } size ? new Vector3(size, 0f) : null),
            Read(part, smooth, MoveKind.Opacity, static key => key.Opacity is { } opacity ? new Vector3(opacity) : null),
        ];
        return tracks.OfType<MoveTrack>();
    }

    private static MoveTrack? Read(MoveClipFile.Part part, bool smooth, MoveKind kind, Func<MoveClipFile.Key, Vector3?> value)
    {
        MoveClipFile.Key[] keys = [.. part.Keys.Where(key => value(key) != null).OrderBy(static key => key.At)];
        return keys.Length == 0
            ? null
            : new MoveTrack(part.Path, kind, [.. keys.Select(static key => key.At)], [.. keys.Select(key => value(key)!.Value)], smooth);
    }
}
