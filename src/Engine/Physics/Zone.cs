namespace Tarnwick.Engine;

/// <summary>
/// Knows who stands in the trigger on its object. Whoever is destroyed or switched off leaves too, and when the zone itself is switched
/// off, everybody does; who still stands there when it is switched on again enters anew.
/// </summary>
/// <typeparam name="T">The component by which visitors are known, however many colliders they have.</typeparam>
public abstract class Zone<T> : Component, IZone
    where T : Component
{
    private readonly List<(Collider Collider, T Who)> touching = [];

    // Newcomers join at the end and who leaves gets another list, so that one can walk through the old one while visitors come and go.
    private T[] inside = [];

    /// <summary>Nobody walks through it any more once its frame is over.</summary>
    private T[] old = [];
    private long leftIn = -1;
    private int count;
    private bool hasLost;

    /// <summary>Everybody who stands here, in the order in which they came.</summary>
    [NotLevelData]
    public ReadOnlySpan<T> Inside => inside.AsSpan(0, count);

    /// <summary>Whether triggers count as visitors too. What somebody senses isn't where he is, so they usually don't.</summary>
    protected virtual bool AdmitsTriggers => false;

    bool IZone.AdmitsTriggers => AdmitsTriggers;

    void IZone.Lose(Collider other) => hasLost |= Forget(other) != null;

    void IZone.Settle()
    {
        if (hasLost)
        {
            hasLost = false;
            DismissAbsent();
        }
    }

    protected internal sealed override void OnTriggerEnter(Collider other)
    {
        if ((AdmitsTriggers || !other.IsTrigger) && !Knows(other) && Identify(other) is { } who)
        {
            touching.Add((other, who));
            Admit(who);
        }
    }

    protected internal sealed override void OnTriggerExit(Collider other)
    {
        if (Forget(other) is { } who && !IsTouched(who))
        {
            Dismiss(who);
        }
    }

    internal sealed override void BeginRunning()
    {
        base.BeginRunning();
        if (touching.Count > 0)
        {
            // Switched on late, with somebody there already.
            EnsureStarted();
        }

        for (int i = 0; i < touching.Count; i++)
        {
            Admit(touching[i].Who);
        }
    }

    internal sealed override void EndRunning()
    {
        ReadOnlySpan<T> all = Inside;
        for (int i = all.Length - 1; i >= 0; i--)
        {
            Dismiss(all[i]);
        }

        base.EndRunning();
    }

    /// <summary>
    /// Whom this collider belongs to, or null if it doesn't count here. By default looks at its object, then at its body's.
    /// </summary>
    protected virtual T? Identify(Collider other) => other.Get<T>() ?? other.Body?.Get<T>();

    protected virtual void OnEntered(T who) { }

    /// <param name="who">May be destroyed by now.</param>
    protected virtual void OnLeft(T who) { }

    /// <summary>The last one left.</summary>
    protected virtual void OnEmptied() { }

    private void Admit(T who)
    {
        if (IsRunning && PlaceOf(who) < 0)
        {
            if (count == inside.Length)
            {
                Array.Resize(ref inside, Math.Max(4, count * 2));
            }

            inside[count++] = who;
            OnEntered(who);
        }
    }

    /// <summary>Whose leave took others along finds them gone already.</summary>
    private void Dismiss(T who)
    {
        int place = PlaceOf(who);
        if (place < 0)
        {
            return;
        }

        // Feet leave the ground at each step.
        T[] left = old.Length == inside.Length && Time.FrameCount != leftIn ? old : new T[inside.Length];
        inside.AsSpan(0, place).CopyTo(left);
        inside.AsSpan(place + 1, count - place - 1).CopyTo(left.AsSpan(place));
        (old, inside, leftIn) = (inside, left, Time.FrameCount);
        count--;
        inside.AsSpan(count).Clear();
        bool isLast = count == 0;
        OnLeft(who);
        if (isLast && count == 0)
        {
            OnEmptied();
        }
    }

    private bool Knows(Collider other)
    {
        for (int i = 0; i < touching.Count; i++)
        {
            if (touching[i].Collider == other)
            {
                return true;
            }
        }

        return false;
    }

    private int PlaceOf(T who) => Array.IndexOf(inside, who, 0, count);

    /// <summary>Whose collider it was, or null if it didn't count here.</summary>
    private T? Forget(Collider other)
    {
        for (int i = 0; i < touching.Count; i++)
        {
            if (touching[i].Collider == other)
            {
                T who = touching[i].Who;
                touching.RemoveAt(i);
                return who;
            }
        }

        return null;
    }

    private void DismissAbsent()
    {
        foreach (T who in Inside)
        {
            if (!IsTouched(who))
            {
                Dismiss(who);
            }
        }
    }

    private bool IsTouched(T who)
    {
        foreach ((_, T one) in touching)
        {
            if (one == who)
            {
                return true;
            }
        }

        return false;
    }
}
