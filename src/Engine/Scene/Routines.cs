namespace Tarnwick.Engine;

/// <summary>Runs the routines of all components on the scene's thread.</summary>
public sealed class Routines
{
    /// <summary>Waits are compared with a millionth of a second to spare, so that sums of frame times don't end a frame late.</summary>
    private const double Tolerance = 1e-6;

    private readonly Scene scene;
    private readonly List<Routine> running = [];

    internal Routines(Scene scene) => this.scene = scene;

    internal Routine? Start(Component owner, IEnumerator<Wait> steps)
    {
        if (!owner.IsAlive() || !owner.Object.IsActive)
        {
            return null;
        }

        // Listed first, since it may hide its own object before its first wait.
        var routine = new Routine(owner, steps);
        running.Add(routine);
        Resume(routine);
        return routine;
    }

    internal void RunDue()
    {
        int count = running.Count;
        for (int i = 0; i < count; i++)
        {
            Routine routine = running[i];
            if (routine.IsRunning && IsDue(routine))
            {
                Resume(routine);
            }
        }

        running.RemoveAll(static routine => !routine.IsRunning);
    }

    internal void RunEndOfFrame()
    {
        int count = running.Count;
        for (int i = 0; i < count; i++)
        {
            Routine routine = running[i];
            if (routine.IsRunning && routine.Waits == WaitKind.EndOfFrame)
            {
                Resume(routine);
            }
        }
    }

    /// <summary>Ends what runs for a component, or for every component of an object.</summary>
    internal void End(SceneItem owner)
    {
        // What a routine does in the end may start another.
        for (int i = 0; i < running.Count; i++)
        {
            if (running[i].Owner == owner || running[i].Owner.Object == owner)
            {
                running[i].Stop();
            }
        }
    }

    internal void LetGo(Routine stopped) => Run(stopped, static routine => routine.LetGo());

    private void Resume(Routine routine) => Run(routine, static routine => routine.Resume(routine.Owner.Scene.Time));

    private void Run(Routine routine, Action<Routine> part)
    {
        try
        {
            part(routine);
        }
        catch (Exception failure) when (scene.Options.SurvivesFailures)
        {
            routine.Stop();
            scene.Log.Error($"{routine.Owner.Object.Path}: a routine of {routine.Owner.GetType().Name} failed: {failure}");
        }
    }

    private bool IsDue(Routine routine) => routine.WaitingSinceFrame < scene.Time.FrameCount && routine.Waits switch
    {
        WaitKind.NextFrame => true,
        WaitKind.Seconds => scene.Time.Elapsed + Tolerance >= routine.WakeTime,
        _ => false,
    };
}
