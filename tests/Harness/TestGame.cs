using System.Globalization;
using System.Runtime.CompilerServices;
using Tarnwick.Engine;
using Tarnwick.Game;
using Xunit.Sdk;

namespace Tarnwick.Tests;

/// <summary>
/// A game that runs without a window, frame by frame, as fast as the machine can. An error in its log fails the test at once,
/// with the stack of the code that wrote it, unless <see cref="ExpectError"/> waits for it.
/// </summary>
public sealed class TestGame : IDisposable
{
    /// <summary>Hundreds of tests enter the same levels.</summary>
    static TestGame() => KnownGrounds.Most = 60;

    /// <summary>
    /// FRAME_RATE=150 ./test plays all tests with three frames where there usually is one: what fails has found a fault of fast screens.
    /// With FRAME_RATE=25 frames are twice as long, as on a slow machine; there, tests that count frames wait too long.
    /// </summary>
    private static readonly int Wanted =
        Environment.GetEnvironmentVariable("FRAME_RATE") is { } rate ? int.Parse(rate, CultureInfo.InvariantCulture) : Usual;

    private const int Usual = 50;

    /// <summary>What a window measures for the first frame of a level: reading and building it took that long.</summary>
    private const double SecondsOfLoading = 3.0;

    private readonly TemporaryFolder folder = new();
    private List<string>? expected;
    private (int Frames, Action? What) interruption;
    private double? frameLength;

    /// <param name="files">A content folder of its own, as names and texts; without any, the game's content.</param>
    public TestGame(params (string Name, string Text)[] files)
        : this(isTouchPlatform: false, files)
    {
    }

    private TestGame(bool isTouchPlatform, (string Name, string Text)[] files, bool isDeterministic = true)
    {
        string data = Path.Combine(folder.Path, "data"), content = Path.Combine(folder.Path, "content");
        foreach ((string name, string text) in files)
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(content, name))!);
            File.WriteAllText(Path.Combine(content, name), text);
        }

        Scene = new Scene(files.Length == 0
            ? new SceneOptions { DataFolder = data, IsDeterministic = true, IsTouchPlatform = isTouchPlatform }
            : new SceneOptions { DataFolder = data, IsDeterministic = isDeterministic, ContentFolder = content });
        Scene.Log.Written += Judge;
    }

    public Scene Scene { get; }

    /// <summary>
    /// Real seconds of one frame; by default a frame has exactly one physics step. Frames of another length are the same at any FRAME_RATE.
    /// </summary>
    public double FrameLength
    {
        get => frameLength ?? 1.0 / Math.Min(Rate, Usual);
        set => frameLength = value;
    }

    private static int Rate => FrameByFrameAttribute.IsOn ? Usual : Wanted;

    /// <summary>Else somebody has his hands on the keys as soon as a loaded game begins.</summary>
    public bool WaitsForFirstKey { get; set; }

    /// <summary>Real seconds of all frames until now, over all levels and pauses.</summary>
    public double Passed { get; private set; }

    /// <summary>The object at this path from the root of the scene.</summary>
    public SceneObject this[string path] => Scene.FindPath(path)
        ?? throw new XunitException($"The scene has no object `{path}`. These come near:\n  {string.Join("\n  ", PathsNear(path))}");

    /// <summary>What takes long is worked out beside the frames, which don't wait for it.</summary>
    public static TestGame AsInAWindow(params (string Name, string Text)[] files) => new(false, files, isDeterministic: false);

    /// <summary>Starts a level or room of the game's content.</summary>
    public static TestGame Load(string level)
    {
        var game = new TestGame();
        game.Scene.LoadLevel(level);
        return game;
    }

    /// <summary>Starts a level on a device that is played with fingers.</summary>
    public static TestGame LoadOnPhone(string level)
    {
        var game = new TestGame(isTouchPlatform: true, []);
        game.Scene.LoadLevel(level);
        return game;
    }

    /// <summary>Starts a level written in the test itself. Further files follow as name and text: "templates/door.json".</summary>
    public static TestGame FromText(string level, params (string Name, string Text)[] files)
    {
        var game = new TestGame([("levels/test.json", level), .. files]);
        game.Scene.LoadLevel("test");
        return game;
    }

    /// <summary>Starts the example of a page in "docs" with the game's own templates.</summary>
    public static TestGame FromPage(string page) => FromObjects(DocsPage.Example(page));

    /// <summary>Starts a level of these objects, written in the test, with the game's own templates. Its game can be saved.</summary>
    public static TestGame FromObjects(string objects, string templates = "{}")
    {
        var game = new TestGame([("levels/page.json", $$"""{ "templates": {{templates}}, "objects": [{{objects}}] }""")]);
        foreach (string part in Directory.EnumerateFileSystemEntries(ContentFiles.FindFolder())
            .Where(static part => Path.GetFileName(part) != "levels"))
        {
            File.CreateSymbolicLink(Path.Combine(game.folder.Path, "content", Path.GetFileName(part)), part);
        }

        game.LetSave("page");
        game.Scene.LoadLevel("page");
        return game;
    }

    /// <summary>
    /// Starts a room with a file of the game's content changed, such as "templates/player/player.json". Its game can be saved.
    /// </summary>
    public static TestGame LoadChanged(string room, string file, Func<string, string> change)
    {
        string from = ContentFiles.FindFolder(), text = File.ReadAllText(Path.Combine(from, file)), changed = change(text);
        Assert.NotEqual(text, changed);
        var game = new TestGame((file, changed));
        string to = Path.Combine(game.folder.Path, "content");
        foreach (string part in file.Split('/'))
        {
            foreach (string other in Directory.EnumerateFileSystemEntries(from).Where(other => Path.GetFileName(other) != part))
            {
                File.CreateSymbolicLink(Path.Combine(to, Path.GetFileName(other)), other);
            }

            (from, to) = (Path.Combine(from, part), Path.Combine(to, part));
        }

        game.LetSave(room);
        game.Scene.LoadLevel(room);
        return game;
    }

    /// <summary>Starts a room whose game can be saved, as if the project listed it.</summary>
    public static TestGame LoadToSave(string room, double seconds = 0.3)
    {
        var game = new TestGame();
        game.LetSave(room);
        game.Scene.LoadLevel(room);
        game.Run(seconds);
        return game;
    }

    /// <summary>Lets so many seconds of real time pass, in whole frames.</summary>
    public void Run(double seconds) => Frames((int)Math.Round(seconds / FrameLength));

    public void Frames(int count)
    {
        int parts = FrameLength == 1.0 / Usual ? Math.Max(1, Rate / Usual) : 1;
        for (int i = 0; i < count; i++)
        {
            // The first frame of a level lasts for a whole step by itself.
            if (!WaitsForFirstKey && Scene.Time.Scale == 0f && Scene.Find<gameManager>() is { first: { isAwaited: true } first })
            {
                first.goOn();
            }

            for (int part = Scene.Time.IsLevelNew ? parts - 1 : 0; part < parts; part++)
            {
                Scene.Frame((FrameLength / parts) + (Scene.Time.IsLevelNew ? SecondsOfLoading : 0.0));
            }

            Passed += FrameLength;
            if (interruption is { Frames: > 0, What: { } what } && --interruption.Frames == 0)
            {
                what();
            }
        }
    }

    /// <summary>Does something after so many frames, in the middle of whatever the test does then.</summary>
    public void Interrupt(int frames, Action? what) => interruption = (frames, what);

    /// <summary>Presses keys for a frame.</summary>
    public void Tap(params ReadOnlySpan<KeyCode> keys) => Hold(FrameLength, keys);

    /// <summary>Holds keys down for so many seconds, then lets go: the next frame sees them go up.</summary>
    public void Hold(double seconds, params ReadOnlySpan<KeyCode> keys)
    {
        foreach (KeyCode key in keys)
        {
            Scene.Input.Press(key);
        }

        Run(seconds);
        foreach (KeyCode key in keys)
        {
            Scene.Input.Release(key);
        }
    }

    /// <summary>Runs until something is true; fails when it still isn't after so many seconds.</summary>
    public void RunUntil(Func<bool> condition, double atMost = 10, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (double passed = 0; !condition(); passed += FrameLength)
        {
            if (passed >= atMost)
            {
                throw new XunitException($"After {atMost} s this is still not so: {what}");
            }

            Frames(1);
        }
    }

    /// <summary>The component of this type on the object at this path.</summary>
    public T Get<T>(string path)
        where T : Component => this[path].Get<T>() ?? throw new XunitException(
            $"`{path}` has no {typeof(T).Name}. It has: {string.Join(", ", this[path].Components.Select(component => component.GetType().Name))}");

    /// <summary>Does something that must write an error with this text to the log.</summary>
    public void ExpectError(string text, Action action)
    {
        expected = [];
        action();
        List<string> written = expected;
        expected = null;
        if (!written.Exists(error => error.Contains(text, StringComparison.Ordinal)))
        {
            throw new XunitException(
                $"Expected an error with:\n  {text}\nWritten: {(written.Count == 0 ? "nothing" : string.Join('\n', written))}");
        }
    }

    public void Dispose()
    {
        // A save may still be on its way to the disk.
        if (Scene.Find<gameManager>() is { } manager)
        {
            manager.Enabled = false;
        }

        folder.Dispose();
    }

    /// <summary>
    /// Saves as a player does in his menu, or as a checkpoint does, and goes on with that. Its first frames have passed then.
    /// </summary>
    public void SaveAndLoad(bool atCheckpoint = false, int frames = 2)
    {
        string player = Scene.Find<playerCharactersManager>()?.currentPlayeraInfoActive?.Name ?? "Player 1";
        saveGameSystem menu = Get<saveGameSystem>($"Game/Players/{player}");
        if (atCheckpoint)
        {
            menu.saveGameCheckpoint(null, 1, 1, overwriteThisCheckpoint: true);
            menu.reloadLastCheckpoint();
        }
        else
        {
            menu.openSaveGameMenu();
            menu.saveCurrentGame(0, false, false, -1, -1);
            menu.continueGame();
        }

        Frames(frames);
    }

    private void LetSave(string level)
    {
        var levels = (List<string>)Scene.Project.Levels;
        if (!levels.Contains(level))
        {
            levels.Add(level);
        }
    }

    /// <summary>Objects of the same name come first, wherever they are.</summary>
    private IEnumerable<string> PathsNear(string path)
    {
        string name = path[(path.LastIndexOf('/') + 1)..];
        List<string> paths = [.. Scene.Roots.SelectMany(
            static root => ReferenceFinder.PathsBelow(root).Select(below => $"{root.Name}/{below}").Prepend(root.Name))];
        return Nearest.Names(path, paths.Where(other => other == name || other.EndsWith($"/{name}", StringComparison.Ordinal)), 5)
            .Concat(Nearest.Names(path, paths, 5)).Distinct().Take(8);
    }

    private void Judge(LogEntry entry)
    {
        if (entry.IsError && expected == null)
        {
            throw new XunitException($"The game reported an error:\n{entry}");
        }

        if (entry.IsError)
        {
            expected!.Add(entry.Text);
        }
    }
}
