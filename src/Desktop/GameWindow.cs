using System.Diagnostics;
using System.Numerics;
using Raylib_cs;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Desktop;

/// <summary>The native window and its loop: measures real time, lets the scene live through a frame, and shows it.</summary>
internal sealed class GameWindow(StartOptions options)
{
    private const int UsualWidth = 1280;
    private const int UsualHeight = 720;
    private const int SmallestWidth = 480;
    private const int SmallestHeight = 270;
    private const int UsualRate = 60;

    /// <summary>Meanwhile a level that has begun still reads pictures and sounds.</summary>
    private const double SecondsOfLoading = 0.2;

    /// <summary>Seconds of a frame from which on a button may have been pressed and let go within it.</summary>
    private const double AsLongAsATap = 0.03;

    /// <summary>What a window's frame and the desktop's bars take of a screen, at most.</summary>
    private const float FrameShare = 0.08f;

    private readonly Scene scene = new(new SceneOptions
    {
        ContentFolder = options.Content,
        SurvivesFailures = true,
        Seed = Random.Shared.Next(),
        IsTouchPlatform = options.Touch,
    });
    private readonly Statistics statistics = new(options.Statistics);
    private bool hasVerticalSync = true;
    private long monitorAsked;
    private int refreshRate;
    private double lastFrame;
    private double lastMoment;
    private bool hasLeftovers = true;
    private bool areWaysSought;
    private bool isClosed;
    private bool fillsDisplay;

    /// <summary>Runs until the window closes or the game ends. Returns the program's exit code.</summary>
    public int Run()
    {
        foreach (LogEntry early in scene.Log.Entries)
        {
            Show(early);
        }

        scene.Log.Written += Show;
        if (options.Level is { } wanted && ContentFiles.Find(scene.Options.ContentFolder, "levels", wanted) == null)
        {
            // Tells which one was meant.
            scene.LoadLevel(wanted);
            return 2;
        }

        using var display = new Display();
        HumanClips.ReadAhead(scene);

        // The level is built while the window opens and makes its shaders. Both look for pictures, so those of the window are found first.
        Engine.Texture? icon = Engine.Texture.Find(scene, "icon"),
            clouds = Engine.Texture.Find(scene, "clouds"), dot = Engine.Texture.Find(scene, "soft-dot");
        Task building = Task.Run(LoadFirstLevel);
        if (!TryOpen(display, icon))
        {
            return 1;
        }

        using var painter = new ScenePainter(scene, clouds, dot, statistics);
        building.GetAwaiter().GetResult();
        using var sounds = new SoundPlayer(scene);
        var devices = new DeviceReader(scene);
        scene.Draw = () =>
        {
            if (!Raylib.IsWindowMinimized())
            {
                painter.Show();
                if (lastFrame > AsLongAsATap)
                {
                    // A gamepad only tells what it holds right now, so a slow machine asks twice in a frame.
                    Raylib.PollInputEvents();
                    Listen(devices);
                }

                painter.Draw();
            }
        };
        scene.Rendering.TakePicture = painter.TakePicture;
        using ContentWatch? watch = options.Level is { } level ? new ContentWatch(scene, level) : null;
        int code = Loop(painter, devices, sounds, watch, options.Ways ? (new NavigationView(scene), new patrolView(scene)) : null);
        scene.Draw = null;
        scene.Rendering.TakePicture = null;
        return code;
    }

    private static void Show(LogEntry entry)
    {
        if (!entry.IsDetail)
        {
            (entry.IsError ? Console.Error : Console.Out).WriteLine(entry);
        }
    }

    private bool TryOpen(Display display, Engine.Texture? icon)
    {
        if (display.Missing is { } missing)
        {
            Console.Error.WriteLine(missing);
            return false;
        }

        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);

        // The library would stop the whole program while the window is minimised, and the game would never hear that its player left.
        Raylib.SetConfigFlags(ConfigFlags.ResizableWindow | ConfigFlags.VSyncHint | ConfigFlags.AlwaysRunWindow);
        (int width, int height) = options.Size ?? (UsualWidth, UsualHeight);
        Raylib.InitWindow(width, height, scene.Project.Name);
        if (!Raylib.IsWindowReady())
        {
            Console.Error.WriteLine("No window could be opened: the graphics driver must offer OpenGL 3.3.");
            return false;
        }

        Display.TellWhenLost();
        SetIcon(icon);
        Raylib.SetWindowMinSize(SmallestWidth, SmallestHeight);
        if (options.Size == null)
        {
            FitScreen();
        }

        return true;
    }

    /// <summary>On a small screen the lower end of the usual window would be out of sight.</summary>
    private static void FitScreen()
    {
        int monitor = Raylib.GetCurrentMonitor(), widest = Raylib.GetMonitorWidth(monitor), highest = Raylib.GetMonitorHeight(monitor);
        const float Room = 1f - FrameShare;
        if (widest <= 0 || highest <= 0 || (UsualWidth <= widest * Room && UsualHeight <= highest * Room))
        {
            return;
        }

        int width = Math.Min(UsualWidth, widest), height = Math.Min(UsualHeight, highest);
        if (width < UsualWidth || height < UsualHeight)
        {
            Vector2 corner = Raylib.GetMonitorPosition(monitor);
            Raylib.SetWindowSize(width, height);
            Raylib.SetWindowPosition((int)corner.X + ((widest - width) / 2), (int)corner.Y + ((highest - height) / 2));
        }

        // A desktop knows how much its bars leave; where there is none, nothing happens.
        Raylib.MaximizeWindow();
    }

    private static unsafe void SetIcon(Engine.Texture? icon)
    {
        if (icon?.Picture is { HasAlpha: true } picture)
        {
            fixed (byte* pixels = picture.Pixels)
            {
                Raylib.SetWindowIcon(new Raylib_cs.Image
                {
                    Data = pixels,
                    Width = picture.Width,
                    Height = picture.Height,
                    Mipmaps = 1,
                    Format = PixelFormat.UncompressedR8G8B8A8,
                });
            }
        }
    }

    private void LoadFirstLevel()
    {
        if (options.Level is { } level)
        {
            scene.LoadLevel(level);
            if (options.Picture == null)
            {
                RoomHint.Show(scene, level);
            }
        }
        else
        {
            scene.LoadLevel(0);
        }

        if (scene.ActiveLevel == null)
        {
            StartProblem.Show(scene);
        }
    }

    private int Loop(
        ScenePainter painter, DeviceReader devices, SoundPlayer sounds, ContentWatch? watch,
        (NavigationView Ground, patrolView Rounds)? ways)
    {
        var quality = new QualityKeeper(OpenGl.HasCard);
        long shown = Stopwatch.GetTimestamp(), last = shown;
        while (!isClosed && !scene.IsQuitRequested)
        {
            long now = Stopwatch.GetTimestamp();
            double passed = Stopwatch.GetElapsedTime(last, now).TotalSeconds;
            last = now;
            lastFrame = passed;
            MeasureScreen();
            Listen(devices);
            scene.Frame(passed);
            FillDisplay();
            sounds.Update();
            watch?.Update();
            ways?.Ground.Update();
            ways?.Rounds.Update();

            // Levels begin in the dark. It stays while time stands still, so nobody waits for its end then.
            if (scene.Time.Scale > 0f && scene.Find<menuPause>() is { fadeScreenActive: true })
            {
                shown = Stopwatch.GetTimestamp();
            }

            if (options.Picture is { } file && Stopwatch.GetElapsedTime(shown).TotalSeconds >= options.After)
            {
                return SavePicture(painter, file);
            }

            // Who is late doesn't wait for the painting: the next moment is worked out meanwhile, and the picture shown before the next is
            // drawn.
            if (!quality.IsLate)
            {
                painter.Show();
            }

            quality.EndFrame(Stopwatch.GetElapsedTime(now).TotalSeconds);
            (painter.Quality, painter.Size) = (quality.Quality, quality.Size);
            ClearUp();
            Pace(now);
            Raylib.PollInputEvents();
            statistics.EndFrame(passed);
        }

        return 0;
    }

    /// <summary>
    /// Half of the memory is left over from loading a level and from finding its ways, and would stay for as long as one plays. It takes a
    /// moment to give that back, which nobody sees behind the dark picture that levels begin with, or when the game stands still.
    /// </summary>
    private void ClearUp()
    {
        // A new level begins at 0. Its ways are often found when somebody plays already.
        bool areWaysSoughtNow = scene.Navigation.IsMaking;
        hasLeftovers |= scene.Time.Now < lastMoment || (areWaysSought && !areWaysSoughtNow);
        (lastMoment, areWaysSought) = (scene.Time.Now, areWaysSoughtNow);
        if (hasLeftovers && lastMoment > SecondsOfLoading
            && (scene.Time.Scale <= 0f || scene.Find<menuPause>() is not { fadeScreenActive: false }))
        {
            hasLeftovers = false;
            GC.Collect(GC.MaxGeneration, GCCollectionMode.Aggressive, blocking: true, compacting: true);
        }
    }

    /// <summary>After each time that the library looked: it tells what happened since the time before, and forgets it.</summary>
    private void Listen(DeviceReader devices)
    {
        isClosed |= Raylib.WindowShouldClose();
        devices.Read();
    }

    private void FillDisplay()
    {
        Engine.Screen screen = scene.Screen;
        screen.FillsDisplay ^= scene.Input.WentDown(KeyCode.F11);
        if (screen.FillsDisplay != fillsDisplay && options.Picture == null)
        {
            fillsDisplay = screen.FillsDisplay;
            Raylib.ToggleBorderlessWindowed();
        }
    }

    private void MeasureScreen()
    {
        // A minimised window can have no size at all; the game goes on with the last one.
        if (!Raylib.IsWindowMinimized() && Raylib.GetRenderWidth() > 0 && Raylib.GetRenderHeight() > 0)
        {
            scene.Screen.Width = Raylib.GetRenderWidth();
            scene.Screen.Height = Raylib.GetRenderHeight();
        }

        // Each question about monitors waits for the display's answer.
        if (Stopwatch.GetElapsedTime(monitorAsked).TotalSeconds > 1.0)
        {
            monitorAsked = Stopwatch.GetTimestamp();
            int monitor = Raylib.GetCurrentMonitor();
            scene.Screen.DisplaySize = new(Raylib.GetMonitorWidth(monitor), Raylib.GetMonitorHeight(monitor));
            refreshRate = Raylib.GetMonitorRefreshRate(monitor);
        }
    }

    /// <summary>
    /// Waits until the next frame is due. A display that ignores vertical synchronisation, as virtual ones do, would else
    /// keep the machine busy with frames that nobody sees.
    /// </summary>
    private void Pace(long frameStart)
    {
        if (scene.Time.VerticalSync != hasVerticalSync)
        {
            hasVerticalSync = scene.Time.VerticalSync;
            if (hasVerticalSync)
            {
                Raylib.SetWindowState(ConfigFlags.VSyncHint);
            }
            else
            {
                Raylib.ClearWindowState(ConfigFlags.VSyncHint);
            }
        }

        double length = Raylib.IsWindowMinimized() ? 0.1 : FrameLength(scene.Time, refreshRate, OpenGl.HasCard);
        double left = length - Stopwatch.GetElapsedTime(frameStart).TotalSeconds;
        if (left > 0.0)
        {
            Raylib.WaitTime(left);
        }
    }

    /// <summary>
    /// The least seconds of a frame. The display sets the pace, unless the level asks for another; this only holds back where it doesn't
    /// wait for the display, or where the processor paints, which has better things to do than more than 60 pictures a second.
    /// </summary>
    /// <param name="refreshRate">As displays tell it, without its fraction: 59 is 59.94. 0 if nobody knows.</param>
    internal static double FrameLength(SceneTime time, int refreshRate, bool hasCard)
    {
        int wanted = time.TargetFrameRate, shown = refreshRate > 0 ? refreshRate + 1 : UsualRate;
        shown = hasCard ? shown : Math.Min(shown, UsualRate);
        return 1.0 / (wanted > 0 && (wanted < shown || !time.VerticalSync) ? wanted : shown);
    }

    private static int SavePicture(ScenePainter painter, string file)
    {
        try
        {
            File.WriteAllBytes(file, painter.ReadScreen().ToPng());
            return 0;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            Console.Error.WriteLine($"The picture could not be saved: {e.Message}");
            return 1;
        }
    }
}
