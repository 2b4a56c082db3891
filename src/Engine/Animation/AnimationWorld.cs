namespace Tarnwick.Engine;

/// <summary>All animators and clip players of one scene.</summary>
public sealed class AnimationWorld
{
    private readonly Scene scene;
    private readonly List<Animator> animators = [];
    private readonly List<ClipPlayer> players = [];
    private readonly Dictionary<string, (DateTime Written, AnimatorPlan? Plan)> plans = [];

    internal AnimationWorld(Scene scene) => this.scene = scene;

    /// <summary>
    /// Nobody has seen these figures yet, and each takes the pose that it would have by now: changes take no time, and damped values
    /// are there at once.
    /// </summary>
    public bool IsSettling { get; set; }

    /// <summary>The seconds of this frame for what only leads limbs: enough for the whole way while figures settle.</summary>
    public float Delta => IsSettling ? float.MaxValue : scene.Time.Delta;

    /// <summary>Room to mix poses in.</summary>
    internal HumanPose Pose { get; } = new();

    internal HumanPose Overlay { get; } = new();

    internal void Add(Animator animator) => Enlist(animators, animator);

    internal void Add(ClipPlayer player) => Enlist(players, player);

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

    /// <summary>Once a frame: figures take new poses, components set their goals, then limbs are solved.</summary>
    internal void WritePoses()
    {
        DropStopped(players);
        DropStopped(animators);
        for (int i = 0; i < players.Count; i++)
        {
            players[i].Advance();
        }

        float between = scene.Time.StepFraction;
        for (int i = 0; i < animators.Count; i++)
        {
            animators[i].BeginPose(between);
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

    /// <summary>The state machine of this name, read once for all. With mistakes there is none, and the log lists them.</summary>
    internal AnimatorPlan? FindPlan(string name)
    {
        // A designer who saves the file sees the change as soon as the level starts again.
        DateTime written = File.GetLastWriteTimeUtc(Path.Combine(scene.Options.ContentFolder, "animators", name + ".json"));
        if (!plans.TryGetValue(name, out (DateTime Written, AnimatorPlan? Plan) known) || known.Written != written)
        {
            List<DataProblem> problems = [];
            plans[name] = known = (written, AnimatorReader.Read(scene, name, problems));
            if (problems.Count > 0)
            {
                scene.Log.Error($"the animator `{name}` can't be used:\n{DataProblem.Join(problems)}");
            }
        }

        return known.Plan;
    }

    private static void Enlist<T>(List<T> list, T animated)
        where T : Component, IAnimated
    {
        if (!animated.IsListed)
        {
            animated.IsListed = true;
            list.Add(animated);
        }
    }

    /// <summary>Whatever is switched on again comes back by itself.</summary>
    private static void DropStopped<T>(List<T> list)
        where T : Component, IAnimated
    {
        int kept = 0;
        for (int i = 0; i < list.Count; i++)
        {
            if (list[i].IsRunning)
            {
                list[kept++] = list[i];
            }
            else
            {
                list[i].IsListed = false;
            }
        }

        list.RemoveRange(kept, list.Count - kept);
    }
}
