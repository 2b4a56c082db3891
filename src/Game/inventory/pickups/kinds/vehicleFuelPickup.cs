/*
 * Takes one of two ways by found.isVehicle: a vehicle is fuelled in give, while for a player
 * thingPickup stores the canister during reserve already.
 */
namespace Tarnwick.Game;

/// <summary>Vehicles burn it; players put the canister into the inventory.</summary>
internal sealed class vehicleFuelPickup : thingPickup
{
    public override int reserve(pickUpObject pickup, SceneObject finder) =>
        pickup.found.isVehicle ? (int)applyDamage.getFuelAmountToPick(finder, pickup.total) : base.reserve(pickup, finder);

    /// <summary>
    /// A vehicle's fuel arrives only with give, so until then the pickup still counts.
    /// </summary>
    public override bool isStoredAtOnce(pickUpObject pickup, SceneObject finder) => !pickup.found.isVehicle;

    public override bool give(pickUpObject pickup, SceneObject finder, int taken)
    {
        if (pickup.found.isVehicle)
        {
            applyDamage.setFuel(pickup.total, finder);
        }

        return true;
    }

    public override string describe(pickUpObject pickup, int taken) =>
        pickup.found.isVehicle ? $"Fuel x {pickup.total}" : base.describe(pickup, taken);

    /// <summary>
    /// A vehicle uses it up: give passes the whole total to setFuel, whatever was reserved.
    /// </summary>
    public override int countRest(pickUpObject pickup, int taken) => pickup.found.isVehicle ? 0 : base.countRest(pickup, taken);
}
