using System.Text;

namespace Tarnwick.Engine;

/// <summary>A JSON file of the content folder, read with its lines; comments and trailing commas are welcome.</summary>
internal sealed class DataFile
{
    private static readonly SharedFiles<DataText> Texts = new(static path => new DataText(File.ReadAllBytes(path)));

    private DataFile(string name, List<DataProblem> problems)
    {
        Name = name;
        Problems = problems;
    }

    /// <summary>As messages show it: "content/levels/yard.json".</summary>
    public string Name { get; }

    public DataNode Root { get; private set; } = new(DataKind.Record, 1);

    public bool IsReadable { get; private set; }

    /// <summary>Shared by all files that are read for one purpose.</summary>
    public List<DataProblem> Problems { get; }

    /// <summary>A model, template or component is missing, and with it all that it would have brought.</summary>
    public bool LacksParts { get; set; }

    /// <summary>Templates that the file brings along for its own use.</summary>
    public Dictionary<string, SceneObject> Templates { get; } = new(StringComparer.Ordinal);

    /// <summary>What these templates call in the level.</summary>
    public List<LateWire> LateWires { get; } = [];

    /// <summary>Where those templates hang; null if there are none.</summary>
    public SceneObject? OwnTemplates { get; private set; }

    public static DataFile Read(string folder, string name, List<DataProblem> problems)
    {
        var file = new DataFile(ContentFiles.Shown(folder, name), problems);
        try
        {
            string path = ContentFiles.PathOf(folder, "", name) ?? throw new IOException("it lies outside the content folder");
            Result<DataText> text = Texts.Find(path) ?? Result<DataText>.Failed("there is no such file");
            file.Take(text.Value ?? throw new IOException(text.Error));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            file.Report(0, "", $"can't be read: {e.Message}");
        }

        return file;
    }

    /// <summary>Reads a text as if it were a file of this name.</summary>
    public static DataFile FromText(string name, string text, List<DataProblem> problems)
    {
        var file = new DataFile(name, problems);
        file.Take(new DataText(Encoding.UTF8.GetBytes(text)));
        return file;
    }

    public SceneObject TemplateHolder(Scene scene)
    {
        if (OwnTemplates == null)
        {
            OwnTemplates = new SceneObject(scene, Name);
            OwnTemplates.Transform.SetParent(scene.TemplateStore, keepPose: false);
        }

        return OwnTemplates;
    }

    public void Report(int line, string path, string text) => Problems.Add(new DataProblem(Name, line, path, text));

    /// <summary>
    /// Tells of something that nobody finds. Where a model or template is missing, it was probably in there, and that was told already:
    /// only what looks like a slip of the pen gets a line then.
    /// </summary>
    /// <param name="names">What the author could have meant.</param>
    public void ReportMissing(int line, string path, string text, string written, IEnumerable<string> names)
    {
        string? nearest = Nearest.Name(written, names);
        if (!LacksParts || (nearest != null && Nearest.Distance(written, nearest) <= 2))
        {
            Report(line, path, nearest == null ? text : $"{text}; did you mean `{nearest}`?");
        }
    }

    private void Take(DataText text)
    {
        Root = text.Root;
        IsReadable = text.IsReadable;
        foreach ((int line, string mistake) in text.Mistakes)
        {
            Report(line, "", mistake);
        }
    }
}
