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

    /// <summary>As a part of the line's height.</summary>
    private const float ShadowDistance = 0.05f;

    private static readonly Colour ShadowColour = new(0f, 0f, 0f, 0.6f);

    private readonly TextBlock measured = new();
    private readonly TextBlock shown = new();
    private (string Value, FontFace Face, int LineHeight, Vector2 Room, bool Wraps, bool IsCentred) shownFor;

    /// <summary>What is written; line breaks count.</summary>
    [MainValue]
    public string Value { get; set => field = value ?? ""; } = "";

    public TextStyle Style { get; set; }

    /// <summary>Size of the letters in canvas units; 0 takes it from the style.</summary>
    public float FontSize { get; set; }

    /// <summary>Where the text stands in its element. Left, or in the middle of a button, until it is set.</summary>
    public Alignment? Alignment { get; set; }

    /// <summary>Breaks lines between words where the element ends.</summary>
    public bool Wraps { get; set; } = true;

    /// <summary>Left free on both sides, in canvas units: letters don't touch the rim of a round button.</summary>
    public float Margin { get; set; }

    /// <summary>For events that hand over a number: shows it in its shortest form.</summary>
    public void ShowNumber(float number) => Value = number.ToString(CultureInfo.InvariantCulture);

    /// <summary>
    /// Where keys and buttons stand in the text, from left to right. They have a colour of their own, unless the text itself has one.
    /// </summary>
    [NotLevelData]
    public List<Range> Keys { get; } = [];

    /// <summary>A dark rim, for texts that stand right before the world.</summary>
    public bool HasShadow { get; set; }

    private float Size => FontSize > 0f ? FontSize : Theme.FontSize(Style);

    Vector2 IContent.Measure(float maxWidth)
    {
        float scale = Element.PixelsPerUnit;
        measured.Set(Value, Theme.Face(Style), LineHeight(scale), Wraps ? (maxWidth - (Margin * 2f)) * scale : float.PositiveInfinity);
        return (measured.Size / scale) + new Vector2(Margin * 2f, 0f);
    }

    internal override void Paint(PaintList list, Rectangle area)
    {
        Control? control = Object.Control;
        Rectangle room = (control?.TextArea(area) ?? area).Inset(new Vector2(Margin, 0f));
        Rectangle pixels = list.ToPixels(room);
        Alignment alignment = Alignment ?? control?.TextAlignment ?? Engine.Alignment.Left;
        Fit(new Vector2(pixels.Width, pixels.Height), LineHeight(list.Scale), AnchorSpan.IsCentred(alignment));
        if (HasShadow)
        {
            float away = MathF.Max(1f, shown.LineHeight * ShadowDistance) / list.Scale;
            list.Letters(shown, room with { X = room.X + away, Y = room.Y - away },
                ShadowColour.WithAlpha(ShadowColour.A * Colour.A), alignment);
        }

        if (Colour == Colour.White)
        {
            list.Letters(shown, room, Theme.InkOf(Style), alignment, Keys, Theme.KeyInk);
        }
        else
        {
            list.Letters(shown, room, Colour, alignment);
        }
    }

    private int LineHeight(float scale) => Math.Max(LeastLine, (int)MathF.Round(Size * scale * Theme.Face(Style).LineHeight));

    /// <summary>Takes the largest letters that have room. Only a change makes it look again.</summary>
    private void Fit(Vector2 room, int lineHeight, bool isCentred)
    {
        FontFace face = Theme.Face(Style);
        if (shownFor == (Value, face, lineHeight, room, Wraps, isCentred))
        {
            return;
        }

        shownFor = (Value, face, lineHeight, room, Wraps, isCentred);
        int least = Math.Max(LeastLine, (int)(lineHeight * MostShrinking));
        do
        {
            shown.Set(Value, face, lineHeight, Wraps ? room.X : float.PositiveInfinity, isCentred);
        }
        while ((shown.Size.X > room.X + 1f || shown.Size.Y > room.Y + 1f) && --lineHeight >= least);
    }
}
