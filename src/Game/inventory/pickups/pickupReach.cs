namespace Tarnwick.Game;

/// <summary>
/// Tells a pickup who comes to it, drives over it or walks away, where its trigger is one of its parts: only the part would hear of it.
/// </summary>
public sealed class pickupReach : Component
{
    internal pickUpObject? pickup;

    protected override void OnTriggerEnter(Collider other) => pickup.OrNull()?.found.touch(other);

    protected override void OnTriggerStay(Collider other) => pickup.OrNull()?.found.touchAgain(other);

    protected override void OnTriggerExit(Collider other) => pickup.OrNull()?.leave(other);
}
