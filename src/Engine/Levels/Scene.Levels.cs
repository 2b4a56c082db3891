namespace Tarnwick.Engine;

/// <summary>Loading levels into the scene.</summary>
public sealed partial class Scene
{
    private string? waitingLevel;
    private bool isChanging;
    private SceneObject? levelTemplates;
    private Project? project;

    /// <summary>The name of the level that runs, or null before the first.</summary>
    public string? ActiveLevel { get; private set; }

    /// <summary>The level's place in the project's list of levels, or -1.</summary>
    public int ActiveLevelIndex { get; private set; } = -1;

    /// <summary>Also tells mistakes that a level can be played with.</summary>
    internal bool IsCheckingContent
    {
        get => NamesToCheck != null;
        set => NamesToCheck = value ? new NameCheck(this) : null;
    }

    /// <summary>Null unless somebody checks.</summary>
    internal NameCheck? NamesToCheck { get; private set; }

    /// <summary>What holds for all levels.</summary>
    public Project Project => project ??= new Project(this);

    public TemplateLibrary Templates => field ??= new TemplateLibrary(this);

    /// <summary>
    /// Replaces the level when the current frame has ended, or at once between frames. With a mistake in the level
    /// the present one stays, and the log tells what to mend.
    /// </summary>
    public void LoadLevel(string name)
    {
        if (!HasLevel(name))
        {
            Log.Error($"no level `{name}`{Nearest.Hint(name, ContentFiles.Names(Options.ContentFolder, "levels"))}");
            return;
        }

        waitingLevel = name;
        if (!isBusy && !isChanging)
        {
            LoadWaitingLevel();
        }
    }

    public bool HasLevel(string name) => ContentFiles.Find(Options.ContentFolder, "levels", name) != null;

    /// <summary>Loads by the place in the project's list.</summary>
    /// <inheritdoc cref="LoadLevel(string)"/>
    public void LoadLevel(int index)
    {
        if (index < 0 || index >= Project.Levels.Count)
        {
            Log.Error(Project.Problems.Count > 0 ? DataProblem.Join(Project.Problems)
                : Project.Levels.Count == 0 ? $"{Project.FileName} lists no level"
                : $"there is no level {index}; the project lists {Project.Levels.Count}");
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
    internal List<DataProblem> CheckLevel(DataFile file)
    {
        DestroyNow(PrepareLevel(file));
        DestroyNow(file.OwnTemplates);
        return file.Problems;
    }

    private void LoadWaitingLevel()
    {
        if (waitingLevel is not { } name)
        {
            return;
        }

        waitingLevel = null;
        MakeCurrent();
        if (Project.IsOutdated)
        {
            project = null;
            Templates.ForgetAll();
        }

        if (Project.Problems.Count > 0)
        {
            // Whatever names a layer or a tag would be blamed for it.
            Log.Error($"level `{name}` was not loaded:\n{DataProblem.Join(Project.Problems)}");
            return;
        }

        Templates.ForgetChanged();

        // Read first, since whoever asked for one within the level would be taken for the cause of their mistakes.
        if (Material.ReadChanged(this))
        {
            Templates.ForgetAll();
        }

        var file = DataFile.Read(Options.ContentFolder, ContentFiles.Find(Options.ContentFolder, "levels", name)!, []);
        if (PrepareLevel(file) is not { } made)
        {
            Log.Error($"level `{name}` was not loaded:\n{DataProblem.Join(file.Problems)}");
            return;
        }

        isChanging = true;
        EndLevel();

        // Whoever ends with the old level has no say in where to go.
        waitingLevel = null;
        levelTemplates = file.OwnTemplates;
        ActiveLevel = name;
        ActiveLevelIndex = ((List<string>)Project.Levels).IndexOf(name);
        Navigation.Enter(name);

        // A creation callback that asks for another level gets it after the next frame.
        using (Births.HoldBack())
        {
            while (made.Transform.ChildCount > 0)
            {
                made.Transform.Child(0).SetParent(null, keepPose: false);
            }
        }

        isChanging = false;
        DestroyNow(made);
    }

    /// <summary>Makes all objects of a level out of sight; null when the file has mistakes.</summary>
    private SceneObject? PrepareLevel(DataFile file)
    {
        var holder = new SceneObject(this, file.Name);
        holder.Transform.SetParent(TemplateStore, keepPose: false);
        if (file.IsReadable)
        {
            LevelBuilder.Build(this, file, holder.Transform);
            NamesToCheck?.Run(holder.Transform);
        }

        if (file.Problems.Count == 0)
        {
            return holder;
        }

        DestroyNow(holder);
        DestroyNow(file.OwnTemplates);
        return null;
    }

    /// <summary>Where the level's own templates hang.</summary>
    private SceneObject ShelfOfLevel()
    {
        if (levelTemplates == null)
        {
            levelTemplates = new SceneObject(this, "Level's Templates");
            levelTemplates.Transform.SetParent(TemplateStore, keepPose: false);
        }

        return levelTemplates;
    }

    private void EndLevel()
    {
        // Nobody hears what is closed and put away only because its level ends.
        Audio.IsSettling = true;
        foreach (Transform root in RootList.ToArray())
        {
            FreeSurvivors(root);
        }

        // What dies may leave something behind, which belongs to the old level too.
        for (int round = 0; round < Deaths.MostRounds && RootList.Exists(static root => !root.Object.KeepBetweenLevels); round++)
        {
            foreach (Transform root in RootList.ToArray())
            {
                if (!root.Object.KeepBetweenLevels)
                {
                    DestroyNow(root.Object);
                }
            }
        }

        DestroyNow(levelTemplates);
        singlesOfLevel.Clear();
        tagged.Clear();
        CallListener = null;
        Time.BeginLevel();
        Physics.BeginLevel();
        (Audio.Speed, Audio.IsSettling) = (1f, false);
        Navigation.Forget();
        Callbacks.Sweep();
    }

    /// <summary>Objects marked to survive leave their doomed parents.</summary>
    private static void FreeSurvivors(Transform transform)
    {
        if (transform.Object.KeepBetweenLevels)
        {
            transform.Parent = null;
            return;
        }

        foreach (Transform child in transform.Children.ToArray())
        {
            FreeSurvivors(child);
        }
    }
}
