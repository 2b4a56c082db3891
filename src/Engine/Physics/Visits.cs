namespace Tarnwick.Engine;

/// <summary>
/// Whose coming a zone has told the events of its level, see <see cref="Scene.IsBack"/>. Whoever was there when it was switched off counts
/// as well: a loaded game begins with all its zones.
/// </summary>
public sealed class Visits
{
    private readonly List<Collider> told = [];

    public IReadOnlyList<Collider> Told => told;

    /// <summary>
    /// While the events hear of him. He counts once they all have: one of them may save the game, and those after it are still to come
    /// then.
    /// </summary>
    public Arrival Tell(Component zone, Collider who) => new(this, zone, who);

    public void Remove(Collider who) => told.Remove(who);

    private void Add(Collider who)
    {
        // He may have been here when the zone was switched off, and others may be gone since.
        told.Remove(who);
        told.RemoveAll(static one => !one.IsAlive());
        told.Add(who);
    }

    public readonly ref struct Arrival
    {
        private readonly Visits visits;
        private readonly Scene scene;
        private readonly Collider who;
        private readonly bool wasBack;

        internal Arrival(Visits visits, Component zone, Collider who)
        {
            (this.visits, this.who, scene, wasBack) = (visits, who, zone.Scene, zone.Scene.IsBack);
            scene.IsBack |= scene.CallListener?.StoodThere(zone, who.Object) == true;
        }

        public void Dispose()
        {
            scene.IsBack = wasBack;
            visits.Add(who);
        }
    }
}
