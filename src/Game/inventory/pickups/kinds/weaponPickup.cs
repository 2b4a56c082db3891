namespace Tarnwick.Game;

/// <summary>A weapon that the finder doesn't own yet. Some games keep weapons in the inventory.</summary>
internal sealed class weaponPickup : thingPickup
{
    public override int reserve(pickUpObject pickup, SceneObject finder)
    {
        if (finder.Get<playerWeaponsManager>() is not { } weapons || weapons.isAimingWeapons() || weapons.weaponsAreMoving()
            || !weapons.checkIfWeaponCanBePicked(pickup.secondaryString))
        {
            return 0;
        }

        return isForInventory(pickup, finder) ? store(pickup, finder) : 1;
    }

    public override bool give(pickUpObject pickup, SceneObject finder, int taken) =>
        isForInventory(pickup, finder) || finder.Get<playerWeaponsManager>()?.pickWeapon(pickup.secondaryString) == true;

    public override string describe(pickUpObject pickup, int taken) => $"{pickup.secondaryString} taken";

    public override int countRest(pickUpObject pickup, int taken) => 0;

    private static bool isForInventory(pickUpObject pickup, SceneObject finder) =>
        pickup.found.isPlayer && pickup.record != null && finder.Get<playerWeaponsManager>() is { storePickedWeaponsOnInventory: true };
}
