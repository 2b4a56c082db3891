using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>A text broken into lines for one letter height. All lengths are pixels. Setting what is set already costs nothing.</summary>
internal sealed class TextBlock
{
    private readonly List<TextLine> lines = [];
    private FontFace? face;
    private float maxWidth;
    private bool isBroken;
    private bool isEven;

    public string Text { get; private set; } = "";

    public IReadOnlyList<TextLine> Lines => lines;

    public FontFace Face => face ?? FontFace.Regular;

    public int LineHeight { get; private set; }

    public Vector2 Size { get; private set; }

    /// <param name="text">Line breaks count.</param>
    /// <param name="newFace">The letters.</param>
    /// <param name="lineHeight">Of each line.</param>
    /// <param name="newMaxWidth">No line is longer, unless it is a single word.</param>
    /// <param name="even">The lines of each paragraph are about as long as each other, instead of as long as they can be.</param>
    public void Set(string text, FontFace newFace, int lineHeight, float newMaxWidth, bool even = false)
    {
        // Between the widest line and the old limit the same words fit on the same lines.
        bool sameLines = newMaxWidth >= Size.X - 0.5f && (newMaxWidth <= maxWidth || !isBroken);
        if (ReferenceEquals(face, newFace) && lineHeight == LineHeight && sameLines && even == isEven && text == Text)
        {
            return;
        }

        (Text, face, LineHeight, maxWidth, isBroken, isEven) = (text, newFace, lineHeight, newMaxWidth, false, even);
        lines.Clear();
        float widest = 0f;
        for (int start = 0; start <= text.Length;)
        {
            int end = text.IndexOf('\n', start);
            end = end < 0 ? text.Length : end;
            int first = lines.Count;
            BreakParagraph(start, end, maxWidth);
            if (even && lines.Count > first + 1)
            {
                EvenOut(start, end, first);
            }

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

    /// <summary>Finds the least width in which the paragraph has no more lines than now: no word is left alone below the others.</summary>
    private void EvenOut(int start, int end, int first)
    {
        int count = lines.Count - first;
        float least = 0f, most = maxWidth;
        while (most - least > 1f)
        {
            float middle = (least + most) * 0.5f;
            Break(middle);
            (least, most) = lines.Count - first > count ? (middle, most) : (least, middle);
        }

        Break(most);

        void Break(float width)
        {
            lines.RemoveRange(first, lines.Count - first);
            BreakParagraph(start, end, width);
        }
    }

    private void BreakParagraph(int start, int end, float limit)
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
            if (width > limit + 0.5f && gap > start && Text[i] != ' ')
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
