namespace Tarnwick.Game;

/// <summary>
/// Who stood in which of the level's zones when the game was saved. He stands there again when it is loaded, and what he set off when he
/// came is done.
/// </summary>
public sealed class savedVisits : ComponentPart<gameManager>
{
    private const string Visit = "visit ";

    /// <summary>Seconds until what wakes in a loaded game has noticed who is there.</summary>
    private const float TimeToNotice = 0.3f;

    private readonly HashSet<(string Zone, string Visitor)> known = [];
    private double forgottenAt = double.PositiveInfinity;

    internal bool isKnown(Component zone, SceneObject who) =>
        known.Count > 0 && Time.Now < forgottenAt
        && nameOf(zone) is { } place && Owner.names.nameOf(who) is { } visitor && known.Contains((place, visitor));

    internal void write(savedValues kept)
    {
        // Those that are off by now, too: the level begins with them, and only then hears what had happened.
        List<IVisited> zones = [];
        Scene.FindAll(zones, includeInactive: true);

        int count = 0;
        foreach (IVisited zone in zones)
        {
            foreach (Collider visitor in zone.Visits.Told)
            {
                if (visitor.IsAlive() && nameOf((Component)zone) is { } place && Owner.names.nameOf(visitor.Object) is { } who)
                {
                    kept.put($"{Visit}{count}", place);
                    kept.put($"{Visit}{count++} by", who);
                }
            }
        }
    }

    internal void read(savedValues kept)
    {
        for (int i = 0; kept.has($"{Visit}{i}"); i++)
        {
            known.Add((kept.text($"{Visit}{i}"), kept.text($"{Visit}{i} by")));
        }
    }

    /// <summary>Whoever comes later comes anew.</summary>
    internal void forgetSoon() => forgottenAt = Time.Now + TimeToNotice;

    private string? nameOf(Component zone) =>
        Owner.names.nameOf(zone.Object) is { } name ? $"{name}:{zone.GetType().Name}" : null;
}
