/*
 * Checks that SafeFile replaces a file whole or not at all, and that it clears away old leftovers.
 * One test kills a child process, EndlessWriter, at random moments and compares the file with the
 * last number the child reported. The other puts two unfinished files beside the target and writes
 * once.
 */
using System.Diagnostics;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class SafeFileTests : IDisposable
{
    private readonly TemporaryFolder place = new();

    private string Path => place.Path + "/save.txt";

    public void Dispose() => place.Dispose();

    [Fact]
    [Trait("Kind", "Endurance")]
    public void AKilledWriterLeavesTheOldOrTheNewFileWhole()
    {
        var random = new Random(3);
        int last = 0;
        for (int round = 0; round < 25; round++)
        {
            using Process writer = ChildProgram.Start(nameof(EndlessWriter), Path, $"{last + 1}");
            // Waiting for the first report makes sure that the child is at work before it is
            // killed.
            string? written = writer.StandardOutput.ReadLine();
            Thread.Sleep(random.Next(20));
            writer.Kill();
            foreach (string later in writer.StandardOutput.ReadToEnd().Split('\n', StringSplitOptions.RemoveEmptyEntries))
            {
                written = later;
            }

            byte[] content = File.ReadAllBytes(Path);
            Assert.Equal(EndlessWriter.Size, content.Length);
            last = BitConverter.ToInt32(content);
            Assert.Equal(EndlessWriter.Content(last), content);
            // The child may have replaced the file and died before it could report that, so the
            // file may be one number ahead.
            Assert.InRange(last, int.Parse(written!), int.Parse(written!) + 1);
        }
    }

    [Fact]
    public void WhatAKilledWriterLeftIsClearedAwayOnceItIsOld()
    {
        string old = $"{Path}.a{SafeFile.UnfinishedExtension}";
        string young = $"{Path}.b{SafeFile.UnfinishedExtension}";
        File.WriteAllText(old, "");
        File.WriteAllText(young, "");
        File.SetLastWriteTimeUtc(old, DateTime.UtcNow.AddHours(-1));

        SafeFile.Write(Path, new byte[] { 1 });

        Assert.False(File.Exists(old));
        Assert.True(File.Exists(young));
    }
}
