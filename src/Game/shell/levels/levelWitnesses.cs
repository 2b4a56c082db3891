namespace Tarnwick.Game;

/// <summary>Who has noticed a player in this level, before the game was saved and since.</summary>
public sealed class levelWitnesses : ComponentPart<levelEnd>
{
    /// <summary>Shows how many have noticed a player: a reason to try it once more.</summary>
    public Text? sightingsLabel;

    private readonly HashSet<string> sawBefore = [];

    /// <summary>Somebody on watch found this one. Until the end tells it, he may have been destroyed or switched off.</summary>
    internal static void note(SceneObject guard, SceneObject? found)
    {
        if (fightWatch.findPlayer(found) != null)
        {
            guard.Scene.Find<levelEnd>()?.witnesses.sawBefore.Add(guard.Path);
        }
    }

    internal void write(savedValues kept) => kept.put("seen by", string.Join('\n', findAll(findGuards())));

    internal void read(savedValues kept) =>
        sawBefore.UnionWith(kept.text("seen by").Split('\n', StringSplitOptions.RemoveEmptyEntries));

    /// <summary>Nothing where nobody keeps watch.</summary>
    internal void tell()
    {
        List<findObjectivesSystem> guards = findGuards();
        HashSet<string> witnesses = findAll(guards);
        sightingsLabel.OrNull()?.Object.SetActive(guards.Count + witnesses.Count > 0);
        sightingsLabel.OrNull()?.Value = witnesses.Count switch
        {
            0 => "Nobody saw you.",
            1 => "One guard saw you.",
            int count => $"{count} guards saw you.",
        };
    }

    internal List<findObjectivesSystem> findGuards()
    {
        List<findObjectivesSystem> guards = [];
        Scene.FindAll(guards);
        guards.RemoveAll(static guard => guard.Object.Tag == "friend");
        return guards;
    }

    private List<manageAITarget> findTurrets()
    {
        List<manageAITarget> turrets = [];
        Scene.FindAll(turrets);
        turrets.RemoveAll(static turret => !turret.target.hasSeenPlayer);
        return turrets;
    }

    private HashSet<string> findAll(List<findObjectivesSystem> guards) =>
        [.. sawBefore, .. guards.Where(static guard => guard.onSpotted || guard.lastTimeSpotted > 0f)
            .Select(static guard => guard.Object.Path), .. findTurrets().Select(static turret => turret.Object.Path)];
}
