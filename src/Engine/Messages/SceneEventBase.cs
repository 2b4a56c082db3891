namespace Tarnwick.Engine;

/// <summary>
/// A list of calls wired in level data or added by code. It is a value like any other: another component may keep it and raise it later.
/// Listeners run in order inside the raising call; they may change the list, raise it again, or destroy its owner.
/// </summary>
public abstract class SceneEventBase
{
    /// <summary>Replaced as a whole when it changes, so that a walk is never disturbed.</summary>
    private EventListener[] listeners = [];

    /// <summary>In all scenes.</summary>
    private static long raises;

    /// <summary>What level data wired. Those added by code do not count.</summary>
    public IReadOnlyList<EventListener> Listeners => listeners;

    /// <summary>How many listeners level data gave it; most events are raised only above 0.</summary>
    public int ListenerCount => listeners.Length;

    public void Wire(EventListener listener) => listeners = [.. listeners, listener];

    /// <summary>Wires a call in code as level data would.</summary>
    public void Wire(SceneItem target, string operation) => Wire(new EventListener { Target = target, Operation = operation });

    /// <inheritdoc cref="Wire(SceneItem, string)"/>
    public void Wire(SceneItem target, string operation, object? argument) =>
        Wire(new EventListener { Target = target, Operation = operation, Argument = argument, HasArgument = true });

    /// <summary>Of two events the one that was raised later has more. 0 for one that has called nobody yet.</summary>
    public long LastRaised { get; private set; }

    /// <summary>
    /// What it tells was so when the loaded game was saved, and will be so again in a moment: then it tells nothing new, see
    /// <see cref="Scene.IsBack"/>.
    /// </summary>
    public bool IsKnown { get; set; }

    /// <summary>What the event hands over; null for nothing.</summary>
    internal virtual Type? ValueType => null;

    internal void ClearWires() => listeners = [];

    /// <summary>Takes over the wires of an event whose object is being copied.</summary>
    internal void TakeWires(SceneEventBase original) => listeners = original.listeners.Length == 0
        ? []
        : Array.ConvertAll(original.listeners, static wire => wire.Late?.Copy(wire) ?? new EventListener
        {
            Target = TreeCopier.Follow(wire.Target),
            Operation = wire.Operation,
            Argument = wire.Argument is SceneItem item ? TreeCopier.Follow(item) : wire.Argument,
            HasArgument = wire.HasArgument,
            HandsOverObject = wire.HandsOverObject,
            Caller = TreeCopier.Follow(wire.Caller),
        });

    /// <summary>An event of the same class with wires into the copied tree. Calls that code added stay behind.</summary>
    internal SceneEventBase CopyWires()
    {
        var copy = (SceneEventBase)MemberwiseClone();
        copy.ForgetAdded();
        copy.LastRaised = 0;
        copy.TakeWires(this);
        return copy;
    }

    private protected abstract void ForgetAdded();

    private protected void CallWired(object? raised)
    {
        LastRaised = listeners.Length > 0 ? Interlocked.Increment(ref raises) : LastRaised;
        if (IsKnown)
        {
            IsKnown = false;
            CallBack(raised);
            return;
        }

        foreach (EventListener listener in listeners)
        {
            listener.Call(raised);
        }
    }

    private void CallBack(object? raised)
    {
        foreach (EventListener listener in listeners)
        {
            listener.Thing.OrNull()?.Scene.GoOn(() => listener.Call(raised));
        }
    }
}
