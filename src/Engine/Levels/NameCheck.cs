namespace Tarnwick.Engine;

/// <summary>
/// The names that a check has read. It asks for them when all is there: what they mean may stand below them, or in another file.
/// </summary>
internal sealed class NameCheck(Scene scene)
{
    private readonly List<Action> questions = [];
    private readonly List<(NameOfAttribute Of, string Name, DataFile File, int Line, string Path, string Field)> read = [];

    public void Note(NameOfAttribute of, object? value, DataFile file, int line, string path, string field)
    {
        foreach (string name in of.Read(value))
        {
            read.Add((of, name, file, line, path, field));
        }
    }

    /// <summary>What can only be said once all is there, such as the catalogue that a template goes by.</summary>
    public void AskLater(Action question) => questions.Add(question);

    /// <summary>Reports those that nobody has.</summary>
    /// <param name="top">What a level consists of.</param>
    public void Run(Transform? top)
    {
        var place = new NameScope(scene, top);
        Dictionary<string, HashSet<string>?> known = new(StringComparer.Ordinal);
        foreach ((NameOfAttribute of, string name, DataFile file, int line, string path, string field) in read)
        {
            if (!known.TryGetValue(of.Kind, out HashSet<string>? names))
            {
                known[of.Kind] = names = of.In(place)?.ToHashSet(StringComparer.Ordinal);
            }

            if (names?.Contains(name) == false)
            {
                file.ReportMissing(line, path, $"`{field}`: there is no {of.Kind} `{name}`", name, names);
            }
        }

        read.Clear();
        questions.ForEach(static question => question());
        questions.Clear();
    }
}
