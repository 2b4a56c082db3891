using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>From the start in the south round the tarn to the beacon in the north, in 0.2 ms.</summary>
internal sealed class WayAcrossTrainingGround : Allowance
{
    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });
    private readonly NavigationPath path = new();

    public WayAcrossTrainingGround()
    {
        scene.LoadLevel("training-ground");
        scene.Frame(1 / 60.0);
        RunEngine();
        if (path.Status != PathStatus.Complete)
        {
            throw new InvalidOperationException("There is no way to the beacon any more.");
        }
    }

    protected override double Seconds => 2e-4;

    public override void RunEngine() => scene.Navigation.FindPath(new Vector3(0f, 1.5f, -38f), new Vector3(14f, 9f, 31f), path);
}
