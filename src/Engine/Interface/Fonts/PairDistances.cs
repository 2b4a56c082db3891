/*
 * Copies a font's pair distances from its GPOS table into a flat array, so that measuring a text
 * needs one array read for each pair. The constructor gathers the lookups that the kern features
 * name. AddLookup hands each part of a lookup to AddPairs or AddClasses, depending on the part's
 * format, and both write through Add. Offsets in the table count from the start of the structure
 * that holds them, so the spans are cut anew at each level.
 */
using System.Buffers.Binary;
using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>
/// How much closer a font sets certain pairs of letters, such as "To": read once for the characters below 256.
/// The font stores lists of pairs, or classes of letters with one distance for each pair of classes.
/// </summary>
internal sealed class PairDistances
{
    private const int Letters = 256;
    private const int ExtensionLookup = 9;

    /// <summary>
    /// One row for each first character: "To" stands at 84 * 256 + 111 = 21615. Pairs that the font
    /// doesn't mention stay 0.
    /// </summary>
    private readonly short[] distances = new short[Letters * Letters];

    public PairDistances(ReadOnlySpan<byte> table, ReadOnlySpan<ushort> glyphs)
    {
        ReadOnlySpan<byte> features = table[Word(table, 6)..], lookups = table[Word(table, 8)..];
        // Features for several scripts may name the same lookup. The set lets it count once; added
        // twice, its distances would double.
        SortedSet<int> used = [];
        for (int i = 0; i < Word(features, 0); i++)
        {
            ReadOnlySpan<byte> record = features.Slice(2 + (i * 6), 6);
            if (record.StartsWith("kern"u8))
            {
                ReadOnlySpan<byte> feature = features[Word(record, 4)..];
                for (int k = 0; k < Word(feature, 2); k++)
                {
                    used.Add(Word(feature, 4 + (k * 2)));
                }
            }
        }

        foreach (int index in used)
        {
            // Cut to 256 characters, so that a place found in this span is also a valid column.
            AddLookup(lookups[Word(lookups, 2 + (index * 2))..], glyphs[..Letters]);
        }
    }

    /// <summary>In font units; negative is closer.</summary>
    public int Between(char first, char second) => first < Letters && second < Letters ? distances[(first * Letters) + second] : 0;

    private void AddLookup(ReadOnlySpan<byte> lookup, ReadOnlySpan<ushort> glyphs)
    {
        // Shared by the parts of this lookup and new for the next, whose distances add to these.
        bool[] isDone = new bool[distances.Length];
        for (int i = 0; i < Word(lookup, 4); i++)
        {
            ReadOnlySpan<byte> part = lookup[Word(lookup, 6 + (i * 2))..];
            if (Word(lookup, 0) == ExtensionLookup)
            {
                // An extension only points to the real part, by a 32-bit distance from its own
                // start.
                part = part[BinaryPrimitives.ReadInt32BigEndian(part[4..])..];
            }

            // Of the values a record can hold, the wanted one stands behind the two shifts.
            int format = Word(part, 4), value = 2 * BitOperations.PopCount((uint)format & 3);
            // Bytes of both letters' values, two for each bit set: formats 5 and 0 give 4, with
            // the wanted value 2 bytes in.
            int size = 2 * (BitOperations.PopCount((uint)format) + BitOperations.PopCount(Word(part, 6)));
            if ((format & 4) != 0 && Word(part, 0) == 1)
            {
                AddPairs(part, glyphs, size, value, isDone);
            }
            else if ((format & 4) != 0)
            {
                AddClasses(part, glyphs, size, value, isDone);
            }
        }
    }

    private void AddPairs(ReadOnlySpan<byte> part, ReadOnlySpan<ushort> glyphs, int size, int value, bool[] isDone)
    {
        for (int first = ' '; first < Letters; first++)
        {
            // Glyph 0 means that the font lacks the character. With -1 the span below is empty, so
            // the loop tests the index before it reads a count.
            int index = glyphs[first] == 0 ? -1 : FindCovered(part[Word(part, 2)..], glyphs[first]);
            ReadOnlySpan<byte> pairs = index < 0 ? [] : part[Word(part, 10 + (index * 2))..];
            for (int i = 0; index >= 0 && i < Word(pairs, 0); i++)
            {
                // The second glyph's number takes 2 bytes before the values. IndexOf gives -1 for
                // glyphs outside the 256 characters, and those records are passed over.
                int record = 2 + (i * (size + 2)), second = glyphs.IndexOf(Word(pairs, record));
                if (second > 0)
                {
                    Add(first, second, Number(pairs, record + 2 + value), isDone);
                }
            }
        }
    }

    private void AddClasses(ReadOnlySpan<byte> part, ReadOnlySpan<ushort> glyphs, int size, int value, bool[] isDone)
    {
        Span<int> columns = stackalloc int[Letters];
        for (int letter = ' '; letter < Letters; letter++)
        {
            columns[letter] = ClassOf(part[Word(part, 10)..], glyphs[letter]);
        }

        for (int first = ' '; first < Letters; first++)
        {
            // Class 0 also holds glyphs that no class lists, so only the coverage tells whether
            // this part concerns the first letter.
            if (glyphs[first] == 0 || FindCovered(part[Word(part, 2)..], glyphs[first]) < 0)
            {
                continue;
            }

            int row = ClassOf(part[Word(part, 8)..], glyphs[first]) * Word(part, 14);
            for (int second = ' '; second < Letters; second++)
            {
                // With 5 columns, row class 2, column class 3, size 2 and value 0, this reads at
                // 16 + (10 + 3) * 2 = 42. A distance of 0 settles the pair too.
                Add(first, second, Number(part, 16 + ((row + columns[second]) * size) + value), isDone);
            }
        }
    }

    /// <summary>Within one lookup the first answer for a pair counts.</summary>
    private void Add(int first, int second, short distance, bool[] isDone)
    {
        int pair = (first * Letters) + second;
        // If one part gives -80 and a later part of the same lookup -60, -80 stays; another
        // lookup's -10 makes it -90.
        distances[pair] += isDone[pair] ? (short)0 : distance;
        isDone[pair] = true;
    }

    /// <summary>The glyph's place in a list or in runs of glyphs, or -1.</summary>
    private static int FindCovered(ReadOnlySpan<byte> coverage, ushort glyph)
    {
        bool isList = Word(coverage, 0) == 1;
        for (int i = 0; i < Word(coverage, 2); i++)
        {
            int record = 4 + (i * (isList ? 2 : 6));
            int start = Word(coverage, record);
            if (isList ? start == glyph : glyph >= start && glyph <= Word(coverage, record + 2))
            {
                // A run stores the place of its first glyph: glyph 43 in a run from 40 with place
                // 7 is at 10.
                return isList ? i : Word(coverage, record + 4) + glyph - start;
            }
        }

        return -1;
    }

    private static int ClassOf(ReadOnlySpan<byte> classes, ushort glyph)
    {
        if (Word(classes, 0) == 1)
        {
            // Negative for glyphs before the first one listed; they fall to class 0.
            int index = glyph - Word(classes, 2);
            return index >= 0 && index < Word(classes, 4) ? Word(classes, 6 + (index * 2)) : 0;
        }

        for (int i = 0; i < Word(classes, 2); i++)
        {
            int record = 4 + (i * 6);
            if (glyph >= Word(classes, record) && glyph <= Word(classes, record + 2))
            {
                return Word(classes, record + 4);
            }
        }

        return 0;
    }

    private static ushort Word(ReadOnlySpan<byte> data, int at) => BinaryPrimitives.ReadUInt16BigEndian(data[at..]);

    private static short Number(ReadOnlySpan<byte> data, int at) => BinaryPrimitives.ReadInt16BigEndian(data[at..]);
}
