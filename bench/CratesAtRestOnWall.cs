using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>Two hundred crates lie on a wall, which is down for them, and sleep there. A step may take 0.05 ms.</summary>
internal sealed class CratesAtRestOnWall : Allowance
{
    private readonly Scene scene = new();

    public CratesAtRestOnWall()
    {
        scene.Create("wall", new Vector3(0.5f, 0f, 0f)).Add<BoxCollider>().Size = new Vector3(1f, 100f, 100f);
        Crates.Spread(scene, new Vector3(9.81f, 0f, 0f));
        for (int i = 0; i < 250; i++)
        {
            RunEngine();
        }
    }

    protected override double Seconds => 0.05e-3;

    public override void RunEngine() => scene.Frame(FrameWithStep);
}
