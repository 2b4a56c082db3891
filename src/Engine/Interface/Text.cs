namespace Tarnwick.Engine;

/// <summary>Written words. An element without a size is as large as its text.</summary>
public sealed class Text : Graphic
{
    /// <summary>What is written; line breaks count.</summary>
    public string Value { get; set => field = value ?? ""; } = "";

    public TextStyle Style { get; set; }

    /// <summary>Height of the letters' line in canvas units; 0 takes it from the style.</summary>
    public float FontSize { get; set; }

    public Alignment Alignment { get; set; }

    /// <summary>Breaks lines between words where the element ends.</summary>
    public bool Wraps { get; set; } = true;
}
