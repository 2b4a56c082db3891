namespace Tarnwick.Engine;

/// <summary>An event without a value.</summary>
public class SceneEvent : SceneEventBase
{
    private Action? added;

    public void Add(Action listener) => added += listener;

    public void Remove(Action listener) => added -= listener;

    private protected override void ForgetAdded() => added = null;

    public void Raise()
    {
        CallWired(null);
        added?.Invoke();
    }

    /// <summary>Only what is wired to things that the other event calls, too.</summary>
    public void RaiseFor(SceneEvent other)
    {
        foreach (EventListener one in Listeners)
        {
            if (other.Listeners.Any(before => before.Thing == one.Thing))
            {
                one.Call(null);
            }
        }
    }
}

/// <summary>An event that hands a value to its listeners, unless level data gave them a fixed argument.</summary>
public class SceneEvent<T> : SceneEventBase
{
    private Action<T>? added;

    public void Add(Action<T> listener) => added += listener;

    public void Remove(Action<T> listener) => added -= listener;

    internal override Type? ValueType => typeof(T);

    private protected override void ForgetAdded() => added = null;

    public void Raise(T value)
    {
        if (ListenerCount > 0)
        {
            CallWired(value);
        }

        added?.Invoke(value);
    }
}
