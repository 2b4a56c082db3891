using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>Two hundred crates without weight drift between six walls and never sleep. A step may take 1 ms.</summary>
internal sealed class CratesAfloat : Allowance
{
    private readonly Scene scene = new();

    public CratesAfloat()
    {
        for (int side = 0; side < 6; side++)
        {
            Vector3 axis = Crates.Axis(side / 2) * (side % 2 == 0 ? 1f : -1f);
            scene.Create("wall", axis * 15.5f).Add<BoxCollider>().Size = (Vector3.One * 32f) - (Vector3.Abs(axis) * 31f);
        }

        Crates.Spread(scene, Vector3.Zero);
    }

    protected override double Seconds => 1e-3;

    public override void RunEngine() => scene.Frame(FrameWithStep);
}
