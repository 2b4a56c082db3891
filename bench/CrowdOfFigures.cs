/*
 * Times a frame of a hundred animated figures in a row, with inverse kinematics on top of their
 * animation. The constructor gives each a model, an animator with its own parameters and a
 * Reaching component. While the scene advances, OnPose of that component sets the goals anew.
 */
using System.Numerics;
using Tarnwick.Engine;

namespace Tarnwick.Bench;

/// <summary>A hundred walking figures whose hands, feet and head follow goals. Each may take 0.03 ms of a frame.</summary>
internal sealed class CrowdOfFigures : Allowance
{
    private const int Count = 100;

    private readonly Scene scene = new();

    public CrowdOfFigures()
    {
        for (int i = 0; i < Count; i++)
        {
            SceneObject figure = scene.Create("Figure", new Vector3(i, 0f, 0f));
            Model.Find(scene, i % 2 == 0 ? "explorer" : "guard")!.Build(figure);
            Animator animator = figure.Add<Animator>();
            animator.SetBool("OnGround", true);
            // Runs from 0 to 1.98 over the crowd, while the turn lies between -1 and 1, so the
            // figures do not all share one pose.
            animator.SetFloat("Forward", i * 0.02f);
            animator.SetFloat("Turn", MathF.Sin(i));
            figure.Add<Reaching>();
        }
    }

    protected override double Seconds => Count * 0.03e-3;

    public override void RunEngine() => scene.Frame(FrameWithStep);

    private sealed class Reaching : Component
    {
        protected internal override void OnPose(Animator animator)
        {
            // Walks the enum by number, and the cast to IkHint below needs both enums to list the
            // limbs in the same order.
            for (IkGoal goal = IkGoal.LeftFoot; goal <= IkGoal.RightHand; goal++)
            {
                animator.SetGoal(goal, animator.GoalPosition(goal) + new Vector3(0f, 0.03f, 0f), animator.GoalRotation(goal), 0.8f);
                animator.SetHint((IkHint)goal, Transform.Position + new Vector3(0f, 1f, 1f), 0.5f);
            }

            animator.SetLookAtPosition(new Vector3(0f, 1f, 50f));
            animator.SetLookAtWeight(1f, 0.3f);
        }
    }
}
