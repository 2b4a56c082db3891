using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A text broken into lines for one letter height. All lengths are pixels. Setting what is set already costs nothing.</summary>
internal sealed class TextBlock
{
    private readonly List<TextLine> lines = [];
    private FontFace? face;
    private float maxWidth;
    private bool isBroken;

    public string Text { get; private set; } = "";

    public IReadOnlyList<TextLine> Lines => lines;

    public FontFace Face => face ?? FontFace.Regular;

    public int LineHeight { get; private set; }

    public Vector2 Size { get; private set; }

    public void Set(string text, FontFace newFace, int lineHeight, float newMaxWidth)
    {
        // Between the widest line and the old limit the same words fit on the same lines.
        bool sameLines = newMaxWidth >= Size.X - 0.5f && (newMaxWidth <= maxWidth || !isBroken);
        if (ReferenceEquals(face, newFace) && lineHeight == LineHeight && sameLines && text == Text)
        {
            return;
        }

        (Text, face, LineHeight, maxWidth, isBroken) = (text, newFace, lineHeight, newMaxWidth, false);
        lines.Clear();
        float widest = 0f;
        for (int start = 0; start <= text.Length;)
        {
            int end = text.IndexOf('\n', start);
            end = end < 0 ? text.Length : end;
            BreakParagraph(start, end);
            start = end + 1;
        }

        foreach (TextLine line in lines)
        {
            widest = MathF.Max(widest, line.Width);
        }

        Size = new Vector2(MathF.Ceiling(widest), lines.Count * lineHeight);
    }

    /// <summary>Of some letters in one line.</summary>
    public float WidthOf(int start, int end)
    {
        float width = 0f;
        for (int i = start; i < end; i++)
        {
            width += Text[i] < ' ' ? 0f : Face.Advance(Text[i], i + 1 < end ? Text[i + 1] : '\0') * LineHeight;
        }

        return width;
    }

    private void BreakParagraph(int start, int end)
    {
        float width = 0f, widthAtGap = 0f;
        int gap = -1;
        for (int i = start; i < end; i++)
        {
            if (Text[i] == ' ')
            {
                (gap, widthAtGap) = (i, width);
            }

            width += Text[i] < ' ' ? 0f : Face.Advance(Text[i], i + 1 < end ? Text[i + 1] : '\0') * LineHeight;
            if (width > maxWidth + 0.5f && gap > start && Text[i] != ' ')
            {
                lines.Add(new TextLine(start, gap - start, widthAtGap));
                isBroken = true;
                start = gap + 1;
                i = gap;
                (width, gap) = (0f, -1);
            }
        }

        lines.Add(new TextLine(start, end - start, width));
    }
}
