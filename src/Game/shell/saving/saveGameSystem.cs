namespace Tarnwick.Game;

/// <summary>
/// A list of save slots with pictures: as a station that stands in the level, or as the player's own menu on its top object.
/// A slot's place in the list is its save number; checkpoint slots come last. An `AudioSource` beside it plays after each save.
/// </summary>
[ActsOnce]
public sealed partial class saveGameSystem : Component
{
    public bool isPhysicalSaveStation = true;
    /// <summary>Whose weapons and inventory are saved; without one, whoever uses the station.</summary>
    public SceneObject? playerControllerGameObject;
    public SceneObject? saveMenu;

    /// <summary>Hidden while there is no saved game to go on with.</summary>
    public SceneObject? continueButton;

    /// <summary>The clip of this object that opens the station, and closes it played backward.</summary>
    public string animationName = "";

    public ScrollBar? scrollBar;
    public SceneObject? saveGameList;
    public bool showDebugInfo;

    [Part] internal readonly savedMoment moment = new();
    [Part] internal readonly gameSaving saving = new();
    [Part] internal readonly saveSlots slots = new();
    [Part] internal readonly slotChoice choice = new();

    private gameManager? manager;
    private electronicDevice? electronicDeviceManager;
    /// <summary>False in a level without a game manager, where nothing can be saved.</summary>
    internal bool hasFiles => manager.IsAlive();

    internal gameManager files => manager!;

    internal SceneObject? user => playerControllerGameObject.OrNull() ?? electronicDeviceManager.OrNull()?.getCurrentPlayer().OrNull();

    public bool usingSaveStation { get; private set; }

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
            if (saveMenu.OrNull()?.GetInParents<Canvas>() is { } page)
            {
                user.OrNull()?.Get<usingDevicesSystem>()?.pauseManager?.showInOwnPart(page);
            }

            slots.show(withPictures: true);
            scrollToTop();
        }
        else
        {
            choice.changeButtonsColor(false, false, false, false);
        }

        saveMenu.OrNull()?.SetActive(usingSaveStation);
        if (usingSaveStation)
        {
            choice.begin();
        }

        if (Get<ClipPlayer>() is { } clips)
        {
            if (usingSaveStation)
            {
                clips.PlayForward(animationName);
            }
            else
            {
                clips.PlayBackward(animationName);
            }
        }
    }

    /// <summary>Prepares the player's own menu when it is shown.</summary>
    public void openSaveGameMenu()
    {
        if (!hasFiles)
        {
            return;
        }

        slots.show(withPictures: true);
        choice.changeButtonsColor(false, false, false, false);
        moment.setSaveGameTransformInfo(moment.saveStationPosition, true);
        scrollToTop();
        choice.begin();
    }

    protected override void OnStart()
    {
        manager = Scene.Find<gameManager>();
        if (manager == null)
        {
            Print($"WARNING: {Object.Path} can't save games, since the level has no gameManager");
            return;
        }

        slots.make();
        scrollToTop();
        saveMenu.OrNull()?.SetActive(false);
        moment.setSaveGameTransformInfo(moment.saveStationPosition, true);
        moment.saveInfo.saveStationScene = Scene.ActiveLevelIndex;
        choice.prepare();
        choice.changeButtonsColor(false, false, false, false);
        moment.setPhooCapturerState(false);
        electronicDeviceManager = Get<electronicDevice>();
        slots.show(withPictures: false);
    }

    private void scrollToTop()
    {
        if (scrollBar.IsAlive())
        {
            scrollBar.Value = 1f;
        }
    }
}
