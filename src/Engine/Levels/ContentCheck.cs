namespace Tarnwick.Engine;

/// <summary>Reads every level, template, animator and clip without starting any, for authors and for tests.</summary>
public static class ContentCheck
{
    /// <summary>All mistakes in the data files of the scene's content folder, in the order of files and lines.</summary>
    public static IReadOnlyList<DataProblem> Run(Scene scene)
    {
        string content = scene.Options.ContentFolder;
        scene.IsCheckingContent = true;
        Dictionary<string, Material> materials = [];
        List<DataProblem> problems = [.. scene.Project.Problems, .. Material.Read(scene, materials)];
        if (scene.Project.Problems.Count > 0 || (problems.Count > 0 && materials.Count == 0))
        {
            // Each level would miss each of them, or its layers and tags.
            scene.IsCheckingContent = false;
            return problems;
        }

        // The mistakes of materials are told by now. Whoever asks for one first would tell them again.
        using (scene.Log.ReadErrors(static _ => { }))
        {
            Material.Names(scene);
        }

        foreach (string level in scene.Project.Levels.Where(level => ContentFiles.Find(content, "levels", level) == null))
        {
            problems.Add(new DataProblem(scene.Project.FileName, 0, "", $"there is no level `{level}`"));
        }

        foreach (string part in new[] { "levels", "templates" })
        {
            foreach (IGrouping<string, string> same in ContentFiles.All(content, part).GroupBy(ContentFiles.NameOf)
                .Where(group => group.Count() > 1))
            {
                problems.Add(new DataProblem(
                    ContentFiles.Shown(content, same.Last()), 0, "", $"{ContentFiles.Shown(content, same.First())} has the same name"));
            }
        }

        foreach (string template in ContentFiles.Names(content, "templates"))
        {
            scene.Templates.Load(template, problems);
        }

        scene.NamesToCheck!.Run(top: null);

        foreach (string level in ContentFiles.All(content, "levels"))
        {
            problems.AddRange(scene.CheckLevel(DataFile.Read(content, level, [])));
        }

        foreach (string animator in ContentFiles.Names(content, "animators"))
        {
            List<DataProblem> own = [];
            AnimatorReader.Read(scene, animator, own);
            problems.AddRange(own);
        }

        foreach (string clip in ContentFiles.All(content, "clips"))
        {
            List<DataProblem> own = [];
            MoveClip.Read(scene, clip, own);
            problems.AddRange(own);
        }

        scene.IsCheckingContent = false;
        scene.Templates.ForgetAll();
        return [.. problems.Distinct().OrderBy(static problem => problem.File, StringComparer.Ordinal)
            .ThenBy(static problem => problem.Line)];
    }

    /// <summary>The names of all levels and rooms.</summary>
    public static IEnumerable<string> Levels(Scene scene) => ContentFiles.Names(scene.Options.ContentFolder, "levels");
}
