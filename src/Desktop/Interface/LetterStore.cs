using Raylib_cs;
using Tarnwick.Engine;
using Image = Raylib_cs.Image;

namespace Tarnwick.Desktop;

/// <summary>Letters in exactly the sizes that are on the screen, each drawn once.</summary>
internal sealed class LetterStore(MaskAtlas atlas)
{
    private readonly Dictionary<(FontFace Face, int LineHeight, char Letter), Letter> letters = [];
    private int generation;

    public Letter Get(FontFace face, int lineHeight, char letter)
    {
        if (generation != atlas.Generation)
        {
            letters.Clear();
            generation = atlas.Generation;
        }

        if (!letters.TryGetValue((face, lineHeight, letter), out Letter found))
        {
            letters[(face, lineHeight, letter)] = found = Draw(face, lineHeight, letter);
            generation = atlas.Generation;
        }

        return found;
    }

    private unsafe Letter Draw(FontFace face, int lineHeight, char letter)
    {
        int code = letter;
        fixed (byte* file = face.File)
        {
            GlyphInfo* drawn = Raylib.LoadFontData(file, face.File.Length, lineHeight, &code, 1, FontType.Default);
            Image image = drawn->Image;
            Letter made = image.Width * image.Height == 0 ? default : new Letter(
                atlas.Add(new ReadOnlySpan<byte>(image.Data, image.Width * image.Height), image.Width, image.Height),
                drawn->OffsetX, drawn->OffsetY, image.Width, image.Height);
            Raylib.UnloadFontData(drawn, 1);
            return made;
        }
    }
}
