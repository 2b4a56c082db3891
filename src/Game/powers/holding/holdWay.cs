namespace Tarnwick.Game;

/// <summary>
/// How something is held: a hand, a power and a tool differ in this alone. What a level may set is a part of its component.
/// </summary>
public sealed class holdWay : ComponentPart<Component>
{
    /// <summary>Metres a second for each metre that the thing is behind.</summary>
    public float holdSpeed = 10f;

    /// <summary>
    /// Newtons, for weight and motion together. What is light follows at once, what is heavy lags and swings, and what weighs more than
    /// this stays on the ground and is dragged.
    /// </summary>
    public float holdStrength = 1600f;

    /// <summary>While it is held; empty leaves it as it is.</summary>
    [NameOf<TagName>] public string grabbedObjectTag = "";

    /// <summary>While it is held, so that the holder neither aims at it nor takes it for ground; empty leaves it as it is.</summary>
    public string grabbedObjectLayer = "Ignore Rays";

    /// <summary>Crates and barrels may break in the hold.</summary>
    public bool grabbedObjectCanBeBroken;

    /// <summary>One sees through it meanwhile, drawn with this shader, to whom one aims at.</summary>
    public bool enableTransparency = true;
    public Shader? pickableShader;
    public float alphaTransparency = 0.5f;

    /// <summary>The thing is pulled along the ground instead of being lifted.</summary>
    internal bool staysOnGround { get; init; }

    /// <summary>
    /// The thing only goes its own way, along a rail or about an axle: its holder moves it there, and its body stays as it is.
    /// </summary>
    internal bool isGuided { get; init; }

    /// <summary>Seconds after the end until the holder can touch it again; longer if they aren't apart by then.</summary>
    internal float partingSeconds { get; init; } = 0.1f;
}
