using System.Globalization;
using System.Numerics;
using Raylib_cs;
using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.StepPlayer;

/// <summary>The real game with its real painter. It stands still until somebody lets time pass.</summary>
internal sealed class StillGame : IDisposable
{
    private const double FrameSeconds = 1.0 / 60.0;
    private const int UsualWidth = 1280;
    private const int UsualHeight = 720;

    /// <summary>Minimaps and mirrors take turns, so that a picture needs a few frames before it shows them as they are.</summary>
    private const int FramesToPaint = 4;
    private const int PointerHeight = 21;

    private const float Quietest = 0.05f;

    private readonly Scene scene;
    private readonly ScenePainter painter;
    private readonly List<string> news = [];
    private readonly HashSet<long> heard = [];
    private readonly ContentWatch? watch;
    private bool wasLocked;

    public StillGame(StartOptions options)
    {
        scene = new Scene(new SceneOptions
        {
            ContentFolder = options.Content,
            SurvivesFailures = true,
            Seed = Random.Shared.Next(),
            IsTouchPlatform = options.Touch,
            IsDeterministic = true,
        });
        HasMouseInHand = !options.Touch;
        scene.Log.Written += entry => news.Add(entry.ToString());
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        (int width, int height) = options.Size ?? (UsualWidth, UsualHeight);
        Raylib.InitWindow(width, height, "Tarnwick, step by step");
        scene.Screen.Width = width;
        scene.Screen.Height = height;
        scene.Screen.DisplaySize = new Vector2(width, height);
        painter = new ScenePainter(scene, Engine.Texture.Find(scene, "clouds"), Engine.Texture.Find(scene, "soft-dot"), new Statistics(false))
        {
            Quality = PictureQuality.Fine,
        };
        scene.Rendering.TakePicture = painter.TakePicture;
        if (options.Level is { } level)
        {
            scene.LoadLevel(level);
            watch = new ContentWatch(scene, level);
        }
        else
        {
            scene.LoadLevel(0);
        }

        Pass(0.5);
    }

    public bool IsOver => scene.IsQuitRequested;

    public InputState Input => scene.Input;

    /// <summary>A finger on the screen hides the pointer, as on every touch screen.</summary>
    public bool HasMouseInHand { get; set; }

    /// <summary>From the top left, as one reads it off a picture, to the game's own from the bottom left.</summary>
    public Vector2 Pixel(float x, float y) => new(x, scene.Screen.Height - y);

    /// <param name="each">Called before each frame, with the part of the time that has passed.</param>
    public void Pass(double seconds, Action<double>? each = null)
    {
        int frames = Math.Max(1, (int)Math.Round(seconds / FrameSeconds));
        for (int i = 0; i < frames && !IsOver; i++)
        {
            each?.Invoke((i + 1.0) / frames);
            FollowCursor();
            watch?.Update();
            scene.Frame(FrameSeconds);
            Hear();
        }
    }

    /// <summary>A few frames pass, and the last one is kept as a PNG.</summary>
    public void TakePicture(string file)
    {
        scene.Draw = painter.Draw;
        Pass(FramesToPaint * FrameSeconds);
        scene.Draw = null;
        Picture picture = painter.ReadScreen();
        DrawPointer(picture);
        File.WriteAllBytes(file, picture.ToPng());
        painter.Show();
    }

    /// <summary>The time, and what was logged and heard since the last report.</summary>
    public string Report()
    {
        string level = scene.ActiveLevel ?? "no level";
        string report = string.Create(CultureInfo.InvariantCulture, $"{level}, {scene.Time.Now:0.0} s");
        foreach (IGrouping<string, string> line in news.GroupBy(static line => line))
        {
            report += $"\n  {line.Key}{(line.Count() > 1 ? $" ×{line.Count()}" : "")}";
        }

        news.Clear();
        return report;
    }

    public void Dispose()
    {
        scene.Rendering.TakePicture = null;
        watch?.Dispose();
        painter.Dispose();
        Raylib.CloseWindow();
    }

    /// <summary>The desktop draws it over the game: without it nobody sees where a gamepad has led it.</summary>
    private void DrawPointer(Picture picture)
    {
        if (!HasMouseInHand || !scene.Interface.ShowsPointer)
        {
            return;
        }

        int left = (int)Input.MousePosition.X, top = picture.Height - (int)Input.MousePosition.Y;
        for (int y = 0; y < PointerHeight; y++)
        {
            // An arrow: its left side upright, its right side slanted, with a dark rim.
            int width = y < PointerHeight * 2 / 3 ? y : (PointerHeight - y) * 2;
            for (int x = 0; x <= width; x++)
            {
                if (left + x >= 0 && left + x < picture.Width && top + y >= 0 && top + y < picture.Height)
                {
                    bool isRim = x == 0 || x >= width - 1 || y == PointerHeight - 1;
                    picture.Pixels.AsSpan((((top + y) * picture.Width) + left + x) * 3, 3).Fill(isRim ? (byte)0 : (byte)255);
                }
            }
        }
    }

    /// <summary>As the window does it: a pointer that was held turns up in the middle, or where the game wants it.</summary>
    private void FollowCursor()
    {
        bool isLocked = Input.Cursor.Lock == CursorLock.Locked;
        if (!isLocked && (Input.Cursor.TakeJump() ?? (wasLocked ? scene.Screen.Size * 0.5f : null)) is { } place)
        {
            Input.PlaceMouse(place);
        }

        wasLocked = isLocked;
    }

    private void Hear()
    {
        foreach (AudioVoice voice in scene.Audio.Voices)
        {
            if (voice.Volume > Quietest && heard.Add(voice.Number))
            {
                news.Add(string.Create(CultureInfo.InvariantCulture, $"heard {voice.Clip.Name} ({voice.Volume:0.0})"));
            }
        }
    }
}
