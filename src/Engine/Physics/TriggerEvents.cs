namespace Tarnwick.Engine;

/// <summary>Calls what a level wired when something enters or leaves the triggers of this object or body.</summary>
public sealed class TriggerEvents : Zone<Collider>, IVisited
{
    private readonly Visits visits = new();

    /// <summary>Only colliders on objects with this tag count; empty counts all.</summary>
    [NameOf<TagName>] public string OnlyTag { get; set; } = "";

    public SceneEvent<Collider> Entered { get; } = new();

    /// <summary>Also for those who are switched off or destroyed inside.</summary>
    public SceneEvent<Collider> Left { get; } = new();

    /// <summary>The last one left.</summary>
    public SceneEvent Emptied { get; } = new();

    Visits IVisited.Visits => visits;

    protected override Collider? Identify(Collider other) => OnlyTag.Length == 0 || other.Tag == OnlyTag ? other : null;

    protected override void OnEntered(Collider who)
    {
        if (Entered.ListenerCount == 0)
        {
            // Only code listens, such as a guard's eyes, which begin anew.
            Entered.Raise(who);
            return;
        }

        using Visits.Arrival arrival = visits.Tell(this, who);
        Entered.Raise(who);
    }

    protected override void OnLeft(Collider who)
    {
        if (IsRunning)
        {
            visits.Remove(who);
        }

        Left.Raise(who);
    }

    protected override void OnEmptied() => Emptied.Raise();
}
