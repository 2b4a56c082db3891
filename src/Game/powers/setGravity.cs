namespace Tarnwick.Game;

/// <summary>A zone with a gravity of its own.</summary>
[Outline("zones of other gravity")]
public sealed class setGravity : Component
{
    /// <summary>Takes this collider as if it had entered the zone, or left it.</summary>
    public void checkTriggerType(Collider col, bool isEnter) { }
}
