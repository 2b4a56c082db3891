/*
 * Finds pictures by name and keeps the outcome for each scene. Find asks the scene's own Files
 * first and calls Read only for a name not yet known; Read picks the path, gets the picture from
 * Pictures, which all scenes share, and turns the failures it handles into a line in the log and
 * null.
 */
namespace Tarnwick.Engine;

/// <summary>Pictures that level data names.</summary>
public sealed partial class Texture : IAsset<Texture>
{
    private const string Folder = "pictures";

    private static readonly SharedFiles<Picture> Pictures = new(ReadPicture);

    /// <summary>
    /// The picture content/pictures/NAME.png or .jpg, or null. A damaged file gives a line in the log too. A scene reads each only once.
    /// </summary>
    public static Texture? Find(Scene scene, string name)
    {
        Dictionary<string, Texture?> known = scene.Single<Files>().Known;
        if (!known.TryGetValue(name, out Texture? texture))
        {
            // Null is kept too, so a missing or damaged picture is tried only once, and a file
            // added later stays unseen in this scene.
            known[name] = texture = Read(scene, name);
        }

        return texture;
    }

    public static IEnumerable<string> Names(Scene scene) => ContentFiles.NamesIn(scene.Options.ContentFolder, Folder, PictureFile.Endings);

    private static Texture? Read(Scene scene, string name)
    {
        // If several files share the name, the order of PictureFile.Endings decides.
        string? path = PictureFile.Endings.Select(ending => ContentFiles.PathOf(scene.Options.ContentFolder, Folder, name + ending))
            .FirstOrDefault(File.Exists);
        if (path == null)
        {
            return null;
        }

        string problem;
        try
        {
            Result<Picture> picture = Pictures.Find(path) ?? Result<Picture>.Failed("the file is gone");
            if (picture.Ok)
            {
                return new Texture(picture.Value) { Name = name };
            }

            problem = picture.Error;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // The file can still vanish or be locked after the check for its existence. Other
            // kinds of exception go on to the caller.
            problem = e.Message;
        }

        scene.Log.Error($"content/{Folder}/{Path.GetFileName(path)}: {problem}");
        return null;
    }

    private static Result<Picture> ReadPicture(string path)
    {
        using FileStream file = File.OpenRead(path);
        return PictureFile.Decode(file);
    }

    private sealed class Files
    {
        public Dictionary<string, Texture?> Known { get; } = new(StringComparer.Ordinal);
    }
}
