namespace Tarnwick.Engine;

/// <summary>
/// What a level's own template calls in that level, which is made after it. Copies that the level made meanwhile wait with it.
/// </summary>
internal sealed class LateWire(DataNode written, Type? raised, string what)
{
    private readonly List<EventListener> waiting = [];

    public EventListener Add(SceneObject caller)
    {
        var wire = new EventListener { Caller = caller, Late = this };
        waiting.Add(wire);
        return wire;
    }

    public EventListener Copy(EventListener wire) => Add(TreeCopier.Follow(wire.Caller)!);

    /// <summary>All objects of the level stand now. What the template itself can't find, its copies needn't report once more.</summary>
    public void Connect(ValueReader reader)
    {
        bool isFound = true;
        foreach (EventListener wire in waiting)
        {
            wire.Late = null;
            isFound = isFound && (!wire.Caller.IsAlive() || reader.Connect(wire, written, raised, what));
        }
    }
}
