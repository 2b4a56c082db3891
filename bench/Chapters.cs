using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>
/// A frame of all six chapters, one after the other: their players stand at the beginning, with cameras, keys and all that their screens
/// tell. It may take 6 ms.
/// </summary>
internal sealed class Chapters : Allowance
{
    private static readonly string[] Names = ["training-ground", "stolen-light", "long-road", "the-lake", "old-station", "homeward"];

    private readonly List<Scene> chapters = [];

    public Chapters()
    {
        foreach (string name in Names)
        {
            var scene = new Scene(new SceneOptions { IsDeterministic = true });
            scene.Screen.Width = 1280;
            scene.Screen.Height = 720;
            scene.LoadLevel(name);
            for (int i = 0; i < 100; i++)
            {
                scene.Frame(FrameWithStep);
            }

            chapters.Add(scene);
        }
    }

    /// <summary>Guards on their rounds leave prints and speak.</summary>
    public override bool MayAllocate => true;

    protected override double Seconds => 6e-3;

    public override void RunEngine()
    {
        foreach (Scene scene in chapters)
        {
            scene.MakeCurrent();
            scene.Frame(FrameWithStep);
        }
    }
}
