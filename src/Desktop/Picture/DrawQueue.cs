using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;

namespace Tarnwick.Desktop;

/// <summary>What one pass draws, gathered and then sorted so that equal things go out in one call.</summary>
internal sealed class DrawQueue(Statistics statistics) : IDisposable
{
    /// <summary>So many triangles keep all cores busy for a few milliseconds.</summary>
    private const int WorthPainting = 15000;

    private readonly InstanceBuffer instances = new();
    private Item[] items = new Item[512];
    private ulong[] keys = new ulong[512];
    private int[] order = new int[512];
    private int told;

    public int Count { get; private set; }

    public void Clear() => Count = 0;

    /// <param name="key">Items are drawn in its order; those with equal keys together.</param>
    public void Add(ulong key, in Item item)
    {
        if (Count == items.Length)
        {
            Array.Resize(ref items, Count * 2);
            Array.Resize(ref keys, Count * 2);
            Array.Resize(ref order, Count * 2);
        }

        items[Count] = item;
        keys[Count] = key;
        order[Count] = Count;
        Count++;
    }

    /// <summary>For what shines through: the far before the near.</summary>
    public void AddFarFirst(float distanceSquared, in Item item) =>
        Add(ulong.MaxValue - BitConverter.SingleToUInt32Bits(distanceSquared), item);

    /// <summary>Sorts, and sends all places to the graphics card.</summary>
    public void Prepare()
    {
        keys.AsSpan(0, Count).Sort(order.AsSpan(0, Count));
        instances.Clear();
        for (int i = 0; i < Count; i++)
        {
            instances.Add(items[order[i]].Instance);
        }

        instances.Send();
    }

    /// <summary>Where the items end that have the key of the one at this place.</summary>
    public int EndOfKey(int start)
    {
        int end = start + 1;
        while (end < Count && keys[end] == keys[start])
        {
            end++;
        }

        return end;
    }

    /// <param name="use">Readies the graphics card for an item.</param>
    public void Draw(UseItem use) => Draw(use, 0, Count);

    /// <summary>Only those from one place to another.</summary>
    public void Draw(UseItem use, int start, int last)
    {
        while (start < last)
        {
            ref readonly Item item = ref items[order[start]];
            int end = start + 1;
            while (end < last && item.IsDrawnWith(items[order[end]]))
            {
                end++;
            }

            use(item);
            item.Mesh.Draw(instances.Id, start, end - start, item.FirstEntry, item.Entries);
            int triangles = item.Entries / 3 * (end - start);
            statistics.CountDraw(triangles);
            Tell(triangles);
            start = end;
        }

        Rlgl.DisableVertexArray();
    }

    public void Dispose() => instances.Dispose();

    /// <summary>
    /// Software renderers paint only when told to: this way they do while the rest is still being prepared, and nobody waits at the end.
    /// </summary>
    private void Tell(int triangles)
    {
        told += triangles;
        if (told >= WorthPainting)
        {
            OpenGl.Flush();
            told = 0;
        }
    }

    public delegate void UseItem(in Item item);

    /// <summary>A run of a mesh's triangles in one look at one place.</summary>
    /// <param name="Lamps">Those that reach it: see <see cref="Desktop.Lamps.Reaching"/>.</param>
    public readonly record struct Item(
        GpuMesh Mesh, int FirstEntry, int Entries, MaterialLook Look, bool IsSkinned, UInt128 Lamps, Instance Instance)
    {
        /// <summary>Of the water that it lies under, if any.</summary>
        public float? WaterLevel { get; init; }

        /// <summary>Fades only round the picture's subject.</summary>
        public bool IsOpening { get; init; }

        public bool IsDrawnWith(in Item other) => Mesh == other.Mesh && FirstEntry == other.FirstEntry && IsSkinned == other.IsSkinned
            && Look.Key == other.Look.Key && Lamps == other.Lamps && WaterLevel == other.WaterLevel && IsOpening == other.IsOpening;
    }
}
