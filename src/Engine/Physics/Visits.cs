namespace Tarnwick.Engine;

/// <summary>
/// Whose coming a zone has told the events of its level. In a loaded game, whoever stood here when it was saved doesn't come in once more.
/// </summary>
public sealed class Visits
{
    private readonly List<Collider> told = [];

    public IReadOnlyList<Collider> Told => told;

    /// <summary>Asked before the events hear of him.</summary>
    public static bool IsNews(Component zone, Collider who) => zone.Scene.CallListener?.StoodThere(zone, who.Object) != true;

    /// <summary>All events have heard of him: one of them may have saved the game, and those after it are still to come then.</summary>
    public void Add(Collider who) => told.Add(who);

    public void Remove(Collider who) => told.Remove(who);

    public void Clear() => told.Clear();
}
