namespace Tarnwick.Engine;

/// <summary>
/// A list of calls wired in level data or added by code. It is a value like any other: another component may keep it and raise it later.
/// Listeners run in order inside the raising call; they may change the list, raise it again, or destroy its owner.
/// </summary>
public abstract class SceneEventBase
{
    /// <summary>Replaced as a whole when it changes, so that a walk is never disturbed.</summary>
    private EventListener[] listeners = [];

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

    private protected void CallWired(object? raised)
    {
        foreach (EventListener listener in listeners)
        {
            listener.Call(raised);
        }
    }
}

/// <summary>An event without a value.</summary>
public sealed class SceneEvent : SceneEventBase
{
    private Action? added;

    public void Add(Action listener) => added += listener;

    public void Remove(Action listener) => added -= listener;

    public void Raise()
    {
        CallWired(null);
        added?.Invoke();
    }
}

/// <summary>An event that hands a value to its listeners, unless level data gave them a fixed argument.</summary>
public class SceneEvent<T> : SceneEventBase
{
    private Action<T>? added;

    public void Add(Action<T> listener) => added += listener;

    public void Remove(Action<T> listener) => added -= listener;

    public void Raise(T value)
    {
        if (ListenerCount > 0)
        {
            CallWired(value);
        }

        added?.Invoke(value);
    }
}
