/*
 * Adds slots to a player's inventory; for finders who aren't players reserve answers 0.
 */
namespace Tarnwick.Game;

/// <summary>More slots for the inventory.</summary>
internal sealed class extraSpacePickup : pickupKind
{
    public override int reserve(pickUpObject pickup, SceneObject finder) => pickup.found.isPlayer ? countSlots(pickup) : 0;

    public override bool give(pickUpObject pickup, SceneObject finder, int taken)
    {
        finder.Get<inventoryManager>()?.addInventoryExtraSpace(taken);
        return true;
    }

    public override string describe(pickUpObject pickup, int taken) => $"+{taken} slots added to inventory";

    /// <summary>
    /// Units don't count here, as total isn't asked: an amount of 2 with 5 per unit makes 2 slots.
    /// </summary>
    private static int countSlots(pickUpObject pickup) => pickup.record?.amount ?? pickup.amount;
}
