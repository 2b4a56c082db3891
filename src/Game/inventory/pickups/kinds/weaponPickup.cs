namespace Tarnwick.Game;

/// <summary>
/// A weapon that the finder doesn't own yet. Some games keep weapons in the inventory. Where several play on one machine, a level has one
/// of each, so all of them are armed with what one of them finds; what somebody threw away goes to one.
/// </summary>
internal sealed class weaponPickup : thingPickup
{
    public override int reserve(pickUpObject pickup, SceneObject finder)
    {
        if (finder.Get<playerWeaponsManager>() is not { } weapons)
        {
            return 0;
        }

        if (pickup.found.isPlayer && weapons.checkIfWeaponIsAvailable(pickup.secondaryString))
        {
            weapons.notice.mentionOwned(pickup.secondaryString);
            return 0;
        }

        if (weapons.isAimingWeapons() || weapons.weaponsAreMoving() || !weapons.checkIfWeaponCanBePicked(pickup.secondaryString))
        {
            return 0;
        }

        return isForInventory(pickup, finder) ? store(pickup, finder) : 1;
    }

    public override bool isStoredAtOnce(pickUpObject pickup, SceneObject finder) => isForInventory(pickup, finder);

    public override bool give(pickUpObject pickup, SceneObject finder, int taken)
    {
        if (isForInventory(pickup, finder))
        {
            return true;
        }

        bool isArmed = finder.Get<playerWeaponsManager>()?.pickWeapon(pickup.secondaryString) == true;
        if (isArmed && pickup.found.isPlayer && !pickup.wasThrownAway)
        {
            arm(friendsOf(finder), pickup);
        }

        return isArmed;
    }

    public override string describe(pickUpObject pickup, int taken) => $"{pickup.secondaryString} Picked";

    public override int countRest(pickUpObject pickup, int taken) => 0;

    private void arm(IEnumerable<SceneObject> friends, pickUpObject pickup)
    {
        foreach (SceneObject friend in friends)
        {
            if (friend.Get<playerWeaponsManager>() is { } weapons
                && weapons.hasRoomFor(pickup.secondaryString) && weapons.picking.receive(pickup.secondaryString))
            {
                pickup.news.write(friend, describe(pickup, 1), 1);
            }
        }
    }

    private static bool isForInventory(pickUpObject pickup, SceneObject finder) =>
        pickup.found.isPlayer && pickup.record != null && finder.Get<playerWeaponsManager>() is { storePickedWeaponsOnInventory: true };
}
