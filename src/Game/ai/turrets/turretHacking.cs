namespace Tarnwick.Game;

/// <summary>What a hack panel does to a turret: it fights for the player's side, or grows wary.</summary>
public sealed class turretHacking : ComponentPart<manageAITarget>
{
    private const string FriendTag = "friend";

    private bool wasHacked;

    /// <summary>The panel; gone once the turret is a friend.</summary>
    public SceneObject? hackDevice;
    [NameOf<factionSystem.factionInfo>] public string factionToChangeName = "Friend Turrets";

    /// <summary>Somebody works at the panel: the turret notices nobody else.</summary>
    public bool hacking { get; private set; }

    /// <summary>The turret looks out for those who crouch.</summary>
    [BeginsAnew("a turret forgives")] public bool hackFailed { get; private set; }

    [ActsOnce]
    public void activateHack() => hacking = true;

    [ActsOnce]
    public void setCorrectlyHackedState() => setHackResult(true);

    /// <summary>Also when somebody leaves the panel, which means nothing once the turret is a friend.</summary>
    [ActsOnce]
    public void setIncorrectlyHackedState()
    {
        if (Object.Tag != FriendTag)
        {
            setHackResult(false);
        }
    }

    [ActsOnce]
    public void setHackResult(bool success)
    {
        hacking = false;
        hackFailed = !success;
        wasHacked |= success;
        if (success)
        {
            savedDeeds.count(Owner);
            if (Scene.IsReplay)
            {
                hackDevice.OrNull()?.SetActive(false);
            }
            else
            {
                hackDevice.OrNull()?.Send("disablePanelHack");
            }

            Object.Tag = FriendTag;
            Owner.faction.changeCharacterToFaction(factionToChangeName);
            Object.Send("addMapObject", "Friend");
            Object.Send("hacked");
            Owner.known.forgetAll();
            Owner.target.closestTarget();
            Owner.suspicion.resetCheckThreatValues();
            Owner.sight.searchAround();
        }
    }

    internal void write(savedValues kept)
    {
        if (wasHacked)
        {
            kept.put("hacked", true);
        }
    }

    internal void tellAgain(savedValues kept)
    {
        if (kept.isTrue("hacked"))
        {
            setHackResult(true);
        }
    }

    internal void prepare()
    {
        if (Object.Tag == FriendTag)
        {
            hackDevice.OrNull()?.SetActive(false);
        }
    }

    /// <summary>Somebody came into view.</summary>
    internal void interrupt() => hacking = false;

    internal void forgive() => hackFailed = false;
}
