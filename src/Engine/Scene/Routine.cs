namespace Tarnwick.Engine;

/// <summary>The handle of a running routine.</summary>
public sealed class Routine
{
    private readonly IEnumerator<Wait> steps;

    internal Routine(Component owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        this.steps = steps;
    }

    public bool IsRunning { get; private set; } = true;

    internal Component Owner { get; }

    internal WaitKind Waits { get; private set; }

    internal double WakeTime { get; private set; }

    internal long WaitingSinceFrame { get; private set; }

    /// <summary>Cancels the next resume. Code that runs now still runs up to its next wait.</summary>
    public void Stop() => IsRunning = false;

    /// <summary>Runs to the next wait.</summary>
    internal void Resume(SceneTime time)
    {
        if (!steps.MoveNext())
        {
            IsRunning = false;
            return;
        }

        Wait wait = steps.Current;
        Waits = wait.Kind;
        WakeTime = time.Elapsed + wait.Duration;
        WaitingSinceFrame = time.FrameCount;
    }
}
