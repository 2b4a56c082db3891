using Tarnwick.Engine;
using Rectangle = Tarnwick.Engine.Rectangle;

namespace Tarnwick.Desktop;

/// <summary>Draws lines of text.</summary>
internal sealed class LetterPainter(MaskAtlas atlas, QuadWriter quads)
{
    /// <summary>
    /// In the world letters are drawn in some sizes only, so that those of a text that comes nearer needn't be made anew in each frame. The
    /// next one is never far: where several of a letter's pixels fell between two of the picture's, it would lose its strokes.
    /// </summary>
    private static readonly int[] LineHeights = [7, 8, 10, 12, 14, 16, 19, 23, 27, 32, 38, 45, 54, 64, 76, 96];

    /// <summary>Pixels of a line in which nobody can read anything, and those in which one just can: between them it fades.</summary>
    private const float Unreadable = 6.5f, Readable = 9.5f;

    private readonly LetterStore letters = new(atlas);

    /// <summary>
    /// How large the picture shows what was laid out in pixels. The smaller a board is seen, the smaller its letters are drawn: large ones,
    /// brought down, would look frayed.
    /// </summary>
    public float BoardScale { get; set; } = 1f;

    /// <summary>The smallest that is as high as seen, or higher.</summary>
    public static int FindReadableHeight(float pixels)
    {
        int size = 0;
        while (size < LineHeights.Length - 1 && LineHeights[size] < pixels)
        {
            size++;
        }

        return LineHeights[size];
    }

    /// <summary>Call <see cref="QuadWriter.Begin"/> first.</summary>
    public void Draw(in PaintItem item)
    {
        FontFace face = item.Face!;
        int lineHeight = (int)item.Area.Height;
        if (quads.Board != null && lineHeight * BoardScale < Readable)
        {
            float opacity = ((lineHeight * BoardScale) - Unreadable) / (Readable - Unreadable);
            if (opacity <= 0f)
            {
                return;
            }

            quads.Begin(item with { Colour = item.Colour.WithAlpha(item.Colour.A * opacity) });
        }

        int drawnHeight = BoardScale < 1f ? Math.Min(FindReadableHeight(lineHeight * BoardScale), lineHeight) : lineHeight;
        float scale = lineHeight / (float)drawnHeight;
        float pen = item.Area.X, top = item.Area.Y + item.Area.Height;
        int end = item.Start + item.Length;
        for (int i = item.Start; i < end; i++)
        {
            float pixel = MathF.Floor(pen / scale);
            Letter letter = letters.Get(face, drawnHeight, item.Text[i], (int)(((pen / scale) - pixel) * LetterStore.Places));
            if (letter.Width > 0f)
            {
                Rectangle area = new((pixel + letter.Left) * scale, top - ((letter.Top + letter.Height) * scale),
                    letter.Width * scale, letter.Height * scale);
                quads.Add(atlas.Texture, area, letter.Mask);
            }

            pen += face.Advance(item.Text[i], i + 1 < end ? item.Text[i + 1] : '\0') * lineHeight;
        }
    }
}
