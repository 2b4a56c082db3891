/*
 * Keeps one entry for each thing and lets go of those left unused. Get stamps an entry with the
 * present frame, and EndFrame, called once a frame, sweeps at every 600th: entries that can be
 * made again are disposed, while others move to a list that holds their thing only weakly. From
 * there Get takes them back, or a later sweep disposes them once the thing has been collected.
 */
using System.Runtime.InteropServices;

namespace Tarnwick.Desktop;

/// <summary>
/// Holds in the graphics memory what things of the scene need there. What nobody asked for in a while makes room; if it can't be made
/// again, only once the thing itself is gone.
/// </summary>
internal sealed class MemoryShelf<TThing, TEntry> : IDisposable
    where TThing : class
    where TEntry : class, IShelved, new()
{
    public const int FramesKept = 600;

    private readonly Dictionary<TThing, Slot> slots = [];
    private readonly List<TThing> unused = [];
    private readonly List<(WeakReference<TThing> Thing, TEntry Entry)> lasting = [];
    private int frame;

    /// <summary>What is kept for the thing, or a new entry.</summary>
    public TEntry Get(TThing thing)
    {
        // The reference points into the dictionary, so nothing may be added to or removed from
        // slots until its last use below; TakeBack touches only lasting.
        ref Slot slot = ref CollectionsMarshal.GetValueRefOrAddDefault(slots, thing, out _);
        slot.Entry ??= TakeBack(thing) ?? new TEntry();
        slot.LastFrame = frame;
        return slot.Entry;
    }

    /// <summary>Makes room at once.</summary>
    public void Free(TThing thing)
    {
        if (slots.Remove(thing, out Slot slot))
        {
            slot.Entry.Dispose();
        }
    }

    public void EndFrame()
    {
        frame++;
        if (frame % FramesKept != 0)
        {
            return;
        }

        FreeOrphans();
        foreach ((TThing thing, Slot slot) in slots)
        {
            // As sweeps come only every 600 frames, an unused entry stays for 601 to 1200: one
            // last asked for in frame 599 goes at 1200, one from frame 600 at 1800.
            if (frame - slot.LastFrame > FramesKept)
            {
                unused.Add(thing);
            }
        }

        foreach (TThing thing in unused)
        {
            if (slots[thing].Entry.CanBeMadeAgain)
            {
                Free(thing);
            }
            else
            {
                slots.Remove(thing, out Slot slot);
                lasting.Add((new WeakReference<TThing>(thing), slot.Entry));
            }
        }

        // A reference left here would keep its thing alive, and the next sweep would look up
        // things that slots no longer holds.
        unused.Clear();
    }

    public void Dispose()
    {
        foreach (Slot slot in slots.Values)
        {
            slot.Entry.Dispose();
        }

        foreach ((_, TEntry entry) in lasting)
        {
            entry.Dispose();
        }
    }

    private TEntry? TakeBack(TThing thing)
    {
        for (int i = 0; i < lasting.Count; i++)
        {
            if (lasting[i].Thing.TryGetTarget(out TThing? known) && known == thing)
            {
                TEntry entry = lasting[i].Entry;
                lasting.RemoveAt(i);
                return entry;
            }
        }

        return null;
    }

    private void FreeOrphans()
    {
        // Backwards, so that a removal doesn't shift entries still to be checked.
        for (int i = lasting.Count - 1; i >= 0; i--)
        {
            if (!lasting[i].Thing.TryGetTarget(out _))
            {
                lasting[i].Entry.Dispose();
                lasting.RemoveAt(i);
            }
        }
    }

    private struct Slot
    {
        public TEntry Entry;
        public int LastFrame;
    }
}
