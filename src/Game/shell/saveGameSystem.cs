namespace Tarnwick.Game;

/// <summary>
/// A list of save slots with pictures: as a station that stands in the level, or as the player's own menu on its top object.
/// A slot's place in the list is its save number; checkpoint slots come last.
/// </summary>
[Outline("not built yet")]
public sealed partial class saveGameSystem : Component
{
    public int sceneToLoadNewGame;

    /// <summary>Where a loaded save puts the player.</summary>
    public Transform? saveStationPosition;
    public bool isPhysicalSaveStation = true;
    public bool useSavingIcon;
    public SceneObject? savingIcon;
    public string savingGameAnimationName = "";
    public bool usePlayerCameraOrientation;
    public SceneObject? playerCameraGameObject;

    /// <summary>Whose weapons and inventory are saved; without one, whoever uses the station.</summary>
    public SceneObject? playerControllerGameObject;
    public SceneObject? saveMenu;
    public string animationName = "";
    public Image? saveButton;
    public Image? loadButton;
    public Image? deleteButton;
    public ScrollBar? scrollBar;
    public SceneObject? saveGameList;
    public Colour disableButtonsColor;
    public Camera? photoCapturer;
    public Vector2 captureResolution;
    public bool showDebugInfo;

    /// <summary>The entry that new ones are copied from.</summary>
    public saveStationInfo saveInfo = new();
    public int checkpointSlotsAmount = 1;

    /// <summary>Opens or closes the station's menu.</summary>
    public void activateSaveStation() { }

    /// <summary>Prepares the player's own menu when it is shown.</summary>
    public void openSaveGameMenu() { }

    public void getSaveButtonSelected(Button button) { }

    public void saveGame() { }

    public void loadGame() { }

    public void deleteGame() { }

    public void newGame() { }

    /// <summary>Loads the latest save.</summary>
    public void continueGame() { }

    /// <summary>Saves into the checkpoint slot, unless the player has just started from this very checkpoint.</summary>
    public void saveGameCheckpoint(Transform? customTransform, int checkpointID, int checkpointSceneID, bool overwriteThisCheckpoint) { }

    public void reloadLastCheckpoint() { }

    public void setStationIde(int newID) => saveInfo.id = newID;

    public string convertSecondsIntoHours(float seconds) => "";

    public List<saveStationInfo> loadFile() => [];

    public void saveCurrentGame(
        int saveNumber, bool useCustomSaveTransform, bool isCheckpointSave, int checkpointID, int checkpointSceneID)
    {
    }

    public void setSaveGameTransformInfo(Transform? place, bool canUsePlayerCameraOrientation) { }

    public void changeButtonsColor(bool keepSelection, bool save, bool load, bool delete) { }

    public void setPhooCapturerState(bool state) { }
}
