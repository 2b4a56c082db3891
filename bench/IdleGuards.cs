using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>
/// Three hundred guards of one side stand about, three metres apart, and see and hear each other. They may take 5 ms of a frame.
/// </summary>
internal sealed class IdleGuards : Allowance
{
    private readonly Scene scene = new(new SceneOptions { IsDeterministic = true });

    public IdleGuards()
    {
        SceneObject ground = scene.Create("Ground", new Vector3(0f, -0.5f, 0f));
        ground.Add<BoxCollider>(box => box.Size = new Vector3(100f, 1f, 100f));
        scene.Copy(scene.Templates.Find("factions")!, Vector3.Zero, Quaternion.Identity);
        SceneObject guard = scene.Templates.Find("guard")!;
        for (int i = 0; i < 300; i++)
        {
            scene.Copy(guard, new Vector3(((i % 18) * 3f) - 26f, 0f, ((i / 18) * 3f) - 26f), Quaternion.Identity);
        }

        for (int i = 0; i < 50; i++)
        {
            scene.Frame(FrameWithStep);
        }
    }

    protected override double Seconds => 5e-3;

    public override void RunEngine() => scene.Frame(FrameWithStep);
}
