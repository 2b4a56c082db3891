namespace Tarnwick.Game;

/// <summary>The window of the map: small in a corner during play, large when it is opened.</summary>
public sealed class mapWindow : ComponentPart<mapSystem>
{
    private const string MenuName = "Map System";

    /// <summary>Pixels of the map's picture for one of the screen, each way: lines stay smooth however the map turns.</summary>
    private const float Fineness = 2f;
    private const float LargeCorner = 14f;

    private bool isWanted = true;
    private float growth;
    private Texture? picture;

    /// <summary>Where the small map is.</summary>
    public Element? miniMapPlace;

    /// <summary>Where the large one is.</summary>
    public Element? mapWindowTargetPosition;

    /// <summary>The window itself, in the middle of the canvas; it moves between both.</summary>
    public Element? mapWindowElement;
    public RawImage? mapRender;

    /// <summary>The line around the window.</summary>
    public Image? mapFrame;

    /// <summary>All that belongs to the large map.</summary>
    public SceneObject? mapMenu;

    /// <summary>Tells which keys count there; fingers don't need it.</summary>
    public SceneObject? mapKeys;

    /// <summary>Where keys and sticks begin that go to what is beside the map.</summary>
    public Button? firstButtonBeside;
    public bool miniMapWindowEnabledInGame = true;

    /// <summary>The window grows and shrinks; else it jumps.</summary>
    public bool miniMapWindowSmoothOpening = true;
    public float secondsToOpen = 0.3f;

    /// <summary>The small map is round.</summary>
    public bool usingCircleMap;
    public bool useBlurUIPanel = true;

    public bool mapOpened { get; private set; }

    internal bool isShown { get; private set; }

    /// <summary>From the small map (0) to the large one (1).</summary>
    internal float openness { get; private set; }

    /// <summary>In units of the canvas.</summary>
    internal Vector2 size { get; private set; }

    /// <summary>The size of the large map.</summary>
    internal Rectangle largest => mapWindowTargetPosition.IsAlive() ? mapWindowTargetPosition.Area : default;

    /// <summary>Things at the border stand on a circle.</summary>
    internal bool isRound => usingCircleMap && openness < 0.5f;

    /// <summary>Keys and sticks move the map while it has the focus.</summary>
    internal SteeredArea? steered => mapRender.OrNull()?.Get<SteeredArea>();

    /// <summary>Keys and sticks go through the buttons beside the map, which stands still meanwhile.</summary>
    internal bool isLeftForButtons =>
        steered is { IsFocused: false } && Owner.pauseManager is { } menus && Scene.Interface.ShowsFocusOf(menus.findDevices());

    public void inputOpenOrCloseMapMenu() => openOrCloseMap(!mapOpened);

    /// <summary>From the map to the buttons beside it. The way back is the way to the map, as in every menu.</summary>
    public void inputGoToButtons()
    {
        if (mapOpened && steered is { IsFocused: true })
        {
            Scene.Interface.Focus(firstButtonBeside.OrNull(), isSeen: true);
        }
    }

    [ActsOnce]
    public void openOrCLoseMapFromTouch() => openOrCloseMap(!mapOpened);

    /// <summary>Opens only where no other menu, device or pause has the player; a vehicle is no hindrance.</summary>
    [ActsOnce]
    public void openOrCloseMap(bool state)
    {
        if (state == mapOpened || !Owner.pauseManager.IsAlive()
            || (state && (Owner.map is null || !Owner.pauseManager.canOpenMenuInSeat)))
        {
            return;
        }

        mapOpened = state;
        letKeysReachIt(state);
        if (state)
        {
            mapKeys.OrNull()?.SetActive(!Owner.pauseManager.useTouchControls);
            Owner.pauseManager.hold(
                Owner, useBlurUIPanel ? claims.fullScreenMenu : claims.fullScreenMenu & ~claims.blur, mapMenu, MenuName,
                close: () => openOrCloseMap(false));
            Scene.Interface.Focus(steered);
        }
        else
        {
            Owner.pauseManager.letGo(Owner);
        }

        Owner.selection.removeMapObjectInfo();
        Owner.index.showOrHideMapIndexWindow(false);
        Owner.place.followMenu(state);
        if (state)
        {
            Owner.firstLook.choose();
        }

        Owner.zoom.followMenu(state);
        Owner.eye.followMenu(state);
        if (!miniMapWindowSmoothOpening)
        {
            growth = state ? 1f : 0f;
        }
    }

    /// <summary>Steps aside for others, such as a camera that looks elsewhere, and the compass with it.</summary>
    public void enableOrDisableMiniMap(bool state)
    {
        isWanted = state;
        Owner.compass.enableOrDisableCompass(state);
    }

    internal void begin()
    {
        mapMenu.OrNull()?.SetActive(false);
        mapWindowElement.OrNull()?.Object.SetActive(false);
        letKeysReachIt(false);
    }

    internal void advance()
    {
        if (Owner.map is null)
        {
            // An event has taken it away while he looked at it.
            openOrCloseMap(false);
        }

        growth = Maths.MoveTowards(growth, mapOpened ? 1f : 0f, Owner.seconds / MathF.Max(secondsToOpen, 0.01f));
        openness = Maths.Ease(growth);
        bool shows = Owner.map is not null && (growth > 0f || (isWanted && miniMapWindowEnabledInGame));
        if (!mapWindowElement.IsAlive() || !mapRender.IsAlive() || !miniMapPlace.IsAlive() || !mapWindowTargetPosition.IsAlive())
        {
            return;
        }

        if (shows != isShown)
        {
            isShown = shows;
            mapWindowElement.Object.SetActive(shows);
            Owner.eye.switchOn(shows);
        }

        if (shows)
        {
            arrange(mapWindowElement, mapRender);
        }
    }

    /// <summary>The small map is no menu: keys and sticks shall find the panels in the world.</summary>
    private void letKeysReachIt(bool state) => steered.OrNull()?.IsInteractable = state;

    private void arrange(Element element, RawImage render)
    {
        if (element.Canvas is not { } canvas)
        {
            return;
        }

        Rectangle small = areaOf(miniMapPlace!, canvas), large = areaOf(mapWindowTargetPosition!, canvas);
        size = Maths.Lerp(new Vector2(small.Width, small.Height), new Vector2(large.Width, large.Height), openness);
        Vector2 middle = Maths.Lerp(small.Centre, large.Centre, openness);
        if (element.Size != size || element.Offset != middle)
        {
            element.Size = size;
            element.Offset = middle;
            float corner = Maths.Lerp(usingCircleMap ? small.Width * 0.5f : LargeCorner, LargeCorner, openness);
            render.Corner = corner;
            mapFrame.OrNull()?.Corner = corner;
        }

        draw(render, canvas.Scale, new Vector2(large.Width, large.Height));
    }

    /// <summary>One picture serves the window in all its sizes: the camera fills as much of it as the window shows.</summary>
    private void draw(RawImage render, float scale, Vector2 largest)
    {
        Vector2 shown = rounded(size * scale) * Fineness;
        Vector2 room = growth > 0f ? rounded(largest * scale) * Fineness : shown;
        room = Vector2.Max(room, shown);
        if (picture == null || picture.Width != (int)room.X || picture.Height != (int)room.Y)
        {
            picture = new Texture(Math.Max(1, (int)room.X), Math.Max(1, (int)room.Y)) { Name = "map" };
            render.Texture = picture;
        }

        var part = new Rectangle(0f, 0f, shown.X / picture.Width, shown.Y / picture.Height);
        render.Part = Owner.eye.isFromBelow ? part with { X = part.Width, Width = -part.Width } : part;
        Owner.eye.drawInto(picture, part);
    }

    private static Vector2 rounded(Vector2 pixels) => new(MathF.Round(pixels.X), MathF.Round(pixels.Y));

    /// <summary>An element's place from the middle of its canvas.</summary>
    private static Rectangle areaOf(Element element, Canvas canvas)
    {
        Vector3 pivot = element.Transform.Position;
        Vector2 fromMiddle = (new Vector2(pivot.X, pivot.Y) - canvas.PixelArea.Centre) / canvas.Scale;
        return element.Area with { X = element.Area.X + fromMiddle.X, Y = element.Area.Y + fromMiddle.Y };
    }
}
