namespace Tarnwick.Game;

/// <summary>
/// The one per scene that starts it: frame rate, platform, a handed-over save. Counts play time and knows the names of all files of the
/// game.
/// </summary>
[Order(-100)]
public sealed partial class gameManager : Component, ISavedProgress
{
    /// <summary>Tells the next level to save its beginning.</summary>
    internal const string SavesFirst = "savesFirst";

    /// <summary>Seconds until everything in a level has settled.</summary>
    private const float TimeToSettle = 0.3f;

    /// <summary>The scene takes part in saved games. When clear, its first frame erases all stored settings.</summary>
    public bool loadEnabled;

    /// <summary>
    /// Whoever saves by himself goes on in the same moment, in the middle of a fight, too. Off, he is spared as at a checkpoint: his
    /// enemies are at their posts, and he has enough health to live.
    /// </summary>
    public bool goesOnInSameMoment = true;
    public SceneObject? mainPlayerGameObject;
    public SceneObject? mainPlayerCameraGameObjec;
    public playerCamera? currentPlayerCamera;

    /// <summary>Seconds since the scene began or was last saved.</summary>
    public float playTime;
    public string chapterInfo = "";

    public string saveCaptureFolder = "Captures";
    public string saveCaptureFileName = "Photo";
    public string touchControlsPositionFolderName = "Touch Buttons Position";
    public string touchControlsPositionFileName = "Touch Positions";
    public string saveInputFileFolderName = "Input";
    public string saveInputFileName = "Input File";
    public string defaultInputSaveFileName = "Default Input File";

    [Within(0, 100)] public int slotBySaveStation;
    public bool saveCameraCapture = true;

    public playerCharactersManager? charactersManager;
    public bool limitFps;
    public int targetFps = 60;

    [Part] internal readonly saveFolder saves = new();
    [Part] internal readonly saveWriter writer = new();
    [Part] internal readonly savedPlace place = new();
    [Part] internal readonly playedTime played = new();
    [Part] internal readonly savedWeapons weapons = new();
    [Part] internal readonly savedInventories inventories = new();
    [Part] internal readonly savedProgress progress = new();
    [Part] internal readonly savedDeeds deeds = new();
    [Part] internal readonly savedThings things = new();
    [Part] internal readonly movedThings moved = new();
    [Part] internal readonly madeThings made = new();
    [Part] internal readonly lastingCalls calls = new();
    [Part] internal readonly savedVisits visits = new();
    [Part] internal readonly savedEndings endings = new();
    [Part] internal readonly thingNames names = new();
    [Part] internal readonly seenBursts bursts = new();
    [Part] internal readonly playedClips clips = new();
    [Part] internal readonly flyingShots shots = new();
    [Part] internal readonly firstMove first = new();

    public bool touchPlatform { get; private set; }

    public Camera? mainCamera { get; private set; }

    public bool gamePaused { get; private set; }

    public bool useTouchControls { get; private set; }

    public string currentPersistentDataPath { get; private set; } = "";

    public bool isGamePaused() => gamePaused;

    [ActsOnce]
    public void setGamePauseState(bool state) => gamePaused = state;

    public bool isUsingTouchControls() => useTouchControls;

    public void setUseTouchControlsState(bool state) => useTouchControls = state;

    public Camera? getMainCamera() => mainCamera;

    public void setMainCamera(Camera? newCamera) => mainCamera = newCamera;

    /// <summary>A player's. The first one counts.</summary>
    internal void meetCamera(Camera camera) => mainCamera = mainCamera.OrNull() ?? camera;

    /// <summary>Pauses or resumes every other local player.</summary>
    [ActsOnce]
    public void setCharactersManagerPauseState(bool state) => charactersManager.OrNull()?.setCharactersManagerPauseState(state);

    public string getSaveCaptureFolder() => saveCaptureFolder;

    public string getSaveCaptureFileName() => saveCaptureFileName;

    public string getTouchControlsPositionFolderName() => touchControlsPositionFolderName;

    /// <summary>With the version, without extension.</summary>
    public string getTouchControlsPositionFileName() => $"{touchControlsPositionFileName} {saves.versionNumber}";

    public void setCurrentPersistentDataPath() => currentPersistentDataPath = Scene.Folder.Path;

    void ISavedProgress.write(savedValues kept)
    {
        things.write(kept);
        moved.write(kept);
        made.write(kept);
        calls.write(kept);
        visits.write(kept);
        endings.write(kept);
        bursts.write(kept);
        clips.write(kept);
        shots.write(kept);
        Scene.SingleOfLevel<due>().write(this, kept);
    }

    /// <summary>What is gone needs no place.</summary>
    void ISavedProgress.read(savedValues kept)
    {
        Scene.SingleOfLevel<due>().read(this, kept);
        things.read(kept);
        moved.read(kept);
        made.read(kept);
        calls.read(kept);
        visits.read(kept);
        bursts.read(kept);
        clips.read(kept);
        shots.read(kept);
    }

    void ISavedProgress.tellAgain(savedValues kept)
    {
        moved.tellAgain(kept);
        things.tellAgain(kept);
        made.tellAgain(kept);
        endings.tellAgain(kept);
        visits.forgetSoon();
    }

    protected override void OnCreate()
    {
        if (limitFps)
        {
            Time.VerticalSync = false;
        }

        Time.TargetFrameRate = limitFps ? targetFps : -1;
        touchPlatform = touchJoystick.checkTouchPlatform();
        saves.useRelativePath &= !touchPlatform;
        place.refuseForOthers();
        progress.load();
        first.begin();
        names.begin();
        calls.begin();
        things.begin();
        moved.begin();
        savedProgress.restore(this);
    }

    protected override void OnStart()
    {
        progress.nameAll();
        names.nameWeapons();
        setCurrentPersistentDataPath();
        StoredSettings settings = Scene.Settings;
        played.begin();
        if (!loadEnabled)
        {
            // The home screen's "Continue" asks for it.
            string following = settings.ReadText(levelEnd.Following);
            settings.EraseAll();
            settings.Write(levelEnd.Following, following);
            played.keep();
            return;
        }

        if (settings.Has("chapterInfo"))
        {
            chapterInfo = settings.ReadText("chapterInfo");
        }

        if (settings.ReadInt("loadingGame") == 1)
        {
            place.restore(settings);
            foreach (playerController player in localPlayers.In(Scene))
            {
                player.comeback.beginAfterLoading();
            }

            settings.EraseAll();
        }
        else if (settings.ReadInt(SavesFirst) == 1)
        {
            settings.Write(SavesFirst, 0);
            StartRoutine(saveBeginning());
        }

        played.keep();
    }

    /// <summary>Whoever comes into a zone in the first step sets off what holds from then on.</summary>
    protected override void OnStep()
    {
        if (!deeds.hasBegun)
        {
            progress.tellAgain();
        }
    }

    protected override void OnFrame()
    {
        playTime += Time.Delta;
        progress.tellAgain();
        first.look();
        writer.look();
        if (limitFps && Time.TargetFrameRate != targetFps)
        {
            Time.TargetFrameRate = targetFps;
        }
    }

    protected override void OnDisable() => writer.finish();

    private IEnumerator<Wait> saveBeginning()
    {
        yield return Wait.Seconds(TimeToSettle);
        saveByItself();
    }

    internal void saveByItself() =>
        mainPlayerGameObject.OrNull()?.Get<playerController>()?.getPlayerManagersParentGameObject()?.Get<saveGameSystem>()?
            .saveGameCheckpoint(null, 0, Scene.ActiveLevelIndex, overwriteThisCheckpoint: true);

    /// <summary>Nobody looks at a console while playing.</summary>
    internal void tellFailure() => Scene.Toasts.Show("The game could not be saved", isLong: true);
}
