using Raylib_cs;
using Tarnwick.Engine;
using Image = Raylib_cs.Image;

namespace Tarnwick.Desktop;

/// <summary>
/// Letters in exactly the sizes that are on the screen, each drawn once. Small ones are drawn four times too large and brought down
/// for each quarter of a pixel that they may stand at, since letters on whole pixels only would leave uneven gaps.
/// </summary>
internal sealed class LetterStore(MaskAtlas atlas)
{
    public const int Places = 4;

    private const int LargestFine = 48;

    /// <summary>Below 1 strengthens faint edges: light letters on dark ground look thin without it.</summary>
    private const float EdgePower = 0.8f;

    private readonly Dictionary<(FontFace Face, int LineHeight, char Letter, int Place), Letter> letters = [];
    private int generation;

    /// <param name="face">The font.</param>
    /// <param name="lineHeight">In pixels.</param>
    /// <param name="letter">What to draw.</param>
    /// <param name="place">Quarters of a pixel to the right of a whole one.</param>
    public Letter Get(FontFace face, int lineHeight, char letter, int place)
    {
        ForgetLost();
        if (!letters.TryGetValue((face, lineHeight, letter, place), out Letter found))
        {
            found = Draw(face, lineHeight, letter, place);

            // All others may have made room for it.
            ForgetLost();
            letters[(face, lineHeight, letter, place)] = found;
        }

        return found;
    }

    private void ForgetLost()
    {
        if (generation != atlas.Generation)
        {
            letters.Clear();
            generation = atlas.Generation;
        }
    }

    private unsafe Letter Draw(FontFace face, int lineHeight, char letter, int place)
    {
        int code = letter, scale = lineHeight <= LargestFine ? Places : 1;
        fixed (byte* file = face.File)
        {
            GlyphInfo* drawn = Raylib.LoadFontData(file, face.File.Length, lineHeight * scale, &code, 1, FontType.Default);
            Image image = drawn->Image;
            Letter made = default;
            if (image.Width * image.Height > 0)
            {
                // The line that the letters stand on falls between two pixels.
                int baseline = (int)(face.Baseline * lineHeight * scale);
                int top = drawn->OffsetY + ((int)MathF.Round(baseline / (float)scale) * scale) - baseline;
                int shift = ((place * scale) + (Places / 2)) / Places;
                made = Shrink(new ReadOnlySpan<byte>(image.Data, image.Width * image.Height),
                    image.Width, drawn->OffsetX + shift, top, scale);
            }

            Raylib.UnloadFontData(drawn, 1);
            return made;
        }
    }

    /// <summary>Each pixel takes the mean of those that fall on it.</summary>
    private Letter Shrink(ReadOnlySpan<byte> fine, int fineWidth, int left, int top, int scale)
    {
        int fineHeight = fine.Length / fineWidth;
        int startX = (int)MathF.Floor(left / (float)scale), endX = (int)MathF.Ceiling((left + fineWidth) / (float)scale);
        int startY = (int)MathF.Floor(top / (float)scale), endY = (int)MathF.Ceiling((top + fineHeight) / (float)scale);
        int width = endX - startX, height = endY - startY;
        int[] sums = new int[width * height];
        for (int i = 0; i < fine.Length; i++)
        {
            int x = ((left + (i % fineWidth)) - (startX * scale)) / scale, y = ((top + (i / fineWidth)) - (startY * scale)) / scale;
            sums[(y * width) + x] += fine[i];
        }

        byte[] coverage = new byte[sums.Length];
        for (int i = 0; i < sums.Length; i++)
        {
            float covered = sums[i] / (float)(scale * scale * byte.MaxValue);
            coverage[i] = (byte)MathF.Round(MathF.Pow(covered, EdgePower) * byte.MaxValue);
        }

        return new Letter(atlas.Add(coverage, width, height), startX, startY, width, height);
    }
}
