namespace Tarnwick.Game;

/// <summary>A player's map: a small one that follows, the large one to look around on, and the compass.</summary>
[Order(-10)]
public sealed partial class mapSystem : Component, IHudPart, IMarkFace, ISavedProgress
{
    [Part] internal readonly mapFloors place = new();
    [Part] internal readonly mapWindow window = new();
    [Part] internal readonly mapHand hand = new();
    [Part] internal readonly mapZoom zoom = new();
    [Part] internal readonly mapFirstLook firstLook = new();
    [Part] internal readonly mapEye eye = new();
    [Part] internal readonly mapOrbit orbit = new();
    [Part] internal readonly mapIcons icons = new();
    [Part] internal readonly mapNames names = new();
    [Part] internal readonly mapSelection selection = new();
    [Part] internal readonly mapIndex index = new();
    [Part] internal readonly mapCompass compass = new();

    private markRegister? register;
    private Transform? followed;

    [Partner] public playerController? playerControllerManager { get => field.OrNull(); set; }
    [Partner] public playerCamera? playerCameraManager { get => field.OrNull(); set; }
    [Partner] public playerInputManager? playerInput { get => field.OrNull(); set; }
    [Partner] public menuPause? pauseManager { get => field.OrNull(); set; }

    /// <summary>Levels without a <see cref="mapCreator"/> have no map in any case.</summary>
    public bool mapEnabled;
    public bool compassEnabled;

    /// <summary>The scene's own is taken when none is named.</summary>
    public mapCreator? mapCreatorManager;

    /// <summary>The plane that the map shows: from above, or from the side.</summary>
    public enum mapCameraMovement
    {
        XY = 0,
        XZ = 1,
        YZ = 2,
    }

    /// <summary>Whom the map follows: the character, or what it steers from afar.</summary>
    [NotLevelData] public Transform? player => followed.OrNull() ?? playerControllerManager?.occupation.presence;

    public bool isOverlay => false;

    /// <summary>The map of this level, while it is in use.</summary>
    internal mapCreator? map => mapEnabled ? mapCreatorManager.OrNull() : null;

    internal markRegister marks => register!;

    /// <summary>Real ones since the last frame: the map is as quick in slow motion.</summary>
    internal float seconds => Scene.Interface.FrameSeconds;

    /// <summary>The map follows this, whatever the player does; the character itself ends that.</summary>
    public void setNewObjectToFollow(SceneObject newObject) =>
        followed = newObject == playerControllerManager?.Object ? null : newObject.Transform;

    public void showHudPart(bool state) => window.enableOrDisableMiniMap(state);

    void IMarkFace.follow(mark mark)
    {
        icons.follow(mark);
        compass.follow(mark);
    }

    void IMarkFace.forget(mark mark)
    {
        icons.forget(mark);
        compass.forget(mark);
    }

    void ISavedProgress.write(savedValues kept)
    {
        place.write(kept);
        selection.write(kept);
    }

    void ISavedProgress.read(savedValues kept)
    {
        place.read(kept);
        selection.read(kept);
    }

    internal void tellDiscovery() => names.refresh();

    protected override void OnCreate()
    {
        mapCreatorManager = mapCreatorManager.OrNull() ?? Scene.Find<mapCreator>();
        mapEnabled &= mapCreatorManager.IsAlive();
        register = markRegister.Of(Scene);
    }

    protected override void OnStart()
    {
        window.begin();
        compass.setCompassInitialState();
        beginMap();
        marks.join(this);
        savedProgress.restore(this);
    }

    private void beginMap()
    {
        if (eye.view is null && map is { } level && player.IsAlive())
        {
            level.addNewPlayer(this, player.Object);
            place.begin();
            zoom.begin();
            eye.begin(level);
            orbit.followMenu();
            index.begin();
        }
    }

    protected override void OnDestroy()
    {
        register.OrNull()?.leave(this);
        eye.end();
    }

    protected override void OnAfterFrame()
    {
        if (!player.IsAlive())
        {
            return;
        }

        if ((map is not null && eye.view is null) || (compassEnabled && !compass.hasBegun))
        {
            // An event switched it on.
            compass.setCompassInitialState();
            beginMap();
            marks.leave(this);
            marks.join(this);
        }

        eye.stand();
        window.advance();
        if (map is not null)
        {
            place.follow();
            if (window.isShown)
            {
                hand.work();
                zoom.advance();
                eye.advance();
                icons.place();
                names.place();
                selection.advance();
            }
        }

        compass.updateCompassIcons();
    }
}
