namespace Tarnwick.Game;

/// <summary>Where the bindings are kept between two games.</summary>
public sealed partial class inputManager
{
    public string saveFileFolderName = "Input";
    public string saveFileName = "Input File";
    public string defaultSaveFileName = "Default Input File";
    public bool useRelativePath;
    public loadType loadOption;

    public enum loadType
    {
        loadFile = 0,
        loadEditorConfig = 1,
    }

    public void getGameManagerSettings() { }

    public void loadButtonsInput() { }

    /// <summary>The full path of a file in the bindings folder, which is made if missing.</summary>
    public string getDataPath(string fileName) => "";

    public void saveButtonsInputToSaveFile() => saveButtonsInputFromInspector(saveFileName);

    public void saveCurrentInputAsDefault() => saveButtonsInputFromInspector(defaultSaveFileName);

    public void saveButtonsInputFromInspector(string fileName) { }

    public void loadButtonsInspectorFromSaveFile() => loadButtonsInputFromInspector(saveFileName);

    public void setCurrentInputToDefault() => loadButtonsInputFromInspector(defaultSaveFileName);

    public void loadButtonsInputFromInspector(string fileName) { }
}
