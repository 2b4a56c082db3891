namespace Tarnwick.Engine;

/// <summary>Loading levels into the scene.</summary>
public sealed partial class Scene
{
    private string? waitingLevel;

    /// <summary>The name of the level that runs, or null before the first.</summary>
    public string? ActiveLevel { get; private set; }

    /// <summary>Its place in the project's list of levels, or -1.</summary>
    public int ActiveLevelIndex { get; private set; } = -1;

    /// <summary>What holds for all levels.</summary>
    public Project Project => field ??= new Project(this);

    public TemplateLibrary Templates => field ??= new TemplateLibrary(this);

    /// <summary>
    /// Replaces the level when the current frame has ended, or at once between frames. With a mistake in the level
    /// the present one stays, and the log tells what to mend.
    /// </summary>
    public void LoadLevel(string name)
    {
        if (ContentFiles.Find(Options.ContentFolder, "levels", name) == null)
        {
            Log.Error($"no level `{name}`{Nearest.Hint(name, ContentFiles.Names(Options.ContentFolder, "levels"))}");
            return;
        }

        waitingLevel = name;
        if (!isInFrame)
        {
            LoadWaitingLevel();
        }
    }

    /// <summary>Loads by the place in the project's list.</summary>
    /// <inheritdoc cref="LoadLevel(string)"/>
    public void LoadLevel(int index)
    {
        if (index < 0 || index >= Project.Levels.Count)
        {
            Log.Error($"there is no level {index}; the project lists {Project.Levels.Count}");
            return;
        }

        LoadLevel(Project.Levels[index]);
    }

    public void ReloadLevel()
    {
        if (ActiveLevel is { } level)
        {
            LoadLevel(level);
        }
    }

    /// <summary>Tries a level without loading it and returns its mistakes.</summary>
    internal List<DataProblem> CheckLevel(string path)
    {
        List<DataProblem> problems = [];
        if (PrepareLevel(path, problems) is { } made)
        {
            DestroyNow(made);
        }

        return problems;
    }

    private void LoadWaitingLevel()
    {
        if (waitingLevel is not { } name || ContentFiles.Find(Options.ContentFolder, "levels", name) is not { } path)
        {
            return;
        }

        waitingLevel = null;
        List<DataProblem> problems = [];
        SceneObject? made = PrepareLevel(path, problems);
        if (made == null)
        {
            Log.Error($"level `{name}` was not loaded:\n{DataProblem.Join(problems)}");
            return;
        }

        EndLevel();
        ActiveLevel = name;
        ActiveLevelIndex = Project.Levels.ToList().IndexOf(name);
        Build(() =>
        {
            while (made.Transform.ChildCount > 0)
            {
                made.Transform.Child(0).SetParent(null, keepPose: false);
            }
        });
        DestroyNow(made);
    }

    /// <summary>Makes all objects of a level out of sight; null when the file has mistakes.</summary>
    private SceneObject? PrepareLevel(string path, List<DataProblem> problems)
    {
        var file = DataFile.Read(Options.ContentFolder, path, problems);
        var holder = new SceneObject(this, ContentFiles.NameOf(path));
        holder.Transform.SetParent(TemplateStore, keepPose: false);
        if (file.IsReadable)
        {
            var builder = new ObjectBuilder(this, file, holder.Transform);
            builder.BuildLevel(file.Root);
            builder.Fill();
        }

        if (problems.Count > 0)
        {
            DestroyNow(holder);
            return null;
        }

        return holder;
    }

    private void EndLevel()
    {
        foreach (Transform root in RootList.ToArray())
        {
            FreeSurvivors(root);
        }

        foreach (Transform root in RootList.ToArray())
        {
            if (!root.Object.KeepBetweenLevels)
            {
                DestroyNow(root.Object);
            }
        }

        Routines.ShiftTime(-Time.PreciseNow);
        Time.BeginLevel();
        Callbacks.Sweep();
    }

    /// <summary>Objects marked to survive leave their doomed parents.</summary>
    private static void FreeSurvivors(Transform place)
    {
        if (place.Object.KeepBetweenLevels)
        {
            place.Parent = null;
            return;
        }

        foreach (Transform child in place.Children.ToArray())
        {
            FreeSurvivors(child);
        }
    }
}
