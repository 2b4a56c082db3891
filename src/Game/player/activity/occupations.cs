namespace Tarnwick.Game;

/// <summary>All that occupies somebody, in the order in which it began.</summary>
internal sealed class occupations
{
    private readonly List<occupation> present = [];

    /// <summary>Called with what has changed.</summary>
    internal event Action<claims>? changed;

    internal event Action<occupation>? began;

    internal event Action<occupation>? ended;

    /// <summary>What is taken by all together.</summary>
    internal claims claimed { get; private set; }

    internal bool isEmpty => present.Count == 0;

    internal bool isFree(claims what) => (claimed & what) == 0;

    /// <summary>Whether nobody but this one takes any of it.</summary>
    internal bool isFree(claims what, object butFor)
    {
        foreach (occupation occupation in present)
        {
            if ((occupation.what & what) != 0 && occupation.key != butFor)
            {
                return false;
            }
        }

        return true;
    }

    /// <summary>Whether somebody takes this for anything else than that.</summary>
    internal bool isTakenBeside(claims what, claims other)
    {
        foreach (occupation occupation in present)
        {
            if ((occupation.what & what) != 0 && (occupation.what & other) == 0)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Whether somebody takes this who told who it is.</summary>
    internal bool anybodyClaims(claims what)
    {
        foreach (occupation occupation in present)
        {
            if ((occupation.what & what) != 0 && occupation.who is not null)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Whether somebody takes this who began after that one, and so lies over it.</summary>
    internal bool isCovered(object key, claims what)
    {
        for (int i = find(key) + 1; i < present.Count; i++)
        {
            if ((present[i].what & what) != 0 && present[i].who is not null)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Whether one of them takes all of this.</summary>
    internal bool anyoneTakesAll(claims what)
    {
        foreach (occupation occupation in present)
        {
            if ((occupation.what & what) == what)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Whether one of them takes any of this, and any of that.</summary>
    internal bool anyoneTakesWith(claims what, claims other)
    {
        foreach (occupation occupation in present)
        {
            if ((occupation.what & what) != 0 && (occupation.what & other) != 0)
            {
                return true;
            }
        }

        return false;
    }

    internal bool contains(object key) => find(key) >= 0;

    /// <summary>Begins it, or changes what it takes. What can't go on below it ends first, here and nowhere else.</summary>
    internal void put(occupation newOne)
    {
        interrupt(other => !other.key.Equals(newOne.key) && (other.endsBy & newOne.what) != 0);
        int place = find(newOne.key);
        if (place >= 0)
        {
            present.RemoveAt(place);
        }

        present.Add(newOne);
        refresh();
        began?.Invoke(newOne);
    }

    /// <summary>For operations that don't tell who asks: the name of the operation stands for them.</summary>
    internal void request(string operation, claims what)
    {
        int place = find(operation);
        if (what == claims.none)
        {
            removeAt(place);
        }
        else if (place < 0 || present[place].what != what)
        {
            put(new(operation, null, what));
        }
    }

    internal void remove(object key) => removeAt(find(key));

    /// <summary>Whoever was destroyed or switched off can't end it itself.</summary>
    internal void removeLost()
    {
        for (int i = present.Count - 1; i >= 0; i--)
        {
            if (i < present.Count && present[i].isLost)
            {
                removeAt(i);
            }
        }
    }

    /// <summary>Ends all that take any of this and can be ended, the last to begin first.</summary>
    internal void interrupt(claims what) => interrupt(one => ((one.what | one.needs) & what) != 0);

    /// <summary>The same, but for those who take that, too.</summary>
    internal void interruptBeside(claims what, claims other) =>
        interrupt(one => ((one.what | one.needs) & what) != 0 && (one.what & other) == 0);

    private void interrupt(Predicate<occupation> isAsked)
    {
        occupation[] asked = [.. present.Where(one => one.interrupt != null && isAsked(one))];
        for (int i = asked.Length - 1; i >= 0; i--)
        {
            // The one before may have ended this one too.
            if (present.Contains(asked[i]))
            {
                asked[i].interrupt!.Invoke();
            }
        }
    }

    /// <summary>The window of the last to take this that has one.</summary>
    internal SceneObject? findWindow(claims what) =>
        present.FindLast(occupation => (occupation.what & what) != 0 && occupation.window.IsAlive())?.window;

    private int find(object key)
    {
        for (int i = 0; i < present.Count; i++)
        {
            if (present[i].key.Equals(key))
            {
                return i;
            }
        }

        return -1;
    }

    private void removeAt(int place)
    {
        if (place >= 0)
        {
            occupation gone = present[place];
            present.RemoveAt(place);
            ended?.Invoke(gone);
            refresh();
        }
    }

    private void refresh()
    {
        claims before = claimed;
        claimed = claims.none;
        foreach (occupation occupation in present)
        {
            claimed |= occupation.what;
        }

        changed?.Invoke(before ^ claimed);
    }
}
