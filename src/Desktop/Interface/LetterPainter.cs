using Tarnwick.Engine;
using Rectangle = Tarnwick.Engine.Rectangle;

namespace Tarnwick.Desktop;

/// <summary>Draws lines of text.</summary>
internal sealed class LetterPainter(MaskAtlas atlas, QuadWriter quads)
{
    private readonly LetterStore letters = new(atlas);

    /// <summary>Call <see cref="QuadWriter.Begin"/> first.</summary>
    public void Draw(in PaintItem item)
    {
        FontFace face = item.Face!;
        int lineHeight = (int)item.Area.Height;
        float pen = item.Area.X, top = item.Area.Y + item.Area.Height;
        int end = item.Start + item.Length;
        for (int i = item.Start; i < end; i++)
        {
            float pixel = MathF.Floor(pen);
            Letter letter = letters.Get(face, lineHeight, item.Text[i], (int)((pen - pixel) * LetterStore.Places));
            if (letter.Width > 0f)
            {
                Rectangle area = new(pixel + letter.Left, top - letter.Top - letter.Height, letter.Width, letter.Height);
                quads.Add(atlas.Texture, area, letter.Mask);
            }

            pen += face.Advance(item.Text[i], i + 1 < end ? item.Text[i + 1] : '\0') * lineHeight;
        }
    }
}
