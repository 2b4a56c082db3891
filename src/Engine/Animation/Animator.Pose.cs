using System.Numerics;

namespace Tarnwick.Engine;

/// <summary>Once a frame: the bones are written, others set goals, and the limbs go there.</summary>
public sealed partial class Animator
{
    private readonly Listeners posers = new(static type => type.HasPose);
    private float between;

    /// <summary>How much farther this figure moves than the one the clips were made on.</summary>
    private float Size =>
        Skeleton is { HipsHeight: > 0f } bones && Plan is { Clips.HipsHeight: > 0f } made ? bones.HipsHeight / made.Clips.HipsHeight : 1f;

    /// <summary>
    /// The bones no longer stand where they should. Nobody may ever ask: most of a crowd is out of sight.
    /// </summary>
    internal bool IsPoseDue { get; private set; }

    /// <summary>Animation has moved on, and all goals are forgotten.</summary>
    /// <param name="fraction">Where the frame stands between the last two steps, 0..1.</param>
    internal void BeginPose(float fraction)
    {
        ForgetGoals();
        between = fraction;
        if (Skeleton is { } bones)
        {
            bones.Expect(this);
            IsPoseDue = true;
        }
    }

    /// <summary>Writes the bones afresh.</summary>
    internal void WritePose()
    {
        IsPoseDue = false;
        if (Skeleton is not { } bones)
        {
            return;
        }

        if (Plan != null)
        {
            HumanPose pose = Scene.Animation.Pose, overlay = Scene.Animation.Overlay;
            pose.Clear();
            layers[0].AddTo(pose, between);
            pose.Finish();
            for (int i = 1; i < layers.Length; i++)
            {
                overlay.Clear();
                if (layers[i].AddTo(overlay, between) is var covered and > 0f)
                {
                    overlay.Finish();
                    pose.BlendTo(overlay, covered, layers[i].Mask);
                }
            }

            FootKeeper.Place(bones, pose, Size);
            bones.Apply(pose, Size);
        }

        for (int i = 0; i < LimbPlan.Count; i++)
        {
            LimbPlan limb = LimbPlan.All[i];
            animated[i] = bones.Bone(limb.Tip) is { } tip
                ? (Transform.ToLocalPoint(tip.Position),
                    Transform.Rotation.Inverse() * tip.Rotation * bones.Stand(limb.Tip).Inverse() * limb.End)
                : (Vector3.Zero, Quaternion.Identity);
        }
    }

    /// <summary>The components on this object say where limbs shall go, in the order of their types: the last word counts.</summary>
    internal void AskForGoals()
    {
        foreach (Component handler in posers.On(Object))
        {
            if (handler.IsTicking)
            {
                Scene.Call(handler, this, static (asked, animator) => asked.OnPose(animator));
            }
        }
    }

    internal void SolveGoals()
    {
        if (!hasGoals || Skeleton is not { } bones)
        {
            return;
        }

        if (gaze.Body > 0f || gaze.Head > 0f)
        {
            GazeSolver.Look(bones, Transform.Rotation, gaze.Position, gaze.Body, gaze.Head, gaze.Clamp);
        }

        for (int i = 0; i < LimbPlan.Count; i++)
        {
            if (goals[i].PositionWeight > 0f || goals[i].RotationWeight > 0f || hints[i].Weight > 0f)
            {
                Solve(bones, LimbPlan.All[i], goals[i], hints[i]);
            }
        }
    }

    private static void Solve(HumanSkeleton bones, LimbPlan limb, Goal goal, Hint hint)
    {
        if (bones.Bone(limb.Tip) is not { } tip)
        {
            return;
        }

        Quaternion level = tip.Rotation;
        if ((goal.PositionWeight > 0f || hint.Weight > 0f) && bones.Bone(limb.Upper) is { } upper && bones.Bone(limb.Lower) is { } lower)
        {
            HumanBone above = bones.Bone(limb.Base) != null ? limb.Base : HumanBone.Hips;
            Quaternion body = bones.Bone(above) is { } trunk ? trunk.Rotation * bones.Stand(above).Inverse() : Quaternion.Identity;
            (Quaternion upperTurn, Quaternion lowerTurn) = LimbSolver.Reach(
                upper.Position,
                lower.Position,
                tip.Position,
                goal.Position,
                goal.PositionWeight,
                Vector3.Transform(limb.Straight, body),
                Vector3.Transform(limb.Bend, body),
                hint.Position,
                hint.Weight);
            Quaternion lowerRotation = lowerTurn * lower.Rotation;
            upper.Rotation = upperTurn * upper.Rotation;
            lower.Rotation = lowerRotation;
        }

        if (limb.KeepsLevel || goal.RotationWeight > 0f)
        {
            Quaternion wanted = Rotation.Normalize(goal.Rotation) * limb.End.Inverse() * bones.Stand(limb.Tip);
            tip.Rotation = Rotation.Slerp(limb.KeepsLevel ? level : tip.Rotation, wanted, goal.RotationWeight);
        }
    }

    /// <summary>
    /// Where a limb will be at a later time of a state, seen from the object as it stands now, and how it will be turned.
    /// </summary>
    private (Vector3 Position, Quaternion Rotation) LimbAt(StatePlay play, IkGoal goal, float now, float time)
    {
        if (Skeleton is not { } bones)
        {
            return (Vector3.Zero, Quaternion.Identity);
        }

        LimbPlan limb = LimbPlan.All[(int)goal];
        HumanPose pose = Scene.Animation.Overlay;
        pose.Clear();
        (Vector3 way, Quaternion turn) = play.LookAhead(pose, now, time);
        pose.Finish();
        (Vector3 position, Quaternion tip) = bones.PlaceOf(limb.Tip, pose, Size);
        return ((way * Size) + Vector3.Transform(position, turn), turn * tip * limb.End);
    }
}
