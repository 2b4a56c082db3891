namespace Tarnwick.Game;

/// <summary>Who holds a player, in the order in which they came, and what they take altogether.</summary>
internal sealed class playerHolders(menuPause player)
{
    private readonly List<holder> holders = [];
    private readonly holdEffects effects = new(player);
    private playerHold requested;

    /// <summary>What is taken from the player now.</summary>
    public playerHold taken { get; private set; }

    public bool isHeldBy(Component who) => holders.Exists(holder => holder.who == who);

    public void add(holder newHolder)
    {
        holders.RemoveAll(holder => holder.who == newHolder.who);
        holders.Add(newHolder);
        newHolder.window.OrNull()?.SetActive(true);
        player.setIngameMenuOpenedState(newHolder.menuName, true);
        refresh();
    }

    public void remove(Component who)
    {
        int place = holders.FindIndex(holder => holder.who == who);
        if (place >= 0)
        {
            removeAt(place);
        }
    }

    /// <summary>Whoever was destroyed or switched off can't let go itself.</summary>
    public void removeLost()
    {
        for (int i = holders.Count - 1; i >= 0; i--)
        {
            if (!holders[i].who.IsAlive() || !holders[i].who.IsRunning)
            {
                removeAt(i);
            }
        }
    }

    /// <summary>For operations that don't tell who asks.</summary>
    public void request(playerHold what, bool state)
    {
        requested = state ? requested | what : requested & ~what;
        refresh();
    }

    /// <summary>Whether somebody who told their name takes this.</summary>
    public bool anybodyTakes(playerHold what)
    {
        foreach (holder holder in holders)
        {
            if ((holder.what & what) != 0)
            {
                return true;
            }
        }

        return false;
    }

    /// <summary>Asks all who take this to let go, the last to come first.</summary>
    public void close(playerHold what)
    {
        holder[] asked = [.. holders.Where(holder => (holder.what & what) != 0)];
        for (int i = asked.Length - 1; i >= 0; i--)
        {
            // The one before may have closed this one too.
            if (holders.Contains(asked[i]))
            {
                asked[i].close?.Invoke();
            }
        }
    }

    /// <summary>Brings the player into the state that all together ask for.</summary>
    public void refresh()
    {
        playerHold wanted = requested | player.ownHold;
        SceneObject? blurred = null;
        foreach (holder holder in holders)
        {
            wanted |= holder.what;
            blurred = (holder.what & playerHold.blur) != 0 ? holder.window.OrNull() ?? blurred : blurred;
        }

        playerHold changed = wanted ^ taken;
        taken = wanted;
        effects.apply(changed, taken);
        effects.blurBehind(blurred);
    }

    private void removeAt(int place)
    {
        holder holder = holders[place];
        holders.RemoveAt(place);
        holder.window.OrNull()?.SetActive(false);
        player.setIngameMenuOpenedState(holder.menuName, false);
        refresh();
    }

    internal sealed record holder(Component who, playerHold what, SceneObject? window, string menuName, Action? close);
}
