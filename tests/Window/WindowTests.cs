/*
 * Runs the desktop program as a process of its own and judges it from outside: by the pixels on a
 * virtual display, its exit code and what it prints. Start launches it with a display name and a
 * data folder; WaitFor takes pictures until a condition holds, and the tests send keys, clicks or
 * a request to close in between. Where a place on the screen matters, the same level is also
 * loaded without a window, at the same size, to compute it.
 */
using System.Diagnostics;
using Tarnwick.Engine;

namespace Tarnwick.Tests.Window;

/// <summary>Starts the real game in a real window, as a person would.</summary>
public sealed class WindowTests
{
    private const int Width = 960;
    private const int Height = 540;

    [DisplayFact]
    public void ShowsTheRoomFollowsTheKeysAndClosesCleanly()
    {
        Assert.Null(VirtualDisplay.FindMissing());
        // Disposal runs backwards from the process to the folder to the display, so the display
        // outlives the game that draws on it.
        using var display = new VirtualDisplay(Width, Height);
        using var folder = new TemporaryFolder();
        using Process game = Start(display.Name, folder.Path, "--level", "light");
        try
        {
            // The same room without a window tells where each thing must be seen.
            using TestGame room = TestGame.Load("light");
            // The size must equal that of the real window, or ToScreen gives other pixels than the
            // picture has.
            room.Scene.Screen.Width = Width;
            room.Scene.Screen.Height = Height;
            room.Run(0.1);
            (string Name, Func<Vector3, bool> Looks)[] things =
            [
                ("Capsule", static colour => colour is { X: > 0.7f, Y: > 0.5f, Z: < 0.35f }),
                ("Pipe", static colour => colour is { X: < 0.35f, Y: > 0.3f, Z: > 0.3f }),
                ("Roof", static colour => colour is { X: > 0.7f, Y: < 0.6f, Z: < 0.35f }),
            ];
            Picture first = WaitFor(display, game, picture => Array.TrueForAll(
                things, thing => thing.Looks(ColourAt(picture, room.Get<Camera>("Camera").ToScreen(room[thing.Name].Transform.Position)))));
            // This is pixel 48 from the left and 513 from the bottom, near the upper left corner.
            Vector3 sky = ColourAt(first, new Vector3(Width * 0.05f, Height * 0.95f, 0f));
            Assert.True(sky.Z > sky.X && sky.Z > 0.6f, $"The sky is {sky}.");

            display.SetKey("w", isDown: true);
            // Counted in the picture from before the key went down, this is the measure for the
            // later waits.
            int before = CountYellow(first);
            WaitFor(display, game, picture => CountYellow(picture) > before * 1.5f);

            display.SetKey("w", isDown: false);

            // The key goes up while another program has the keyboard: nobody walks on until he comes back.
            display.SetKey("s", isDown: true);
            // The bound lies below the 1.5 reached above, so the picture that ended that wait
            // can't end this one too.
            WaitFor(display, game, picture => CountYellow(picture) < before * 1.4f);
            display.TakeFocus();
            int last = 0;
            // Standing still means that two pictures in a row differ by less than 1 percent. The
            // first round can't pass, as last begins at 0: with 1000 yellow pixels the difference
            // is 1000, not below 10. The floor of a tenth keeps a view without yellow from
            // counting as rest.
            WaitFor(display, game, picture =>
            {
                // With the 200 milliseconds in WaitFor, at least half a second lies between two
                // pictures, enough for a walk to show.
                Thread.Sleep(300);
                (int earlier, last) = (last, CountYellow(picture));
                return last > before * 0.1f && MathF.Abs(last - earlier) < last * 0.01f;
            });
            // The key is released only after the standstill, so it is the lost focus that must
            // have ended the walk.
            display.SetKey("s", isDown: false);

            display.CloseWindow();
            Assert.True(game.WaitForExit(20_000), "The window does not close.");
            Assert.Equal(0, game.ExitCode);
        }
        finally
        {
            // A failed assertion also leads here, and disposing a Process does not end the program
            // it started.
            if (!game.HasExited)
            {
                game.Kill();
            }
        }
    }

    /// <summary>Trackpads and slow machines: the button is up again before the game looks.</summary>
    [DisplayFact]
    public void AClickShorterThanAFrameCounts()
    {
        Assert.Null(VirtualDisplay.FindMissing());
        using var display = new VirtualDisplay(Width, Height);
        using var folder = new TemporaryFolder();
        using Process game = Start(display.Name, folder.Path, "--level", "interface");
        try
        {
            using TestGame room = TestGame.Load("interface");
            room.Scene.Screen.Width = Width;
            room.Scene.Screen.Height = Height;
            room.Run(0.1);
            Vector3 play = room["Canvas/Buttons/Play"].Transform.Position;
            // These places count from the lower left but Click from the upper left: a y of 200 is
            // clicked at 540 - 200 = 340.
            Vector3 ask = room["Canvas/Buttons/Ask"].Transform.Position;
            bool IsOrange(Picture picture) => ColourAt(picture, play + new Vector3(-100f, 0f, 0f)) is { X: > 0.8f, Z: < 0.4f };
            // Seeing the orange first proves that the button is drawn; otherwise the wait after
            // the click could pass on a window that is still empty.
            WaitFor(display, game, IsOrange);

            // The question that opens dims everything behind it.
            display.Click((int)ask.X, Height - (int)ask.Y);
            WaitFor(display, game, picture => !IsOrange(picture));
        }
        finally
        {
            if (!game.HasExited)
            {
                game.Kill();
            }
        }
    }

    [DisplayFact]
    public void SaysInOneSentenceThatNoDisplayAnswers()
    {
        using var folder = new TemporaryFolder();
        using Process game = Start(":4711", folder.Path);
        // Reading comes before waiting: a program that fills the pipe would block, and WaitForExit
        // would then never return.
        string told = game.StandardError.ReadToEnd();
        game.WaitForExit();

        Assert.Equal(1, game.ExitCode);
        Assert.Equal("The game needs a display, but none answers at DISPLAY=:4711.", told.Trim());
    }

    [Fact]
    public void OpensNoWindowForALevelThatIsNotThere()
    {
        using var folder = new TemporaryFolder();
        using Process game = Start(":4711", folder.Path, "--level", "stolen-ligth");
        string told = game.StandardError.ReadToEnd();
        game.WaitForExit();

        // The display does not answer here either, which would give 1; a 2 shows that the level is
        // looked for first.
        Assert.Equal(2, game.ExitCode);
        Assert.Contains("did you mean `stolen-light`?", told);
    }

    /// <summary>Authors who check their own game must not hear that Tarnwick is fine.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ChecksTheGameThatWasNamed(bool isNamedFirst)
    {
        using var folder = new TemporaryFolder();
        string content = Path.Combine(folder.Path, "mine");
        Directory.CreateDirectory(Path.Combine(content, "levels"));
        // The folder holds no such template, so only a check of this very folder can name
        // isle.json in its complaint.
        File.WriteAllText(Path.Combine(content, "levels", "isle.json"), """{ "objects": [{ "template": "lighthouse" }] }""");
        string[] named = ["--content", content], asked = ["--check"];
        using Process game = Start(":4711", folder.Path, isNamedFirst ? [.. named, .. asked] : [.. asked, .. named]);
        string told = game.StandardOutput.ReadToEnd();
        game.WaitForExit();

        Assert.Equal(1, game.ExitCode);
        Assert.Contains("isle.json:1", told);
        Assert.True(File.Exists(Path.Combine(content, "level.schema.json")));
    }

    /// <summary>
    /// The size comes from the same constants as the display, so the pixels of both agree. The two
    /// variables are added to the inherited environment, and both streams are redirected for the
    /// tests to read.
    /// </summary>
    private static Process Start(string display, string dataFolder, params string[] arguments) => Process.Start(
        new ProcessStartInfo(
            "dotnet", [Path.Combine(AppContext.BaseDirectory, "Tarnwick.Desktop.dll"), "--size", $"{Width}x{Height}", .. arguments])
        {
            Environment = { ["DISPLAY"] = display, [GameFolder.PathVariable] = dataFolder },
            RedirectStandardError = true,
            RedirectStandardOutput = true,
        })!;

    /// <summary>A busy machine may take long; a broken game never gets there.</summary>
    private static Picture WaitFor(VirtualDisplay display, Process game, Func<Picture, bool> condition)
    {
        var watch = Stopwatch.StartNew();
        while (true)
        {
            // Asked before each picture, so that a crash fails the test at once and not after 90
            // seconds.
            Assert.False(game.HasExited, "The game ended early.");
            Picture picture = display.TakePicture();
            if (condition(picture))
            {
                return picture;
            }

            // The time is looked at after the condition, so even the slowest machine gets one
            // picture judged.
            if (watch.Elapsed.TotalSeconds > 90)
            {
                string file = Path.Combine(Path.GetTempPath(), "tarnwick-window.png");
                File.WriteAllBytes(file, picture.ToPng());
                Assert.Fail($"The window does not show what it should; its picture is in {file}.");
            }

            Thread.Sleep(200);
        }
    }

    /// <param name="place">In pixels from the lower left.</param>
    private static Vector3 ColourAt(Picture picture, Vector3 place) => picture.ColourAt((int)place.X, (int)place.Y);

    private static int CountYellow(Picture picture)
    {
        int count = 0;
        for (int i = 0; i < picture.Pixels.Length; i += 3)
        {
            // The bytes are red, green and blue: 220, 180, 40 counts, but 220, 240, 40 is too
            // green.
            count += picture.Pixels[i] > 200 && picture.Pixels[i + 1] is > 140 and < 235 && picture.Pixels[i + 2] < 60 ? 1 : 0;
        }

        return count;
    }
}
