namespace Tarnwick.Engine;

/// <summary>Materials that level data names: those of <c>content/materials.json</c>.</summary>
public sealed partial class Material : IAsset<Material>
{
    private const string File = "materials.json";

    /// <summary>The project's material of this name, or null. It is shared: renderers make their own copy when they change it.</summary>
    public static Material? Find(Scene scene, string name) => Library(scene).GetValueOrDefault(name);

    public static IEnumerable<string> Names(Scene scene) => Library(scene).Keys;

    /// <summary>Before a level starts: an author may have changed the file. Returns whether there are others now.</summary>
    internal static bool ReadChanged(Scene scene)
    {
        Shelf shelf = scene.Single<Shelf>();
        DateTime written = System.IO.File.GetLastWriteTimeUtc(Path.Combine(scene.Options.ContentFolder, File));
        bool isChanged = shelf.IsFilled && shelf.Written != written;
        if (isChanged)
        {
            shelf.Materials.Clear();
            shelf.IsFilled = false;
        }

        shelf.Written = written;
        Library(scene);
        return isChanged;
    }

    private static Dictionary<string, Material> Library(Scene scene)
    {
        Shelf shelf = scene.Single<Shelf>();
        if (!shelf.IsFilled)
        {
            shelf.IsFilled = true;
            if (Read(scene, shelf.Materials) is { Count: > 0 } problems)
            {
                scene.Log.Error($"some materials have mistakes:\n{DataProblem.Join(problems)}");
            }
        }

        return shelf.Materials;
    }

    /// <summary>Reads the file anew and returns its mistakes.</summary>
    internal static List<DataProblem> Read(Scene scene, Dictionary<string, Material> materials)
    {
        List<DataProblem> problems = [];
        if (!System.IO.File.Exists(Path.Combine(scene.Options.ContentFolder, File)))
        {
            return problems;
        }

        var file = DataFile.Read(scene.Options.ContentFolder, File, problems);
        var reader = new ValueReader(scene, file, scene.TemplateStore);
        foreach ((string name, _, DataNode values) in file.Root.Members)
        {
            var material = new Material { Name = name };
            reader.Fill(material, values, scene.TemplateStore.Object, name);
            materials[name] = material;
        }

        return problems;
    }

    private sealed class Shelf
    {
        public bool IsFilled { get; set; }

        public DateTime Written { get; set; }

        public Dictionary<string, Material> Materials { get; } = new(StringComparer.Ordinal);
    }
}
