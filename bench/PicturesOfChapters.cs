using Raylib_cs;
using Tarnwick.Desktop;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>
/// A picture of all six chapters, painted without a graphics card, against plain squares that the same processor paints: whatever a shader, a
/// texture or one more thing in the picture costs shows here.
/// </summary>
internal sealed class PicturesOfChapters : Measurement, IPainted
{
    private readonly List<(Scene Scene, ScenePainter Painter)> chapters = [];
    private readonly PlainSquares squares;

    public PicturesOfChapters()
    {
        Raylib.SetTraceLogLevel(TraceLogLevel.Warning);
        Raylib.InitWindow(1280, 720, "Pictures");
        squares = new PlainSquares();
        foreach (Scene scene in Chapters.Begin())
        {
            var painter = new ScenePainter(
                scene, Engine.Texture.Find(scene, "clouds"), Engine.Texture.Find(scene, "soft-dot"), new Statistics(false))
            {
                Quality = PictureQuality.Fine,
            };
            scene.Rendering.TakePicture = painter.TakePicture;
            chapters.Add((scene, painter));
        }

        // The first ones fill the memory and compile the shaders.
        for (int i = 0; i < 3; i++)
        {
            RunEngine();
            RunPlain();
        }
    }

    public override double Limit => 2.6;

    public override TakenTime Time => TakenTime.OfProcess;

    /// <summary>Only the painting counts here.</summary>
    public override bool MayAllocate => true;

    public override void RunEngine()
    {
        foreach ((Scene scene, ScenePainter painter) in chapters)
        {
            scene.MakeCurrent();
            painter.Draw();
            painter.Show();
            OpenGl.Settle();
        }
    }

    public override void RunPlain() => squares.Draw();
}
