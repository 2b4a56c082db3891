using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>All canvases of one scene, the pointers over them, and the control that keys act on.</summary>
public sealed class InterfaceWorld
{
    /// <summary>A board in the world that no camera shows is arranged each so many rounds.</summary>
    private const int RoundsUnseen = 16;

    private readonly Scene scene;
    private readonly List<Canvas> canvases = [];
    private readonly List<Control> controls = [];
    private readonly List<SceneObject> hits = [];
    private readonly Pointers pointers;
    private readonly List<Frustum> views = [];

    /// <summary>One for each player who has used menus; the last is that of who opened the last one.</summary>
    private readonly List<Navigation> navigations = [];
    private readonly List<MenuDevices> leaders = [];
    private int rounds;

    internal InterfaceWorld(Scene scene)
    {
        this.scene = scene;
        pointers = new Pointers(scene);
        navigations.Add(new Navigation(scene, pointers, MenuDevices.All));
    }

    /// <summary>The colours and sizes that all widgets share.</summary>
    public Theme Theme { get; set; } = new();

    /// <summary>The running canvases from back to front.</summary>
    public IReadOnlyList<Canvas> Canvases => canvases;

    /// <summary>The control that keys and gamepads act on; where several players have menus open, that of the last to open one.</summary>
    public Control? Focused => navigations[^1].Focused;

    /// <summary>What somebody reads for himself, such as a console. Players who use any of it can't lead their menus meanwhile.</summary>
    public MenuDevices? ReadElsewhere { get; set; }

    /// <summary>
    /// Every pointer of this frame: the free mouse, which a gamepad may move, each finger, and the keys while they press the focused
    /// control (<see cref="PointerEvent.Keys"/>). For code that follows pointers over things by itself.
    /// </summary>
    public IReadOnlyList<Touch> PointerTouches => pointers.Touches;

    internal IReadOnlyList<Control> Controls => controls;

    /// <summary>Real seconds since the last frame: widgets move in a paused game too.</summary>
    public float FrameSeconds { get; private set; }

    /// <summary>Real seconds since the first frame, for what hands do in a menu: the game may be slow or stand still behind it.</summary>
    public double Now { get; private set; }

    /// <summary>Another number each time that everything is arranged; 0 in between, when contents may change at any moment.</summary>
    internal int ArrangingRound { get; private set; }

    /// <summary>Keys or a gamepad were used last, so the focus is seen.</summary>
    public bool ShowsFocus => navigations.Exists(static navigation => navigation.IsInUse);

    /// <summary>The same for the player with these devices.</summary>
    public bool ShowsFocusOf(in MenuDevices devices) => Find(devices) is { IsInUse: true, Focused: not null };

    /// <summary>Whoever goes through a menu by keys or gamepad needs no pointer, which would only cover what he reads.</summary>
    public bool ShowsPointer => scene.Input.Cursor is { IsVisible: true, IsIdle: false, Lock: not CursorLock.Locked }
        && !navigations.Exists(static navigation => navigation is { Devices.HasKeyboard: true, IsInUse: true, Focused: not null });

    /// <summary>Buttons sound by themselves; whatever was dragged to its new place is heard by this.</summary>
    public void SoundClick() => scene.Audio.PlayOnce(scene.Audio.Find(Theme.ClickSound), Theme.ClickVolume);

    /// <summary>The player with these devices leads a pointer with them; the focus is seen again when they lead that.</summary>
    public void HideFocusOf(in MenuDevices devices)
    {
        if (Find(devices) is { } navigation)
        {
            navigation.IsInUse = false;
        }
    }

    /// <summary>True while a finger or the mouse (<see cref="InputState.MouseFinger"/>) is over something that takes pointers.</summary>
    public bool IsPointerOver(int fingerId = InputState.MouseFinger) => pointers.IsOver(fingerId);

    /// <summary>True while a finger moves the content of a scroll view, and so drags nothing that lies in it.</summary>
    public bool IsScrolling(int fingerId) => pointers.IsScrolling(fingerId);

    /// <summary>Lets keys and gamepads go on from this control.</summary>
    /// <param name="control">Where the next key acts.</param>
    /// <param name="isSeen">Whoever came by a key sees it at once, until the mouse moves.</param>
    public void Focus(Control? control, bool isSeen = false)
    {
        // Whoever has just opened his first menu hasn't pressed a key there yet.
        List<MenuDevices> openers = [];
        scene.Input.Cursor.ListLeaders(openers);
        openers.ForEach(devices => navigations.Add(Take(devices)));
        Navigation owner = navigations[^1];
        foreach (Navigation navigation in navigations)
        {
            owner = control != null && navigation.Devices.Canvas != null && navigation.Devices.Canvas == control.Element.Canvas
                ? navigation : owner;
        }

        owner.Focused = control;
        owner.IsInUse |= isSeen;
    }

    internal bool IsFocused(Control control, bool whileSeen)
    {
        foreach (Navigation navigation in navigations)
        {
            if (navigation.Focused == control && (navigation.IsInUse || !whileSeen))
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>On the same canvas somebody sees another control in focus.</summary>
    internal bool IsOutshone(Control control)
    {
        foreach (Navigation navigation in navigations)
        {
            if (navigation is { IsInUse: true, Focused: { } focused }
                && focused != control && focused.Element.Canvas == control.Element.Canvas)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Adds every object that a pointer at this pixel would meet, the front-most first, over all canvases.</summary>
    public void RayCast(Vector2 pixel, List<SceneObject> found)
    {
        for (int i = canvases.Count - 1; i >= 0; i--)
        {
            AddHits(canvases[i], pixel, found);
        }
    }

    /// <summary>The first that <see cref="RayCast"/> finds, or null.</summary>
    public SceneObject? FrontMost(Vector2 pixel)
    {
        for (int i = canvases.Count - 1; i >= 0 && hits.Count == 0; i--)
        {
            AddHits(canvases[i], pixel, hits);
        }

        SceneObject? first = hits.Count > 0 ? hits[0] : null;
        hits.Clear();
        return first;
    }

    /// <summary>Places everything anew: once a frame by itself, and whenever code needs new sizes at once.</summary>
    public void Arrange()
    {
        SortCanvases();
        ArrangingRound = ++rounds;
        views.Clear();
        IReadOnlyList<Camera> cameras = scene.Rendering.Cameras;
        for (int i = 0; i < cameras.Count; i++)
        {
            views.Add(cameras[i].Frustum);
        }

        for (int i = 0; i < canvases.Count; i++)
        {
            if (canvases[i].Mode != CanvasMode.World || (rounds + i) % RoundsUnseen == 0 || IsInView(canvases[i]))
            {
                canvases[i].Arrange();
            }
        }

        ArrangingRound = 0;
    }

    /// <summary>Lists what a canvas shows, for a window or a test. Call <see cref="Arrange"/> first.</summary>
    public void Paint(Canvas canvas, PaintList list) => CanvasPainter.Paint(canvas, list);

    internal void Add(Canvas canvas) => canvases.Add(canvas);

    internal void Remove(Canvas canvas)
    {
        canvases.Remove(canvas);

        // Each level brings its players' canvases anew; what remembers one keeps its whole level alive.
        while (navigations.Find(navigation => navigation.Devices.Canvas == canvas) is { } gone)
        {
            navigations.Remove(gone);
            gone.Rest();
        }
    }

    internal void Add(Control control) => controls.Add(control);

    internal void Forget(Control control)
    {
        controls.Remove(control);
        foreach (Navigation navigation in navigations)
        {
            navigation.Focused = navigation.Focused == control ? null : navigation.Focused;
        }
    }

    /// <summary>Before any frame callback: presses, releases and clicks go to the front-most element.</summary>
    internal void DispatchPointers(double realSeconds)
    {
        FrameSeconds = (float)realSeconds;
        Now += realSeconds;
        Arrange();
        try
        {
            pointers.Dispatch();
            Navigate();
        }
        catch (Exception failure) when (scene.Options.SurvivesFailures)
        {
            scene.Log.Error($"what a widget set off failed: {failure}");
        }
    }

    /// <summary>Keys rest while the cursor is locked, that is during play.</summary>
    private void Navigate()
    {
        Cursor cursor = scene.Input.Cursor;
        cursor.ListLeaders(leaders);
        if (leaders.Count == 0 && cursor.Lock != CursorLock.Locked)
        {
            leaders.Add(MenuDevices.All);
        }

        // What lets go of a key may close a canvas.
        for (int i = 0; i < navigations.Count; i++)
        {
            if (!leaders.Contains(navigations[i].Devices))
            {
                navigations[i].Rest();
            }
        }

        for (int i = 0; i < leaders.Count; i++)
        {
            if (ReadElsewhere is { } taken && leaders[i].Shares(taken))
            {
                Find(leaders[i])?.Wait();
                continue;
            }

            Navigation leader = Take(leaders[i]);
            navigations.Add(leader);
            leader.Run(FrameSeconds);
        }
    }

    private static void AddHits(Canvas canvas, Vector2 pixel, List<SceneObject> found)
    {
        int first = found.Count;
        if (canvas.Project(pixel) is { } point)
        {
            HitTest.AddHits(canvas.Transform, point, found);
            if (found.Count > first && canvas.IsHidden(pixel, point))
            {
                found.RemoveRange(first, found.Count - first);
            }

            found.Reverse(first, found.Count - first);
        }
    }

    private Navigation? Find(in MenuDevices devices)
    {
        foreach (Navigation navigation in navigations)
        {
            if (navigation.Devices == devices)
            {
                return navigation;
            }
        }

        return null;
    }

    private Navigation Take(in MenuDevices devices)
    {
        Navigation taken = Find(devices) ?? new Navigation(scene, pointers, devices);
        navigations.Remove(taken);
        return taken;
    }

    /// <summary>Where there is no camera, somebody else may look.</summary>
    private bool IsInView(Canvas board)
    {
        bool isSeen = views.Count == 0;
        Bounds box = board.Bounds;
        for (int i = 0; i < views.Count && !isSeen; i++)
        {
            isSeen = views[i].MaySee(box);
        }

        return isSeen;
    }

    /// <summary>What stands in the world lies behind the screen; else by draw order, and those with the same number keep theirs.</summary>
    private void SortCanvases()
    {
        for (int i = 1; i < canvases.Count; i++)
        {
            for (int k = i; k > 0 && Depth(canvases[k - 1]).CompareTo(Depth(canvases[k])) > 0; k--)
            {
                (canvases[k - 1], canvases[k]) = (canvases[k], canvases[k - 1]);
            }
        }

        static (bool IsOnScreen, int Order) Depth(Canvas canvas) => (canvas.Mode != CanvasMode.World, canvas.DrawOrder);
    }
}
