/*
 * Tests GameFolder, which reads, writes and lists the files of a game below one folder, and
 * FileExchange, which replaces several files as one. The test runner makes a new instance of the
 * class for each test, so each has a temporary folder and a list of reports of its own. Failures
 * are expected as a return value and a report, not as an exception. Later tests damage files or
 * break off a save, and then look at what can still be read.
 */
using System.Text;
using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class GameFolderTests : IDisposable
{
    /// <summary>
    /// The game's folder lies one level below this one, so that tests can put files beside it and
    /// see that they are left alone.
    /// </summary>
    private readonly TemporaryFolder place = new();
    private readonly List<string> reports = [];
    private readonly GameFolder folder;

    /// <summary>
    /// The name is given with a slash at the end, which the folder's own Path no longer has.
    /// </summary>
    public GameFolderTests() => folder = new GameFolder(place.Path + "/game/", reports.Add);

    public void Dispose() => place.Dispose();

    [Fact]
    public void AFileIsWrittenReadAndDeletedByShortAndByFullName()
    {
        Assert.Equal(place.Path + "/game", folder.Path);
        // A missing file, here even in a missing folder, gives null and no report, as the empty
        // list at the end confirms.
        Assert.Null(folder.Read("Save/state.txt"));

        Assert.True(folder.Write("Save/state.txt", new byte[] { 1, 2 }));
        Assert.Equal([1, 2], folder.Read(folder.Path + "/Save/state.txt"));

        Assert.True(folder.Delete(folder.Path + "/Save/state.txt"));
        Assert.False(folder.Exists("Save/state.txt"));
        Assert.True(folder.Exists("Save"));
        Assert.Empty(reports);
    }

    [Fact]
    public void EachGameHasSavesOfItsOwn()
    {
        string[] contents = [new SceneOptions().ContentFolder, place.Path + "/isle/content", place.Path + "/moor/content"];
        // The options' default content folder and two others must give three different folders; a
        // slash at the end must not make a fourth.
        Assert.Equal(3, contents.Select(GameFolder.OfPlayer).Distinct().Count());
        Assert.Equal(GameFolder.OfPlayer(contents[1]), GameFolder.OfPlayer(contents[1] + "/"));
        Assert.EndsWith("/Tarnwick", GameFolder.OfPlayer(contents[0]));
    }

    /// <summary>
    /// The name with game2 is there for a check that only compares how paths begin: that folder
    /// lies outside, though its path starts with the game folder's. The one with a zero character
    /// cannot be a path at all.
    /// </summary>
    [Theory]
    [InlineData("../outside.txt")]
    [InlineData("a/../../outside.txt")]
    [InlineData("../game2/outside.txt")]
    [InlineData("/outside.txt")]
    [InlineData("a\0b")]
    public void ANameThatLeadsOutsideIsRefused(string name)
    {
        File.WriteAllText(place.Path + "/outside.txt", "kept");

        Assert.False(folder.Write(name, new byte[] { 1 }));
        Assert.Null(folder.Read(name));
        Assert.False(folder.Delete(name));
        Assert.False(folder.Exists(name));
        Assert.Equal(3, reports.Count);
        Assert.Equal("kept", File.ReadAllText(place.Path + "/outside.txt"));
    }

    [Fact]
    public void FilesAreListedByAgeWhateverTheirName()
    {
        // The names are in neither rising nor falling order, so sorting by name cannot pass. The
        // pause gives each file a later time than the one before.
        foreach (string name in new[] { "z.png", "a.png", "m.png" })
        {
            folder.Write("Captures/" + name, new byte[1]);
            Thread.Sleep(15);
        }

        // Neither a folder nor a file left unfinished may turn up in the list.
        folder.CreateFolder("Captures/inner");
        File.WriteAllText(folder.Path + "/Captures/m.png.x" + SafeFile.UnfinishedExtension, "");

        Assert.Equal(["z.png", "a.png", "m.png"], folder.Files("Captures").Select(Path.GetFileName));
        Assert.Empty(folder.Files("missing"));
    }

    [Fact]
    public void ADamagedFileIsSetAsideAndReportedAndAnEarlierOneKept()
    {
        byte[] saved = Nrbf.Write(new List<float> { 1, 2 });
        folder.Write("state.txt", saved);
        Assert.Equal([1f, 2f], folder.Load("state.txt", Nrbf.Read<List<float>>)!);

        // Cuts the file to 20 and then to 21 bytes, so that the lengths tell the two set aside
        // apart: the second must take a new name and not replace the first.
        for (int kept = 20; kept <= 21; kept++)
        {
            folder.Write("state.txt", saved[..kept]);
            Assert.Null(folder.Load("state.txt", Nrbf.Read<List<float>>));
            Assert.False(folder.Exists("state.txt"));
        }

        Assert.Equal(20, folder.Read("state.txt.damaged")!.Length);
        Assert.Equal(21, folder.Read("state.txt.damaged2")!.Length);
        Assert.Equal(2, reports.Count);
        Assert.Contains("state.txt.damaged2", reports[1]);
    }

    /// <summary>Most changed letters leave a list readable.</summary>
    [Fact]
    public void WhateverByteIsDamagedACopyGivesTheFileBack()
    {
        string[] saved = ["bulb", "rope"];
        folder.WriteAll([.. GameFolder.WithCopy("state.txt", Nrbf.Write(saved.ToList()))]);
        // Read back from the folder, so that each byte is damaged as it is stored.
        byte[] whole = folder.Read("state.txt")!;
        for (int place = 0; place < whole.Length; place++)
        {
            byte[] damaged = [.. whole];
            // Flipping the lowest bit surely changes the byte, whatever it was.
            damaged[place] ^= 1;
            folder.Write("state.txt", damaged);
            Assert.Equal(saved, folder.Load("state.txt", Nrbf.Read<List<string>>)!);

            // Also after the copy was lost, and the other way round.
            folder.Delete("state.txt.copy");
            // With the copy gone, this can only succeed from the file itself, so the load before
            // must have left it in good order.
            Assert.Equal(saved, folder.Load("state.txt", Nrbf.Read<List<string>>)!);
            folder.Write("state.txt.copy", damaged);
            Assert.Equal(saved, folder.Load("state.txt", Nrbf.Read<List<string>>)!);
            // Puts the copy right again, so that the next round starts with one damaged file and
            // not two.
            folder.Write("state.txt.copy", whole);
        }

        Assert.NotEmpty(reports);
    }

    /// <summary>One wrong letter is better than nothing, and no letter of the copy comes into a file that can be read.</summary>
    [Theory]
    [InlineData("bulb", "BULB", "rope", "ROPE", "BULB rope")]
    [InlineData("", "", "rope", "ROPE", "bulb ROPE")]
    [InlineData("bulb", "BULB", "", "", "BULB rope")]
    [InlineData("", "", "", "", null)]
    public void OfAFileAndACopyThatAreBothDamagedTheBetterOneCounts(
        string inFile, string changed, string inCopy, string changedInCopy, string? rest)
    {
        folder.WriteAll([.. GameFolder.WithCopy("state.txt", Nrbf.Write(new List<string> { "bulb", "rope" }))]);
        Damage("state.txt", inFile, changed);
        Damage("state.txt.copy", inCopy, changedInCopy);
        // The second round must give the same, since the first load may have changed or moved
        // files.
        for (int round = 0; round < 2; round++)
        {
            Assert.Equal(rest, folder.Load("state.txt", Nrbf.Read<List<string>>) is { } read ? string.Join(' ', read) : null);
        }

        // Half of it is left where no word is named.
        void Damage(string name, string word, string other)
        {
            byte[] file = folder.Read(name)!;
            // A word is replaced by one of the same length, which leaves the file readable but
            // wrong. In the first case both are like that, and the file's own BULB rope wins, with
            // nothing taken from the copy.
            int place = file.AsSpan().IndexOf(Encoding.ASCII.GetBytes(word));
            Encoding.ASCII.GetBytes(other).CopyTo(file, place);
            folder.Write(name, word.Length > 0 ? file : file.AsMemory(0, file.Length / 2));
        }
    }

    [Fact]
    public void AFailureOfTheDiskIsReportedAndNotThrown()
    {
        // A file stands where both calls need a folder, so both must fail, with a report each.
        folder.Write("file", new byte[1]);

        Assert.False(folder.Write("file/inside", new byte[1]));
        Assert.False(folder.CreateFolder("file"));
        Assert.Equal(2, reports.Count);
    }

    /// <summary>The game is killed after each step of its work in turn.</summary>
    [Fact]
    public void FilesOfOneSaveAreAllNewOrAllOldAfterAKillAtAnyMoment()
    {
        string[] names = ["Save/state.txt", "Save/weapons.txt", "picture.png"];
        (string, ReadOnlyMemory<byte>)[] Save(byte number) =>
            [.. names.Select(name => (folder.Path + "/" + name, new ReadOnlyMemory<byte>([number])))];
        bool wasNew = false;
        int steps = 0;
        // Each round lets the exchange go one step further before it is dropped, until a round
        // comes in which it runs to its end.
        for (bool isKilled = true; isKilled; steps++)
        {
            Assert.True(folder.WriteAll([.. names.Select(static name => (name, new ReadOnlyMemory<byte>([1])))]));
            using IEnumerator<string> work = new FileExchange(folder.Path, Save(2)).Steps().GetEnumerator();
            for (int step = 0; step <= steps && isKilled; step++)
            {
                isKilled = work.MoveNext();
            }

            // A new object stands for the next start of the game, which finds whatever the
            // broken-off work left behind.
            var next = new GameFolder(folder.Path, reports.Add);
            byte[] found = [.. names.Select(name => next.Read(name)![0])];
            Assert.True(found is [1, 1, 1] or [2, 2, 2], $"step {steps}: {string.Join(", ", found)}");
            // There is one turning point: once a kill at some step leaves the new files, a kill at
            // a later step must do so too.
            Assert.True(!wasNew || found[0] == 2, "a later kill undid it");
            wasNew = found[0] == 2;

            // What came after it stays.
            Assert.True(next.Write(names[1], new byte[] { 3 }));
            // Opened once more, because a leftover of the exchange that was carried out again
            // would put the 2 back over the 3.
            Assert.Equal([3], new GameFolder(folder.Path, reports.Add).Read(names[1])!);
        }

        Assert.True(wasNew);
        // Eight steps at which it can be killed, and one round in which the ninth call finds no
        // more. A changed number of steps in FileExchange needs a new number here.
        Assert.Equal(9, steps);
        Assert.Empty(reports);
    }

    [Fact]
    public void ANoteThatNamesFilesOutsideMovesNothing()
    {
        folder.Write("state.txt", new byte[] { 1 });
        File.WriteAllText(place.Path + "/outside.txt.a.unfinished", "stranger");
        File.WriteAllText(folder.Path + "/1.exchange.unfinished", "../outside.txt.a.unfinished\nstate.txt");
        Assert.Equal([1], folder.Read("state.txt")!);
        // Had the note been followed, the stranger's file could have been moved here under its
        // name without the ending.
        Assert.False(File.Exists(place.Path + "/outside.txt"));
    }
}
