/*
 * Builds a new record on each call from the slot limit and the catalogue's records of the slots,
 * with player 0 or an empty list where either manager is missing.
 */
namespace Tarnwick.Game;

/// <summary>What a saved game remembers of the inventory.</summary>
public sealed class inventoryRecord : ComponentPart<inventoryManager>
{
    public bool saveCurrentPlayerInventoryToSaveFile;

    public persistanceInventoryListByPlayerInfo getPersistanceInventoryList() => new()
    {
        playerID = Owner.playerControllerManager?.getPlayerSaveID() ?? 0,
        inventorySlotAmount = Owner.slots.inventorySlotAmount,
        inventoryObjectList = Owner.findCatalogue()?.writeRecords(Owner.slots.inventoryList) ?? [],
    };
}
