namespace Tarnwick.Engine;

/// <summary>Materials that level data names: those of <c>content/materials.json</c>.</summary>
public sealed partial class Material : IAsset<Material>
{
    private const string File = "materials.json";

    /// <summary>The project's material of this name, or null. It is shared: renderers make their own copy when they change it.</summary>
    public static Material? Find(Scene scene, string name) => Library(scene).GetValueOrDefault(name);

    public static IEnumerable<string> Names(Scene scene) => Library(scene).Keys;

    private static Dictionary<string, Material> Library(Scene scene)
    {
        Shelf shelf = scene.Single<Shelf>();
        if (!shelf.IsFilled)
        {
            shelf.IsFilled = true;
            Fill(scene, shelf.Materials);
        }

        return shelf.Materials;
    }

    private static void Fill(Scene scene, Dictionary<string, Material> materials)
    {
        if (!System.IO.File.Exists(Path.Combine(scene.Options.ContentFolder, File)))
        {
            return;
        }

        List<DataProblem> problems = [];
        var file = DataFile.Read(scene.Options.ContentFolder, File, problems);
        var reader = new ValueReader(scene, file, scene.TemplateStore);
        foreach ((string name, _, DataNode values) in file.Root.Members)
        {
            var material = new Material { Name = name };
            reader.Fill(material, values, scene.TemplateStore.Object, name);
            materials[name] = material;
        }

        if (problems.Count > 0)
        {
            scene.Log.Error($"some materials have mistakes:\n{DataProblem.Join(problems)}");
        }
    }

    private sealed class Shelf
    {
        public bool IsFilled { get; set; }

        public Dictionary<string, Material> Materials { get; } = new(StringComparer.Ordinal);
    }
}
