namespace Tarnwick.Engine;

/// <summary>All animators and clip players of one scene.</summary>
public sealed class AnimationWorld
{
    private readonly Scene scene;
    private readonly List<Animator> animators = [];

    internal AnimationWorld(Scene scene) => this.scene = scene;

    /// <summary>Room to mix poses in.</summary>
    internal HumanPose Pose { get; } = new();

    internal HumanPose Overlay { get; } = new();

    internal void Add(Animator animator)
    {
        if (!animator.IsListed)
        {
            animator.IsListed = true;
            animators.Add(animator);
        }
    }

    /// <summary>In each physics step: animators advance and hand over their root motion.</summary>
    internal void Step()
    {
        for (int i = 0; i < animators.Count; i++)
        {
            if (animators[i].IsTicking)
            {
                animators[i].Step(scene.Time.Delta);
            }
        }
    }

    /// <summary>Once a frame: poses are written afresh, components set their goals, then limbs are solved.</summary>
    internal void WritePoses()
    {
        DropStopped();
        float between = scene.Time.StepFraction;
        for (int i = 0; i < animators.Count; i++)
        {
            animators[i].WritePose(between);
        }

        for (int i = 0; i < animators.Count; i++)
        {
            if (animators[i].IsRunning)
            {
                animators[i].AskForGoals();
            }
        }

        for (int i = 0; i < animators.Count; i++)
        {
            if (animators[i].IsRunning)
            {
                animators[i].SolveGoals();
            }
        }
    }

    private void DropStopped()
    {
        int kept = 0;
        for (int i = 0; i < animators.Count; i++)
        {
            if (animators[i].IsRunning)
            {
                animators[kept++] = animators[i];
            }
            else
            {
                animators[i].IsListed = false;
            }
        }

        animators.RemoveRange(kept, animators.Count - kept);
    }
}
