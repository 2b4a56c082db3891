/*
 * Writes graphs of objects with Nrbf and reads them back, with the platform's own decoder as a
 * second witness of what the file holds. Other tests feed the reader content that is cut, altered
 * or of another type, and expect an error in the Result, within a bound on memory. Saves builds
 * the sample graph from the nested types at the end. The names of these types and the order of
 * their fields are part of what is checked, so renaming or moving them breaks tests.
 */
using System.Formats.Nrbf;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class NrbfTests
{
    /// <summary>
    /// A value below zero, and one that is zero and thus the default, so that a field never set
    /// reads as A and not as None.
    /// </summary>
    public enum Button
    {
        None = -1,
        A,
        B,
    }

    [Fact]
    public void AGraphComesBackAsItWas()
    {
        List<Save> saves = Saves();

        Result<List<Save>> read = Nrbf.Read<List<Save>>(new MemoryStream(Nrbf.Write(saves)));

        Assert.Null(read.Error);
        // Comparing the bytes of both graphs also covers the fields that are not looked at below.
        Assert.Equal(Nrbf.Write(saves), Nrbf.Write(read.Value!));
        Save first = read.Value![0];
        Assert.Equal(saves[0].date, first.date);
        // Checked by itself because two dates are equal when their ticks are, whatever their kind.
        Assert.Equal(DateTimeKind.Local, first.date.Kind);
        Assert.Equal(["Größe 😀", null, null, "Größe 😀"], first.items!.Select(item => item?.name));
        Assert.Equal([Button.None, Button.B], first.buttons);
        Assert.Equal([1.5f, -0f], first.grid[0]);
        // The item stands in the list twice and must come back as one object, not as two equal
        // ones.
        Assert.Same(first.items![0], first.items[3]);
        Assert.Same(first, read.Value[1].parent);
        Assert.Null(read.Value[1].items);
    }

    [Fact]
    public void TheFileCarriesPlainNamesAndMembersInDeclaredOrder()
    {
        ClassRecord root = NrbfDecoder.DecodeClassRecord(new MemoryStream(Nrbf.Write(Saves())));

        // The type's name comes without its namespace, though the class lies in one.
        Assert.StartsWith("System.Collections.Generic.List`1[[NrbfTests+Save, Tarnwick.Tests,", root.TypeName.FullName);
        Assert.Equal(["_items", "_size", "_version"], root.MemberNames);
        var save = (ClassRecord)((SZArrayRecord<SerializationRecord>)root.GetArrayRecord("_items")!).GetArray()[0]!;
        Assert.Equal("NrbfTests+Save", save.TypeName.FullName);
        Assert.Equal(["date", "items", "names", "grid", "buttons", "parent", "ticks", "exact"], save.MemberNames);
    }

    [Fact]
    public void GraphsFollowEachOtherInOneStream()
    {
        // Two graphs and a stray byte: each read must stop right behind its own graph. One that
        // read ahead would lose the second list or the 42.
        var stream = new MemoryStream([.. Nrbf.Write(new List<float> { 1, 2 }, new List<float> { 3 }), 42]);

        Assert.Equal([1f, 2f], Nrbf.Read<List<float>>(stream).Value!);
        Assert.Equal([3f], Nrbf.Read<List<float>>(stream).Value!);
        Assert.Equal(42, stream.ReadByte());
    }

    [Fact]
    public void AListWithRoomToSpareIsReadUpToItsSize()
    {
        // The array claims 300 places and the list a size of 2, and only the size decides how many
        // come back.
        MemoryStream stream = ListOfNulls(items: 300, size: 2);

        Assert.Equal([null, null], Nrbf.Read<List<Item?>>(stream).Value!);
    }

    [Fact]
    public void AFewBytesCannotClaimAllMemory()
    {
        long before = GC.GetAllocatedBytesForCurrentThread();

        // References to that many items would take about 2,147,483,647 × 8 bytes, some 17
        // gigabytes, so the reader must not make the array on the word of the file.
        Assert.False(Nrbf.Read<List<Item?>>(ListOfNulls(int.MaxValue, int.MaxValue)).Ok);
        Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 1_000_000);
    }

    [Fact]
    public void RecordsMayNestDeeperThanTheStack()
    {
        var chain = new Link();
        // A method calling itself for each link would overflow the stack, which ends the whole
        // process and cannot be caught. This holds for writing as well as for reading.
        for (int i = 0; i < 100_000; i++)
        {
            chain = new Link { next = chain };
        }

        Assert.NotNull(Nrbf.Read<Link>(new MemoryStream(Nrbf.Write(chain))).Value?.next?.next);
    }

    [Fact]
    public void AnotherGraphThanExpectedIsAnError()
    {
        // The error names the type that was found, not only the one expected.
        Assert.Contains("NrbfTests+Item", Nrbf.Read<List<Save>>(new MemoryStream(Nrbf.Write(new List<Item> { new() }))).Error);
        Assert.False(Nrbf.Read<List<int>>(new MemoryStream(Nrbf.Write(new List<float> { 1 }))).Ok);
        Assert.False(Nrbf.Read<Item>(new MemoryStream(Nrbf.Write(new List<Item>()))).Ok);
        Assert.False(Nrbf.Read<Item>(new MemoryStream()).Ok);
    }

    [Fact]
    public void ATypeThatCannotBeStoredIsRefusedByName()
    {
        // The list is empty, so the refusal comes from the type alone and does not wait for a
        // first element.
        NotSupportedException refusal = Assert.Throws<NotSupportedException>(() => Nrbf.Write(new List<Dictionary<int, int>>()));
        Assert.Contains("Dictionary", refusal.Message);
    }

    [Fact]
    [Trait("Kind", "Endurance")]
    public void DamagedFilesGiveAnErrorOrAGraphAndNothingElse()
    {
        byte[] good = Nrbf.Write(Saves());
        // A fixed seed gives the same damage in each run, so a failure can be repeated.
        var random = new Random(7);
        int[] extremes = [0, -1, 1, int.MaxValue, int.MinValue, 1 << 24];
        int refused = 0;
        for (int round = 0; round < 20_000; round++)
        {
            byte[] bad = good.ToArray();
            for (int hits = random.Next(1, 4); hits > 0; hits--)
            {
                // Stays 16 bytes clear of the end, so that the longest change below fits. The cut
                // keeps at least 17 bytes, which leaves room for another hit.
                int at = random.Next(bad.Length - 16);
                switch (random.Next(4))
                {
                    case 0:
                        bad[at] = (byte)random.Next(256);
                        break;
                    case 1:
                        BitConverter.TryWriteBytes(bad.AsSpan(at), extremes[random.Next(extremes.Length)]);
                        break;
                    case 2:
                        // Copies 16 good bytes to another place, which gives pieces that look
                        // right where they do not belong.
                        good.AsSpan(random.Next(good.Length - 16), 16).CopyTo(bad.AsSpan(at));
                        break;
                    default:
                        bad = bad[..(at + 17)];
                        break;
                }
            }

            long before = GC.GetAllocatedBytesForCurrentThread();
            Result<List<Save>> read = Nrbf.Read<List<Save>>(new MemoryStream(bad));
            Assert.InRange(GC.GetAllocatedBytesForCurrentThread() - before, 0, 20_000_000);
            if (read.Ok)
            {
                // A graph that was accepted must also be fit to write; an exception here fails the
                // test.
                Nrbf.Write(read.Value);
            }
            else
            {
                refused++;
            }
        }

        // At least half must be refused but not all, so that both outcomes are really tried.
        Assert.InRange(refused, 10_000, 19_999);
    }

    /// <summary>
    /// Collects the awkward cases: an item used twice, nulls and empty lists, letters beyond ASCII,
    /// extreme numbers, and a second save that points back to the first.
    /// </summary>
    private static List<Save> Saves()
    {
        var shared = new Item { name = "Größe 😀", amount = -1, button = Button.None };
        var first = new Save
        {
            date = new DateTime(2024, 3, 31, 2, 30, 0, DateTimeKind.Local),
            items = [shared, null, new Item { name = null, weight = 0.1f, infinite = true, button = Button.B }, shared],
            names = ["a", null!, ""],
            grid = [[1.5f, -0f], [], [float.NaN]],
            buttons = [Button.None, Button.B],
            ticks = long.MinValue,
            exact = Math.PI,
        };
        return [first, new Save { items = null, parent = first }];
    }

    /// <summary>As another program may write it: one record stands for any number of nulls.</summary>
    private static MemoryStream ListOfNulls(int items, int size)
    {
        byte[] content = Nrbf.Write(new List<Item?> { null });
        // The file ends with the list's size and version, the head of its array, one null and the end mark.
        int elementName = content.AsSpan().LastIndexOf("NrbfTests+Item"u8);
        BitConverter.TryWriteBytes(content.AsSpan(elementName - 6), items);
        BitConverter.TryWriteBytes(content.AsSpan(elementName - 24), size);
        const byte manyNulls = 14;
        // Drops the single null and the end mark, puts in one record that stands for all the
        // nulls, and adds the end mark again.
        return new MemoryStream([.. content[..^2], manyNulls, .. BitConverter.GetBytes(items), content[^1]]);
    }

    public sealed class Save
    {
        public DateTime date;
        public List<Item?>? items = [];
        public List<string> names = [];
        public List<List<float>> grid = [];
        public List<Button> buttons = [];
        public Save? parent;
        public long ticks;
        public double exact;
    }

    public sealed class Item
    {
        /// <summary>
        /// Not null by default, so the sample's item without a name shows that a null in the file
        /// is kept.
        /// </summary>
        public string? name = "New Object";
        public int amount;
        public float weight;
        public bool infinite;
        public Button button;
    }

    public sealed class Link
    {
        public Link? next;
    }
}
