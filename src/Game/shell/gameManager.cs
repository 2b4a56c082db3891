namespace Tarnwick.Game;

/// <summary>
/// The one per scene that starts it: frame rate, platform, a handed-over save. Counts play time and knows the names of all files of the game.
/// </summary>
[Order(-100)]
public sealed partial class gameManager : Component
{
    /// <summary>The scene takes part in saved games. When clear, its first frame erases all stored settings.</summary>
    public bool loadEnabled;
    public SceneObject? mainPlayerGameObject;
    public SceneObject? mainPlayerCameraGameObjec;
    public playerCamera? currentPlayerCamera;

    /// <summary>Seconds since the scene began or was last saved.</summary>
    public float playTime;
    public string chapterInfo = "";

    /// <summary>Folders are taken from where the game was started instead of from the player's data folder.</summary>
    public bool useRelativePath;
    public string versionNumber = "3-01";
    public string saveGameFolderName = "Save";
    public string saveFileName = "Save State";
    public string saveWeaponsFileName = "Save Weapons";
    public string saveInventoryFileName = "Save Inventory";
    public string saveBankInventoryFileName = "Save Inventory Bank";
    public string saveCaptureFolder = "Captures";
    public string saveCaptureFileName = "Photo";
    public string touchControlsPositionFolderName = "Touch Buttons Position";
    public string touchControlsPositionFileName = "Touch Positions";
    public string saveInputFileFolderName = "Input";
    public string saveInputFileName = "Input File";
    public string defaultInputSaveFileName = "Default Input File";

    /// <summary>Of the weapons, inventory, bank and input files; the state file always ends in ".txt".</summary>
    public string fileExtension = ".txt";
    public int slotBySaveStation;
    public bool saveCameraCapture = true;

    /// <summary>What the ray hits that puts a restored player on the ground.</summary>
    public LayerMask layer;

    /// <summary>The save to read when none was handed over; below 0 is none.</summary>
    public int saveNumberToLoad = -1;
    public bool showDebugLoadedWeaponInfo;
    public bool showDebugLoadedInventoryInfo;
    public bool showDebugLoadedBanKInventoryInfo;
    public playerCharactersManager? charactersManager;
    public bool limitFps;
    public int targetFps = 60;

    [Part] internal readonly saveWriter writer = new();

    public Camera? mainCamera { get; private set; }

    public bool gamePaused { get; private set; }

    public bool useTouchControls { get; private set; }

    public string currentPersistentDataPath { get; private set; } = "";

    public bool isGamePaused() => gamePaused;

    public void setGamePauseState(bool state) => gamePaused = state;

    public bool isUsingTouchControls() => useTouchControls;

    public void setUseTouchControlsState(bool state) => useTouchControls = state;

    public Camera? getMainCamera() => mainCamera;

    public void setMainCamera(Camera? newCamera) => mainCamera = newCamera;

    /// <summary>Pauses or resumes every other local player.</summary>
    public void setCharactersManagerPauseState(bool state) => charactersManager.OrNull()?.setCharactersManagerPauseState(state);

    public string getSaveCaptureFolder() => saveCaptureFolder;

    public string getSaveCaptureFileName() => saveCaptureFileName;

    public string getTouchControlsPositionFolderName() => touchControlsPositionFolderName;

    /// <summary>With the version, without extension.</summary>
    public string getTouchControlsPositionFileName() => $"{touchControlsPositionFileName} {versionNumber}";

    public void setCurrentPersistentDataPath() => currentPersistentDataPath = Scene.Folder.Path;
}
