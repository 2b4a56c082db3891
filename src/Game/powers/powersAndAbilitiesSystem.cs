namespace Tarnwick.Game;

/// <summary>Gives names to powers and abilities of any kind. What a name switches on and off, its events say.</summary>
public sealed class powersAndAbilitiesSystem : Component, ISavedProgress
{
    public List<powerInfo> powerInfoList = [];

    /// <summary>Those that were switched on here, in that order.</summary>
    private readonly List<string> learned = [];

    bool ISavedProgress.isForAllPlayers => true;

    /// <summary>Raises the event of every entry with this name.</summary>
    public void enableGeneralPower(string powerName)
    {
        learned.Remove(powerName);
        learned.Add(powerName);
        foreach (powerInfo power in powerInfoList)
        {
            if (power.Name == powerName)
            {
                power.eventToEnable.Raise();
            }
        }
    }

    /// <summary>As <see cref="enableGeneralPower"/>, for what a friend found.</summary>
    internal void receive(string powerName)
    {
        otherPowers? powers = Get<otherPowers>();
        powers?.mode.holdHands(true);
        enableGeneralPower(powerName);
        powers?.mode.holdHands(false);
    }

    public void disableGeneralPower(string powerName)
    {
        learned.Remove(powerName);
        foreach (powerInfo power in powerInfoList)
        {
            if (power.Name == powerName)
            {
                power.eventToDisable.Raise();
            }
        }
    }

    internal bool knows(string powerName) => powerInfoList.Exists(power => power.Name == powerName);

    void ISavedProgress.write(savedValues kept)
    {
        kept.put("learned", learned.Count);
        for (int i = 0; i < learned.Count; i++)
        {
            kept.put($"power {i}", learned[i]);
        }
    }

    void ISavedProgress.read(savedValues kept)
    {
        for (int i = 0; kept.text($"power {i}") is { Length: > 0 } name; i++)
        {
            learned.Add(name);
        }
    }

    void ISavedProgress.tellAgain(savedValues kept) => learnAgain();

    protected override void OnCreate() => savedProgress.restore(this);

    private void learnAgain()
    {
        otherPowers? powers = Get<otherPowers>();
        bool hadPowersInHand = powers?.powersModeActive == true;
        foreach (string name in learned.ToArray())
        {
            enableGeneralPower(name);
        }

        // What came to the hands when it was found may have been put away since.
        if (powers != null && powers.powersModeActive != hadPowersInHand)
        {
            powers.setPowersModeState(hadPowersInHand);
        }
    }

    public sealed class powerInfo
    {
        public string Name = "";
        public SceneEvent eventToEnable = new();
        public SceneEvent eventToDisable = new();
    }
}
