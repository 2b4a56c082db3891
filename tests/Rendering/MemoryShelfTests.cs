/*
 * Checks when a MemoryShelf frees what it holds. An entry that can be made again goes once its key
 * has not been asked for over many frames, while one that can't stays until its key is garbage
 * collected. Pass plays those frames, and Entry notes its own disposal in IsFreed.
 */
using System.Runtime.CompilerServices;
using Tarnwick.Desktop;

namespace Tarnwick.Tests.Rendering;

public sealed class MemoryShelfTests
{
    /// <summary>
    /// A multiple of the shelf's own limit, so that the tests stay well past it if the limit
    /// changes.
    /// </summary>
    private const int Long = MemoryShelf<object, Entry>.FramesKept * 3;

    private readonly MemoryShelf<object, Entry> shelf = new();

    [Fact]
    public void WhatNobodyNeedsForAWhileMakesRoom()
    {
        object used = new(), forgotten = new();
        Entry kept = shelf.Get(used), freed = shelf.Get(forgotten);
        Pass(used);

        Assert.Same(kept, shelf.Get(used));
        Assert.True(freed.IsFreed);
        Assert.NotSame(freed, shelf.Get(forgotten));
    }

    [Fact]
    public void WhatCannotBeMadeAgainStaysAsLongAsItsThing()
    {
        object screen = new();
        Entry picture = shelf.Get(screen);
        picture.CanBeMadeAgain = false;
        Entry orphan = AddOrphan();
        Pass(null);
        GC.Collect();
        Pass(null);

        Assert.Equal((false, true), (picture.IsFreed, orphan.IsFreed));
        Assert.Same(picture, shelf.Get(screen));
    }

    /// <summary>
    /// Must not be inlined: the key object could then live on in the caller's frame, GC.Collect
    /// would not take it, and the orphan would never be freed.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private Entry AddOrphan()
    {
        Entry orphan = shelf.Get(new object());
        orphan.CanBeMadeAgain = false;
        return orphan;
    }

    private void Pass(object? used)
    {
        for (int i = 0; i < Long; i++)
        {
            if (used != null)
            {
                shelf.Get(used);
            }

            shelf.EndFrame();
        }
    }

    private sealed class Entry : IShelved
    {
        public bool CanBeMadeAgain { get; set; } = true;

        public bool IsFreed { get; private set; }

        public void Dispose() => IsFreed = true;
    }
}
