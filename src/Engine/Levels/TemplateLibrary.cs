namespace Tarnwick.Engine;

/// <summary>
/// The templates of <c>content/templates</c>, read when first asked for. A template is an object tree outside the scene;
/// asking again gives the very same object, so that templates can be compared.
/// </summary>
public sealed class TemplateLibrary
{
    private readonly Scene scene;
    private readonly Dictionary<string, SceneObject?> loaded = new(StringComparer.Ordinal);

    /// <summary>Templates that lack something, see <see cref="DataFile.LacksParts"/>.</summary>
    private readonly HashSet<string> incomplete = new(StringComparer.Ordinal);

    /// <summary>Those that became a part of another template.</summary>
    private readonly HashSet<string> used = new(StringComparer.Ordinal);
    private int readings;
    private DateTime readSince = DateTime.UtcNow;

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

    public bool Exists(string name) => PathOf(name) != null;

    /// <summary>
    /// Before a level starts: lets go of all templates if a file has changed, so that an author sees the change.
    /// Whoever holds an old template keeps it.
    /// </summary>
    internal void ForgetChanged()
    {
        string folder = scene.Options.ContentFolder;
        if (loaded.Count > 0
            && ContentFiles.All(folder, "templates").Any(file => File.GetLastWriteTimeUtc(Path.Combine(folder, file)) > readSince))
        {
            ForgetAll();
        }

        readSince = DateTime.UtcNow;
    }

    /// <summary>Also after a check, which goes on with templates that have mistakes.</summary>
    internal void ForgetAll()
    {
        foreach (SceneObject? template in loaded.Values)
        {
            template.OrNull()?.Transform.Parent?.Object.LeaveQuietly();
        }

        loaded.Clear();
        incomplete.Clear();
        used.Clear();
    }

    /// <summary>
    /// Makes an object from a template. Most of those that other templates are made from are needed only there: the first of them becomes
    /// what was read, without a copy, and for the next it is read anew.
    /// </summary>
    internal SceneObject? Make(string name, DataFile asking, int line, string path, Transform parent)
    {
        bool isAlone = readings > 0 && !scene.IsCheckingContent && !loaded.ContainsKey(name) && used.Add(name);
        SceneObject? found = Load(name, asking, line, path);
        if (found == null || !isAlone)
        {
            return found == null ? null : scene.CopyTree(found, parent);
        }

        loaded.Remove(name);
        SceneObject holder = found.Transform.Parent!.Object;
        found.Transform.SetParent(parent, keepPose: false);
        holder.LeaveQuietly();
        return found;
    }

    /// <summary>For a file that names a template: reports a missing one there.</summary>
    internal SceneObject? Load(string name, DataFile asking, int line, string path)
    {
        SceneObject? found = FindFor(name, asking, line, path);
        asking.LacksParts |= found == null || incomplete.Contains(name);
        return found;
    }

    private SceneObject? FindFor(string name, DataFile asking, int line, string path)
    {
        if (asking.Templates.TryGetValue(name, out SceneObject? known) || loaded.TryGetValue(name, out known))
        {
            if (known == null)
            {
                asking.Report(line, path, $"template `{name}` is made from itself");
            }

            return known;
        }

        if (PathOf(name) is not { } file)
        {
            IEnumerable<string> names = ContentFiles.Names(scene.Options.ContentFolder, "templates").Concat(asking.Templates.Keys);
            asking.Report(line, path, $"no template `{name}`{Nearest.Hint(name, names)}");
            return null;
        }

        return Read(name, file, asking.Problems);
    }

    private string? PathOf(string name) => ContentFiles.Find(scene.Options.ContentFolder, "templates", name);

    private string Hint(string name) => Nearest.Hint(name, ContentFiles.Names(scene.Options.ContentFolder, "templates"));

    internal SceneObject? Load(string name, List<DataProblem> problems) =>
        loaded.TryGetValue(name, out SceneObject? known) ? known : PathOf(name) is { } path ? Read(name, path, problems) : null;

    private SceneObject? Read(string name, string path, List<DataProblem> problems)
    {
        loaded[name] = null;
        int before = problems.Count;
        var file = DataFile.Read(scene.Options.ContentFolder, path, problems);
        SceneObject holder = new(scene, name);
        holder.Transform.SetParent(scene.TemplateStore, keepPose: false);
        readings++;
        SceneObject? template = file.IsReadable ? ObjectBuilder.BuildTemplate(scene, file, file.Root, holder.Transform) : null;
        readings--;
        if (file.LacksParts)
        {
            incomplete.Add(name);
        }

        // A check goes on with what there is, so that one mistake is one line and not one for each who uses the template.
        if (template == null || (problems.Count > before && !scene.IsCheckingContent))
        {
            // Forgotten, so that a mended file is read anew.
            loaded.Remove(name);
            scene.DestroyNow(holder);
            return null;
        }

        loaded[name] = template;
        return template;
    }
}
