using System.Security.Cryptography;
using System.Text;

namespace Tarnwick.Engine;

/// <summary>
/// The one folder that a game keeps its files in. Every name may be relative to it or a full path inside it; a name that
/// leads outside is refused. Nothing here throws for what happens on a disk: a failure is reported in one line, and the
/// caller goes on with "no" or nothing.
/// </summary>
public sealed class GameFolder
{
    /// <summary>Names the environment variable that says exactly where the player's folder is.</summary>
    public const string PathVariable = "TARNWICK_DATA";

    private const string CopyExtension = ".copy";

    private readonly Action<string> report;
    private readonly string inside;

    /// <param name="path">"." is the folder the game was started in.</param>
    /// <param name="report">Gets one line for each failure.</param>
    public GameFolder(string path, Action<string>? report = null)
    {
        Path = System.IO.Path.TrimEndingDirectorySeparator(System.IO.Path.GetFullPath(path));
        inside = System.IO.Path.EndsInDirectorySeparator(Path) ? Path : Path + System.IO.Path.DirectorySeparatorChar;
        this.report = report ?? (_ => { });
    }

    /// <summary>The full path, without a separator at its end.</summary>
    public string Path { get; }

    /// <summary>
    /// Where a player keeps the saved games and settings of the game with this content: each game for itself, since a level of one says
    /// nothing to another.
    /// </summary>
    public static string OfPlayer(string content)
    {
        if (Environment.GetEnvironmentVariable(PathVariable) is { Length: > 0 } chosen)
        {
            return chosen;
        }

        string all = Environment.GetFolderPath(
            Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify);
        string place = System.IO.Path.TrimEndingDirectorySeparator(System.IO.Path.GetFullPath(content));
        if (place == System.IO.Path.GetFullPath(ContentFiles.FindFolder()))
        {
            return System.IO.Path.Combine(all, AsFolder(Project.NameOf(place)));
        }

        // Many are called "content", or copies of each other: the path tells them apart, its end tells people which is which.
        string[] names = place.Split(System.IO.Path.DirectorySeparatorChar, StringSplitOptions.RemoveEmptyEntries);
        string mark = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(place)))[..8];
        return System.IO.Path.Combine(all, "Tarnwick", "Games", $"{string.Join(' ', names.TakeLast(2))} {mark}");
    }

    /// <summary>Makes a folder with all that lead to it; one that exists already is fine.</summary>
    public bool CreateFolder(string name) => Try("create folder", name, path => Directory.CreateDirectory(path));

    /// <summary>Whether there is a file or folder of this name.</summary>
    public bool Exists(string name) => FullPath(name) is { } path && System.IO.Path.Exists(path);

    /// <summary>The whole file, or null when it is missing or cannot be read.</summary>
    public byte[]? Read(string name)
    {
        byte[]? content = null;
        FinishWriting();
        Try("read", name, path => content = File.Exists(path) ? File.ReadAllBytes(path) : null);
        return content;
    }

    /// <summary>
    /// Reads a file through a decoder, or gives null. A damaged file is kept under another name and reported. Where it has a copy, see
    /// <see cref="WithCopy"/>, that takes its place, as it does for one that is gone; else the caller can go on as if it were missing,
    /// without writing over what may still be rescued.
    /// </summary>
    /// <param name="tellDamage">Hears whether a copy gave back all that the file held.</param>
    public T? Load<T>(string name, Func<Stream, Result<T>> decode, Action<bool>? tellDamage = null)
        where T : class
    {
        if (Read(name) is not { } content)
        {
            return Exists(name) ? null : FindLost(name, decode, tellDamage);
        }

        Result<T> result = decode(new MemoryStream(content, writable: false));
        bool isWhole = Seal.IsWhole(content);
        if (result.Ok && isWhole)
        {
            return result.Value;
        }

        byte[]? copy = Read(name + CopyExtension);
        bool isCopyWhole = copy != null && Seal.IsWhole(copy);

        // One wrong letter somewhere is better than nothing.
        T? rescued = copy != null && (isCopyWhole || !result.Ok) ? decode(new MemoryStream(copy, writable: false)).Value : null;
        if (rescued == null && result.Ok)
        {
            return result.Value;
        }

        Try("set aside", name, path =>
        {
            string aside = rescued == null ? SafeFile.SetAside(path) : SafeFile.Exchange(path, copy);
            report($"{path} is damaged ({result.Error ?? "some of it has changed"}); it is now {aside}"
                + (rescued == null ? "" : ", and its copy is in its place"));
        });
        tellDamage?.Invoke(rescued != null && isCopyWhole);
        return rescued;
    }

    /// <summary>
    /// What is written for a file that must outlive a damage of the disk: there are two of it, and both tell each changed byte.
    /// </summary>
    public static IEnumerable<(string Name, ReadOnlyMemory<byte> Content)> WithCopy(string name, ReadOnlyMemory<byte> content)
    {
        byte[] file = Seal.Put(content.Span);
        return [(name, file), (name + CopyExtension, file)];
    }

    /// <summary>Replaces or creates the file, and its folder if needed. The old file stays whole until the new one is.</summary>
    public bool Write(string name, ReadOnlyMemory<byte> content) => WriteAll([(name, content)]);

    /// <summary>
    /// Replaces or creates files that belong together: all of them or, when the disk is full or the game is killed, none.
    /// </summary>
    public bool WriteAll(IReadOnlyList<(string Name, ReadOnlyMemory<byte> Content)> files)
    {
        // Else it would later put older files in the place of these.
        if (!FinishWriting())
        {
            return false;
        }

        List<(string, ReadOnlyMemory<byte>)> places = [];
        foreach ((string name, ReadOnlyMemory<byte> content) in files)
        {
            if (!Try("write", name, path =>
                {
                    Directory.CreateDirectory(System.IO.Path.GetDirectoryName(path)!);
                    places.Add((path, content));
                }))
            {
                return false;
            }
        }

        return files.Count == 0 || Try("write", files[0].Name, _ => SafeFile.WriteAll(Path, places));
    }

    /// <summary>Deletes a file and its copy, see <see cref="WithCopy"/>; a missing one is fine.</summary>
    public bool Delete(string name) => Try("delete", name, path =>
    {
        // Were the game killed in between, a copy alone would bring the file back.
        foreach (string file in (string[])[path + CopyExtension, path])
        {
            if (File.Exists(file))
            {
                File.Delete(file);
            }
        }
    });

    /// <summary>Full paths of the files directly in a folder, in the order of their creation (on Linux, of their last change).</summary>
    public IReadOnlyList<string> Files(string folder = "")
    {
        string[] files = [];
        FinishWriting();
        Try("list", folder, path =>
        {
            if (!Directory.Exists(path))
            {
                return;
            }

            files = [.. new DirectoryInfo(path).EnumerateFiles()
                .Where(file => !file.Name.EndsWith(SafeFile.UnfinishedExtension, StringComparison.Ordinal))
                .OrderBy(file => file.CreationTimeUtc).ThenBy(file => file.Name, StringComparer.Ordinal)
                .Select(file => file.FullName)];
        });
        return files;
    }

    /// <summary>Somebody deleted or renamed it, or a repair of the disk did.</summary>
    private T? FindLost<T>(string name, Func<Stream, Result<T>> decode, Action<bool>? tellDamage)
        where T : class
    {
        if (Read(name + CopyExtension) is not { } copy || decode(new MemoryStream(copy, writable: false)).Value is not { } rescued)
        {
            return null;
        }

        report($"{name} is gone; its copy is in its place");
        Write(name, copy);
        tellDamage?.Invoke(Seal.IsWhole(copy));
        return rescued;
    }

    /// <summary>A killed game may have left a save half in place.</summary>
    private bool FinishWriting() => Try("finish saving in", Path, FileExchange.FinishAll);

    /// <summary>What a folder may be called on every system: a game with this name may be given to anybody.</summary>
    private static string AsFolder(string name)
    {
        string kept = string.Concat(name.Where(static sign => sign >= ' ' && !"<>:\"/\\|?*".Contains(sign))).Trim(' ', '.');
        return kept.Length > 0 ? kept : "Game";
    }

    private bool Try(string what, string name, Action<string> work)
    {
        if (FullPath(name) is not { } path)
        {
            report($"cannot {what} \"{name}\": it lies outside {Path}");
            return false;
        }

        try
        {
            work(path);
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            report($"cannot {what} {path}: {e.Message}");
            return false;
        }
    }

    private string? FullPath(string name)
    {
        if (name.Contains('\0'))
        {
            return null;
        }

        string path = System.IO.Path.GetFullPath(name, Path);
        return path == Path || path.StartsWith(inside, StringComparison.Ordinal) ? path : null;
    }
}
