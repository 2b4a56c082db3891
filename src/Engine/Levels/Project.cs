namespace Tarnwick.Engine;

/// <summary>What holds for all levels: the game's name, its levels, layers and tags, from <c>content/project.json</c>.</summary>
public sealed class Project
{
    private const string OwnFile = "project.json";
    private const string UsualName = "Tarnwick";

    private readonly string[] layerNames = new string[32];
    private readonly string path;
    private readonly DateTime written;

    internal Project(Scene scene)
    {
        path = Path.Combine(scene.Options.ContentFolder, OwnFile);
        written = File.GetLastWriteTimeUtc(path);
        var values = new ProjectValues();
        List<DataProblem> problems = [];
        FileName = ContentFiles.Shown(scene.Options.ContentFolder, OwnFile);
        if (File.Exists(path))
        {
            var file = DataFile.Read(scene.Options.ContentFolder, OwnFile, problems);
            new ValueReader(scene, file, scene.TemplateStore).Fill(values, file.Root, scene.TemplateStore.Object, "project");
        }

        Name = values.name;
        Version = values.version;
        Levels = values.levels;
        Tags = values.tags;
        for (int i = 0; i < layerNames.Length; i++)
        {
            layerNames[i] = i < values.layers.Count ? values.layers[i] : "";
        }

        Problems = problems;
    }

    /// <summary>As messages show it: "content/project.json".</summary>
    public string FileName { get; }

    public string Name { get; }

    /// <summary>Empty for a game that nobody gives to others yet.</summary>
    public string Version { get; }

    /// <summary>Names of levels in build order: level 0 comes first.</summary>
    public IReadOnlyList<string> Levels { get; }

    /// <summary>The tags that levels may use.</summary>
    public IReadOnlyList<string> Tags { get; }

    /// <summary>The names of the layers 0..31; unnamed ones are empty.</summary>
    public IReadOnlyList<string> LayerNames => layerNames;

    internal IReadOnlyList<DataProblem> Problems { get; }

    /// <summary>Its author saved the file since it was read.</summary>
    internal bool IsOutdated => File.GetLastWriteTimeUtc(path) != written;

    /// <summary>The name of the game with this content, for whoever has no scene yet.</summary>
    internal static string NameOf(string content) =>
        DataFile.Read(content, OwnFile, []).Root.Find("name") is { Text: { Length: > 0 } name } ? name : UsualName;

    /// <summary>The number of the layer of exactly this name, or null.</summary>
    public int? FindLayer(string name)
    {
        int index = name.Length == 0 ? -1 : Array.IndexOf(layerNames, name);
        return index < 0 ? null : index;
    }

    private sealed class ProjectValues
    {
        public string name = UsualName;
        public string version = "";
        public List<string> levels = [];
        public List<string> layers = ["Default", "Ignore Rays"];
        public List<string> tags = [SceneObject.NoTag, "Player", "enemy", "friend", "vehicle", "sphere", "moving", "device", "box"];
    }
}
