using System.Globalization;
using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// Written words. An element without a size is as large as its text; in one that is too small, the letters shrink.
/// While the colour is white, the theme chooses one.
/// </summary>
public sealed class Text : Graphic, IContent
{
    /// <summary>Letters shrink no further than to this part of their size, nor below so many pixels a line.</summary>
    private const float MostShrinking = 0.6f;
    private const int LeastLine = 12;

    private readonly TextBlock block = new();

    /// <summary>What is written; line breaks count.</summary>
    public string Value { get; set => field = value ?? ""; } = "";

    public TextStyle Style { get; set; }

    /// <summary>Size of the letters in canvas units; 0 takes it from the style.</summary>
    public float FontSize { get; set; }

    /// <summary>Where the text stands in its element. Left, or in the middle of a button, until it is set.</summary>
    public Alignment? Alignment { get; set; }

    /// <summary>Breaks lines between words where the element ends.</summary>
    public bool Wraps { get; set; } = true;

    /// <summary>For events that hand over a number: shows it in its shortest form.</summary>
    public void ShowNumber(float number) => Value = number.ToString(CultureInfo.InvariantCulture);

    private float Size => FontSize > 0f ? FontSize : Theme.FontSize(Style);

    Vector2 IContent.Measure(float maxWidth)
    {
        float scale = Element.PixelsPerUnit;
        block.Set(Value, Theme.Face(Style), LineHeight(scale), Wraps ? maxWidth * scale : float.PositiveInfinity);
        return block.Size / scale;
    }

    internal override void Paint(PaintList list, Rectangle area)
    {
        Control? control = Object.Get<Control>();
        Rectangle room = control?.TextArea(area) ?? area;
        ShrinkInto(list.ToPixels(room), LineHeight(list.Scale));
        list.Letters(block, room, Colour == Colour.White ? Theme.InkOf(Style) : Colour, Alignment ?? control?.TextAlignment ?? Engine.Alignment.Left);
    }

    private int LineHeight(float scale) => Math.Max(LeastLine, (int)MathF.Round(Size * scale * Theme.Face(Style).LineHeight));

    private void ShrinkInto(Rectangle pixels, int lineHeight)
    {
        int least = Math.Max(LeastLine, (int)(lineHeight * MostShrinking));
        do
        {
            block.Set(Value, Theme.Face(Style), lineHeight, Wraps ? pixels.Width : float.PositiveInfinity);
        }
        while ((block.Size.X > pixels.Width + 1f || block.Size.Y > pixels.Height + 1f) && --lineHeight >= least);
    }
}
