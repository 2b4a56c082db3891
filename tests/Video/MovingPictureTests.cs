/*
 * Checks how films play, how screens share a camera, and how film files are read. The playing
 * tests load the "moving-pictures" scene and compare clocks, pixels and picture counts after a
 * stretch of game time. The reading tests mostly take the bytes of daybreak.avi, change them,
 * write them to a temporary folder and open the result. Each test owns its game and folder, which
 * are disposed of when it ends.
 */
using Tarnwick.Engine;

namespace Tarnwick.Tests;

/// <summary>Films, and screens that show what a camera sees.</summary>
public sealed class MovingPictureTests
{
    [Fact]
    public void TheFilmKeepsStepWithItsSoundAndBeginsAnew()
    {
        using TestGame game = TestGame.Load("moving-pictures");
        VideoPlayer film = game.Get<VideoPlayer>("Film/Picture");
        AudioSource sound = game.Get<AudioSource>("Film/Picture");
        int rounds = 0;
        film.Ended.Add(() => rounds++);
        game.Run(2);
        Picture early = Assert.IsType<Picture>(game.Get<RawImage>("Film/Picture").Texture?.Picture);
        Assert.Equal((320, 180), (early.Width, early.Height));
        Assert.Equal(2f, film.PlayTime, 0.1f);
        Assert.Equal(sound.PlayTime, film.PlayTime, 0.03f);

        // What the film itself shows: a dot lights up each second.
        Assert.Equal([true, true, false, false], Dots(early));
        film.Pause();
        // The clock must still stand near 2 after this paused second.
        game.Run(1);
        Assert.Equal(2f, film.PlayTime, 0.1f);
        film.Play();
        // Jumping ahead must take the sound along, and the picture must follow within three
        // frames.
        film.PlayTime = 3.5f;
        game.Frames(3);
        Assert.Equal([true, true, true, true], Dots(game.Get<RawImage>("Film/Picture").Texture!.Picture!));
        Assert.Equal(film.PlayTime, sound.PlayTime, 0.03f);

        // From about 3.5 another 3.5 seconds lead to 7, past the end once, so the film must be
        // running again near its beginning.
        game.Run(3.5);
        Assert.Equal(1, rounds);
        Assert.True(film.IsPlaying && film.PlayTime < 1.5f);
    }

    /// <summary>A trigger that began it before the game was saved tells so once more.</summary>
    [Fact]
    public void AFilmThatWasSeenDoesNotBeginAgainInALoadedGame()
    {
        using TestGame game = TestGame.Load("moving-pictures");
        VideoPlayer film = game.Get<VideoPlayer>("Film/Picture");
        film.Stop();
        film.Loops = false;
        // One entry per end, holding whether the game was replaying: a single true proves both
        // that it ended once and that this happened during the replay.
        List<bool> ends = [];
        film.Ended.Add(() => ends.Add(game.Scene.IsReplay));
        game.Scene.Replay(film.Play);
        game.Run(0.5);
        Assert.Equal([true], ends);
        Assert.Equal((false, film.Video!.Length), (film.IsPlaying, film.PlayTime));
    }

    [Fact]
    public void ScreensShareOneCameraAndCostNothingUnseen()
    {
        using TestGame game = TestGame.Load("moving-pictures");
        Camera watcher = game.Get<Camera>("Watcher"), eyes = game.Scene.Rendering.MainCamera!;
        Texture left = game.Get<Renderer>("Left").Material.Texture!;
        Assert.Same(left, game.Get<Renderer>("Right").Material.Texture);

        // The window asks before it draws.
        int Draw(double seconds)
        {
            // Only the difference counts, as the camera keeps its total over all calls.
            int before = watcher.PictureCount;
            for (int i = 0; i < seconds * 50; i++)
            {
                game.Frames(1);
                watcher.TakePictureTurn();
            }

            return watcher.PictureCount - before;
        }

        // Two seconds are 100 turns, so 20 to 25 pictures mean that about every fourth or fifth
        // turn draws one.
        Assert.InRange(Draw(2), 20, 25);
        game["Left"].SetActive(false);
        Assert.InRange(Draw(2), 9, 11);
        // Freed from its parent, the eye stays where it is put, turned half round.
        eyes.Transform.Parent = null;
        eyes.Transform.SetPose(new Vector3(0f, 2f, -4f), Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI));
        // This result is dropped, so a picture taken just after the turn does not spoil the count
        // of zero.
        Draw(0.1);
        Assert.Equal(0, Draw(1));

        // Monitors can be shot to pieces.
        game["Left"].DestroyNow();
        game["Right"].DestroyNow();
        Assert.False(watcher.TakePictureTurn());
    }

    [Theory]
    [InlineData("H264", "only Motion JPEG")]
    [InlineData("", "is no AVI file")]
    public void AnotherKindOfFilmSaysWhatIsWrong(string codec, string expected)
    {
        using TestGame game = TestGame.Load("empty");
        using var folder = new TemporaryFolder();
        byte[] film = File.ReadAllBytes(Path.Combine(game.Scene.Options.ContentFolder, "videos", "daybreak.avi"));
        if (codec.Length > 0)
        {
            int header = film.AsSpan().IndexOf("vidsMJPG"u8);
            // Four letters replace four behind "vids", so no size in the file changes.
            System.Text.Encoding.ASCII.GetBytes(codec).CopyTo(film, header + 4);
        }
        else
        {
            // Five bytes end before the twelve of a RIFF header are complete.
            film = film[..5];
        }

        string path = Path.Combine(folder.Path, "film.avi");
        File.WriteAllBytes(path, film);
        game.ExpectError(expected, () => Assert.Null(VideoClip.Open(game.Scene, "film", path)));
    }

    /// <summary>Reading list after list within each other would use up the stack, which ends the whole program.</summary>
    [Fact]
    public void AFilmOfNothingButListsIsRefused()
    {
        using TestGame game = TestGame.Load("empty");
        using var folder = new TemporaryFolder();
        byte[] film = new byte[12 * 400_000];
        for (int place = 0; place < film.Length; place += 12)
        {
            "LIST"u8.CopyTo(film.AsSpan(place));
            // Each list claims all bytes behind its own eight, and so holds every later one: the
            // first claims 4,799,992, the last just 4 for its type. That nests them 400,000 deep.
            BitConverter.TryWriteBytes(film.AsSpan(place + 4), film.Length - place - 8);
        }

        "RIFF"u8.CopyTo(film);
        "AVI "u8.CopyTo(film.AsSpan(8));
        string path = Path.Combine(folder.Path, "film.avi");
        File.WriteAllBytes(path, film);
        game.ExpectError("has no pictures", () => Assert.Null(VideoClip.Open(game.Scene, "film", path)));
    }

    [Fact]
    public void DamagedFilmsNeverStopTheGame()
    {
        using TestGame game = TestGame.Load("empty");
        using var folder = new TemporaryFolder();
        byte[] film = File.ReadAllBytes(Path.Combine(game.Scene.Options.ContentFolder, "videos", "daybreak.avi"));
        string path = Path.Combine(folder.Path, "film.avi");
        // A fixed seed repeats the same damage in each run, so a failure can be found again.
        var random = new Random(5);
        game.ExpectError("", () =>
        {
            game.Scene.Log.Error("so that a round without mistakes passes too");
            for (int round = 0; round < 60; round++)
            {
                byte[] damaged = film[..random.Next(20, 60_000)];
                for (int i = 0; i < 20; i++)
                {
                    damaged[random.Next(damaged.Length)] = (byte)random.Next(256);
                    // Hits spread over the whole file would seldom touch the headers, so as many
                    // again go into the first 400 bytes.
                    damaged[random.Next(Math.Min(400, damaged.Length))] = (byte)random.Next(256);
                }

                File.WriteAllBytes(path, damaged);
                if (VideoClip.Open(game.Scene, "film", path) is { } clip)
                {
                    // The results don't matter here; the test fails if reading throws.
                    clip.Decode(clip.PictureCount - 1);
                    clip.Sound?.Read!();
                }
            }
        });
    }

    /// <summary>Its length would be endless or below nothing, and whoever plays it would have nowhere to go.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-44100)]
    public void AFilmWhoseSoundHasNoPaceIsSilent(int bytesPerSecond)
    {
        using TestGame game = TestGame.Load("empty");
        using var folder = new TemporaryFolder();
        byte[] film = File.ReadAllBytes(Path.Combine(game.Scene.Options.ContentFolder, "videos", "daybreak.avi"));
        // Eight bytes of name and size are skipped to reach the sound format, whose bytes per
        // second stand at offset 8.
        int sound = film.AsSpan().IndexOf("auds"u8), format = sound + film.AsSpan(sound).IndexOf("strf"u8) + 8;
        BitConverter.TryWriteBytes(film.AsSpan(format + 8), bytesPerSecond);
        string path = Path.Combine(folder.Path, "film.avi");
        File.WriteAllBytes(path, film);
        Assert.Null(VideoClip.Open(game.Scene, "film", path)!.Sound);
    }

    [Fact]
    public void PicturesWithoutTheirTablesAreReadLikeOthers()
    {
        using TestGame game = TestGame.Load("empty");
        byte[] film = File.ReadAllBytes(Path.Combine(game.Scene.Options.ContentFolder, "videos", "daybreak.avi"));
        // The picture begins behind its name and size, and the size is read from the four bytes
        // before it.
        int list = film.AsSpan().IndexOf("movi"u8), start = list + film.AsSpan(list).IndexOf("00dc"u8) + 8;
        byte[] picture = film[start..(start + BitConverter.ToInt32(film, start - 4))];
        int tables = picture.AsSpan().IndexOf([(byte)0xff, (byte)0xc4]);
        // The table segment's length is stored high byte first and counts itself but not the two
        // marker bytes: 01 A2 gives 418, so 420 bytes are left out.
        byte[] bare = [.. picture[..tables], .. picture[(tables + 2 + (picture[tables + 2] << 8) + picture[tables + 3])..]];
        Assert.Equal(JpegFile.Decode(picture)!.Pixels, JpegFile.Decode(bare)!.Pixels);
    }

    /// <summary>Which of the dots at the top of the film are lit.</summary>
    private static bool[] Dots(Picture picture) => [.. Enumerable.Range(0, 4).Select(dot =>
    {
        // Dots are probed in row 17, 17 pixels apart, at three bytes a pixel: in a picture 320
        // wide, dot 1 is read at (5440 + 17 + 17) * 3 = 16422.
        int first = ((17 * picture.Width) + 17 + (dot * 17)) * 3;
        return picture.Pixels[first] > 200;
    })];
}
