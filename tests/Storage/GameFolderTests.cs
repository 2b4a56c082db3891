using Tarnwick.Engine;

namespace Tarnwick.Tests;

public sealed class GameFolderTests : IDisposable
{
    private readonly TemporaryFolder _place = new();
    private readonly List<string> _reports = [];
    private readonly GameFolder _folder;

    public GameFolderTests() => _folder = new GameFolder(_place.Path + "/game/", _reports.Add);

    public void Dispose() => _place.Dispose();

    [Fact]
    public void AFileIsWrittenReadAndDeletedByShortAndByFullName()
    {
        Assert.Equal(_place.Path + "/game", _folder.Path);
        Assert.Null(_folder.Read("Save/state.txt"));

        Assert.True(_folder.Write("Save/state.txt", new byte[] { 1, 2 }));
        Assert.Equal([1, 2], _folder.Read(_folder.Path + "/Save/state.txt"));

        Assert.True(_folder.Delete(_folder.Path + "/Save/state.txt"));
        Assert.False(_folder.Exists("Save/state.txt"));
        Assert.True(_folder.Exists("Save"));
        Assert.Empty(_reports);
    }

    [Theory]
    [InlineData("../outside.txt")]
    [InlineData("a/../../outside.txt")]
    [InlineData("../game2/outside.txt")]
    [InlineData("/outside.txt")]
    [InlineData("a\0b")]
    public void ANameThatLeadsOutsideIsRefused(string name)
    {
        File.WriteAllText(_place.Path + "/outside.txt", "kept");

        Assert.False(_folder.Write(name, new byte[] { 1 }));
        Assert.Null(_folder.Read(name));
        Assert.False(_folder.Delete(name));
        Assert.False(_folder.Exists(name));
        Assert.Equal(3, _reports.Count);
        Assert.Equal("kept", File.ReadAllText(_place.Path + "/outside.txt"));
    }

    [Fact]
    public void FilesAreListedByAgeWhateverTheirName()
    {
        foreach (var name in new[] { "z.png", "a.png", "m.png" })
        {
            _folder.Write("Captures/" + name, new byte[1]);
            Thread.Sleep(15);
        }
        _folder.CreateFolder("Captures/inner");
        File.WriteAllText(_folder.Path + "/Captures/m.png.x" + SafeFile.UnfinishedExtension, "");

        Assert.Equal(["z.png", "a.png", "m.png"], _folder.Files("Captures").Select(Path.GetFileName));
        Assert.Empty(_folder.Files("missing"));
    }

    [Fact]
    public void ADamagedFileIsSetAsideAndReportedAndAnEarlierOneKept()
    {
        for (byte round = 1; round <= 2; round++)
        {
            _folder.Write("state.txt", new byte[] { round });
            Assert.Null(_folder.Load("state.txt", _ => Result<string>.Failed("no end")));
            Assert.False(_folder.Exists("state.txt"));
        }

        Assert.Equal([1], _folder.Read("state.txt.damaged"));
        Assert.Equal([2], _folder.Read("state.txt.damaged2"));
        Assert.Contains("no end", _reports[1]);
        Assert.Contains("state.txt.damaged2", _reports[1]);
    }

    [Fact]
    public void AFailureOfTheDiskIsReportedAndNotThrown()
    {
        _folder.Write("file", new byte[1]);

        Assert.False(_folder.Write("file/inside", new byte[1]));
        Assert.False(_folder.CreateFolder("file"));
        Assert.Equal(2, _reports.Count);
    }
}
