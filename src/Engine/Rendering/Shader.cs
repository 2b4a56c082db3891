namespace Tarnwick.Engine;

/// <summary>How a material is drawn. The window knows what each name means.</summary>
public sealed class Shader : IAsset<Shader>
{
    private static readonly Shader[] Known =
    [
        Lit = new("Lit"),
        Unlit = new("Unlit"),
        Transparent = new("Transparent Diffuse") { IsTransparent = true },
        UnlitTransparent = new("Unlit Blended") { IsTransparent = true },
        Outline = new("Outline"),
        Dissolve = new("Dissolve"),
        Beam = new("Beam") { IsTransparent = true },
        SkidMarks = new("Skid Marks") { IsTransparent = true },
        Water = new("Water") { IsTransparent = true },
        Blur = new("Blur") { IsTransparent = true },
        Glitch = new("Glitch"),
    ];

    private Shader(string name) => Name = name;

    /// <summary>Colour and texture in sun and shadow: what nearly everything has.</summary>
    public static Shader Lit { get; }

    /// <summary>The plain colour, whatever the light.</summary>
    public static Shader Unlit { get; }

    /// <summary>Lit, and see-through as far as the colour's alpha is below 1.</summary>
    public static Shader Transparent { get; }

    public static Shader UnlitTransparent { get; }

    /// <summary>Lit, with a line around it: "_Outline" is its width in metres, "_OutlineColor" its colour.</summary>
    public static Shader Outline { get; }

    /// <summary>Eaten away as "_Amount" goes from 0 to 1, along "_DissolveTexture", with an edge in "_DissolveColor".</summary>
    public static Shader Dissolve { get; }

    /// <summary>Adds its "_TintColor" as light.</summary>
    public static Shader Beam { get; }

    /// <summary>See-through by the alpha of the mesh's colours; lies on the ground without flicker.</summary>
    public static Shader SkidMarks { get; }

    /// <summary>Lit and see-through, with ripples that mirror the sky.</summary>
    public static Shader Water { get; }

    /// <summary>For a panel: blurs what lies behind it by "_Size".</summary>
    public static Shader Blur { get; }

    /// <summary>For an image effect: a disturbed picture.</summary>
    public static Shader Glitch { get; }

    public string Name { get; }

    /// <summary>What lies behind shines through, so it is drawn after all else, far to near.</summary>
    public bool IsTransparent { get; private init; }

    /// <summary>The shader of exactly this name, or null.</summary>
    public static Shader? Find(Scene scene, string name) => Array.Find(Known, shader => shader.Name == name);

    public static IEnumerable<string> Names(Scene scene) => Known.Select(static shader => shader.Name);

    public override string ToString() => Name;
}
