/*
 * Unlocks a map zone through the mapZoneUnlocker on the pickup itself. The 1 from reserve only
 * says that a player may have it.
 */
namespace Tarnwick.Game;

internal sealed class mapPickup : pickupKind
{
    public override int reserve(pickUpObject pickup, SceneObject finder) => pickup.found.isPlayer ? 1 : 0;

    public override bool give(pickUpObject pickup, SceneObject finder, int taken)
    {
        pickup.Get<mapZoneUnlocker>()?.unlockMapZone();
        return true;
    }

    public override string describe(pickUpObject pickup, int taken) => "Map Zone Picked";
}
