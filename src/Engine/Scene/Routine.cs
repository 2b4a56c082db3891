namespace Tarnwick.Engine;

/// <summary>The handle of a running routine.</summary>
public sealed class Routine
{
    /// <summary>On top is what runs now; what lies below waits for it.</summary>
    private readonly Stack<IEnumerator<Wait>> steps = new(1);

    private bool isInside;

    internal Routine(Component owner, IEnumerator<Wait> steps)
    {
        Owner = owner;
        this.steps.Push(steps);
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
            Wait wait = Advance();
            Waits = wait.Kind;
            WakeTime = time.Elapsed + wait.Duration;
            WaitingSinceFrame = time.FrameCount;
        }
        finally
        {
            isInside = false;
        }

        if (!IsRunning)
        {
            LetGo();
        }
    }

    /// <summary>Leaves the blocks in which it waits, unless it runs now: then it does so at its next wait.</summary>
    internal void LetGo()
    {
        while (!isInside && steps.TryPop(out IEnumerator<Wait>? left))
        {
            left.Dispose();
        }
    }

    private Wait Advance()
    {
        while (IsRunning && steps.TryPeek(out IEnumerator<Wait>? current))
        {
            if (!current.MoveNext())
            {
                steps.Pop();
            }
            else if (current.Current.Steps is { } inner)
            {
                steps.Push(inner);
            }
            else
            {
                return current.Current;
            }
        }

        IsRunning = false;
        return default;
    }
}
