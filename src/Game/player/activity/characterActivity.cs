namespace Tarnwick.Game;

/// <summary>
/// What occupies a character: a seat, a ledge, a conversation, a fall. Each activity claims what it needs and gives it back when it ends,
/// however it ends. Whoever wants to know whether the hands are free asks here, not those who might hold them.
/// </summary>
public sealed class characterActivity : characterPart
{
    private readonly List<occupation> occupations = [];

    /// <summary>What is taken from the character now, by all together.</summary>
    [NotLevelData]
    public claims claimed { get; private set; }

    /// <summary>Whether nobody claims any of this.</summary>
    public bool isFree(claims what) => (claimed & what) == 0;

    public bool isOccupiedBy(Component who) => occupations.Exists(occupation => occupation.who == who);

    /// <summary>
    /// Takes something from the character until <see cref="release"/>, or until who took it is destroyed or switched off. Calling it again
    /// changes what is taken.
    /// </summary>
    /// <param name="who">The component that will release the character.</param>
    /// <param name="what">What it needs for itself.</param>
    /// <param name="interrupt">Has to end the activity, release included; called when something stronger needs the character.</param>
    public void occupy(Component who, claims what, Action? interrupt = null)
    {
        occupations.RemoveAll(occupation => occupation.who == who);
        occupations.Add(new(who, what, interrupt));
        refresh();
    }

    public void release(Component who)
    {
        if (occupations.RemoveAll(occupation => occupation.who == who) > 0)
        {
            refresh();
        }
    }

    /// <summary>Ends all activities that claim any of this, the last to come first.</summary>
    public void interrupt(claims what)
    {
        occupation[] asked = [.. occupations.Where(occupation => (occupation.what & what) != 0)];
        for (int i = asked.Length - 1; i >= 0; i--)
        {
            // The one before may have ended this one too.
            if (occupations.Contains(asked[i]))
            {
                asked[i].interrupt?.Invoke();
            }
        }
    }

    /// <summary>Whoever was destroyed or switched off can't release the character itself.</summary>
    internal void releaseLost()
    {
        for (int i = occupations.Count - 1; i >= 0; i--)
        {
            if (!occupations[i].who.IsAlive() || !occupations[i].who.IsRunning)
            {
                occupations.RemoveAt(i);
                refresh();
            }
        }
    }

    private void refresh()
    {
        claimed = claims.none;
        foreach (occupation occupation in occupations)
        {
            claimed |= occupation.what;
        }
    }

    private sealed record occupation(Component who, claims what, Action? interrupt);
}
