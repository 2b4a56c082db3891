using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>The look that all widgets share: few colours, round corners, letters in a handful of sizes.</summary>
public sealed class Theme
{
    /// <summary>Behind menus.</summary>
    public Colour Panel { get; set; } = new(0.055f, 0.085f, 0.11f, 0.92f);

    public Colour PanelEdge { get; set; } = new(1f, 1f, 1f, 0.07f);

    /// <summary>What can be operated, at rest.</summary>
    public Colour Surface { get; set; } = new(0.15f, 0.21f, 0.26f);

    /// <summary>Grooves and empty boxes.</summary>
    public Colour Groove { get; set; } = new(0.09f, 0.13f, 0.165f);

    /// <summary>What matters most: the wanted button, what is on, how far a value goes.</summary>
    public Colour Accent { get; set; } = new(0.93f, 0.4f, 0.13f);

    public Colour Ink { get; set; } = new(0.95f, 0.965f, 0.975f);

    /// <summary>Small texts, which may be overlooked.</summary>
    public Colour FaintInk { get; set; } = new(0.66f, 0.73f, 0.77f);

    /// <summary>Keys and buttons within a text.</summary>
    public Colour KeyInk { get; set; } = new(1f, 0.824f, 0.243f);

    public float Corner { get; set; } = 10f;

    public float PanelCorner { get; set; } = 16f;

    /// <summary>Free space around the words of a button.</summary>
    public Vector2 ControlPadding { get; set; } = new(22f, 10f);

    /// <summary>Heard when a button or switch is used; the name of a sound, or empty.</summary>
    public string ClickSound { get; set; } = "click";

    public float ClickVolume { get; set; } = 0.5f;

    /// <summary>Heard when keys or a gamepad go on to the next control; the name of a sound, or empty.</summary>
    public string MoveSound { get; set; } = "dial";

    public float MoveVolume { get; set; } = 0.25f;

    /// <summary>Height of the letters of a style.</summary>
    public static float FontSize(TextStyle style) => style switch
    {
        TextStyle.Title => 46f,
        TextStyle.Heading => 28f,
        TextStyle.Small => 18f,
        _ => 21f,
    };

    public Colour InkOf(TextStyle style) => style == TextStyle.Small ? FaintInk : Ink;

    public static FontFace Face(TextStyle style) => style is TextStyle.Body or TextStyle.Small ? FontFace.Regular : FontFace.Bold;
}
