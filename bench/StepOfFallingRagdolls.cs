using System.Numerics;
using Tarnwick.Engine;
using Tarnwick.Game;

namespace Tarnwick.Bench;

/// <summary>
/// Twenty bodies of eleven bones, each at another moment of its fall: some fly, some hit the ground, some tumble, some come to lie.
/// A step may take 3 ms.
/// </summary>
internal sealed class StepOfFallingRagdolls : Allowance
{
    private const int Count = 20;

    /// <summary>Between two bodies that are lifted up again.</summary>
    private const int Pause = 6;

    private readonly Scene scene = new();
    private readonly List<(Rigidbody Bone, Vector3 Place, Quaternion Turn)[]> figures = [];
    private int step;

    public StepOfFallingRagdolls()
    {
        scene.Create("floor", new Vector3(0f, -0.5f, 0f)).Add<BoxCollider>().Size = new Vector3(100f, 1f, 100f);
        for (int i = 0; i < Count; i++)
        {
            SceneObject figure = scene.Create("Figure", new Vector3(i % 5 * 2f, 2f, i / 5 * 2f));
            Model.Find(scene, i % 2 == 0 ? "explorer" : "guard")!.Build(figure);
            figure.Add<Animator>().Enabled = false;
            ragdollBuilder builder = figure.Add<ragdollBuilder>();
            builder.createRagdoll();
            figures.Add([.. builder.bones.Select(bone => bone.boneTransform!.Get<Rigidbody>()!)
                .Select(bone => (bone, bone.Transform.Position, bone.Transform.Rotation))]);
        }

        for (int i = 0; i < Count * Pause; i++)
        {
            RunEngine();
        }
    }

    protected override double Seconds => 3e-3;

    public override void RunEngine()
    {
        if (step++ % Pause == 0)
        {
            foreach ((Rigidbody bone, Vector3 place, Quaternion turn) in figures[step / Pause % Count])
            {
                bone.Transform.SetPose(place, turn);
                bone.Velocity = new Vector3(0.5f, 0f, 1f);
            }
        }

        scene.Frame(0.02);
    }
}
