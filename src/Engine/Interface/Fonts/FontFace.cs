using System.Buffers.Binary;

namespace Tarnwick.Engine;

/// <summary>One weight of the interface font: its file, and the widths that texts are measured with, window or not.</summary>
public sealed class FontFace
{
    private static readonly Lazy<FontFace> LazyRegular = new(static () => new FontFace(FontPackage.Read("Inter-Regular.ttf")));
    private static readonly Lazy<FontFace> LazyBold = new(static () => new FontFace(FontPackage.Read("Inter-SemiBold.ttf")));

    private readonly ushort[] glyphs;
    private readonly ushort[] advances;
    private readonly PairDistances pairs;
    private readonly int emSize;
    private readonly int ascent;
    private readonly int descent;

    private FontFace(byte[] file)
    {
        File = file;
        FontTables tables = new(file);
        emSize = BinaryPrimitives.ReadUInt16BigEndian(tables.Find("head")[18..]);
        ReadOnlySpan<byte> header = tables.Find("hhea");
        ascent = BinaryPrimitives.ReadInt16BigEndian(header[4..]);
        descent = -BinaryPrimitives.ReadInt16BigEndian(header[6..]);
        advances = tables.ReadAdvances(BinaryPrimitives.ReadUInt16BigEndian(header[34..]));
        glyphs = tables.ReadGlyphNumbers();
        pairs = new PairDistances(tables.Find("GPOS"), glyphs);
    }

    public static FontFace Regular => LazyRegular.Value;

    public static FontFace Bold => LazyBold.Value;

    /// <summary>The file itself, for whoever draws the letters.</summary>
    public byte[] File { get; }

    /// <summary>Height of a line as a multiple of the font size.</summary>
    public float LineHeight => (ascent + descent) / (float)emSize;

    /// <summary>From the top of a line to the line the letters stand on, as a part of the line's height.</summary>
    public float Baseline => ascent / (float)(ascent + descent);

    /// <summary>True if the font has this character.</summary>
    public bool Has(char letter) => glyphs[letter] != 0;

    /// <summary>
    /// From one character to the next, as a part of the line's height; '\0' stands for the end of the line.
    /// What the font lacks shows as a box of its own.
    /// </summary>
    public float Advance(char letter, char next) =>
        (advances[Math.Min(glyphs[letter], advances.Length - 1)] + pairs.Between(letter, next)) / (float)(ascent + descent);
}
