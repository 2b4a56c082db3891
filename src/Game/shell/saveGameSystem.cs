namespace Tarnwick.Game;

/// <summary>
/// A list of save slots with pictures: as a station that stands in the level, or as the player's own menu on its top object.
/// A slot's place in the list is its save number; checkpoint slots come last. An `AudioSource` beside it plays after each save.
/// </summary>
public sealed partial class saveGameSystem : Component
{
    public int sceneToLoadNewGame;

    /// <summary>Where a loaded save puts the player.</summary>
    public Transform? saveStationPosition;
    public bool isPhysicalSaveStation = true;
    public bool useSavingIcon;

    /// <summary>Plays a clip after each checkpoint that was saved.</summary>
    public SceneObject? savingIcon;
    public string savingGameAnimationName = "";
    public bool usePlayerCameraOrientation;
    public SceneObject? playerCameraGameObject;

    /// <summary>Whose weapons and inventory are saved; without one, whoever uses the station.</summary>
    public SceneObject? playerControllerGameObject;
    public SceneObject? saveMenu;

    /// <summary>Hidden while there is no saved game to go on with.</summary>
    public SceneObject? continueButton;

    /// <summary>The clip of this object that opens the station, and closes it played backward.</summary>
    public string animationName = "";

    /// <summary>Their colour shows what can be done with the chosen slot.</summary>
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

    private gameManager? manager;
    private electronicDevice? electronicDeviceManager;
    private Colour originalColor = Colour.White;

    /// <summary>False in a level without a game manager, where nothing can be saved.</summary>
    private bool hasFiles => manager.IsAlive();

    private gameManager files => manager!;

    public bool usingSaveStation { get; private set; }

    public bool canSave { get; private set; }

    public bool canLoad { get; private set; }

    public bool canDelete { get; private set; }

    public Button? currentButton { get; private set; }

    /// <summary>The chosen slot; -1 is none.</summary>
    public int currentButtonIndex { get; private set; } = -1;

    /// <summary>Opens or closes the station's menu.</summary>
    public void activateSaveStation()
    {
        if (!hasFiles)
        {
            return;
        }

        usingSaveStation = !usingSaveStation;
        if (usingSaveStation)
        {
            loadStates(withPictures: true);
            scrollToTop();
        }
        else
        {
            changeButtonsColor(false, false, false, false);
        }

        saveMenu.OrNull()?.SetActive(usingSaveStation);
        playFrom(Get<ClipPlayer>(), animationName, forward: usingSaveStation);
    }

    /// <summary>Prepares the player's own menu when it is shown.</summary>
    public void openSaveGameMenu()
    {
        if (!hasFiles)
        {
            return;
        }

        loadStates(withPictures: true);
        changeButtonsColor(false, false, false, false);
        setSaveGameTransformInfo(saveStationPosition, true);
        scrollToTop();
    }

    public void getSaveButtonSelected(Button button)
    {
        currentButtonIndex = saveGameListElements.FindLastIndex(slot => slot.button == button);
        buttonInfo? slot = currentButtonIndex < 0 ? null : saveGameListElements[currentButtonIndex];
        currentButton = slot == null ? currentButton : button;
        bool holdsSave = slot is { infoAdded: true }, isCheckpoint = slot is { isCheckpointSave: true };
        changeButtonsColor(true, slot != null && !isCheckpoint, holdsSave, holdsSave && !isCheckpoint);
    }

    public void newGame()
    {
        Scene.Settings.Write("loadingGame", 0);
        Scene.LoadLevel(sceneToLoadNewGame);
    }

    /// <summary>Loads the latest save; without any, the first scene.</summary>
    public void continueGame() =>
        manager.OrNull()?.storeSaveHandOver(loadFile().MaxBy(static entry => entry.saveDate) ?? new saveStationInfo());

    public void reloadLastCheckpoint()
    {
        currentButtonIndex = saveGameListElements.FindIndex(static slot => slot.isCheckpointSave);
        if (currentButtonIndex >= 0)
        {
            currentButton = saveGameListElements[currentButtonIndex].button;
            canLoad = true;
            loadGame();
        }
    }

    public void setStationIde(int newID) => saveInfo.id = newID;

    /// <summary>Takes over where the player will stand and, if it is asked for and the caller allows it, where the camera looks.</summary>
    public void setSaveGameTransformInfo(Transform? place, bool canUsePlayerCameraOrientation)
    {
        if (!place.IsAlive())
        {
            return;
        }

        Vector3 position = place.Position, turn = place.Rotation.ToEuler();
        (saveInfo.saveStationPositionX, saveInfo.saveStationPositionY, saveInfo.saveStationPositionZ) = (position.X, position.Y, position.Z);
        (saveInfo.saveStationRotationX, saveInfo.saveStationRotationY, saveInfo.saveStationRotationZ) = (turn.X, turn.Y, turn.Z);
        saveInfo.usePlayerCameraOrientation = usePlayerCameraOrientation && canUsePlayerCameraOrientation && playerCameraGameObject.IsAlive();
        if (saveInfo.usePlayerCameraOrientation)
        {
            Vector3 view = playerCameraGameObject!.Transform.Rotation.ToEuler();
            (saveInfo.playerCameraRotationX, saveInfo.playerCameraRotationY, saveInfo.playerCameraRotationZ) = (view.X, view.Y, view.Z);
            saveInfo.playerCameraPivotRotationX =
                playerCameraGameObject.Get<playerCamera>()?.getPivotCameraTransform()?.LocalRotation.ToEuler().X ?? 0f;
        }
    }

    public void changeButtonsColor(bool keepSelection, bool save, bool load, bool delete)
    {
        (canSave, canLoad, canDelete) = (save, load, delete);
        show(saveButton, save);
        show(loadButton, load);
        show(deleteButton, delete);
        if (!keepSelection)
        {
            currentButton = null;
            currentButtonIndex = -1;
        }

        for (int i = 0; i < saveGameListElements.Count; i++)
        {
            saveGameListElements[i].selectionMark.OrNull()?.Enabled = i == currentButtonIndex;
        }

        void show(Image? image, bool isAvailable)
        {
            if (image.IsAlive())
            {
                image.Colour = isAvailable ? originalColor : disableButtonsColor;
                if (image.Object.GetInParents<Button>() is { } button)
                {
                    button.IsInteractable = isAvailable;
                }
            }
        }
    }

    public void setPhooCapturerState(bool state)
    {
        if (isPhysicalSaveStation && photoCapturer.IsAlive())
        {
            photoCapturer.Enabled = state;
        }
    }

    protected override void OnStart()
    {
        manager = Scene.Find<gameManager>();
        if (manager == null)
        {
            Print($"WARNING: {Object.Path} can't save games, since the level has no gameManager");
            return;
        }

        makeSlots();
        scrollToTop();
        saveMenu.OrNull()?.SetActive(false);
        setSaveGameTransformInfo(saveStationPosition, true);
        saveInfo.saveStationScene = Scene.ActiveLevelIndex;
        originalColor = loadButton.OrNull()?.Colour ?? originalColor;
        changeButtonsColor(false, false, false, false);
        setPhooCapturerState(false);
        electronicDeviceManager = Get<electronicDevice>();
        loadStates(withPictures: false);
    }

    private static void playFrom(ClipPlayer? clips, string clip, bool forward)
    {
        if (clips.IsAlive())
        {
            clips.Stop(clip);
            clips.SetSpeed(clip, forward ? 1f : -1f);
            clips.SetNormalizedTime(clip, forward ? 0f : 1f);
            clips.Play(clip);
        }
    }

    private void scrollToTop()
    {
        if (scrollBar.IsAlive())
        {
            scrollBar.Value = 1f;
        }
    }
}
