using System.Buffers.Binary;
using System.Text;

namespace Tarnwick.Engine;

/// <summary>The tables of an OpenType file that tell which character is which glyph, and how wide each is.</summary>
internal readonly ref struct FontTables(ReadOnlySpan<byte> file)
{
    private readonly ReadOnlySpan<byte> file = file;

    public ReadOnlySpan<byte> Find(string name)
    {
        Span<byte> tag = stackalloc byte[4];
        Encoding.ASCII.GetBytes(name, tag);
        int count = Word(file, 4);
        for (int i = 0; i < count; i++)
        {
            ReadOnlySpan<byte> entry = file.Slice(12 + (i * 16), 16);
            if (entry[..4].SequenceEqual(tag))
            {
                return file.Slice(Long(entry, 8), Long(entry, 12));
            }
        }

        throw new InvalidDataException($"The font has no table {name}.");
    }

    /// <summary>In font units by glyph number; the last one holds for all further glyphs.</summary>
    public ushort[] ReadAdvances(int count)
    {
        ReadOnlySpan<byte> table = Find("hmtx");
        ushort[] advances = new ushort[count];
        for (int i = 0; i < count; i++)
        {
            advances[i] = Word(table, i * 4);
        }

        return advances;
    }

    /// <summary>The glyph of every 16-bit character; 0 where there is none.</summary>
    public ushort[] ReadGlyphNumbers()
    {
        ReadOnlySpan<byte> table = Find("cmap");
        int count = Word(table, 2);
        for (int i = 0; i < count; i++)
        {
            ReadOnlySpan<byte> map = table[Long(table, 4 + (i * 8) + 4)..];
            if (Word(map, 0) == 4)
            {
                return ReadSegments(map);
            }
        }

        throw new InvalidDataException("The font has no map of 16-bit characters.");
    }

    /// <summary>Runs of characters, each with an end, a start, a distance to its glyphs, and perhaps a list of them.</summary>
    private static ushort[] ReadSegments(ReadOnlySpan<byte> map)
    {
        ushort[] glyphs = new ushort[char.MaxValue + 1];
        int length = Word(map, 6);
        int ends = 14, starts = ends + length + 2, distances = starts + length, lists = distances + length;
        for (int run = 0; run < length; run += 2)
        {
            int list = Word(map, lists + run);
            for (int letter = Word(map, starts + run); letter <= Word(map, ends + run) && letter < char.MaxValue; letter++)
            {
                int glyph = list == 0 ? letter : Word(map, lists + run + list + ((letter - Word(map, starts + run)) * 2));
                glyphs[letter] = list != 0 && glyph == 0 ? (ushort)0 : (ushort)(glyph + Word(map, distances + run));
            }
        }

        return glyphs;
    }

    private static ushort Word(ReadOnlySpan<byte> data, int at) => BinaryPrimitives.ReadUInt16BigEndian(data[at..]);

    private static int Long(ReadOnlySpan<byte> data, int at) => BinaryPrimitives.ReadInt32BigEndian(data[at..]);
}
