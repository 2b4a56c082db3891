namespace Tarnwick.Tests;

/// <summary>A folder of its own for one test, gone when the test ends.</summary>
public sealed class TemporaryFolder : IDisposable
{
    public TemporaryFolder() => Path = Directory.CreateTempSubdirectory("tarnwick-").FullName;

    public string Path { get; }

    /// <summary>A file that a game with content of its own wrote: it keeps them in a folder of its own.</summary>
    public string Find(string file) => Assert.Single(Directory.GetFiles(Path, file, SearchOption.AllDirectories));

    public void Dispose() => Directory.Delete(Path, recursive: true);
}
