/*
 * Fills a player's jetpack with the whole total. Room in the tank isn't asked for, and nothing is
 * left over, as countRest stays at the inherited 0.
 */
namespace Tarnwick.Game;

internal sealed class jetpackFuelPickup : pickupKind
{
    public override int reserve(pickUpObject pickup, SceneObject finder) => pickup.found.isPlayer ? pickup.total : 0;

    public override bool give(pickUpObject pickup, SceneObject finder, int taken)
    {
        finder.GetInChildren<jetpackSystem>()?.getJetpackFuel(pickup.total);
        return true;
    }

    public override string describe(pickUpObject pickup, int taken) => $"Fuel x {pickup.total}";
}
