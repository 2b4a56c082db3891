using static Tarnwick.Game.inputManager;

namespace Tarnwick.Game;

/// <summary>Where the bindings are kept between two games.</summary>
public sealed class bindingsFile : ComponentPart<inputManager>
{
    public string saveFileFolderName = "Input";
    public string saveFileName = "Input File";
    public string defaultSaveFileName = "Default Input File";
    public bool useRelativePath;
    public loadType loadOption;

    /// <summary>
    /// Beside the player's file lies what levels bound when it was written. Only what differs from that is his own choice: all else comes
    /// from the level, also when a newer game binds it otherwise.
    /// </summary>
    private const string OfLevels = ".levels";

    private GameFolder bindingsFolder => useRelativePath ? Scene.FolderHere : Scene.Folder;

    public void getGameManagerSettings()
    {
        Owner.mainGameManager = Owner.mainGameManager.OrNull() ?? Scene.Find<gameManager>();
        if (Owner.mainGameManager is not { } game)
        {
            return;
        }

        game.setCurrentPersistentDataPath();
        useRelativePath = game.useRelativePath;
        saveFileFolderName = game.saveInputFileFolderName;
        saveFileName = $"{game.saveInputFileName} {game.versionNumber}{game.fileExtension}";
        defaultSaveFileName = $"{game.defaultInputSaveFileName} {game.versionNumber}{game.fileExtension}";
    }

    /// <summary>
    /// Takes the player's bindings over the level's. Fingers have nothing to rebind: there the level's bindings always count.
    /// </summary>
    [ActsOnce]
    public void loadButtonsInput()
    {
        foreach (Axes action in Owner.actions.multiAxesList.SelectMany(static group => group.axes))
        {
            (action.levelKey, action.levelButton) = (action.key, action.joystickButton);
        }

        if (loadOption == loadType.loadFile)
        {
            string path = getDataPath(saveFileName);
            if (!Owner.touchPlatform && bindingsFolder.Load(path, decodeTable, tellDamage) is { } known)
            {
                remember(known, bindingsFolder.Load(path + OfLevels, decodeTable) ?? []);
                takeOver(known);
            }
            else if (Owner.touchPlatform || !bindingsFolder.Exists(path))
            {
                write(path);
            }
        }

        Owner.buttons.assign();
        labelKeys();
        Owner.menu.begin();
        Owner.actions.close();
    }

    /// <summary>The full path of a file in the bindings folder, which is made if missing.</summary>
    public string getDataPath(string fileName)
    {
        bindingsFolder.CreateFolder(saveFileFolderName);
        return $"{bindingsFolder.Path}/{saveFileFolderName}/{fileName}";
    }

    public void saveButtonsInputToSaveFile()
    {
        getGameManagerSettings();
        saveButtonsInputFromInspector(saveFileName);
    }

    public void saveCurrentInputAsDefault()
    {
        getGameManagerSettings();
        saveButtonsInputFromInspector(defaultSaveFileName);
    }

    public void saveButtonsInputFromInspector(string fileName) => saveTable(fileName, "Current Input Saved in ");

    public void loadButtonsInspectorFromSaveFile()
    {
        getGameManagerSettings();
        loadButtonsInputFromInspector(saveFileName);
    }

    public void setCurrentInputToDefault()
    {
        getGameManagerSettings();
        loadButtonsInputFromInspector(defaultSaveFileName);
    }

    public void loadButtonsInputFromInspector(string fileName)
    {
        string path = getDataPath(fileName);
        if (!bindingsFolder.Exists(path))
        {
            Scene.Log.Info($"File located in {fileName} doesn't exist, make sure the file is created previously to load it in the editor");
        }
        else if (bindingsFolder.Load(path, decodeTable, tellDamage) is { } known)
        {
            takeOver(known);
            labelKeys();
            Scene.Log.Info("Input File Loaded from " + fileName);
        }
    }

    private void tellDamage(bool isRescued) => Scene.Toasts.Show("The file with your keys was damaged: they are as at first", isLong: true);

    private static Result<List<multiAxes>> decodeTable(Stream file)
    {
        Result<List<multiAxes>> read = Nrbf.Read<List<multiAxes>>(file);
        return read.Ok && !read.Value.TrueForAll(isWhole) ? Result<List<multiAxes>>.Failed("an action is incomplete") : read;
    }

    private static bool isWhole(multiAxes group) => group is { axesName: not null, axes: not null }
        && group.axes.TrueForAll(
            static action => action is { Name: not null } && Enum.IsDefined(action.key) && Enum.IsDefined(action.joystickButton));

    internal bool saveTable(string fileName, string report)
    {
        bool isSaved = write(getDataPath(fileName));
        if (isSaved)
        {
            Scene.Log.Info(report + fileName);
        }

        return isSaved;
    }

    private bool write(string path) => bindingsFolder.WriteAll(
    [
        (path, encodeTable(static action => (action.key, action.joystickButton))),
        (path + OfLevels, encodeTable(static action => (action.levelKey, action.levelButton))),
    ]);

    private byte[] encodeTable(Func<Axes, (KeyCode Key, joystickButtons Button)> bindingOf)
    {
        List<multiAxes> table = [.. Owner.actions.multiAxesList.Select(group => new multiAxes
        {
            axesName = group.axesName,
            axes = [.. group.axes.Select(action => new Axes
            {
                Name = action.Name,
                actionEnabled = action.actionEnabled,
                key = bindingOf(action).Key,
                keyButton = bindingOf(action).Key.ToString(),
                joystickButton = bindingOf(action).Button,
                touchButtonIndex = action.touchButtonIndex,
                touchButtonName = action.touchButtonName,
            })],
        })];
        return Nrbf.Write(table);
    }

    /// <summary>Both lists were written together, and have the same actions in the same places.</summary>
    private static void remember(List<multiAxes> known, List<multiAxes> ofLevels)
    {
        foreach ((multiAxes group, multiAxes groupOfLevel) in known.Zip(ofLevels))
        {
            foreach ((Axes action, Axes ofLevel) in group.axes.Zip(groupOfLevel.axes))
            {
                (action.levelKey, action.levelButton) = (ofLevel.key, ofLevel.joystickButton);
            }
        }
    }

    /// <summary>
    /// Puts the player's bindings into the table. Actions keep the places that the level gives them, and those that the file of an
    /// older game doesn't know keep the level's binding, so that no action map points at the wrong one.
    /// </summary>
    private void takeOver(List<multiAxes> known)
    {
        bool isAllNew = Owner.actions.multiAxesList.Count == 0;
        for (int i = 0; i < known.Count; i++)
        {
            multiAxes loaded = known[i];
            int place = findPlace(Owner.actions.multiAxesList, i, group => group.axesName == loaded.axesName);
            if (place < 0)
            {
                // Another level may have these; they stay in the file.
                loaded.currentlyActive = isAllNew;
                Owner.actions.multiAxesList.Add(loaded);
                continue;
            }

            Owner.actions.multiAxesList[place].currentlyActive = true;
            takeOver(Owner.actions.multiAxesList[place].axes, loaded.axes);
        }
    }

    private static void takeOver(List<Axes> actions, List<Axes> known)
    {
        for (int i = 0; i < known.Count; i++)
        {
            Axes loaded = known[i];
            int place = findPlace(actions, i, action => action.Name == loaded.Name);
            if (place < 0)
            {
                loaded.actionEnabled = false;
                actions.Add(loaded);
                continue;
            }

            Axes action = actions[place];
            action.key = loaded.key == loaded.levelKey ? action.key : loaded.key;
            action.joystickButton = loaded.joystickButton == loaded.levelButton ? action.joystickButton : loaded.joystickButton;
        }
    }

    /// <summary>The same place if it fits, since names may occur twice.</summary>
    private static int findPlace<T>(List<T> list, int expected, Predicate<T> fits) =>
        expected < list.Count && fits(list[expected]) ? expected : list.FindIndex(fits);

    private void labelKeys()
    {
        foreach (multiAxes group in Owner.actions.multiAxesList)
        {
            foreach (Axes action in group.axes)
            {
                action.keyButton = action.key.ToString();
            }
        }
    }
}
