using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>
/// Fifty characters before a camera: their feet find the ground and their heads things to look at. Each may take 0.05 ms more than one that
/// only moves as its clips do.
/// </summary>
internal sealed class SeenBodies : Measurement
{
    private const int Count = 50;
    private const double SecondsEach = 0.05e-3;

    private readonly Scene adapting = Fill(adapts: true);
    private readonly Scene plain = Fill(adapts: false);

    public override double Limit => 1;

    public override void RunEngine() => adapting.Frame(1 / 60.0);

    public override void RunPlain()
    {
        plain.Frame(1 / 60.0);
        Yardstick.Run(Count * SecondsEach);
    }

    private static Scene Fill(bool adapts)
    {
        var scene = new Scene();
        scene.Create("Ground", new Vector3(0f, -0.5f, 0f)).Add<BoxCollider>(box => box.Size = new Vector3(80f, 1f, 80f));
        scene.Create("Camera", new Vector3(0f, 3f, -20f)).Add<Camera>();
        SceneObject template = scene.Templates.Find("character")!;
        for (int i = 0; i < Count; i++)
        {
            SceneObject made = scene.Copy(template, new Vector3(((i % 10) * 2f) - 10f, 0f, (i / 10) * 2f), Quaternion.Identity);
            made.Get<playerController>()!.usedByAI = true;
            made.Get<IKFootSystem>()!.Enabled = adapts;
            made.Get<headTrack>()!.Enabled = adapts;
            made.Get<IKSystem>()!.Enabled = adapts;
        }

        return scene;
    }
}
