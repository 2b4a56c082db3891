namespace Tarnwick.Game;

/// <summary>
/// Tells a pickup that waits for the use key who drives over it or walks away. The key's own zone is on the same trigger, and only that
/// would hear of it.
/// </summary>
public sealed class pickupReach : Component
{
    internal pickUpObject? pickup;

    protected override void OnTriggerEnter(Collider other) => pickup.OrNull()?.found.touch(other);

    protected override void OnTriggerExit(Collider other) => pickup.OrNull()?.leave(other);
}
