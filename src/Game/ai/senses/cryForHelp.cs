namespace Tarnwick.Game;

/// <summary>
/// Whoever is hurt tells the friends around who did it, so that they need not see it themselves. With a stranger who lived in peace with
/// them that is over.
/// </summary>
public sealed class cryForHelp : Component, IFeelsHits
{
    /// <summary>Seconds between two cries about the same attacker.</summary>
    private const float Patience = 2f;

    private readonly List<findObjectivesSystem> listeners = [];

    public float radius = 20f;
    [Partner] public characterFactionManager? faction { get => field.OrNull(); set; }

    private SceneObject? lastAttacker;
    private double criedAt = double.NegativeInfinity;

    public void feelHit(in hitNews hit)
    {
        if (hit.attacker is not { } attacker || attacker == Object || !faction.IsAlive()
            || (attacker == lastAttacker && Time.Now < criedAt + Patience))
        {
            return;
        }

        lastAttacker = attacker;
        criedAt = Time.Now;
        listeners.Clear();
        Scene.FindAll(listeners);
        foreach (findObjectivesSystem friend in listeners)
        {
            if (friend.Object != attacker && Vector3.Distance(friend.Transform.Position, Transform.Position) < radius
                && friend.faction.isCharacterFriendly(faction.factionName) && !friend.paused)
            {
                friend.known.standBy(attacker);
            }
        }
    }
}
