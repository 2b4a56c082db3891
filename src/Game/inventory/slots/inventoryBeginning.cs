/*
 * Turns lists of starting elements into slots, once. load() may swap the level's list for a saved
 * one, so it has to run before fillSlots(), which reads that list, gets its slots from the
 * catalogue and lets inventoryTidying split and pad them. isFilled makes later calls do nothing,
 * which matters because inventoryStoring also calls fillSlots() before it stores a pickup.
 * initiatingInventory stays true from load() until finish().
 */
namespace Tarnwick.Game;

/// <summary>What the inventory holds when the level starts: the choice of the level, or what was saved.</summary>
public sealed class inventoryBeginning : ComponentPart<inventoryManager>
{
    [BeginsAnew("what the level gave at first")] public List<inventoryListElement> inventoryListManagerList = [];
    public bool loadCurrentPlayerInventoryFromSaveFile;

    private List<inventoryListElement> leftBehind = [];
    private bool isFilled;

    /// <summary>Until the slots are filled. Weapons that are equipped meanwhile are only selected, not drawn.</summary>
    public bool initiatingInventory { get; private set; }

    internal void load()
    {
        initiatingInventory = true;
        if (loadCurrentPlayerInventoryFromSaveFile && Owner.gameSystemManager.OrNull() is { loadEnabled: true } files)
        {
            int player = Owner.playerControllerManager?.getPlayerSaveID() ?? 0;
            List<inventoryListElement> saved = files.loadPlayerInventoryList(player, Owner);
            // The level's list stays unless a save is chosen and the player is no newcomer to it.
            // Only player 1 gets what was left behind.
            if (files.saves.isChosen && !files.inventories.isNewcomer(player))
            {
                inventoryListManagerList = saved;
                leftBehind = player == 1 ? files.inventories.loadLeftBehind() : [];
            }
        }
    }

    /// <summary>Also before the first frame, when somebody hands something over already.</summary>
    internal void fillSlots()
    {
        // Leaves isFilled false, so an inventory that is enabled later can still be filled.
        if (isFilled || !Owner.inventoryEnabled || Owner.usedByAI)
        {
            return;
        }

        isFilled = true;
        inventoryListManagerList.RemoveAll(static element => !element.addInventoryObject);
        foreach (inventoryListElement element in inventoryListManagerList)
        {
            if (element.amount > 0 && Owner.findCatalogue()?.createSlot(element) is { } slot)
            {
                slot.Name = element.name.Length > 0 ? element.name : slot.Name;
                slot.isEquiped = element.isEquipped;
                Owner.slots.inventoryList.Add(slot);
            }
        }

        foreach (inventoryListElement element in leftBehind)
        {
            takeOver(element);
        }

        // With 10 to a slot and 4 slots, an element of 25 becomes 10, 10 and 5, and fillUp() adds
        // one empty slot.
        Owner.tidying.split();
        Owner.tidying.fillUp();
    }

    /// <summary>Nobody needs the same weapon twice.</summary>
    private void takeOver(inventoryListElement element)
    {
        if (element.amount > 0 && Owner.findCatalogue()?.createSlot(element) is { } slot
            && !(slot.isWeapon && Owner.slots.inventoryList.Exists(own => own.Name == slot.Name)))
        {
            Owner.slots.inventoryList.Add(slot);
            // The limit only grows here: an eleventh slot raises 10 to 11, while a limit of 20
            // stays.
            Owner.slots.setInventorySlotAmountValue(Math.Max(Owner.slots.inventorySlotAmount, Owner.slots.inventoryList.Count));
        }
    }

    internal void finish() => initiatingInventory = false;
}
