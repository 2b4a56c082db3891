namespace Tarnwick.Game;

/// <summary>Something for the inventory. It is there as soon as it is reserved; what finds no room stays in the level.</summary>
internal class thingPickup : pickupKind
{
    public override int reserve(pickUpObject pickup, SceneObject finder) => store(pickup, finder);

    public override bool isStoredAtOnce(pickUpObject pickup, SceneObject finder) => true;

    public override string describe(pickUpObject pickup, int taken)
    {
        string name = pickup.record?.Name ?? pickup.Name;
        return taken > 1 ? $"{name} x {taken}" : $"{name} Stored";
    }

    public override int countRest(pickUpObject pickup, int taken) => pickup.amount;

    public override bool keepsRest(pickUpObject pickup) => true;

    protected static int store(pickUpObject pickup, SceneObject finder)
    {
        if (!pickup.found.isPlayer || finder.Get<inventoryManager>() is not { } inventory || pickup.record is not { } record)
        {
            return 0;
        }

        if (inventory.examineObjectBeforeStoreEnabled && !inventory.examiningObject
            && finder.Get<usingDevicesSystem>()?.examiningObject != true)
        {
            inventory.examineCurrentPickupObject(record);
            if (inventory.examiningObject)
            {
                inventory.setCurrentPickupObject(pickup);
                return 0;
            }

            // He talks to somebody or has another window open: he looks at it later.
        }

        // A full inventory may still have room for more of the same.
        int stored = inventory.tryToPickUpObject(record);
        if (stored <= 0)
        {
            inventory.showInventoryFullMessage();
            return 0;
        }

        pickup.setPickUpAmount(Math.Max(0, record.amount - stored));
        return stored;
    }
}
