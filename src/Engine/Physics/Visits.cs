namespace Tarnwick.Engine;

/// <summary>Whose coming a zone has told the events of its level, see <see cref="Scene.IsBack"/>.</summary>
public sealed class Visits
{
    private readonly List<Collider> told = [];

    public IReadOnlyList<Collider> Told => told;

    /// <summary>Before the events hear of him. Gives back what <see cref="End"/> needs.</summary>
    public bool Begin(Component zone, Collider who)
    {
        bool wasBack = zone.Scene.IsBack;
        zone.Scene.IsBack = wasBack || zone.Scene.CallListener?.StoodThere(zone, who.Object) == true;
        return wasBack;
    }

    /// <summary>All events have heard of him: one of them may have saved the game, and those after it are still to come then.</summary>
    public void End(Component zone, Collider who, bool wasBack)
    {
        zone.Scene.IsBack = wasBack;
        told.Add(who);
    }

    public void Remove(Collider who) => told.Remove(who);

    public void Clear() => told.Clear();
}
