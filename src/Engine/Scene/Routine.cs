namespace Tarnwick.Engine;

/// <summary>The handle of a running routine.</summary>
public sealed class Routine
{
    private readonly IEnumerator<Wait> steps;
    private bool isInside;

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

    /// <summary>
    /// Cancels the next resume and runs what stands in <c>finally</c>. Code that runs now still runs up to its next wait.
    /// </summary>
    public void Stop()
    {
        if (IsRunning)
        {
            IsRunning = false;
            Owner.Scene.Routines.LetGo(this);
        }
    }

    /// <summary>Runs to the next wait.</summary>
    internal void Resume(SceneTime time)
    {
        isInside = true;
        try
        {
            if (!steps.MoveNext())
            {
                IsRunning = false;
            }
        }
        finally
        {
            isInside = false;
        }

        if (!IsRunning)
        {
            LetGo();
            return;
        }

        Wait wait = steps.Current;
        Waits = wait.Kind;
        WakeTime = time.Elapsed + wait.Duration;
        WaitingSinceFrame = time.FrameCount;
    }

    /// <summary>Leaves the blocks in which it waits, unless it runs now: then it does so at its next wait.</summary>
    internal void LetGo()
    {
        if (!isInside)
        {
            steps.Dispose();
        }
    }
}
