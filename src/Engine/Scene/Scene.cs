namespace Tarnwick.Engine;

/// <summary>
/// A running world: its objects, clock and services. It lives without a window; whoever runs it calls <see cref="Frame"/>.
/// One scene belongs to one thread; several can run side by side. It outlives the levels that are loaded into it.
/// </summary>
public sealed partial class Scene
{
    [ThreadStatic]
    private static Scene? current;

    private readonly Dictionary<Type, object> singles = [];
    private readonly Dictionary<Type, object> singlesOfLevel = [];

    public Scene(SceneOptions? options = null)
    {
        current = this;
        Options = options ?? new SceneOptions();
        Log = new SceneLog(this);
        Callbacks = new Callbacks(this);
        Births = new Births(this);
        Deaths = new Deaths(this);
        Folder = new GameFolder(Options.DataFolder ?? GameFolder.OfPlayer(Options.ContentFolder), Log.Error);
        Settings = new StoredSettings(Folder);
        Random = new RandomSource(Options.Seed);
        Routines = new Routines(this);
        Input = new InputState();
        Physics = new PhysicsWorld(this);
        Animation = new AnimationWorld(this);
        Navigation = new NavigationWorld(this);
        Interface = new InterfaceWorld(this);
        Audio = new AudioWorld(this);
        Adverts = new BoxAdverts(this);
        Toasts = new BoxToasts(this);
        var templates = new SceneObject(this, "Templates");
        templates.SetActive(false);
        TemplateStore = templates.Transform;
    }

    /// <summary>The scene that runs on this thread: for static helpers, which have no object to ask.</summary>
    public static Scene Current => current ?? throw new InvalidOperationException("No scene runs on this thread.");

    public SceneOptions Options { get; }

    public SceneTime Time { get; } = new();

    public SceneLog Log { get; }

    internal CallChain Calls => field ??= new(Log);

    public RandomSource Random { get; }

    public Routines Routines { get; }

    public InputState Input { get; }

    public PhysicsWorld Physics { get; }

    public AnimationWorld Animation { get; }

    /// <summary>Ways across the level.</summary>
    public NavigationWorld Navigation { get; }

    public InterfaceWorld Interface { get; }

    public AudioWorld Audio { get; }

    /// <summary>What a window draws: cameras, renderers and lights.</summary>
    public RenderingWorld Rendering { get; } = new();

    /// <summary>Where the game keeps the player's files.</summary>
    public GameFolder Folder { get; }

    /// <summary>
    /// The same for a level that keeps its files where the game was started. They have a folder of their own there: a level from somebody
    /// else could name the program's files.
    /// </summary>
    public GameFolder FolderHere => field ??= new GameFolder("saves", Log.Error);

    /// <summary>Small values that outlive levels and the program.</summary>
    public StoredSettings Settings { get; }

    /// <summary>Replaced by platforms that have an advert client.</summary>
    public IAdverts Adverts { get; set; }

    /// <summary>Replaced by platforms that show toasts themselves.</summary>
    public IToasts Toasts { get; set; }

    /// <summary>The size of the picture; the window writes it, tests may too.</summary>
    public Screen Screen { get; } = new();

    /// <summary>False while a tool only prepares a level: commands for authors do their work then, and nothing in a running game.</summary>
    public bool IsPlaying { get; set; } = true;

    /// <summary>True once the game asked to end; whoever runs the scene looks at it after each frame.</summary>
    public bool IsQuitRequested { get; private set; }

    /// <summary>The hidden place where templates hang: outside the scene, never active.</summary>
    internal Transform TemplateStore { get; }

    internal Callbacks Callbacks { get; }

    internal Births Births { get; }

    internal Deaths Deaths { get; }

    internal Census Census { get; } = new();

    internal ComponentLists Lists { get; } = new();

    public void Quit() => IsQuitRequested = true;

    /// <summary>
    /// The scene's only object of this class, made when first asked for. It outlives levels: what a program would keep in static fields.
    /// </summary>
    public T Single<T>()
        where T : class, new() => FindOrMake<T>(singles);

    /// <summary>
    /// As <see cref="Single{T}"/>, but each level has its own. For what remembers objects: a single one of the level before would keep all
    /// of it in memory.
    /// </summary>
    public T SingleOfLevel<T>()
        where T : class, new() => FindOrMake<T>(singlesOfLevel);

    /// <summary>Makes this the scene that static helpers on this thread mean.</summary>
    public void MakeCurrent() => current = this;

    private static T FindOrMake<T>(Dictionary<Type, object> known)
        where T : class, new()
    {
        if (!known.TryGetValue(typeof(T), out object? single))
        {
            known[typeof(T)] = single = new T();
        }

        return (T)single;
    }
}
