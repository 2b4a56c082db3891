/*
 * Checks SharedFiles, which loads a file through a given function and shares the result until the
 * file changes. One test counts the loads while many threads ask at once, the other watches
 * whether an outdated result can be collected.
 */
using System.Runtime.CompilerServices;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class SharedFilesTests : IDisposable
{
    private readonly TemporaryFolder folder = new();

    public void Dispose() => folder.Dispose();

    [Fact]
    public void AFileIsReadOnceForAllThreadsAndAnewWhenItWasWritten()
    {
        int reads = 0;
        var files = new SharedFiles<string>(path =>
        {
            Interlocked.Increment(ref reads);
            return File.ReadAllText(path);
        });
        string path = Path.Combine(folder.Path, "text");
        // A missing file gives null without a call of the loader, else the count below would be 2.
        Assert.Null(files.Find(path));

        File.WriteAllText(path, "old");
        Parallel.For(0, 20, _ => Assert.Equal("old", files.Find(path)!.Value.Value));
        Assert.Equal(1, reads);

        File.WriteAllText(path, "new");
        // Both texts have three characters, so the time has to tell them apart, and two quick
        // writes might share one.
        File.SetLastWriteTimeUtc(path, DateTime.UtcNow.AddSeconds(5));
        Assert.Equal("new", files.Find(path)!.Value.Value);
    }

    [Fact]
    public void WhatWasInAFileBeforeItWasWrittenLeavesTheMemory()
    {
        var files = new SharedFiles<object>(static _ => new object());
        string path = Path.Combine(folder.Path, "picture");
        File.WriteAllText(path, "old");
        WeakReference old = Read();
        File.WriteAllText(path, "newer");
        Read();
        GC.Collect();
        Assert.False(old.IsAlive);
        // Keeps files itself alive past the collection, so that the old object can't vanish just
        // because its holder did.
        GC.KeepAlive(files);

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Read() => new(files.Find(path)!.Value.Value);
    }
}
