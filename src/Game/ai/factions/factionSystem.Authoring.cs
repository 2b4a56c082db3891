namespace Tarnwick.Game;

/// <summary>What level tools do to the list of factions.</summary>
public sealed partial class factionSystem
{
    /// <summary>A faction is about to leave the list.</summary>
    public bool removingFaction { get; private set; }

    public string[] factionStringList { get; private set; } = [];

    public string[] getFactionStringList() => factionStringList = [.. factionList.Select(faction => faction.Name)];

    /// <summary>A new faction that is on good terms with all.</summary>
    public void addFaction()
    {
        factionList.Add(new factionInfo { Name = "New Faction" });
        getFactionStringList();
        foreach (factionInfo own in factionList)
        {
            for (int i = 0; i < factionList.Count; i++)
            {
                string other = factionList[i].Name;
                if (other != own.Name && own.relationWith(other) == null)
                {
                    own.relationWithFactions.Add(new relationInfo { factionName = other, factionIndex = i });
                }
            }
        }
    }

    /// <summary>Takes a faction out, and out of the relations of all others.</summary>
    public void removeFaction(int index)
    {
        if (factionAt(index) is not { } gone)
        {
            return;
        }

        removingFaction = true;
        foreach (factionInfo faction in factionList)
        {
            faction.relationWithFactions.RemoveAll(relation => relation.factionName == gone.Name);
            foreach (relationInfo relation in faction.relationWithFactions)
            {
                int place = indexOf(relation.factionName);
                relation.factionIndex = place > index ? place - 1 : place;
            }
        }

        StartRoutine(finishRemoving(gone));
    }

    private IEnumerator<Wait> finishRemoving(factionInfo gone)
    {
        yield return Wait.Seconds(0.01f);
        factionList.Remove(gone);
        getFactionStringList();
        removingFaction = false;
    }
}
