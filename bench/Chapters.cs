using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>
/// A frame of all six chapters, one after the other: their players stand at the beginning, with cameras, keys and all that their screens
/// tell. It may take 6 ms.
/// </summary>
internal sealed class Chapters : Allowance
{
    private readonly List<Scene> chapters = Begin();

    /// <summary>Guards on their rounds leave prints and speak.</summary>
    public override bool MayAllocate => true;

    protected override double Seconds => 6e-3;

    /// <summary>All six, two seconds after their beginning.</summary>
    public static List<Scene> Begin()
    {
        List<Scene> chapters = [];
        foreach (string name in new[] { "training-ground", "stolen-light", "long-road", "the-lake", "old-station", "homeward" })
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

        return chapters;
    }

    public override void RunEngine()
    {
        foreach (Scene scene in chapters)
        {
            scene.MakeCurrent();
            scene.Frame(FrameWithStep);
        }
    }
}
