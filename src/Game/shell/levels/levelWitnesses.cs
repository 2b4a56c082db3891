namespace Tarnwick.Game;

/// <summary>Who has noticed a player in this level, before the game was saved and since.</summary>
public sealed class levelWitnesses : ComponentPart<levelEnd>
{
    /// <summary>Shows how many have noticed a player: a reason to try it once more.</summary>
    public Text? sightingsLabel;

    private readonly HashSet<string> witnesses = [];

    /// <summary>Somebody on watch found this one. Only players count, not the friends who come along.</summary>
    internal static void note(SceneObject guard, SceneObject? found)
    {
        if (fightWatch.findPlayer(found) != null)
        {
            // Those whom a machine made have paths alike.
            string name = guard.Scene.Find<gameManager>()?.names.nameOf(guard) ?? guard.Path;

            // A level may end in more than one way.
            List<levelEnd> ends = [];
            guard.Scene.FindAll(ends, includeInactive: true);
            ends.ForEach(end => end.witnesses.witnesses.Add(name));
        }
    }

    internal void write(savedValues kept) => kept.put("seen by", string.Join('\n', witnesses));

    internal void read(savedValues kept) =>
        witnesses.UnionWith(kept.text("seen by").Split('\n', StringSplitOptions.RemoveEmptyEntries));

    /// <summary>Nothing where nobody keeps watch.</summary>
    internal void tell()
    {
        List<findObjectivesSystem> guards = [];
        Scene.FindAll(guards);
        sightingsLabel.OrNull()?.Object.SetActive(witnesses.Count > 0 || guards.Exists(static guard => guard.Object.Tag != "friend"));
        sightingsLabel.OrNull()?.Value = witnesses.Count switch
        {
            0 => "Nobody saw you.",
            1 => "One guard saw you.",
            int count => $"{count} guards saw you.",
        };
    }
}
