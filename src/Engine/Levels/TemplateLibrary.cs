namespace Tarnwick.Engine;

/// <summary>
/// The templates of <c>content/templates</c>, read when first asked for. A template is an object tree outside the scene;
/// asking again gives the very same object, so that templates can be compared.
/// </summary>
public sealed class TemplateLibrary
{
    private readonly Scene scene;
    private readonly Dictionary<string, SceneObject?> loaded = new(StringComparer.Ordinal);

    internal TemplateLibrary(Scene scene) => this.scene = scene;

    /// <summary>The template of this name, or null; what is wrong with it goes to the log.</summary>
    public SceneObject? Find(string name)
    {
        List<DataProblem> problems = [];
        SceneObject? template = Load(name, problems);
        if (template == null)
        {
            scene.Log.Error(problems.Count == 0 ? $"no template `{name}`{Hint(name)}" : DataProblem.Join(problems));
        }

        return template;
    }

    public bool Exists(string name) => ContentFiles.Find(scene.Options.ContentFolder, "templates", name) != null;

    /// <summary>For a file that names a template: reports a missing one there.</summary>
    internal SceneObject? Load(string name, DataFile asking, int line, string place)
    {
        if (loaded.TryGetValue(name, out SceneObject? known) && known == null)
        {
            asking.Report(line, place, $"template `{name}` is made from itself, or has mistakes of its own");
            return null;
        }

        if (!Exists(name))
        {
            asking.Report(line, place, $"no template `{name}`{Hint(name)}");
            return null;
        }

        return Load(name, asking.Problems);
    }

    private string Hint(string name) => Nearest.Hint(name, ContentFiles.Names(scene.Options.ContentFolder, "templates"));

    private SceneObject? Load(string name, List<DataProblem> problems)
    {
        if (loaded.TryGetValue(name, out SceneObject? known))
        {
            return known;
        }

        if (ContentFiles.Find(scene.Options.ContentFolder, "templates", name) is not { } path)
        {
            return null;
        }

        loaded[name] = null;
        int before = problems.Count;
        var file = DataFile.Read(scene.Options.ContentFolder, path, problems);
        SceneObject holder = new(scene, name);
        holder.Transform.SetParent(scene.TemplateStore, keepPose: false);
        if (file.IsReadable)
        {
            var builder = new ObjectBuilder(scene, file, holder.Transform);
            builder.Build(file.Root, holder.Transform);
            builder.Fill();
        }

        if (problems.Count > before || holder.Transform.ChildCount != 1)
        {
            // Forgotten, so that a mended file is read anew.
            loaded.Remove(name);
            scene.DestroyNow(holder);
            return null;
        }

        SceneObject template = holder.Transform.Child(0).Object;
        if (file.Root.Find("name") == null)
        {
            template.Name = name;
        }

        loaded[name] = template;
        return template;
    }
}
