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
        bool wasBack = visits.Begin(this, who);
        try
        {
            Entered.Raise(who);
        }
        finally
        {
            visits.End(this, who, wasBack);
        }
    }

    protected override void OnLeft(Collider who)
    {
        visits.Remove(who);
        Left.Raise(who);
    }

    protected override void OnEmptied() => Emptied.Raise();
}
