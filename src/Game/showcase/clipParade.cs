namespace Tarnwick.Game;

/// <summary>Plays every state of the animator beside it in turn.</summary>
public sealed class clipParade : Component
{
    private const float Blend = 0.25f;

    /// <summary>Loops are shown for so long; what ends by itself is shown once, and a moment longer.</summary>
    public float secondsForLoops = 4f;

    /// <summary>Raised with the name of each new state.</summary>
    public SceneEvent<string> onNext = new();

    private Animator? animator;
    private string[] states = [];
    private int current = -1;
    private double since;

    public void next() => show(current + 1);

    public void previous() => show(current - 1);

    public void show(int number)
    {
        if (states.Length > 0)
        {
            current = (number + states.Length) % states.Length;
            since = Time.Now;
            animator!.CrossFade(states[current], Blend);
            onNext.Raise(states[current]);
        }
    }

    protected override void OnStart()
    {
        animator = Get<Animator>();
        states = [.. animator.OrNull()?.GetStates() ?? []];
        next();
    }

    protected override void OnFrame()
    {
        if (current < 0 || Time.Now < since + Blend)
        {
            return;
        }

        float shown = Time.Since(since);
        if (shown > secondsForLoops || (animator!.HasEnded() && shown > 1.2f))
        {
            next();
        }
    }
}
